#pragma once

#include "liveops/events/core/IEventTypeController.h"
#include "liveops/events/kit/IEventScreens.h"
#include "liveops/events/kit/KitEvent.h"
#include "liveops/events/kit/RewardedFlow.h"

namespace vellicor::platform {
class IConfigController;
class IJexoAppInfo;
}  // namespace vellicor::platform
namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::events {

class EventBannersProvider;
class EventLevelsProvider;

enum class PromoPopupShowMode : uint8_t { Disabled, FirstEventOnly, EveryEvent };

// What the game hands to an event type.
struct KitSetup {
    Ref<platform::IConfigController> ConfigController;
    Ref<engagement::RewardedManager> RewardedManager;  // without one, the type offers no videos
    Ref<storage::LocalStorage> LocalStorage;
    Ref<platform::IJexoAppInfo> AppController;
    std::vector<int> CountedGameModes, ScoreGameModes;
    bool IsEnabledByDefault = true;
    events::PromoPopupShowMode PromoPopupShowMode = events::PromoPopupShowMode::Disabled;
    std::string ClickSoundId;
    std::optional<uint32_t> ClickSoundPart;  // is set if each event brings its own click, in this part of its sounds
};

// Plugs one type of event into the framework: its switch, its providers and its features, all as its EventTypeInfo
// says. It keeps no events itself; TimedController adds that.
class KitController : public EventTypeControllerBase {
public:
    // The description must outlive the controller.
    KitController(const EventTypeInfo& info, KitSetup setup);
    ~KitController() override;

    const EventTypeInfo& Info() const { return _info; }
    const KitSetup& Setup() const { return _setup; }
    const EventInitializationData& Core() const { return CoreInitializationData(); }

    // A type sets its screens while it is constructed.
    void SetScreens(std::shared_ptr<IEventScreens> screens) { _screens = std::move(screens); }
    IEventScreens& Screens() const { return *_screens; }
    EventBannersProvider& Banners() const { return *_banners; }
    EventLevelsProvider& Levels() const { return *_levels; }
    RewardedFlow& Rewarded() { return _rewarded; }
    void SetNoAds(bool isNoAds) { _rewarded.SetNoAds(isNoAds); }

    // Returns a copy of the list, in the order of creation.
    virtual std::vector<std::shared_ptr<KitEvent>> KitEvents() const = 0;
    std::shared_ptr<KitEvent> FindKitEvent(uint32_t eventId) const;

    // Tells the path of a record whose file was deleted, for those that still have it open.
    Event<const std::string&> RecordDeleted;
    // For testers. It deletes all records of the type, which saves nothing for the rest of the run.
    void EraseRecords();
    bool IsErased() const { return _isErased; }

    virtual uint8_t SelectSegment() const;
    uint32_t GetFinishedEventsCount(EventFinishFilter filter) const;
    // Hands a level whose mode counts to each event that accepts it.
    virtual void OnMainLevel(const MainLevel& level);
    // The game has reported the start or the win of a level whose event is gone.
    virtual void OnLevelWithoutEvent(const std::string& report, uint32_t eventId) {}

    std::string EventTypeName() const final { return _info.Name; }
    uint32_t EventTypeId() const final { return _info.Id; }
    std::string Version() const final { return _info.Version; }
    std::string ModuleDirectory() const final { return _info.ModuleDirectory; }
    IEventTypeProviderUi& ProviderUi() final { return *_screens; }
    IEventTypeProviderLevels& ProviderLevels() final;
    IEventTypeProviderBanner* ProviderBanner() final;
    IEventTypeProviderUiBanner* UiBannerProvider() final;
    std::vector<uint32_t> GetCachedEvents() override;
    void OnSessionStateChanged(platform::JexoSessionState state) override;

protected:
    bool CheckIsEnabled() override;
    // Stamps the stored version, and returns whether the type needs a fresh configuration. The caller saves the record.
    bool StampVersion(std::string& stored, bool isFresh) const;

    // These are called in this order when the type is switched on.
    virtual bool OpenRecords() = 0;  // returns whether the type needs a fresh configuration
    virtual void Start() {}          // the features of the kit are there; a type adds its own
    virtual void ClearOldEvents() {}

    virtual uint32_t CountFinishedEvents(bool onlyWon) const { return 0; }

private:
    void OnInitialize(bool& needClearConfig) final;

    const EventTypeInfo& _info;
    const KitSetup _setup;
    std::shared_ptr<IEventScreens> _screens = std::make_shared<IEventScreens>();
    std::shared_ptr<EventBannersProvider> _banners;
    std::shared_ptr<EventLevelsProvider> _levels;
    RewardedFlow _rewarded;
    bool _isErased = false;
};

}  // namespace vellicor::events
