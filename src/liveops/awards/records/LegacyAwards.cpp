/*
 * Loads and stores the legacy record as one value in the preferences, so changing the event awards
 * means reading the whole record, replacing one list and writing everything back.
 */
#include "liveops/awards/records/LegacyAwards.h"

#include "core/data/IDataProvider.h"
#include "liveops/awards/Analytics.h"
#include "liveops/awards/Constants.h"

namespace vellicor::awards {

std::shared_ptr<AwardsManagerData> AwardsManagerData::Read(IDataProvider& preferences,
                                                           std::shared_ptr<AwardsManagerData> absent) {
    try {
        return preferences.GetValue(Constants::DataKey, absent);
    } catch (const std::exception& error) {
        Analytics::SendGameHandledException(Constants::DataKey, GameHandledException::parse_error, {}, error.what());
        // Null even if the caller passed absent, so a damaged record is not taken for a missing
        // one.
        return nullptr;
    }
}

void AwardsManagerData::Store(IDataProvider& preferences) const {
    preferences.SetValue(Constants::DataKey, *this);
}

std::vector<AwardEvent> GetLegacyAwards(IDataProvider& preferences) {
    const auto record = AwardsManagerData::Read(preferences);
    return record ? record->MedalsEvents : std::vector<AwardEvent>();
}

void SetLegacyAwards(IDataProvider& preferences, std::vector<AwardEvent> awards) {
    const auto record = AwardsManagerData::Read(preferences);
    // Nothing is created or overwritten if the record is missing or unreadable.
    if (!record) return;
    record->MedalsEvents = std::move(awards);
    record->Store(preferences);
}

}  // namespace vellicor::awards
