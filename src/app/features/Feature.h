/*
 * Numbers the switchable features and names the three ways in which a build can settle each of
 * them.
 */
#pragma once

#include "engine/EnumNames.h"

namespace vellicor::app {

// The parts of the game that can be switched.
enum class Feature : int32_t {
    None = 0,
    Error = 1,
    App = 2,
    TransparencyLines = 12,
    FinishFx = 13,
    ExtraPieces = 14,
    DeckParams = 16,
    DailyStreak = 18,
    Affirmations = 19,
    GsPauseTimer = 20,
    LevelsStorytelling = 23,
    BannerAnimation = 25,
    PlaceOnRelease = 103,
    OrientationLock = 112,
    IpadGameScreens = 113,
    FirstTimeInter = 114,
    HintOffer = 116,
    MagnetGrid = 117,
    IapEconomy = 119,
    LevelsVisibility = 121,
    LevelsSegmentation = 122,
    SoftHint = 123,
    GsAnimations = 124,
    StageCelebration = 125,
    SoftPieces = 126
};

// Only Configurable lets the player's values decide; the other two are final.
enum class FeatureState : int32_t { AlwaysDisabled = 0, AlwaysEnabled = 1, Configurable = 2 };

}  // namespace vellicor::app

// This doesn't count the members: their numbers have gaps, and 128 lies just above the highest,
// 126.
template <>
inline constexpr int vellicor::engine::EnumCount<vellicor::app::Feature> = 128;
