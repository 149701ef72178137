#include "engine/render/model_text.h"

#include "foundation/assets.h"
#include "foundation/parse_number.h"

#include <glm/gtc/matrix_transform.hpp>

#include <charconv>
#include <map>
#include <set>
#include <sstream>

namespace kestrova {

namespace {

using glm::mat4, glm::vec2, glm::vec3, glm::vec4;

constexpr int deepestUse = 16;

/// Throws if a model has too many triangles: a mistyped number could keep the build busy for hours.
void CheckCount(double triangles) {
    constexpr double most = 500'000;
    if (!(triangles <= most))
        throw ArgumentError("this makes too many triangles: is a number too large or small?");
}

/// The words of a line, read from left to right.
class Line {
public:
    explicit Line(const std::string& text) {
        std::istringstream words(text.substr(0, text.find("//")));
        for (std::string word; words >> word;) words_.push_back(word);
    }
    bool IsEmpty() const { return words_.empty(); }
    const std::string& Verb() const { return words_.front(); }
    void Restart() { next_ = 1; }

    bool HasMore() const { return next_ < words_.size(); }
    const std::string& Peek() const { return words_[next_]; }
    bool HasNumber() const {
        return HasMore() && (std::isdigit(Peek()[0]) || Peek()[0] == '-' || Peek()[0] == '.');
    }

    const std::string& Word() {
        if (!HasMore()) throw ArgumentError("a word is missing after '" + words_.back() + "'");
        return words_[next_++];
    }
    float Number() {
        if (!HasMore()) throw ArgumentError("a number is missing after '" + words_.back() + "'");
        const std::string& word = Word();
        float number = 0;
        if (!Parse(word, number)) throw ArgumentError("'" + word + "' is not a number");
        return number;
    }
    template <int N>
    glm::vec<N, float> Numbers() {
        glm::vec<N, float> numbers;
        for (int i = 0; i < N; ++i) numbers[i] = Number();
        return numbers;
    }
    /// Reads a colon and all points after it. Throws if there are fewer than `least`.
    template <int N>
    std::vector<glm::vec<N, float>> Points(std::size_t least) {
        if (!HasMore() || Word() != ":") throw ArgumentError("a ':' is missing before the points");
        std::vector<glm::vec<N, float>> points;
        while (HasMore()) points.push_back(Numbers<N>());
        if (points.size() < least)
            throw ArgumentError("at least " + std::to_string(least) + " points are needed");
        return points;
    }

private:
    std::vector<std::string> words_;
    std::size_t next_ = 1;
};

/// The settings that a shape inherits from the groups around it.
struct Style {
    mat4 Place{1};
    vec3 Low{0.7f}, High{0.7f};  // colours at the bottom and at the top
    ModelSkin Skin;
    int Slot = 0;
    float Smooth = 50;
    bool IsGlowing = false;
    bool IsFlat = false;
    bool IsMirrored = false;
    float Cut = 0, Rough = 0, Vary = 0;
    float UvSize = 0;  // centimetres after which the texture repeats
    // Left, bottom, width and height of the area onto which the texture is projected from the front.
    std::optional<vec4> Front;
    vec4 Into{0, 0, 1, 1};  // left, bottom, width and height of the part of the texture that Front shows
};

/// The settings that are not inherited from groups.
struct Form {
    float Bevel = 0;
    std::optional<float> Top;
    int Sides = 0;
    float Square = 0;
    vec2 Taper{1};
    bool IsOpen = false;
};

mat4 RotationMatrix(vec3 degrees) {  // about z, then x, then y, like FromEuler
    const vec3 angle = glm::radians(degrees);
    mat4 turn = glm::rotate(mat4(1), angle.y, vec3(0, 1, 0));
    turn = glm::rotate(turn, angle.x, vec3(1, 0, 0));
    return glm::rotate(turn, angle.z, vec3(0, 0, 1));
}

/// Three random numbers from -1 to 1, which are always the same for the same place.
vec3 NoiseAt(vec3 place) {
    const vec3 cell = glm::round(place * 8.f);
    const vec3 mixed{glm::dot(cell, vec3(1.27f, 3.11f, 7.47f)), glm::dot(cell, vec3(2.69f, 1.83f, 2.46f)),
                     glm::dot(cell, vec3(4.13f, 2.71f, 1.24f))};
    return glm::fract(glm::sin(mixed) * 43758.547f) * 2.f - 1.f;
}

class ModelReader {
public:
    ModelReader(Mesh& mesh, float detail) : mesh_(mesh), detail_(detail) {}

    void ReadFile(const std::string& name, const Style& style) {
        if (depth_ == deepestUse) throw ArgumentError("'" + name + "' uses itself");
        Read(name + ".model", Assets::Read("models/" + name + ".model"), style);
    }

    void Read(const std::string& file, const std::string& text, const Style& style) {
        std::vector<Line> lines;
        std::istringstream in(text);
        for (std::string line; std::getline(in, line);) lines.emplace_back(line);

        const auto outerColors = std::exchange(colors_, {});
        const std::size_t outerLine = line_;
        ++depth_;
        try {
            Run(lines, 0, lines.size(), style);
        } catch (const PlacedError&) { throw; } catch (const Error& error) {
            throw PlacedError(fmt::format("{}:{}: {}", file, line_ + 1, error.what()));
        }
        --depth_;
        line_ = outerLine;
        colors_ = outerColors;
    }

    std::vector<ModelTriangle> Triangles;

private:
    struct PlacedError : ArgumentError {
        using ArgumentError::ArgumentError;
    };
    using Lines = std::vector<Line>;

    // ---- lines ----------------------------------------------------------------------------------------------------

    void Run(Lines& lines, std::size_t first, std::size_t last, const Style& style) {
        for (std::size_t i = first; i < last; ++i) {
            if (lines[i].IsEmpty()) continue;
            line_ = i;
            Line& line = lines[i];
            line.Restart();
            const std::string& verb = line.Verb();
            if (IsBlock(verb)) {
                const std::size_t end = EndOfBlock(lines, i, last);
                RunBlock(lines, i, end, style);
                i = end;
            } else if (verb == "loft") {
                i = ReadLoft(lines, i, last, style);
            } else {
                RunLine(line, style);
            }
        }
    }

    static bool IsBlock(const std::string& verb) {
        return verb == "group" || verb == "mirror" || verb == "repeat";
    }

    static std::size_t EndOfBlock(const Lines& lines, std::size_t start, std::size_t last) {
        int open = 1;
        for (std::size_t i = start + 1; i < last; ++i) {
            if (lines[i].IsEmpty()) continue;
            if (IsBlock(lines[i].Verb())) ++open;
            if (lines[i].Verb() == "end" && --open == 0) return i;
        }
        throw ArgumentError("'" + lines[start].Verb() + "' without 'end'");
    }

    void RunBlock(Lines& lines, std::size_t start, std::size_t end, Style style) {
        Line& line = lines[start];
        Form form;
        if (line.Verb() == "repeat") {
            const float count = line.Number();
            CheckCount(count);
            Style step = style;
            step.Place = mat4(1);
            ReadWords(line, step, form);
            for (int i = 0; i < int(count); ++i, style.Place = style.Place * step.Place)
                Run(lines, start + 1, end, style);
            return;
        }
        ReadWords(line, style, form);
        Run(lines, start + 1, end, style);
        if (line.Verb() != "mirror") return;
        style.Place = style.Place * glm::scale(mat4(1), vec3(-1, 1, 1));
        style.IsMirrored = !style.IsMirrored;
        Run(lines, start + 1, end, style);
    }

    void RunLine(Line& line, Style style) {
        const std::string& verb = line.Verb();
        Form form;
        if (verb == "color") {
            const std::string name = line.Word();
            colors_[name] = ReadColor(line);
        } else if (verb == "bone") {
            ReadBone(line, style);
        } else if (verb == "point") {
            const std::string name = line.Word();
            ReadWords(line, style, form);
            mesh_.Points.push_back(
                {name, style.Skin.First, vec3(style.Place[3]), glm::quat_cast(glm::mat3(style.Place))});
        } else if (verb == "use") {
            const std::string name = line.Word();
            ReadWords(line, style, form);
            ReadFile(name, style);
        } else {
            ReadShape(line, style);
        }
    }

    void ReadBone(Line& line, const Style& style) {
        const std::string name = line.Word(), parent = line.Word();
        const vec3 place{style.Place * vec4(line.Numbers<3>(), 1)};
        if (parent != "-" && mesh_.FindBone(parent) < 0)
            throw ArgumentError("unknown parent bone '" + parent + "'");
        if (mesh_.FindBone(name) < 0) mesh_.Bones.push_back({name, mesh_.FindBone(parent), place});
    }

    void ReadShape(Line& line, Style style) {
        const std::string& verb = line.Verb();
        Form form;
        if (verb == "box") {
            const vec3 size = line.Numbers<3>();
            ReadWords(line, style, form);
            Add(MakeBox(size, form.Bevel, form.Taper, style.Skin), style);
        } else if (verb == "cylinder") {
            const vec2 size = line.Numbers<2>();
            ReadWords(line, style, form);
            AddTurned(CylinderProfile(size.x, size.y, form.Top.value_or(size.x), form.Bevel), style, form);
        } else if (verb == "ball") {
            const float radius = line.Number();
            ReadWords(line, style, form);
            AddTurned(BallProfile(radius, SidesOf(form, 12)), style, form);
        } else if (verb == "capsule") {
            const vec2 size = line.Numbers<2>();
            ReadWords(line, style, form);
            AddTurned(CapsuleProfile(size.x, size.y), style, form);
        } else if (verb == "lathe") {
            ReadWords(line, style, form);
            AddTurned(line.Points<2>(2), style, form);
        } else if (verb == "tube") {
            const float radius = line.Number();
            ReadWords(line, style, form);
            Add(MakeTube(line.Points<3>(2), radius, SidesOf(form, 8), style.Skin), style);
        } else if (verb == "extrude") {
            const std::string view = line.Word();
            const float depth = line.Number();
            ReadWords(line, style, form);
            style.Place = style.Place * PlaneOf(view);
            Add(MakeExtrusion(line.Points<2>(3), depth, form.Bevel, style.Skin), style);
        } else {
            throw ArgumentError("unknown shape '" + verb + "'");
        }
    }

    /// The plane of an outline. Its x and y point forward and up (side), right and up (front), or right and forward
    /// (top).
    static mat4 PlaneOf(const std::string& view) {
        const vec4 right{1, 0, 0, 0}, up{0, 1, 0, 0}, forward{0, 0, 1, 0}, origin{0, 0, 0, 1};
        if (view == "side") return {forward, up, right, origin};
        if (view == "front") return {right, up, forward, origin};
        if (view == "top") return {right, forward, up, origin};
        throw ArgumentError("extrude side, front or top, not '" + view + "'");
    }

    /// Reads a loft and the "ring" lines that follow. Returns the index of the last ring's line.
    std::size_t ReadLoft(Lines& lines, std::size_t start, std::size_t last, Style style) {
        Form form;
        ReadWords(lines[start], style, form);
        std::vector<ModelRing> rings;
        std::size_t i = start + 1;
        for (; i < last && !lines[i].IsEmpty() && lines[i].Verb() == "ring"; ++i) {
            line_ = i;
            Line& line = lines[i];
            line.Restart();
            ModelRing ring;
            ring.Centre = line.Numbers<3>();
            ring.Radius = line.Numbers<2>();
            Style own = style;
            own.Place = mat4(1);
            Form ownForm{.Square = form.Square};
            ReadWords(line, own, ownForm);
            ring.Square = ownForm.Square;
            ring.Skin = own.Skin;
            ring.Tilt = glm::mat3(own.Place);
            if (own.Low != style.Low) ring.Color = own.Low;
            rings.push_back(ring);
        }
        if (rings.size() < 2) throw ArgumentError("a loft needs two 'ring' lines or more");
        Add(MakeLoft(rings, SidesOf(form, 12), form.IsOpen), style);
        return i - 1;
    }

    // ---- words ----------------------------------------------------------------------------------------------------

    /// Reads words with their values, up to a colon or the end of the line.
    void ReadWords(Line& line, Style& style, Form& form) {
        vec3 at{0}, turn{0}, scale{1};
        while (line.HasMore() && line.Peek() != ":") {
            const std::string word = line.Word();
            if (word == "at") at = line.Numbers<3>();
            else if (word == "turn") turn = line.Numbers<3>();
            else if (word == "scale") {
                scale = vec3(line.Number());
                if (line.HasNumber()) scale = {scale.x, line.Numbers<2>()};
            } else if (!ReadLook(word, line, style) && !ReadForm(word, line, form)) {
                throw ArgumentError("unknown word '" + word + "' after '" + line.Verb() + "'");
            }
        }
        constexpr float seenBevel = 2.2f;
        if (detail_ < 1 && form.Bevel < seenBevel) form.Bevel = 0;
        style.Place =
            style.Place * glm::translate(mat4(1), at) * RotationMatrix(turn) * glm::scale(mat4(1), scale);
    }

    bool ReadLook(const std::string& word, Line& line, Style& style) {
        if (word == "color") {
            style.Low = style.High = ReadColor(line);
            if (line.HasMore() && (line.Peek()[0] == '#' || colors_.contains(line.Peek())))
                style.High = ReadColor(line);
        } else if (word == "bone") {
            style.Skin = ReadSkin(line, style.IsMirrored);
        } else if (word == "uv") {
            style.UvSize = line.Number();
            style.Front.reset();
        } else if (word == "slot") style.Slot = int(line.Number());
        else if (word == "smooth") style.Smooth = line.Number();
        else if (word == "glow") style.IsGlowing = true;
        else if (word == "flat") style.IsFlat = true;
        else if (word == "rough") style.Rough = line.Number();
        else if (word == "vary") style.Vary = line.Number();
        else if (word == "cut") style.Cut = line.Number();
        else if (word == "front") style.Front = line.Numbers<4>();
        else if (word == "into") style.Into = line.Numbers<4>();
        else return false;
        return true;
    }

    /// Reads a word that only some shapes have. Returns false for other lines, also for groups: they don't pass it on.
    static bool ReadForm(const std::string& word, Line& line, Form& form) {
        static const std::map<std::string, std::set<std::string>> words{
            {"box", {"bevel", "taper"}},  {"cylinder", {"bevel", "top", "sides", "open"}},
            {"ball", {"sides", "open"}},  {"capsule", {"sides", "open"}},
            {"lathe", {"sides", "open"}}, {"tube", {"sides"}},
            {"extrude", {"bevel"}},       {"loft", {"sides", "square", "open"}},
            {"ring", {"square"}}};
        const auto known = words.find(line.Verb());
        if (known == words.end() || !known->second.contains(word)) return false;
        if (word == "bevel") form.Bevel = line.Number();
        else if (word == "top") form.Top = line.Number();
        else if (word == "sides") {
            const float sides = line.Number();
            CheckCount(sides * sides);
            form.Sides = int(sides);
        } else if (word == "square") form.Square = line.Number();
        else if (word == "taper") form.Taper = line.Numbers<2>();
        else form.IsOpen = true;
        return true;
    }

    vec3 ReadColor(Line& line) const {
        const std::string& word = line.Word();
        if (const auto known = colors_.find(word); known != colors_.end()) return known->second;
        std::uint32_t bits = 0;
        const char* const end = word.data() + word.size();
        if (word.size() != 7 || word[0] != '#' || std::from_chars(word.data() + 1, end, bits, 16).ptr != end)
            throw ArgumentError("unknown colour '" + word + "'");
        return vec3(bits >> 16 & 0xFF, bits >> 8 & 0xFF, bits & 0xFF) / 255.f;
    }

    /// Reads one bone, or two bones and the weight of the second one.
    ModelSkin ReadSkin(Line& line, bool isMirrored) const {
        ModelSkin skin;
        skin.First = skin.Second = FindBone(line.Word(), isMirrored);
        if (line.HasMore() && mesh_.FindBone(line.Peek()) >= 0) {
            skin.Second = FindBone(line.Word(), isMirrored);
            skin.Share = line.HasNumber() ? line.Number() : 0.5f;
        }
        return skin;
    }

    /// Finds a bone. For a mirrored shape, _L and _R at the end of its name are swapped.
    int FindBone(std::string name, bool isMirrored) const {
        if (isMirrored && name.ends_with("_L")) name.back() = 'R';
        else if (isMirrored && name.ends_with("_R")) name.back() = 'L';
        const int bone = mesh_.FindBone(name);
        if (bone < 0) throw ArgumentError("unknown bone '" + name + "'");
        return bone;
    }

    int SidesOf(const Form& form, int standard) const {
        const int sides = form.Sides > 0 ? form.Sides : standard;
        return std::max(std::min(sides, 5), int(std::lround(float(sides) * detail_)));
    }

    // ---- triangles ------------------------------------------------------------------------------------------------

    void AddTurned(const std::vector<vec2>& profile, const Style& style, const Form& form) {
        std::vector<ModelRing> rings;
        for (const vec2 point : profile)
            rings.push_back({.Centre = {0, point.y, 0}, .Radius = vec2(point.x), .Skin = style.Skin});
        Add(MakeLoft(rings, SidesOf(form, 12), form.IsOpen), style);
    }

    void Add(const ModelShape& shape, const Style& style) {
        float lowest = 1e30f, highest = -1e30f;
        for (const auto& triangle : shape)
            for (const ModelPoint& point : triangle) {
                lowest = std::min(lowest, point.Place.y);
                highest = std::max(highest, point.Place.y);
            }
        const float light = 1 + NoiseAt(vec3(style.Place[3]) * 0.37f).x * style.Vary;
        const bool isInsideOut = glm::determinant(glm::mat3(style.Place)) < 0;
        std::vector<ModelTriangle> added;
        for (const auto& points : shape) {
            ModelTriangle triangle{.Slot = style.Slot,
                                   .Smooth = style.Smooth,
                                   .IsGlowing = style.IsGlowing,
                                   .IsFlat = style.IsFlat};
            for (std::size_t i = 0; i < 3; ++i) {
                const ModelPoint& point = points[isInsideOut ? 2 - i : i];
                const float height = highest > lowest ? (point.Place.y - lowest) / (highest - lowest) : 0;
                ModelTriangle::Corner& corner = triangle.Corners[i];
                corner.Color = point.Color.value_or(glm::mix(style.Low, style.High, height)) * light;
                corner.Place = vec3(style.Place * vec4(point.Place, 1));
                corner.Place += NoiseAt(corner.Place) * style.Rough;
                corner.Skin = point.Skin;
            }
            if (FindNormal(triangle)) added.push_back(triangle);
        }
        for (ModelTriangle& triangle : added) PutTexture(triangle, style);
        if (style.Cut > 0) added = CutUp(std::move(added), style.Cut);
        CheckCount(double(Triangles.size() + added.size()));
        Triangles.insert(Triangles.end(), added.begin(), added.end());
    }

    /// Calculates the triangle's normal and area. Returns false if it has no area.
    static bool FindNormal(ModelTriangle& triangle) {
        const auto& [a, b, c] = triangle.Corners;
        const vec3 across = glm::cross(b.Place - a.Place, c.Place - a.Place);
        triangle.Area = glm::length(across);
        if (triangle.Area < 1e-6f) return false;
        triangle.Normal = across / triangle.Area;
        return true;
    }

    static void PutTexture(ModelTriangle& triangle, const Style& style) {
        constexpr float facesBack = -0.15f;
        const vec3 way = glm::abs(triangle.Normal);
        for (ModelTriangle::Corner& corner : triangle.Corners) {
            const vec3 p = corner.Place;
            if (style.Front) {
                const vec2 share = (vec2(p) - vec2(*style.Front)) / vec2(style.Front->z, style.Front->w);
                // The whole back gets the colour of a point near the picture's upper edge, which is hair on a face.
                const bool isBack = triangle.Normal.z < facesBack;
                corner.Uv = vec2(style.Into) +
                            (isBack ? vec2(0.5f, 0.97f) : share) * vec2(style.Into.z, style.Into.w);
            } else if (style.UvSize > 0) {  // projected from the side that the triangle faces most
                const vec2 flat = way.y >= way.x && way.y >= way.z ? vec2(p.x, p.z)
                                  : way.x > way.z                  ? vec2(p.z, p.y)
                                                                   : vec2(p);
                corner.Uv = flat / style.UvSize;
            }
        }
    }

    /// Halves triangles at their longest edge until no edge is longer than `longest`. Neighbouring triangles are
    /// divided at the same points.
    static std::vector<ModelTriangle> CutUp(std::vector<ModelTriangle> waiting, float longest) {
        std::vector<ModelTriangle> done;
        while (!waiting.empty()) {
            CheckCount(double(done.size() + waiting.size()));
            const ModelTriangle triangle = waiting.back();
            waiting.pop_back();
            const auto lengthOf = [&](std::size_t edge) {
                return glm::distance(triangle.Corners[edge].Place, triangle.Corners[(edge + 1) % 3].Place);
            };
            std::size_t edge = 0;
            for (const std::size_t other : {1, 2})
                if (lengthOf(other) > lengthOf(edge) + 1e-4f) edge = other;
            if (lengthOf(edge) <= longest) {
                done.push_back(triangle);
                continue;
            }
            const ModelTriangle::Corner &a = triangle.Corners[edge], &b = triangle.Corners[(edge + 1) % 3],
                                        &c = triangle.Corners[(edge + 2) % 3];
            const ModelTriangle::Corner middle{(a.Place + b.Place) * 0.5f, (a.Color + b.Color) * 0.5f,
                                               (a.Uv + b.Uv) * 0.5f, a.Skin};
            for (const auto& corners : {std::array{a, middle, c}, std::array{middle, b, c}}) {
                waiting.push_back(triangle);
                waiting.back().Corners = corners;
            }
        }
        return done;
    }

    Mesh& mesh_;
    float detail_;
    std::map<std::string, vec3> colors_;  // the named colours of the present file
    std::size_t line_ = 0;
    int depth_ = 0;
};

// One for each thread, because the build bakes models on several.
thread_local std::map<std::string, std::filesystem::file_time_type> lastChanges;

}  // namespace

std::vector<ModelTriangle> ReadModel(const std::string& name, Mesh& mesh, float detail) {
    ModelReader reader(mesh, detail);
    reader.ReadFile(name, {});
    return std::move(reader.Triangles);
}

std::vector<ModelTriangle> ReadModelText(const std::string& text, Mesh& mesh, float detail) {
    ModelReader reader(mesh, detail);
    reader.Read("a text", text, {});
    return std::move(reader.Triangles);
}

std::filesystem::file_time_type LastChangeOfModel(const std::string& name) {
    // A model that uses itself or a missing one counts as changed, so that it is read and the mistake logged.
    const auto [known, isNew] = lastChanges.try_emplace(name, std::filesystem::file_time_type::max());
    if (!isNew) return known->second;
    const std::filesystem::path file = Assets::File("models/" + name + ".model");
    auto latest = std::filesystem::last_write_time(file);
    std::istringstream lines(ReadTextFile(file));
    for (std::string text; std::getline(lines, text);)
        if (Line line(text); !line.IsEmpty() && line.Verb() == "use" && line.HasMore())
            latest = std::max(latest, LastChangeOfModel(line.Word()));
    return known->second = latest;
}

void ForgetChangesOfModels() { lastChanges.clear(); }

}  // namespace kestrova
