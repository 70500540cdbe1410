/*
 * Checks the celebration between stages, first its parts alone and then in a played level. The
 * selector picks a variant for a stage, the shuffled queue varies the items, and EffectLifetime
 * tells how long an effect needs. In the played levels, finishing a stage that is not the last
 * reports one animation, and TakeDisplayed collects those since the previous call. The overlay
 * controller runs one celebration at a time and calls its completion callback when that one ends
 * or is replaced.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/drawing/Particles.h"
#include "game/hints/BoostersInput.h"
#include "tests/support/ExpectLogged.h"
#include "tests/variants/animations/AnimatedLevel.h"
#include "variants/animations/celebration/StageCelebrationWrapper.h"

namespace vellicor::variants {
namespace {

using Types = std::vector<std::string>;
constexpr const char* Escalating = R"("stage_celebration": {"enabled": 1, "escalation": 1})";

TEST(StageCelebration, GrowsOverLevelsOfAnyLength) {
    const std::pair<int, std::string> cases[] = {{2, "F"}, {3, "BF"}, {4, ".BF"}, {5, ".B.F"}, {6, "..B.F"}};
    for (const auto& [total, expected] : cases) {
        std::string chosen;
        for (int stage = 1; stage < total; ++stage) {
            // The variant's numeric value indexes ".BF", so the string depends on the order of the
            // enum. With five stages, stages 1 to 4 give ".B.F"; the last stage is not asked for.
            chosen += ".BF"[static_cast<int>(StageCelebrationVariantSelector::Select(stage, total, true))];
        }
        EXPECT_EQ(chosen, expected);
    }
}

TEST(StageCelebration, TheQueueDealsEveryItemOnceARoundAndNoneTwiceInARow) {
    tests::Player player;
    const std::vector<int> source{1, 2, 3};
    CelebrationShuffledQueue<int> queue(source);
    // Zero is not among the items, so the first comparison passes. The variable lives outside the
    // rounds, so the last item of one round is also compared with the first of the next.
    int last = 0;
    for (int round = 0; round < 50; ++round) {
        std::set<int> dealt;
        for (int i = 0; i < 3; ++i) {
            const int next = queue.Next();
            EXPECT_NE(std::exchange(last, next), next);
            dealt.insert(next);
        }
        EXPECT_EQ(dealt.size(), 3u);
    }
}

TEST(StageCelebration, AnEffectLastsUntilItsLastParticleIsGone) {
    tests::Player player;
    const auto effect = Node::Make();
    auto* system = effect->AddChild()->Add<Particles>();
    system->Duration = 1;
    system->Lifetime = {0.5f, 0.8f};
    system->RateOverTime = 0;
    system->Bursts = {{.Time = 0}, {.Time = 0.5f, .Cycles = 3, .Interval = 0.2f}};
    // The last burst comes at 0.5 + 2 * 0.2 = 0.9, and its longest-lived particle adds 0.8, which
    // makes 1.7. Duration plays no part while the rate is zero. Doubling the speed halves the
    // result.
    EXPECT_FLOAT_EQ(EffectLifetime(*effect), 1.7f);
    system->Speed = 2;
    EXPECT_FLOAT_EQ(EffectLifetime(*effect), 0.85f);
    system->RateOverTime = 3;
    system->StartDelay = 0.2f;
    // With a steady rate, particles appear until Duration ends: (0.2 + 1 + 0.8) / 2 = 1.
    EXPECT_FLOAT_EQ(EffectLifetime(*effect), 1);
}

TEST(StageCelebration, EveryStageButTheLastIsCelebratedOnceAndFollowsTheConfiguration) {
    tests::AnimatedLevel level(Escalating);
    level.Open();
    level.PlacePieces(11);
    EXPECT_EQ(level.TakeDisplayed(), (Types{"base", "balls"}));

    ExpectLogged("StageCelebrationParams.enabled: value=7");
    ExpectLogged("StageCelebrationParams.escalation: value=2");
    // Switched between stages: 7 counts as off, so the third stage passes without a celebration.
    level.Configure(R"("stage_celebration": {"enabled": 7, "escalation": 1})");
    level.PlacePieces(5);
    EXPECT_EQ(level.TakeDisplayed(), Types{});

    // Here only the escalation is invalid. The fourth stage is still celebrated, but with the base
    // variant instead of the full one that escalation would choose, and the fifth is the last and
    // gets none.
    level.Configure(R"("stage_celebration": {"enabled": 1, "escalation": 2})");
    tests::Puzzler(level).PlayLevel();
    level.WaitFor("Continue");
    EXPECT_EQ(level.TakeDisplayed(), Types{"base"});
}

TEST(StageCelebration, TheTutorialIsCelebratedAlthoughItHasNoInterstitials) {
    tests::AnimatedLevel level(Escalating, {.Scenario = "new-player"});
    tests::Puzzler(level).PlayLevel();
    const auto stages = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data->TotalGroupsCount;
    level.WaitFor("Continue");
    EXPECT_EQ(std::ssize(level.TakeDisplayed()), stages - 1);
}

TEST(StageCelebration, ANewOneCompletesTheOneThatItCutsShortAndReusesItsEffects) {
    tests::AnimatedLevel level(Escalating);
    level.Open();
    StageCelebrationOverlayController& overlay =
        ProjectContext::GetInstance<StageCelebrationWrapper>()->OverlayController();
    std::string completed;
    overlay.Show(StageCelebrationVariant::Base, [&] { completed += '1'; });
    level.Seconds(0.5);
    overlay.Show(StageCelebrationVariant::Base, [&] { completed += '2'; });
    // The first callback has to run inside the second Show, before any further frame.
    EXPECT_EQ(completed, "1");
    const Ref<Node> stars = level.WaitFor("Effects/Stars");
    level.Seconds(2);
    EXPECT_EQ(completed, "12");
    EXPECT_EQ(level.CountOf<StageCelebrationOverlayView>(), 0u);

    overlay.Show(StageCelebrationVariant::Base, {});
    // The same node must come back. The particle count below then shows that a reused effect
    // really plays again.
    EXPECT_EQ(level.WaitFor("Effects/Stars"), stars.Get());
    level.Seconds(0.2);
    EXPECT_GT(stars->Get<Particles>()->Count(), 0);
}

TEST(StageCelebration, LeavingInTheMiddleOfOneLeavesHintsAndDeckWorking) {
    tests::AnimatedLevel level(Escalating);
    level.Open();
    level.PlacePieces(5);
    level.WaitFor("Celebration");
    // The celebration holds the boosters' input disabled. Opening another level at this moment
    // must release it, although the celebration never reaches its normal end.
    ASSERT_FALSE(game::BoostersInput::Enabled());
    level.Open(6);
    level.PlacePieces(1);
    EXPECT_TRUE(game::BoostersInput::Enabled());
}

}  // namespace
}  // namespace vellicor::variants
