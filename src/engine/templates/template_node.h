#pragma once

#include "engine/scene_object.h"
#include "engine/templates/authored_value.h"
#include "foundation/json/record_info.h"

#include <optional>

namespace kestrova {

/// An authored component: its class and the fields that the file sets.
struct AuthoredComponent {
    const ComponentType* Type = nullptr;
    const RecordInfo* Record = nullptr;
    AuthoredValues Fields;
};

/// An authored object. In its file, lower-case keys describe the object and capitalised ones are its components.
struct TemplateNode {
    std::string Name;
    std::optional<AuthoredValue> Use;
    AuthoredValues Keys;
    std::vector<AuthoredComponent> Components;
    std::vector<TemplateNode> Children;
    /// Existing objects made from this node; only in development builds.
    std::vector<Handle<SceneObject>> Copies;

    /// The nearest child node of that name, at any depth, or null.
    TemplateNode* FindBelow(std::string_view name);
    /// Applies `changes` to this node. Each child of `changes` is merged into this node's child of the same name, at
    /// any depth, or added if there is none.
    void Merge(const TemplateNode& changes);
};

/// Reads an authored object. An unknown key, component or field throws an error with file, member and line.
TemplateNode ReadTemplate(std::shared_ptr<const AuthoredText> text);

/// Makes a template from a model: an object with a renderer. The model's bones and points become child objects, so that
/// other objects can be attached to them.
TemplateNode TemplateOfModel(const std::string& name);

}  // namespace kestrova
