#pragma once

#include "engine/render/card_resource.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace kestrova {

/// Pixels, row by row from the top.
struct Image {
    int Width = 0;
    int Height = 0;
    std::vector<std::uint8_t> Rgba;

    void Save(const std::filesystem::path& png) const;
    Image Flipped() const;  // upside down
};

/// A picture for materials and widgets: assets/textures/<name>.svg, a download, or what a camera sees.
class Texture : public CardResource {
public:
    static std::shared_ptr<Texture> Load(const std::string& name);  // for Assets
    static std::shared_ptr<Texture> Of(Image image, bool repeats = true);
    static std::shared_ptr<Texture> Target(int width, int height);       // for cameras
    static std::shared_ptr<Texture> Decode(std::string_view pngOrJpeg);  // none when it is damaged

    std::string Name;
    Image Picture;  // only its size where the card has the pixels from elsewhere
    bool Repeats = true;
    bool IsTarget = false;
};

}  // namespace kestrova
