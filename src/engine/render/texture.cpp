#include "engine/render/texture.h"

#include "foundation/assets.h"
#include "foundation/engine_log.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb_image.h>
#include <stb_image_write.h>

#include <fstream>

namespace kestrova {

namespace {

/// Copies the pixels that stb_image has decoded, and frees them. Returns an empty image for null.
Image TakeDecoded(std::uint8_t* pixels, int width, int height) {
    const std::unique_ptr<std::uint8_t, decltype(&stbi_image_free)> owner(pixels, &stbi_image_free);
    if (!pixels) return {};
    return {width, height, {pixels, pixels + 4 * std::size_t(width) * std::size_t(height)}};
}

/// A conspicuous pattern of squares. It replaces a picture that cannot be read.
Image MakeErrorPicture() {
    Image image{2, 2, {}};
    for (const bool isLight : {true, false, false, true})
        for (const int level : {isLight ? 255 : 30, 30, isLight ? 220 : 30, 255})
            image.Rgba.push_back(std::uint8_t(level));
    return image;
}

/// Makes a texture of a file from the build, but reads only the size. The pixels are read when the graphics card needs
/// them.
std::shared_ptr<Texture> FromBuildFile(const std::filesystem::path& file) {
    std::int32_t size[2] = {};
    std::ifstream(file, std::ios::binary).read(reinterpret_cast<char*>(size), sizeof size);
    std::uintmax_t bytes = sizeof size;
    for (glm::ivec2 copy(size[0], size[1]); copy.x > 0 && copy.y > 0; copy = glm::max(copy / 2, 1)) {
        bytes += 4 * std::uintmax_t(copy.x) * std::uintmax_t(copy.y);
        if (copy == glm::ivec2(1)) break;
    }
    if (bytes == sizeof size || bytes != file_size(file))
        throw FileNotFoundError(file.string() + " is no picture.");
    return Texture::FromImage({size[0], size[1], {}});
}

}  // namespace

void Image::Save(const std::filesystem::path& png) const {
    if (!stbi_write_png(png.c_str(), Width, Height, 4, Rgba.data(), Width * 4))
        throw InvalidOperationError("The picture " + png.string() + " cannot be written.");
}

Image Image::Flipped() const {
    Image flipped{Width, Height, {}};
    flipped.Rgba.reserve(Rgba.size());
    const auto row = std::ptrdiff_t(Width) * 4;
    for (auto end = Rgba.end(); end != Rgba.begin(); end -= row)
        flipped.Rgba.insert(flipped.Rgba.end(), end - row, end);
    return flipped;
}

std::shared_ptr<Texture> Texture::Load(const std::string& name) {
    const std::filesystem::path file = Assets::File("textures/" + name + ".texture");
    std::shared_ptr<Texture> texture;
    if (!RunGuarded([&] { texture = FromBuildFile(file); }, [&] { return "texture " + name; }))
        texture = FromImage(MakeErrorPicture());
    texture->Name = name;
    return texture;
}

std::shared_ptr<Texture> Texture::FromImage(Image image, bool repeats) {
    auto texture = std::make_shared<Texture>();
    texture->Picture = std::move(image);
    texture->Repeats = repeats;
    return texture;
}

std::shared_ptr<Texture> Texture::MakeTarget(int width, int height) {
    std::shared_ptr<Texture> texture = FromImage({width, height, {}}, false);
    texture->IsTarget = true;
    return texture;
}

std::shared_ptr<Texture> Texture::Decode(std::string_view pngOrJpeg) {
    // A small file may have a huge size in pixels, and a large one takes long to decode
    constexpr int largest = 1024;  // pixels
    constexpr std::size_t largestFile = 256 << 10;
    if (pngOrJpeg.size() > largestFile) return nullptr;
    int width = 0, height = 0;
    const auto* const bytes = reinterpret_cast<const std::uint8_t*>(pngOrJpeg.data());
    const int size = int(pngOrJpeg.size());
    if (!stbi_info_from_memory(bytes, size, &width, &height, nullptr) || std::max(width, height) > largest)
        return nullptr;
    Image image = TakeDecoded(stbi_load_from_memory(bytes, size, &width, &height, nullptr, 4), width, height);
    return image.Rgba.empty() ? nullptr : FromImage(std::move(image), false);
}

}  // namespace kestrova
