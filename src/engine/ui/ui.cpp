#include "engine/ui/ui.h"

#include "engine/input/input.h"
#include "engine/templates/register_component.h"
#include "engine/templates/theme.h"
#include "engine/ui/cover.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/world_mark.h"
#include "foundation/assets.h"

#include <cstring>

namespace kestrova {

REGISTER_COMPONENT(UiRoot)

std::vector<UiRoot*> UiRoot::all_;

namespace {

Ui* running = nullptr;

constexpr int layoutRounds = 4;
constexpr float invisible = 0.001f;
constexpr float overhang = 32;  // pixels by which effects and shadows may extend beyond their rectangle

}  // namespace

/// Scrolls a list by the mouse wheel. Turning the wheel towards the player scrolls forward. Quick turns add up.
static void RollList(ScrollView& list, float notches) {
    constexpr float perNotch = 110, strength = 20;  // units; a short glide
    list.GlideTo(list.GlideTarget() - notches * perNotch, strength);
}

Ui::Ui() {
    running = this;
    Cover::Layer = Cover::None;
    for (const auto& [name, file] : Theme::Get().Fonts()) Fonts.AddFont(name, Assets::SystemFile(file));
    Sprites.Load();
    SetScreen(DesignSize);
    frame_ = Engine::Get().Input.Connect([this] { pointers_.Step(); });
    frame_ += Input::Scrolled.Connect([this](glm::vec2 pixels, float notches) {
        const Handle<SceneObject> below = Pick(ToUnits(pixels));
        if (const auto list = below ? below->GetAbove<ScrollView>() : nullptr) RollList(*list, notches);
    });
    frame_ += Engine::Get().Draw.Connect([this] {
        Arrange();
        Draw();
    });
}

Ui::~Ui() { running = nullptr; }

Ui& Ui::Get() {
    if (!running) throw InvalidOperationError("There is no user interface.");
    return *running;
}

void Ui::SetScreen(glm::vec2 pixels, glm::vec4 insets) {
    Input::Screen = pixels_ = pixels;
    scale_ = std::min(pixels.x / DesignSize.x, pixels.y / DesignSize.y);
    const glm::vec2 half = pixels * 0.5f / scale_;
    screen_ = {-half, half};
    insets /= scale_;
    safeArea_ = {screen_.Min + glm::vec2(insets.x, insets.w), screen_.Max - glm::vec2(insets.z, insets.y)};
}

// ---- the list of nodes --------------------------------------------------------------------------------------------

void Ui::Refresh() {
    if (version_ == SceneObject::HierarchyVersion) return;
    version_ = SceneObject::HierarchyVersion;
    nodes_.clear();
    order_.clear();
    layouts_.clear();
    touchable_.clear();
    std::ranges::stable_sort(UiRoot::all_, {}, &UiRoot::Layer);
    for (UiRoot* root : UiRoot::all_) Collect(root->Object(), -1, {.Root = root});
}

/// Whether the node's depth is the same as at the last call. Depth is a plain field, so a change is only found by
/// comparing.
bool Ui::CompareAndStoreDepth(Node& node) {
    const int depth = node.ThePanel ? node.ThePanel->Depth : node.TheWidget ? node.TheWidget->Depth : 0;
    return std::exchange(node.Depth, depth) == depth;
}

void Ui::Collect(SceneObject& object, int parent, Node above) {
    const int index = int(nodes_.size());
    Node node{.Object = &object,
              .Root = above.Root,
              .Parent = parent,
              .Panel = above.Panel,
              .RectAbove = above.RectAbove};
    FindComponents(node);
    if (node.ThePanel) node.Panel = index;
    if (node.TheLayout) layouts_.push_back(index);
    if (node.ThePanel || node.TheHitbox) touchable_.push_back(index);
    nodes_.push_back(node);
    if (node.TheRect) node.RectAbove = index;
    for (int i = 0; i < object.ChildCount(); ++i)
        if (SceneObject& child = object.Child(i); child.IsActive()) Collect(child, index, node);
}

void Ui::FindComponents(Node& node) const {
    for (const auto& component : node.Object->Components()) {
        if (!component->IsRunning()) continue;
        if (auto* panel = dynamic_cast<kestrova::Panel*>(component.get())) node.ThePanel = panel;
        else if (auto* widget = dynamic_cast<Widget*>(component.get())) node.TheWidget = widget;
        else if (auto* hitbox = dynamic_cast<Hitbox*>(component.get())) node.TheHitbox = hitbox;
        else if (auto* layout = dynamic_cast<Layout*>(component.get())) node.TheLayout = layout;
    }
    node.TheRect = node.TheWidget ? static_cast<Rect*>(node.TheWidget) : node.ThePanel;
}

void Ui::SortForDrawing() {
    order_.resize(nodes_.size());
    for (std::size_t i = 0; i < order_.size(); ++i) {
        order_[i] = int(i);
        CompareAndStoreDepth(nodes_[i]);  // stores the depth with which the node is sorted now
    }
    std::ranges::stable_sort(order_, {}, [this](int index) {
        const Node& node = At(index);
        const int panelDepth =
            node.Panel < 0 ? std::numeric_limits<int>::min() : At(node.Panel).ThePanel->Depth;
        return std::tuple(node.Root->Layer, panelDepth, node.Panel,
                          node.TheWidget ? node.TheWidget->Depth : 0);
    });
}

/// The opacity of widgets that lie on `ground`. Labels and icons on a grey button are paler.
static float OpacityOn(const Widget* ground) {
    constexpr float paleness = 0.8f;
    const bool isGrey =
        ground && typeid(*ground) == typeid(Sprite) && static_cast<const Sprite*>(ground)->IsGrey;
    return isGrey ? paleness : 1;
}

/// Calculates the position, opacity and visibility of all nodes. A single loop does everything, because each loop over
/// a long list costs memory access.
void Ui::PlaceAll() {
    bool isSorted = order_.size() == nodes_.size();
    isSeen_.resize(nodes_.size());
    int panel = -2;  // no panel yet; -1 is a node without one
    glm::vec4 window{0};
    for (std::size_t i = 0; i < nodes_.size(); ++i) {
        Node& node = nodes_[i];
        isSorted &= CompareAndStoreDepth(node);
        Place(node);
        node.Alpha = node.Parent < 0 ? 1 : At(node.Parent).Alpha * OpacityOn(At(node.Parent).TheWidget);
        if (node.TheWidget) node.Alpha *= node.TheWidget->Alpha;
        if (node.ThePanel) node.Alpha *= node.ThePanel->Alpha;
        isSeen_[i] = node.TheWidget && node.Alpha > invisible && node.Root->Layer >= Cover::Layer;
        if (!isSeen_[i]) continue;
        if (std::exchange(panel, node.Panel) != node.Panel) window = CommandFor(node).Clip;
        isSeen_[i] = !IsOutside(node, window);
    }
    if (!isSorted) SortForDrawing();
}

void Ui::Place(Node& node) {
    const Transform& pose = node.Parent < 0 ? node.Object->World() : node.Object->Local();
    node.IsStraight =
        (node.Parent < 0 || At(node.Parent).IsStraight) && pose.Rotation == glm::quat(1, 0, 0, 0);
    if (!node.IsStraight || node.Parent < 0) {
        node.Place = Affine(node.Object->World());
        return;
    }
    // Gives the same result as Affine(World()), but is much faster.
    const Affine& above = At(node.Parent).Place;
    node.Place = {{above.X.x * pose.Scale.x, 0},
                  {0, above.Y.y * pose.Scale.y},
                  above.Origin + glm::vec2(above.X.x, above.Y.y) * glm::vec2(pose.Position)};
}

float Ui::AlphaNow(const Node& node) {
    float alpha = node.Parent < 0 ? 1 : AlphaNow(At(node.Parent));
    if (node.TheWidget) alpha *= node.TheWidget->Alpha;
    if (node.ThePanel) alpha *= node.ThePanel->Alpha;
    return alpha;
}

// ---- layout -------------------------------------------------------------------------------------------------------

static bool IsAnchored(const Rect& rect) {
    return rect.Left.IsSet || rect.Right.IsSet || rect.Top.IsSet || rect.Bottom.IsSet;
}

void Ui::Arrange() {
    for (int round = 0; round < layoutRounds; ++round) {
        Refresh();
        for (const Node& node : nodes_) {  // parents first
            if (node.TheWidget) node.TheWidget->FitSize();
            if (node.TheRect && IsAnchored(*node.TheRect)) node.TheRect->ApplyAnchors(AnchorBoxAbove(node));
        }
        if (!RunLayouts()) return;
    }
}

/// The box to which the node's rectangle is anchored by default, relative to its parent object.
Box Ui::AnchorBoxAbove(const Node& node) {
    if (node.TheRect->SpansScreen) {
        if (node.Parent < 0) return screen_;
        const Affine toParent = Affine(At(node.Parent).Object->World()).Inverse();
        return {toParent(screen_.Min), toParent(screen_.Max)};
    }
    if (node.RectAbove < 0) return safeArea_;
    Box above = At(node.RectAbove).TheRect->AnchorBox();
    for (int i = node.Parent; i != node.RectAbove; i = At(i).Parent)  // objects without a Rect in between
        above = above + -glm::vec2(At(i).Object->Local().Position);
    return above;
}

/// Runs all layouts that have changed, the innermost first. Returns false if there were none.
bool Ui::RunLayouts() {
    const std::uint32_t version = version_;
    bool hasPlaced = false;
    for (std::size_t i = layouts_.size(); i-- > 0;) {
        Layout* const layout = At(layouts_[i]).TheLayout;
        if (!(layout->DetectChange() | layout->isRequested_)) continue;
        layout->RepositionNow();
        hasPlaced = true;
        // Stops if a handler has changed the hierarchy, because nodes_ is outdated then.
        if (version != SceneObject::HierarchyVersion) break;
    }
    return hasPlaced;
}

// ---- drawing ------------------------------------------------------------------------------------------------------

void Ui::Draw() {
    Refresh();
    PlaceAll();
    std::swap(list_, last_);
    list_.Clear();

    const Affine toScreen{{scale_, 0}, {0, -scale_}, pixels_ * 0.5f};
    UiCommand command;
    const auto finish = [&](const UiCommand& next) {
        command.QuadCount = list_.QuadCount - command.FirstQuad;
        if (command.QuadCount > 0) list_.Commands.push_back(command);
        command = next;
        command.FirstQuad = list_.QuadCount;
    };
    Painter painter(list_);
    painter.PixelScale = scale_;
    painter.UsePicture = [&](const Texture* texture) {
        UiCommand next = command;
        next.Picture = texture;
        finish(next);
    };
    const auto settings = [](const UiCommand& each) {
        return std::tuple(each.Clip, each.Softness, each.Layer, each.PanelDepth);
    };

    int panel = -2;  // no panel yet; -1 is a node without one
    for (const int index : order_) {
        if (!isSeen_[std::size_t(index)]) continue;
        const Node& node = At(index);
        if (std::exchange(panel, node.Panel) != node.Panel)
            if (const UiCommand next = CommandFor(node); settings(next) != settings(command)) finish(next);
        painter.ToPixels = toScreen * node.Place;
        painter.Alpha = node.Alpha;
        node.TheWidget->Draw(painter);
    }
    finish({});
    list_.Revision = last_.Revision + (HasChangedSinceLastFrame() ? 1 : 0);
}

/// The drawing settings for the node's panel. Clip is the intersection of the windows of all panels among its parents.
UiCommand Ui::CommandFor(const Node& node) {
    UiCommand command{.Clip = {0, 0, pixels_},
                      .Layer = node.Root->Layer,
                      .PanelDepth = node.Panel < 0 ? 0 : At(node.Panel).ThePanel->Depth};
    const auto onScreen = [this](glm::vec2 units) {
        return glm::vec2(units.x, -units.y) * scale_ + pixels_ * 0.5f;
    };
    for (int i = node.Panel; i >= 0; i = At(i).Parent < 0 ? -1 : At(At(i).Parent).Panel) {
        const Node& outer = At(i);
        if (outer.ThePanel->Clip == Clipping::None) continue;
        const Box box = outer.ThePanel->LocalBox();
        const glm::vec2 topLeft = onScreen(outer.Place({box.Min.x, box.Max.y}));
        const glm::vec2 bottomRight = onScreen(outer.Place({box.Max.x, box.Min.y}));
        command.Clip = {glm::max(glm::vec2(command.Clip), topLeft),
                        glm::min(glm::vec2(command.Clip.z, command.Clip.w), bottomRight)};
        if (outer.ThePanel->Clip == Clipping::Soft)
            command.Softness = glm::max(command.Softness, outer.ThePanel->Softness * scale_);
    }
    return command;
}

bool Ui::IsOutside(const Node& node, glm::vec4 clip) const {
    const Box box = node.TheWidget->LocalBox();
    const glm::vec2 middle = node.Place(box.Center());
    const glm::vec2 at = glm::vec2(middle.x, -middle.y) * scale_ + pixels_ * 0.5f;
    const glm::vec2 reach =
        (glm::abs(node.Place.X) * box.Size().x + glm::abs(node.Place.Y) * box.Size().y) * 0.5f * scale_ +
        overhang;
    return at.x + reach.x < clip.x || at.x - reach.x > clip.z || at.y + reach.y < clip.y ||
           at.y - reach.y > clip.w;
}

bool Ui::HasChangedSinceLastFrame() const {
    const auto bytes = 4 * std::size_t(list_.QuadCount) * sizeof(UiVertex);
    return list_.QuadCount != last_.QuadCount ||
           (bytes > 0 && std::memcmp(list_.Vertices.data(), last_.Vertices.data(), bytes) != 0);
}

// ---- pointers -----------------------------------------------------------------------------------------------------

bool Ui::IsClipped(const Node& node, glm::vec2 units) {
    for (int i = node.Panel; i >= 0; i = At(i).Parent < 0 ? -1 : At(At(i).Parent).Panel) {
        const Node& outer = At(i);
        if (outer.ThePanel->Clip != Clipping::None &&
            !outer.ThePanel->LocalBox().Contains(outer.Place.Inverse()(units)))
            return true;
    }
    return false;
}

bool Ui::IsInView(const SceneObject& object) {
    Refresh();
    const glm::vec2 middle(object.World().Position);
    const auto node = std::ranges::find(nodes_, &object, &Node::Object);
    return screen_.Contains(middle) && (node == nodes_.end() || !IsClipped(*node, middle));
}

Handle<SceneObject> Ui::Pick(glm::vec2 units) {
    Refresh();
    bool isSorted = order_.size() == nodes_.size();
    for (const int index : touchable_) {
        Node& node = At(index);
        isSorted &= CompareAndStoreDepth(node);
        node.Place = Affine(node.Object->World());
    }
    if (!isSorted) SortForDrawing();
    const Node* best = nullptr;
    for (auto index = order_.rbegin(); index != order_.rend(); ++index) {  // the topmost first
        const Node& node = At(*index);
        if (best && node.Panel != best->Panel) break;
        if (!node.TheHitbox || !node.Root->TakesInput) continue;
        if (best && node.TheHitbox->Center.z >= best->TheHitbox->Center.z) continue;
        if (node.TheHitbox->LocalBox().Contains(node.Place.Inverse()(units)) && AlphaNow(node) > invisible &&
            !IsClipped(node, units))
            best = &node;
    }
    if (best) return best->Object;
    return PickInWorld ? PickInWorld(ToPixels(units)) : nullptr;
}

bool Ui::IsOnWidget(int finger) {
    const Pointer& pointer = pointers_.Find(finger);
    const Handle<SceneObject> object = pointer.Pressed ? pointer.Pressed : pointer.Over;
    return object && object->GetAbove<UiRoot>();
}

bool Ui::LetCameraFollow(int finger) {
    Pointer& pointer = pointers_.Find(finger);
    const bool isOnMark = pointer.Pressed && pointer.Pressed->GetAbove<WorldMark>();
    pointer.movesCamera_ = isOnMark;
    return isOnMark || !IsOnWidget(finger);
}

}  // namespace kestrova
