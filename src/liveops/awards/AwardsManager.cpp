/*
 * Keeps the player's record of won awards and merges into it what gameplay, the profile service
 * and the cloud report. New awards enter through ClaimAwardInternal, whose null result means that
 * the record stayed as it was, so callers can tell a change from a repeat. A cup enters locked and
 * is won in SetChallengeAwardValuesInternal, while an event is accepted at once. The lists hold
 * shared pointers to the record's awards, so a change made through one changes the record. The
 * profile service is asked for its awards, and cloud data is accepted, only after the migration is
 * confirmed.
 */
#include "liveops/awards/AwardsManager.h"

#include "core/threading/RoutineManager.h"
#include "core/time/WrongClock.h"
#include "liveops/awards/AwardPictures.h"
#include "liveops/awards/AwardTexts.h"
#include "liveops/awards/backend/AwardsBackendController.h"
#include "liveops/awards/backend/AwardsMigrator.h"
#include "liveops/awards/backend/UserAwardsManager.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "liveops/awards/ui/AwardIcons.h"
#include "platform/app/IJexoAppController.h"
#include "presentation/sound/PlaybackController.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::awards {

// ---- The start ----

void AwardsManager::Init(const AwardsManagerSetup& setup, std::shared_ptr<AwardsManagerSettings> settings) {
    _setup = setup;
    _settings = std::move(settings);
    // The record is initialised before any part that receives it is built. Each part follows those
    // it is given: the tabs need the catalogue, and the texts need the tabs.
    _dataManager = std::make_shared<AwardsDataManager>(setup.DataProvider, *setup.LocalStorage);
    _dataManager->Initialize();
    _backend = std::make_shared<AwardsBackendController>(setup, *_settings, _dataManager);
    _catalog = std::make_shared<AwardsMetaManager>(_backend, _dataManager);
    _userAwards = std::make_shared<UserAwardsManager>(_backend, _catalog, _dataManager);
    _migrator = std::make_shared<AwardsMigrator>(_dataManager, _backend);
    _pictures = std::make_shared<AwardPictures>(setup.Network, _catalog, _dataManager);
    _icons = std::make_shared<AwardIcons>(_settings->IconSettings, _dataManager);
    _tabs = std::make_shared<AwardTabs>(_dataManager, _catalog, setup.CustomTabConfig, setup.LocalizationController);
    _texts = std::make_shared<AwardTexts>(setup.LocalizationController, _catalog, _tabs);

    // Subscribing before Initialize catches an update that is raised during that call.
    _catalog->OnUpdated.Add(this, &AwardsManager::CatalogUpdated);
    _catalog->Initialize();
    _pictures->CacheRequestedAwards();

    if (_migrator->ActualizeFor160(*_settings)) _dataManager->SaveLegacy();
    // The migration may complete inside ActualizeFor200 or later, and the listener covers both. If
    // it was complete already and no event came, it is confirmed below, where _dataActualized
    // prevents a second confirmation.
    _migrator->OnMigrationCompleted.Add(this, &AwardsManager::DataActualizedConfirmed);
    _migrator->ActualizeFor200();
    if (_migrator->MigrationCompleted() && !_dataActualized) DataActualizedConfirmed(false);

    // The flag is set before the event, so a listener that asks IsInitialized gets true.
    _isInitialized = true;
    OnInitialized();
}

// Migrated awards reach the profile service before its list is fetched.
void AwardsManager::DataActualizedConfirmed(bool isAnyAwardMigrated) {
    // Unsubscribing makes this a single confirmation, so the sync is started from here once.
    _migrator->OnMigrationCompleted.Remove(this, &AwardsManager::DataActualizedConfirmed);
    _dataActualized = true;
    OnDataActualized();
    AwardsCountChanged();
    if (!isAnyAwardMigrated) return StartSyncAwards();
    _userAwards->PostFlagged(_dataManager->Data().AllAwards(), WhileAlive(this, &AwardsManager::StartSyncAwards));
}

void AwardsManager::CatalogUpdated(bool success) {
    OnCatalogUpdated(success);
    if (success) _pictures->CacheRequestedAwards();
}

// A catalogue that is loaded or on its way is left alone; UpdateAwardsCatalogForced skips both
// checks.
void AwardsManager::UpdateAwardsCatalog() {
    if (!IsCatalogWasLoaded() && !_catalog->IsUpdating()) _catalog->UpdateAwardsCatalog();
}

ActiveOptions AwardsManager::GetOptions() const {
    return _dataManager->Data().Options;
}

void AwardsManager::SetOptions(ActiveOptions options) {
    // The exchange stores the new options and yields the old ones, so setting equal options writes
    // nothing to disk.
    if (std::exchange(_dataManager->Data().Options, options) != options) _dataManager->Save();
}

void AwardsManager::PlaySoundClick(Action onFinished) const {
    presentation::PlaybackController::PlaySound(_settings->ClickSoundId, 0, 1, std::move(onFinished));
}

void AwardsManager::RemoveAwards(const Action& onDone) {
    _dataManager->Clear();
    Call(onDone);
}

// The record is saved first, so that a listener that throws loses nothing.
void AwardsManager::SaveAndPublish() {
    _dataManager->Save();
    AwardsCountChanged();
}

// ---- Claims ----

template <class Model>
std::shared_ptr<Model> AwardsManager::Append(AwardList<Model>& list, const ClaimAwardModel& model, AwardState state) {
    // The pointer is copied out of the list, so it stays valid when the list grows.
    const auto award = list.emplace_back(std::make_shared<Model>());
    award->AwardId = model.AwardId;
    award->Type = model.Type;
    award->State = state;
    award->ReceivedTimestamp = model.ReceivedTime;
    MoveToNowIfWrong(award->ReceivedTimestamp);  // it may come from another device
    award->IsWatched = model.IsWatched;
    award->IsSyncRequired = model.IsSyncRequired;
    if constexpr (std::is_same_v<Model, AwardEventModel>) award->AdditionalParams = model.AdditionalParams;
    // The award leaves the cached ones before its thumbnail is requested, so the order of these
    // two calls matters.
    _pictures->RemoveAwardsFromCached(model.AwardId);
    _pictures->CacheSprite(model.AwardId, AwardResourceType::Thumbnail, true);
    return award;
}

// Adds the award or extends a held one, without saving or raising events; that is left to the
// caller. Id 0 and the type None are refused. A held cup is never changed here, whatever the claim
// brings.
AwardsManager::OwnedAward AwardsManager::ClaimAwardInternal(const ClaimAwardModel& model) {
    AwardsDataModel& data = _dataManager->Data();
    if (model.AwardId == 0 || model.Type == AwardType::None) return nullptr;
    if (model.Type == AwardType::Challenge) {
        if (FindAward(data.ChallengeModels, model.AwardId)) return nullptr;
        return Append(data.ChallengeModels, model, AwardState::Locked);
    }
    const auto held = FindAward(data.EventModels, model.AwardId);
    if (!held) return Append(data.EventModels, model, AwardState::Accepted);
    // Only the number of parameters is compared, not their content. With two held, a claim with
    // two changes nothing, while one with three replaces the whole set. The award keeps its time
    // and its watched mark.
    if (held->AdditionalParams.size() >= model.AdditionalParams.size()) return nullptr;
    held->AdditionalParams = model.AdditionalParams;
    held->IsSyncRequired |= model.IsSyncRequired;  // the first claim may still be unconfirmed
    return held;
}

void AwardsManager::ClaimAward(ClaimAwardModel model) {
    // The claim is taken by value because this mark is overwritten: an award claimed here starts
    // as new. ClaimAwards keeps the mark it is given.
    model.IsWatched = false;
    const OwnedAward award = ClaimAwardInternal(model);
    if (!award) return;
    CheckUnwatched(false);
    SaveAndPublish();
    _userAwards->OnUserClaimedAward(award);
}

// Repeats are dropped, and the rest is reported as one batch. Without saveAwardsData no
// AwardsCountChanged is raised, and the record is saved here only if the unwatched total changes.
bool AwardsManager::ClaimAwards(const std::vector<ClaimAwardModel>& models, bool saveAwardsData) {
    AwardList<AbstractAwardModel> claimed;
    for (const ClaimAwardModel& model : models) {
        if (OwnedAward award = ClaimAwardInternal(model)) claimed.push_back(std::move(award));
    }
    if (claimed.empty()) return false;
    _userAwards->OnUserClaimedAwards(claimed);
    if (saveAwardsData) SaveAndPublish();
    CheckUnwatched(false);
    return true;
}

// A held award without a time is a placeholder that has not been received yet.
bool AwardsManager::ClaimCustomAward(uint32_t awardId, const AwardParams& additionalParams) {
    OwnedAward award;
    if (const auto held = FindAward(_dataManager->Data().EventModels, awardId)) {
        // Any other time means that the award was received before, so a second claim returns false
        // and keeps the first time.
        if (held->ReceivedTimestamp != 0) return false;
        held->ReceivedTimestamp = AwardTimeNow();
        held->IsWatched = false;
        held->IsSyncRequired = true;
        // An empty set does not wipe the parameters that the placeholder already has.
        if (additionalParams.size() > 0) held->AdditionalParams = additionalParams;
        _dataManager->Save();
        award = held;
    } else {
        // The time is left to its default, which is now. Since the award is not held, null can
        // only mean that the id is 0.
        award = ClaimAwardInternal({awardId, AwardType::Event, true, additionalParams});
        if (!award) return false;
        SaveAndPublish();
    }
    CheckUnwatched(false);
    _userAwards->OnUserClaimedAward(award);
    return true;
}

// A cup that is won without any progress before was won elsewhere or long ago, so it gets no badge.
bool AwardsManager::SetChallengeAwardValuesInternal(AwardChallengeModel* award, int current, int required,
                                                    bool disableWatchedFlag) {
    if (!award) return false;
    // Equal values belong to a won cup or to one without progress, and the state tells which. A
    // won cup with equal values is final: a later report of 4 of 10 is ignored.
    const bool wereEqual = award->RequiredValue == award->CurrentValue;
    if (award->IsAccepted() && wereEqual) return false;
    // Every matched piece of a daily level reports these values, and only few of them change one.
    if (!wereEqual && award->RequiredValue == required && award->CurrentValue == current) return false;
    // A cup at 3 of 10 that gets 10 of 10 is accepted, stamped with the current time, flagged for
    // the service and left unwatched. One without progress that gets 1 of 1 is accepted too, but
    // as watched.
    if (current == required && !award->IsAccepted()) {
        award->State = AwardState::Accepted;
        award->ReceivedTimestamp = AwardTimeNow();
        award->IsSyncRequired = true;
        award->IsWatched = disableWatchedFlag || wereEqual;
    }
    award->RequiredValue = required;
    award->CurrentValue = current;
    return true;
}

void AwardsManager::SetChallengeAwardsValues(const std::vector<ChallengeAwardValueModel>& models) {
    AwardList<AbstractAwardModel> cups;
    bool isAnyChanged = false;
    for (const ChallengeAwardValueModel& model : models) {
        // An id without a claimed cup gives null, which the next call turns into "no change". A
        // cup that is found is passed on for posting even if its values stayed the same.
        const auto cup = FindAward(_dataManager->Data().ChallengeModels, model.AwardId);
        isAnyChanged |= SetChallengeAwardValuesInternal(cup.get(), model.CurrentValue, model.RequiredValue, false);
        if (cup) cups.push_back(cup);
    }
    if (isAnyChanged) SaveAndPublish();
    _userAwards->PostFlagged(std::move(cups));
}

// ---- The "new" badges ----

AwardList<AbstractAwardModel> AwardsManager::UnwatchedOn(AwardsTabType tab) const {
    // This list is a copy, so erasing from it removes nothing from the record. Locked cups are
    // dropped as well, since they are not won yet.
    AwardList<AbstractAwardModel> awards = _tabs->GetAwardsForTab(tab);
    std::erase_if(awards, [](const OwnedAward& award) { return !award->IsAccepted() || award->IsWatched; });
    return awards;
}

void AwardsManager::SetTabWatched(AwardsTabType tab) {
    // UnwatchedOn ignores the badge setting, so awards are marked even while badges are switched
    // off and every count is 0.
    const AwardList<AbstractAwardModel> unwatched = UnwatchedOn(tab);
    if (unwatched.empty()) return;
    for (const OwnedAward& award : unwatched) award->IsWatched = true;
    _dataManager->Save();
    CheckUnwatched(false);
}

int AwardsManager::GetUnwatchedCountByTab(AwardsTabType tab) const {
    return _settings->ShowNewAwardsBadges ? static_cast<int>(UnwatchedOn(tab).size()) : 0;
}

OrderedMap<AwardsTabType, int> AwardsManager::GetAllTabsWithCount() const {
    OrderedMap<AwardsTabType, int> counts;
    // Tabs with nothing new get an entry too, with the count 0.
    for (AwardsTabType tab : _tabs->GetAllTabs()) counts[tab] = GetUnwatchedCountByTab(tab);
    return counts;
}

int AwardsManager::GetTotalUnwatched() const {
    return GetUnwatchedCountByTab(AwardsTabType::Challenges) + GetUnwatchedCountByTab(AwardsTabType::Events) +
           GetUnwatchedCountByTab(AwardsTabType::Custom);
}

// Stores the current total and, if it differs, saves and tells the listeners. With disableNotify
// the new total is kept in memory only: after going from 2 to 3 that way, the next call finds 3
// equal to 3 and stays silent.
void AwardsManager::CheckUnwatched(bool disableNotify) {
    const int total = GetTotalUnwatched();
    if (std::exchange(_dataManager->Data().TotalUnwatched, total) == total || disableNotify) return;
    _dataManager->Save();
    UnwatchedCountChanged();
}

// ---- The profile service ----

void AwardsManager::StartSyncAwards() {
    RoutineManager::Instance()->StartCor(SyncAwards(this));
}

// It runs once in a run. After a failure, flagged awards wait for the next one.
Routine AwardsManager::SyncAwards(Ref<AwardsManager> self) {
    while (self && self->_setup.JexoAppController->Zolm().empty()) co_await WaitReal(1);
    if (!self) co_return;
    self->_backend->GetUserAwards(
        WhileAlive(self, &AwardsManager::OnUserAwardsReceived), [](const AwardsRequestFailedResult&) {},
        WhileAlive(self, &AwardsManager::SyncLocalAwardsToRemote));
}

// The service never repeats what came before the stored timestamp, so that is stored only once the awards are saved.
void AwardsManager::OnUserAwardsReceived(const UserAwardsResponseModel& reply) {
    // This snapshot is taken before the merge, so that the awards which the service has just sent
    // are not posted back to it.
    const AwardList<AbstractAwardModel> ownedBefore = _dataManager->Data().AllAwards();
    const bool isChanged = SyncRemoteAwardsToLocal(reply.Awards);
    // If saving fails, the old timestamp stays, and the next request brings the same awards again.
    if (!isChanged || _dataManager->Save()) _dataManager->SetUserAwardsRequestTimestamp(reply.Timestamp);
    if (isChanged) {
        AwardsCountChanged();
        _catalog->UpdateAwardsCatalog();
    }
    _userAwards->PostFlagged(ownedBefore);
}

// Adds what the device lacks, marked as watched so that it gets no badge. A type other than dc is
// stored as an event.
bool AwardsManager::SyncRemoteAwardsToLocal(const std::vector<UserAwardsResponseAwardModel>& remote) {
    bool isChanged = false;
    for (const UserAwardsResponseAwardModel& award : remote) {
        const bool isCup = award.Type == EnumName(AwardBackendType::dc);
        if (!_dataManager->GetLocalAwardById(award.Id)) {
            isChanged |= ClaimAwardInternal({.AwardId = award.Id,
                                             .Type = isCup ? AwardType::Challenge : AwardType::Event,
                                             .AdditionalParams = award.AdditionalParams,
                                             .ReceivedTime = award.ObtainedAt,
                                             .IsWatched = true}) != nullptr;
        }
        // This also runs for a cup that is held already: one at 4 of 30 here becomes won, with the
        // values 1 and 1. For a cup that was won before, it changes nothing.
        if (isCup) isChanged |= WinCup(award.Id);
    }
    return isChanged;
}

void AwardsManager::SyncLocalAwardsToRemote() {
    _userAwards->PostFlagged(_dataManager->Data().AllAwards());
}

// Other copies know no progress, only that the cup was won.
bool AwardsManager::WinCup(uint32_t awardId) {
    return SetChallengeAwardValuesInternal(FindAward(_dataManager->Data().ChallengeModels, awardId).get(), 1, 1, true);
}

// ---- The cloud ----

storage::Bytes AwardsManager::GetSyncData() const {
    // Before Init there is no record, and the result is empty. The copy holds only ids and times
    // of won awards, without parameters, progress or watched marks.
    if (!_dataManager) return {};
    AwardsSyncData copy;
    for (const auto& cup : _dataManager->Data().ChallengeModels) {
        if (cup->IsComplete()) copy.ChallengeAwardsDict[cup->AwardId] = cup->ReceivedTimestamp;
    }
    for (const auto& award : _dataManager->Data().EventModels) {
        if (award->IsAccepted()) copy.EventAwardsDict[award->AwardId] = award->ReceivedTimestamp;
    }
    storage::Bytes bytes;
    if (std::string error; !AwardsDataModelsSerializer().TrySerialize(copy, bytes, &error))
        Analytics::SendGameHandledException("GetSyncData", GameHandledException::serialize_error, "serializer", error);
    return bytes;
}

// Returns false if the copy was not read, and true even if it brought nothing new.
bool AwardsManager::SetSyncData(storage::ByteView data) {
    if (!_dataActualized || data.empty()) return false;
    std::shared_ptr<AwardsSyncData> copy;
    if (std::string error; !AwardsDataModelsSerializer().TryDeserialize(data, copy, &error)) {
        Analytics::SendGameHandledException("SetSyncData", GameHandledException::parse_error, "serializer", error);
        return false;
    }
    AwardList<AbstractAwardModel> merged;
    for (const auto& [id, time] : copy->ChallengeAwardsDict) {
        ClaimAwardInternal({id, AwardType::Challenge, true, {}, time, true});
        // The claim alone leaves a new cup locked, so it is won here. A held cup that is still
        // flagged joins the list too, even if this copy changed nothing about it.
        WinCup(id);
        const auto cup = FindAward(_dataManager->Data().ChallengeModels, id);
        if (cup && cup->IsSyncRequired) merged.push_back(cup);
    }
    for (const auto& [id, time] : copy->EventAwardsDict) {
        // The cloud brings no parameters, so an event that is held already gives null here and is
        // not reported again.
        if (OwnedAward award = ClaimAwardInternal({id, AwardType::Event, true, {}, time, true}))
            merged.push_back(award);
    }
    if (merged.empty()) return true;
    _userAwards->OnUserClaimedAwards(merged);
    SaveAndPublish();
    return true;
}

}  // namespace vellicor::awards
