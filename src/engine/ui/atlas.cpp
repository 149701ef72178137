#include "engine/ui/atlas.h"

#include "foundation/assets.h"
#include "foundation/json/codecs.h"

namespace kestrova {

constexpr float UnitsPerPixel = 0.5f;  // sprites have two pixels per unit

/// Reads a sprite's ten numbers: the page; left, top, width and height in pixels; the margin and four borders in units.
static SpriteInfo ReadSprite(JsonReader& reader, int side) {
    std::vector<float> n;
    CodecFor<std::vector<float>>::Read(reader, n);
    if (n.size() != 10) reader.Fail("Ten numbers were expected.");
    return {.Page = int(n[0]),
            .Uv = glm::vec4(n[1], n[2], n[1] + n[3], n[2] + n[4]) / float(side),
            .Size = glm::vec2(n[3], n[4]) * UnitsPerPixel,
            .Margin = n[5],
            .Border = {n[6], n[7], n[8], n[9]}};
}

void SpriteAtlas::Load() {
    sprites_.clear();
    ReadJson(Assets::Read("sprites/atlas.json"),
             [&](JsonReader& reader) {
                 reader.Object([&](std::string_view member) {  // "sprites" is the last member and needs Side
                     if (member == "pages") PageCount = reader.Int32();
                     if (member == "side") Side = reader.Int32();
                     if (member == "sprites")
                         reader.Object([&](std::string_view sprite) {
                             const std::string name(sprite);
                             sprites_[name] = ReadSprite(reader, Side);
                         });
                 });
             },
             {.Source = "atlas.json"});
}

}  // namespace kestrova
