#pragma once

#include <glm/glm.hpp>

#include <map>
#include <string>

namespace kestrova {

/// A sprite's place in the atlas and how it is drawn. Lengths are in units of the interface.
struct SpriteInfo {
    int Page = 0;
    glm::vec4 Uv{0};      // left, top, right, bottom
    glm::vec2 Size{0};    // of the whole picture, including Margin
    float Margin = 0;     // how far the picture extends beyond its rectangle, for shadows and glows
    glm::vec4 Border{0};  // left, top, right and bottom border of a nine-slice sprite

    glm::vec2 NaturalSize() const { return Size - 2 * Margin; }
};

/// All sprites of the game, by their files' names.
class SpriteAtlas {
public:
    void Load();  // reads the index of the atlas, which the build makes from assets/ui/sprites
    const SpriteInfo* Find(std::string_view name) const {
        const auto found = sprites_.find(name);
        return found == sprites_.end() ? nullptr : &found->second;
    }
    /// `name`, or `substitute` if there is no such sprite. For names from the server: a newer one may send a name that
    /// this version of the game lacks.
    std::string NameOr(const std::string& name, const std::string& substitute) const {
        return Find(name) ? name : substitute;
    }

    int PageCount = 0;
    int Side = 0;  // width and height of a page, in pixels

private:
    std::map<std::string, SpriteInfo, std::less<>> sprites_;
};

}  // namespace kestrova
