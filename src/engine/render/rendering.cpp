#include "engine/render/rendering.h"

#include "engine/input/input.h"
#include "engine/ui/cover.h"
#include "foundation/assets.h"

#include <glm/gtc/matrix_transform.hpp>

namespace kestrova {

namespace {

constexpr std::size_t lampCount = 4;
constexpr float focusDistance = 3;  // units in front of a camera: the lamps nearest to this point are used
// If one unit at a model's distance covers less than this share of half the screen's height, the model's coarse level
// of detail is drawn.
constexpr float smallShare = 0.7f;
// Share of smallShare at which a model changes back from the fine to the coarse level of detail.
constexpr float leeway = 0.85f;
constexpr float largeModel = 2;  // units; larger models always have the fine level of detail
constexpr int firstTransparentQueue = 2500;

/// The six planes that enclose what a camera sees.
class Frustum {
public:
    explicit Frustum(const glm::mat4& projection) {
        const glm::mat4 rows = glm::transpose(projection);
        for (int axis = 0; axis < 3; ++axis) {
            planes_[std::size_t(2 * axis)] = rows[3] + rows[axis];
            planes_[std::size_t(2 * axis + 1)] = rows[3] - rows[axis];
        }
    }
    bool Sees(const Bounds& box) const {
        const glm::vec3 centre = box.Centre(), half = box.Half();
        return std::ranges::all_of(planes_, [&](const glm::vec4& plane) {
            const glm::vec3 normal{plane};
            return glm::dot(normal, centre) + plane.w + glm::dot(glm::abs(normal), half) >= 0;
        });
    }

private:
    std::array<glm::vec4, 6> planes_;
};

/// The sort key for the drawing order. Solid objects are sorted by material and shape, so that neighbours need only one
/// draw call, then from near to far. Transparent objects are drawn from far to near.
std::uint64_t SortKey(int queue, const Material* look, const Mesh* shape, bool hasBones, float distance) {
    const auto steps = std::uint64_t(std::clamp(distance, 0.f, 4000.f) * 4096);
    const auto some = [](const void* address) {
        return std::uint64_t(std::uintptr_t(address) >> 4 & 0xFFFFF);
    };
    const std::uint64_t order = std::uint64_t(queue) << 48;
    if (queue >= firstTransparentQueue) return order | (0xFFFFFFFF - steps) << 8;
    return order | some(look) << 28 | std::uint64_t(hasBones) << 27 | (some(shape) & 0x7FFFF) << 8 |
           std::min<std::uint64_t>(steps >> 14, 0xFF);
}

glm::mat4 ShadowProjection(const Surroundings& around) {
    const glm::vec3 sun = glm::normalize(around.SunDirection);
    const glm::vec3 up = std::abs(sun.y) > 0.99f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0);
    const float reach = around.ShadowReach;
    return glm::ortho(-reach, reach, -reach, reach, 0.1f, 60.f) *
           glm::lookAt(around.ShadowCentre + sun * 30.f, around.ShadowCentre, up);
}

/// The rectangle in which a camera draws, in pixels. If it draws above a clipped panel, this is the panel's window.
glm::ivec4 WindowOf(const Camera& camera, glm::ivec2 corner, glm::ivec2 size) {
    if (!camera.AbovePanel || camera.AbovePanel->Clip == Clipping::None) return {corner, size};
    const Affine place(camera.AbovePanel->Object().World());
    const Box box = camera.AbovePanel->LocalBox();
    const glm::ivec2 from(Ui::Get().ToPixels(place(box.Min))), to(Ui::Get().ToPixels(place(box.Max)));
    return {from, glm::max(to - from, glm::ivec2(0))};
}

/// The models drawn with the fine level of detail in this frame and in the previous frame.
std::vector<const Renderer*> fine, fineBefore;

/// Whether to draw a model with the fine level of detail. Large models always have it, because dunes, floors and houses
/// would visibly change their shape while the camera moves. The leeway keeps a soldier near the limit from flickering.
bool IsFine(const MeshRenderer& model, const Camera& camera, float distance) {
    const glm::vec3 size = 2.f * model.Shape->Box.Half() * model.Object().World().Scale;
    if (std::max({size.x, size.y, size.z}) >= largeModel) return true;
    const float share = camera.Projection()[1][1] / std::max(distance, 0.1f);
    return share >= smallShare ||
           (share >= smallShare * leeway && std::ranges::count(fineBefore, &model) > 0);
}

/// The depth of the panel above which a camera draws. Cameras with a target texture come first: so their pictures are
/// up to date when they are shown, and a phone's graphics card needn't store a half-drawn screen.
int PanelDepthOf(const Camera* camera) {
    if (camera->Target) return -2;
    return camera->AbovePanel ? camera->AbovePanel->Depth : -1;
}

}  // namespace

Rendering::Rendering(std::unique_ptr<GraphicsCard> card) : card_(std::move(card)) {
    current_ = this;
    frame_ = Engine::Get().Draw.Connect([this] { Draw(); });
    frame_ += Engine::Get().SceneLoaded.Connect([] { Assets::ReleaseUnused(); });
    Ui::Get().PickInWorld = [](glm::vec2 pixels) -> Handle<SceneObject> {
        const Handle<Camera> camera = Camera::Main();
        if (!camera) return {};
        const auto hit = Physics::Cast(camera->RayThrough(pixels), Physics::Far, camera->Layers);
        return hit ? Handle<SceneObject>(hit->Collider->Object()) : nullptr;
    };
}

Rendering& Rendering::Get() {
    if (!current_) throw InvalidOperationError("Nothing is drawn here.");
    return *current_;
}

void Rendering::Draw() {
    if (!card_ || IsPaused) return;
    counted_ = {};
    for (Renderer* each : Renderer::all_) each->isVisible_ = false;
    fineBefore.swap(fine);
    fine.clear();
    std::vector<Handle<Camera>> cameras;
    for (Camera* each : Camera::all_) cameras.push_back(each);
    std::ranges::stable_sort(cameras, {}, [](const Handle<Camera>& each) {
        return std::pair(PanelDepthOf(each.Get()), each->DrawOrder);
    });
    for (const Handle<Camera>& each : cameras)
        if (each) each->BeforeCull.Raise();
    GatherBones();

    const std::vector<UiCommand>& commands = Ui::Get().DrawList().Commands;
    std::size_t drawn = 0;
    for (const Handle<Camera>& camera : cameras) {
        if (!camera) continue;  // a handler of BeforeCull has destroyed it
        std::size_t below = drawn;
        while (below < commands.size() && commands[below].Layer <= 0 &&
               commands[below].PanelDepth <= PanelDepthOf(camera.Get()))
            ++below;
        DrawUi(drawn, below);
        if (camera->Target || !IsHidden(camera)) DrawPass(*camera);
    }
    DrawUi(drawn, commands.size());
    joined_.ForgetUnused();
}

/// Whether a cover, such as the loading screen, hides what the camera draws. Still false once for each camera, so that
/// its textures and shaders are ready when the cover disappears.
bool Rendering::IsHidden(const Handle<Camera>& camera) {
    if (Cover::Layer <= 0) {
        prepared_.clear();
        return false;
    }
    const bool isPrepared = std::ranges::count(prepared_, camera) > 0;
    if (!isPrepared) prepared_.push_back(camera);
    return isPrepared;
}

void Rendering::DrawUi(std::size_t& drawn, std::size_t last) {
    if (drawn == last) return;
    card_->Draw(Ui::Get(), drawn, last);
    counted_.DrawCalls += int(last - drawn);
    drawn = last;
}

void Rendering::DrawAlone(Camera& camera) {
    if (!card_) return;
    camera.BeforeCull.Raise();
    GatherBones();
    DrawPass(camera);
}

void Rendering::DrawPass(Camera& camera) {
    const Surroundings& around = Surroundings::Current();
    const glm::mat4 view = camera.ViewMatrix(), projection = camera.Projection();
    const glm::mat4 viewProjection = projection * view, shadow = ShadowProjection(around);
    FindVisible(camera, viewProjection, shadow);
    batches_.StartPass(bones_);

    glm::mat4 turned = view;  // without the position, because the sky is infinitely far away
    turned[3] = {0, 0, 0, 1};
    const Transform& eye = camera.Object().World();
    const glm::ivec2 corner(camera.Corner()), size(camera.Size());
    RenderPass pass{.View = camera,
                    .Around = around,
                    .Lights = Light::Nearest(eye.Position + eye.Forward() * focusDistance,
                                             Level == Quality::Low ? 0 : lampCount),
                    .ViewProjection = viewProjection,
                    .Shadow = shadow,
                    .SkyRays = glm::inverse(projection * turned),
                    .Eye = camera.View == Lens::Ui ? glm::vec3(0, 0, -2000) : eye.Position,
                    .Corner = corner,
                    .Size = size,
                    .Window = WindowOf(camera, corner, size),
                    .Level = Level,
                    .Data = batches_,
                    .Seen = batches_.Add(seen_),
                    .Casters = batches_.Add(casters_)};
    joined_.Join(pass.Seen);
    joined_.Join(pass.Casters);
    counted_.DrawCalls +=
        int(pass.Seen.size() + pass.Casters.size()) + (camera.Behind == Backdrop::Sky ? 1 : 0);
    card_->Draw(pass);
}

std::vector<Handle<Renderer>> Rendering::SeenBy(Camera& camera) {
    GatherBones();
    FindVisible(camera, camera.Projection() * camera.ViewMatrix(), ShadowProjection(Surroundings::Current()));
    std::vector<Handle<Renderer>> renderers;
    for (const DrawItem& item : seen_)
        if (renderers.empty() || renderers.back().Get() != item.What)
            renderers.emplace_back(const_cast<Renderer*>(item.What));
    return renderers;
}

void Rendering::GatherBones() {
    bones_.clear();
    firstBones_.clear();
    for (const Renderer* each : Renderer::all_) {
        const auto* const figure = dynamic_cast<const SkinnedMeshRenderer*>(each);
        if (!figure) continue;
        firstBones_[each] = int(bones_.size());
        for (std::size_t i = 0; i < figure->Bones.size(); ++i) {
            const glm::mat4 place = ToMatrix(figure->Bones[i]->World());
            const glm::vec3 rest = figure->Shape->Bones[i].Position;
            for (int row = 0; row < 3; ++row) {
                const glm::vec3 turn{place[0][row], place[1][row], place[2][row]};
                bones_.emplace_back(turn, place[3][row] - glm::dot(turn, rest));
            }
        }
    }
}

/// Fills seen_ with everything that the camera sees, and casters_ with everything that casts shadows there.
void Rendering::FindVisible(const Camera& camera, const glm::mat4& viewProjection, const glm::mat4& shadow) {
    const bool hasShadows =
        camera.HasShadows && Level != Quality::Low && Surroundings::Current().ShadowStrength > 0;
    const Frustum seen(viewProjection), lit(shadow);
    seen_.clear();
    casters_.clear();
    for (Renderer* each : Renderer::all_) {
        if (!camera.Layers.Has(each->Object().Layer)) continue;
        const Bounds box = each->WorldBounds();
        const bool isSeen = seen.Sees(box);
        const bool casts = hasShadows && each->CastsShadow && lit.Sees(box);
        each->isVisible_ |= isSeen;
        counted_.Seen += isSeen;
        counted_.Hidden += !isSeen;
        if (isSeen || casts) AddDrawItems(*each, camera, isSeen, casts);
    }
    std::ranges::stable_sort(seen_, {}, &DrawItem::Order);
    std::ranges::stable_sort(casters_, {}, &DrawItem::Order);
}

void Rendering::AddDrawItems(Renderer& renderer, const Camera& camera, bool isSeen, bool casts) {
    const bool isUi = camera.View == Lens::Ui;
    const Transform& eye = camera.Object().World();
    const glm::vec3 centre = renderer.WorldBounds().Centre();
    const float distance = isUi ? centre.z + 2000 : glm::dot(centre - eye.Position, eye.Forward());
    const auto bones = firstBones_.find(&renderer);
    const auto add = [&](std::vector<DrawItem>& list, const Material* look, const Mesh* shape, int slot) {
        list.push_back({.Order = SortKey(look->Queue, look, shape, bones != firstBones_.end(), distance),
                        .What = &renderer,
                        .Look = look,
                        .Shape = shape,
                        .Quads = shape ? nullptr : static_cast<const QuadRenderer*>(&renderer),
                        .Slot = slot,
                        .FirstBone = bones == firstBones_.end() ? -1 : bones->second});
    };
    const auto* const model = dynamic_cast<const MeshRenderer*>(&renderer);
    if (!model) {
        const auto* const quads = dynamic_cast<const QuadRenderer*>(&renderer);
        if (isSeen && quads && !quads->Vertices.empty()) add(seen_, quads->Materials[0].get(), nullptr, 0);
        return;
    }
    const Mesh *shape = model->Shape.get(), *low = shape->Low ? shape->Low.get() : shape;
    const bool isFine = isUi || (Level != Quality::Low && IsFine(*model, camera, distance));
    if (isSeen && isFine) fine.push_back(model);
    const auto isSolid = [](const auto& look) { return look->Queue < firstTransparentQueue; };
    const bool isAllSolid = std::ranges::all_of(model->Materials, isSolid);
    for (std::size_t slot = 0; slot < shape->Slots.size(); ++slot) {
        const Material* const look = model->Materials[slot].get();
        if (isSeen) add(seen_, look, isFine ? shape : low, int(slot));
        if (casts && !isAllSolid && isSolid(look)) add(casters_, look, low, int(slot));
    }
    if (!casts || !isAllSolid) return;
    // Shadows don't depend on the material, so all use the same one and need fewer draw calls.
    const Material* const any = casters_.empty() ? model->Materials[0].get() : casters_.front().Look;
    add(casters_, any, low, DrawBatch::AllSlots);
}

Image Rendering::Read(const Texture& target) const {
    if (!card_) throw InvalidOperationError("Nothing is drawn without a graphics card.");
    return card_->Read(&target, {target.Picture.Width, target.Picture.Height});
}

Image Rendering::Screenshot() const {
    if (!card_) throw InvalidOperationError("Nothing is drawn without a graphics card.");
    return card_->Read(nullptr, glm::ivec2(Input::Screen));
}

}  // namespace kestrova
