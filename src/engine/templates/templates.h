#pragma once

#include "engine/engine.h"

#include <filesystem>

namespace kestrova {

struct TemplateNode;

/// All authored objects, screens and scenes. Each is a JSON file, whose name is the template's name. Create it after
/// the engine.
class Templates {
public:
    /// Reads all JSON files in these folders of assets/.
    explicit Templates(const std::vector<std::string>& folders = {"ui", "objects", "scenes"});
    Templates(const Templates&) = delete;
    Templates& operator=(const Templates&) = delete;
    ~Templates();
    static Templates& Get();

    /// Throws ArgumentError if there is no file of that name. If the file has a mistake, it is logged and a labelled
    /// box replaces the object.
    const ObjectTemplate& Find(std::string_view name);
    std::vector<std::string> Names() const;
    std::vector<std::string> NamesIn(std::string_view folder) const;  // `folder`: e.g. "scenes"

    /// For development: reads changed files again and writes the differences into existing objects. A value that code
    /// has set stays, unless it changed in the file, too. Returns the number of values written.
    int Reload();

private:
    struct File {
        std::filesystem::path Path;
        std::string Folder;
        std::filesystem::file_time_type Time;
        std::shared_ptr<TemplateNode> Root;  // null if the file could not be read
    };
    struct Built {
        std::shared_ptr<TemplateNode> Root;  // merged with the templates that it uses
        std::shared_ptr<ObjectTemplate> Object;
        bool IsBox = false;  // whether Object is a labelled box, because the template's file has a mistake
    };

    bool ReloadTheme();
    static std::shared_ptr<TemplateNode> Read(const std::filesystem::path& file);
    const File& FileOf(std::string_view name) const;
    const Built& FindOrBuild(std::string_view name);
    std::shared_ptr<TemplateNode> ResolveFile(const std::string& name);
    TemplateNode Resolve(const TemplateNode& node, int depth);
    ObjectTemplate Build(const std::shared_ptr<TemplateNode>& node, int layer);

    std::map<std::string, File, std::less<>> files_;
    std::map<std::string, Built, std::less<>> built_;
    std::filesystem::file_time_type themeTime_;
};

/// The name of a template, as a component's field: FIELD(Template, Row).
struct Template {
    std::string Name;

    Handle<SceneObject> Create(Handle<SceneObject> parent = {}) const {
        return Instantiate(Templates::Get().Find(Name), parent);
    }
    /// Creates the object with the pose `world`, which it has before its first hook runs.
    Handle<SceneObject> CreateAt(const Transform& world, Handle<SceneObject> parent = {}) const {
        return Instantiate(Templates::Get().Find(Name), parent, &world);
    }
    template <class T>
    Handle<T> Create(Handle<SceneObject> parent = {}) const {
        return Create(parent)->template Get<T>();
    }
};

/// Shows one child of `list` for each item: reuses the existing children, creates missing ones and hides the rest.
/// Calls `made` once for each new row, before `show`, e.g. to connect to the row's events.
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
