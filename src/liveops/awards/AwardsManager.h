#pragma once

#include "engine/Event.h"
#include "engine/Routine.h"
#include "liveops/awards/AwardTabs.h"
#include "liveops/awards/AwardTime.h"
#include "liveops/awards/AwardsManagerSetup.h"

namespace vellicor::awards {

class AwardIcons;
class AwardPictures;
class AwardTexts;
class AwardsMigrator;
class UserAwardsManager;

struct ClaimAwardModel {
    uint32_t AwardId = 0;
    AwardType Type = AwardType::Event;
    bool IsSyncRequired = false;  // false for a cup that is not won yet: the profile service keeps no progress
    AwardParams AdditionalParams = {};
    uint64_t ReceivedTime = AwardTimeNow();
    bool IsWatched = false;
};

struct ChallengeAwardValueModel {
    uint32_t AwardId = 0;
    int CurrentValue = 0;
    int RequiredValue = 0;
};

// The shelf of all that the player has won. The daily challenge, the live events and the tournaments claim through it:
//
//     awards.ClaimAward({.AwardId = id, .Type = AwardType::Event, .IsSyncRequired = true});
//     awards.Pictures().ProvideSprite(id, AwardResourceType::Thumbnail, onPicture, onFailed);
//
// An award is saved on the device first, and then reaches the profile service and the cloud. Claiming is idempotent and
// nothing removes an award, so the three copies merge in any order. Nothing but the events works before Init.
class AwardsManager : public Object {
public:
    void Init(const AwardsManagerSetup& setup, std::shared_ptr<AwardsManagerSettings> settings);
    bool IsInitialized() const { return _isInitialized; }
    bool DataActualized() const { return _dataActualized; }  // old awards are migrated, so copies may be merged

    // ---- Claims ----

    // An award that is owned already changes only if the claim brings more parameters. This form ignores IsWatched.
    void ClaimAward(ClaimAwardModel model);
    bool ClaimAwards(const std::vector<ClaimAwardModel>& models, bool saveAwardsData);  // true if any was new
    bool ClaimCustomAward(uint32_t awardId, const AwardParams& additionalParams);
    // A claimed cup is won when its two values meet.
    void SetChallengeAwardValues(const ChallengeAwardValueModel& model) { SetChallengeAwardsValues({model}); }
    void SetChallengeAwardsValues(const std::vector<ChallengeAwardValueModel>& models);

    // ---- The "new" badges ----

    void SetTabWatched(AwardsTabType tab);
    int GetUnwatchedCountByTab(AwardsTabType tab) const;
    OrderedMap<AwardsTabType, int> GetAllTabsWithCount() const;
    int GetTotalUnwatched() const;
    void CheckUnwatched(bool disableNotify);

    // ---- The catalogue ----

    void UpdateAwardsCatalog();  // only if there is none yet
    void UpdateAwardsCatalogForced() { _catalog->UpdateAwardsCatalog(); }
    bool IsCatalogHasAwards() const { return _catalog->HasAwards(); }
    bool IsCatalogWasLoaded() const { return !_catalog->ProvideCdns().empty(); }

    // ---- The cloud ----

    storage::Bytes GetSyncData() const;
    bool SetSyncData(storage::ByteView data);  // refuses until the data is actualised

    // ---- The parts, and what the screens need ----

    AwardPictures& Pictures() const { return *_pictures; }
    AwardIcons& Icons() const { return *_icons; }
    const AwardTabs& Tabs() const { return *_tabs; }
    const AwardTexts& Texts() const { return *_texts; }
    AwardsMetaManager& Catalog() const { return *_catalog; }
    AwardsDataManager& DataManager() const { return *_dataManager; }
    AwardsMigrator& Migrator() const { return *_migrator; }
    const AwardsManagerSettings& Settings() const { return *_settings; }
    IAwardsAdapterChallenges& AdapterChallenges() const { return *_setup.AdapterChallenges; }

    ActiveOptions GetOptions() const;
    void SetOptions(ActiveOptions options);
    void PlaySoundClick(Action onFinished = {}) const;
    void ShowChallengesAwardsRetry() { OnShowChallengesAwardsRetry(); }
    void RemoveAwards(const Action& onDone = {});  // deletes what AwardsDataManager::Clear deletes

    // These two are raised once, in either order, so a listener also checks the flags.
    Event<> OnInitialized;
    Event<> OnDataActualized;
    Event<bool> OnCatalogUpdated;  // true if the catalogue is current
    Event<> AwardsCountChanged;
    Event<> UnwatchedCountChanged;
    Event<> OnShowChallengesAwardsRetry;  // the screen asks the daily challenge to fetch its months again

private:
    using OwnedAward = std::shared_ptr<AbstractAwardModel>;

    void CatalogUpdated(bool success);
    void DataActualizedConfirmed(bool isAnyAwardMigrated);
    void SaveAndPublish();

    OwnedAward ClaimAwardInternal(const ClaimAwardModel& model);  // returns the award if the record has changed
    template <class Model>
    std::shared_ptr<Model> Append(AwardList<Model>& list, const ClaimAwardModel& model, AwardState state);
    static bool SetChallengeAwardValuesInternal(AwardChallengeModel* award, int current, int required,
                                                bool disableWatchedFlag);
    AwardList<AbstractAwardModel> UnwatchedOn(AwardsTabType tab) const;

    void StartSyncAwards();
    static Routine SyncAwards(Ref<AwardsManager> self);
    void OnUserAwardsReceived(const UserAwardsResponseModel& reply);
    bool SyncRemoteAwardsToLocal(const std::vector<UserAwardsResponseAwardModel>& remote);
    void SyncLocalAwardsToRemote();
    bool WinCup(uint32_t awardId);

    AwardsManagerSetup _setup;
    std::shared_ptr<AwardsManagerSettings> _settings;
    std::shared_ptr<AwardsDataManager> _dataManager;
    std::shared_ptr<AwardsBackendController> _backend;
    std::shared_ptr<AwardsMetaManager> _catalog;
    std::shared_ptr<UserAwardsManager> _userAwards;
    std::shared_ptr<AwardsMigrator> _migrator;
    std::shared_ptr<AwardPictures> _pictures;
    std::shared_ptr<AwardIcons> _icons;
    std::shared_ptr<AwardTabs> _tabs;
    std::shared_ptr<AwardTexts> _texts;
    bool _isInitialized = false;
    bool _dataActualized = false;
};

}  // namespace vellicor::awards
