#pragma once

#include "engine/render/camera.h"
#include "engine/singleton.h"
#include "records/army_data.h"

namespace kestrova::scene {

/// Photographs the player's soldiers for lists and popups. A picture is taken when somebody first asks for it, and kept
/// until the soldier looks otherwise.
class AvatarImageCreator : public Singleton<AvatarImageCreator> {
    COMPONENT(AvatarImageCreator, Component)
    FIELD(Handle<Camera>, PortraitCamera)
    FIELD(int, Size, 192)  // in pixels: twice what lists show, for smooth edges

    void Created() override;
    void FirstFrame() override;
    /// In the clothes of that grade. Somebody who is not in the army is an InvalidOperationError.
    std::shared_ptr<Texture> GetAvatarImage(int soldierId, SoldierGrade grade);

private:
    struct Image {
        model::AvatarImageParameters Face;
        std::shared_ptr<Texture> Picture;
    };
    void ForgetWhoHasChanged();
    std::shared_ptr<Texture> Photograph(const model::AvatarImageParameters& face) const;

    std::vector<Image> images_;
};

}  // namespace kestrova::scene
