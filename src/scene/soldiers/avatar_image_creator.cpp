#include "scene/soldiers/avatar_image_creator.h"

#include "engine/templates/register_component.h"
#include "foundation/errors.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/soldiers/soldier_assembler.h"

namespace kestrova::scene {

REGISTER_COMPONENT(AvatarImageCreator)

constexpr std::size_t rowLength = 16;  // a picture of more would be too wide for some phones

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
    const auto row = std::size_t(index) / rowLength, place = std::size_t(index) % rowLength;
    const float share = 1.f / float(RowFrom(row * rowLength).size());
    return {rows_[row], {share * float(place), 0, share * float(place + 1), 1}};
}

int AvatarImageCreator::IndexOf(int soldierId) const {
    const auto found = std::ranges::find(soldiers_, soldierId, &model::AvatarImageParameters::SoldierId);
    return found == soldiers_.end() ? -1 : int(found - soldiers_.begin());
}

std::span<const model::AvatarImageParameters> AvatarImageCreator::RowFrom(std::size_t first) const {
    return std::span(soldiers_).subspan(first, std::min(rowLength, soldiers_.size() - first));
}

void AvatarImageCreator::CreateAvatarImages() {
    soldiers_ = GameContext::Get<model::Player>().Army.GetAvatarImagesData();
    needToCreateAvatars_ = false;
    rows_.clear();
    for (std::size_t first = 0; first < soldiers_.size(); first += rowLength)
        rows_.push_back(Photograph(RowFrom(first)));
}

std::shared_ptr<Texture> AvatarImageCreator::Photograph(
    std::span<const model::AvatarImageParameters> row) const {
    const Handle<SceneObject> line = CreateObject("Line", Object());
    // They face the camera: its left is their right.
    const float step = PortraitCamera->Height, first = step * float(row.size() - 1) / 2;
    for (std::size_t i = 0; i < row.size(); ++i) {
        const Handle<SceneObject> place = CreateObject("Place", line);
        place->SetLocalPosition({first - step * float(i), 0, 0});
        model::AbstractSoldierData soldier;
        soldier.Id = row[i].SoldierId;
        soldier.Class = row[i].SoldierClass;
        soldier.Genome = row[i].Genome;
        soldier.Grade = row[i].SoldierGrade;
        // The camera frames every head, also those of giants.
        SoldierAssembler::CreateAnimatedSoldier(soldier, *place)->SetLocalScale(glm::vec3(1));
    }
    const std::shared_ptr<Texture> picture = Texture::Target(Size * int(row.size()), Size);
    PortraitCamera->Target = picture;
    PortraitCamera->Render();
    line->SetActive(false);  // out of the next picture
    line->Destroy();
    return picture;
}

}  // namespace kestrova::scene
