#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "model/base/recruitment_field.h"

namespace kestrova::scene {
class TapInteractiveObject;
}

namespace kestrova::base {

/// Whatever he costs by now.
bool IsSamePerson(const model::SoldierRecruitmentData& a, const model::SoldierRecruitmentData& b);

/// A recruit who waits on the field. Whoever is chosen steps forward.
class SoldierCreationSlotView : public Component {
    COMPONENT(SoldierCreationSlotView, Component)
    FIELD(Handle<SceneObject>, SoldierSelectedPosition)
    FIELD(Handle<SceneObject>, CameraPivot)  // from where he is looked at
    FIELD(Handle<scene::TapInteractiveObject>, Touch)

    Event<SoldierCreationSlotView&> Selected;

    void Created() override;

    const std::optional<model::SoldierRecruitmentData>& Data() const { return data_; }
    bool IsSelected() const { return isSelected_; }

    void SetSoldier(const model::SoldierRecruitmentData& data);  // who is here already stays as he stands
    void Clear();
    void Select();
    void Deselect();
    void SetInteractive(bool isInteractive);

private:
    void Highlight() const;  // in the colour of his grade
    void Walk(glm::vec3 to, const char* trigger);

    std::optional<model::SoldierRecruitmentData> data_;
    Handle<SceneObject> avatar_;
    bool isSelected_ = false;
};

}  // namespace kestrova::base
