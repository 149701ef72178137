#pragma once

#include <glm/glm.hpp>

#include <map>
#include <string>

namespace kestrova {

/// Where a sprite is and how it is drawn. Lengths in units.
struct SpriteInfo {
    int Page = 0;
    glm::vec4 Uv{0};      // left, top, right, bottom
    glm::vec2 Size{0};    // of the whole picture
    float Margin = 0;     // by which the picture overhangs its rectangle: shadows, glows
    glm::vec4 Border{0};  // left, top, right, bottom of a frame whose middle stretches

    glm::vec2 NaturalSize() const { return Size - 2 * Margin; }
};

/// Every sprite of the game, under its file's name.
class SpriteAtlas {
public:
    void Load();  // the pages that the build makes of assets/ui/sprites
    const SpriteInfo* Find(std::string_view name) const {
        const auto found = sprites_.find(name);
        return found == sprites_.end() ? nullptr : &found->second;
    }

    int PageCount = 0;
    int Side = 0;  // of a page, in pixels

private:
    std::map<std::string, SpriteInfo, std::less<>> sprites_;
};

}  // namespace kestrova
