#pragma once

#include "engagement/progress/LiveOpsController.h"
#include "liveops/events/kit/TimedController.h"
#include "liveops/events/postcard/PostcardEvent.h"

namespace vellicor::events {
class ILevelPreviewController;
}

namespace vellicor::postcard {

class PostcardSync;

struct PostcardControllerInitializationData {
    std::shared_ptr<PostcardSettingsScriptable> Settings;
    events::KitSetup Setup;  // its click sound is taken from the settings
    std::shared_ptr<events::ILevelPreviewController> LevelPreviewController;  // may be null
    // Is called once, if the type is switched on. Without it, nothing goes to the cloud.
    std::function<void(std::shared_ptr<PostcardSync>)> AddSyncDataProvider;
    bool IsSyncLevelsInProgress = true;  // otherwise only complete levels are taken from the cloud
    bool IsAvatars = false;              // the game has avatars to show

    void Validate() const;  // throws std::invalid_argument
};

// The postcard event type: the player uncovers postcards cell by cell, and each finished one is an award. A cell is
// either a picture to solve, or is bought with the keys that pictures of the main game earn.
class PostcardController : public events::TimedControllerOf<PostcardEvent> {
public:
    explicit PostcardController(PostcardControllerInitializationData data);

    // Returns the controller of this run, or null. Components that templates create find their event through it.
    static PostcardController* Instance();

    const PostcardControllerInitializationData& InitializationData() const { return _data; }
    const PostcardSettingsScriptable& Settings() const { return *_data.Settings; }
    bool IsAvatars() const { return _data.IsAvatars; }

    events::NextLevels GetNextLevels(uint32_t eventId, uint32_t limit) const;

    // The progress of the older live events. Both must be called before the type is initialised.
    void SetMigrationData(engagement::PostcardMigrationData data, Action onDataApplySuccessfully);
    void ResetMigrationState() { _resetMigration = true; }

private:
    using PostcardLedger = events::EventLedgerOf<PostcardCommonData, PostcardFinishData>;

    void Start() override;
    void DoMigration();
    std::unique_ptr<events::EventLedger> OpenLedger() override;
    std::shared_ptr<events::TimedEvent> CreateEvent(const events::MasterConfigEvent& config,
                                                    std::shared_ptr<events::EventMeta> meta) override;

    const PostcardControllerInitializationData _data;
    std::optional<engagement::PostcardMigrationData> _migrationData;
    Action _onMigrateDataApplySuccessfully;
    bool _resetMigration = false;
};

}  // namespace vellicor::postcard
