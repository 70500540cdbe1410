#pragma once

#include "liveops/goals/TodaysGoalsController.h"
#include "liveops/goals/TodaysGoalsPublicApi.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"
#include "liveops/goals/rewards/TodaysGoalsLevelsProvider.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"
#include "tests/liveops/goals/FakeGoalsHost.h"
#include "tests/net/NetTest.h"

namespace vellicor::goals {

// The module alone, with a fake host, before a service whose content the test writes. It is 14 March 2026, 10:00.
// The day of the month d has the goals "a", "b" and "day<d>", with the targets 2, 4 and 1 in the default segment.
class GoalsTest : public net::NetTest {
protected:
    using State = TodaysGoalsWidgetState;

    GoalsTest();
    void Disconnect() override;

    // Starts the module, or starts it again with what it has stored, and lets all answers arrive.
    void Launch(const Action& beforeInitialize = {});
    void MoveClockTo(const DateTime& local);
    void NextDay() { MoveClockTo(DateTime::Today().AddDays(1).AddHours(10)); }

    const TodaysGoalsParts& Parts() const { return Module->Parts(); }
    TodaysGoalsUiDataProvider& Ui() const { return Module->UiDataProvider(); }
    State WidgetState() const { return Ui().CalculateWidgetState(); }
    std::string Goals() const;  // "a 1/2, b 0/4, day14 0/1"
    void Count(const std::string& id, int amount) { Host->EventHandled(id, amount); }
    void ReachGoals();
    std::string TapPlay();  // returns what the host was asked for
    std::string PlaySecretLevel();
    Texts Events(const std::string& name);  // their own parameters, as JSON
    Texts CachedFiles() const;

    // ---- What the service has ----
    TodaysGoalsBalance Balance;
    TodaysGoalsTasks Sequence;
    TodaysGoalsSettingsModel ServerSettings{{{"tdg_allotted_time", "24"}}};
    std::vector<std::string> Rewards;
    std::map<int, std::vector<std::string>> Packages = {{1, {"11", "12"}}, {2, {"21", "22"}}};
    std::string BalancePath = "balance", PackagesPath = "levels/";
    std::vector<std::string> Cdn = {"http://cdn.localhost"};
    storage::Bytes BalancePackage() const;

    std::shared_ptr<TodaysGoalsSettings> Settings = std::make_shared<TodaysGoalsSettings>();
    std::shared_ptr<FakeGoalsHost> Host = std::make_shared<FakeGoalsHost>();
    std::shared_ptr<IDataProvider> Preferences;
    std::shared_ptr<storage::LocalStorage> Storage;
    std::shared_ptr<TodaysGoalsController> Module;

private:
    void Serve();
    storage::Bytes LevelPackage(int sequence) const;
};

}  // namespace vellicor::goals
