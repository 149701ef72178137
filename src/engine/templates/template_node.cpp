#include "engine/templates/template_node.h"

#include "engine/render/mesh.h"
#include "engine/templates/register_component.h"
#include "engine/templates/theme.h"
#include "foundation/assets.h"

namespace kestrova {

namespace {

constexpr std::string_view objectKeys[] = {"tag",      "layer", "active", "at",   "offset", "size",
                                           "position", "scale", "angle",  "flip", "repeat", "step"};

class TemplateReader {
public:
    TemplateReader(JsonReader& reader, std::shared_ptr<const AuthoredText> text)
        : reader_(reader), text_(std::move(text)) {}

    TemplateNode Node() {
        TemplateNode node;
        reader_.Object([&](std::string_view key) {
            if (key.starts_with("//")) return;
            const std::string name(key);
            if (name == "name") node.Name = reader_.Text();
            else if (name == "use") node.Use = Value(name);
            else if (name == "children") reader_.List([&] { node.Children.push_back(Node()); });
            else if (std::isupper(name[0])) node.Components.push_back(Component(name));
            else if (std::ranges::count(objectKeys, name)) node.Keys.push_back(Value(name));
            else reader_.Fail("An object has no key \"" + name + "\".");
        });
        return node;
    }

private:
    AuthoredValue Value(const std::string& name) { return {name, text_, reader_.Raw()}; }

    AuthoredComponent Component(const std::string& name) {
        AuthoredComponent component{ComponentType::Find(name), RecordInfo::Find(name), {}};
        if (!component.Type || !component.Record) reader_.Fail("There is no component " + name + ".");
        const JsonReader::ValueType form = reader_.PeekType();
        if (form != JsonReader::ValueType::Object && form != JsonReader::ValueType::Record) {
            component.Fields.push_back(Value(FirstOwnField(*component.Record)));
            return component;
        }
        AuthoredValues own;
        reader_.Object([&](std::string_view member) {
            const std::string field(member);
            if (field.starts_with("//")) return;
            if (field == "Style") component.Fields = Style();
            else if (component.Record->FindField(field)) own.push_back(Value(field));
            else reader_.Fail(name + " has no field " + field + ".");
        });
        for (AuthoredValue& each : own) Set(component.Fields, std::move(each));
        return component;
    }

    /// The field that is meant if a component has a single value instead of an object: the first field that the class
    /// itself declares.
    std::string FirstOwnField(const RecordInfo& record) {
        const std::size_t inherited = record.Base ? record.Base->Fields.size() : 0;
        if (inherited == record.Fields.size()) reader_.Fail(record.Name + " has no fields.");
        return std::string(record.Fields[inherited].Name);
    }

    const AuthoredValues& Style() {
        const std::string name(reader_.Text());
        const AuthoredValues* style = Theme::Get().TextStyle(name);
        if (!style) reader_.Fail("The theme has no text style \"" + name + "\".");
        return *style;
    }

    JsonReader& reader_;
    std::shared_ptr<const AuthoredText> text_;
};

template <int N>
std::string ListOf(const glm::vec<N, float>& numbers) {
    JsonWriter writer;
    CodecFor<glm::vec<N, float>>::Write(writer, numbers);
    return writer.Take();
}

}  // namespace

TemplateNode* TemplateNode::FindBelow(std::string_view name) {
    std::vector<TemplateNode*> level{this};
    while (!level.empty()) {
        std::vector<TemplateNode*> next;
        for (TemplateNode* node : level)
            for (TemplateNode& child : node->Children) {
                if (child.Name == name) return &child;
                next.push_back(&child);
            }
        level = std::move(next);
    }
    return nullptr;
}

void TemplateNode::Merge(const TemplateNode& changes) {
    if (!changes.Name.empty()) Name = changes.Name;
    for (const AuthoredValue& key : changes.Keys) Set(Keys, key);
    for (const AuthoredComponent& component : changes.Components) {
        const auto known = std::ranges::find(Components, component.Type, &AuthoredComponent::Type);
        if (known == Components.end()) Components.push_back(component);
        else
            for (const AuthoredValue& field : component.Fields) Set(known->Fields, field);
    }
    // New children are added at the end. Otherwise FindBelow would find them for later children of `changes`.
    std::vector<const TemplateNode*> added;
    for (const TemplateNode& child : changes.Children) {
        TemplateNode* const known = child.Name.empty() ? nullptr : FindBelow(child.Name);
        if (known) known->Merge(child);
        else added.push_back(&child);
    }
    for (const TemplateNode* child : added) Children.push_back(*child);
}

TemplateNode ReadTemplate(std::shared_ptr<const AuthoredText> text) {
    TemplateNode node;
    ReadJson(text->Json, [&](JsonReader& reader) { node = TemplateReader(reader, text).Node(); },
             {.Source = text->Name});
    return node;
}

TemplateNode TemplateOfModel(const std::string& name) {
    const std::shared_ptr<const Mesh> mesh = Assets::Load<Mesh>(name);
    const auto add = [](TemplateNode& parent, const std::string& child, glm::vec3 at,
                        glm::quat turn) -> TemplateNode& {
        TemplateNode& made = parent.Children.emplace_back();
        made.Name = child;
        made.Keys.push_back(AuthoredValue::FromJson("position", ListOf(at)));
        if (const glm::vec3 angle = ToEuler(turn); angle != glm::vec3(0))
            made.Keys.push_back(AuthoredValue::FromJson("angle", ListOf(angle)));
        return made;
    };
    const std::function<void(TemplateNode&, int)> addBelow = [&](TemplateNode& parent, int bone) {
        const glm::vec3 origin = bone < 0 ? glm::vec3(0) : mesh->Bones[std::size_t(bone)].Position;
        for (std::size_t i = 0; i < mesh->Bones.size(); ++i)
            if (const Mesh::Bone& each = mesh->Bones[i]; each.Parent == bone)
                addBelow(add(parent, each.Name, each.Position - origin, {1, 0, 0, 0}), int(i));
        for (const Mesh::Point& point : mesh->Points)
            if ((mesh->Bones.empty() ? -1 : point.Bone) == bone)
                add(parent, point.Name, point.Position - origin, point.Rotation);
    };
    TemplateNode node;
    node.Name = name.substr(name.rfind('/') + 1);
    addBelow(node, -1);
    const char* const renderer = mesh->Bones.empty() ? "MeshRenderer" : "SkinnedMeshRenderer";
    node.Components.push_back({ComponentType::Find(renderer),
                               RecordInfo::Find(renderer),
                               {AuthoredValue::FromJson("Shape", '"' + name + '"')}});
    return node;
}

}  // namespace kestrova
