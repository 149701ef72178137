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

/// A picture for materials and widgets: assets/textures/<name>.svg, a download, or the view of a camera.
class Texture : public CardResource {
public:
    static std::shared_ptr<Texture> Load(const std::string& name);  // call Assets::Load, which caches it
    static std::shared_ptr<Texture> FromImage(Image image, bool repeats = true);
    /// A texture into which cameras can draw.
    static std::shared_ptr<Texture> MakeTarget(int width, int height);
    /// Null if the data is damaged or the picture too large.
    static std::shared_ptr<Texture> Decode(std::string_view pngOrJpeg);

    std::string Name;
    Image Picture;  // has only a size if the pixels are in a file or drawn by a camera
    bool Repeats = true;
    bool IsTarget = false;
};

}  // namespace kestrova
