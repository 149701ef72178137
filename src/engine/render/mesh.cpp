#include "engine/render/mesh.h"

#include "engine/render/model_text.h"
#include "foundation/assets.h"
#include "foundation/development.h"
#include "foundation/engine_log.h"
#include "foundation/errors.h"

#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <fstream>

namespace kestrova {

namespace {

constexpr std::uint32_t fileMark = 0x33534B4D;  // must change with the file format

/// Converts values to bytes.
class ByteWriter {
public:
    template <class T>
        requires std::is_trivially_copyable_v<T>
    void operator()(const T& value) {
        Bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void operator()(const std::string& text) {
        (*this)(std::uint32_t(text.size()));
        Bytes += text;
    }
    template <class T>
    void operator()(const std::vector<T>& list) {
        (*this)(std::uint32_t(list.size()));
        if constexpr (std::is_trivially_copyable_v<T>)
            Bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T));
        else
            for (const T& each : list) Visit(each, *this);
    }
    std::string Bytes;
};

/// Reads from a file the values that ByteWriter has written. Throws SerializationError if the file is too short.
class ByteReader {
public:
    explicit ByteReader(const std::filesystem::path& file) : file_(file, std::ios::binary | std::ios::ate) {
        if (!file_) throw FileNotFoundError("There is no file " + file.string() + ".");
        rest_ = std::size_t(file_.tellg());
        file_.seekg(0);
    }

    template <class T>
        requires std::is_trivially_copyable_v<T>
    void operator()(T& value) {
        Take(&value, sizeof value);
    }
    void operator()(std::string& text) {
        text.resize(Size(1));
        Take(text.data(), text.size());
    }
    template <class T>
    void operator()(std::vector<T>& list) {
        if constexpr (std::is_trivially_copyable_v<T>) {
            list.resize(Size(sizeof(T)));
            Take(list.data(), list.size() * sizeof(T));
        } else {
            list.resize(Size(4));
            for (T& each : list) Visit(each, *this);
        }
    }

private:
    // Reads the number of elements, which have at least `least` bytes each.
    std::size_t Size(std::size_t least) {
        std::uint32_t size = 0;
        (*this)(size);
        if (size > rest_ / least) throw SerializationError("The file is damaged.");
        return size;
    }
    void Take(void* to, std::size_t size) {
        if (size > rest_ || !file_.read(static_cast<char*>(to), std::streamsize(size)))
            throw SerializationError("The file is cut off.");
        rest_ -= size;
    }
    std::ifstream file_;
    std::size_t rest_ = 0;
};

// The Visit functions call `each` for all members in the file's order, both for reading and for writing.
void Visit(auto& bone, auto& each)
    requires requires { bone.Parent; }
{
    each(bone.Name), each(bone.Parent), each(bone.Position);
}
void Visit(auto& point, auto& each)
    requires requires { point.Rotation; }
{
    each(point.Name), each(point.Bone), each(point.Position), each(point.Rotation);
}
void Visit(auto& mesh, auto& each)
    requires requires { mesh.Vertices; }
{
    each(mesh.Vertices), each(mesh.Indices), each(mesh.Slots), each(mesh.Bones), each(mesh.Points),
        each(mesh.Box);
}

/// Loads the mesh that the build has baked. If a developer has changed the model's text since, it is baked now.
std::shared_ptr<Mesh> LoadOrBake(const std::string& name) {
    const auto changed =
        IsDevelopmentBuild ? LastChangeOfModel(name) : std::filesystem::file_time_type::min();
    for (const auto& folder : Assets::Folders()) {
        const std::filesystem::path baked = folder / "models" / (name + ".mesh");
        std::error_code missing;
        if (const auto time = last_write_time(baked, missing); missing || time < changed) continue;
        if (std::shared_ptr<Mesh> mesh = Mesh::Read(baked)) return mesh;
    }
    return BakeModel(name);
}

}  // namespace

std::shared_ptr<Mesh> Mesh::Load(const std::string& name) {
    Assets::File("models/" + name + ".model");  // throws if there is no such model
    std::shared_ptr<Mesh> mesh;
    if (!RunGuarded([&] { mesh = LoadOrBake(name); }, [&] { return "model " + name; }))
        mesh = BakeModelText("box 40 40 40 color #E03326");
    mesh->Name = name;
    return mesh;
}

int Mesh::FindBone(std::string_view name) const {
    const auto found = std::ranges::find(Bones, name, &Bone::Name);
    return found == Bones.end() ? -1 : int(found - Bones.begin());
}

void Mesh::Save(const std::filesystem::path& file) const {
    ByteWriter writer;
    writer(fileMark);
    Visit(*this, writer);
    Visit(*Low, writer);
    std::filesystem::create_directories(file.parent_path());
    // Writes a temporary file first, so that interrupted and simultaneous builds leave no incomplete mesh.
    const std::filesystem::path fresh = file.string() + "." + std::to_string(getpid()) + ".new";
    if (!(std::ofstream(fresh, std::ios::binary) << writer.Bytes << std::flush)) {
        const std::string reason = std::strerror(errno);
        std::filesystem::remove(fresh);
        throw InputOutputError(file.string() + " cannot be written: " + reason + ".");
    }
    std::filesystem::rename(fresh, file);
}

std::shared_ptr<Mesh> Mesh::Read(const std::filesystem::path& file) {
    const auto mesh = std::make_shared<Mesh>(), low = std::make_shared<Mesh>();
    try {
        ByteReader reader(file);
        std::uint32_t mark = 0;
        reader(mark);
        if (mark != fileMark) return nullptr;
        Visit(*mesh, reader);
        Visit(*low, reader);
    } catch (const SerializationError& error) {
        EngineLog::Write(LogKind::Warning, error.what(), file.string());
        return nullptr;
    }
    mesh->Low = low;
    return mesh;
}

}  // namespace kestrova
