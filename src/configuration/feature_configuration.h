#pragma once

#include "foundation/json/record.h"

namespace kestrova::configuration {

/// The features of this build. assets/configuration/FeatureConfiguration.json can override two of them.
struct FeatureConfiguration {
    RECORD(FeatureConfiguration)
    FIELD(bool, IsTouchForceEnabled, true)
    FIELD(bool, IsChristmasAssetsEnabled)  // the game also sets it in December

    static constexpr bool IsTutorialEnabled = true;
    static constexpr bool IsCameraParallaxEnabled = false;
    static constexpr bool IsAndroidBinarySplittingRequired = true;
    static constexpr bool IsAnimatedUITransitions = false;

    static FeatureConfiguration& Instance();
};

/// Tools for debugging. All are switched off in the released game.
struct DebugConfiguration {
    static constexpr bool BattleDebugMode = false;
    static constexpr bool ShowBattleDebugMode = false;
    static constexpr bool ShowDebugInfo = false;
    static constexpr bool ShowBuildVersion = false;
    static constexpr bool ShowCutScenesButtons = false;
    static constexpr bool IsEnableBattleScenesDebugPreview = false;
    static constexpr bool EmulateServerRequestLag = false;
    static constexpr float RequestLagSeconds = 0;
    static constexpr bool ShouldCompressRequest = true;
};

}  // namespace kestrova::configuration

namespace kestrova {
using configuration::DebugConfiguration;
using configuration::FeatureConfiguration;
}  // namespace kestrova
