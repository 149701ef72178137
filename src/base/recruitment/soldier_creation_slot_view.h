#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "model/base/recruitment_field.h"

namespace kestrova::scene {
class TapInteractiveObject;
}

namespace kestrova::base {

/// Whether both are the same recruit. His price may differ.
bool IsSamePerson(const model::SoldierRecruitmentData& a, const model::SoldierRecruitmentData& b);

/// A recruit on the recruitment field. He steps forward when the player selects him.
class SoldierCreationSlotView : public Component {
    COMPONENT(SoldierCreationSlotView, Component)
    FIELD(Handle<SceneObject>, SoldierSelectedPosition)
    FIELD(Handle<SceneObject>, CameraPivot)  // the camera's pose while the recruit is selected
    FIELD(Handle<scene::TapInteractiveObject>, Touch)

    Event<SoldierCreationSlotView&> Selected;

    void Created() override;

    const std::optional<model::SoldierRecruitmentData>& Data() const { return data_; }
    bool IsSelected() const { return isSelected_; }

    /// Keeps the figure if `data` is the same recruit.
    void SetSoldier(const model::SoldierRecruitmentData& data);
    void Clear();
    void Select();
    void Deselect();
    void SetInteractive(bool isInteractive);

private:
    void Highlight() const;  // adds a rim light in the colour of the recruit's grade
    void Walk(glm::vec3 to, const char* trigger);

    std::optional<model::SoldierRecruitmentData> data_;
    Handle<SceneObject> avatar_;
    bool isSelected_ = false;
};

}  // namespace kestrova::base
