#include "ui/rewards/name_ribbon.h"

#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

Handle<SceneObject> ShowNameRibbon(SceneObject& parent, const std::string& title, const std::string& line) {
    const Handle<SceneObject> ribbon = Template{"name_ribbon"}.Create(parent);
    ribbon->FindChild("Title")->Get<Label>()->Text = title;
    ribbon->FindChild("Line")->Get<Label>()->Text = line;
    return ribbon;
}

}  // namespace kestrova::ui
