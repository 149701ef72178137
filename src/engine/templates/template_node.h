#pragma once

#include "engine/scene_object.h"
#include "engine/templates/authored_value.h"
#include "foundation/json/record_info.h"

#include <optional>

namespace kestrova {

/// A component as it is authored: the class and the fields that are mentioned.
struct AuthoredComponent {
    const ComponentType* Type = nullptr;
    const RecordInfo* Record = nullptr;
    AuthoredValues Fields;
};

/// An object as it is authored. Lower-case keys describe the object, capital ones are its components.
struct TemplateNode {
    std::string Name;
    std::optional<AuthoredValue> Use;
    AuthoredValues Keys;
    std::vector<AuthoredComponent> Components;
    std::vector<TemplateNode> Children;
    std::vector<Handle<SceneObject>> Copies;  // living ones, where they are remembered

    /// The nearest node of that name below this one.
    TemplateNode* FindBelow(std::string_view name);
    /// Takes over what `changes` says: a child whose name exists changes that one, however deep; others are added.
    void Merge(const TemplateNode& changes);
};

/// Reads an authored object. What nobody knows stops it with file, member and line.
TemplateNode ReadTemplate(std::shared_ptr<const AuthoredText> text);

/// A model as an object with its renderer. Its bones and points are objects, too, so that others can stand below them.
TemplateNode TemplateOfModel(const std::string& name);

}  // namespace kestrova
