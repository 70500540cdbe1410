/*
 * Checks the kit's calculations and small state holders: onboarding steps, income, the wallet,
 * reminders, awards, versions, event records and one report text. Most tests run rows of input and
 * expected output through a single function. Onboarding and the wallet work on state that they
 * reach through callbacks, so these tests hand them lambdas over local variables and read every
 * effect back as a number or a logged word. Logs are compared whole and in order, so an extra,
 * missing or swapped effect fails.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <cmath>
#include <variant>

#include "liveops/events/kit/EventAwards.h"
#include "liveops/events/kit/EventMeta.h"
#include "liveops/events/kit/EventReporter.h"
#include "liveops/events/kit/EventWallet.h"
#include "storage/serializer/JexoSerializer.h"
#include "tests/liveops/events/ReportValues.h"
#include "tests/liveops/events/kit/SampleTypes.h"

// The parts of the kit that need no running game.
namespace vellicor::events {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

TEST(KitOnboardingTest, EachTableLeadsThePlayerForwardOnly) {
    using enum OnboardingTrigger;
    using Move = std::variant<OnboardingTrigger, int>;  // a number is a slide of the tutorial
    struct Case {
        OnboardingTable Table;
        std::vector<Move> Moves;
        Words Reported;
        // The low 16 bits hold the step, the high 16 bits the furthest slide counted from one.
        // 0x30005 is step 5 after slide 3, and 131075 is 0x20003, step 3 after slide 2.
        uint32_t Stored;
    };
    const OnboardingTable five = OnboardingTable::FiveSteps(), six = OnboardingTable::SixSteps();
    // In the first row the deeplink gives "1d", so the banner click, also a step 1, adds nothing.
    // Slide 0 before OpenTutorial is ignored; after it, slide 0 gives "4.1", its repetition
    // nothing, slide 2 "4.3", and going back to slide 1 nothing. Slide 5 comes after step 5 has
    // closed the tutorial. A trigger may also skip steps: StartLevel takes the six-step table from
    // nothing straight to "4".
    for (const Case& c : std::vector<Case>{
             {five,
              {DeeplinkClick, BannerClick, OpenEventScreen, StartLevel, 0, OpenTutorial, 0, 0, 2, 1, CompleteLevel, 5},
              {"1d", "2", "3", "4", "4.1", "4.3", "5"},
              0x30005},
             {five, {OpenEventScreen, CompleteLevel, WidgetClick, OpenEventScreen, CompleteLevel}, {"1b", "2"}, 2},
             {six, {PromoPopupClick, OpenEventScreen, OpenTutorial, 1}, {"1.3", "2", "3", "3.2"}, 131075},
             {six, {StartLevel, BannerClick, OpenEventScreen, CompleteLevel, OpenEventScreen}, {"4", "5", "6"}, 6},
             {SampleRace().Type.Onboarding,
              {PromoPopupClick, CompleteLevel, OpenLeaderboardScreen, OpenEventScreen, OpenLeaderboardScreen},
              {"5", "6", "7"},
              7},
             {SampleMap().Type.Onboarding,
              {StartLevel, DeeplinkClick, OpenEventScreen, CompleteLevel, OpenTutorial, 0, StartLevel, CompleteLevel},
              {"1.4", "2", "3.1", "4", "5"},
              0x10005},
         }) {
        uint32_t stored = 0;
        Words reported;
        // The object keeps its progress only through these callbacks, so `stored` has to be
        // declared before it and outlive it.
        Onboarding onboarding(c.Table, {[&] { return stored; }, [&](uint32_t value) { stored = value; },
                                        [&](const std::string& step, uint16_t) { reported.push_back(step); }});
        for (const Move& move : c.Moves) {
            if (const int* slide = std::get_if<int>(&move)) {
                onboarding.ChangeTutorialSlide(*slide);
            } else {
                onboarding.On(std::get<OnboardingTrigger>(move));
            }
        }
        EXPECT_EQ(reported, c.Reported);
        EXPECT_EQ(stored, c.Stored);
    }
}

TEST(KitIncomeTest, ScalesAndRoundsAsTheLevelAsks) {
    using enum RoundLogic;
    const IncomeRules table{}, moves{.IgnoresNegativeCoefficient = true};
    const IncomeRules leaderboards{.ForcesOneOnZeroBase = false};
    struct Case {
        const IncomeRules& Rules;
        float Base, Coefficient;
        RoundLogic Round;
        bool Forced;
        uint32_t Income;
    };
    // The product is rounded first, with halves going to the even number: 10 x 0.25 = 2.5 gives 2,
    // 14 x 0.25 = 3.5 gives 4. Forcing then lifts a result of 0 to 1, but on a base of 0 only if
    // the rules allow it. A negative coefficient makes the income 0, or is left out where the
    // rules ignore it, so 5 stays 5. A negative or NaN base gives 0, and an infinite product is
    // capped at INT32_MAX.
    for (const Case& c : std::initializer_list<Case>{
             {table, 2.5f, 1, CeilToInt, false, 3},
             {table, 2.5f, 1, FloorToInt, false, 2},
             {table, 10, 0.25f, RoundToInt, false, 2},
             {table, 14, 0.25f, RoundToInt, false, 4},
             {table, 1, 0.3f, FloorToInt, false, 0},
             {table, 1, 0.3f, FloorToInt, true, 1},
             {table, 0, 1, RoundToInt, true, 1},
             {leaderboards, 0, 1, RoundToInt, true, 0},
             {table, 5, -0.5f, RoundToInt, false, 0},
             {moves, 5, -0.5f, RoundToInt, false, 5},
             {moves, -3, 1, RoundToInt, false, 0},
             {moves, NAN, 1, RoundToInt, false, 0},
             {moves, 1e30f, 1e30f, CeilToInt, false, INT32_MAX},
         }) {
        const LevelIncome level{c.Coefficient, c.Round, c.Forced};
        EXPECT_EQ(ComputeIncome(c.Rules, c.Base, level), c.Income) << c.Base << " x " << c.Coefficient;
    }
    EXPECT_EQ(ComputeIncome(moves, 7, {}), 7u);
    // The cast makes a value outside the enum, which has to throw and not fall back to some
    // rounding.
    EXPECT_THROW(ComputeIncome(table, 1, {.Round = static_cast<RoundLogic>(3)}), std::out_of_range);
}

TEST(KitIncomeTest, FindsThePaymentOfALevel) {
    enum Result { Win, Lose, Tie };
    struct Row {
        int Mode, Difficulty;
        uint32_t Value;
        Result GameResult = Win;
    };
    // Turns a missing row into -1, which no Value in the tables can be mistaken for.
    auto value = [](const Row* row) { return row ? static_cast<int>(row->Value) : -1; };
    const std::vector<Row> table = {{1, 0, 6}, {1, 2, 10}, {0, 0, 3}, {1, 0, 1, Lose}},
                           noDefault = {{1, 1, 30}, {2, 1, 20}};
    EXPECT_EQ(value(FindPayment(table, 1, 2)), 10);
    // Without a game result, an unknown difficulty goes straight to the row 0/0, which pays 3, and
    // passes over the 6 of mode 1. A table without such a row gives its first one, here 30.
    EXPECT_EQ(value(FindPayment(table, 1, 5)), 3);
    EXPECT_EQ(value(FindPayment(noDefault, 5, 0)), 30);
    EXPECT_EQ(value(FindPayment(std::vector<Row>{}, 0, 0)), -1);

    EXPECT_EQ(value(FindPayment(table, 1, 2, Win)), 10);
    // With a game result the search has one more stage: difficulty 0 of the same mode comes first,
    // hence 6, and the row 0/0 only after it. Rows of another result never match, so Tie finds
    // nothing.
    EXPECT_EQ(value(FindPayment(table, 1, 5, Win)), 6);
    EXPECT_EQ(value(FindPayment(table, 7, 0, Win)), 3);
    EXPECT_EQ(value(FindPayment(table, 1, 2, Lose)), 1);
    EXPECT_EQ(value(FindPayment(table, 1, 0, Tie)), -1);
}

struct KitWalletTest : testing::Test {
    IncomeRules Rules;
    uint32_t Balance = 0, Earned = 0, Spent = 0;
    bool StoresSpent = true;
    std::optional<std::vector<engagement::ModifierData>> Modifiers;
    Words Log;
    // Declared last, so that the members its callbacks use exist before it. The account is asked
    // for anew at each use, which lets a test switch StoresSpent halfway.
    EventWallet Wallet{Rules,
                       {[this] {
                            return EventWallet::Account{Balance, Earned, StoresSpent ? &Spent : nullptr};
                        },
                        [this] { Log.push_back(fmt::format("saved {}", Balance)); },
                        [this](uint32_t value, const IncomeSource& from) {
                            Log.push_back(fmt::format("got {} {}", value, from.Source));
                        },
                        [this] { return Modifiers; }}};
};

TEST_F(KitWalletTest, CreditsAWonLevelWithItsModifiersAndOnlyEstimatesALostOne) {
    using enum engagement::ModifierType;
    Modifiers = {{JexoId(1), Multiplication, 2}, {JexoId(2), Addition, 1}};
    // The modifiers apply in turn: 4 x 2 + 1 = 9 here, and 3 x 2 + 1 = 7 for the won level below.
    // An estimate neither reports nor saves, so the log checked below starts with the won level.
    Wallet.Estimate(4, {});
    EXPECT_EQ(Wallet.LastPreLoseIncome(), 9u);
    EXPECT_FALSE(Wallet.LastModifierResult()) << "there is nothing to show";
    Wallet.Earn(3, {}, 5);
    EXPECT_THAT(Log, ElementsAre("got 7 5", "saved 7"));
    EXPECT_EQ(Wallet.LastIncome(), 7u);
    EXPECT_EQ(Wallet.LastModifierResult()->StartAmount, 3u);
    Wallet.ForgetLastIncome();
    EXPECT_EQ(Wallet.LastIncome(), 0u);
    EXPECT_EQ(Wallet.LastPreLoseIncome(), 0u);
    EXPECT_FALSE(Wallet.LastModifierResult());
}

TEST_F(KitWalletTest, ReportsAnIncomeOfZeroOnlyIfTheTypeDoes) {
    Wallet.Earn(0, {}, 0);
    EXPECT_THAT(std::exchange(Log, {}), ElementsAre("got 0 0", "saved 0"));
    // The wallet sees this change although it was built earlier, so it must refer to the fixture's
    // Rules and not copy them. A zero is then neither reported nor saved.
    Rules.ReportsZero = false;
    Wallet.Earn(0, {}, 0);
    EXPECT_THAT(Log, IsEmpty());
}

TEST_F(KitWalletTest, GivesTheInitialAmountOnceAndNeverOverdraws) {
    Wallet.AddInitial(3, {"initial"});
    EXPECT_TRUE(Wallet.TrySpend(3));
    EXPECT_FALSE(Wallet.TrySpend(1));
    // The balance is back at 0 by now, so an empty wallet alone must not bring the initial amount
    // a second time.
    Wallet.AddInitial(3, {"initial"});
    EXPECT_THAT(Log, ElementsAre("got 3 initial", "saved 3", "saved 0"));
    EXPECT_EQ(Spent, 3u);

    StoresSpent = false;
    Wallet.Set(1);
    // With no counter for spending, the total is what was earned less what is left: 3 - 1 = 2.
    EXPECT_EQ(Wallet.SpentTotal(), 2u);
    // 1 + UINT32_MAX would wrap around to 0; the balance has to stop at the maximum.
    Wallet.Add(UINT32_MAX, {});
    EXPECT_EQ(Balance, UINT32_MAX);
}

TEST(KitRemindersTest, PlansOneReminderADay) {
    auto march = [](int day, int hour, int minute = 0) { return DateTime(2026, 3, day, hour, minute); };
    const ReminderRules moves = SampleMoves().Type.Reminders, cards = SampleCards().Type.Reminders,
                        book = SampleBook().Type.Reminders;
    const ReminderSubject week{march(2, 6), march(9, 9)}, seenWeek{march(2, 10), march(9, 10), true};
    const ReminderSubject playedWeek{march(2, 12), march(9, 12), true, true};
    struct Case {
        const ReminderRules& Rules;
        std::vector<ReminderSubject> Events;
        DateTime Now;
        Words Planned;
    };
    // A start reminder comes at the type's fixed time or an hour from now, whichever is later:
    // 14:10 gives 15:10. At 19:58 it still fits at 20:58, a minute later it is dropped. The
    // last-day reminder takes the last such time strictly before the finish: a finish on the 9th
    // at 09:00 gives the 8th at 10:30, one at 18:00 the 9th itself. A time equal to now is already
    // too late. Where two events want one day, only one gets it, so a second identical week plans
    // nothing.
    for (const Case& c : std::initializer_list<Case>{
             {moves, {week}, march(2, 7), {"0 Start 02 08:30", "0 LastDay 08 10:30"}},
             {moves, {week, week}, march(2, 14, 10), {"0 Start 02 15:10", "0 LastDay 08 10:30"}},
             {moves, {week}, march(2, 19, 58), {"0 Start 02 20:58", "0 LastDay 08 10:30"}},
             {moves, {week}, march(2, 19, 59), {"0 LastDay 08 10:30"}},
             {moves, {week}, march(2, 23, 30), {"0 LastDay 08 10:30"}},
             {moves, {week}, march(8, 10, 30), {}},
             {moves, {{march(2, 0), march(9, 18), true}}, march(2, 9), {"0 LastDay 09 10:30"}},
             {moves, {{march(1, 0), march(2, 18)}, week}, march(2, 7), {"1 Start 02 08:30", "1 LastDay 08 10:30"}},
             {cards,
              {playedWeek},
              march(2, 13),
              {"0 LastDay 08 18:58", "0 SecondDay 03 18:58", "0 ThreeDaysLeft 06 18:58", "0 FiveDaysLeft 04 18:58"}},
             {cards, {seenWeek}, march(5, 13), {"0 ThreeDaysLeft 06 18:58"}},
             {cards, {{march(2, 12), march(8, 12), true, true}}, march(2, 13), {"0 LastDay 07 18:58"}},
             {cards, {{march(2, 12), march(4, 0), true, true}}, march(2, 13), {}},
             // The last reminder fires on the 8th, but holds the 9th.
             {cards,
              {playedWeek, {march(7, 12), march(30, 12), true}},
              march(7, 13),
              {"0 LastDay 08 18:58", "1 SecondDay 08 18:58", "1 ThreeDaysLeft 27 18:58", "1 FiveDaysLeft 25 18:58"}},
             {book,
              {{march(2, 10), march(9, 10)}},
              march(2, 11),
              {"0 Start 02 12:00", "0 LastDay 08 18:28", "0 SecondDay 03 18:28", "0 ThreeDaysLeft 05 18:28"}},
             {book, {{march(7, 12), march(9, 18, 28), true}, seenWeek}, march(7, 13), {"0 LastDay 08 18:28"}},
         }) {
        Words planned;
        for (const PlannedReminder& one : PlanReminders(c.Rules, c.Events, c.Now)) {
            // Subject is the event's index in the list passed in. The month can be left out, as
            // all dates lie in March.
            planned.push_back(
                fmt::format("{} {} {}", one.Subject, EnumName(one.Row->Kind), one.Time.Format("dd HH:mm")));
        }
        EXPECT_THAT(planned, ElementsAreArray(c.Planned)) << c.Now.ToText();
    }
}

TEST(KitAwardsTest, PicksAsTheTypeSays) {
    const EventAwards::List awards = {{10, 2}, {11, 1}, {12, 3}};
    auto ids = [&](AwardPick pick, uint32_t stage, const EventAwards::List& list) {
        std::vector<uint32_t> picked;
        for (const auto& award : EventAwards::Pick(pick, list, stage)) picked.push_back(award.AwardId);
        return picked;
    };
    EXPECT_THAT(ids(AwardPick::First, 3, awards), ElementsAre(10));
    EXPECT_THAT(ids(AwardPick::ByStage, 3, awards), ElementsAre(12));
    // Stage 0 gives no award at all; it does not fall back to the first one.
    EXPECT_THAT(ids(AwardPick::ByStage, 0, awards), IsEmpty());
    EXPECT_THAT(ids(AwardPick::All, 0, awards), ElementsAre(10, 11, 12));
    EXPECT_THAT(ids(AwardPick::LowestValue, 0, awards), ElementsAre(11));
    EXPECT_THAT(ids(AwardPick::First, 0, {}), IsEmpty());
}

TEST(KitVersionTest, AnIncompatibleVersionAsksForAFreshConfiguration) {
    const VersionRule exact, cards{"1.5.0"}, book{"1.12.0", false};
    EXPECT_TRUE(exact.NeedsFreshConfig("", "1.10.2", true));
    EXPECT_TRUE(exact.NeedsFreshConfig("1.10.3", "1.10.2", false));
    EXPECT_FALSE(exact.NeedsFreshConfig("1.10.2", "1.10.2", false));
    EXPECT_TRUE(cards.NeedsFreshConfig("", "1.8.4", true));
    EXPECT_TRUE(cards.NeedsFreshConfig("1.4.9", "1.8.4", false));
    // "1.5" counts as incompatible with a minimum of "1.5.0", although the missing part could be
    // read as zero.
    EXPECT_TRUE(cards.NeedsFreshConfig("1.5", "1.8.4", false));
    EXPECT_FALSE(cards.NeedsFreshConfig("1.5.0", "1.8.4", false));
    EXPECT_FALSE(book.NeedsFreshConfig("", "1.14.7", true));
    // Parts compare as numbers: 9 is below 12, while as text "1.9.9" would come after "1.12.0".
    EXPECT_TRUE(book.NeedsFreshConfig("1.9.9", "1.14.7", false));
    EXPECT_TRUE(book.NeedsFreshConfig("", "1.14.7", false));
}

TEST(KitRecordsTest, ATypeStoresTheSharedFieldsUnderItsOwnIdsAndBits) {
    SampleCommonData common;
    auto& meta = *common.CachedEvents.emplace_back(std::make_shared<SampleMeta>());
    for (EventFlag flag : {EventFlag::Terminated, EventFlag::ConditionsPassedFromSync, EventFlag::BalanceApplied,
                           EventFlag::PromoPopupShown, EventFlag::GradualBannerAnimationShown}) {
        meta.SetFlag(flag);
    }
    // A type's own flag is given by its bit number: 1 << 22 is the 0x400000 below.
    meta.SetFlag(OwnFlag{22});
    EXPECT_EQ(meta.Flags, 0x8u | 0x40 | 0x80 | 0x400000 | 0x800000 | 0x4000000);
    // A flag without a bit has an empty mask, so it can't touch the bit of another flag.
    EXPECT_EQ(FlagBits{}.Mask(EventFlag::GradualAnimationShown), 0u);

    const storage::Bytes bytes = storage::JexoSerializer::Serialize(common);
    // Pins the stored layout itself. The round trip below would still pass if writing and reading
    // changed together, while records already saved would no longer load.
    EXPECT_THAT(std::span(bytes).subspan(19, 23),
                ElementsAre(10, 5, 1, 208, 2, 210, 12, 3, 210, 12, 4, 207, 5, 200,  // common
                            12, 11, 10, 13, 11, 209, 6, 1, 205));                   // meta
    EXPECT_EQ(storage::JexoSerializer::Deserialize<SampleCommonData>(bytes)->CachedEvents.at(0)->Flags, meta.Flags);

    meta.StartDate = 100;
    meta.Duration = UINT32_MAX;
    // 100 + UINT32_MAX would wrap to 99 and put the finish before the start.
    EXPECT_EQ(meta.FinishDate(), UINT32_MAX);
}

TEST(KitReportsTest, AnEventWithThreePackagesNamesWhatItWaitsFor) {
    // The first argument adds its word when true, the other three when false: banner, packs and
    // levels, in this order.
    EXPECT_EQ(EventReporter::MissingDownloadsMessage(true, false, false, true),
              "wait_condition,download_banner,download_packs");
    EXPECT_EQ(EventReporter::MissingDownloadsMessage(false, true, true, false), "download_levels");
}

}  // namespace
}  // namespace vellicor::events
