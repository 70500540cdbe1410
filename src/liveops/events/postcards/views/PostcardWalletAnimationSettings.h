#pragma once

#include "engine/drawing/Sprite.h"
#include "liveops/events/kit/ui/IncomeFlight.h"
#include "ui/controls/Curves.h"

namespace vellicor::postcards {

// The pictures and times of a purchase, which the wallet, the cells and the screen share. The way of the spent keys
// themselves stands on the wallet's SpendFlight. Times are in seconds.
struct PostcardWalletAnimationSettings {
    static void Describe(auto& fields) {
        using Self = PostcardWalletAnimationSettings;
        fields.template Class<Self>();
        fields("additionalSortingOrder", &Self::AdditionalSortingOrder);
        fields("currencyIcon", &Self::CurrencyIcon);
        fields("currencyIconLarge", &Self::CurrencyIconLarge);
        fields("currencyIconLargeShadow", &Self::CurrencyIconLargeShadow);
        fields("income", &Self::Income);
        fields("countsDownByOnes", &Self::CountsDownByOnes);
        fields("counterChangeStartDelay", &Self::CounterChangeStartDelay);
        fields("counterChangeDelay", &Self::CounterChangeDelay);
        fields("lockerTopJumpDelay", &Self::LockerTopJumpDelay);
        fields("lockerTopJumpHeight", &Self::LockerTopJumpHeight);
        fields("lockerTopJumpDuration", &Self::LockerTopJumpDuration);
        fields("lockerScaleDuration", &Self::LockerScaleDuration);
        fields("selectNextDelay", &Self::SelectNextDelay);
        fields("selectLevelAnimationDuration", &Self::SelectLevelAnimationDuration);
        fields("blickSprite", &Self::BlickSprite);
        fields("blickAnimationDuration", &Self::BlickAnimationDuration);
        fields("blickEase", &Self::BlickEase);
        fields("blickFadeDelay", &Self::BlickFadeDelay);
        fields("blickFadeDuration", &Self::BlickFadeDuration);
        fields("batchSelectDelay", &Self::BatchSelectDelay);
        fields("batchSelectDuration", &Self::BatchSelectDuration);
        fields("batchHideDelay", &Self::BatchHideDelay);
        fields("batchHideDuration", &Self::BatchHideDuration);
        fields("batchHideRowDelay", &Self::BatchHideRowDelay);
        fields("batchSelectLevelHideDuration", &Self::BatchSelectLevelHideDuration);
        fields("batchSelectLevelShowDuration", &Self::BatchSelectLevelShowDuration);
        fields("batchSelectLevelShowDelay", &Self::BatchSelectLevelShowDelay);
    }

    // ---- The keys ----
    int AdditionalSortingOrder = 2;  // they fly this far above the screen, and a vanishing cell lies just below them
    std::shared_ptr<Sprite> CurrencyIcon, CurrencyIconLarge, CurrencyIconLargeShadow;
    events::IncomeFlightSettings Income{.FlyStepDuration = 0.4f,
                                        .FlyStepDelay = 0.1f,
                                        .DefaultCurve = ui::Curves::LateDefault(),
                                        .Bends = events::IncomeFlightSettings::Bend::Bow,
                                        .IconScale = 1.1f};
    bool CountsDownByOnes = false;  // when one level is bought; the first step counts from the complete formation
    float CounterChangeStartDelay = 1, CounterChangeDelay = 0.1f;

    // ---- One cell ----
    float LockerTopJumpDelay = 0.2f;  // after the last key has landed
    float LockerTopJumpHeight = 5.6f, LockerTopJumpDuration = 2;
    float LockerScaleDuration = 0.25f;
    float SelectNextDelay = 1.95f;  // after the keys have gathered
    float SelectLevelAnimationDuration = 0.6f;

    // ---- The shine over a cell. A finished card takes the picture too. ----
    std::shared_ptr<Sprite> BlickSprite;
    float BlickAnimationDuration = 1;
    Curve BlickEase = ui::Curves::SteepInOut();
    float BlickFadeDelay = 0.5f, BlickFadeDuration = 0.5f;

    // ---- A batch: its cells show their locks, these spring open, and the cells vanish row by row ----
    float BatchSelectDelay = 2.1f, BatchSelectDuration = 0.2f;
    float BatchHideDelay = 0.8f, BatchHideDuration = 0.25f, BatchHideRowDelay = 0.1f;
    float BatchSelectLevelHideDuration = 0.2f, BatchSelectLevelShowDuration = 0.3f, BatchSelectLevelShowDelay = 0.1f;
};

using AnimationSettings = std::shared_ptr<const PostcardWalletAnimationSettings>;

}  // namespace vellicor::postcards
