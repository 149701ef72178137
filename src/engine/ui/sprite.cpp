#include "engine/templates/register_component.h"
#include "engine/ui/painter.h"
#include "engine/ui/ui.h"

namespace kestrova {

REGISTER_COMPONENT(Sprite)
REGISTER_COMPONENT(Picture)

void Sprite::FindImage() {
    if (known_ == Image) return;
    known_ = Image;
    info_ = Ui::Get().Sprites.Find(Image);
    if (!info_ && !Image.empty()) ReportMissing();
    if (info_ && HasNaturalSize) Resize(info_->NaturalSize());
}

void Sprite::ReportMissing() {
    EngineLog::Write(LogKind::Warning, "There is no sprite " + Image, Object().Path());
    info_ = Ui::Get().Sprites.Find("white");
    Color = {0.9f, 0.2f, 0.15f, 0.8f};
    CreateObject("Missing", Object())->Add<Label>([this](Label& name) {
        name.Text = Image;
        name.Size = 14;
        name.HasMarkup = false;
    });
}

void Sprite::Draw(Painter& painter) {
    FindImage();
    if (!info_) return;
    const bool isFrame = Kind == SpriteKind::Simple && info_->Border != glm::vec4(0);
    // A disabled button must be darker than all others. Without this shade, a green one in grey would be brighter than
    // a steel-coloured one.
    const glm::vec4 shade = IsGrey && isFrame ? glm::vec4(0.4f, 0.43f, 0.46f, 1) : glm::vec4(1);
    const std::uint32_t color = painter.PackColor(Color * shade, IsGlow);
    const float source = float(info_->Page) + (IsGrey ? GreyFlag : 0);
    Box box = LocalBox();
    if (Kind == SpriteKind::Fit) {
        const glm::vec2 natural = info_->NaturalSize(), room = box.Size() / natural;
        const glm::vec2 half = natural * std::min({room.x, room.y, 1.f}) * 0.5f;
        box = {box.Center() - half, box.Center() + half};
    }
    box.Min -= info_->Margin;
    box.Max += info_->Margin;
    if (isFrame) {
        DrawFrame(painter, box, color, source);
        return;
    }
    glm::vec4 uv = info_->Uv;
    if (const float share = glm::clamp(Fill, 0.f, 1.f); Kind == SpriteKind::Filled && share < 1) {
        if (share == 0) return;
        const glm::vec2 cut = box.Size() * (1 - share),
                        cutUv = glm::vec2(uv.z - uv.x, uv.w - uv.y) * (1 - share);
        switch (From) {
            case FillFrom::Left: box.Max.x -= cut.x, uv.z -= cutUv.x; break;
            case FillFrom::Right: box.Min.x += cut.x, uv.x += cutUv.x; break;
            case FillFrom::Bottom: box.Max.y -= cut.y, uv.y += cutUv.y; break;
            case FillFrom::Top: box.Min.y += cut.y, uv.w -= cutUv.y; break;
            case FillFrom::Clockwise: DrawClockwise(painter, box, color, source); return;
        }
    }
    painter.Quad(box, uv, color, source);
}

/// Draws a nine-slice sprite: corners keep their size, edges stretch in one direction, the middle in both.
void Sprite::DrawFrame(Painter& painter, const Box& box, std::uint32_t color, float source) const {
    const glm::vec4 uv = info_->Uv;
    const glm::vec2 uvPerUnit = glm::vec2(uv.z - uv.x, uv.w - uv.y) / info_->Size;
    const glm::vec4 border = info_->Border;  // left, top, right, bottom
    const glm::vec2 room =
        box.Size() / glm::max(glm::vec2(border.x + border.z, border.y + border.w), glm::vec2(1));
    // In a small rectangle the corners are drawn smaller.
    const glm::vec4 drawn = border * std::min({1.f, room.x, room.y});
    const float x[] = {box.Min.x, box.Min.x + drawn.x, box.Max.x - drawn.z, box.Max.x};
    const float y[] = {box.Max.y, box.Max.y - drawn.y, box.Min.y + drawn.w, box.Min.y};
    const float u[] = {uv.x, uv.x + border.x * uvPerUnit.x, uv.z - border.z * uvPerUnit.x, uv.z};
    const float v[] = {uv.y, uv.y + border.y * uvPerUnit.y, uv.w - border.w * uvPerUnit.y, uv.w};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Box part{{x[column], y[row + 1]}, {x[column + 1], y[row]}};
            if (part.Size().x > 0 && part.Size().y > 0)
                painter.Quad(part, {u[column], v[row], u[column + 1], v[row + 1]}, color, source);
        }
}

/// Draws the part of the sprite over which a clock's hand has passed: a triangle for each eighth of the circle.
void Sprite::DrawClockwise(Painter& painter, const Box& box, std::uint32_t color, float source) const {
    constexpr int parts = 8;
    const glm::vec4 uv = info_->Uv;
    const auto corner = [&](glm::vec2 way) {  // from -1 to 1 along both axes
        const glm::vec2 share = glm::vec2(way.x + 1, 1 - way.y) * 0.5f;
        return UiVertex{painter.ToPixels(box.Center() + way * box.Size() * 0.5f),
                        {glm::mix(uv.x, uv.z, share.x), glm::mix(uv.y, uv.w, share.y)},
                        color,
                        source};
    };
    const auto atRim = [&](float turn) {
        const float angle = turn * 2 * glm::pi<float>();
        const glm::vec2 way{std::sin(angle), std::cos(angle)};
        return corner(way / std::max(std::abs(way.x), std::abs(way.y)));
    };
    for (int i = 0; float(i) / parts < Fill; ++i) {
        UiVertex* const corners = painter.List.AddQuad();
        corners[0] = corner({0, 0});
        corners[1] = atRim(float(i) / parts);
        corners[2] = corners[3] = atRim(std::min(float(i + 1) / parts, Fill));
    }
}

void Picture::Draw(Painter& painter) {
    if (!Texture) return;
    painter.UsePicture(Texture.get());
    painter.Quad(LocalBox(), Uv, painter.PackColor(Color), PictureSource);
    painter.UsePicture(nullptr);
}

}  // namespace kestrova
