#pragma once

#include "liveops/events/kit/TimedController.h"
#include "liveops/events/teamgoal/TeamGoalEvent.h"

namespace vellicor::events {
class EventTypeUi;
}
namespace vellicor::net {
class ENetwork;
}
namespace vellicor::platform {
class IJexoAppController;
}

namespace vellicor::teamgoal {

struct TeamGoalControllerInitializationData {
    std::shared_ptr<TeamGoalSettingsScriptable> Settings;
    Ref<platform::IJexoAppController> AppController;
    Ref<net::ENetwork> Network;
    events::KitSetup Setup;  // its click sound is taken from the settings
};

// The team goal event type: the player and four simulated team-mates dig a field for jewels, which make an animal grow.
// The player pays one move for each cell, and earns moves in the main game.
class TeamGoalController : public events::TimedControllerOf<TeamGoalEvent> {
public:
    explicit TeamGoalController(TeamGoalControllerInitializationData data);

    // Returns the controller of this run, or null. Components that templates create find their event through it.
    static TeamGoalController* Instance();

    const TeamGoalSettingsScriptable& Settings() const { return *_data.Settings; }
    const Ref<platform::IJexoAppController>& AppController() const { return _data.AppController; }
    const Ref<net::ENetwork>& Network() const { return _data.Network; }
    events::EventTypeUi& Ui() const;

private:
    void Start() override;
    std::unique_ptr<events::EventLedger> OpenLedger() override;
    std::shared_ptr<events::TimedEvent> CreateEvent(const events::MasterConfigEvent& config,
                                                    std::shared_ptr<events::EventMeta> meta) override;
    void OnCleared(const events::EventMeta& meta) override;

    TeamGoalControllerInitializationData _data;
};

}  // namespace vellicor::teamgoal
