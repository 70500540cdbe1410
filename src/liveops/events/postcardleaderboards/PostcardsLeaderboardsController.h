#pragma once

#include "liveops/events/kit/TimedController.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsEvent.h"
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsMaintenanceController.h"
#include "liveops/events/postcardleaderboards/backend/SubBackendController.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::events {
class ILevelPreviewController;
class IPostcardLeaderboardAnimationController;
}  // namespace vellicor::events

namespace vellicor::postcardleaderboards {

struct PostcardsLeaderboardsControllerInitializationData {
    std::shared_ptr<PostcardsLeaderboardsSettingsScriptable> Settings;
    events::KitSetup Setup;  // its click sound is taken from the settings
    Ref<net::ENetwork> Network;
    Ref<platform::IJexoAppController> AppController;
    // These two may be null.
    std::shared_ptr<events::IPostcardLeaderboardAnimationController> PostcardLeaderboardAnimation;
    std::shared_ptr<events::ILevelPreviewController> LevelPreviewController;

    void Validate() const;  // throws std::invalid_argument
};

// The postcard event as a race. Each postcard has a leaderboard on a server, and the place in which the player finishes
// it puts a medal on its award. The event plays on without the server; results wait until it is back.
class PostcardsLeaderboardsController : public events::TimedControllerOf<PostcardsLeaderboardsEvent> {
public:
    explicit PostcardsLeaderboardsController(PostcardsLeaderboardsControllerInitializationData data);

    // Returns the controller of this run, or null. Components that templates create find their event through it.
    static PostcardsLeaderboardsController* Instance();

    const PostcardsLeaderboardsControllerInitializationData& InitializationData() const { return _data; }
    const PostcardsLeaderboardsSettingsScriptable& Settings() const { return *_data.Settings; }
    SubBackendController& BackendController() const { return *_backend; }
    PostcardsLeaderboardsMaintenanceController& MaintenanceController() const { return *_maintenance; }
    PostcardsLeaderboardsCommonData& CommonData() const;  // there is none unless the type is switched on

    events::NextLevels GetNextLevels(uint32_t eventId, uint32_t limit) const;

    void OnSessionStateChanged(platform::JexoSessionState state) override;

private:
    using OwnLedger = events::EventLedgerOf<PostcardsLeaderboardsCommonData, PostcardsLeaderboardsFinishData>;

    void Start() override;
    std::unique_ptr<events::EventLedger> OpenLedger() override;
    void MarkRecordsMigrated();
    std::shared_ptr<events::TimedEvent> CreateEvent(const events::MasterConfigEvent& config,
                                                    std::shared_ptr<events::EventMeta> meta) override;

    const PostcardsLeaderboardsControllerInitializationData _data;
    const std::shared_ptr<PostcardsLeaderboardsMaintenanceController> _maintenance;
    const std::shared_ptr<SubBackendController> _backend;
};

}  // namespace vellicor::postcardleaderboards
