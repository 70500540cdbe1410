/*
 * Builds the controller of the postcard event type and ties it to the game's services. The
 * controller gets its shipped settings, the common kit setup and a callback through which it can
 * hand over its sync part. That part is wrapped in a provider for the game's sync manager, so
 * postcard progress travels with the other synced data. Old progress is offered to the finished
 * controller last.
 */
#include "liveops/adapters/events/PostcardHost.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "liveops/adapters/events/KitHost.h"
#include "liveops/adapters/events/LiveOpsEventsCoreMigration.h"
#include "liveops/events/postcard/PostcardController.h"
#include "liveops/events/postcard/PostcardSync.h"
#include "savedata/sync/ISyncDataProvider.h"
#include "savedata/sync/SyncDataManager.h"

namespace vellicor::adapters {

namespace {

class PostcardSyncDataProvider : public savedata::ISyncDataProvider {
public:
    explicit PostcardSyncDataProvider(std::shared_ptr<postcard::PostcardSync> sync) : _sync(std::move(sync)) {}

    std::string DataKey() const override { return "postcard"; }
    int16_t DataVersion() const override { return postcard::PostcardSync::DataVersion; }
    storage::Bytes GetData() override { return _sync->GetData(); }
    // The unnamed flag is ignored: PostcardSync gets only the bytes and their version, and
    // whatever message it returns replaces the caller's.
    void SetData(storage::ByteView bytes, bool, int16_t dataVersion, std::string& mergeDataErrorMessage) override {
        mergeDataErrorMessage = _sync->SetData(bytes, dataVersion);
    }

private:
    std::shared_ptr<postcard::PostcardSync> _sync;
};

}  // namespace

std::shared_ptr<events::IEventTypeController> CreatePostcard(IContext& services) {
    using postcard::PostcardSettingsScriptable;
    const auto type = std::make_shared<postcard::PostcardController>(postcard::PostcardControllerInitializationData{
        .Settings = App().GetAssets().Get<PostcardSettingsScriptable>(PostcardSettingsScriptable::Shipped),
        .Setup = KitSetupOf(services),
        .AddSyncDataProvider = [manager = services.GetInstance<savedata::SyncDataManager>()](auto sync) {
            // The provider shares ownership of the sync part, so the part lives at least as long
            // as the provider does.
            manager->AddSyncDataProvider(std::make_shared<PostcardSyncDataProvider>(std::move(sync)));
        }});
    const LiveOpsEventsCoreMigration migration(services.GetInstance<savedata::MigrationFlagsWrapper>(),
                                               services.GetInstance<engagement::LiveOpsController>());
    // Binds the shared pointer itself, so the controller can't go away while the callback is held.
    migration.TryToSetMigrationData(std::bind_front(&postcard::PostcardController::SetMigrationData, type));
    return type;
}

}  // namespace vellicor::adapters
