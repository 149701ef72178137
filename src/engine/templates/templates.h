#pragma once

#include "engine/engine.h"

#include <filesystem>

namespace kestrova {

struct TemplateNode;

/// Every authored object, screen and scene: one JSON file each, known by the file's name. Make it after the engine.
class Templates {
public:
    /// Folders below assets/.
    explicit Templates(const std::vector<std::string>& folders = {"ui", "objects", "scenes"});
    Templates(const Templates&) = delete;
    Templates& operator=(const Templates&) = delete;
    ~Templates();
    static Templates& Get();

    /// A name that no file has is an ArgumentError. What is authored wrongly is logged when it is read and appears as a
    /// labelled box.
    const ObjectTemplate& Find(std::string_view name);
    std::vector<std::string> Names() const;
    std::vector<std::string> NamesIn(std::string_view folder) const;  // "scenes"

    /// For development: reads changed files again and writes the differences into the living copies. What code has set
    /// stays unless the same value changed in the file. Gives the number of values written.
    int Reload();

private:
    struct File {
        std::filesystem::path Path;
        std::string Folder;
        std::filesystem::file_time_type Time;
        std::shared_ptr<TemplateNode> Root;  // none: it could not be read
    };
    struct Built {
        std::shared_ptr<TemplateNode> Root;  // with everything that it uses
        std::shared_ptr<ObjectTemplate> Object;
        bool IsBox = false;  // something in it is wrong
    };

    bool TakeNewTheme();
    static std::shared_ptr<TemplateNode> Read(const std::filesystem::path& file);
    const File& FileOf(std::string_view name) const;
    const Built& Make(std::string_view name);
    std::shared_ptr<TemplateNode> ResolveFile(const std::string& name);
    TemplateNode Resolve(const TemplateNode& node, int depth);
    ObjectTemplate Build(const std::shared_ptr<TemplateNode>& node, int layer);

    std::map<std::string, File, std::less<>> files_;
    std::map<std::string, Built, std::less<>> built_;
    std::filesystem::file_time_type themeTime_;
};

/// The name of an authored object as a field: FIELD(Template, Row).
struct Template {
    std::string Name;

    Handle<SceneObject> Create(Handle<SceneObject> parent = {}) const {
        return Instantiate(Templates::Get().Find(Name), parent);
    }
    /// It stands there before anything of it runs.
    Handle<SceneObject> CreateAt(const Transform& world, Handle<SceneObject> parent = {}) const {
        return Instantiate(Templates::Get().Find(Name), parent, &world);
    }
    template <class T>
    Handle<T> Create(Handle<SceneObject> parent = {}) const {
        return Create(parent)->template Get<T>();
    }
};

/// Shows one child of `list` for each item: uses the children that are there, makes the missing ones, hides the rest.
/// `made` hears of each new row once, before it shows anything: the place to listen to it.
template <class Row, class Items, class Show, class Made = void (*)(Row&)>
void FillRows(
    SceneObject& list, const Template& row, const Items& items, Show show, Made made = [](Row&) {}) {
    int count = 0;
    for (const auto& item : items) {
        const bool isNew = count == list.ChildCount();
        SceneObject& object = isNew ? *row.Create(list) : list.Child(count);
        object.SetActive(true);
        if (isNew) made(*object.Get<Row>());
        show(*object.Get<Row>(), item);
        ++count;
    }
    for (int i = count; i < list.ChildCount(); ++i) list.Child(i).SetActive(false);
}

}  // namespace kestrova
