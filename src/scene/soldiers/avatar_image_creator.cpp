#include "scene/soldiers/avatar_image_creator.h"

#include "engine/templates/register_component.h"
#include "foundation/errors.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/soldiers/soldier_assembler.h"

namespace kestrova::scene {

REGISTER_COMPONENT(AvatarImageCreator)

void AvatarImageCreator::Created() {
    if (auto* const player = GameContext::Find<model::Player>())
        Listen(player->Army.AvatarParametersChanged, [this] { needToCreateAvatars_ = true; });
}

AvatarImage AvatarImageCreator::GetAvatarImage(int soldierId) {
    if (needToCreateAvatars_ || IndexOf(soldierId) < 0) CreateAvatarImages();
    const int index = IndexOf(soldierId);
    if (index < 0)
        throw InvalidOperationError(
            Format("Can't find avatar image for the soldier with id {0}. Please use CreateAvatarImages "
                   "method to recreate avatar's images.",
                   soldierId));
    const float share = 1.f / float(soldiers_.size());
    return {atlas_, {share * float(index), 0, share * float(index + 1), 1}};
}

int AvatarImageCreator::IndexOf(int soldierId) const {
    const auto found = std::ranges::find(soldiers_, soldierId, &model::AvatarImageParameters::SoldierId);
    return found == soldiers_.end() ? -1 : int(found - soldiers_.begin());
}

void AvatarImageCreator::CreateAvatarImages() {
    soldiers_ = GameContext::Get<model::Player>().Army.GetAvatarImagesData();
    needToCreateAvatars_ = false;
    if (soldiers_.empty()) return;
    const Handle<SceneObject> line = CreateObject("Line", Object());
    // They face the camera: its left is their right.
    const float step = PortraitCamera->Height, first = step * float(soldiers_.size() - 1) / 2;
    for (std::size_t i = 0; i < soldiers_.size(); ++i) {
        const Handle<SceneObject> place = CreateObject("Place", line);
        place->SetLocalPosition({first - step * float(i), 0, 0});
        model::AbstractSoldierData soldier;
        soldier.Id = soldiers_[i].SoldierId;
        soldier.Class = soldiers_[i].SoldierClass;
        soldier.Genome = soldiers_[i].Genome;
        soldier.Grade = soldiers_[i].SoldierGrade;
        // The camera frames every head, also those of giants.
        SoldierAssembler::CreateAnimatedSoldier(soldier, *place)->SetLocalScale(glm::vec3(1));
    }
    atlas_ = Texture::Target(Size * int(soldiers_.size()), Size);
    PortraitCamera->Target = atlas_;
    PortraitCamera->Render();
    line->Destroy();
}

}  // namespace kestrova::scene
