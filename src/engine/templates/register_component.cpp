#include "engine/templates/register_component.h"

#include "engine/templates/theme.h"

namespace kestrova {

Color Color::Named(std::string_view name) { return Theme::Get().Color(name); }

float Curve::At(float time) const {
    const auto after = std::ranges::upper_bound(Keys, time, {}, &glm::vec2::x);
    if (Keys.empty()) return 0;
    if (after == Keys.begin()) return Keys.front().y;
    if (after == Keys.end()) return Keys.back().y;
    const glm::vec2 from = after[-1], to = *after;
    return std::lerp(from.y, to.y, (time - from.x) / (to.x - from.x));
}

bool TemplateScope::Find(std::string_view name, FunctionRef<bool(SceneObject&)> take) const {
    std::vector<const SceneObject*> nearestFirst;
    for (const SceneObject* root : {&Object, &Copy}) {
        nearestFirst.assign(1, root);
        // No copies of the lists of children: a start of the game comes here a million times.
        for (std::size_t i = 0; i < nearestFirst.size(); ++i)
            for (int j = 0, count = nearestFirst[i]->ChildCount(); j < count; ++j) {
                SceneObject& child = nearestFirst[i]->Child(j);
                if (child.Name == name && take(child)) return true;
                nearestFirst.push_back(&child);
            }
        if (&Object == &Copy) break;
    }
    return Copy.Name == name && take(Copy);
}

void CodecFor<Color>::Read(JsonReader& reader, Color& value) {
    const std::string name(reader.Text());
    try {
        value = Color::Named(name);
    } catch (const ArgumentError& error) { reader.Fail(error.what()); }
}

void CodecFor<Color>::Write(JsonWriter& writer, const Color& value) {
    std::string text = "#";
    for (int i = 0; i < 4; ++i) text += fmt::format("{:02X}", std::lround(value[i] * 255));
    writer.Text(text);
}

}  // namespace kestrova
