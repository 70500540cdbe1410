/*
 * Drives a preparation event through its modes and compares a short text of its standing with the
 * expected one. A test launches the event, feeds it wins, points or currency, and then looks at
 * its place, the reports sent and the awards won. Many tests restart the type in between, so what
 * they check afterwards has come through the stored records and not from memory.
 */
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "presentation/sound/PlaybackController.h"
#include "presentation/sound/SoundModels.h"
#include "tests/liveops/events/lasting/LastingTest.h"
#include "tests/support/WonAwards.h"

namespace vellicor::events {
namespace {

using testing::ElementsAre, testing::IsEmpty;
using tests::WonAwards;

class PreparationProgressTest : public LastingTest {
protected:
    // The units, the rewards earned, and the currency.
    std::string Place() const {
        // A completed event stays at the index of its last unit: six levels end as 5, three levels
        // as 2, and 35 units of currency as 34.
        return fmt::format("{} {} ${}", Feast().EventProgress(), Feast().Stage(), Feast().Variant().Currency);
    }
};

TEST_F(PreparationProgressTest, ItsOwnLevelsLeadToTheAwardOfTheLowestValue) {
    Launch(Kind::Feast, LevelsMode::Default);
    Win();  // the main game doesn't count
    WinOwnLevel();
    WinOwnLevel();
    Type->ProviderLevels().EventLevelProgressChanged(Game->Request, 0.5f);
    Restart();
    // Drops the reports of the first two levels, so that the list below holds the third level
    // alone. That level earns the first reward, which is why its start says stage 0 and its finish
    // stage 1.
    Sent.Take();
    EXPECT_EQ(Current()->AvailableLevels(), 4u);
    WinOwnLevel();
    EXPECT_EQ(Game->Request.Progress, 0.5f);
    EXPECT_THAT(Reports("lo_", {"name", "level_id", "level_num", "stage"}),
                ElementsAre("lo_level_start 503 3 0", "lo_level_finish 503 3 1", "lo_stage_finish 3 1"));
    EXPECT_FLOAT_EQ(Feast().Progress(), 0.5f);
    // Three levels are left, and the fourth round must change nothing: there is still one award
    // and the same place.
    for (int level = 0; level < 4; ++level) WinOwnLevel();
    EXPECT_EQ(Standing() + " " + Place(), "Completed 5 2 $3");
    EXPECT_THAT(Reports("lo_reward_claim", {"message"}), ElementsAre("award:1030001"));
    EXPECT_THAT(WonAwards(), ElementsAre(AwardId));
}

TEST_F(PreparationProgressTest, AWonEventKeepsNoLevelFromTheEventsAfterIt) {
    Begin(Kind::Feast);
    const MasterConfigEvent first = Config(1);
    Configure({first});
    Win(6);
    // The won event stays configured beside the new one. The win in IgnoredMode adds nothing and
    // the next one counts for the new event, which gives 1.
    Configure({first, Config()});
    Hear(LevelMoment::Won, IgnoredMode);
    Win();
    EXPECT_EQ(Place(), "1 0 $3");
    Current()->RequestLevel({});
    EXPECT_TRUE(Game->Request.UseAnyLevel());
}

TEST_F(PreparationProgressTest, AnEventWhoseTimeIsOverCanStillBeWon) {
    Launch(Kind::Feast);
    Win(5);
    SetDay(7);
    EXPECT_FALSE(Current()->CanShowWidget());
    Win();
    EXPECT_EQ(Standing(), "Finished");
    Game->Log.clear();
    ShowPopup();
    EXPECT_EQ(Game->TakeLog(), "Win");
}

TEST_F(PreparationProgressTest, PointsPassSeveralStepsAtOnceHoweverManyTheyAre) {
    using State = preparation::EventPreparationWinScreenWidgetState;
    ReportsCountedLevels = true;
    Launch(Kind::Feast, LevelsMode::ScorePoints);
    Hear(LevelMoment::Scored, CountedMode, 8);
    Hear(LevelMoment::Won, CountedMode, 0, {.TimeSec = 30, .Score = 8});
    EXPECT_THAT(Reports("lo_level", {"level_id", "level_num", "score_earned"}), ElementsAre("42 0 8"));
    EXPECT_EQ(Place(), "8 0 $3");
    // The steps end at 10, 10 + 20 = 30 and 30 + 5 = 35. In 32 bits 8 + UINT32_MAX would wrap
    // round to 7, so the sum has to stop at 35 and still report the three steps in order.
    Hear(LevelMoment::Scored, CountedMode, UINT32_MAX);
    EXPECT_THAT(Reports("lo_stage_finish", {"stage", "level_num"}), ElementsAre("1 10", "2 30", "3 35"));
    Current()->ReportWidgetAction("open", {"progress", 1});
    EXPECT_THAT(Reports("lo_widget_action", {"mode", "progress", "state", "stage"}),
                ElementsAre("active 35 completed 3"));
    EXPECT_EQ(Feast().GetWidgetState(), State::Active);
    // The widget goes on looking active after the last step until its animation flag is cleared.
    Feast().Data().SetFlag(preparation::PreparationEventVariantFlags::NeedWidgetAnimation, false);
    EXPECT_EQ(Feast().GetWidgetState(), State::Completed);
}

TEST_F(PreparationProgressTest, CurrencyIsSpentOnlyAsFarAsItIsNeeded) {
    Begin(Kind::Feast, LevelsMode::Currency);
    Configure({Config()});
    Hear(LevelMoment::Won, RichMode);
    Restart();
    EXPECT_THAT(Reports("lo_currency_got", {"value", "currency_count", "source"}),
                ElementsAre("3 3 initial", "25 28 4"));
    EXPECT_EQ(Place(), "0 0 $28");
    // All 28 are spent, since 35 are needed: that passes the step at 10 but not the one at 30. Ten
    // wins then bring 100, of which only the missing 7 are taken, and 93 stay. The win after that
    // pays nothing. In total 3 + 25 + 100 = 128 are earned and 28 + 7 = 35 spent.
    Current()->SpendCurrency();
    Restart();
    EXPECT_EQ(Place(), "28 1 $0");
    Win(10);
    Current()->SpendCurrency();
    Win();
    EXPECT_EQ(Place(), "34 3 $93");
    Current()->FinishEvent(false);
    EXPECT_THAT(Reports("lo_finish", {"currency_earned_total", "currency_left_total", "currency_spent_total"}),
                ElementsAre("128 93 35"));
}

TEST_F(PreparationProgressTest, AShorterBalanceWinsTheEventAndTheModeStays) {
    Launch(Kind::Feast);
    Win(4);
    Feast().Variant().LastAwardedEventProgress = 4;
    Current()->SaveProgress();
    preparation::SegmentBalance shorter = SampleFeastSegment();
    shorter.Levels.resize(3);
    Put("segment0", shorter);
    PutBalance("balance", LevelsMode::Currency);
    // The configuration still names the old package, so the changed files must be served again
    // before the restart. Four levels done out of three then win the event, and the last awarded
    // progress comes down from 4 to the last index, 2.
    Configs[0].Packages[2] = ServeLevels();
    Restart();
    EXPECT_EQ(Standing() + " " + Place(), "Completed 2 1 $3");
    EXPECT_EQ(Feast().Variant().LastAwardedEventProgress, 2);
    EXPECT_THAT(WonAwards(), ElementsAre(AwardId));
}

TEST_F(PreparationProgressTest, RecordsOfAnOlderVersionGoOnAtTheirLevelInTheirMode) {
    // Level 504 is the fourth, so three levels and one reward lie behind it. An id that the
    // balance doesn't know starts from 0. The stored mode wins over the ScorePoints of the
    // balance.
    for (const auto& [level, place] : {std::pair{"504", "3 1 $0"}, {"gone", "0 0 $0"}}) {
        Launch(Kind::Feast, LevelsMode::ScorePoints, [&] {
            const auto progress = Type->OpenProgress(Id);
            static_cast<preparation::EventPersistantData&>(*progress).CurrentLevelId = level;
            static_cast<preparation::EventPersistantData&>(*progress).LastAwardedEventProgress = 1;
            progress.Save();
            const auto packages = Type->OpenPackages(Id);
            static_cast<preparation::EventPackagesPersistantData&>(*packages).Flags = 4;
            packages.Save();
        });
        Restart();
        EXPECT_EQ(Current()->Mode(), LevelsMode::Default);
        EXPECT_EQ(Place(), place);
        EXPECT_EQ(Feast().Variant().LastAwardedEventProgress, 2);
    }
}

TEST_F(PreparationProgressTest, EachEventClicksWithItsOwnSound) {
    using preparation::PreparationSounds;
    Launch(Kind::Feast);
    std::vector<presentation::SoundModel> sounds =
        App().GetAssets().Get<presentation::SoundEngineSettingsScriptable>("sounds/Game")->SoundsModels();
    sounds.front().Id = PreparationSounds::Click;
    Current()->Sounds().Register(presentation::SoundEngineSettingsDynamic(sounds, {}, 0),
                                 PreparationSounds::BannerPart);
    EXPECT_TRUE(Current()->Sounds().Has(PreparationSounds::Click, PreparationSounds::BannerPart));
    EXPECT_FALSE(Current()->Sounds().Has(PreparationSounds::Click, PreparationSounds::ResourcesPart));
    Current()->Sounds().Click();
    EXPECT_EQ(presentation::PlaybackController::GetPlayingSounds("um_ev_preparation_click_7_1"), 1);
}

}  // namespace
}  // namespace vellicor::events
