/*
 * Sets up the leaderboard event type and owns what its events share: the settings, the server
 * connection, the maintenance controller and the stored records. The constructor validates its
 * data, builds the collaborators and binds itself as the current instance; Start() then adds the
 * win screen widgets and initializes the backend. Events are made by CreateEvent() and reach the
 * shared parts through this controller. When a session starts, the events ask the server again for
 * what may have gone stale.
 */
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"

#include "liveops/ModuleContext.h"
#include "liveops/events/core/delivery/PathFilesUtils.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsUi.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsWinScreenWidgets.h"
#include "net/http/ENetwork.h"
#include "platform/config/IConfigController.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::postcardleaderboards {

namespace {

using LeaderboardsContext = liveops::ModuleContext<PostcardsLeaderboardsController>;

// Runs as an argument of the base constructor, so bad data throws before a part of the controller
// exists. Validation has to come first, since the next lines read through Settings. The caller's
// data is not changed; the click sound goes into a copy.
events::KitSetup LeaderboardsSetupOf(const PostcardsLeaderboardsControllerInitializationData& data) {
    data.Validate();
    events::KitSetup setup = data.Setup;
    setup.ClickSoundId = data.Settings->ClickSoundId;
    return setup;
}

}  // namespace

void PostcardsLeaderboardsControllerInitializationData::Validate() const {
    if (!Settings) throw std::invalid_argument("PostcardSettingsScriptable is null");
    if (!Network) throw std::invalid_argument("ENetwork is null");
    // Faults() is called through Settings, so the null check above must stay ahead of it.
    if (const std::string faults = Settings->Faults(); !faults.empty()) throw std::invalid_argument(faults);
    if (!Setup.ConfigController) throw std::invalid_argument("IConfigController is null");
    if (!Setup.LocalStorage) throw std::invalid_argument("LocalStorage is null");
    if (!AppController) throw std::invalid_argument("JexoAppController is null");
}

PostcardsLeaderboardsController::PostcardsLeaderboardsController(PostcardsLeaderboardsControllerInitializationData data)
    : TimedControllerOf(PostcardsLeaderboardsType(), LeaderboardsSetupOf(data)),
      _data(std::move(data)),
      _maintenance(std::make_shared<PostcardsLeaderboardsMaintenanceController>(*this)),
      _backend(std::make_shared<SubBackendController>(*this)) {
    // The instance bound before, if there is one, gives way first, so Instance() returns the
    // controller that was built last.
    LeaderboardsContext::Unbind<PostcardsLeaderboardsController>();
    LeaderboardsContext::Bind<PostcardsLeaderboardsController>(this);
    SetScreens(std::make_shared<PostcardsLeaderboardsUi>(*this));
}

void PostcardsLeaderboardsController::Start() {
    // The widgets need the screens as an EventTypeUi. The constructor has set them by now; a
    // screens class of another kind would make this cast throw std::bad_cast.
    AddFeature<events::IEventTypeFeatureWinScreenWidgets>(
        std::make_shared<PostcardsLeaderboardsFeatureWinScreenWidgets>(dynamic_cast<events::EventTypeUi&>(Screens())));
    _backend->Initialize();
}

PostcardsLeaderboardsController* PostcardsLeaderboardsController::Instance() {
    return LeaderboardsContext::GetInstance<PostcardsLeaderboardsController>().Get();
}

PostcardsLeaderboardsCommonData& PostcardsLeaderboardsController::CommonData() const {
    // The unchecked cast holds because OpenLedger() creates an OwnLedger. Changing the ledger type
    // there means changing it here.
    return static_cast<OwnLedger&>(Ledger()).Common();
}

// An unknown event id gives an empty result, not an error.
events::NextLevels PostcardsLeaderboardsController::GetNextLevels(uint32_t eventId, uint32_t limit) const {
    const auto event = GetEvent(eventId);
    return event ? event->GetNextLevels(limit) : events::NextLevels{};
}

void PostcardsLeaderboardsController::OnSessionStateChanged(platform::JexoSessionState state) {
    TimedController::OnSessionStateChanged(state);
    if (state != platform::JexoSessionState::started) return;
    for (const auto& event : Events()) {
        // The time may never have arrived, or the device may have slept through the wait for the event's date.
        if (!event->HasFlag(events::EventFlag::ConditionsPassed)) _backend->ServerTime().DoTimeStampRequest();
        // Asked for every event, even one whose conditions haven't passed.
        event->BackendController().DoCurrentStageRequest();
    }
}

std::unique_ptr<events::EventLedger> PostcardsLeaderboardsController::OpenLedger() {
    // The ledger must be opened before the marker is considered, because opening it is what takes
    // over the old files.
    auto ledger = std::make_unique<OwnLedger>(*this, Info().Id);
    MarkRecordsMigrated();
    return ledger;
}

// Opening the records has taken over the plain files of an older version. The marker is written only once none is left.
void PostcardsLeaderboardsController::MarkRecordsMigrated() {
    constexpr const char* Marker = "local_storage_migrated";
    const events::PathFilesUtils files = events::PathFilesUtils::Syncable(Info().ModuleDirectory);
    // Stops if the marker is there already, or if an old file still is. In the second case the
    // next opening of the ledger checks again.
    if (files.IsFileExists(Marker) || files.IsFileExists(events::RecordPlace::Common(Info().Id).Path) ||
        files.IsFileExists(events::RecordPlace::Finish(Info().Id).Path)) {
        return;
    }
    // The marker has no content; its existence is the message. A failed write is reported and not
    // thrown, so the ledger still opens.
    if (std::string error; !files.TrySaveFile(Marker, {}, &error)) {
        Info().ReportFailure(Marker, events::ExceptionReason::write_exception, "", error);
    }
}

std::shared_ptr<events::TimedEvent> PostcardsLeaderboardsController::CreateEvent(
    const events::MasterConfigEvent& config, std::shared_ptr<events::EventMeta> meta) {
    return std::make_shared<PostcardsLeaderboardsEvent>(*this, config, std::move(meta));
}

}  // namespace vellicor::postcardleaderboards
