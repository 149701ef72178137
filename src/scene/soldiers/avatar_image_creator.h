#pragma once

#include "engine/render/camera.h"
#include "engine/singleton.h"
#include "records/army_data.h"

namespace kestrova::scene {

/// Renders portraits of the player's soldiers for lists and popups. Caches each one until the soldier's look changes.
class AvatarImageCreator : public Singleton<AvatarImageCreator> {
    COMPONENT(AvatarImageCreator, Component)
    FIELD(Handle<Camera>, PortraitCamera)
    FIELD(int, Size, 192)  // pixels; twice the size in lists, for smooth edges

    void Created() override;
    void FirstFrame() override;
    /// The soldier's portrait in the clothes of `grade`. Throws InvalidOperationError if he isn't in the army.
    std::shared_ptr<Texture> GetAvatarImage(int soldierId, SoldierGrade grade);

private:
    struct AvatarImage {
        model::AvatarImageParameters Face;
        std::shared_ptr<Texture> Picture;
    };
    void RemoveOutdatedImages();
    std::shared_ptr<Texture> RenderPortrait(const model::AvatarImageParameters& face) const;

    std::vector<AvatarImage> images_;
};

}  // namespace kestrova::scene
