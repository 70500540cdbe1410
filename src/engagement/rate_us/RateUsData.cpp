/*
 * Moves the module's state from the separate preferences of older versions into one record on
 * disk. The old keys are read one by one, with defaults for damaged values, and deleted only after
 * the record has been written, so a failed write loses nothing.
 */
#include "engagement/rate_us/RateUsData.h"

#include "core/data/IDataProvider.h"
#include "core/json/JsonValue.h"
#include "engine/Log.h"

namespace vellicor::engagement::rate_us {

namespace {

// These keys must keep their exact spelling, capitals included, or values stored by older versions
// are no longer found.
constexpr const char* OldShowingCount = "rate_showing_count";
constexpr const char* OldImpressionIndex = "rate_actual_impression_index";
constexpr const char* OldLastShow = "rate_last_show_Index";
constexpr const char* OldFailures = "rate_actual_level_fail_array";
constexpr const char* OldTime = "rate_time";
constexpr const char* OldLanguage = "rate_preferred_language_code";
constexpr const char* OldAlreadyRated = "rate_already_rated";

// One damaged preference must not end the start of the game.
template <class T>
T OldValue(IDataProvider& preferences, const char* key, T otherwise = {}) {
    try {
        return preferences.GetValue<T>(key, otherwise);
    } catch (const std::exception& error) {
        LogWarning(std::string("The preference ") + key + " is unreadable: " + error.what());
        return otherwise;
    }
}

// Expects an object such as {"Array":[2,0,1]}: two failures on the level being played, none on the
// level last won, one on an older level. An empty string or damaged JSON gives an empty history.
std::vector<int32_t> ParseOldFailures(const std::string& json) {
    try {
        return json.empty() ? std::vector<int32_t>() : FromJson<FailedCounter>(json).Array;
    } catch (const JsonError&) {
        return {};
    }
}

}  // namespace

const storage::SerializationFacade& RateUsSerializerFacade() {
    // Built at the first call; being static, it outlives the returned reference.
    static const auto facade = storage::SerializationFacade::Of<RateUsData>("RateUsSerializerFacade");
    return facade;
}

void RateUsDataWrapper::MigrateToLocalStorage(IDataProvider& preferences) {
    // Without this check a later start would overwrite the record with the defaults of the deleted
    // keys.
    if (IsExistsOnDisk()) return;
    RateUsData& data = *Data();
    // The old count runs one ahead: a stored 4 becomes 3, and a missing key, read as 1, becomes 0.
    data.SuccessCounter = OldValue(preferences, OldShowingCount, 1) - 1;
    data.ActualImpressionIndex = OldValue<int>(preferences, OldImpressionIndex);
    data.LastShowSuccess = OldValue<int>(preferences, OldLastShow);
    data.RateLevelFail = ParseOldFailures(OldValue<std::string>(preferences, OldFailures));
    data.TimeAfterShowingRate = OldValue<int64_t>(preferences, OldTime);
    data.IsAlreadyRated = OldValue<int>(preferences, OldAlreadyRated) == 1;
    data.PreferredLanguageCode = OldValue<std::string>(preferences, OldLanguage);
    if (!Write().IsSuccess) return;
    // That the player has rated stays in the preferences, in case the record is ever lost.
    for (const char* key : {OldShowingCount, OldImpressionIndex, OldLastShow, OldFailures, OldTime, OldLanguage}) {
        preferences.Delete(key);
    }
}

}  // namespace vellicor::engagement::rate_us
