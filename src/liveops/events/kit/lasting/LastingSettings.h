#pragma once

#include <memory>
#include <string>

#include "engine/assets/Asset.h"
#include "engine/drawing/Sprite.h"
#include "liveops/events/kit/lasting/LastingRecords.h"

namespace vellicor::events {

// What the game itself says about a lasting type. Each type adds to it.
class LastingSettings : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = LastingSettings;
        fields.template Class<Self, Asset>();
        fields("appIconForPopups", &Self::AppIconForPopups);
        fields("isOverrideClickSoundId", &Self::IsOverrideClickSoundId);
        fields("overrideClickSoundId", &Self::OverrideClickSoundId);
        fields("additionalAnalyticsForAnyLevelsMode", &Self::AdditionalAnalyticsForAnyLevelsMode);
        fields("additionalAnalyticsForScorePointsMode", &Self::AdditionalAnalyticsForScorePointsMode);
        fields("additionalAnalyticsForCurrencyMode", &Self::AdditionalAnalyticsForCurrencyMode);
    }

    std::shared_ptr<Sprite> AppIconForPopups;
    bool IsOverrideClickSoundId = false;
    std::string OverrideClickSoundId;  // one of the game's sounds
    // With these, an event in that mode reports the levels of the main game as its own.
    bool AdditionalAnalyticsForAnyLevelsMode = false;
    bool AdditionalAnalyticsForScorePointsMode = false;
    bool AdditionalAnalyticsForCurrencyMode = false;

    bool HasAdditionalAnalytics(LevelsMode mode) const {
        if (mode == LevelsMode::AnyLevel) return AdditionalAnalyticsForAnyLevelsMode;
        if (mode == LevelsMode::ScorePoints) return AdditionalAnalyticsForScorePointsMode;
        return mode == LevelsMode::Currency && AdditionalAnalyticsForCurrencyMode;
    }

    bool IsDataValid(std::string& error) const {
        error = IsOverrideClickSoundId && OverrideClickSoundId.empty() ? "OverrideClickSoundId is null or empty" : "";
        return error.empty();
    }
};

}  // namespace vellicor::events
