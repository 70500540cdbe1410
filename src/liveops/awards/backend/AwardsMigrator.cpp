/*
 * Moves legacy awards into the new records. ActualizeFor160 has to run before ActualizeFor200,
 * because it gives the cups the ids that the latter sends to the service. OnAnswer writes the
 * numbers that come back into the legacy record and then has the awards moved. Awards from a cloud
 * copy join the legacy record in MigrateSyncEventAwardsData and take the same path, at once or
 * after the awaited answer.
 */
#include "liveops/awards/backend/AwardsMigrator.h"

#include <fmt/format.h>

#include <sstream>

#include "core/json/JsonValue.h"
#include "engine/Application.h"
#include "engine/Random.h"
#include "liveops/awards/Analytics.h"
#include "liveops/awards/Constants.h"
#include "liveops/awards/backend/AwardsBackendController.h"
#include "liveops/awards/records/AwardsDataManager.h"

namespace vellicor::awards {

namespace {

const std::vector<int> NoVersion{0, 0}, Version160{1, 6, 0}, Version200{2, 0, 0};

void ReportMigration(platform::TextOrNone object, const std::string& message) {
    Analytics::SendGameHandledException(Constants::MigrationGameHandledException, GameHandledException::invalid_value,
                                        object, message);
}

}  // namespace

AwardsMigrator::AwardsMigrator(Ref<AwardsDataManager> dataManager, Ref<AwardsBackendController> backend)
    : _dataManager(std::move(dataManager)), _backend(std::move(backend)) {}

// A text that is no version counts as that of a new installation.
AwardsMigrator::Version AwardsMigrator::DataVersion() const {
    std::istringstream text(_dataManager->Data().VersionStr);
    Version version;
    // Reads a number and drops the character after it, so "1.5.2" gives 1, 5 and 2. A lone "7" has
    // fewer than two parts and counts as no version.
    for (int part = 0; text >> part; text.ignore()) version.push_back(part);
    return version.size() < 2 ? NoVersion : version;
}

bool AwardsMigrator::ActualizeFor160(const AwardsManagerSettings& settings) {
    AwardsDataModel& data = _dataManager->Data();
    if (data.Options == ActiveOptions::None) data.Options = static_cast<ActiveOptions>(settings.Options);
    const Version version = DataVersion();
    // Leaves new installations and data from 1.6.0 on alone. 1.5.9 goes on, and so does a bare
    // 1.6, which is less than 1.6.0.
    if (version <= NoVersion || version >= Version160) return false;
    if (AwardsManagerData* legacy = _dataManager->LegacyData()) {
        // The id is the month and the last two digits of the year: month 3 of 2021 gives 0321.
        for (AwardChallenge& cup : legacy->MedalsChallenges)
            cup.Id = fmt::format("{:02}{:02}", cup.Month, cup.Year % 100);
    }
    data.VersionStr = "1.6.0";
    return true;
}

void AwardsMigrator::ActualizeFor200() {
    const bool isModern = DataVersion() >= Version200;
    if (!_dataManager->LegacyData() || (isModern && _dataManager->Data().IsDataMigratedToAwardsApi)) {
        _migrationCompleted = true;
        return;
    }
    std::vector<std::string> asked;
    for (const auto& [id, award] : UntranslatedAwards()) asked.push_back(id);
    if (!asked.empty()) {
        // If the request fails, data already at 2.0.0 counts as completed, while older data stays
        // open. OnMigrationCompleted is not raised then.
        return _backend->Migrate(asked,
                                 WhileAlive(this, [this, asked](const Answers& answers) { OnAnswer(asked, answers); }),
                                 WhileAlive(this, [this, isModern] { _migrationCompleted = isModern; }));
    }
    // An earlier run may have ended between storing the ids and saving the awards.
    _dataManager->MigrateAwardsToNewModelsFor200();
    SetCurrentVersion();
    _dataManager->Data().IsDataMigratedToAwardsApi = true;
    // The legacy record follows only if the awards were saved, so its stored version cannot run
    // ahead of them.
    if (_dataManager->Save()) _dataManager->SaveLegacy();
    _migrationCompleted = true;
}

// Maps old ids to accepted awards that still lack a number; of several with one id, the first
// counts. The pointers lead into the legacy vectors and may dangle once one of these grows, so
// OnAnswer collects them anew. There must be a legacy record.
OrderedMap<std::string, Award*> AwardsMigrator::UntranslatedAwards() const {
    OrderedMap<std::string, Award*> byId;
    auto add = [&](Award& award) {
        const bool isOpen = !award.Id.empty() && award.AwardId == 0 && award.State == AwardState::Accepted;
        if (isOpen && !byId.contains(award.Id)) byId[award.Id] = &award;
    };
    std::ranges::for_each(_dataManager->LegacyData()->MedalsChallenges, add);
    std::ranges::for_each(_dataManager->LegacyData()->MedalsEvents, add);
    return byId;
}

void AwardsMigrator::OnAnswer(const std::vector<std::string>& asked, const Answers& answers) {
    if (answers.size() != asked.size()) ReportWrongCount(asked, answers);
    const auto untranslated = UntranslatedAwards();
    bool isAnyTranslated = false;
    for (const AwardsMigrationResponseAwardModel& answer : answers) {
        // An id that was not asked for is only reported. One that was asked for but has got its
        // number meanwhile is passed over.
        if (std::ranges::count(asked, answer.LegacyAwardId) == 0) {
            ReportMigration(answer.LegacyAwardId, EnumName(MigrationExceptionMessage::unknown_award));
        } else if (Award* const* award = untranslated.Find(answer.LegacyAwardId)) {
            (*award)->AwardId = answer.AwardId;
            isAnyTranslated = true;
        }
    }
    // The numbers are stored before the awards move, so a run that ends in between need not ask
    // for them again.
    if (isAnyTranslated) _dataManager->SaveLegacy();
    const bool isAnyMoved = isAnyTranslated && _dataManager->MigrateAwardsToNewModelsFor200();
    if (isAnyMoved) {
        _dataManager->Save();
        SetCurrentVersion();
    }
    _migrationCompleted = true;
    OnMigrationCompleted(isAnyMoved);
}

void AwardsMigrator::ReportWrongCount(std::vector<std::string> asked, const Answers& answers) const {
    const auto untranslated = UntranslatedAwards();
    // With A, B and C asked and only A answered, B and C remain, and one of them is reported as an
    // example. If each asked id has its answer, as when one came twice, the general message goes
    // out.
    for (const AwardsMigrationResponseAwardModel& answer : answers) std::erase(asked, answer.LegacyAwardId);
    std::erase_if(asked, [&](const std::string& id) { return !untranslated.contains(id); });
    if (asked.empty()) return ReportMigration({}, EnumName(MigrationExceptionMessage::missing_awards));
    const std::string& example = asked[App().GetRandom().Range(0, static_cast<int>(asked.size()))];
    ReportMigration({}, "missing award: " + ToJson(**untranslated.Find(example)));
}

void AwardsMigrator::SetCurrentVersion() {
    _dataManager->Data().VersionStr = _dataManager->LegacyData()->VersionStr = Constants::VersionStr;
}

void AwardsMigrator::MigrateSyncEventAwardsData(const std::vector<AwardEvent>& awards) {
    AwardsManagerData* legacy = _dataManager->LegacyData();
    if (!legacy) return;
    const size_t countBefore = legacy->MedalsEvents.size();
    for (AwardEvent award : awards) {
        // Awards appended by this loop are searched too, so an id that comes twice is added once.
        if (award.Id.empty() || std::ranges::count(legacy->MedalsEvents, award.Id, &Award::Id) > 0) continue;
        award.IsMigrated = false;
        award.IsWatched = true;
        legacy->MedalsEvents.push_back(std::move(award));
    }
    if (legacy->MedalsEvents.size() == countBefore) return;
    legacy->IsMigratedTo200 = false;
    // With this flag still set, ActualizeFor200 would return early for data of 2.0.0 or later and
    // never look at the new awards.
    _dataManager->Data().IsDataMigratedToAwardsApi = false;
    _dataManager->Save();
    _dataManager->SaveLegacy();
    // Otherwise the new awards wait for the pending answer. If none comes, the flag cleared above
    // lets ActualizeFor200 take them up at the next start.
    if (_migrationCompleted) return ActualizeFor200();
    OnMigrationCompleted.Remove(this, &AwardsMigrator::ActualizeOnceMore);  // an earlier copy may wait, too
    OnMigrationCompleted.Add(this, &AwardsMigrator::ActualizeOnceMore);
}

void AwardsMigrator::MigrateSyncEventAwardsData(const OrderedMap<std::string, int64_t>& receivedTimesById) {
    std::vector<AwardEvent> awards;
    for (const auto& [id, time] : receivedTimesById)
        awards.push_back(
            {{.Id = id, .Type = AwardType::Event, .State = AwardState::Accepted, .ReceivedTimestamp = time}});
    MigrateSyncEventAwardsData(awards);
}

void AwardsMigrator::ActualizeOnceMore(bool) {
    // Removed first, because the call below can raise the event again before it returns, and each
    // answer would then lead to another request.
    OnMigrationCompleted.Remove(this, &AwardsMigrator::ActualizeOnceMore);
    ActualizeFor200();
}

}  // namespace vellicor::awards
