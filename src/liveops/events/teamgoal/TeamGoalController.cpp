/*
 * Connects the team goal to the event kit. The constructor completes the kit's setup from the
 * settings, publishes the controller for Instance() and installs the screens. After that the work
 * is done through overrides, which add the win screen widgets, open the ledger, create the events
 * and delete the clips of cleared ones.
 */
#include "liveops/events/teamgoal/TeamGoalController.h"

#include "liveops/ModuleContext.h"
#include "liveops/events/teamgoal/TeamGoalVideoFiles.h"
#include "liveops/events/teamgoal/records/TeamGoalRecords.h"
#include "liveops/events/teamgoal/ui/TeamGoalFeatureWinScreenWidgets.h"
#include "liveops/events/teamgoal/ui/TeamGoalUi.h"

namespace vellicor::teamgoal {

using TeamGoalContext = liveops::ModuleContext<TeamGoalController>;

// The base is initialised before _data, so data.Settings and data.Setup are still intact when
// Complete uses them; the move comes after.
TeamGoalController::TeamGoalController(TeamGoalControllerInitializationData data)
    : TimedControllerOf(TeamGoalType(), data.Settings->Complete(data.Setup)), _data(std::move(data)) {
    // Any earlier binding is removed first, so that Instance() returns this controller.
    TeamGoalContext::Unbind<TeamGoalController>();
    TeamGoalContext::Bind<TeamGoalController>(this);
    SetScreens(std::make_shared<TeamGoalUi>(*this));
}

TeamGoalController* TeamGoalController::Instance() {
    return TeamGoalContext::GetInstance<TeamGoalController>().Get();
}

// The cast works on a reference, so screens of another kind would throw std::bad_cast instead of
// giving null. The constructor installs TeamGoalUi, which has to remain an EventTypeUi.
events::EventTypeUi& TeamGoalController::Ui() const {
    return dynamic_cast<events::EventTypeUi&>(Screens());
}

void TeamGoalController::Start() {
    AddFeature<events::IEventTypeFeatureWinScreenWidgets>(std::make_shared<TeamGoalFeatureWinScreenWidgets>(Ui()));
}

std::unique_ptr<events::EventLedger> TeamGoalController::OpenLedger() {
    return std::make_unique<events::EventLedgerOf<TeamGoalCommonData, TeamGoalFinishDataModel>>(*this, Info().Id);
}

std::shared_ptr<events::TimedEvent> TeamGoalController::CreateEvent(const events::MasterConfigEvent& config,
                                                                    std::shared_ptr<events::EventMeta> meta) {
    return std::make_shared<TeamGoalEvent>(*this, config, std::move(meta));
}

// The clips are found by event id alone, so they can be removed when only the event's metadata is
// at hand.
void TeamGoalController::OnCleared(const events::EventMeta& meta) {
    TeamGoalVideoFiles::RemoveFilesSilent(meta.EventId);
}

}  // namespace vellicor::teamgoal
