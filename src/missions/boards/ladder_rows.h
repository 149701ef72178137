#pragma once

#include "engine/ui/widgets.h"
#include "records/missions_data.h"
#include "ui/controls/ui_alternant_back_item_view.h"

namespace kestrova::missions {

/// Shows the medal of a group of places in a league. The groups count from 0. Hides `medal` if the group has none.
void ShowMedal(Sprite& medal, int awardedGroupIndex);

/// A row in a league's table: an army with its position and its number of battles.
class UILadderBoardItem : public ui::UIAlternantBackItemView {
    COMPONENT(UILadderBoardItem, UIAlternantBackItemView)
    FIELD(Handle<SceneObject>, Head)  // place, medal and name
    FIELD(Handle<Label>, LeaderboardPositionLabel)
    FIELD(Handle<Sprite>, RewardIndicatorSprite)
    FIELD(Handle<Label>, ArmyName)
    FIELD(Handle<Sprite>, LadderIcon)
    FIELD(Handle<Label>, LevelLabel)
    FIELD(Handle<Label>, BattlesLabel)
    FIELD(Handle<SceneObject>, BackgroundSelected)  // highlights the player's own army

    void Initialize(const LadderParticipantStats& army, const std::string& ladderName, int position,
                    int awardedGroupIndex);
    void Highlight(bool isOwn);
};

/// A row in a league's list of prizes: what a range of places wins.
class UILadderResultItem : public ui::UIAlternantBackItemView {
    COMPONENT(UILadderResultItem, UIAlternantBackItemView)
    FIELD(Handle<Sprite>, RewardIndicatorIcon)
    FIELD(Handle<Label>, RewardRangeLabel)
    // For stars, gold, cash, soldier experience, legendary cards and other cards, in this order. Those without a value
    // are hidden.
    FIELD(std::vector<Handle<SceneObject>>, Prizes)

    void Initialize(const PlayerReward& reward, int awardedGroupIndex, int minPosition, int maxPosition);
};

}  // namespace kestrova::missions
