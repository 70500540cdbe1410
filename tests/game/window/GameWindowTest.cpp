/*
 * Opens the shipped game window as a player would and checks its layout, its timing and the ways
 * in and out of it. Start sets up a device and Open shows a level; after that the player object
 * steps the time, taps, goes back and resizes, while Window, Screen() and Level reach into what is
 * open. Layout is compared in pixels that are counted upwards from the bottom. Many waits are
 * chosen around the arrival of the pieces in the deck, about three seconds after the screen opens.
 */
#include <gtest/gtest.h>

#include "app/ads/IAdsVellicorManager.h"
#include "app/analytics/EventsSenders.h"
#include "app/common/PersistentSceneRoot.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/SceneHelper.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/ui/Places.h"
#include "game/board/LevelData.h"
#include "game/board/LevelInfo.h"
#include "game/board/LevelPlay.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/GameFieldMistake.h"
#include "game/window/GameFieldMistakeOverrideProvider.h"
#include "game/window/GameWindowController.h"
#include "game/window/GameWindowUiSceneSettings.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "tests/game/window/ShippedScreenTest.h"
#include "tests/support/Puzzler.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {
namespace {

using levels::LevelModel;

using GameWindowTest = ShippedScreenTest;

// The parts of the screen in their order from the top, none of which covers another or reaches over the edge.
TEST_F(GameWindowTest, EveryDeviceShowsTheWholeScreen) {
    for (const DeviceProfile& device : DeviceProfile::All()) {
        SCOPED_TRACE(device.Name);
        Start(device.Name);
        Open(1);
        Player->Seconds(5);
        EXPECT_EQ(Player->Mistakes, "");

        const Vec2 screen = Player->ScreenSize();
        const Area picture = PictureInPixels();
        Player->Keep("window-" + std::string(device.Name));
        // The upper limit for the next part, which moves down as the parts are checked. On a
        // screen 2000 high with a status bar of 60 the first part may reach up to 1940; if its
        // lower edge is at 1800, the second part must end there or below.
        float lowest = screen.y - static_cast<float>(device.StatusBar);
        for (const Area& part :
             {PixelsOf("NavBar/Progress"), PixelsOf("Counter/Plain"), picture, PixelsOf("Deck/Panel")}) {
            EXPECT_LE(part.MaxY(), lowest);
            EXPECT_GE(part.x, 0);
            EXPECT_LE(part.MaxX(), screen.x);
            lowest = part.y;
        }
        for (const char* button : {"NavBar/Back", "NavBar/Hint"}) {
            // The buttons share the height of the progress bar, so they can't be in the row of
            // parts above; they must lie over the picture and beside the bar.
            EXPECT_GT(PixelsOf(button).y, picture.MaxY());
            EXPECT_FALSE(PixelsOf(button).Overlaps(PixelsOf("NavBar/Progress")));
        }
        // The picture takes nearly all of the width, unless the height is what limits it. At 1000
        // by 2000 the limit is the width, 1000, and the picture must be wider than 900; at 2000 by
        // 1000 it is 550, so wider than 495.
        EXPECT_GT(picture.width, 0.9f * std::min(screen.x, screen.y * 0.55f));
        EXPECT_FLOAT_EQ(picture.width, picture.height);
        EXPECT_NEAR(picture.Center().x, screen.x / 2, 1);
        EXPECT_EQ(Screen().ContentAreaRect(), Player->Find("Board/Picture")->GetRectangle());
    }
}

// The board stands when the screen opens to touches; the deck gets its pieces three seconds later.
TEST_F(GameWindowTest, TheBoardComesFirstAndThenTheDeck) {
    Start("phone");
    for (bool isFinished : {false, true}) {
        SCOPED_TRACE(isFinished);
        Open(1, isFinished);
        // Asked right after Open with no further waiting, because the board has to stand before
        // the deck is filled.
        EXPECT_NEAR(PictureInPixels().Center().x, Player->ScreenSize().x / 2, 1);
        EXPECT_TRUE(Player->Find(isFinished ? "Finished/Picture" : "NavBar/Back"));
        int spawned = 0;
        ProjectContext::GetInstance<PieceEvents>()->PiecesAddedToScroll.AddCall(&Screen(), [&] { ++spawned; });
        // The waits end at 2.8 and 5.8 seconds, on both sides of the moment when the pieces
        // arrive.
        Player->Seconds(2.8);
        EXPECT_TRUE(Screen().Deck()->CurrentPieces().empty());
        EXPECT_EQ(spawned, 0);
        Player->Seconds(3);
        // The event comes for a finished level too, although its deck stays empty, so whoever
        // waits for it isn't left waiting.
        EXPECT_EQ(spawned, 1);
        EXPECT_EQ(Screen().Deck()->CurrentPieces().empty(), isFinished);
    }
    EXPECT_EQ(Player->Mistakes, "");
}

// As after a full window over it: what the player has done stays.
TEST_F(GameWindowTest, ComesBackAsItWasLeft) {
    Start("phone");
    Open(1);
    Player->Seconds(6);
    // Kept by value, to compare the deck with what it was before the screen is shown again.
    const DraggablePieces deck = Screen().Deck()->CurrentPieces();
    bool isBack = false;
    Screen().Show(true, [&] { isBack = true; });
    Player->Seconds(3.5);
    EXPECT_TRUE(isBack);
    EXPECT_FALSE(Screen().Deck()->IsLocked());
    EXPECT_EQ(Screen().Deck()->CurrentPieces(), deck);
}

// A popup that takes the screen also takes the piece from the finger, maybe over its place.
TEST_F(GameWindowTest, AStageThatIsCompletedUnderAPopupEndsAfterIt) {
    Start("phone");
    Open(1);
    Player->Seconds(6);
    const LevelGroups& stages = *Window->GetLevel().GetLevelData()->Groups();
    const int count = stages.LevelGroupsCount();
    // Unsubscribe and Subscribe are what a popup over the window causes when it opens and closes.
    Window->Unsubscribe();
    PlaceStage();
    Player->Seconds(1);
    // The last piece is in its place, but the stage must not end while the window is unsubscribed.
    EXPECT_EQ(stages.LevelGroupsCount(), count);
    Window->Subscribe();
    Player->Seconds(1);
    // The end of the stage is caught up on after Subscribe, with no further piece to set it off.
    EXPECT_EQ(stages.LevelGroupsCount(), count - 1);
}

TEST_F(GameWindowTest, APopupAfterTheLastPieceLeavesTheCounterFull) {
    Start("phone");
    Open(1);
    Player->Seconds(6);
    const std::string total = std::to_string(Window->GetLevel().GetLevelData()->TotalPiecesCount());
    // The label is found once at the start and must still be the one in use at the end.
    const Ref<Text> counter = Player->Find("Counter/Plain/Label")->Get<Text>();
    while (Stages().LevelGroupsCount() > 1) {
        PlaceStage();
        // Gives the next stage time to put its pieces into the deck before they are placed.
        Player->Seconds(5);
    }
    PlaceStage();
    // The matched pieces are cleared when the level is completed. A counter written anew from them
    // would fall back to 0 of the total.
    Player->WaitUntil("the level is completed", [&] { return Level->Data->IdsOfMatchedPieces().empty(); });
    Window->Unsubscribe();
    // Subscribing again is the moment at which the counter could be written anew.
    Window->Subscribe();
    EXPECT_EQ(counter->GetText(), total + "/" + total);
}

TEST_F(GameWindowTest, MarksWhereAPieceWasLetGoWrongly) {
    Start("phone");
    Open(1);
    // Searches the screen at each call, so markers that have come or gone since are taken into
    // account.
    auto markers = [&] { return Screen().GetNode()->GetAllInChildren<GameFieldMistake>(); };
    auto events = ProjectContext::GetInstance<VellicorGameEvents>();
    events->SendMatchFailedOnTouchRelease({1, 2});
    ASSERT_EQ(markers().size(), 1u);
    EXPECT_EQ(markers().front()->GetNode()->WorldPosition().XY(), (Vec2{1, 2}));
    Player->Seconds(2);
    // The marker removes itself; nothing here takes it away.
    EXPECT_TRUE(markers().empty());

    auto own = Node::Make("Own marker");
    // The search above goes by this kind of component, so a marker without one wouldn't be found.
    own->Add<DefaultGameFieldMistake>();
    ProjectContext::GetInstance<GameFieldMistakeOverrideProvider>()->SetTemplate(std::make_shared<Template>(own));
    events->SendMatchFailedOnTouchRelease({0, 0});
    ASSERT_EQ(markers().size(), 1u);
    EXPECT_EQ(markers().front()->GetNode()->Name(), "Own marker");
}

TEST_F(GameWindowTest, AResizedWindowIsLaidOutAnew) {
    Start("phone");
    Open(1);
    Player->Seconds(5);
    int changes = 0;
    Screen().OrientationController()->OnFullyChanged.AddCall(&Screen(), [&] { ++changes; });
    // A mere resize must be laid out in sight, without the loading window over it.
    bool isCovered = false;
    ProjectContext::GetInstance<app::LoadingWindow>()->OnShow.AddCall(&Screen(), [&] { isCovered = true; });
    // The second size follows after only three frames, as when a window's edge is dragged, and
    // both together must count as one change.
    Player->Resize(1300, 2100);
    Player->Frames(3);
    Player->Resize(1400, 2000);
    Player->Seconds(1);
    EXPECT_EQ(changes, 1);
    EXPECT_FALSE(isCovered);
    Player->Keep("window-resized");
    const Area place = PixelsOf("Board/Picture"), picture = PictureInPixels();
    // Half of the new width of 1400.
    EXPECT_NEAR(picture.Center().x, 700, 1);
    EXPECT_NEAR(picture.Center().y, place.Center().y, 1);
    // The picture is square, so the shorter side of its place decides its size.
    EXPECT_NEAR(picture.width, std::min(place.width, place.height), 2);
    EXPECT_EQ(Player->Mistakes, "");
}

// A held piece stands above the finger, which must have room below the lowest place.
TEST_F(GameWindowTest, TheFingerReachesEveryPlaceInWindowsOfAnyShape) {
    Start("tablet");
    Open(1);
    for (auto [width, height] : {std::pair{900, 2600}, {1000, 1600}, {1400, 1400}, {2600, 1000}}) {
        // The four heights differ, so the height alone tells which window failed.
        SCOPED_TRACE(height);
        Player->Resize(width, height);
        Player->Seconds(1);
        // The pieces of all stages are checked, not only those that are in the deck now.
        for (const auto& piece : Window->GetLevel().GetLevelData()->Groups()->GetAllDraggablePieces()) {
            const Vec3 place = piece->OriginalPiece()->Position();
            // How far the piece is held above the finger, in world units: with a camera size of 5
            // and a multiplier of 0.2 it would be 1. The finger is that much below the place, and
            // its pixel must still be inside the window.
            const float above = Camera::Main()->Size() * piece->DragBaseMultiplier;
            EXPECT_GT(WorldToPixel(place - Vec3(0, above), Camera::Main()).y, 0) << piece->PieceId();
        }
    }
}

TEST_F(GameWindowTest, ATurnedTabletIsLaidOutAnewOnce) {
    Start("tablet");
    Open(1);
    // With one piece placed, the new layout has to deal with a board and a deck that are already
    // in play.
    tests::Puzzler(*Player).PlacePiece();
    Player->Seconds(2);
    int changes = 0;
    Screen().OrientationController()->OnFullyChanged.AddCall(&Screen(), [&] { ++changes; });
    // The tablet is turned on its side and back again, which makes two changes, one for each turn.
    for (Vec2 size : {Vec2{2048, 1536}, Vec2{1536, 2048}}) {
        Player->Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        Player->Seconds(2);
        Player->Keep("window-turned-" + std::to_string(changes));
        const Area place = PixelsOf("Board/Picture"), picture = PictureInPixels();
        EXPECT_NEAR(picture.Center().x, size.x / 2, 1);
        EXPECT_NEAR(picture.Center().y, place.Center().y, 1);
        EXPECT_NEAR(picture.width, std::min(place.width, place.height), 2);
        const Area deck = PixelsOf("Deck/Strip");
        for (const auto& piece : Screen().Deck()->GetVisiblePieces()) {
            // The pieces in the deck have to move with the strip, not just the strip itself.
            EXPECT_NEAR(InPixels(piece->Renderer()->WorldBounds()).Center().y, deck.Center().y, 2) << piece->PieceId();
        }
    }
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(Player->Mistakes, "");
}

TEST_F(GameWindowTest, LeavesOnceHoweverOftenBackIsPressed) {
    Start("phone");
    Open(1);
    Player->Seconds(1.8);  // the stage would be shown at 2 seconds, before the screen has gone
    int quits = 0, stagesShown = 0;
    ProjectContext::GetInstance<VellicorGameEvents>()->OnLevelQuit.AddCall(&Screen(), [&](auto*) { ++quits; });
    ProjectContext::GetInstance<PieceEvents>()->ShowGroupEvent.AddCall(&Screen(), [&](auto...) { ++stagesShown; });
    // Three requests to leave: a tap on the button, going back at once, and going back again 0.2
    // seconds later, when the stage would have been shown.
    Player->Tap("NavBar/Back");
    Player->Back();
    Player->Seconds(0.2);
    Player->Back();
    EXPECT_TRUE(Window->IsLockBack());
    Player->WaitForScreen("gallery_screen");
    // All three requests together may report a single quit.
    EXPECT_EQ(quits, 1);
    EXPECT_EQ(stagesShown, 0);
    EXPECT_EQ(Player->Mistakes, "");
}

TEST_F(GameWindowTest, ShowsABannerUntilTheLevelIsLeft) {
    // Remembers only whether a banner is showing now, which is enough to see it come and go.
    struct FakeAds : app::IAdsVellicorManager {
        bool HasBanner = false;
        void ShowBannerGameScreen(platform::JexoBannerPosition, const std::string&) override { HasBanner = true; }
        void HideBanner() override { HasBanner = false; }
    };
    struct Reports : app::IScreenEventsSender {
        std::vector<std::string> Said;
        void SendAction(const std::string& screen, const std::string& action, int levels) override {
            // Writes each action as one line, such as "game_screen: back, 0".
            Said.push_back(screen + ": " + action + ", " + std::to_string(levels));
        }
    };
    std::shared_ptr<FakeAds> ads;
    std::shared_ptr<Reports> reports;
    // The services are registered before BeginGame, so the game finds them from its start. Both
    // pointers are null until this call has run.
    Start("phone", [&] {
        auto services = std::make_shared<ContextBase>();
        services->Bind<app::IAdsVellicorManager>(ads = std::make_shared<FakeAds>());
        services->Bind<app::IScreenEventsSender>(reports = std::make_shared<Reports>());
        ProjectContext::RegisterContext(services);
        tests::BeginGame();
    });
    Open(1);
    EXPECT_TRUE(ads->HasBanner);
    // Forgets what opening the screen has reported, so that only the way back remains.
    reports->Said.clear();
    ads->OnRewardedPopupShown();  // which takes the way back for itself
    Player->Back();
    // While the popup is open, going back must not start to leave the level.
    EXPECT_FALSE(Window->IsLockBack());
    ads->OnRewardedPopupClosed();
    Player->Back();
    EXPECT_TRUE(Window->IsLockBack());
    // Only the second press is reported, as the first one belonged to the popup.
    EXPECT_EQ(reports->Said, std::vector<std::string>{"game_screen: back, 0"});
    EXPECT_FALSE(ads->HasBanner);
}

TEST_F(GameWindowTest, TheFirstLevelIsNotLeftAndTeachesWithoutHints) {
    Start("phone");
    Open(0);
    Player->Seconds(1);
    // TryFind returns nothing for a part that isn't there, so these checks pass only without the
    // two buttons.
    EXPECT_FALSE(Player->TryFind("NavBar/Back"));
    EXPECT_FALSE(Player->TryFind("NavBar/Hint"));
    Player->Back();
    Player->Seconds(1);
    // Going back must do nothing, since the tutorial has no way out before its end.
    EXPECT_FALSE(Window->IsLockBack());
    EXPECT_EQ(app::ScreenManager::ActualScreenId(), "game_screen");
}

TEST_F(GameWindowTest, AFinishedPictureStandsAlone) {
    Start("phone");
    Open(1, true);
    Player->Seconds(0.2);
    EXPECT_FALSE(Player->TryFind("Header/Counter"));  // faded
    EXPECT_FALSE(Player->TryFind("Deck/Panel"));
    // The board has to stand in the place for finished pictures, not in the one it has during
    // play.
    EXPECT_NEAR(PictureInPixels().Center().x, PixelsOf("Finished/Picture").Center().x, 1);
    EXPECT_NEAR(PictureInPixels().Center().y, PixelsOf("Finished/Picture").Center().y, 1);
    Player->Keep("window-finished");
    Player->Resize(1300, 2100);
    Player->Seconds(1);
    // Half of the new width of 1300.
    EXPECT_NEAR(PictureInPixels().Center().x, 650, 1);
    EXPECT_NEAR(PictureInPixels().Center().y, PixelsOf("Finished/Picture").Center().y, 10);  // it grows a little
    Player->WaitFor("Continue");
    Player->Seconds(1);
    Player->Tap("Continue");
    Player->WaitForScreen("gallery_screen");
    EXPECT_EQ(Player->Mistakes, "");
}

TEST_F(GameWindowTest, AnEarlyTapForAHintWaitsForThePieces) {
    Start("tablet-landscape");
    Open(1);
    auto playerData = ProjectContext::GetInstance<savedata::PlayerData>();
    // Read before the taps, to see below how many hints they cost.
    const int hints = playerData->GetBoosterCount(savedata::BoosterType::Hint);
    Player->Seconds(1.5);
    // If the pieces were already there, the tap wouldn't be early and the test would show nothing.
    ASSERT_FALSE(Screen().Transition().PiecesAddedToScroll);
    for (int i = 0; i < 2; ++i) Player->Tap("NavBar/Hint");
    Player->Seconds(4);
    EXPECT_TRUE(Window->GetLevel().HintedPiece());
    // Two taps while waiting must cost a single hint.
    EXPECT_EQ(playerData->GetBoosterCount(savedata::BoosterType::Hint), hints - 1);
}

TEST_F(GameWindowTest, ContentThatIsNoLevelOpensNothing) {
    Start("phone");
    // The 77 and the 9 come back in the message that is expected below.
    Level = LevelModel::CreateForSomeLevel(77, 0, levels::LevelType::Progression, "1", nullptr, false, 9);
    ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel = Level;
    app::SceneHelper::LoadScene(app::ProjectScenes::Game);
    Player->Frames(2);
    // Caught by hand because the text of the error matters, and EXPECT_THROW compares only its
    // type.
    try {
        Windows().Open<GameWindowController>(GameWindowSettings{Node::Make("Nothing")}, false);
        FAIL();
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "levelInfo == null, orvilId:77, indexInScroll:9");
    }
    // The failed attempt must leave neither a node under the persistent root nor a window on the
    // stack.
    EXPECT_EQ(app::PersistentSceneRoot::Instance()->ChildCount(), 0);
    EXPECT_FALSE(Windows().GetTop());

    // A level that fails on the way doesn't stay on the screen either.
    ProjectContext::GetInstance<PiecePutCallbackResolver>()->RemoveHandler(0);
    const auto level = Node::Make("Level");
    // With this component the node passes for a level, so opening gets beyond the error above and
    // fails at a later point.
    level->Add<LevelInfo>();
    EXPECT_ANY_THROW(Windows().Open<GameWindowController>(GameWindowSettings{level}, false));
    // The node was already handed over when opening failed, so the scenes are searched for what
    // may be left of it.
    EXPECT_FALSE(App().GetScenes().Find<LevelInfo>());
    EXPECT_EQ(app::PersistentSceneRoot::Instance()->ChildCount(), 0);
}

}  // namespace
}  // namespace vellicor::game
