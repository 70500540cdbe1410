/*
 * Checks what ScreenManager opens when it is asked for the gallery, the calendar or the awards,
 * and in which order. Begin starts the game and then swaps services for fakes that note requests
 * in Told, so a test can compare that list with what it expects. WantsLeaderboard, HasLeaderboard
 * and HasLink steer what the fakes answer. Requests may take several frames, so the tests let the
 * player's time run before they look.
 */
#include <gmock/gmock.h>

#include "app/analytics/EventsSenders.h"
#include "app/events/IAppStateSenders.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/BackKey.h"
#include "app/navigation/IAwardsScreen.h"
#include "app/navigation/IDailyChallengeCalendar.h"
#include "app/navigation/IDeeplinkController.h"
#include "app/navigation/SceneHelper.h"
#include "app/navigation/ScreenManager.h"
#include "app/popups/SomethingWrongPopup.h"
#include "core/di/ProjectContext.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"
#include "tests/support/ReplaceService.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/transitions/JexoTransition.h"

namespace vellicor::app {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The whole game in its first level, with features that note what the menu asks of them.
struct MenuRequestsTest : testing::Test {
    template <class Interface>
    struct Fake : Interface {
        MenuRequestsTest& Game;
        explicit Fake(MenuRequestsTest& game) : Game(game) {}
        void Tell(std::string what) { Game.Told.push_back(std::move(what)); }
    };
    struct Tournaments : Fake<ITournamentsWrapper> {
        using Fake::Fake;
        void ActivateTournamentsIfNeeded() override { ++Game.Activations; }
        bool NeedOpenLeaderboardByBackFromGame() override { return Game.WantsLeaderboard; }
        void SetNeedOpenLeaderboardByBackFromGame(bool isNeeded) override { Game.WantsLeaderboard = isNeeded; }
        void OpenLeaderboard() override {
            // The request is noted even if there's nothing to open; without a leaderboard no
            // window appears, and the caller has to notice that by itself.
            Tell("leaderboard");
            if (!Game.HasLeaderboard) return;
            ProjectContext::GetInstance<ui::WindowsManager>()->Open<SomethingWrongPopupController>(true);
        }
    };
    struct Links : Fake<IDeeplinkController> {
        using Fake::Fake;
        bool TryOpenScreenFromNativeDeeplink(bool force) override {
            if (Game.HasLink) Tell(force ? "link by force" : "link");
            // A link is used up by the first attempt, so asking again gives false until a test
            // sets HasLink anew.
            return std::exchange(Game.HasLink, false);
        }
    };
    struct Calendar : Fake<IDailyChallengeCalendar> {
        using Fake::Fake;
        bool Open(ShowCalendarPlacement, std::optional<StarCorners>, bool) override { return Tell("calendar"), true; }
    };
    struct Awards : Fake<IAwardsScreen> {
        using Fake::Fake;
        bool IsOpen = false;
        bool IsOnTop(const ui::IWindowsManager&) override { return IsOpen; }
        bool Open(ui::IWindowsManager& windows, ui::IWindowsManager::Transition transition) override {
            windows.SetOnEscape(nullptr);  // as the opening of a window does
            Tell(dynamic_cast<ui::JexoTransitionWithFading*>(transition.get()) ? "awards fade in" : "awards swipe in");
            return IsOpen = true;
        }
        void Close(ui::IWindowsManager&) override { Tell("awards close"), IsOpen = false; }
    };
    struct Displays : Fake<IScreenEventsSender> {
        using Fake::Fake;
        void SendDisplay(const std::string& screen, const std::string& from) override {
            Tell(screen + " from " + from);
        }
    };
    struct RunEvents : Fake<IEventsSender> {
        using Fake::Fake;
        void RemoveGameIdGlobalParameter() override { Tell("no game id"); }
    };

    std::vector<std::string> Told;
    bool WantsLeaderboard = false, HasLeaderboard = true, HasLink = false;
    int Activations = 0;
    // Declared after Told and the flags, so it is destroyed before them, and a fake called while
    // the game shuts down still finds them. It is optional because a test may call Begin again for
    // another device.
    std::optional<tests::GamePlayer> Player;

    void Begin(const char* device = "phone") {
        Player.emplace(tests::Player::Setup{.Device = device});
        // By waiting first, the start of the game runs with its own services and leaves nothing in
        // Told.
        Player->WaitForScreen("game_screen");
        tests::ReplaceService<ITournamentsWrapper>(std::make_shared<Tournaments>(*this));
        tests::ReplaceService<IDeeplinkController>(std::make_shared<Links>(*this));
        tests::ReplaceService<IDailyChallengeCalendar>(std::make_shared<Calendar>(*this));
        tests::ReplaceService<IAwardsScreen>(std::make_shared<Awards>(*this));
        tests::ReplaceService<IScreenEventsSender>(std::make_shared<Displays>(*this));
        tests::ReplaceService<IEventsSender>(std::make_shared<RunEvents>(*this));
    }
    static ScreenManager& Screens() { return *ProjectContext::GetInstance<ScreenManager>(); }
    static bool IsLoadingShown() { return ProjectContext::GetInstance<LoadingWindow>()->IsShow(); }
    // Empties Told as it is read, so the next comparison sees only what came later.
    std::vector<std::string> TakeTold() { return std::exchange(Told, {}); }
    std::vector<std::string> OpenGallery() {
        bool isOpen = false;
        Screens().LoadGalleryScreen([&] { isOpen = true; }, GalleryScreenType::Main, "here");
        Player->WaitUntil("the gallery", [&] { return isOpen; });
        return TakeTold();
    }
};

TEST_F(MenuRequestsTest, ALeaderboardOrElseALinkTakesThePlaceOfTheGallery) {
    Begin();
    // Both are wanted at once, and the leaderboard goes first. Each is used up by its opening, so
    // the second round gets the link and the third request the gallery itself.
    WantsLeaderboard = HasLink = true;
    for (const char* opened : {"leaderboard", "link by force"}) {
        EXPECT_THAT(OpenGallery(), ElementsAre(opened));
        Player->Seconds(0.1);
        // The popup that stands for the leaderboard hides it at once.
        EXPECT_EQ(IsLoadingShown(), opened != std::string("leaderboard"));
        Player->Seconds(0.15);
        EXPECT_FALSE(IsLoadingShown());
        ProjectContext::GetInstance<ui::WindowsManager>()->CloseAll();
    }
    EXPECT_THAT(OpenGallery(), ElementsAre("gallery_screen from here"));
    EXPECT_EQ(Activations, 1);

    // A link that turns up while the game runs waits for the focus to come back, and then opens
    // without force.
    HasLink = true;
    Player->SetFocus(false);
    Player->Frames(2);
    EXPECT_THAT(Told, IsEmpty());
    Player->SetFocus(true);
    Player->Frames(2);
    EXPECT_THAT(Told, ElementsAre("link"));
}

TEST_F(MenuRequestsTest, TheGalleryOpensIfTheLeaderboardHasGoneMeanwhile) {
    Begin();
    WantsLeaderboard = true;
    // The leaderboard is still wanted though there's none to show, so the same request goes on to
    // the gallery after the vain try.
    HasLeaderboard = false;
    EXPECT_THAT(OpenGallery(), ElementsAre("leaderboard", "gallery_screen from here"));
}

TEST_F(MenuRequestsTest, RequestsOfTwoKindsBothOpenAndTheBackKeyReturns) {
    Begin();
    Screens().BackFromGameScreen(*ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel,
                                 [&] { Told.push_back("gallery is there"); });
    // Comes without a pause after the first request; neither may displace the other, and the
    // gallery's callback has run before the calendar opens.
    Screens().LoadDcCalendarScreen(ShowCalendarPlacement::banner, {}, false);
    Player->Seconds(0.5);
    EXPECT_THAT(Told, ElementsAre("no game id", "gallery_screen from game_screen", "gallery is there", "calendar"));
    EXPECT_TRUE(BackKey::IsEscapeActive());
}

TEST_F(MenuRequestsTest, TheBackKeyWorksOnWhenAnotherSceneOvertakesTheGallery) {
    Begin();
    Screens().LoadGalleryScreen({}, GalleryScreenType::Main, "here");
    // The Game scene is asked for before the gallery's turn comes, so the gallery never reports
    // itself. The back key must work again even so, or the player would be stuck without it.
    SceneHelper::LoadScene(ProjectScenes::Game);
    Player->Seconds(0.5);
    EXPECT_THAT(Told, IsEmpty());
    EXPECT_TRUE(BackKey::IsEscapeActive());
}

TEST_F(MenuRequestsTest, TheAwardsOpenOnceAndCloseByKeyOrButton) {
    for (auto [device, opening] : {std::pair{"phone", "awards swipe in"}, {"tablet", "awards fade in"}}) {
        Begin(device);
        Screens().LoadAwards();
        Player->Seconds(0.1);
        // The awards are already on top, so this second request must leave no trace in Told.
        Screens().LoadAwards();
        EXPECT_THAT(TakeTold(), ElementsAre(opening));
        EXPECT_EQ(ScreenManager::CurrentScreen(), ScreenType::Awards);
        Player->Back();
        Player->Seconds(0.1);
        EXPECT_THAT(TakeTold(), ElementsAre("awards close"));
        // Closed by the key, the awards can be opened again. BackFromAwards closes them as the key
        // does, but the gallery is also reported as the screen that follows.
        Screens().LoadAwards();
        Screens().BackFromAwards();
        EXPECT_THAT(TakeTold(), ElementsAre(opening, "awards close", "gallery_screen from awards_screen"));
    }
}

}  // namespace
}  // namespace vellicor::app
