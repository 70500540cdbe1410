/*
 * Runs one event type for the framework: its switch, start-up, level results, session changes and
 * the erasing of its records. OnInitialize fixes the start-up order, and the derived type fills in
 * the steps. Work on events goes through KitEvents, which the derived type supplies, while
 * EventTypeInfo decides what is listed and counted.
 */
#include "liveops/events/kit/KitController.h"

#include <filesystem>

#include "engine/Log.h"
#include "storage/local/LocalStorage.h"
#include "liveops/events/core/HostServices.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/kit/EventFeatures.h"
#include "liveops/events/kit/EventLevelsProvider.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"

namespace vellicor::events {

// _rewarded has to read _setup, because the parameter has been moved from by then; this relies on
// _setup being declared before _rewarded.
KitController::KitController(const EventTypeInfo& info, KitSetup setup)
    : _info(info),
      _setup(std::move(setup)),
      _banners(std::make_shared<EventBannersProvider>(*this)),
      _levels(std::make_shared<EventLevelsProvider>(*this)),
      _rewarded(_setup.RewardedManager) {}

KitController::~KitController() = default;

IEventTypeProviderLevels& KitController::ProviderLevels() {
    return *_levels;
}

IEventTypeProviderBanner* KitController::ProviderBanner() {
    return _banners.get();
}

IEventTypeProviderUiBanner* KitController::UiBannerProvider() {
    return _banners.get();
}

bool KitController::CheckIsEnabled() {
    // Only the value 1 switches the type on; a 0 or a 2 leaves it off.
    return _setup.ConfigController->GetConfigValue(_info.EnableKey, _setup.IsEnabledByDefault ? 1 : 0) == 1;
}

void KitController::OnInitialize(bool& needClearConfig) {
    // The records open first, so that Start finds them, the kit's features and the initialized
    // screens in place. Old events are cleared last, once the type has started.
    needClearConfig = OpenRecords();
    const auto levels = std::make_shared<AnyLevelFeature>(*this);
    AddFeature<IEventTypeFeatureAnyLevels>(levels);
    AddFeature<IEventTypeFeatureScorePoints>(levels);
    AddFeature<IEventTypeFeatureNotifications>(std::make_shared<ReminderFeature>(*this));
    AddFeature<IEventTypeFeatureDeeplink>(std::make_shared<DeeplinkFeature>(*this));
    _screens->Initialize();
    Start();
    ClearOldEvents();
}

bool KitController::StampVersion(std::string& stored, bool isFresh) const {
    // std::exchange stores the new version and returns the old one for the comparison. A second
    // call would compare the version with itself, so the caller must keep the first answer.
    return _info.Compatibility.NeedsFreshConfig(std::exchange(stored, _info.Version), _info.Version, isFresh);
}

std::shared_ptr<KitEvent> KitController::FindKitEvent(uint32_t eventId) const {
    for (const auto& event : KitEvents()) {
        if (event->EventId() == eventId) return event;
    }
    return nullptr;
}

uint8_t KitController::SelectSegment() const {
    return static_cast<uint8_t>(Core().Client->GetSegmentationParameter(_info.Id));
}

std::vector<uint32_t> KitController::GetCachedEvents() {
    std::vector<uint32_t> ids;
    for (const auto& event : KitEvents()) {
        if (_info.Cached == CachedIds::Started && !event->HasStarted()) continue;
        if (_info.Cached == CachedIds::Active && !event->IsActive()) continue;
        ids.push_back(event->EventId());
    }
    return ids;
}

uint32_t KitController::GetFinishedEventsCount(EventFinishFilter filter) const {
    const bool onlyWon = filter == EventFinishFilter::Win;
    // AllOnly answers 0 to the Win filter instead of giving the count of all finished events.
    if (_info.Counts == FinishedCount::None || (_info.Counts == FinishedCount::AllOnly && onlyWon)) return 0;
    return CountFinishedEvents(onlyWon);
}

void KitController::OnMainLevel(const MainLevel& level) {
    // The list is a copy, so handling a level may add or remove events without upsetting the loop.
    for (const auto& event : KitEvents()) {
        if (event->IsTerminated() || !event->AcceptsLevel(level)) continue;
        Contain([&] { event->OnLevel(level); });  // the level counts for the other events, too
    }
}

void KitController::OnSessionStateChanged(platform::JexoSessionState state) {
    if (state != platform::JexoSessionState::started) return;
    for (const auto& event : KitEvents()) event->BannerAnalytics().ResetSessionFlag();
}

void KitController::EraseRecords() {
    _isErased = true;
    // Flushed before the removal, since a write that finished later could bring a file back.
    if (_setup.LocalStorage) _setup.LocalStorage->IO().Flush();
    std::error_code error;
    std::filesystem::remove_all(PathFilesUtils::Syncable(ModuleDirectory()).GetRootDirectory(), error);
    if (error) LogWarning("The records of " + EventTypeName() + " can't be erased: " + error.message());
}

}  // namespace vellicor::events
