/*
 * Starts the game with a goals service that counts its calls, and checks what the start does with
 * log tags, hints, goals, the device report and the groups for the catalogues. Begin waits for the
 * first services, swaps in the goals, runs an optional callback and then waits for the game
 * screen; the swap has to come before the start reaches the goals. Answers and configuration are
 * set in the scenario before a restart, so that the next start meets them. The two tests at the
 * end call WipeAllData directly and spoil the data folder beforehand.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "app/config/AbGroupsWrapper.h"
#include "app/events/ITodaysGoalsWrapper.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "core/json/IJsonProvider.h"
#include "core/log/ELog.h"
#include "core/utils/ApplicationUtils.h"
#include "levels/catalogue/Orvil.h"
#include "liveops/goals/TodaysGoalsController.h"
#include "platform/app/IJexoAppController.h"
#include "savedata/player/BoostersDataProvider.h"
#include "savedata/player/PlayerData.h"
#include "start/WipeData.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Game.h"
#include "tests/support/ReplaceService.h"
#include "tests/support/SentEvents.h"

namespace vellicor::start {
namespace {

using testing::ElementsAre;

// What the start asks of the features around it.
struct StartCallsTest : testing::Test {
    struct Goals : app::ITodaysGoalsWrapper {
        int Starts = 0;
        bool Fails = false;
        void Init() override {
            // Counted before the throw, so a start that fails is counted as well.
            ++Starts;
            if (Fails) throw std::runtime_error("broken goals");
        }
    };

    // Held by the fixture, so the count and Fails live on through restarts; Begin puts the same
    // object into each new run.
    std::shared_ptr<Goals> TheGoals = std::make_shared<Goals>();
    tests::GamePlayer Player;

    void Begin(const std::function<void()>& beforeTheRowsStart = {}) {
        Player.WaitUntil("the first services",
                         [] { return ProjectContext::TryGetInstance<app::AbGroupsWrapper>() != nullptr; });
        tests::ReplaceService<app::ITodaysGoalsWrapper>(TheGoals);
        // By default the function is empty, and a direct call of an empty std::function would
        // throw.
        Call(beforeTheRowsStart);
        Player.WaitForScreen("game_screen");
    }
    void BeginAgain() {
        Player.Restart();
        Begin();
    }
    static platform::IJexoAppController& Device() {
        return *ProjectContext::GetInstance<platform::IJexoAppController>();
    }
    static int Hints() {
        return ProjectContext::GetInstance<savedata::PlayerData>()->GetBoosterCount(savedata::BoosterType::Hint);
    }
};

TEST_F(StartCallsTest, TestersFindTheLogTagOfEveryModule) {
    Begin();
    std::vector<std::string> tags;
    ELog::UpdateLogTags(tags);
    // Other tags may be there too; only a missing one fails.
    EXPECT_THAT(tags, testing::IsSupersetOf({"[InAppUpdate]", "[LocalDataStorage]", "[Ui.Elements]", "[Ui.Widgets]",
                                             "[ads]", "[context]", "[pirk]", "[server_time]"}));
}

TEST_F(StartCallsTest, HintsOfTheServerComeOnceAndOnlyWithoutTheCloud) {
    Player.GetScenario().Answers["Games"]["SignedIn"] = true;
    BeginAgain();
    // Read before the configuration offers any hints, so that the later counts have a fixed base.
    const int before = Hints();
    Player.GetScenario().Configuration["hints_add"] = 4;
    // With 5 hints before, the three starts give 5, 9 and 9: none while signed in, four at the
    // first start without the cloud, and no more at the next.
    for (auto [isCloudAllowed, restored] : {std::pair{true, 0}, {false, 4}, {false, 4}}) {
        Player.GetScenario().Answers["Games"]["SignedIn"] = isCloudAllowed;
        BeginAgain();
        EXPECT_EQ(Hints(), before + restored);
    }
}

TEST_F(StartCallsTest, NeitherHintsNorGoalsThatFailKeepThePlayerFromTheFirstScreen) {
    Begin();
    const int before = Hints();
    Player.GetScenario().Configuration["hints_add"] = 4;
    TheGoals->Fails = true;
    // The first round must add the hints although a listener throws; the second shows that the
    // failure doesn't make them come again.
    for (int start = 0; start < 2; ++start) {
        Player.Restart();
        Begin([this] {
            // The listeners below can only be added once the services they belong to exist, and
            // they have to be there before the start goes on.
            Player.WaitUntil("the catalogue",
                             [] { return ProjectContext::TryGetInstance<levels::Orvil>() != nullptr; });
            auto& boosters = ProjectContext::GetInstance<savedata::PlayerData>()->BoostersData();
            boosters.OnBoosterAdded.AddCall(&boosters, [](auto...) { throw std::runtime_error("broken hints"); });
            goals::TodaysGoalsController::OnInitialized().AddCall(
                TheGoals.get(), [] { throw std::runtime_error("broken module of the goals"); });
            // Called for its effect, as the result is dropped; the throwing listeners are in place
            // by now.
            ProjectContext::GetInstance<levels::Orvil>()->RegularCatalog().Catalog();
        });
        EXPECT_EQ(Hints(), before + 4);  // once
    }
    // One start from the first Begin and two from the loop.
    EXPECT_EQ(TheGoals->Starts, 3);
    // A part of the message will do: "broken module" stands for "broken module of the goals".
    for (const char* what : {"broken hints", "broken goals", "broken module"}) ExpectLogged(what);
}

TEST_F(StartCallsTest, TodaysGoalsStartOnceWithTheCatalogue) {
    Begin();
    // A catalogue arrives after the first scene has gone, and then another one.
    for (int i = 0; i < 2; ++i) ProjectContext::GetInstance<levels::Orvil>()->OnRegularCatalogInitialized()();
    // Still the one start from Begin: the two events raised by hand have added none.
    EXPECT_EQ(TheGoals->Starts, 1);

    Player.Restart();
    Begin([this] {
        Player.WaitUntil("the catalogue", [] { return ProjectContext::TryGetInstance<levels::Orvil>() != nullptr; });
        // Here the catalogue is asked for before the game screen has come. The goals must still
        // start exactly once in this run, which makes 2 with the run before.
        ProjectContext::GetInstance<levels::Orvil>()->RegularCatalog().Catalog();
    });
    EXPECT_EQ(TheGoals->Starts, 2);
}

TEST_F(StartCallsTest, TheDeviceIsReportedAtTheStartAndWithEachSession) {
    using enum platform::JexoSessionState;
    Begin();
    tests::SentEvents sent(Player);
    // The events were sent before this object was made, yet they are found. Take also removes what
    // it returns, so the 1 below counts new reports alone.
    EXPECT_EQ(sent.Take("device_info").size(), 1u);
    // Four changes of state bring one report, not four.
    for (auto state : {may_stop, merged, stopped, started}) Device().SessionStateChanged(state);
    EXPECT_EQ(sent.Take("device_info").size(), 1u);
}

TEST_F(StartCallsTest, TheRegularCatalogueFollowsTheGroupsOfTheHighestPriority) {
    struct Segment : app::IActualGroupsProvider {
        std::vector<std::string> ActualGroups() const override { return {"segment"}; }
    };
    Player.GetScenario().Answers = JsonValue::Parse(R"({"AbGroups": {"deck": "wide"}})");
    Player.Restart();
    // The provider has to be added before the start chooses a catalogue, hence in the callback and
    // not after Begin.
    Begin(
        [] { ProjectContext::GetInstance<app::AbGroupsWrapper>()->AddGroupProvider(5, std::make_shared<Segment>()); });
    levels::Orvil& orvil = *ProjectContext::GetInstance<levels::Orvil>();
    EXPECT_THAT(orvil.RegularCatalog().ActualGroupsProvider->ActualGroups(), ElementsAre("segment"));
    // The bonus catalogue keeps to the group from the server's answer, though the added provider
    // stands above it for the regular one.
    EXPECT_THAT(orvil.BonusCatalog()->ActualGroupsProvider->ActualGroups(), ElementsAre("wide"));
    EXPECT_EQ(ProjectContext::GetInstance<IJsonProvider>()->FromJson<int>("7"), 7);
}

TEST(WipeData, TakesTheFilesAlsoIfThePreferencesStay) {
    tests::Player player;
    const std::filesystem::path file = ApplicationUtils::PersistentDirectory() + "/record";
    // A folder with something in it takes the place of the preferences file, so that it can't be
    // deleted like a file. The wipe must report failure and still take the record.
    std::filesystem::create_directories(player.DataFolder() / "preferences.json/in the way");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << "a record";
    ExpectLogged("wipe_data");
    EXPECT_FALSE(WipeAllData());
    EXPECT_FALSE(std::filesystem::exists(file));
    std::filesystem::remove_all(player.DataFolder() / "preferences.json");
}

TEST(WipeData, FailsIfTheFolderCannotBeListed) {
    tests::Player player;
    const std::filesystem::path folder = ApplicationUtils::PersistentDirectory();
    std::filesystem::remove_all(folder);
    // A folder that doesn't exist is no failure, as there is nothing to wipe.
    EXPECT_TRUE(WipeAllData());

    std::filesystem::remove_all(folder);
    // Now a plain file stands at the folder's path: it exists but can't be listed.
    std::ofstream(folder) << "no folder";
    ExpectLogged("wipe_data");
    EXPECT_FALSE(WipeAllData());
    std::filesystem::remove(folder);
}

}  // namespace
}  // namespace vellicor::start
