#pragma once

#include "engine/render/camera.h"
#include "engine/singleton.h"
#include "records/army_data.h"

namespace kestrova::scene {

/// A soldier's face in the picture of his row.
struct AvatarImage {
    std::shared_ptr<Texture> Texture;
    glm::vec4 Uv{0};  // left, top, right, bottom
};

/// Has the player's soldiers line up for photographs, from which lists and popups take their faces. They are taken anew
/// when somebody asks for a face after the army has changed.
class AvatarImageCreator : public Singleton<AvatarImageCreator> {
    COMPONENT(AvatarImageCreator, Component)
    FIELD(Handle<Camera>, PortraitCamera)  // looks at the middle of the line
    FIELD(int, Size, 192)                  // of a face, in pixels: twice what lists show, for smooth edges

    void Created() override;
    /// Somebody who is not in the army is an InvalidOperationError.
    AvatarImage GetAvatarImage(int soldierId);

private:
    int IndexOf(int soldierId) const;  // -1: he is not in the picture
    void CreateAvatarImages();
    std::shared_ptr<Texture> Photograph(std::span<const model::AvatarImageParameters> row) const;
    std::span<const model::AvatarImageParameters> RowFrom(std::size_t first) const;

    std::vector<model::AvatarImageParameters> soldiers_;  // row by row, from left to right
    std::vector<std::shared_ptr<Texture>> rows_;
    bool needToCreateAvatars_ = true;
};

}  // namespace kestrova::scene
