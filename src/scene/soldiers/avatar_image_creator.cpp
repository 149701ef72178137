#include "scene/soldiers/avatar_image_creator.h"

#include "engine/templates/register_component.h"
#include "foundation/errors.h"
#include "foundation/game/soldier_classes.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/soldiers/soldier_assembler.h"

namespace kestrova::scene {

REGISTER_COMPONENT(AvatarImageCreator)

void AvatarImageCreator::Created() {
    if (auto* const player = GameContext::Find<model::Player>())
        Listen(player->Army.AvatarParametersChanged, &AvatarImageCreator::RemoveOutdatedImages);
}

/// Renders a first portrait while the loading screen is still open: compiling the shaders takes long.
void AvatarImageCreator::FirstFrame() { RenderPortrait({.SoldierClass = SoldierClass::Trooper}); }

std::shared_ptr<Texture> AvatarImageCreator::GetAvatarImage(int soldierId, SoldierGrade grade) {
    const auto soldier = model::ThePlayer().Army.GetSoldier(soldierId);
    if (!soldier)
        throw InvalidOperationError(
            Format("Can't find avatar image for the soldier with id {0}. Please use CreateAvatarImages "
                   "method to recreate avatar's images.",
                   soldierId));
    const model::SoldierData& data = soldier->Data();
    const model::AvatarImageParameters face{data.Id, data.Class, data.Genome, grade};
    const auto known = std::ranges::find(images_, face, &AvatarImage::Face);
    if (known != images_.end()) return known->Picture;
    return images_.emplace_back(face, RenderPortrait(face)).Picture;
}

void AvatarImageCreator::RemoveOutdatedImages() {
    const auto army = model::ThePlayer().Army.GetAvatarImagesData();
    std::erase_if(images_, [&](const AvatarImage& each) { return std::ranges::count(army, each.Face) == 0; });
}

std::shared_ptr<Texture> AvatarImageCreator::RenderPortrait(const model::AvatarImageParameters& face) const {
    const Handle<SceneObject> place = CreateObject("Place", Object());
    model::AbstractSoldierData soldier;
    soldier.Id = face.SoldierId;
    soldier.Class = face.SoldierClass;
    soldier.Genome = face.Genome;
    soldier.Grade = face.SoldierGrade;
    // Scale 1: otherwise the heads of tall soldiers wouldn't fit into the picture.
    SoldierAssembler::CreateAnimatedSoldier(soldier, *place)->SetLocalScale(glm::vec3(1));
    const std::shared_ptr<Texture> picture = Texture::MakeTarget(Size, Size);
    PortraitCamera->Target = picture;
    PortraitCamera->Render();
    place->SetActive(false);  // otherwise the next portrait would show this soldier, too
    place->Destroy();
    return picture;
}

}  // namespace kestrova::scene
