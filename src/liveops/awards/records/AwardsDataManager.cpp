/*
 * Keeps the awards' state on the device and carries it over from two older layouts. The player's
 * record and the catalogue live in lazily loaded wrappers, the marks of the services in the
 * preferences. Initialize takes over plain files, then the general fields of the legacy record,
 * repairs dates, drops expired cache entries and saves if any of the later steps changed
 * something. Other changes made through Data() stay in memory until Save(). Single legacy awards
 * follow through MigrateAwardsToNewModelsFor200, when their numeric ids are known.
 */
#include "liveops/awards/records/AwardsDataManager.h"

#include <filesystem>
#include <set>

#include "core/data/IDataProvider.h"
#include "core/extensions/DateTimeExtensions.h"
#include "core/time/WrongClock.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "liveops/awards/Analytics.h"
#include "liveops/awards/AwardTime.h"
#include "liveops/awards/Constants.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::awards {

namespace {

// Reports a parse failure under the file's name and passes the false on. FileName must be a
// variable with static storage, not a literal, to serve as a template argument.
template <class Record, const char* const& FileName>
class AwardsFile : public storage::LazyDataWrapper<Record> {
    bool TryDeserialize(storage::ByteView bytes, std::shared_ptr<Record>& data) override {
        if (storage::JexoSerializer::TryDeserialize(bytes, data)) return true;
        Analytics::SendGameHandledException(FileName, GameHandledException::parse_error);
        return false;
    }
};

using AwardsModuleDataWrapper = AwardsFile<AwardsDataModel, Constants::ModuleSaveFileName>;
using AwardsBackendDataWrapper = AwardsFile<AwardsCatalogResponseModel, Constants::SavedCatalogFileName>;

bool PlainFileExists(const std::string& path) {
    std::error_code error;
    return std::filesystem::exists(path, error);
}

// Returns null if the legacy award has no id yet, or is in the list already.
template <class Model>
Model* AppendModelOf(Award& legacy, AwardList<Model>& models) {
    // The mark stops a later run from adding the award again even if it has left the list since.
    if (legacy.AwardId == 0 || legacy.IsMigrated || FindAward(models, legacy.AwardId)) return nullptr;
    Model& model = *models.emplace_back(std::make_shared<Model>());
    const DateTime received = FromSecondsPrecision(legacy.ReceivedTimestamp, DateTime::Now());
    model.AwardId = legacy.AwardId;
    model.Type = legacy.Type;
    model.State = legacy.State;
    // A date before 1970 is raised to the epoch, so it is kept as 0 and not as a negative number.
    model.ReceivedTimestamp = ToUnixTime(std::max(received, DateTime::UnixEpoch()));
    model.IsWatched = legacy.IsWatched;
    legacy.IsMigrated = true;
    return &model;
}

template <class Model>
void AppendMissing(AwardList<Model>& models, const AwardList<Model>& older) {
    for (const auto& award : older) {
        // The list being filled is searched, so an id that occurs twice in the older list is added
        // once.
        if (!FindAward(models, award->AwardId)) models.push_back(award);
    }
}

}  // namespace

// The wrappers are built from _cachePath, which works because the class declares it before them:
// members are initialised in the order of declaration.
AwardsDataManager::AwardsDataManager(Ref<IDataProvider> preferences, storage::LocalStorage& storage)
    : _preferences(std::move(preferences)),
      _cachePath(ApplicationUtils::OpsResources() + "/" + Constants::PackageId),
      _moduleData(storage.CreateDataWrapper<AwardsModuleDataWrapper>(_cachePath, Constants::ModuleSaveFileName)),
      _catalog(storage.CreateDataWrapper<AwardsBackendDataWrapper>(_cachePath, Constants::SavedCatalogFileName)) {
    CheckDirectory();
}

void AwardsDataManager::Initialize() {
    // The plain files come first. SetModuleData sets IsMigrateTo240, so if the legacy step ran
    // before this one, the plain files would be skipped.
    MigrateDataTo240();
    const bool tookOver = MigrateDataToNewModelsFor200();
    bool isAnyWrong = false;
    // The |= has no short circuit, so each award is checked even after a wrong one was found.
    for (const auto& award : Data().AllAwards()) isAnyWrong |= MoveToNowIfWrong(award->ReceivedTimestamp);
    // The drop stands first so that it runs whatever the two flags say.
    if (DropExpiredCachedAwards() || tookOver || isAnyWrong) Save();
}

std::shared_ptr<AbstractAwardModel> AwardsDataManager::GetLocalAwardById(uint32_t awardId) {
    if (auto challenge = FindAward(Data().ChallengeModels, awardId)) return challenge;
    return FindAward(Data().EventModels, awardId);
}

OrderedMap<uint32_t, std::shared_ptr<AbstractAwardModel>> AwardsDataManager::GetLocalAwardsAsDictionary() {
    OrderedMap<uint32_t, std::shared_ptr<AbstractAwardModel>> byId;
    for (const auto& award : Data().AllAwards()) {
        if (award->AwardId != 0) byId[award->AwardId] = award;
    }
    return byId;
}

std::vector<uint32_t> AwardsDataManager::GetRequestContent() {
    std::vector<uint32_t> ids;
    for (const auto& award : Data().AllAwards()) ids.push_back(award->AwardId);
    // With 5 and 9 owned and 9 and 12 cached, the result is 5, 9, 12.
    const std::set<uint32_t> owned(ids.begin(), ids.end());
    for (const auto& [id, cached] : Data().CachedAwards) {
        if (!owned.contains(id)) ids.push_back(id);
    }
    return ids;
}

std::string AwardsDataManager::GetSavedCatalogEtag() {
    return _preferences->GetValue<std::string>(Constants::SavedCatalogEtagKey);
}

// The tag must never be newer than the file, or the service would answer "not modified" for a catalogue that is stale.
void AwardsDataManager::SetSavedCatalog(const AwardsCatalogResponseModel& catalog,
                                        const std::optional<std::string>& etag) {
    *_catalog->Data() = catalog;
    // If the write fails, the old tag stays. Without a new tag the stored one is left alone, which
    // is how MigrateDataTo240 keeps the tag that belongs to the plain catalogue file.
    if (_catalog->Write().IsSuccess && etag) _preferences->SetValue(Constants::SavedCatalogEtagKey, *etag);
}

int64_t AwardsDataManager::GetUserAwardsRequestTimestamp() {
    try {
        return _preferences->GetValue<int64_t>(Constants::SavedUserAwardsTimestampKey);
    } catch (const std::exception& error) {
        Analytics::SendGameHandledException(Constants::SavedUserAwardsTimestampKey, GameHandledException::parse_error,
                                            {}, error.what());
        return 0;
    }
}

void AwardsDataManager::SetUserAwardsRequestTimestamp(int64_t timestamp) {
    _preferences->SetValue(Constants::SavedUserAwardsTimestampKey, timestamp);
}

// The optional tells "not read yet" from "read, but nothing usable", so a null result is
// remembered too. Clear replaces the object, so do not keep the pointer across it.
AwardsManagerData* AwardsDataManager::LegacyData() {
    if (!_legacyData) _legacyData = AwardsManagerData::Read(*_preferences);
    return _legacyData->get();
}

void AwardsDataManager::SaveLegacy() {
    // A record that was missing or unreadable is null here, so nothing is written over what is
    // stored.
    if (_legacyData && *_legacyData) (*_legacyData)->Store(*_preferences);
}

// Save the record before the legacy data. If only the record was saved, the next run finds the ids
// in it and adds nothing twice; if only the legacy marks were saved, the awards would be skipped
// without being in the record.
bool AwardsDataManager::MigrateAwardsToNewModelsFor200() {
    if (!LegacyData()) return false;
    bool isAnyMoved = false;
    for (AwardChallenge& legacy : LegacyData()->MedalsChallenges) {
        AwardChallengeModel* model = AppendModelOf(legacy, Data().ChallengeModels);
        if (!model) continue;
        model->RequiredValue = legacy.RequiredValue;
        model->CurrentValue = legacy.CurrentValue;
        model->IsSyncRequired = model->IsComplete();
        isAnyMoved = true;
    }
    for (AwardEvent& legacy : LegacyData()->MedalsEvents) {
        AwardEventModel* model = AppendModelOf(legacy, Data().EventModels);
        if (!model) continue;
        model->IsSyncRequired = true;
        isAnyMoved = true;
    }
    return isAnyMoved;
}

bool AwardsDataManager::CheckDirectory() {
    std::error_code error;
    std::filesystem::create_directories(_cachePath, error);
    if (error) {
        Analytics::SendGameHandledException(Constants::PackageId, GameHandledException::write_exception,
                                            error.category().name(),
                                            "Can't create module directory : " + error.message());
    }
    return !error;
}

void AwardsDataManager::Clear() {
    // A fresh record takes the place of the loaded one; otherwise a later SaveLegacy would write
    // the old awards back.
    _legacyData = std::make_shared<AwardsManagerData>();
    for (const char* key : {Constants::DataKey, Constants::SavedCatalogEtagKey, Constants::SavedUserAwardsTimestampKey})
        _preferences->Delete(key);
    std::error_code ignored;
    std::filesystem::remove(PlainFile(Constants::SavedCatalogFileName), ignored);
    std::filesystem::remove(PlainFile(Constants::ModuleSaveFileName), ignored);
}

void AwardsDataManager::DeleteAll() {
    std::error_code ignored;
    std::filesystem::remove_all(_cachePath, ignored);
}

// Before 2.4.0 both records were plain files. This also runs when the record was lost; deleting the marks then makes
// the services send everything again.
void AwardsDataManager::MigrateDataTo240() {
    if (Data().IsMigrateTo240) return;
    if (auto record = GetModuleSaveFile()) {
        SetModuleData(*record);
    } else {
        _preferences->Delete(Constants::SavedUserAwardsTimestampKey);
    }
    if (auto catalog = GetSavedCatalogFile()) {
        SetSavedCatalog(*catalog, std::nullopt);
    } else {
        _preferences->Delete(Constants::SavedCatalogEtagKey);
    }
    // SetModuleData has set this already if there was a file; without one it must be set here, or
    // the step would run at each start.
    Data().IsMigrateTo240 = true;
    Save();
}

// The legacy awards themselves follow when the migrator has their ids.
bool AwardsDataManager::MigrateDataToNewModelsFor200() {
    if (Data().IsDataMigratedFromLegacy) return false;
    AwardsManagerData* legacy = LegacyData();
    if (!legacy || legacy->IsMigratedTo200) return false;
    legacy->IsMigratedTo200 = true;
    SetModuleData({.VersionStr = legacy->VersionStr,
                   .Options = legacy->Options,
                   .IsChallengesMigrated = legacy->IsChallengesMigrated,
                   .IsEventsMigrated = legacy->IsEventsMigrated,
                   .IsDataMigratedFromLegacy = true,
                   .TotalUnwatched = legacy->TotalUnwatched});
    return true;
}

// Awards that the record holds already are never replaced.
void AwardsDataManager::SetModuleData(const AwardsDataModel& data) {
    // General fields come from data, awards from both, cached pictures from the old record only.
    // If the record holds 3 and data holds 3 and 8, the old 3 stays and 8 is added. data must not
    // refer to Data() itself, because the exchange moves the old value out before it assigns.
    AwardsDataModel held = std::exchange(Data(), data);
    AppendMissing(held.ChallengeModels, data.ChallengeModels);
    AppendMissing(held.EventModels, data.EventModels);
    Data().ChallengeModels = std::move(held.ChallengeModels);
    Data().EventModels = std::move(held.EventModels);
    Data().CachedAwards = std::move(held.CachedAwards);
    Data().IsMigrateTo240 = true;
}

// The subtraction wraps, so an entry from the future has expired too.
bool AwardsDataManager::DropExpiredCachedAwards() {
    // With now at 1000, a stamp of 1010 gives 4294967286.
    const auto now = static_cast<uint32_t>(AwardTimeNow());
    // A copy is walked, because erasing from the map being iterated would invalidate the loop.
    const auto before = Data().CachedAwards;
    for (const auto& [id, cached] : before) {
        if (now - cached.AddToCacheTimestamp > Constants::CacheEntryExpirationSeconds) Data().CachedAwards.erase(id);
    }
    return Data().CachedAwards.size() != before.size();
}

// A missing file gives null without a report, while an empty, unreadable or malformed one is
// reported with the stage that failed.
std::shared_ptr<AwardsDataModel> AwardsDataManager::GetModuleSaveFile() {
    const char* name = Constants::ModuleSaveFileName;
    std::shared_ptr<AwardsDataModel> record;
    if (!PlainFileExists(PlainFile(name))) return nullptr;
    try {
        const storage::Bytes bytes = ReadWholeFile(PlainFile(name));
        std::string error;
        if (bytes.empty()) {
            Analytics::SendGameHandledException(name, GameHandledException::read_exception, "path", "file empty");
        } else if (!AwardsDataModelsSerializer().TryDeserialize(bytes, record, &error)) {
            Analytics::SendGameHandledException(name, GameHandledException::parse_error, "serializer", error);
        }
    } catch (const std::system_error& error) {
        Analytics::SendGameHandledException(name, GameHandledException::read_exception, "file", error.what());
    }
    return record;
}

std::shared_ptr<AwardsCatalogResponseModel> AwardsDataManager::GetSavedCatalogFile() {
    const char* name = Constants::SavedCatalogFileName;
    if (!PlainFileExists(PlainFile(name))) return nullptr;
    // Declared outside the try block: a failed read leaves it empty, and one report below serves
    // both cases.
    storage::Bytes bytes;
    try {
        bytes = ReadWholeFile(PlainFile(name));
    } catch (const std::system_error&) {  // it is reported like an empty file
    }
    if (bytes.empty()) Analytics::SendGameHandledException(name, GameHandledException::read_exception);
    std::shared_ptr<AwardsCatalogResponseModel> catalog;
    AwardsSystemSerializer().TryDeserialize(bytes, catalog);
    return catalog;
}

}  // namespace vellicor::awards
