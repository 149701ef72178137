#include "missions/boards/ladder_rows.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "foundation/text_utils.h"
#include "model/player/player.h"
#include "ui/lists/list_row.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(UILadderBoardItem)
REGISTER_COMPONENT(UILadderResultItem)

using ui::Loc::GetFormattedTranslation;

void ShowMedal(Sprite& medal, int awardedGroupIndex) {
    const std::string picture = Format("Ladder{0}p", awardedGroupIndex + 1);
    const bool exists = Ui::Get().Sprites.Find(picture) != nullptr;
    medal.Object().SetActive(exists);
    if (exists) medal.Image = picture;
}

void UILadderBoardItem::Initialize(const LadderParticipantStats& army, const std::string& ladderName,
                                   int position, int awardedGroupIndex) {
    SetEven(position % 2 == 0);
    LeaderboardPositionLabel->Text = InGroupsOfThree(position);
    ShowMedal(*RewardIndicatorSprite, awardedGroupIndex);
    ArmyName->Text = army.PlayerName;
    LadderIcon->Image = "Icon" + ladderName;
    LevelLabel->Text = std::to_string(army.LadderLevel);
    BattlesLabel->Text = GetFormattedTranslation("Ladder", "BattlesNumber", army.LadderBattlesCount);
}

void UILadderBoardItem::Highlight(bool isOwn) {
    BackgroundSelected->SetActive(isOwn);
    ui::ScaleRow(Object(), *Head, isOwn);
}

/// Counts the groups in which all cards are legendary. Each group counts as one card.
static int CountLegendary(const PlayerReward& reward) {
    return int(std::ranges::count_if(reward.Skills, [](const auto& cards) {
        return std::ranges::all_of(cards,
                                   [](const SkillData& card) { return card.Grade == SkillGrade::Legendary; });
    }));
}

void UILadderResultItem::Initialize(const PlayerReward& reward, int awardedGroupIndex, int minPosition,
                                    int maxPosition) {
    SetEven(awardedGroupIndex % 2 == 1);
    ShowMedal(*RewardIndicatorIcon, awardedGroupIndex);
    const std::string last = InGroupsOfThree(maxPosition);
    const std::string places =
        maxPosition - minPosition <= 1 ? last : Format("{0} - {1}", InGroupsOfThree(minPosition), last);
    RewardRangeLabel->Text = GetFormattedTranslation("Ladder", "LadderPlace", places);

    const Money money = model::ThePlayer().RevenueMultiplier.MultiplyReward(reward).Money;
    const int legendary = CountLegendary(reward);
    const std::array values = {reward.SkillPoints, money.Real, money.Virtual,
                               reward.SoldierXP,   legendary,  int(reward.Skills.size()) - legendary};
    constexpr std::size_t firstCards = 4;
    for (std::size_t i = 0; i < values.size(); ++i) {
        Prizes[i]->SetActive(values[i] > 0);
        Prizes[i]->GetBelow<Label>(Inactive::Included)->Text =
            (i < firstCards ? "+" : "x") + InGroupsOfThree(values[i]);
    }
}

}  // namespace kestrova::missions
