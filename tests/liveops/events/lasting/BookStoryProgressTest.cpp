/*
 * Checks how a book's progress grows from won levels, points or currency, and what of it survives
 * a restart or a new balance. Tests launch a book in some LevelsMode, feed it levels or scores,
 * and compare the position printed by Place and the reports that were sent with expected texts.
 * Two tests need no event and call Filling::Of directly. The sample book has twelve items when
 * levels or points fill it, hence the counts of eleven wins and 1200 points.
 */
#include "tests/liveops/events/lasting/LastingTest.h"
#include "tests/support/WonAwards.h"

namespace vellicor::events {
namespace {

using testing::ElementsAre, testing::IsEmpty, testing::UnorderedElementsAre;
using tests::WonAwards;

class BookStoryProgressTest : public LastingTest {
protected:
    using Flags = bookstory::BookStoryEventDataFlags;

    bookstory::EventProgressVariantModel& Variant() const { return Book().Progress().Variant(); }
    // As in "7 2.1 0.5": the item, its chapter and piece, and how much of it is done.
    std::string Place() const {
        return fmt::format("{} {}.{} {:.2g}", Variant().EventProgress, Variant().CurrentChapter, Variant().CurrentStage,
                           Variant().ItemProgress);
    }
    void RestartWith(const bookstory::SegmentBalance& segment) {
        // The new segment and levels go in before Restart, so that the restarted event finds both
        // together.
        Put("segment0", segment);
        Configs[0].Packages[2] = ServeLevels();
        Restart();
    }
};

TEST_F(BookStoryProgressTest, ItsOwnLevelsFillTheBookAndWinEverythingOnce) {
    Launch(Kind::Book, LevelsMode::Default);
    Win();  // the main game doesn't count
    WinOwnLevel();
    Type->ProviderLevels().EventLevelProgressChanged(Game->Request, 0.5f);
    Type->ProviderLevels().EventLevelLose(Game->Request, {});
    // The lost level already reports stage 2, because the level won before it moved the book on.
    EXPECT_THAT(Reports("lo_level", {"name", "level_num", "level_id", "difficulty_level", "stage", "chapter"}),
                ElementsAre("lo_level_start 1 501 7 1 1", "lo_level_finish 1 501 7 1 1", "lo_level_lose 1 501 7 2 1"));
    Restart();
    Current()->RequestLevel({});
    const EventPlayRequest& next = Game->Request;
    EXPECT_EQ(fmt::format("{} {} {} {}", next.LevelId, next.AnalyticsMode, next.AnalyticsNum, next.Progress),
              "502 storybook storybook_2 0.5");
    EXPECT_EQ(Type->Processor().GetEventsInfos().at(0).AvailableLevels, 11u);
    Type->ProviderLevels().ClearEventsLevelsProgress(true);
    EXPECT_EQ(Place(), "1 1.2 0");

    for (int level = 1; level < 11; ++level) WinOwnLevel();
    EXPECT_EQ(Place(), "11 2.5 0");
    EXPECT_THAT(WonAwards(), IsEmpty());
    // Emptied here so that the checks below cover the twelfth level and the extra win after it,
    // and nothing earlier.
    Game->Log.clear();
    Sent.Take();
    WinOwnLevel();
    EXPECT_THAT(Reports("lo_", {"name", "state", "message", "reason", "chapter"}),
                ElementsAre("lo_level_start 2", "lo_level_finish 2", "lo_progress 2", "lo_state completed",
                            "lo_reward_claim award:1030002 2", "lo_reward_claim award:1030001 2",
                            "lo_reward_claim Hints:2", "lo_finish win"));
    // A win after the end adds nothing: the hints stand in the log once, and the place stays on
    // item 11 at 1 instead of going on to 12.
    WinOwnLevel();
    EXPECT_EQ(Game->TakeLog(), "Hints2 banner+");
    EXPECT_EQ(Place(), "11 2.5 1");
    EXPECT_THAT(WonAwards(), UnorderedElementsAre(AwardId, BetterAwardId));
}

TEST_F(BookStoryProgressTest, EachCountedLevelIsOneItemAndAPieceLeavesABadge) {
    ReportsCountedLevels = true;
    Launch(Kind::Book);
    Hear(LevelMoment::Won, IgnoredMode);
    Hear(LevelMoment::Scored, CountedMode, 500);
    EXPECT_EQ(Place(), "0 1.1 0");
    Hear(LevelMoment::Started);
    Hear(LevelMoment::Won, CountedMode, 0, {.TimeSec = 30, .Score = 9});
    EXPECT_THAT(Reports("lo_", {"name", "step", "level_id", "time_1s", "score_earned"}),
                ElementsAre("lo_level_start 42", "lo_onboarding 4", "lo_level_finish 42 30", "lo_onboarding 5"));
    EXPECT_TRUE(Variant().Has(Flags::NeedWidgetBadge));
    Variant().Set(Flags::NeedWidgetBadge, false);
    Win();
    // The first win ended piece 1.1 and raised the flag. Item 2 still belongs to piece 1.2, so no
    // piece ends here and the cleared flag stays clear.
    EXPECT_FALSE(Variant().Has(Flags::NeedWidgetBadge));
    EXPECT_EQ(Place(), "2 1.2 0");

    // A level that was begun in time may still complete a book whose time is over.
    Win(9);
    // Two wins and nine more make eleven, so the twelfth item is the one completed after the end.
    SetDay(7);
    Win();
    EXPECT_TRUE(Current()->IsWon());
    EXPECT_EQ(Standing(), "Finished");
}

TEST_F(BookStoryProgressTest, PointsFillStepsAndTheSurplusIsDropped) {
    Launch(Kind::Book, LevelsMode::ScorePoints);
    Win();
    Hear(LevelMoment::Scored, CountedMode, 150);
    EXPECT_EQ(Place(), "1 1.2 0.5");
    Current()->ReportWidgetShow({"progress", 2});
    EXPECT_THAT(Reports("lo_widget", {"lo_progress_source", "progress", "state", "stage", "position", "value"}),
                ElementsAre("cross_levels_score 150 active 2 2"));
    // The largest amount must not wrap around when it joins the 150 points already there. The book
    // takes 12 items of 100 points, so the finish reports 1200.
    Hear(LevelMoment::Scored, CountedMode, UINT32_MAX);
    EXPECT_THAT(Reports("lo_", {"name", "chapter", "score_earned"}),
                testing::IsSupersetOf({"lo_progress 1", "lo_progress 2", "lo_finish 1200"}));
    EXPECT_TRUE(Current()->CanShowWidget());
    Variant().Set(Flags::NeedWidgetAnimation, false);
    EXPECT_FALSE(Current()->CanShowWidget());
}

TEST_F(BookStoryProgressTest, CurrencyIsEarnedByLevelsAndSpentOnPieces) {
    Launch(Kind::Book, LevelsMode::Currency);
    Hear(LevelMoment::PreLose, RichMode);
    // Half of the 25 that this mode brings is 12.5, which CeilToInt makes 13.
    Hear(LevelMoment::Won, RichMode, 0, {.Income = {0.5f, RoundLogic::CeilToInt}});
    Win();
    EXPECT_EQ(Current()->Wallet().LastPreLoseIncome(), 25u);
    EXPECT_THAT(Reports("lo_currency_got", {"value", "currency_count", "source"}), ElementsAre("13 16 4", "10 26 0"));
    EXPECT_EQ(Place(), "0 1.1 0");
    // Currency moves the book when it is spent, not when it is earned. The 26 fill two items and
    // 0.6 of the third, so the wallet is empty.
    Current()->SpendCurrency();
    Restart();
    EXPECT_EQ(Place(), "2 1.3 0.6");
    EXPECT_EQ(Current()->Wallet().Balance(), 0u);

    Win(8);
    Current()->SpendCurrency();
    EXPECT_THAT(Reports("lo_finish", {"currency_spent_total", "currency_left_total"}), ElementsAre("100 16"));
    Win();
    EXPECT_EQ(Current()->Wallet().Balance(), 16u);
}

TEST(BookStoryFillingTest, EveryPriceIsPaidExactlyWhateverTheIncome) {
    using bookstory::Filling, bookstory::ProgressInfo;
    for (uint32_t price = 1; price <= 2000; price += 1 + price / 40) {
        // Forty items are enough for the largest jump: at price 1, an income of 30 completes 30 of
        // them, so no surplus enters the sum.
        const std::vector<ProgressInfo> items(40, {.Currency = price});
        for (uint32_t income = 1; income <= 30; ++income) {
            Filling filling;
            uint32_t paid = 0;
            for (; filling.Added == 0; paid += income) {
                // Once the paid sum reaches the price, the item must be complete. The fraction
                // goes back in as a float with each payment, so a unit lost to rounding would show
                // here.
                ASSERT_LT(paid, price) << price << " by " << income;
                filling = Filling::Of(items, &ProgressInfo::Currency, filling.ItemProgress, income);
            }
            // With price 7 and income 3, three payments make 9: one item of 7 and 2/7 of the next,
            // which rounds back to 2.
            ASSERT_EQ(filling.Added * price + std::lround(filling.ItemProgress * price), paid)
                << price << " by " << income;
        }
    }
}

TEST(BookStoryFillingTest, AProgressThatFitsNoPriceStillCompletesItsItem) {
    using bookstory::Filling, bookstory::ProgressInfo;
    const std::vector<ProgressInfo> items(2, {.Currency = 10});
    // The fraction counts in whole units of the price. At price 10, 0.35 counts as 4, so 6 more
    // complete the item; 0.97 counts as 10, so the 1 paid goes to the next item. A fraction above
    // 1 is cut to 1, and NAN counts as 0.
    const std::tuple<float, uint32_t, const char*> cases[] = {
        {0.25f, 9, "1 0.1 0"}, {0.35f, 6, "1 0 0"},  {0.97f, 1, "1 0.1 0"}, {1.5f, 2, "1 0.2 0"},
        {NAN, 4, "0 0.4 0"},   {0.5f, 0, "0 0.5 0"}, {0, 25, "2 1 15"}};
    for (const auto& [progress, amount, expected] : cases) {
        const Filling filling = Filling::Of(items, &ProgressInfo::Currency, progress, amount);
        EXPECT_EQ(fmt::format("{} {:.2g} {}", filling.Added, filling.ItemProgress, filling.Left), expected) << progress;
    }
}

TEST_F(BookStoryProgressTest, AnotherBalanceKeepsThePositionAndTheMode) {
    Launch(Kind::Book, LevelsMode::Default);
    for (int level = 0; level < 7; ++level) WinOwnLevel();
    Type->ProviderLevels().EventLevelProgressChanged(Game->Request, 0.5f);
    PutBalance("balance", LevelsMode::Currency);
    RestartWith(SampleBookSegment(3));
    EXPECT_EQ(Current()->Mode(), LevelsMode::Default);
    EXPECT_EQ(Place(), "7 2.2 0.5");
    EXPECT_EQ(Variant().LastAwardedEventProgress, -1);

    bookstory::SegmentBalance other = SampleBookSegment();
    // Index 7 is the level the book has reached. With another id there, the half that was done
    // belongs to a different level and is dropped.
    other.Levels[7].LevelId = "524";
    RestartWith(other);
    EXPECT_EQ(Place() + " " + Variant().CurrentLevelId, "7 2.2 0 524");
    EXPECT_EQ(Variant().LastAwardedEventProgress, 6);

    // This book ends at item 5, before the seven already done, so it is completed at once and
    // gives its awards. The longer book that follows doesn't reopen it.
    RestartWith(SampleBookSegment(1));
    EXPECT_EQ(Standing() + " " + Place(), "Completed 5 1.5 1");
    EXPECT_EQ(WonAwards().size(), 2u);
    RestartWith(SampleBookSegment(2));
    EXPECT_EQ(Standing() + " " + Place(), "Completed 11 2.5 1");
}

TEST_F(BookStoryProgressTest, ARecordOfAnOlderVersionGoesOnAtItsLevelInTheDefaultMode) {
    Launch(Kind::Book, LevelsMode::ScorePoints, [&] {
        const auto file = Type->OpenProgress(Id);
        auto& old = static_cast<bookstory::EventProgressModel&>(*file);
        // The old record names its level by id. With 501 as the first, 504 is the fourth and gives
        // item 3; the mode becomes Default although the balance says ScorePoints.
        old.CurrentLevelId = "504";
        old.CurrentStage = 3;
        old.CurrentItemProgress = 0.25f;
        old.WasSegmentSet = true;
        file.Save();
    });
    EXPECT_EQ(Current()->Mode(), LevelsMode::Default);
    EXPECT_EQ(Place(), "3 1.3 0.25");
}

}  // namespace
}  // namespace vellicor::events
