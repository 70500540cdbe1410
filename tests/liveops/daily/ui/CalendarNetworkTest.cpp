/*
 * Checks how the calendar behaves when level packs or cup pictures have to come over the network
 * and are slow, refused or absent. The fixtures first take the content away, by deleting cached
 * packs or by moving the clock to months whose cups the device lacks. The tests then set faults on
 * the simulated services or cut the connection, and watch the spinner, popups, toasts and sent
 * events. Each wait must end in the content, in a message or in the player turning away, and leave
 * the calendar usable.
 */
#include <atomic>
#include <filesystem>

#include "engine/input/Input.h"
#include "liveops/daily/content/DailyChallengeMessages.h"
#include "liveops/daily/ui/DailyChallengeCupWindow.h"
#include "services/AwardsCatalogue.h"
#include "tests/liveops/daily/ui/CalendarTest.h"

namespace vellicor::daily {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The reachability belongs to the whole application, so it stays as set until the next call.
void SetOnline(bool isOnline) {
    ApplicationUtils::SetInternetReachability(isOnline ? NetworkReachability::ViaLocalNetwork
                                                       : NetworkReachability::NotReachable);
}

struct MissingPackTest : CalendarTest {
    MissingPackTest() {
        // Deletes the files but leaves their entries in the cache's list, so the game has to
        // notice that a listed pack is gone.
        for (const auto& [id, file] : ProgressStore().CacheManagerData().CachedFiles) {
            std::filesystem::remove(DailyChallengeDataProvider::PackPath(id));
        }
    }
    void PressPlay() {
        OpenAndSettle();
        Player.Tap("Play/Button");
    }
    static bool IsLoading() { return Window().PlayButton().IsLoading(); }
};

TEST_F(MissingPackTest, PlayWaitsForThePackAndThenStartsTheLevel) {
    Server().Fail("daily", Fault::Slow);
    PressPlay();
    // The spinner shows at once, but the popover waits until the delay is noticeable: it is absent
    // after 0.5 seconds and present after 1.3.
    Player.Seconds(0.5);
    EXPECT_TRUE(Player.TryFind("Spinner"));
    EXPECT_FALSE(Player.TryFind("Popover/Box"));
    Player.Seconds(0.8);
    const Node* popover = Player.Find("Popover/Box");
    // The first input target under the popover must be part of it, otherwise a tap on it would go
    // through to a day.
    EXPECT_TRUE(App().GetInput().TargetsAt(Player.Place(popover)).front()->IsInside(popover))
        << "a day may lie beneath";
    Player.Keep("calendar-loading");
    Player.WaitForScreen("game_screen");
    // One press counts as one play, however long the pack took.
    EXPECT_EQ(Sent.Take("dc_calendar_play").size(), 1);
}

TEST_F(MissingPackTest, TurningThePageGivesTheWaitUp) {
    Server().Fail("daily", Fault::Slow);
    PressPlay();
    Player.Tap("Top/Previous");
    EXPECT_TRUE(Window().Pager().IsJumpActive());
    // Long enough for the slow answer to arrive. It must not start a level that the player has
    // turned away from.
    Player.Seconds(12);
    EXPECT_EQ(TopScreen(), "dc_calendar");
    EXPECT_FALSE(Player.TryFind("Spinner"));
    EXPECT_TRUE(Player.Find("Play/Button")->Get<Button>()->IsInteractable());
}

TEST_F(MissingPackTest, EveryWayOfNotGettingItEndsInOnePopup) {
    // The catalogue names March 2026, but the list between Content and Cdn stays empty, so the
    // pack has no file to load.
    const auto withoutFiles = [] {
        Server().Host("daily").Get("/*", [](const auto&) {
            return services::Reply::Record(DailyChallengeBackendResponseModel{
                .Content = {{GetMonthUnixDate({2026, 3, 1}), 77, 202603, 1}}, .Cdn = {"http://content.localhost/"}});
        });
    };
    // Reports is the number of dc_no_content events. Being offline is not reported, while the
    // three failures of a server or its data are reported once each.
    const struct {
        const char* What;
        Action Prepare;
        const char* Popup;
        size_t Reports;
    } cases[] = {
        {"no connection", [] { SetOnline(false); }, "dc_no_internet", 0},
        {"no catalogue", [] { Server().Fail("daily", Fault::Error); }, "dc_download_error", 1},
        {"no pack", [] { Server().Fail("content", Fault::Error); }, "dc_download_error", 1},
        {"a month without its file", withoutFiles, "dc_download_error", 1},
    };
    // The calendar is opened once for all cases, so each failure must leave it ready for the next
    // press.
    OpenAndSettle();
    for (const auto& failure : cases) {
        SCOPED_TRACE(failure.What);
        // Undoes the failures of the first two cases before the next one is prepared.
        SetOnline(true);
        Server().Fail("daily", Fault::None);
        failure.Prepare();
        Player.Tap("Play/Button");
        Player.WaitForScreen(failure.Popup, 120);
        Player.Seconds(0.6);
        EXPECT_FALSE(IsLoading());
        EXPECT_EQ(Sent.Take("dc_no_content").size(), failure.Reports);
        Player.Tap("OK");
        Player.Seconds(0.5);
        ASSERT_EQ(TopScreen(), "dc_calendar");
    }
}

// The banner only opens the calendar. The calendar fetches the pack and starts the level, so the
// play names the calendar as its source.
TEST_F(MissingPackTest, TheBannerLeavesTheDownloadToTheCalendar) {
    Player.Tap("Daily challenge");
    Player.WaitForScreen("dc_calendar");
    Player.WaitForScreen("game_screen");
    EXPECT_THAT(Sent.Take("dc_calendar_play"), ElementsAre(HasSubstr(R"("source":"calendar")")));
}

// The clock moves on to months whose cups the server lists, but does not hand out.
struct MissingCupTest : CalendarTest {
    void OpenOnUnseenCup() {
        // The server answers with "not found" until a test sets ServesCups. From then on it hands
        // out the real picture bundles.
        Server().Host("awards").Get("/pictures/*", [this](const services::Request& request) {
            if (!ServesCups) return services::Reply::NotFound();
            return services::Reply::File(services::AwardsCatalogue::PicturesFolder(), request.Rest + ".bundle");
        });
        Player.SetDate({2026, 6, 10});
        Player.Seconds(1);
        OpenCalendar();
    }
    // The handler reads ServesCups through this, and the members of this class are destroyed
    // before the fixture's player. The game must therefore be stopped here, before the flag is
    // gone.
    ~MissingCupTest() override { Player.Stop(); }

    // Atomic, because the server may answer on another thread than the one that runs the test.
    std::atomic<bool> ServesCups = false;
};

TEST_F(MissingCupTest, OfflineTheCalendarSaysSoOnceAndShowsTheCupWhenItCan) {
    OpenOnUnseenCup();
    SetOnline(false);
    Player.Seconds(1.2);
    EXPECT_TRUE(Player.TryFind("You’re offline"));
    Player.Keep("calendar-offline");
    // Waits until the toast is gone and then turns to May. Another page without its cup must not
    // bring the message a second time.
    Player.Seconds(5.2);
    Turn("Previous");
    Player.Seconds(1.2);
    EXPECT_FALSE(Player.TryFind("You’re offline"));
    EXPECT_THAT(Sent.Take("dc_toast_show"), ElementsAre(HasSubstr(R"("screen":"calendar","type":"offline")")));

    ServesCups = true;
    SetOnline(true);
    // Nothing is pressed here: once the connection is back, the calendar has to fetch the cup by
    // itself. The picture is that of May, the page turned to above.
    Player.WaitUntil("the cup", [] { return Cup().GetSprite() && Cup().Alpha() == 1; });
    Player.Frames(2);
    EXPECT_THAT(Cup().GetSprite()->Name(), HasSubstr("05-blossom"));
    EXPECT_FALSE(Player.TryFind("Placeholder"));
}

TEST_F(MissingCupTest, OnlineItWaitsSixSecondsBeforeItComplains) {
    OpenOnUnseenCup();
    // At 5.2 seconds only the placeholder is shown. The further 1.5 seconds bring the total to
    // 6.7, past the limit of six.
    Player.Seconds(5.2);
    Player.Keep("calendar-placeholder");
    EXPECT_THAT(Sent.Take("dc_toast_show"), IsEmpty());
    Player.Seconds(1.5);
    EXPECT_TRUE(Player.TryFind("The cup didn’t load"));
    Player.Tap("Toast/Close");
    Player.Seconds(0.4);
    EXPECT_FALSE(Player.TryFind("The cup didn’t load"));
}

TEST_F(MissingCupTest, ACupIsAwardedEvenWithoutItsPicture) {
    OpenOnUnseenCup();
    SetOnline(false);
    // April is won while its picture cannot be loaded. The window says so instead of showing the
    // cup, and collecting it must still store the award.
    SolveDays({2026, 4, 1}, 30);
    Player.WaitForScreen("dc_get_award");
    Player.Seconds(1.5);
    EXPECT_TRUE(Player.TryFind("The cup is yours. Go online to see it."));
    Player.Keep("cup-offline");
    Player.Tap("Collect");
    Player.Seconds(0.5);
    EXPECT_TRUE(Window().GetSubscribeState());
    EXPECT_TRUE(ProgressStore().GetProgressForMonth({2026, 4, 1}).IsAwardReceived);
}

TEST_F(CalendarTest, ACatalogueWithoutPicturesIsNotAskedForAgainAndAgain) {
    // Counted by the server's handler and read by the test, hence atomic.
    std::atomic<int> requests = 0;
    Server().Host("awards").Post("/api/v1/awards", [&](const auto&) {
        ++requests;
        return services::Reply::Record(awards::AwardsCatalogResponseModel{});
    });
    ProjectContext::GetInstance<awards::AwardsManager>()->UpdateAwardsCatalogForced();
    Player.Seconds(1);
    Player.SetDate({2026, 6, 10});
    OpenAndSettle();
    // The calendar has settled by now, so any later request would be a repeated one caused by the
    // empty catalogue.
    const int before = requests;
    Player.Seconds(3);
    EXPECT_EQ(requests, before);
    // The handler holds a reference to the local counter, so the game must stop before the test
    // returns.
    Player.Stop();
}

// The large pictures of past months are not on the device yet.
TEST_F(CalendarTest, ACupThatArrivesTooLateIsNotShown) {
    auto* window = Windows().Open<DailyChallengeCupWindow>(DailyChallengeCupWindowSettings{{2026, 3, 1}}, true);
    auto& cup = *window->GetView()->GetInChildren<DailyChallengeCupImage>();
    cup.LoadCupSprite({2026, 2, 1});
    ASSERT_FALSE(cup.Picture().GetSprite());
    // Clears the cup while its picture is still loading. The late answer must be dropped and not
    // fill the empty place.
    cup.ClearCupSprite();
    Player.Seconds(0.5);
    EXPECT_FALSE(cup.Picture().GetSprite());

    cup.LoadCupSprite({2025, 12, 1});
    // The second request replaces the first, so January's picture must be the one left, whichever
    // of the two arrives last.
    cup.LoadCupSprite({2026, 1, 1});
    Player.Seconds(0.5);
    EXPECT_THAT(cup.Picture().GetSprite()->Name(), HasSubstr("01-snow"));
}

}  // namespace

}  // namespace vellicor::daily
