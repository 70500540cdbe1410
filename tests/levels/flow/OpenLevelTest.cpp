/*
 * Plays the whole game through its opening paths and checks what is told along the way. The
 * fixture starts the game with a recording sender already bound and waits for a new player's first
 * level. The tests then open levels through the GamePlayController. Its callbacks, the game's
 * events and the events adapter all write into one list of texts, so a single comparison checks
 * both what happened and in which order. Tests that read this list call BindListeners first, which
 * keeps the opening of the first level out of it.
 */
#include <gmock/gmock.h>

#include "app/analytics/EventsSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/navigation/SceneHelper.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/LevelInfo.h"
#include "game/events/VellicorGameEvents.h"
#include "game/window/GamePlayController.h"
#include "levels/flow/LevelCompletedCommand.h"
#include "levels/flow/LevelStartConditionCollection.h"
#include "levels/model/MainModel.h"
#include "savedata/records/CrashLevelReloaderContainer.h"
#include "tests/support/Game.h"
#include "tests/support/ReplaceService.h"

namespace vellicor::levels {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Texts = std::vector<std::string>;

// Levels are opened in the whole game.
struct OpenLevelTest : testing::Test {
    // Shared by the callbacks, the event listeners and FakeEvents. With a list for each, their
    // order among one another could not be checked.
    Texts Told;

    struct FakeEvents : app::IEventsAdapterApi {
        Texts& Told;
        explicit FakeEvents(Texts& told) : Told(told) {}
        void AnyLevelStarted(const std::string& id, int) override { Told.push_back("events: started " + id); }
    };
    // Displays read "screen from placement" and actions "screen action", both in one list. A
    // popup's button and the screen that follows can thus be checked as a sequence.
    struct FakeSender : app::IScreenEventsSender {
        Texts Displayed;
        void SendDisplay(const std::string& screenId, const std::string& placement) override {
            Displayed.push_back(screenId + " from " + placement);
        }
        void SendAction(const std::string& screenId, const std::string& action, int) override {
            Displayed.push_back(screenId + " " + action);
        }
    };
    // Declared before Player because members are initialised in this order, and Begin hands the
    // sender to the game.
    std::shared_ptr<FakeSender> Sender = std::make_shared<FakeSender>();
    // The sender is bound before the game's own, since the first binding counts.
    tests::GamePlayer Player{{.Begin = [this] {
        auto services = std::make_shared<ContextBase>();
        services->Bind<app::IScreenEventsSender>(Sender);
        ProjectContext::RegisterContext(services);
        tests::BeginGame();
    }}};

    void SetUp() override { Player.WaitForScreen("game_screen"); }  // a new player's first level
    void BindListeners() {
        tests::ReplaceService<app::IEventsAdapterApi>(std::make_shared<FakeEvents>(Told));

        auto events = ProjectContext::GetInstance<game::VellicorGameEvents>();
        auto listen = [&](ContainedEvent<LevelModel*>& event, const char* name) {
            // The name is captured by value, since the parameters of listen are gone by the time
            // an event is raised. The pointer stays good because the names are string literals.
            event.AddCall(Sender.get(), [this, name](LevelModel* level) {
                Told.push_back(std::string(name) + " " + std::to_string(level->Data->OrvilId));
            });
        };
        listen(events->OnLevelRestart, "restart");
        listen(events->OnLevelStartRequested, "requested");
        listen(events->OnLevelStarted, "started");
    }

    // These helpers look the service up on each call instead of keeping it, so they can also be
    // used after Player.Restart().
    static MainModel& Main() { return *ProjectContext::GetInstance<MainModel>(); }
    static game::GamePlayController& Opener() { return *ProjectContext::GetInstance<game::GamePlayController>(); }
    std::shared_ptr<LevelModel> Level(int place) { return Main().GetLevels().TryGetLevelModelByGeneralIndex(place); }
    // Callbacks that write down which of them was called. A failure is noted by its own text, and
    // an empty one as "refused".
    game::LevelOpeningCallbacks Noted() {
        auto note = [this](const char* what) { return [this, what] { Told.push_back(what); }; };
        return {note("loaded"), [this](const LevelFailure& f) { Told.push_back(f ? f->what() : "refused"); },
                note("popup clicked"), note("start clicked")};
    }

    // Compares pointers, so another model of the same level does not end the wait. A level that is
    // current already ends it at once.
    void WaitForLevel(const std::shared_ptr<LevelModel>& level) {
        Player.WaitUntil(
            "level " + std::to_string(level->Data->OrvilId),
            [&] { return Main().LastLevelModel == level && Main().CurrentLevelModel == level; }, 1200);
    }
    // Empties the list as well, so each check sees just what was told since the one before.
    Texts TakeTold() { return std::exchange(Told, {}); }
};

TEST_F(OpenLevelTest, ACompletedLevelStaysCompleted) {
    ASSERT_TRUE(Main().CurrentLevelModel->Data->IsTutorial());
    // The fixture has left the player in the tutorial at place 0, so this is the level that gets
    // completed.
    std::make_shared<LevelCompletedCommand>()->Execute();
    Player.Restart();
    Player.WaitForScreen("gallery_screen");
    // The levels are fetched again after the restart, so the answer comes from what the game has
    // saved and not from a model held by the test.
    EXPECT_TRUE(Level(0)->Data->IsCompleted);
    EXPECT_FALSE(Level(1)->Data->IsCompleted);
    EXPECT_EQ(Main().NextLevelIndex(), 1);
}

TEST_F(OpenLevelTest, TellsHowItGoes) {
    BindListeners();
    auto level = Level(2);
    Opener().OpenGame(level, false, "gallery_screen", Noted());
    WaitForLevel(level);
    EXPECT_THAT(TakeTold(), ElementsAre("start clicked", "loaded", "requested 2", "started 2", "events: started 2"));

    // A completed level opened with true takes the other path: "restart" comes ahead of
    // "requested", and the adapter is not told of a start again.
    level->Data->IsCompleted = true;
    Opener().OpenGame(level, true, "gallery_screen", Noted());
    // WaitForLevel would return at once here, because the level is still the current one from the
    // first opening. The text "started 2" is the sign of the new play.
    Player.WaitUntil("the level anew", [&] { return std::ranges::count(Told, "started 2") == 1; });
    // A few more frames give a surplus text the time to turn up and fail the comparison.
    Player.Frames(5);
    EXPECT_THAT(TakeTold(), ElementsAre("start clicked", "loaded", "restart 2", "requested 2", "started 2"));
    EXPECT_EQ(Main().CurrentLevelModel, level);
    EXPECT_EQ(Player.Mistakes, "");
}

// With one of two pieces matched the play is unfinished and its piece is still there when the old
// scene goes. With both matched the picture is finished and its pieces have been cleared by then.
TEST_F(OpenLevelTest, AFinishedPictureIsShownAgain) {
    BindListeners();
    for (int matched : {1, 2}) {
        auto level = Level(3);
        level->Data->SetPiecesCount(2);
        for (int i = 0; i < matched; ++i) level->MatchPiece(std::to_string(i));
        Main().CurrentLevelModel = level;
        auto listener = std::make_shared<FakeSender>();
        // A size cannot be negative, so -1 would show that the handler has not run.
        int keptWhenLoaded = -1;
        app::SceneHelper::BeforeSceneUnloaded().AddCall(
            listener.get(), [&] { keptWhenLoaded = static_cast<int>(level->Data->IdsOfMatchedPieces().size()); });
        Opener().OpenWin(level, "gallery_screen", Noted());
        WaitForLevel(level);
        EXPECT_EQ(keptWhenLoaded, matched == 1 ? 1 : 0);  // a play in progress is kept
        EXPECT_EQ(level->Data->Mode, LevelMode::Win);
        // Showing the picture is no play: nothing is requested or started, and no start click is
        // reported.
        EXPECT_THAT(TakeTold(), ElementsAre("loaded"));
        // The next round takes the same place and matches piece "0" again, so it has to begin
        // without pieces.
        level->Data->Clear();
    }
}

TEST_F(OpenLevelTest, ALevelThatCantBeHadLeadsBack) {
    BindListeners();
    for (auto [type, screenId] :
         {std::pair{LevelType::Debug, "no_internet"}, {LevelType::Extra, "special_level_no_internet"}}) {
        SCOPED_TRACE(screenId);
        Opener().OpenGame(LevelModel::CreateForSomeLevel(4444, 0, type, "", nullptr, false, -1), false, "here",
                          Noted());
        Player.WaitForScreen("gallery_screen");
        EXPECT_THAT(TakeTold(), ElementsAre("start clicked", "cant download level"));
        // The popup comes with a delay. It must still be absent after 0.4 seconds, and only then
        // does the test wait for it.
        Player.Seconds(0.4);
        EXPECT_FALSE(Player.TryFind("No internet"));
        Player.WaitFor("No internet");
        Player.Seconds(1);
        // Drops what was displayed on the way to the popup, so that the check below sees only how
        // it closes.
        Sender->Displayed.clear();
        // The special popup is left by the back button and the plain one by its own button. Both
        // ways have to report "ok" and call the popup callback.
        type == LevelType::Extra ? Player.Back() : Player.Tap("OK");
        EXPECT_THAT(TakeTold(), ElementsAre("popup clicked"));
        Player.Seconds(1);
        EXPECT_FALSE(Player.TryFind("No internet"));
        const std::string id = screenId;
        EXPECT_THAT(Sender->Displayed, ElementsAre(id + " ok", "gallery_screen from " + id));
    }
}

// A level's pictures take tens of megabytes.
TEST_F(OpenLevelTest, ContentGoesWithItsScreen) {
    // Returns a weak pointer, since a shared one would itself keep the picture in memory and the
    // checks for expiry would fail.
    auto picture = [] {
        auto* level = App().GetScenes().Find<game::LevelInfo>();
        return std::weak_ptr(level->GetNode()->Find("Background")->Child(0)->Get<SpriteRenderer>()->GetSprite());
    };
    std::weak_ptr<Sprite> first = picture();
    auto level = Level(1);
    Opener().OpenGame(level, "gallery_screen");
    WaitForLevel(level);
    Player.Seconds(1);
    EXPECT_TRUE(first.expired());
    std::weak_ptr<Sprite> second = picture();
    EXPECT_FALSE(second.expired());
    ProjectContext::GetInstance<app::ScreenManager>()->BackFromGameScreen(*level, {});
    Player.WaitForScreen("gallery_screen");
    Player.Seconds(1);
    // The model is still held by this test, so the expiry also shows that a model does not keep
    // its picture alive.
    EXPECT_TRUE(second.expired());
}

TEST_F(OpenLevelTest, ContentAloneOpensNothing) {
    BindListeners();
    // MainModel::Clear sets this count to 0. A 3 that is still there at the end shows that the
    // download has not begun a new play.
    Main().MatchSuccessCount = 3;
    auto download = [this](int id) {
        std::make_shared<DownloadLevelCommand>()->Execute(
            LevelModel::CreateForSomeLevel(id, 0, LevelType::Extra, "", nullptr, false, -1),
            [this](const LevelLoadedData& data) { Told.push_back(data.LevelObject->Get<game::LevelInfo>()->Name()); },
            [this](const LevelFailure& failure) { Told.push_back(failure->what()); });
    };
    download(1);
    download(4444);
    Player.Seconds(1);
    // The two downloads run side by side and either may finish first, hence no order.
    EXPECT_THAT(TakeTold(), testing::UnorderedElementsAre("Picnic", "cant download level"));
    EXPECT_EQ(Main().MatchSuccessCount, 3);
    EXPECT_EQ(app::ScreenManager::ActualScreenId(), "game_screen");
    EXPECT_FALSE(Player.TryFind("No internet"));
}

// Turns every level away, the first time with a reason and from then on with an empty one, because
// the exchange leaves Reason null. Noted() tells these as "no pieces" and "refused".
struct Refusal : Object, ILevelStartCondition {
    LevelFailure Reason = std::make_shared<ExtraPiecesLevelStartMismatchException>("no pieces");
    bool Match(LevelModel&, LevelFailure& mismatch) override {
        mismatch = std::exchange(Reason, nullptr);
        return false;
    }
};

TEST_F(OpenLevelTest, ALevelThatIsRefusedHasFailedToo) {
    ExpectLogged("level-1, condition_mismatch");
    BindListeners();
    auto conditions = ProjectContext::GetInstance<LevelStartConditionCollection>();
    // Added once for both rounds, as the second round relies on the reason having been used up in
    // the first.
    conditions->AddCondition(std::make_shared<Refusal>());
    for (const char* reason : {"no pieces", "refused"}) {
        Opener().OpenGame(Level(1), false, "here", Noted());
        // The first text is the start click, so the second one is the outcome.
        Player.WaitUntil("the refusal", [&] { return Told.size() > 1; });
        Player.WaitForScreen("gallery_screen");
        EXPECT_THAT(TakeTold(), ElementsAre("start clicked", reason));
        Player.WaitFor("No internet");
        Player.Seconds(1);
        Player.Tap("OK");
        // Discards "popup clicked", which would otherwise open the list of the next round.
        TakeTold();
    }
    // Between them the two rounds must have displayed both kinds of popup. Other displays are
    // allowed.
    EXPECT_THAT(Sender->Displayed, testing::IsSupersetOf({"special_level_no_internet from gallery_screen",
                                                          "no_internet from gallery_screen"}));
    auto storage = ProjectContext::GetInstance<savedata::SaveDataStorage>();
    // The record must hold -1 and not the id of the level that was refused.
    EXPECT_EQ(savedata::CrashLevelReloaderDataWrapper::Create(*storage)->Data()->OrvilId, -1);
}

}  // namespace
}  // namespace vellicor::levels
