/*
 * Opens the daily challenge's calendar for an award, and gives stored award ids their prefixes
 * before the awards manager starts. Init runs the migration first, so that the manager is
 * initialized only after the stored ids have been changed.
 */
#include "liveops/adapters/awards/AwardsWrapper.h"

#include "app/common/OptionalService.h"
#include "app/navigation/IDailyChallengeCalendar.h"
#include "core/data/IDataProvider.h"
#include "liveops/awards/records/LegacyAwards.h"
#include "savedata/records/MiscDataContainer.h"

namespace vellicor::adapters {

namespace {

constexpr std::string_view DcPrefix = "dc_", LoPrefix = "lo_", CustomPrefix = "ctm_";
constexpr std::string_view CustomAwardIds[] = {
    "animalstories", "fancycats",   "fancyhouse", "flowersandgardens", "homemakers",
    "magicalbeasts", "nightdreams", "traveltime", "underwaterworld",   "worldoffairytales",
};

bool IdContains(const awards::Award& award, std::string_view part) {
    return award.Id.find(part) != std::string::npos;
}

}  // namespace

// The month comes from the catalogue, which may lack it.
bool AwardsAdapterChallenges::OpenCalendar(int year, int month) {
    // Month 0 or 13 is refused here, before a DateTime is made from it.
    if (year < 1 || year > 9999 || month < 1 || month > 12) return false;
    return app::OptionalService<app::IDailyChallengeCalendar>().OpenFromAwards(DateTime(year, month, 1));
}

void AwardsMigration::Migrate(IDataProvider& preferences, savedata::SaveDataStorage& storage) {
    const auto misc = savedata::MiscDataWrapper::Create(storage);
    if (misc->Data()->Awards160To200Migrated) return;
    const auto record = awards::AwardsManagerData::Read(preferences, std::make_shared<awards::AwardsManagerData>());
    // Without a record the flag stays unset, so the next start tries again.
    if (!record) return;
    for (awards::Award& cup : record->MedalsChallenges) {
        if (!IdContains(cup, DcPrefix)) cup.Id.insert(0, DcPrefix);
    }
    for (awards::Award& award : record->MedalsEvents) {
        if (IdContains(award, CustomPrefix) || IdContains(award, LoPrefix)) continue;
        // The whole id is compared with the list: "fancycats" becomes "ctm_fancycats", while an id
        // outside the list, say "spring", becomes "lo_spring".
        award.Id.insert(0, std::ranges::count(CustomAwardIds, award.Id) > 0 ? CustomPrefix : LoPrefix);
    }
    record->Store(preferences);
    // The flag is set after the record is stored. If the game stops in between, the migration runs
    // again, and the ids that have their prefix by then are skipped.
    misc->Data()->Awards160To200Migrated = true;
    misc->Write();
}

void AwardsWrapper::Init(awards::AwardsManagerSetup setup, std::shared_ptr<awards::AwardsManagerSettings> settings,
                         savedata::SaveDataStorage& storage) {
    AwardsMigration::Migrate(*setup.DataProvider, storage);
    setup.AdapterChallenges = Challenges;
    Manager->Init(setup, std::move(settings));
}

}  // namespace vellicor::adapters
