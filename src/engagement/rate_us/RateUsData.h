#pragma once

#include <optional>
#include <string>
#include <vector>

#include "storage/local/DataWrapper.h"
#include "storage/serializer/SerializationFacade.h"

namespace vellicor::core {
class IDataProvider;
}  // namespace vellicor::core

namespace vellicor::engagement::rate_us {

// Everything that the module counts and remembers.
struct RateUsData {
    static void Describe(auto& fields) {
        fields.template Class<RateUsData>(ClassId(1), ContainerId(1));
        fields("SuccessCounter", &RateUsData::SuccessCounter, At(1));
        fields("IsAlreadyRated", &RateUsData::IsAlreadyRated, At(2));
        fields("ActualImpressionIndex", &RateUsData::ActualImpressionIndex, At(3));
        fields("LastShowSuccess", &RateUsData::LastShowSuccess, At(4));
        fields("RateLevelFail", &RateUsData::RateLevelFail, At(5));
        fields("TimeAfterShowingRate", &RateUsData::TimeAfterShowingRate, At(6));
        fields("PreferredLanguageCode", &RateUsData::PreferredLanguageCode, At(7));
        fields("InterShownBeforeCheck", &RateUsData::InterShownBeforeCheck, At(8));
    }

    int32_t SuccessCounter = 0;
    bool IsAlreadyRated = false;
    int32_t ActualImpressionIndex = 0;  // planned prompts that were shown or skipped
    int32_t LastShowSuccess = 0;        // SuccessCounter at the last of them
    // The failures on the level being played, on the level last won, and on older ones.
    std::vector<int32_t> RateLevelFail;
    int64_t TimeAfterShowingRate = 0;  // UTC ticks in the low 62 bits, and bit 63 set; 0 is never
    std::string PreferredLanguageCode;
    bool InterShownBeforeCheck = false;
};

// The history of failures in the form that older versions and hosts have.
struct FailedCounter {
    static void Describe(auto& fields) {
        fields.template Class<FailedCounter>();
        fields("Array", &FailedCounter::Array, Public);
    }

    std::vector<int32_t> Array;
};

// What a host hands over that ran a rating prompt of its own before.
struct RateUsMigrationData {
    int32_t SuccessCounter = 0, ActualImpressionIndex = 0, LastShowSuccess = 0;
    std::optional<FailedCounter> Failures;
    int64_t TimeAfterShowingRate = 0;
    bool AlreadyRated = false;
};

const storage::SerializationFacade& RateUsSerializerFacade();

class RateUsDataWrapper : public storage::LazyDataWrapper<RateUsData> {
public:
    static constexpr const char* FileName = "rateus_data";

    // Takes over the preferences of older versions, unless the record's file exists.
    void MigrateToLocalStorage(core::IDataProvider& preferences);
};

}  // namespace vellicor::engagement::rate_us
