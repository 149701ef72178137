// draw_svg textures FOLDER OUT: converts each SVG drawing into a texture of its own size, in the format that the game
// loads: width and height, then all mipmaps from the largest to a single pixel, each with its rows from bottom to top.
// draw_svg sprites FOLDER OUT: packs all drawings onto the pages of an atlas, at two pixels a unit, and describes them
// in atlas.json. The pages are written in three sizes: atlas.2048, atlas.1024 and atlas.512.
//
// <svg data-border="left top right bottom"> makes a sprite a frame whose middle stretches. data-margin="n" lets its
// picture overhang its rectangle by n units, for shadows.
#define STB_RECT_PACK_IMPLEMENTATION
#include <stb_rect_pack.h>

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <memory>
#include <stdexcept>
#include <utility>
#include <string>
#include <vector>

namespace fs = std::filesystem;

namespace {

constexpr int side = 2048;  // width and height of a page in pixels
// Positions on a page are multiples of this number of pixels, and each picture's edge is repeated for as many pixels on
// every side. In the smallest size that is one pixel, which may blend into the picture.
constexpr int grid = 4;

struct Surface {
    Surface(int width, int height) : Handle(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)) {}
    Surface(Surface&& other) noexcept : Handle(std::exchange(other.Handle, nullptr)) {}
    Surface& operator=(Surface&& other) noexcept {
        std::swap(Handle, other.Handle);
        return *this;
    }
    ~Surface() {
        if (Handle) cairo_surface_destroy(Handle);
    }
    cairo_surface_t* Handle;
};

struct Drawing {
    std::string Name;
    Surface Picture;
    int Width, Height;
    float Margin = 0;
    float Border[4] = {};
    int Page = -1, X = 0, Y = 0;
};

/// The value of an attribute of the <svg> tag; empty if it is missing.
std::string Attribute(const std::string& svg, const std::string& name) {
    const std::size_t at = svg.find(name + "=\"");
    if (at == svg.npos) return {};
    const std::size_t start = at + name.size() + 2;
    return svg.substr(start, svg.find('"', start) - start);
}

Drawing Draw(const fs::path& file, const std::string& name, double scale) {
    std::ifstream in(file);
    const std::string svg(std::istreambuf_iterator<char>(in), {});
    GError* error = nullptr;
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error),
        &g_object_unref);
    if (!handle) throw std::runtime_error(file.string() + ": " + error->message);
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height))
        throw std::runtime_error(file.string() + ": the drawing says no width and height in pixels.");
    const int wide = int(std::ceil(width * scale)), high = int(std::ceil(height * scale));
    Drawing drawing{name, Surface(wide, high), wide, high};
    cairo_t* const canvas = cairo_create(drawing.Picture.Handle);
    const RsvgRectangle view{0, 0, double(wide), double(high)};
    rsvg_handle_render_document(handle.get(), canvas, &view, nullptr);
    cairo_destroy(canvas);
    std::sscanf(Attribute(svg, "data-margin").c_str(), "%f", &drawing.Margin);
    float* const border = drawing.Border;
    std::sscanf(Attribute(svg, "data-border").c_str(), "%f %f %f %f", border, border + 1, border + 2,
                border + 3);
    return drawing;
}

/// Assigns a page and a position to each drawing. Returns the number of pages.
int Arrange(std::vector<Drawing>& drawings) {
    constexpr int cells = side / grid;
    std::vector<stbrp_rect> waiting;
    for (std::size_t i = 0; i < drawings.size(); ++i) {
        // Including its edges.
        const auto cellsFor = [](int pixels) { return (pixels + grid - 1) / grid + 2; };
        waiting.push_back({int(i), cellsFor(drawings[i].Width), cellsFor(drawings[i].Height), 0, 0, 0});
        if (waiting.back().w > cells || waiting.back().h > cells)
            throw std::runtime_error(drawings[i].Name + " is larger than a page.");
    }
    int pages = 0;
    for (; !waiting.empty(); ++pages) {
        std::vector<stbrp_node> nodes(cells);
        stbrp_context packer;
        stbrp_init_target(&packer, cells, cells, nodes.data(), cells);
        stbrp_pack_rects(&packer, waiting.data(), int(waiting.size()));
        std::erase_if(waiting, [&](const stbrp_rect& each) {
            if (!each.was_packed) return false;
            Drawing& drawing = drawings[std::size_t(each.id)];
            drawing.Page = pages;
            drawing.X = (each.x + 1) * grid;
            drawing.Y = (each.y + 1) * grid;
            return true;
        });
    }
    return pages;
}

/// Pixels of four bytes: red, green, blue and alpha, with premultiplied colours.
struct Sheet {
    Sheet(int width, int height)
        : Width(width), Height(height), Rgba(std::size_t(width) * std::size_t(height) * 4) {}

    /// Half the size; each pixel is the mean of four.
    Sheet Halved() const {
        Sheet half(std::max(1, Width / 2), std::max(1, Height / 2));
        for (int y = 0; y < half.Height; ++y)
            for (int x = 0; x < half.Width; ++x) {
                const int right = std::min(2 * x + 1, Width - 1), below = std::min(2 * y + 1, Height - 1);
                for (int channel = 0; channel < 4; ++channel)
                    half.At(x, y, channel) =
                        std::uint8_t((At(2 * x, 2 * y, channel) + At(right, 2 * y, channel) +
                                      At(2 * x, below, channel) + At(right, below, channel) + 2) /
                                     4);
            }
        return half;
    }
    std::uint8_t& At(int x, int y, int channel) { return Rgba[Place(x, y, channel)]; }
    std::uint8_t At(int x, int y, int channel) const { return Rgba[Place(x, y, channel)]; }
    std::size_t Place(int x, int y, int channel) const {
        return (std::size_t(y) * std::size_t(Width) + std::size_t(x)) * 4 + std::size_t(channel);
    }

    int Width, Height;
    std::vector<std::uint8_t> Rgba;
};

Sheet ToSheet(const Surface& surface) {
    cairo_surface_flush(surface.Handle);
    Sheet sheet(cairo_image_surface_get_width(surface.Handle),
                cairo_image_surface_get_height(surface.Handle));
    const unsigned char* const rows = cairo_image_surface_get_data(surface.Handle);
    const int stride = cairo_image_surface_get_stride(surface.Handle);
    for (int y = 0; y < sheet.Height; ++y)
        for (int x = 0; x < sheet.Width; ++x) {
            // Cairo's byte order: blue, green, red, alpha.
            const unsigned char* const pixel = rows + std::ptrdiff_t(y) * stride + 4 * x;
            for (int channel = 0; channel < 4; ++channel)
                sheet.At(x, y, channel) = pixel[channel == 3 ? 3 : 2 - channel];
        }
    return sheet;
}

void Write(std::ofstream& file, const void* bytes, std::size_t size) {
    file.write(static_cast<const char*>(bytes), std::streamsize(size));
}

/// Writes the rows from bottom to top, with colours that are not premultiplied: the shaders multiply them.
void WriteFromBelow(std::ofstream& file, const Sheet& sheet) {
    std::vector<std::uint8_t> row(std::size_t(sheet.Width) * 4);
    for (int y = sheet.Height - 1; y >= 0; --y) {
        for (int x = 0; x < sheet.Width; ++x) {
            const int alpha = sheet.At(x, y, 3);
            std::uint8_t* const pixel = &row[std::size_t(x) * 4];
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] =
                    alpha ? std::uint8_t((sheet.At(x, y, channel) * 255 + alpha / 2) / alpha) : 0;
            pixel[3] = std::uint8_t(alpha);
        }
        Write(file, row.data(), row.size());
    }
}

void SaveTexture(const Surface& picture, const fs::path& path) {
    fs::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    file.exceptions(std::ios::failbit | std::ios::badbit);
    Sheet sheet = ToSheet(picture);
    const std::int32_t size[] = {sheet.Width, sheet.Height};
    Write(file, size, sizeof size);
    WriteFromBelow(file, sheet);
    while (std::max(sheet.Width, sheet.Height) > 1) WriteFromBelow(file, sheet = sheet.Halved());
}

/// Otherwise code that still uses a deleted drawing would only fail in the next clone.
void RemoveTexturesWithoutDrawing(const fs::path& folder, const fs::path& out) {
    std::vector<fs::path> gone;
    for (const auto& entry : fs::recursive_directory_iterator(out)) {
        fs::path drawing = folder / entry.path().lexically_relative(out);
        if (entry.is_regular_file() && !fs::exists(drawing.replace_extension(".svg")))
            gone.push_back(entry.path());
    }
    for (const fs::path& each : gone) fs::remove(each);
}

void SavePages(std::vector<Drawing>& drawings, const fs::path& out) {
    const int pages = Arrange(drawings);
    fs::create_directories(out);
    constexpr int sizes = 3;
    std::vector<std::ofstream> files;  // one file for each size, with all pages
    for (int size = 0; size < sizes; ++size)
        files.emplace_back(out / ("atlas." + std::to_string(side >> size)), std::ios::binary);
    for (int page = 0; page < pages; ++page) {
        const Surface sheet(side, side);
        cairo_t* const canvas = cairo_create(sheet.Handle);
        for (const Drawing& each : drawings) {
            if (each.Page != page) continue;
            cairo_set_source_surface(canvas, each.Picture.Handle, each.X, each.Y);
            cairo_pattern_set_extend(cairo_get_source(canvas), CAIRO_EXTEND_PAD);
            cairo_rectangle(canvas, each.X - grid, each.Y - grid, each.Width + 2 * grid,
                            each.Height + 2 * grid);
            cairo_fill(canvas);
        }
        cairo_destroy(canvas);
        Sheet pixels = ToSheet(sheet);
        for (std::ofstream& file : files) {
            Write(file, pixels.Rgba.data(), pixels.Rgba.size());
            pixels = pixels.Halved();
        }
    }
    std::ofstream json(out / "atlas.json");
    json << "{\"pages\": " << pages << ", \"side\": " << side << ", \"sprites\": {";
    const char* separator = "\n";
    for (const Drawing& each : drawings) {
        json << std::exchange(separator, ",\n") << '"' << each.Name << "\": [" << each.Page << ',' << each.X
             << ',' << each.Y << ',' << each.Width << ',' << each.Height << ',' << each.Margin;
        for (const float width : each.Border) json << ',' << width;
        json << ']';
    }
    json << "\n}}\n";
}

}  // namespace

int main(int count, char** words) try {
    if (count != 4) throw std::runtime_error("draw_svg textures|sprites FOLDER OUT");
    const bool isSprites = std::string(words[1]) == "sprites";
    const fs::path folder = words[2], out = words[3];
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".svg") files.push_back(entry.path());
    std::ranges::sort(files);
    std::vector<Drawing> sprites;
    for (const fs::path& file : files) {
        const fs::path name = file.lexically_relative(folder).replace_extension();
        // Sprites are named without their folders.
        if (isSprites) sprites.push_back(Draw(file, name.filename(), 2));
        else SaveTexture(Draw(file, name, 1).Picture, out / (name.string() + ".texture"));
    }
    if (isSprites) SavePages(sprites, out);
    else RemoveTexturesWithoutDrawing(folder, out);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
