/*
 * Takes sample events through their whole life, from waiting for conditions and packages to
 * launch, finish, popup and retirement. A test sets up a type and a config, moves the clock or
 * changes the host, and then reads the event's standing, the host's log and the sent reports as
 * strings. Reading the log or the reports also empties them, so each check sees just what happened
 * since the last one. A simulated restart keeps what was saved, which is how the tests tell stored
 * state from state held in memory.
 */
#include <fmt/format.h>

#include "host/DesktopHost.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "platform/app/IJexoAppController.h"
#include "services/server/Server.h"
#include "tests/liveops/events/kit/KitTest.h"

// Where a test expects five outcomes, they are those of the sample types cards, race, moves, team and map.
namespace vellicor::events {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

struct KitLifecycleTest : KitTest {
    // Returns a reference, so a test writes the threshold straight into the config; the enum's
    // value is the index into StartConditions.
    static uint32_t& Condition(MasterConfigEvent& config, EventConditionType kind) {
        return config.Meta->StartConditions[static_cast<uint32_t>(kind)];
    }
    // The count is the new total, not an increment. It is stored in the host before the call goes
    // out, so a listener sees the same number whether it takes the argument or asks the host.
    void WinLevels(uint32_t count) { Host->CompletedLevelsCountChanged(Host->WonLevels = count); }
    // Most tests of a finish need a seen banner: an event that times out unseen goes straight to
    // Finished, while a seen one stays Cached until the player has been told.
    std::shared_ptr<TimedEvent> LaunchSeen(TimedTypeInfo type) {
        auto event = Launch(std::move(type));
        event->OnBannerShown();
        return event;
    }
    // The gate is kept in the host so that a test can raise it after the launch. With the sample
    // gate an event is hidden at 0, locked at 3 and open at 5.
    std::shared_ptr<TimedEvent> LaunchGated(TimedTypeInfo type, uint32_t levels) {
        return Launch(std::move(type), [&] { (Host->Gate = std::make_shared<SampleGate>())->Reach(levels); });
    }
    // Restart alone delivers no config. Tests that want a changed config after the restart call
    // Restart and Configure themselves.
    void StartAgain() {
        Restart();
        Reconfigure();
    }
};

TEST_F(KitLifecycleTest, AnEventWaitsForItsConditionsAndLaunchesOnce) {
    Install(SampleMoves());
    Host->Segment = 1;
    MasterConfigEvent config = Config();
    Condition(config, EventConditionType::Levels) = 8;
    Configure({config});
    EXPECT_EQ(Standing(), "Cached Idle");
    EXPECT_EQ(Host->TakeLog(), "");
    const Words waiting = Reports("lo_state", {"state", "message"});
    EXPECT_THAT(std::span(waiting).first(2), ElementsAre("new", "wait"));
    EXPECT_EQ(waiting.back(), "wait all_downloaded");

    SetDay(2);
    WinLevels(8);
    EXPECT_EQ(Host->TakeLog(), "changed launched banner+ offer");
    // Each wait report adds one passed check to its message, from two entries up to five, before
    // the start is reported. The segment stays 0 in these reports and becomes 1 with the launch.
    EXPECT_THAT(Reports("lo_", {"name", "state", "segment_id", "message"}),
                ElementsAre("lo_state wait 0 conditions_passed,all_downloaded",
                            "lo_state wait 0 conditions_passed,all_downloaded,banner_valid",
                            "lo_state wait 0 conditions_passed,all_downloaded,banner_valid,res_valid",
                            "lo_state wait 0 conditions_passed,all_downloaded,banner_valid,res_valid,loc_valid",
                            "lo_start 1", "lo_state active 1"));
    // Waiting doesn't move the end: the event launched on day 2 and still finishes on day 7, so
    // this player gets five days of it.
    EXPECT_EQ(FromUnixTimestamp(Current()->FinishDate()), Monday.AddDays(7));

    // Both values that led to the launch are taken back. The stored event must not ask for them
    // again: it stays launched with zero levels won and keeps segment 1.
    Host->Segment = 0;
    Host->WonLevels = 0;
    StartAgain();
    EXPECT_EQ(Host->TakeLog(), "launched banner+ offer");
    EXPECT_THAT(Reports("lo_start", {}), IsEmpty());
    EXPECT_EQ(Current()->Segment(), 1u);
    EXPECT_EQ(Current()->Wallet().Balance(), 3u);
}

// Each digit is the duration in days after one step: 7 and 5 come while the event waits, 3 after
// its launch and 3 again after a restart. A running event keeps its 5 at first; after the restart
// the first two types take the 3, which gives 7553, and the others stay at 7555.
TEST_F(KitLifecycleTest, ANewDurationCountsUntilTheStartOrAtEachStart) {
    EXPECT_THAT(ForEachType([&](TimedTypeInfo type) {
                    Install(std::move(type));
                    MasterConfigEvent config = Config();
                    Condition(config, EventConditionType::Levels) = 1;
                    std::string days;
                    auto configure = [&](uint32_t duration) {
                        config.Meta->DurationSec = duration * Day;
                        Configure({config});
                        days += std::to_string(Current()->Duration() / Day);
                    };
                    configure(7);
                    configure(5);
                    WinLevels(1);
                    configure(3);
                    Restart();
                    configure(3);
                    return days;
                }),
                ElementsAre("7553", "7553", "7555", "7555", "7555"));

    Install(SampleMoves());
    // With the server down no package arrives, so the event is still waiting when its duration
    // drops to one day. Day 1 is then its end, without any launch.
    services::Server::Current().Fail("content", services::Fault::Down);
    MasterConfigEvent config = Config();
    Controller->SetEvents({config});
    config.Meta->DurationSec = Day;
    Controller->SetEvents({config});
    SetDay(1);
    EXPECT_EQ(Standing(), "Finished Timeout") << "an event that still waits for its packages ends at its new time";
}

TEST_F(KitLifecycleTest, AnEventThatIsFoundOverIsShownOnlyIfThePlayerHasSeenIt) {
    // The callback decides what the player saw before the game was closed. It is a plain function
    // pointer, so the lambdas passed in can't capture anything and work on the event alone.
    auto foundOver = [&](void (*see)(TimedEvent&)) {
        return ForEachType([&](TimedTypeInfo type) {
            see(*Launch(std::move(type)));
            Close();
            // Day 8 lies between the end on day 7 and the forced close on day 9, so the timeout is
            // first noticed at the next start and the close plays no part.
            SetDay(8);
            StartAgain();
            return Standing();
        });
    };
    EXPECT_THAT(foundOver([](TimedEvent&) {}), Each("Finished Timeout"));
    EXPECT_THAT(foundOver([](TimedEvent& event) { event.OnBannerShown(); }), Each("Cached Timeout"));
    // Opening the screen without seeing the banner counts as having seen the event only for the
    // last three types.
    EXPECT_THAT(
        foundOver([](TimedEvent& event) { event.MarkScreenShown(); }),
        ElementsAre("Finished Timeout", "Finished Timeout", "Cached Timeout", "Cached Timeout", "Cached Timeout"));
}

TEST_F(KitLifecycleTest, AFinishThatNobodyHasSeenRetiresTheEventAtOnce) {
    EXPECT_THAT(ForEachType([&](TimedTypeInfo type) {
                    // Launch is used here instead of LaunchSeen, so the banner was never shown
                    // when the win comes. Only the third type keeps such an event for later.
                    Launch(std::move(type))->Lifecycle().OnCompleted();
                    return Standing();
                }),
                ElementsAre("Finished Complete", "Finished Complete", "Cached Complete", "Finished Complete",
                            "Finished Complete"));
    EXPECT_THAT(
        ForEachType([&](TimedTypeInfo type) {
            // At 3 the event is locked, and MarkValueShown records that the player saw it so. For
            // the first and fourth types this is enough to keep the event after its timeout.
            LaunchGated(std::move(type), 3)->Gradual().MarkValueShown();
            SetDay(7);
            return Standing();
        }),
        ElementsAre("Cached Timeout", "Finished Timeout", "Finished Timeout", "Cached Timeout", "Finished Timeout"));
}

TEST_F(KitLifecycleTest, TheFinishPopupShowsOnceAndThenTheEventRetiresInItsTypesOrder) {
    EXPECT_THAT(ForEachType([&](TimedTypeInfo type) {
                    const auto event = LaunchSeen(std::move(type));
                    EXPECT_FALSE(event->TryShowFinishPopupFromStartScreen({}));
                    SetDay(7);
                    EXPECT_EQ(Host->TakeLog(), "changed offer");
                    EXPECT_THAT(Reports("lo_", {"name", "reason", "state"}),
                                ElementsAre("lo_finish time", "lo_state time_out"));
                    // A timeout is told on the start screen only. A win can be told on the win
                    // screen, as the next test does.
                    EXPECT_FALSE(event->TryShowFinishPopupFromWinScreen({}));
                    EXPECT_TRUE(event->TryShowFinishPopupFromStartScreen([&] { Host->Note("done"); }));
                    // The popup counts as shown as soon as it opens, not when it closes, so a
                    // second request fails while the first popup is still up.
                    EXPECT_FALSE(event->TryShowFinishPopupFromStartScreen({}));
                    EXPECT_EQ(Host->TakeLog(), "Lose@g_startscreen");
                    EXPECT_EQ(Standing(), "PreRemoved Timeout");

                    // The handler is taken out of the host before it runs, so the host holds none
                    // during the call and it can't run twice. The bar noted next separates what
                    // the closing caused from what the hidden banner causes.
                    std::exchange(Host->ClosePopup, {})();
                    Host->Note("|");
                    // Hiding twice must not retire the event twice: no log below repeats an entry
                    // after the bar. The last type has already retired when its popup closes, so
                    // nothing follows its bar.
                    event->OnBannerHide();
                    event->OnBannerHide();
                    // Day 10 is past the forced close on day 9, which must find nothing left to do
                    // or to report.
                    SetDay(10);
                    EXPECT_EQ(Standing(), "Finished Timeout");
                    EXPECT_EQ(DownloadedCount(event->Config()), 0);
                    EXPECT_THAT(Sent.Take("lo_"), IsEmpty());
                    const std::string log = Host->TakeLog();
                    // The same config arrives again, but a retired event must not be created from
                    // it a second time.
                    StartAgain();
                    EXPECT_FALSE(Current());
                    return log;
                }),
                ElementsAre("banner- done | banner- finished terminated widget-",
                            "banner- done | finished banner- terminated widget-",
                            "banner- done | finished banner- terminated widget-",
                            "banner- done | finished banner- terminated widget-",
                            "finished banner- terminated widget- changed done |"));
}

TEST_F(KitLifecycleTest, AfterAWinPopupElsewhereTheEventGoesWhenItsBannerIsSeenOrAtTheNextStart) {
    auto winAndClose = [&] {
        const auto event = LaunchSeen(SampleMoves());
        event->Lifecycle().OnCompleted();
        event->TryShowFinishPopupFromWinScreen({});
        std::exchange(Host->ClosePopup, {})();
        EXPECT_EQ(Host->TakeLog(), "changed offer Win@g_event_winscreen");
        return event;
    };
    // The popup was shown on the win screen, so the event stays until its banner is next seen.
    // That sighting ends it without a second popup.
    winAndClose()->OnBannerShown();
    EXPECT_EQ(Standing(), "Finished Complete");

    // The config is copied out because the returned pointer is dropped at once, and the packages
    // still have to be counted after the restart.
    const MasterConfigEvent config = winAndClose()->Config();
    StartAgain();
    EXPECT_EQ(Standing(), "Finished Complete");
    // An empty log means that the event went without being launched or showing its banner first.
    // Its packages and its progress file go with it.
    EXPECT_EQ(Host->TakeLog(), "");
    EXPECT_EQ(DownloadedCount(config), 0);
    EXPECT_FALSE(HasFile("progresses/7"));
}

TEST_F(KitLifecycleTest, TwoDaysAfterItsEndAnEventClosesWhateverIsOpenOfIt) {
    EXPECT_THAT(
        ForEachType([&](TimedTypeInfo type) {
            const auto event = LaunchSeen(std::move(type));
            event->SetOpen(EventWindow::Screen, true);
            event->SetOpen(EventWindow::PromoPopup, true);
            // The event ends on day 7, so 8.9 and 9 lie on either side of the two-day limit. What
            // stands before the bar belongs to the finish, and what follows it to the forced
            // close.
            SetDay(8.9);
            Host->Note("|");
            SetDay(9);
            EXPECT_THAT(Reports("lo_state", {"state"}), ElementsAre("time_out", "terminated"));
            EXPECT_EQ(event->ReasonNotToOpen(), "After event was terminated");
            return Host->TakeLog();
        }),
        ElementsAre("changed close-PromoPopup offer | banner- finished terminated close-Screen start-screen widget-",
                    "changed offer | banner- terminated close-PromoPopup close-Screen start-screen widget-",
                    "changed offer | finished banner- terminated widget- close-PromoPopup close-Screen start-screen",
                    "changed offer | banner- terminated widget- close-PromoPopup close-Screen start-screen",
                    "changed offer | finished banner- terminated widget- close-PromoPopup close-Screen start-screen"));

    LaunchSeen(SampleMoves());
    Close();
    // The game stays closed over both the end and the limit, so one start has to handle both.
    // Termination is reported first, and the finish with its reason and state comes after it.
    SetDay(9);
    StartAgain();
    const Words reports = Reports("lo_", {"reason", "state"});
    EXPECT_THAT(std::span(reports).last(3), ElementsAre("terminated", "time", "time_out"));
    EXPECT_EQ(Standing(), "Finished Timeout");
}

TEST_F(KitLifecycleTest, ALateWinCountsUnlessTheTypeRefusesIt) {
    EXPECT_THAT(
        ForEachType([&](TimedTypeInfo type) {
            const auto event = LaunchSeen(std::move(type));
            SetDay(7);
            // The event has already timed out here and is kept only because its banner was seen.
            // The fourth type holds on to the timeout; for the others the win replaces it.
            event->Lifecycle().OnCompleted();
            return Standing();
        }),
        ElementsAre("Cached Complete", "Cached Complete", "Cached Complete", "Cached Timeout", "Cached Complete"));
}

TEST_F(KitLifecycleTest, ATypeMayTurnATimeoutIntoAWinWhichIsThenHandledOnce) {
    // The first way answers the timeout with another reason. The second completes the event from
    // inside the finish, so the timeout that is under way must notice this: one report with the
    // reason win is expected, and none with time.
    for (const Action& prepare : std::vector<Action>{
             [&] { Host->TimeoutReason = FinishReason::Complete; },
             [&] { Host->BeforeFinish = [](TimedEvent& event) { event.Lifecycle().OnCompleted(); }; }}) {
        LaunchSeen(SampleTeam());
        prepare();
        SetDay(7);
        EXPECT_EQ(Standing(), "Cached Complete");
        EXPECT_EQ(Host->TakeLog(), "changed offer");
        EXPECT_THAT(Reports("lo_finish", {"reason"}), ElementsAre("win"));
    }
}

// The event was running and seen, and the host calls it complete only after that. At the next
// start the third type retires without logging a launch, while the fifth launches fully, finishes
// and stays.
TEST_F(KitLifecycleTest, AnEventThatIsFoundCompleteFinishesDuringItsLaunch) {
    auto foundComplete = [&](TimedTypeInfo type) {
        LaunchSeen(std::move(type));
        Host->IsComplete = true;
        StartAgain();
        return Standing() + ": " + Host->TakeLog();
    };
    EXPECT_EQ(foundComplete(SampleMoves()), "Finished Complete: changed finished banner- terminated widget- changed");
    EXPECT_EQ(foundComplete(SampleMap()), "Cached Complete: launched banner+ offer changed offer");
}

TEST_F(KitLifecycleTest, AForbiddenLaunchFreezesARunningEventOnlyForSomeTypes) {
    auto runsOn = [&](bool isSynced) {
        return ForEachType([&](TimedTypeInfo type) {
            const auto event = Launch(std::move(type));
            // The comma keeps both calls under the one condition. The flag has to be saved because
            // it is judged after a restart.
            if (isSynced) event->SetFlag(EventFlag::ConditionsPassedFromSync), event->SaveFlags();
            MasterConfigEvent config = event->Config();
            Condition(config, EventConditionType::ImpossibleToLaunch) = 1;
            Restart();
            Configure({config});
            // Current() is asked again because the old pointer belongs to the time before the
            // restart. That old event still supplies the unchanged config, which lifts the ban in
            // the next step.
            const bool isFrozen = !Current()->IsCanShowFullUi();
            Configure({event->Config()});
            return !isFrozen ? "runs" : Current()->IsCanShowFullUi() ? "thaws" : "frozen";
        });
    };
    // The fourth type stays frozen even when the ban is lifted. With the synced flag it thaws, but
    // the first type, which ran on before, then freezes during the ban as well.
    EXPECT_THAT(runsOn(false), ElementsAre("runs", "runs", "runs", "frozen", "runs"));
    EXPECT_THAT(runsOn(true), ElementsAre("thaws", "runs", "runs", "thaws", "runs"));
}

TEST_F(KitLifecycleTest, ATypeMayCheckItsConditionsAgainUntilTheLaunch) {
    EXPECT_THAT(ForEachType([&](TimedTypeInfo type) {
                    Install(std::move(type));
                    Host->WonLevels = 8;
                    MasterConfigEvent config = Config();
                    Condition(config, EventConditionType::Levels) = 8;
                    // Eight of eight levels are won at this moment, so the conditions pass once.
                    // The restart follows before the launch, and with the count back at 0 only the
                    // first type returns to waiting.
                    Controller->SetEvents({config});
                    Host->WonLevels = 0;
                    Restart();
                    Configure({config});
                    const std::string standing = Standing();
                    WinLevels(8);
                    EXPECT_EQ(Standing(), "Cached Active");
                    return standing;
                }),
                ElementsAre("Cached Idle", "Cached Active", "Cached Active", "Cached Active", "Cached Active"));
}

TEST_F(KitLifecycleTest, TheScreenOfAFinishedEventOpensOnlyForSomeTypes) {
    EXPECT_THAT(ForEachType([&](TimedTypeInfo type) {
                    const auto event = LaunchSeen(std::move(type));
                    EXPECT_EQ(event->ReasonNotToOpen(), "");
                    SetDay(7);
                    // An empty reason means that the screen may open. The first two types allow
                    // this after the finish until the banner has been shown once more; the others
                    // refuse from the finish on.
                    const std::string first = event->ReasonNotToOpen();
                    event->OnBannerShown();
                    EXPECT_EQ(event->HasFlag(EventFlag::BannerShownAfterFinish), Type->Lifecycle.BannerRetires);
                    return first + "/" + event->ReasonNotToOpen();
                }),
                ElementsAre("/After visit main screen on finish event", "/After visit main screen on finish event",
                            "Event State is not active/Event State is not active",
                            "Event State is not active/Event State is not active",
                            "Event is not playable/Event is not playable"));
}

TEST_F(KitLifecycleTest, ATypeMayShowItsBannerFirstAndLetThePlayerWaitForTheRest) {
    Install(SampleCards());
    Host->LaunchesWithBanner = true;
    MasterConfigEvent config = Config();
    Configure({config});
    Restart();
    // Only one package is taken away, so the banner can still show while the event isn't complete.
    Controller->Core().Packages->RemovePackage(config.Packages[1]);
    Controller->SetEvents({config});
    // The call succeeds although only the loading window appears. The request is remembered with
    // its source, so the screen opens as screen7@banner once the missing package is back.
    EXPECT_TRUE(Controller->Screens().TryOpenEventScreen(*Current(), "banner"));
    EXPECT_EQ(Host->TakeLog(), "banner+ offer loading");
    Configure({config});
    EXPECT_EQ(Host->TakeLog(), "screen7@banner");
}

TEST_F(KitLifecycleTest, ADownloadIsTriedAgainOnAFullDiskUnlessTheTypeChecksTheSpace) {
    // With no free bytes the packages can't be stored. A type that checks first shows the message
    // alone; one that doesn't opens the loading window, and the failed download brings the
    // message.
    host::DesktopHost::Running().GetDevice().Settings().FreeDiskBytes = 0;
    auto open = [&](bool checksDiskSpace) {
        TimedTypeInfo type = SampleCards();
        type.Lifecycle.OpenerChecksDiskSpace = checksDiskSpace;
        const auto event = Launch(type);
        Controller->Screens().TryOpenEventScreen(*event, "banner");
        return Host->TakeLog();
    };
    EXPECT_EQ(open(true), "NoDiskSpace");
    EXPECT_EQ(open(false), "loading NoDiskSpace");
}

TEST_F(KitLifecycleTest, ABannerThatShowsIsNotRequestedAgainUnlessTheTypeLeavesThatToTheCarousel) {
    const auto event = LaunchSeen(SampleBook());
    Controller->Banners().RequestShowBanner(*event);
    // The qualified name runs KitEvent's own handling even where the type overrides it. Of the
    // three requests, the one between this call and the matching hide is dropped, which leaves two
    // entries in the log.
    event->KitEvent::OnBannerShown();
    Controller->Banners().RequestShowBanner(*event);
    event->KitEvent::OnBannerHide();
    Controller->Banners().RequestShowBanner(*event);
    EXPECT_EQ(Host->TakeLog(), "banner+ banner+");

    const auto banners = Controller->Banners().GetVisibleBannersNew();
    EXPECT_EQ(banners.size(), 1u);
    event->OnBannerHide();
    EXPECT_THAT(Controller->Banners().GetVisibleBannersNew(), IsEmpty());
}

TEST_F(KitLifecycleTest, ThePromoPopupShowsOnceForAnEventThatIsStillUnknown) {
    auto promos = [&](PromoPopupShowMode mode, TimedTypeInfo type) {
        Setup.PromoPopupShowMode = mode;
        Install(std::move(type));
        Configure({Config(1), Config(2), Config(3)});
        Current(2)->MarkScreenShown();
        std::string shown;
        // Event 1 is asked twice in a row and event 2 has already been seen, so one round gives
        // 13. The restart after each round shows that the second round adds nothing, and that the
        // flags read at the end were saved.
        for (int start = 0; start < 2; ++start, StartAgain()) {
            for (uint32_t id : {1, 1, 2, 3}) {
                if (Current(id)->TryShowPromoPopupFromStartScreen({})) shown += std::to_string(id);
            }
        }
        Host->ClosePopup = {};
        return fmt::format("{} flags {}", shown, Controller->Ledger().CommonFlags());
    };
    EXPECT_EQ(promos(PromoPopupShowMode::EveryEvent, SampleMoves()), "13 flags 2");
    EXPECT_EQ(promos(PromoPopupShowMode::FirstEventOnly, SampleMap()), "1 flags 1");
    EXPECT_EQ(promos(PromoPopupShowMode::Disabled, SampleMoves()), " flags 0");
    EXPECT_EQ(promos(PromoPopupShowMode::EveryEvent, SampleRace()), " flags 0");
}

TEST_F(KitLifecycleTest, AGradualLaunchHidesThenLocksThenOpensAnEvent) {
    Setup.PromoPopupShowMode = PromoPopupShowMode::EveryEvent;
    Install(SampleMoves());
    Host->Gate = std::make_shared<SampleGate>();
    MasterConfigEvent config = Config();
    // The 99 levels are never won. The event launches all the same because the gate takes the
    // place of this condition, but it starts hidden, so the log has no banner.
    Condition(config, EventConditionType::Levels) = 99;
    Configure({config});
    const auto event = Current();
    EXPECT_EQ(Host->TakeLog(), "changed launched");
    EXPECT_FALSE(event->IsCanShowBanner());

    Host->Gate->Reach(3);
    EXPECT_TRUE(event->IsCanShowBanner());
    EXPECT_TRUE(event->Gradual().IsLocked());
    EXPECT_FALSE(event->AcceptsLevel({}));
    event->Gradual().MarkValueShown();
    EXPECT_EQ(event->Gradual().ShownValue(), 3u);

    Host->Gate->Reach(5);
    EXPECT_TRUE(event->AcceptsLevel({}));
    EXPECT_FALSE(event->TryShowPromoPopupFromStartScreen({})) << "not before the banner has shown the unlocking";
    event->Gradual().MarkUnlockShown(true);
    EXPECT_TRUE(event->TryShowPromoPopupFromStartScreen({}));
    Host->ClosePopup = {};

    // Here MarkValueShown is never called, so there is no lock to animate away. Reaching 5 sets
    // the flag by itself, and nothing has to wait for the banner.
    LaunchGated(SampleMoves(), 3);
    Host->Gate->Reach(5);
    EXPECT_TRUE(Current()->HasFlag(EventFlag::GradualBannerAnimationShown)) << "the player never saw the lock";
}

TEST_F(KitLifecycleTest, WhoIsLockedByALaterGradualLaunchDependsOnTheType) {
    EXPECT_THAT(ForEachType([&](TimedTypeInfo type) {
                    // The gate stays at 0, but the player is marked as having seen both banner and
                    // screen. After the restart this opens the event for every type but the
                    // fourth, which stays locked.
                    const auto event = LaunchGated(std::move(type), 0);
                    event->OnBannerShown();
                    event->MarkScreenShown();
                    StartAgain();
                    return (Current()->Gradual().IsLocked() ? "locked: " : "open: ") + Host->TakeLog();
                }),
                ElementsAre("open: launched banner+ offer", "open: launched banner+ offer",
                            "open: launched banner+ offer", "locked: launched", "open: launched banner+ offer"));

    // Without a way to show the lock, the gate counts as passed at once, though it was never
    // raised.
    const auto withoutLockedPopup = Launch(SampleTeam(), [&] {
        Host->Gate = std::make_shared<SampleGate>();
        Host->CanShowLocked = false;
    });
    EXPECT_TRUE(withoutLockedPopup->Gradual().IsPassed());
}

TEST_F(KitLifecycleTest, ABannerIsReportedAgainInANewSessionAndForSomeTypesWhenItUnlocks) {
    auto reports = [&](TimedTypeInfo type) {
        // Gaining focus at 3 sends the first report, for the locked banner. Unlocking at 5 sends a
        // second one only for the first type.
        LaunchGated(std::move(type), 3)->BannerAnalytics().OnFocusChanged(true);
        Host->Gate->Reach(5);
        return Reports("lo_show_banner", {}).size();
    };
    EXPECT_EQ(reports(SampleCards()), 2u);
    EXPECT_EQ(reports(SampleMoves()), 1u);
    // The earlier reports have been read, so the single one found afterwards comes from these two
    // state changes, with no new change of focus.
    Controller->OnSessionStateChanged(platform::JexoSessionState::merged);
    Controller->OnSessionStateChanged(platform::JexoSessionState::started);
    EXPECT_EQ(Reports("lo_show_banner", {}).size(), 1u);
}

}  // namespace
}  // namespace vellicor::events
