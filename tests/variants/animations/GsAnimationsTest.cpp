/*
 * Plays whole levels with the "gs_animations" switches in different states and checks what is
 * shown, what is reported and what is left in the scenes afterwards. The tests build an
 * AnimatedLevel, whose constructor already applies the configuration, then open a picture and
 * place pieces through Puzzler. Reports are read with TakeDisplayed, which empties what has
 * gathered, so the moment of the call decides which animations count. Scene objects are counted by
 * type with CountOf, which shows whether an effect has started or has been put away. The last two
 * suites use the same level for the flash effect and for the picture texts.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <set>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/effects/RewardAnimationFlashFX.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/win/LevelBorderBase.h"
#include "game/window/GameWindowView.h"
#include "tests/support/ExpectLogged.h"
#include "tests/variants/animations/AnimatedLevel.h"
#include "variants/animations/screen/GsAnimationsPieceEffect.h"
#include "variants/animations/screen/LevelOpenOverlayView.h"
#include "variants/animations/screen/WrongPlaceMistake.h"
#include "variants/animations/storytelling/LevelStorytellingWrapper.h"

namespace vellicor::variants {
namespace {

using TypeSet = std::set<std::string>;
// Members only, without outer braces, because Configure puts them into an object of its own and
// replaces everything that was set before.
constexpr const char* AllAnimations = R"("gs_animations": {"level_open": 1, "best_move": 1, "wrong_place": 1,
                                          "piece_placed": 1, "stage_change": 1, "win_transition": 1})";

// Raises the failed-match event directly, with no piece being dragged, so only what listens to the
// event takes part.
void DropAtWrongPlace() {
    ProjectContext::GetInstance<game::VellicorGameEvents>()->SendMatchFailedOnTouchRelease({});
}

// One case: the members for Configure and the types that must be reported. Displayed is a set,
// since a type may be reported for many pieces and neither order nor number matters here.
struct AnimationSwitches {
    const char* Configuration;
    TypeSet Displayed;
};
class GsAnimationSwitches : public testing::TestWithParam<AnimationSwitches> {};

TEST_P(GsAnimationSwitches, ALevelShowsExactlyWhatIsOn) {
    ExpectLogged("(invalid_value)");  // each configuration has one value that must count as off
    tests::AnimatedLevel level(GetParam().Configuration);
    level.Open();
    level.PlacePieces(1);
    DropAtWrongPlace();
    tests::Puzzler(level).PlayLevel();
    level.TapOnceStill("Continue");
    level.WaitForScreen("win_screen");
    level.Seconds(2);
    // Read only after two seconds on the win screen, so that the transition to it has been
    // reported as well.
    const auto displayed = level.TakeDisplayed();
    EXPECT_EQ(TypeSet(displayed.begin(), displayed.end()), GetParam().Displayed);
    EXPECT_EQ(level.CountOf<LevelOpenOverlayView>() + level.CountOf<WrongPlaceMistake>(), 0u);
    EXPECT_EQ(level.CountOf<GsAnimationsPieceEffect>(), 0u);  // all are back in their pools
}

// The two cases complement each other: each of the six switches is on in exactly one of them. The
// odd values, 5 and -1, sit on switches that the other case has on, so the same name is seen both
// working and ignored.
INSTANTIATE_TEST_SUITE_P(
    Configurations, GsAnimationSwitches,
    testing::Values(
        AnimationSwitches{
            R"("gs_animations": {"level_open": 1, "best_move": 1, "win_transition": 1, "wrong_place": 5})",
            {"level_open", "best_move", "win_transition"}},
        AnimationSwitches{
            R"("gs_animations": {"piece_placed": 1, "wrong_place": 1, "stage_change": 1, "level_open": -1})",
            {"piece_placed", "wrong_place", "stage_change"}}));

TEST(GsAnimations, SwitchingThemInTheMiddleOfAnythingHarmsNothing) {
    tests::AnimatedLevel level(AllAnimations);
    level.Open();
    bool areOn = true;
    for (int piece = 0; piece < 25; ++piece) {
        // The level opens with everything on, and the flag flips before each piece: piece 0 is
        // placed with the animations off, piece 1 with them on, and so on to piece 24, which is
        // placed with them off. An animation begun under one state therefore has to end under the
        // other.
        level.Configure((areOn = !areOn) ? AllAnimations : R"("gs_animations": {})");
        if (piece == 0) level.Turn();
        level.PlacePieces(1);
    }
    level.TapOnceStill("Continue");
    level.WaitForScreen("win_screen");
}

// The board's frame moves out when the finished picture's own one comes.
TEST(GsAnimations, TheFinishedPictureIsNeverWithoutAFrame) {
    tests::AnimatedLevel level(AllAnimations);
    level.Open();
    const auto play = App().GetScenes().FindAll<game::GameWindowView>().at(0)->Level();
    const Ref<Node> before = play->LevelBorder()->GetNode();
    // Both frames are fetched before the last piece is placed, so that the same two objects can be
    // followed through the change.
    const Ref<SpriteRenderer> after = play->WinBorder()->GetSpriteRenderer();
    while (play->GetLevelData()->Groups()->LevelGroupsCount() > 0) level.PlacePieces(1);
    // The condition is evaluated again and again while waiting, so the expectation inside it
    // checks the whole change and not just its end. The new frame counts as present only when it
    // is enabled and its alpha is above 0.9; until then the old one must stay active.
    level.WaitUntil("the finished picture's frame", [&] {
        const bool hasCome = after->Enabled() && after->Alpha() > 0.9f;
        EXPECT_TRUE(before->Active() || hasCome);
        return hasCome;
    });
    level.Seconds(0.2);
    EXPECT_FALSE(before->Active());
}

TEST(GsAnimations, APictureThatIsOnlyLookedAtReportsNoWin) {
    tests::AnimatedLevel level(AllAnimations);
    const auto model = ProjectContext::GetInstance<levels::MainModel>();
    model->CurrentLevelModel = model->GetLevels().TryGetLevelModelByGeneralIndex(3);
    // Opens the win screen directly, without a game before it. The opening animation is still
    // reported, but "win_transition" must not be.
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenWin(model->CurrentLevelModel, "gallery_screen");
    level.WaitFor("Continue");
    EXPECT_THAT(level.TakeDisplayed(), testing::ElementsAre("level_open"));
}

TEST(GsAnimations, TheDeckWaitsForTheOpeningAlsoAfterOneThatWasCutShort) {
    tests::AnimatedLevel level(AllAnimations);
    for (int place : {5, 6, 7, 8}) {
        level.Open(place);
        // From the second place on, the level opens while the previous opening is still running.
        // Exactly one overlay means that the interrupted one was removed and did not pile up.
        ASSERT_EQ(level.CountOf<LevelOpenOverlayView>(), 1u);
        level.Seconds(1);
        EXPECT_EQ(tests::Puzzler(level).FindPiece(), nullptr);
    }
    // The last opening is not interrupted, so a piece has to become available in the end.
    level.PlacePieces(1);
}

TEST(GsAnimations, APieceThatIsHurriedFinishesOnceAndWithoutParticles) {
    tests::AnimatedLevel level(AllAnimations);
    level.Open();
    level.WaitUntil("a piece", [&] { return tests::Puzzler(level).FindPiece() != nullptr; });
    game::DraggablePiece& piece = *tests::Puzzler(level).FindPiece();
    const auto place = piece.OriginalPiece();
    // The counter is shared with the callback, which holds its own reference, so it stays valid
    // even if the callback outlives this scope.
    auto finished = std::make_shared<int>(0);
    ProjectContext::GetInstance<game::VellicorGameEvents>()->OnMatchPieceAnimationComplete.AddCall(
        &piece, [finished](game::DraggablePiece*) { ++*finished; });

    piece.OnDragStarted(MaskInteraction::None);
    // Matching at the original piece's own position makes the match succeed without moving a
    // finger.
    piece.TryMatch(place->Position().XY());
    ASSERT_EQ(level.CountOf<GsAnimationsPieceEffect>(), 1u);
    piece.ForceCompleteAllAnimations();
    EXPECT_EQ(level.CountOf<GsAnimationsPieceEffect>(), 0u);
    EXPECT_FALSE(piece.GetNode()->Active());
    // The second gives a completion that was still scheduled the time to arrive; the count would
    // then be 2.
    level.Seconds(1);
    EXPECT_EQ(*finished, 1);
}

TEST(GsAnimations, AReusedEffectIsFittedFromItsAuthoredValues) {
    tests::AnimatedLevel level("");
    auto* effect = App().GetAssets().Get<Template>("animations/BestMoveGlow")->Instantiate<GsAnimationsPieceEffect>();
    const auto system = [effect](const char* name) { return effect->GetNode()->Find(name)->Get<Particles>(); };
    const float authoredSize = system("Rays")->StartSize.Highest();
    // Set before the first Bind, so that both calls have to work from 45. The second expects 22, a
    // little under half of it; scaling the 5 left by the first call would give about 2.
    system("Stars")->Bursts[0].Count = 45;

    effect->Bind({100, 100}, 0, 7, 1);
    EXPECT_EQ(system("Stars")->Bursts[0].Count.Highest(), 5);
    effect->Bind({900, 450}, 0, 20, 1);
    EXPECT_EQ(system("Stars")->Bursts[0].Count.Highest(), 22);
    EXPECT_EQ(system("Rays")->StartSize.Highest(), authoredSize);
    // The orders lie around the 20 of the second Bind: 18 and 19 below it, 21 above it. Nothing of
    // the earlier 7 may remain.
    EXPECT_EQ(
        (std::array{system("Light")->SortingOrder(), system("Rays")->SortingOrder(), system("Stars")->SortingOrder()}),
        (std::array{18, 19, 21}));
}

// A player never sees both kinds of finish in one run.
TEST(FinishFx, FlashesOnlyIfTheStartFoundItOn) {
    tests::AnimatedLevel level("");
    for (const bool isOnAtTheStart : {false, true}) {
        if (isOnAtTheStart) {
            level.GetScenario().Configuration["finish_fx"] = 1;
            level.Restart();
            level.WaitForScreen("gallery_screen");
        }
        // The setting is reversed after the start in both rounds. Started without it and switched
        // on later, there is no flash; started with it and then cleared, there is still one.
        level.Configure(isOnAtTheStart ? "" : R"("finish_fx": 1)");
        level.Open();
        App().GetScenes().FindAll<game::GameWindowView>().at(0)->PlayFlashFxAnimation();
        EXPECT_EQ(level.CountOf<game::RewardAnimationFlashFX>(), isOnAtTheStart ? 1u : 0u);
    }
}

TEST(Storytelling, EveryBuiltInPictureHasAStoryAndOthersHaveNone) {
    tests::AnimatedLevel level("");
    const auto stories = ProjectContext::GetInstance<LevelStorytellingWrapper>();
    auto& pictures = ProjectContext::GetInstance<levels::MainModel>()->GetLevels();
    std::string title, description;
    for (int place = 0; place <= 13; ++place) {
        const int id = pictures.TryGetLevelModelByGeneralIndex(place)->Data->OrvilId;
        EXPECT_EQ(stories->TryGetTexts(id, title, description), place < 13) << place;
        // The strings still hold the texts of place 12 when place 13 is asked for, so this also
        // requires that a failed lookup clears at least one of them.
        EXPECT_EQ(title.empty() || description.empty(), place == 13) << place;
    }
    EXPECT_FALSE(stories->TryGetTexts(2354, title, description));  // listed, but without texts
}

}  // namespace
}  // namespace vellicor::variants
