#include "foundation/rounding.h"
#include "local_server/army.h"
#include "local_server/endpoint.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

Ref<PlayerDTO> UpgradeImprovement(Call& call, RoomImprovementName name) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotUpgradeRoomImprovement;
    const int level = call.Improvement(name);
    if (level >= call.Rules.GetImprovementMaxLevel(name)) throw Refusal(refusal, "It cannot get any better.");
    const auto required = call.Rules.GetUpgradeToLevelRequirement(name, level + 1);
    if (required.RequiredImprovement &&
        call.Improvement(*required.RequiredImprovement) < required.RequiredImprovementLevel)
        throw Refusal(refusal, EnumName(*required.RequiredImprovement) + " comes first.");
    call.Pay(call.Rules.GetImprovementUpgradeCost(name, level));

    const int slotsBefore = CountArsenalSlots(call);
    ++call.FindImprovement(name).Level;
    call.Player.Arsenal->FreeSlotsCount += CountArsenalSlots(call) - slotsBefore;
    return call.MakePlayerAnswer();
}

StrongBoxOperationDTO EmptyStrongBox(Call& call) {
    StrongBoxDTO& box = *call.Player.StrongBox;
    const double capacity =
        call.Improvement(RoomImprovementName::StrongBox, RoomImprovementParameterName::Capacity);
    const double cash = (call.Now - box.LastCollect).TotalDays() * call.DayIncome();
    call.Reward({.Money = {0, TruncateToInt(std::clamp(cash, 0.0, capacity))}});
    box.LastCollect = call.Now;
    auto answer = call.AnswerWithBalance<StrongBoxOperationDTO>();
    answer.StrongBox = call.Player.StrongBox;
    return answer;
}

const EndpointTable table = {
    Row("PUT", "/api/players/improvements/{name}/upgrade", UpgradeImprovement),
    Row("PUT", "/api/players/strongbox/clean", EmptyStrongBox),
};

}  // namespace

}  // namespace kestrova::local_server
