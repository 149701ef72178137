#pragma once

#include "engine/render/camera.h"
#include "engine/singleton.h"
#include "records/army_data.h"

namespace kestrova::scene {

/// A soldier's face in the picture of all soldiers.
struct AvatarImage {
    std::shared_ptr<Texture> Texture;
    glm::vec4 Uv{0};  // left, top, right, bottom
};

/// Has the player's soldiers line up for one photograph, from which lists and popups take their faces. It is taken anew
/// when somebody asks for a face after the army has changed.
class AvatarImageCreator : public Singleton<AvatarImageCreator> {
    COMPONENT(AvatarImageCreator, Component)
    FIELD(Handle<Camera>, PortraitCamera)  // looks at the middle of the line
    FIELD(int, Size, 96)                   // of a face, in pixels

    void Created() override;
    /// Somebody who is not in the army is an InvalidOperationError.
    AvatarImage GetAvatarImage(int soldierId);

private:
    int IndexOf(int soldierId) const;  // -1: he is not in the picture
    void CreateAvatarImages();

    std::vector<model::AvatarImageParameters> soldiers_;  // from left to right
    std::shared_ptr<Texture> atlas_;
    bool needToCreateAvatars_ = true;
};

}  // namespace kestrova::scene
