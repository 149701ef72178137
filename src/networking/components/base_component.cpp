#include "networking/components/base_component.h"

#include "networking/mapping/results_mapping.h"

namespace kestrova::networking {

using enum RequestType;

Request<model::PlayerProfile> MilitaryBaseComponent::UpgradeRoomImprovement(RoomImprovementName improvement) {
    return MakeProfileOperation(server_, PUT, MakePath("/api/players/improvements/{0}/upgrade", improvement));
}
Request<model::CleanStrongBoxEventArgs> MilitaryBaseComponent::CleanStrongBox() {
    return MakeOperation<StrongBoxOperationDTO>(
        server_, PUT, "/api/players/strongbox/clean", [](const StrongBoxOperationDTO& dto) {
            return model::CleanStrongBoxEventArgs{ToTotals(dto), Need(dto.StrongBox).LastCollect};
        });
}

Request<model::SoldierOperationEventArgs> RecruitmentFieldComponent::RecruitSoldier(int index) {
    return MakeOperation<SoldierOperationDTO>(server_, POST, MakePath("/api/army/recruit/{0}", index));
}
Request<model::RecruitmentFieldEventArgs> RecruitmentFieldComponent::GenerateRookies(
    RookiesGenerationType type) {
    // In this path the server expects the name of the enumeration's value. In all other paths it expects the number.
    return MakeOperation<RecruitingFieldOperationDTO>(
        server_, POST, MakePath("/api/players/rookies/generate/{0}", EnumName(type)),
        [](const RecruitingFieldOperationDTO& dto) {
            return model::RecruitmentFieldEventArgs{ToTotals(dto), ToEntity(Need(dto.RecruitingField))};
        });
}
Request<model::TrainingFieldData> RecruitmentFieldComponent::SynchronizeRookies() {
    return MakeOperation<RecruitingFieldDTO>(server_, PUT, "/api/players/recruitingField/synchronize");
}

}  // namespace kestrova::networking
