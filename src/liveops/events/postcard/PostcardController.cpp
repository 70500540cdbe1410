#include "liveops/events/postcard/PostcardController.h"

#include "liveops/ModuleContext.h"
#include "liveops/events/postcard/LegacyPostcardMapPackageMigration.h"
#include "liveops/events/postcard/PostcardSync.h"
#include "liveops/events/postcard/ui/PostcardUi.h"
#include "liveops/events/postcard/ui/PostcardWinScreenWidgets.h"

namespace vellicor::postcard {

namespace {

using PostcardContext = liveops::ModuleContext<PostcardController>;

events::KitSetup PostcardSetupOf(const PostcardControllerInitializationData& data) {
    data.Validate();
    events::KitSetup setup = data.Setup;
    setup.ClickSoundId = data.Settings->ClickSoundId;
    return setup;
}

}  // namespace

void PostcardControllerInitializationData::Validate() const {
    if (!Settings) throw std::invalid_argument("PostcardSettingsScriptable is null");
    if (const std::string faults = Settings->Faults(); !faults.empty()) throw std::invalid_argument(faults);
    if (!Setup.ConfigController) throw std::invalid_argument("IConfigController is null");
}

PostcardController::PostcardController(PostcardControllerInitializationData data)
    : TimedControllerOf(PostcardType(), PostcardSetupOf(data)), _data(std::move(data)) {
    PostcardContext::Unbind<PostcardController>();
    PostcardContext::Bind<PostcardController>(this);
    SetScreens(std::make_shared<PostcardUi>(*this));
}

PostcardController* PostcardController::Instance() {
    return PostcardContext::GetInstance<PostcardController>().Get();
}

void PostcardController::Start() {
    AddFeature<events::IEventTypeFeatureWinScreenWidgets>(
        std::make_shared<PostcardFeatureWinScreenWidgets>(dynamic_cast<events::EventTypeUi&>(Screens())));
    if (_migrationData) DoMigration();
    if (_data.AddSyncDataProvider) _data.AddSyncDataProvider(std::make_shared<PostcardSync>(*this));
}

events::NextLevels PostcardController::GetNextLevels(uint32_t eventId, uint32_t limit) const {
    const std::shared_ptr<PostcardEvent> event = GetEvent(eventId);
    return event ? event->GetNextLevels(limit) : events::NextLevels{};
}

void PostcardController::SetMigrationData(engagement::PostcardMigrationData data, Action onDataApplySuccessfully) {
    _migrationData = std::move(data);
    _onMigrateDataApplySuccessfully = std::move(onDataApplySuccessfully);
}

void PostcardController::DoMigration() {
    bool& isComplete = static_cast<PostcardLedger&>(Ledger()).Common().MigrationComplete;
    if (isComplete && !_resetMigration) return;
    if (std::exchange(isComplete, false)) Ledger().SaveCommon();
    LegacyPostcardMapPackageMigration::DoMigration(*this, *std::exchange(_migrationData, {}), [&] {
        isComplete = true;
        Ledger().SaveCommon();
        Call(_onMigrateDataApplySuccessfully);
    });
}

std::unique_ptr<events::EventLedger> PostcardController::OpenLedger() {
    return std::make_unique<PostcardLedger>(*this, Info().Id);
}

std::shared_ptr<events::TimedEvent> PostcardController::CreateEvent(const events::MasterConfigEvent& config,
                                                                    std::shared_ptr<events::EventMeta> meta) {
    return std::make_shared<PostcardEvent>(*this, config, std::move(meta));
}

}  // namespace vellicor::postcard
