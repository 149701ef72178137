#pragma once

#include "engine/ui/widgets.h"
#include "records/missions_data.h"
#include "ui/controls/ui_alternant_back_item_view.h"

namespace kestrova::missions {

/// The medal of a group of places, from 0. Places without a prize have none: its object is switched off.
void ShowMedal(Sprite& medal, int awardedGroupIndex);

/// An army in a league: its place, and how often it has fought for it.
class UILadderBoardItem : public ui::UIAlternantBackItemView {
    COMPONENT(UILadderBoardItem, UIAlternantBackItemView)
    FIELD(Handle<SceneObject>, Head)  // place, medal and name
    FIELD(Handle<Label>, LeaderboardPositionLabel)
    FIELD(Handle<Sprite>, RewardIndicatorSprite)
    FIELD(Handle<Label>, ArmyName)
    FIELD(Handle<Sprite>, LadderIcon)
    FIELD(Handle<Label>, LevelLabel)
    FIELD(Handle<Label>, BattlesLabel)
    FIELD(Handle<SceneObject>, BackgroundSelected)  // behind the player's own army

    void Initialize(const LadderParticipantStats& army, const std::string& ladderName, int position,
                    int awardedGroupIndex);
    void Highlight(bool isOwn);
};

/// What a group of places gets.
class UILadderResultItem : public ui::UIAlternantBackItemView {
    COMPONENT(UILadderResultItem, UIAlternantBackItemView)
    FIELD(Handle<Sprite>, RewardIndicatorIcon)
    FIELD(Handle<Label>, RewardRangeLabel)
    // Stars, gold, cash, soldier experience, legendary cards, and all the other cards. What is not given is not shown.
    FIELD(std::vector<Handle<SceneObject>>, Prizes)

    void Initialize(const PlayerReward& reward, int awardedGroupIndex, int minPosition, int maxPosition);
};

}  // namespace kestrova::missions
