#pragma once

// For the .cpp files of components: how authored fields are read, and REGISTER_COMPONENT.

#include "engine/scene_object.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "foundation/assets.h"
#include "foundation/json/register_record.h"

namespace kestrova {

/// Where a component's references to other objects are searched: first among the children of its own object, then in
/// the whole copy of the template, which is complete by then.
struct TemplateScope {
    SceneObject& Object;
    SceneObject& Copy;

    /// Calls `take` for each object of that name, the nearest first, until it returns true.
    bool Find(std::string_view name, FunctionRef<bool(SceneObject&)> take) const;
};

/// A reference is authored as the name of the object, or of the object that has the component.
template <class T>
struct CodecFor<Handle<T>> {
    static bool Bind(Handle<T>& value, void* scope, std::string_view name) {
        return static_cast<TemplateScope*>(scope)->Find(name, [&](SceneObject& object) {
            if constexpr (std::same_as<T, SceneObject>) value = object;
            else value = object.Get<T>();
            return bool(value);
        });
    }
    static void Read(JsonReader& reader, Handle<T>& value) {
        if (reader.IsNull()) value = {};
        else if (!Bind(value, reader.Scope(), reader.Text())) reader.Fail("No object of that name fits.");
    }
    static void Write(JsonWriter& writer, const Handle<T>& value) {
        if (!value) writer.Null();
        else if constexpr (std::same_as<T, SceneObject>) writer.Text(value->Name);
        else writer.Text(value->Object().Name);
    }
};

/// A list of references is authored as a list of names, or as one name for numbered objects: "Slots" means Slots0,
/// Slots1 … If Slots0 is a child of the component's own object, the others are searched only among its children,
/// because another object may have its own Slots2.
template <class T>
struct CodecFor<std::vector<Handle<T>>> {
    static bool Bind(std::vector<Handle<T>>& value, void* scope, std::string_view name) {
        const TemplateScope all = *static_cast<TemplateScope*>(scope);
        value.clear();
        for (TemplateScope each : {TemplateScope{all.Object, all.Object}, all}) {
            Handle<T> next;
            while (CodecFor<Handle<T>>::Bind(next, &each, std::string(name) + std::to_string(value.size())))
                value.push_back(next);
            if (!value.empty()) return true;
        }
        return false;
    }
    static void Read(JsonReader& reader, std::vector<Handle<T>>& value) {
        value.clear();
        if (reader.PeekType() == JsonReader::ValueType::List)
            reader.List([&] { CodecFor<Handle<T>>::Read(reader, value.emplace_back()); });
        else if (!Bind(value, reader.Scope(), reader.Text())) reader.Fail("No object of that name fits.");
    }
    static void Write(JsonWriter& writer, const std::vector<Handle<T>>& value) {
        writer.BeginList();
        for (const Handle<T>& each : value) CodecFor<Handle<T>>::Write(writer, each);
        writer.EndList();
    }
};

template <int N>
struct CodecFor<glm::vec<N, float>> {  // authored as [1, 2.5, 0]
    static void Read(JsonReader& reader, glm::vec<N, float>& value) {
        int count = 0;
        reader.List([&] {
            if (count == N) reader.Fail("There are too many numbers.");
            value[count++] = float(reader.Double());
        });
        if (count < N) reader.Fail("There are too few numbers.");
    }
    static void Write(JsonWriter& writer, const glm::vec<N, float>& value) {
        writer.BeginList();
        for (int i = 0; i < N; ++i) writer.Float(value[i]);
        writer.EndList();
    }
};

template <>
struct CodecFor<Color> {
    static void Read(JsonReader& reader, Color& value);
    static void Write(JsonWriter& writer, const Color& value);
};
template <>
struct CodecFor<Curve> {  // authored as [[0, 0], [0.3, 1.1], [0.5, 1]]
    static void Read(JsonReader& reader, Curve& value) {
        CodecFor<std::vector<glm::vec2>>::Read(reader, value.Keys);
    }
    static void Write(JsonWriter& writer, const Curve& value) {
        CodecFor<std::vector<glm::vec2>>::Write(writer, value.Keys);
    }
};
template <>
struct CodecFor<Template> {
    static void Read(JsonReader& reader, Template& value) { value.Name = reader.Text(); }
    static void Write(JsonWriter& writer, const Template& value) { writer.Text(value.Name); }
};

/// A texture, material or model is authored as its name.
template <class T>
    requires requires { T::Load(std::string()); }
struct CodecFor<std::shared_ptr<T>> {
    static void Read(JsonReader& reader, std::shared_ptr<T>& value) {
        value = reader.IsNull() ? nullptr : Assets::Load<T>(std::string(reader.Text()));
    }
    static void Write(JsonWriter& writer, const std::shared_ptr<T>& value) {
        if (value) writer.Text(value->Name);
        else writer.Null();
    }
};

template <class T>
bool RegisterComponent() {
    if constexpr (!std::is_abstract_v<T>) ComponentType::Register(T::RecordName, TypeOf<T>());
    return true;
}

/// Put it into the .cpp of every component with authored fields, even of an abstract one.
#define REGISTER_COMPONENT(Type)                      \
    REGISTER_RECORD_IN(::kestrova::RecordSpace, Type) \
    [[maybe_unused]] static const bool isComponent##Type = ::kestrova::RegisterComponent<Type>();

}  // namespace kestrova
