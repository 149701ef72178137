#include "engine/templates/templates.h"

#include "engine/layers.h"
#include "engine/templates/register_component.h"
#include "engine/templates/template_node.h"
#include "engine/templates/theme.h"
#include "engine/ui/placing.h"
#include "foundation/assets.h"
#include "foundation/development.h"

namespace kestrova {

namespace {

constexpr int DeepestUse = 50;  // deeper nesting means that a template uses itself

Templates* running = nullptr;

template <class T>
bool ReadKey(const AuthoredValues& keys, std::string_view name, T& value) {
    const AuthoredValue* key = Find(keys, name);
    if (key) key->Read([&](JsonReader& reader) { CodecFor<T>::Read(reader, value); });
    return key != nullptr;
}

/// Reads the keys that place a rectangle on the screen.
Placing ReadPlacing(const AuthoredValues& keys) {
    constexpr std::string_view places[] = {"center",   "top",       "bottom",      "left",        "right",
                                           "top-left", "top-right", "bottom-left", "bottom-right"};
    Placing placing;
    std::string at;
    placing.IsPlaced = ReadKey(keys, "at", at);
    if (placing.IsPlaced && std::ranges::count(places, at) == 0)
        Find(keys, "at")->Fail("There is no place \"" + at + "\", only such as \"top\" and \"bottom-left\".");
    const auto edge = [&](const char* low, const char* high) {
        if (at.find(low) != at.npos) return 0.f;
        return at.find(high) != at.npos ? 1.f : 0.5f;
    };
    placing.At = {edge("left", "right"), edge("bottom", "top")};
    ReadKey(keys, "offset", placing.Offset);
    placing.IsSized = ReadKey(keys, "size", placing.Size);
    return placing;
}

/// Reads the keys for the object's pose.
Transform ReadPose(const AuthoredValues& keys) {
    Transform pose;
    if (glm::vec2 offset{0}; ReadKey(keys, "offset", offset)) pose.Position = {offset, 0};
    ReadKey(keys, "position", pose.Position);
    if (float scale = 1; ReadKey(keys, "scale", scale)) pose.Scale = glm::vec3(scale);
    if (const AuthoredValue* key = Find(keys, "angle")) {  // a number: about z; a list: about all three axes
        glm::vec3 angle{0};
        if (key->Json.starts_with('[')) ReadKey(keys, "angle", angle);
        else ReadKey(keys, "angle", angle.z);
        pose.Rotation = FromEuler(angle);
    }
    if (bool isFlipped = false; ReadKey(keys, "flip", isFlipped) && isFlipped) pose.Scale.x *= -1;
    return pose;
}

/// Writes authored fields into a component. A wrong value is logged, and the other fields are still written.
void Fill(Component& component, const AuthoredComponent& authored, const AuthoredValues& fields,
          SceneObject& copy) {
    TemplateScope scope{component.Object(), copy};
    void* const record = dynamic_cast<void*>(&component);
    for (const AuthoredValue& value : fields)
        RunGuarded(
            [&] {
                const Field& field = *authored.Record->FindField(value.Name);
                value.Read(
                    [&](JsonReader& reader) { field.ValueCodec->Read(reader, field.AddressIn(record)); },
                    &scope);
            },
            [&] { return component.Object().Path(); });
}

/// Sets the references that the file doesn't mention: each to the object with the field's name.
void BindTheRest(Component& component, const AuthoredComponent& authored, SceneObject& copy) {
    TemplateScope scope{component.Object(), copy};
    void* const record = dynamic_cast<void*>(&component);
    for (const Field& field : authored.Record->Fields) {
        if (!field.ValueCodec->Bind || Find(authored.Fields, field.Name)) continue;
        if (field.ValueCodec->Bind(field.AddressIn(record), &scope, field.Name) || field.IsOptional) continue;
        EngineLog::Write(LogKind::Error,
                         fmt::format("{} needs an object \"{}\".", authored.Record->Name, field.Name),
                         component.Object().Path());
    }
}

/// A red box with the template's name. It replaces an object whose file has a mistake.
std::shared_ptr<TemplateNode> MakeErrorBox(const std::string& name, bool isScene) {
    const std::string box =
        R"({"size": [320, 60], "Sprite": {"Image": "white", "Color": "red"}, "children": [)"
        R"({"size": [-16, -8], "Label": {"Style": "small", "Color": "ink", "Text": ")" +
        name + R"("}}]})";
    const std::string json =
        isScene ? R"({"children": [{"name": "UI", "UiRoot": {}, "children": [)" + box + "]}]}" : box;
    auto node = std::make_shared<TemplateNode>(
        ReadTemplate(std::make_shared<const AuthoredText>(AuthoredText{"a labelled box", json})));
    node->Name = name;
    return node;
}

/// Adds `child`. If it has the key "repeat", adds numbered copies instead (Slots0, Slots1 …), each shifted from the
/// previous copy by the key "step".
void AddRepeated(std::vector<TemplateNode>& children, const TemplateNode& child) {
    int count = 0;
    if (!ReadKey(child.Keys, "repeat", count)) {
        children.push_back(child);
        return;
    }
    glm::vec2 step{0}, offset{0};
    ReadKey(child.Keys, "step", step);
    ReadKey(child.Keys, "offset", offset);
    for (int i = 0; i < count; ++i) {
        TemplateNode& copy = children.emplace_back(child);
        copy.Name += std::to_string(i);
        const glm::vec2 at = offset + step * float(i);
        Set(copy.Keys, AuthoredValue::FromJson("offset", fmt::format("[{},{}]", at.x, at.y)));
    }
}

}  // namespace

Templates::Templates(const std::vector<std::string>& folders) {
    for (const std::string& folder : folders)
        for (const auto& path : Assets::FilesBelow(folder, ".json")) {
            const std::string name = path.stem().string();
            if (files_.contains(name)) {
                EngineLog::Write(LogKind::Error, "Two templates are called " + name + ".", path.string());
                continue;
            }
            files_[name] = {path, folder, std::filesystem::last_write_time(path), Read(path)};
        }
    themeTime_ = std::filesystem::last_write_time(Assets::File("theme.json"));
    Engine::Get().SceneSource = [this](const std::string& name) { return FindOrBuild(name).Object; };
    running = this;
}

Templates::~Templates() { running = nullptr; }

Templates& Templates::Get() {
    if (!running) throw InvalidOperationError("There are no templates.");
    return *running;
}

std::vector<std::string> Templates::Names() const { return NamesIn({}); }

std::vector<std::string> Templates::NamesIn(std::string_view folder) const {
    std::vector<std::string> names;
    for (const auto& [name, file] : files_)
        if (folder.empty() || file.Folder == folder) names.push_back(name);
    return names;
}

std::shared_ptr<TemplateNode> Templates::Read(const std::filesystem::path& file) {
    std::shared_ptr<TemplateNode> root;
    RunGuarded(
        [&] {
            const AuthoredText text{file.filename().string(), ReadTextFile(file)};
            root = std::make_shared<TemplateNode>(ReadTemplate(std::make_shared<const AuthoredText>(text)));
        },
        [] { return "reading templates"; });
    return root;
}

const Templates::File& Templates::FileOf(std::string_view name) const {
    const auto file = files_.find(name);
    if (file == files_.end()) throw ArgumentError("There is no template " + std::string(name) + ".");
    return file->second;
}

const ObjectTemplate& Templates::Find(std::string_view name) { return *FindOrBuild(name).Object; }

const Templates::Built& Templates::FindOrBuild(std::string_view name) {
    if (const auto built = built_.find(name); built != built_.end()) return built->second;
    const File& file = FileOf(name);
    const std::string known(name);
    Built made;
    const auto build = [&](std::shared_ptr<TemplateNode> root) {
        made = {root, std::make_shared<ObjectTemplate>(Build(root, 0))};
    };
    const bool isWhole = file.Root && RunGuarded([&] { build(ResolveFile(known)); }, [&] { return known; });
    if (!isWhole) build(MakeErrorBox(known, file.Folder == "scenes"));
    made.IsBox = !isWhole;
    return built_[known] = std::move(made);
}

std::shared_ptr<TemplateNode> Templates::ResolveFile(const std::string& name) {
    const File& file = FileOf(name);
    const auto root = std::make_shared<TemplateNode>(Resolve(*file.Root, 0));
    if (file.Root->Name.empty()) root->Name = name;  // instead of the name of the template that it uses
    return root;
}

/// Copies the node, merged with the template that it uses, and with all copies of repeated children.
TemplateNode Templates::Resolve(const TemplateNode& node, int depth) {
    TemplateNode own = node;
    own.Use.reset();
    own.Children.clear();
    for (const TemplateNode& child : node.Children) AddRepeated(own.Children, Resolve(child, depth));
    if (!node.Use) return own;

    std::string name;
    node.Use->Read([&](JsonReader& reader) { name = reader.Text(); });
    if (depth == DeepestUse) node.Use->Fail(name + " uses itself.");
    TemplateNode result;
    if (constexpr std::string_view model = ".model"; name.ends_with(model)) {
        try {
            result = TemplateOfModel(name.substr(0, name.size() - model.size()));
        } catch (const FileNotFoundError& error) { node.Use->Fail(std::string(error.what()) + "."); }
    } else {
        const auto used = files_.find(name);
        if (used == files_.end()) node.Use->Fail("There is no template " + name + ".");
        if (!used->second.Root) node.Use->Fail(name + " could not be read.");
        result = Resolve(*used->second.Root, depth + 1);
        if (used->second.Root->Name.empty()) result.Name = name;
    }
    result.Merge(own);
    return result;
}

ObjectTemplate Templates::Build(const std::shared_ptr<TemplateNode>& node, int layer) {
    ObjectTemplate object{.Name = node->Name, .Local = ReadPose(node->Keys)};
    ReadKey(node->Keys, "tag", object.Tag);
    ReadKey(node->Keys, "active", object.IsActive);
    if (Layer own{}; ReadKey(node->Keys, "layer", own)) layer = int(own);
    object.Layer = layer;

    bool isRect = false;
    for (const AuthoredComponent& authored : node->Components) {
        isRect |= authored.Record->IsOrDerivesFrom(Rect::Info());
        object.Components.push_back(
            {authored.Type, [node, &authored](Component& component, SceneObject& copy) {
                 Fill(component, authored, authored.Fields, copy);
                 BindTheRest(component, authored, copy);
             }});
    }
    const Placing placing = ReadPlacing(node->Keys);
    if (!isRect && (placing.IsPlaced || placing.IsSized)) {
        isRect = true;
        object.Components.push_back({ComponentType::Find("Widget"), [](Component& component, SceneObject&) {
                                         // Empty until Placing or a table sets its size.
                                         static_cast<Widget&>(component).Resize({0, 0});
                                     }});
    }
    object.Filled = [node, isRect, placing](SceneObject& copy) {
        if (isRect) placing.Apply(copy);
        if (!IsDevelopmentBuild) return;  // Copies are only needed for Reload
        // Removes destroyed copies before the vector would grow.
        if (node->Copies.size() == node->Copies.capacity())
            std::erase_if(node->Copies, [](const auto& each) { return !each; });
        node->Copies.push_back(copy);
    };
    for (TemplateNode& child : node->Children)
        object.Children.push_back(Build(std::shared_ptr<TemplateNode>(node, &child), layer));
    return object;
}

// ---- reading changed files again ----------------------------------------------------------------------------------

namespace {

AuthoredValues Changes(const AuthoredValues& before, const AuthoredValues& now) {
    AuthoredValues changed;
    for (const AuthoredValue& each : now)
        if (std::ranges::find(before, each) == before.end()) changed.push_back(each);
    return changed;
}

using Copies = std::vector<Handle<SceneObject>>;

/// The root of the template's copy to which `object` belongs. References are searched among its children.
SceneObject& TemplateRootOf(SceneObject& object, const Copies& wholes) {
    SceneObject* whole = &object;
    while (!std::ranges::count(wholes, Handle<SceneObject>(whole))) {
        const Handle<SceneObject> parent = whole->Parent();
        if (!parent) break;  // a scene's objects have no common root
        whole = parent.Get();
    }
    return *whole;
}

/// Updates the pose, placing and activity of an existing copy, but only values that have changed in its file.
void PlaceAgain(SceneObject& copy, const AuthoredValues& before, const AuthoredValues& now) {
    const Transform from = ReadPose(before), to = ReadPose(now);
    Transform pose = copy.Local();
    if (from.Position != to.Position) pose.Position = to.Position;
    if (from.Rotation != to.Rotation) pose.Rotation = to.Rotation;
    if (from.Scale != to.Scale) pose.Scale = to.Scale;
    copy.SetLocal(pose);
    if (const Placing placing = ReadPlacing(now); placing != ReadPlacing(before)) placing.Apply(copy);
    bool wasActive = true, isActive = true;
    ReadKey(before, "active", wasActive);
    ReadKey(now, "active", isActive);
    if (wasActive != isActive) copy.SetActive(isActive);
}

/// Writes the differences between `before` and `now` into the existing copies. Returns the number of values written.
int UpdateCopies(TemplateNode& before, TemplateNode& now, const Copies& wholes) {
    int written = 0;
    std::erase_if(before.Copies, [](const auto& copy) { return !copy; });
    for (const AuthoredComponent& component : now.Components) {
        const auto old = std::ranges::find(before.Components, component.Type, &AuthoredComponent::Type);
        if (old == before.Components.end()) continue;
        const AuthoredValues changed = Changes(old->Fields, component.Fields);
        if (changed.empty()) continue;
        for (const auto& copy : before.Copies)
            for (const auto& each : copy->Components()) {
                Component& living = *each;
                if (ClassName(typeid(living)) != component.Record->Name) continue;
                Fill(living, component, changed, TemplateRootOf(*copy, wholes));
                written += int(changed.size());
            }
    }
    if (before.Keys != now.Keys)
        for (const auto& copy : before.Copies) {
            PlaceAgain(*copy, before.Keys, now.Keys);
            ++written;
        }
    if (before.Children.size() == now.Children.size())
        for (std::size_t i = 0; i < now.Children.size(); ++i)
            written += UpdateCopies(before.Children[i], now.Children[i], wholes);
    else
        EngineLog::Write(LogKind::Warning,
                         now.Name + ": objects were added or removed; load the scene again to see them.");
    return written;
}

void MoveCopies(TemplateNode& before, TemplateNode& now) {
    now.Copies = std::move(before.Copies);
    for (std::size_t i = 0; i < std::min(before.Children.size(), now.Children.size()); ++i)
        MoveCopies(before.Children[i], now.Children[i]);
}

}  // namespace

/// Loads the theme again if its file has changed, and returns true then. The file may be missing for a moment while an
/// editor replaces it.
bool Templates::ReloadTheme() {
    if (!Assets::Exists("theme.json")) return false;
    std::error_code gone;
    const auto time = std::filesystem::last_write_time(Assets::File("theme.json"), gone);
    if (gone || std::exchange(themeTime_, time) == time) return false;
    return RunGuarded([] { Theme::Get().Load(); }, [] { return "reading the theme again"; });
}

int Templates::Reload() {
    const bool hasNewTheme = ReloadTheme();
    bool hasChanged = false;
    for (auto& [name, file] : files_) {
        std::error_code gone;
        const auto time = std::filesystem::last_write_time(file.Path, gone);
        if (gone || (std::exchange(file.Time, time) == time && !hasNewTheme)) continue;
        if (const auto root = Read(file.Path)) {  // if the file has a mistake, its last valid version stays
            file.Root = root;
            hasChanged = true;
        }
    }
    if (!hasChanged) return 0;
    int written = 0;
    for (auto& [name, old] : std::exchange(built_, {})) {
        const Built& now = FindOrBuild(name);
        if (now.IsBox && !old.IsBox) {  // a template that this one uses has a mistake now
            built_[name] = std::move(old);
            continue;
        }
        written += UpdateCopies(*old.Root, *now.Root, old.Root->Copies);
        MoveCopies(*old.Root, *now.Root);
    }
    return written;
}

}  // namespace kestrova
