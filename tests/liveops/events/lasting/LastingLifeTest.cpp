/*
 * Follows a book and a feast through their states, from waiting to cleared away. Tests launch an
 * event, move the clock with SetDay, and compare its Standing, the log in Game and the reports
 * that were sent. ForBoth runs a scene for both kinds and gathers the outcomes, so a pair in
 * ElementsAre means book, then feast. The usual event ends at day 7, and an end that nobody looks
 * at is cleared away by day 9. Resetting Type stands for closing the game, and Restart brings back
 * what was saved.
 */
#include "liveops/events/core/common/EventDeeplink.h"
#include "liveops/events/kit/EventBannersProvider.h"
#include "liveops/events/kit/ui/GradualTools.h"
#include "platform/app/IJexoAppController.h"
#include "tests/liveops/events/lasting/LastingTest.h"
#include "tests/support/ExpectLogged.h"

// The states of a book and of a preparation, from the configuration to the end.

namespace vellicor::events {
namespace {

using testing::Each, testing::ElementsAre, testing::IsEmpty;

class LastingLifeTest : public LastingTest {
protected:
    std::string Joined(const Words& words) { return fmt::format("{}", fmt::join(words, "; ")); }
    std::string Ending() { return Joined(Reports("lo_", {"name", "state", "reason", "message"})); }
};

TEST_F(LastingLifeTest, AnEventStartsAtItsDateAndShowsItselfOnceItsPackagesHaveCome) {
    for (Kind kind : {Kind::Book, Kind::Feast}) {
        Begin(kind);
        Type->SetEvents(Configs = {Config()});
        EXPECT_EQ(Standing(), "Active");
        EXPECT_EQ(Current()->FinishDate(), ToUnixTimestamp(Monday.AddDays(7)));
        // Active follows from the date alone. Until its packages are there, the event shows no
        // banner and the processor doesn't list it.
        EXPECT_FALSE(Current()->IsCanShowBanner());
        EXPECT_THAT(Type->Processor().GetEventsInfos(), IsEmpty());
        Player.Frames(8);
        EXPECT_EQ(Game->TakeLog(), "banner- launched banner+ offer");
        // The list shrinks by one thing at a time: the start condition, then banner, packs and
        // levels. With nothing left to wait for, the state becomes active.
        EXPECT_THAT(Reports("lo_state", {"state", "message"}),
                    ElementsAre("new", "wait wait_condition,download_banner,download_packs,download_levels",
                                "wait download_banner,download_packs,download_levels",
                                "wait download_packs,download_levels", "wait download_levels", "active"));
        EXPECT_EQ(Current()->Texts().Own("title"), kind == Kind::Book ? "Tale" : "Feast");
        EXPECT_THAT(Type->GetCachedEvents(), ElementsAre(Id));
        EXPECT_EQ(Type->Processor().GetEventsInfos().at(0).LevelsMode, EventLevelMode::Any);

        // The start is reported at the first showing, and that fact has to be saved: the second
        // showing, after a restart, sends no other report.
        Current()->OnBannerShown();
        Restart();
        Current()->OnBannerShown();
        EXPECT_THAT(Reports("lo_start", {"lo_progress_source"}), ElementsAre("cross_levels"));
    }
}

TEST_F(LastingLifeTest, AWaitingEventDownloadsAheadAndFollowsANewDate) {
    Begin(Kind::Book);
    MasterConfigEvent config = Config();
    config.Meta->StartConditions.begin()->second += 2 * Day;
    Configure({config});
    EXPECT_EQ(DownloadedCount(config), 3);
    config.Meta->StartConditions.begin()->second += Day;
    Configure({config});
    // Day 2.5 lies between the old start, day 2, and the new one, day 3, so an event that kept the
    // old date would be active by now.
    SetDay(2.5);
    EXPECT_EQ(Standing(), "Wait");
    EXPECT_FALSE(Current()->IsCanShowBanner());
    EXPECT_THAT(Type->GetCachedEvents(), IsEmpty()) << "or the service would go on listing it";
    SetDay(3);
    EXPECT_TRUE(Current()->IsCanShowBanner());

    config = Config(8);
    config.Meta->StartConditions.begin()->second += 20 * Day;
    Configure({config});
    Current(8)->ForceStart();
    EXPECT_EQ(Current(8)->StartDate(), LocalNowUnix());
}

TEST_F(LastingLifeTest, AnEventWhoseTimeIsOverWhenItStartsIsSkipped) {
    // No duration at all, and a quarter of a day: in both cases the end has passed when the event
    // would start, so it ends as skipped without a launch or a banner.
    for (uint32_t duration : {0u, Day / 4}) {
        const Words endings = ForBoth([&](Kind kind) {
            Begin(kind);
            MasterConfigEvent config = Config();
            config.Meta->DurationSec = duration;
            Configure({config});
            EXPECT_FALSE(ShowPopup());
            EXPECT_THAT(Game->Log, testing::Not(testing::ContainsRegex("launched|banner\\+")));
            return Standing() + " " + Joined(Reports("lo_finish", {"reason"}));
        });
        EXPECT_THAT(endings, Each("FullyFinished skipped"));
    }
}

TEST_F(LastingLifeTest, ALostEventShowsItsEndOnceAndIsThenClearedAwayForGood) {
    const Words endings = ForBoth([&](Kind kind) {
        Launch(kind);
        // This pointer keeps the event alive past its clearing, so the calls below reach an object
        // whose packages and texts are gone.
        const std::shared_ptr<LastingEvent> event = Current();
        SetDay(7);
        EXPECT_EQ(Game->TakeLog(), "offer");
        EXPECT_TRUE(event->IsCanShowBanner());
        EXPECT_TRUE(ShowPopup());
        // Closing the popup is what clears the event away; until then its banner may still be
        // shown.
        Game->ClosePopup();
        EXPECT_EQ(Game->TakeLog(), "Lose finished banner- widget- done");
        EXPECT_EQ(DownloadedCount(Configs[0]), 0);
        EXPECT_EQ(event->Texts().Own("title"), "");

        // A screen may still hold the event.
        event->MarkWidgetShown();
        // A widget marked after the clearing must not bring the event's record back when the
        // session may stop, so the records are listed after this step.
        Setup.AppController->SessionStateChanged(platform::JexoSessionState::may_stop);
        const std::string ending = Ending() + " / " + Joined(Records());
        Restart();
        EXPECT_FALSE(Current());
        return ending;
    });
    EXPECT_THAT(endings,
                ElementsAre("lo_state time_out; lo_finish time / events", "lo_state finished; lo_finish time / "));
    // Type still belongs to the last kind. Its count of finished events outlives the event itself,
    // and a loss counts under All but not under Win.
    EXPECT_EQ(Type->Processor().GetFinishedEventsCount(EventFinishFilter::All), 1u);
    EXPECT_EQ(Type->Processor().GetFinishedEventsCount(EventFinishFilter::Win), 0u);
}

TEST_F(LastingLifeTest, AnEndThatNobodySeesIsClearedAwayToo) {
    struct Case {
        const char* What;
        std::function<void()> Scene;
        Words Endings;
    };
    // The comma operators run the steps of a scene from left to right. Sent.Take() empties the
    // reports so far, so Endings holds what is sent afterwards. In the second case just the state
    // reports are removed, and no lo_finish is left: an event found over at day 9.5 ends without
    // one. In the last case the popup was open when the game was killed, and the event must still
    // reach its end instead of staying finished.
    const Case cases[] = {{"two days pass",
                           [&] { SetDay(7), Sent.Take(), SetDay(9); },
                           {"lo_state time_out; lo_finish time", "lo_finish time"}},
                          {"the game was closed for longer",
                           [&] { Type.reset(), SetDay(9.5), Restart(), Sent.Take("lo_state"); },
                           {"", ""}},
                          {"the popup can't open",
                           [&] { SetDay(7), Sent.Take(), Game->OpensWindows = false, ShowPopup(); },
                           {"lo_finish time", "lo_finish time"}},
                          {"the game is killed under the popup",
                           [&] { SetDay(7), ShowPopup(), Sent.Take(), Restart(), ShowPopup(); },
                           {"lo_finish time", "lo_finish time"}}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.What);
        const Words endings = ForBoth([&](Kind kind) {
            Launch(kind);
            each.Scene();
            EXPECT_EQ(Standing(), "FullyFinished");
            EXPECT_EQ(DownloadedCount(Configs[0]), 0);
            return Ending();
        });
        EXPECT_EQ(endings, each.Endings);
    }
}

TEST_F(LastingLifeTest, AWinWhoseEndPassesWhileTheGameIsClosedKeepsItsPopup) {
    for (Kind kind : {Kind::Book, Kind::Feast}) {
        Launch(kind);
        Complete();
        Type.reset();
        SetDay(7.5);
        Restart();
        // Restarted twice, because the first start after the end must not use up the popup that
        // the win is still owed.
        Restart();
        Game->Log.clear();
        EXPECT_TRUE(ShowPopup());
        EXPECT_EQ(Game->TakeLog(), "Win");
    }
}

TEST_F(LastingLifeTest, ARestoredWinKeepsItsPopupWhenTheNextEventAsksForPopupsAtOnce) {
    Launch(Kind::Feast);
    Complete();
    Configure({Configs.front(), Config(Id + 1)});
    Game->OnPopupsOffered = [this] {
        // ClosePopup is set while a popup is open, so this opens one at the first offer and
        // doesn't put a second on top. The offer made for the next event may come while the old
        // win is being restored, and that win must not be lost.
        if (!Game->ClosePopup) ShowPopup();
    };
    Restart();
    EXPECT_THAT(Game->TakeLog(), testing::HasSubstr("Win"));
    EXPECT_EQ(Standing(), "Completed");
}

TEST_F(LastingLifeTest, CurrencyThatIsEnoughForTheWinIsSpentWhenTheTimeIsOver) {
    // At the end the saved currency is spent, and what it buys decides between win and loss:
    // twelve wins are enough, two are not. In the third case the eight wins after the end still
    // count. A player who is back at day 10 is too late for the popup but still gets the award,
    // which the check of hasAward below requires.
    const struct {
        const char* What;
        std::function<void()> Scene;
        const char* Popup;
    } cases[] = {{"the time runs out", [&] { Win(12), SetDay(7); }, "Win"},
                 {"the game is closed then", [&] { Win(12), Type.reset(), SetDay(7.5), Restart(); }, "Win"},
                 {"the last picture was begun in time", [&] { Win(2), SetDay(7), Win(8); }, "Win"},
                 {"it isn't enough", [&] { Win(2), SetDay(7); }, "Lose"},
                 {"the player comes back days later", [&] { Win(12), Type.reset(), SetDay(10), Restart(); }, ""}};
    for (const auto& each : cases) {
        const Words popups = ForBoth([&](Kind kind) {
            Launch(kind, LevelsMode::Currency);
            each.Scene();
            Game->Log.clear();
            ShowPopup();
            const bool hasAward = !Reports("lo_reward_claim", {"message"}).empty();
            EXPECT_EQ(hasAward, std::string_view(each.Popup) != "Lose") << each.What;
            return Game->TakeLog();
        });
        EXPECT_THAT(popups, Each(testing::EndsWith(each.Popup))) << each.What;
    }
}

TEST_F(LastingLifeTest, AnEventFinishesOnlyOnce) {
    for (Kind kind : {Kind::Book, Kind::Feast}) {
        Launch(kind);
        const std::shared_ptr<LastingEvent> event = Current();
        event->FinishEvent(false);
        // The first call has settled the result as a loss, so the win claimed here changes nothing
        // and sends no second report.
        event->FinishEvent(true);
        EXPECT_THAT(Reports("lo_finish", {"reason"}), ElementsAre("time"));
    }
}

TEST_F(LastingLifeTest, ACompletedBookStaysToBeReadUntilItsTimeIsOver) {
    Launch(Kind::Book);
    Complete();
    EXPECT_TRUE(ShowPopup());
    Game->ClosePopup();
    // The win popup opens once, yet the completed book keeps its banner until day 7.
    EXPECT_FALSE(ShowPopup());
    EXPECT_TRUE(Current()->IsCanShowBanner());
    SetDay(7);
    EXPECT_TRUE(ShowPopup());
    // Two days after the end the event is cleared away even under an open popup, so that popup is
    // closed before the banner and widget are withdrawn.
    SetDay(9);  // with the popup still open
    EXPECT_EQ(Game->TakeLog(), "Win done offer Lose finished close-FinishPopup done start-screen banner- widget-");
    EXPECT_EQ(Ending(), "lo_state time_out_win; lo_state time_out_win");
}

TEST_F(LastingLifeTest, TheBalanceSaysWhetherAWinEndsAPreparation) {
    const auto play = [&](preparation::FinishEventMode mode) {
        Launch(Kind::Feast, LevelsMode::AnyLevel, [&] {
            Put("balance", preparation::EventBalance{LevelsMode::AnyLevel, mode});
        });
        const std::shared_ptr<LastingEvent> event = Current();
        Complete();
        EXPECT_TRUE(ShowPopup());
        // The notes go into the same log as the game's own entries, so one string shows the order.
        // By default the banner is gone while the popup is still open, and the event ends when it
        // closes; ByTime keeps the banner and the Completed state until day 7.
        Game->Note(event->IsCanShowBanner() ? "(banner)" : "(none)");
        Game->ClosePopup();
        Game->Note(Standing());
        SetDay(7);
        EXPECT_FALSE(ShowPopup());
        return Game->TakeLog() + " " + Joined(Reports("lo_finish", {"reason", "stage"}));
    };
    EXPECT_EQ(play(preparation::FinishEventMode::Default),
              "Win (none) finished banner- widget- done FullyFinished win 2");
    EXPECT_EQ(play(preparation::FinishEventMode::ByTime),
              "Win (banner) done Completed offer finished banner- widget- win 2");
}

TEST_F(LastingLifeTest, AnEventWhoseListenerBreaksCostsTheNextOneNoLevel) {
    Begin(Kind::Feast);
    Configure({Config(1), Config(2)});
    Win(5);
    ExpectLogged("The win can't be shown");
    // The listener throws while the first event takes the sixth win. Event 2 must still get that
    // win, so the exception has to be caught and logged before it can stop the round.
    Current(1)->EventStateChanged.AddCall(Game.get(), [] { throw std::runtime_error("The win can't be shown"); });
    Win();
    EXPECT_TRUE(Current(2)->IsWon());
}

TEST_F(LastingLifeTest, WhatBecomesOfAnEventThatLeavesTheConfiguration) {
    const auto leave = [&](double day, const Action& prepare = {}) {
        return ForBoth([&](Kind kind) {
            Launch(kind);
            Call(prepare);
            SetDay(day);
            Configure({});
            const bool isAnnounced = Game->TakeLog().find("finished") != std::string::npos;
            return Standing() + (isAnnounced ? ", announced" : "");
        });
    };
    EXPECT_THAT(leave(1), ElementsAre("Active", "DisappearedFromConfig"));
    EXPECT_THAT(leave(1, [&] { Complete(); }), ElementsAre("Completed", "DisappearedFromConfig"));
    // A finished book stays for its popup, unless its banner was not shown, in which case it ends
    // at once. The feast ends and is announced either way.
    EXPECT_THAT(leave(7), ElementsAre("Finished", "FullyFinished, announced"));
    EXPECT_THAT(leave(7, [&] { Current()->Stored().IsBannerShown = false; }),
                ElementsAre("FullyFinished", "FullyFinished, announced"));
}

TEST_F(LastingLifeTest, AnEventThatWasWithdrawnWhileTheGameWasClosedIsClearedAwayAndMayStartAnew) {
    for (Kind kind : {Kind::Book, Kind::Feast}) {
        Launch(kind);
        Win(2);
        const MasterConfigEvent config = Configs[0];
        Sent.Take();
        Reopen();
        EXPECT_FALSE(Type->Processor().IsOverForGood(Id)) << "its configuration is still to come";
        Configure({});
        EXPECT_TRUE(Type->Processor().IsOverForGood(Id));
        EXPECT_EQ(Ending(), "lo_state disappeared");
        EXPECT_THAT(Records(), IsEmpty());
        EXPECT_EQ(DownloadedCount(config), 0);
        EXPECT_THAT(Type->GetCachedEvents(), IsEmpty());
        // Being over for good doesn't bar a return: the event starts again at 0, and the two wins
        // from before are gone with their record.
        Configure({config});
        EXPECT_TRUE(Current()->IsCanShowBanner());
        EXPECT_EQ(kind == Kind::Book ? Book().Progress().EventProgress() : Feast().EventProgress(), 0);
    }
}

TEST_F(LastingLifeTest, ANewDurationMovesTheEndOfARunningEvent) {
    const auto shorten = [&](bool isWon) {
        return ForBoth([&](Kind kind) {
            Launch(kind);
            if (isWon) Complete();
            MasterConfigEvent config = Configs[0];
            // The end moves from day 7 to day 1. A won book stays completed past it, while a won
            // feast becomes finished.
            config.Meta->DurationSec = Day;
            Configure({config});
            SetDay(1);
            return Standing();
        });
    };
    EXPECT_THAT(shorten(false), Each("Finished"));
    EXPECT_THAT(shorten(true), ElementsAre("Completed", "Finished"));
}

TEST_F(LastingLifeTest, AnIncompleteEntryIsReportedAndIgnored) {
    const auto report = [&](const std::function<void(MasterConfigEvent&)>& spoil) {
        return ForBoth([&](Kind kind) {
            Begin(kind);
            MasterConfigEvent config = Config();
            spoil(config);
            Type->SetEvents({config});
            return Standing() + ": " + Joined(Reports("game_handled", {"source", "object", "message"}));
        });
    };
    EXPECT_THAT(
        report([](auto& config) { config.Packages.pop_back(); }),
        ElementsAre("unknown: package_Levels balance event_id:7 - package is null",
                    "unknown: package_Levels MasterConfigEventPackage event_id:7 package:Levels - package is null"));
    // Without awards the book starts and reports nothing, while the feast refuses the entry.
    EXPECT_THAT(report([](auto& config) { config.Awards.clear(); }),
                ElementsAre("Active: ", "unknown: config MasterConfigEvent Awards are null. EventId: 7"));
}

TEST_F(LastingLifeTest, PackagesOfAnIncompatibleVersionAreFetchedAgainAndTheProgressStays) {
    // The border for the book lies between 1.11.9, which counts as incompatible, and 1.12.0, which
    // doesn't.
    const std::tuple<Kind, const char*, bool> cases[] = {{Kind::Book, "1.12.0", false},
                                                         {Kind::Book, "1.11.9", true},
                                                         {Kind::Feast, "2.10.1", false},
                                                         {Kind::Feast, "", true}};
    for (const auto& [kind, version, isIncompatible] : cases) {
        SCOPED_TRACE(version);
        Launch(kind);
        Win(2);
        Type->Common()->Version = version;
        Type->Common().Save();
        EXPECT_EQ(Reopen(), isIncompatible);
        Type->SetEvents(Configs);
        // Incompatible packages are gone at once and come anew during the frames below. The
        // progress is kept apart from them and stays at 2.
        EXPECT_EQ(DownloadedCount(Configs[0]), isIncompatible ? 0 : 3);
        Player.Frames(8);
        EXPECT_TRUE(Current()->IsCanShowFullUi());
        EXPECT_EQ(kind == Kind::Book ? Book().Progress().EventProgress() : Feast().EventProgress(), 2);
        // By now the stored version is a compatible one, so the packages aren't thrown away a
        // second time.
        EXPECT_FALSE(Reopen());
    }
}

TEST_F(LastingLifeTest, ALockedEventEarnsNothingUntilItUnlocks) {
    for (Kind kind : {Kind::Book, Kind::Feast}) {
        Launch(kind, LevelsMode::AnyLevel, [&] { Game->Gate = std::make_shared<SampleGate>(); });
        const auto progress = [&] {
            return kind == Kind::Book ? Book().Progress().EventProgress() : Feast().EventProgress();
        };
        EXPECT_FALSE(Current()->IsCanShowBanner());
        // At 2 the event may show its banner but is still locked, so the win below earns nothing.
        // At 5 it unlocks, and counting starts from 0.
        Game->Gate->Reach(2);
        EXPECT_TRUE(Current()->IsCanShowBanner());
        Current()->Report().BannerClick();
        Win();
        EXPECT_EQ(progress(), 0);
        Game->Gate->Reach(5);
        Current()->Report().BannerClick();
        Win();
        EXPECT_EQ(progress(), 1);
        EXPECT_THAT(Reports("lo_banner_click", {"mode"}), ElementsAre("locked", "active"));
    }
}

TEST_F(LastingLifeTest, ASliderWithoutAConditionIsEmptyUntilTheUnlockAndThenFull) {
    struct SilentGate : SampleGate {
        bool NamesCondition = true;
        std::vector<engagement::GradualConditionsProgress> GetCurrentConditions() const override {
            return NamesCondition ? SampleGate::GetCurrentConditions() : decltype(GetCurrentConditions()){};
        }
    };
    const auto gate = std::make_shared<SilentGate>();
    // The game gets this same gate object, so changes made through gate reach the running event.
    Launch(Kind::Feast, LevelsMode::AnyLevel, [&] { Game->Gate = gate; });
    // 2 of the 5 needed give 0.4. With no condition named there is no such share to work out, so
    // the slider is 0 while locked and 1 once unlocked.
    EXPECT_FLOAT_EQ(GradualFraction(*Current(), 2), 0.4f);
    gate->NamesCondition = false;
    EXPECT_EQ(GradualFraction(*Current(), 2), 0);
    gate->Reach(5);
    EXPECT_EQ(GradualFraction(*Current(), 0), 1);
}

TEST_F(LastingLifeTest, APromoOpensAsOftenAsTheGameAllowsAndClosesAtTheEnd) {
    for (const auto [mode, count] : {std::pair{PromoPopupShowMode::Disabled, 0},
                                     {PromoPopupShowMode::FirstEventOnly, 1},
                                     {PromoPopupShowMode::EveryEvent, 2}}) {
        Setup.PromoPopupShowMode = mode;
        Begin(Kind::Feast);
        Configure({Config(1), Config(2), Config(3)});
        // Event 3 counts as seen, so its promo is no longer due. That is why EveryEvent gives 2
        // and not 3.
        Current(3)->MarkScreenShown();
        int opened = 0;
        // The restart after each popup shows that an opened promo is remembered in what is saved.
        // The limit of 5 ends the loop in case promos keep coming back.
        for (; opened < 5 && ShowPopup(); ++opened) Restart();
        EXPECT_EQ(opened, count);
    }
    Launch(Kind::Book);
    ShowPopup();
    SetDay(7);
    EXPECT_EQ(Game->TakeLog(), "Promo close-PromoPopup done offer");
}

TEST_F(LastingLifeTest, ALinkAndRemindersLeadToARunningEvent) {
    const Words outcomes = ForBoth([&](Kind kind) {
        Launch(kind);
        const auto follow = [&] {
            const EventDeeplink link(kind == Kind::Book ? "vellicor://storybook" : "vellicor://preparation?eventid=7");
            return Type->GetFeature<IEventTypeFeatureDeeplink>()->TryOpenByDeeplink(link);
        };
        const auto reminders = [&] { return Type->GetFeature<IEventTypeFeatureNotifications>()->GetNotifications(); };
        EXPECT_TRUE(follow());
        EXPECT_EQ(Game->TakeLog(), "screen@g_event_reminder");
        // Taken now, because completing the event below leaves no reminders.
        const EventNotificationData second = reminders().at(2);
        Complete();
        EXPECT_THAT(reminders(), IsEmpty());
        // A completed event still opens by its link, but once day 7 has come the link is refused.
        EXPECT_TRUE(follow());
        SetDay(7);
        EXPECT_FALSE(follow());
        const DateTime time = FromUnixTimestamp(second.TimeUnixSec);
        return fmt::format("{} {} {} {}:{}", second.NotificationId, second.Title, time.Day(), time.Hour(),
                           time.Minute());
    });
    EXPECT_THAT(outcomes, ElementsAre("storybook_notiffication_day_2_ Read on 10 18:28",
                                      "holiday_notiffication_day_2_ Decorate 10 17:58"));
}

}  // namespace
}  // namespace vellicor::events
