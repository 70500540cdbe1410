#pragma once

#include <memory>

#include "core/extensions/OrderedMap.h"
#include "liveops/events/watersort/records/WaterSortLevels.h"

namespace vellicor::watersort {

// The level in play, with the flasks as the player left them.
struct WaterSortEventLevelProgressDataModel {
    uint32_t Id = 0;
    uint32_t Difficulty = 0;
    uint32_t FlasksCount = 0;
    uint32_t FlasksCapacity = 0;
    std::vector<WaterSortLevelFlaskDataModel> Flasks;
    bool IsLevelStarted = false;  // the player has poured
    bool IsLevelCompleted = false;
    uint32_t ColorsCount = 0;

    static void Describe(auto& fields) {
        using Self = WaterSortEventLevelProgressDataModel;
        fields.template Class<Self>(ClassId(202));
        fields("Id", &Self::Id, At(1));
        fields("Difficulty", &Self::Difficulty, At(2));
        fields("FlasksCount", &Self::FlasksCount, At(3));
        fields("FlasksCapacity", &Self::FlasksCapacity, At(4));
        fields("Flasks", &Self::Flasks, At(5), Array);
        fields("IsLevelStarted", &Self::IsLevelStarted, At(6));
        fields("IsLevelCompleted", &Self::IsLevelCompleted, At(7));
        fields("ColorsCount", &Self::ColorsCount, At(8));
    }
};

// The player's progress in one event.
struct WaterSortEventDataModel {
    uint32_t Onboarding = 0;
    uint32_t Currency = 0;              // the moves held
    uint32_t CurrentStage = 1;          // of the plant
    uint32_t CurrentSequenceIndex = 0;  // of the level in play, and so the number of levels solved
    // The screen shares this record and pours in it. It is never null.
    std::shared_ptr<WaterSortEventLevelProgressDataModel> Progress =
        std::make_shared<WaterSortEventLevelProgressDataModel>();
    int32_t RandomSequenceIndex = 0;  // the solved level that stands in for a missing one; -1 draws a new one
    uint32_t CurrencyEarnedTotal = 0;
    uint32_t CurrencySpent = 0;  // in the level in play, as are Time1S and Shuffles
    uint32_t CurrencySpentTotal = 0;
    uint32_t Time1S = 0;
    uint32_t Shuffles = 0;
    OrderedMap<uint32_t, uint32_t> GradualLaunchShownValues;  // what the locked event last showed, by condition

    static void Describe(auto& fields) {
        using Self = WaterSortEventDataModel;
        fields.template Class<Self>(ClassId(201), ContainerId(200));
        fields("Onboarding", &Self::Onboarding, At(1));
        fields("Currency", &Self::Currency, At(2));
        fields("CurrentStage", &Self::CurrentStage, At(3));
        fields("CurrentSequenceIndex", &Self::CurrentSequenceIndex, At(4));
        fields("Progress", &Self::Progress, At(5));
        fields("RandomSequenceIndex", &Self::RandomSequenceIndex, At(6));
        fields("CurrencyEarnedTotal", &Self::CurrencyEarnedTotal, At(7));
        fields("CurrencySpent", &Self::CurrencySpent, At(8));
        fields("CurrencySpentTotal", &Self::CurrencySpentTotal, At(9));
        fields("Time1S", &Self::Time1S, At(10));
        fields("Shuffles", &Self::Shuffles, At(11));
        fields("GradualLaunchShownValues", &Self::GradualLaunchShownValues, At(12));
    }
};

}  // namespace vellicor::watersort
