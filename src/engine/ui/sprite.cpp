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

/// Draws the part of the box that lies within `seen`. `uv` belongs to the whole box.
static void DrawPart(Painter& painter, const Box& box, glm::vec4 uv, const Box& seen, std::uint32_t color,
                     float source) {
    const Box part{glm::max(box.Min, seen.Min), glm::min(box.Max, seen.Max)};
    if (part.Size().x <= 0 || part.Size().y <= 0) return;
    const glm::vec2 uvPerUnit = glm::vec2(uv.z - uv.x, uv.w - uv.y) / box.Size(),
                    start = (part.Min - box.Min) * uvPerUnit, end = (box.Max - part.Max) * uvPerUnit;
    painter.Quad(part, {uv.x + start.x, uv.y + end.y, uv.z - end.x, uv.w - start.y}, color, source);
}

/// The part of the sprite's box that Fill shows.
static Box FilledPart(const Sprite& sprite, Box box) {
    if (sprite.Kind != SpriteKind::Filled) return box;
    const glm::vec2 cut = box.Size() * (1 - glm::clamp(sprite.Fill, 0.f, 1.f));
    switch (sprite.From) {
        case FillFrom::Left: box.Max.x -= cut.x; break;
        case FillFrom::Right: box.Min.x += cut.x; break;
        case FillFrom::Bottom: box.Max.y -= cut.y; break;
        case FillFrom::Top: box.Min.y += cut.y; break;
    }
    return box;
}

void Sprite::Draw(Painter& painter) {
    FindImage();
    if (!info_) return;
    const bool isFrame = Kind != SpriteKind::Fit && info_->Border != glm::vec4(0);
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
    if (isFrame) DrawFrame(painter, box, color, source);
    else DrawPart(painter, box, info_->Uv, FilledPart(*this, box), color, source);
}

/// Draws a nine-slice sprite: corners keep their size, edges stretch in one direction, the middle in both.
void Sprite::DrawFrame(Painter& painter, const Box& box, std::uint32_t color, float source) const {
    const Box seen = FilledPart(*this, box);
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
            DrawPart(painter, part, {u[column], v[row], u[column + 1], v[row + 1]}, seen, color, source);
        }
}

void Picture::Draw(Painter& painter) {
    if (!Texture) return;
    painter.UsePicture(Texture.get());
    painter.Quad(LocalBox(), Uv, painter.PackColor(Color), PictureSource);
    painter.UsePicture(nullptr);
}

}  // namespace kestrova
