/*
 * Checks what a hint shows and moves: the flying spark, the lights, the streaks in the deck, the
 * clearing of the hinted place and the tooltip. Effects are made from templates of the soft-hint
 * folder, either alone or inside a real HintBooster through StartHintWith. The geometry tests
 * compare positions with worked-out numbers, and the others let the game run for set times and
 * then look at the state. Deck locking is read from the scroll view's Horizontal flag.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/ShaderConstants.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/hints/HintBooster.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "tests/support/Fields.h"
#include "tests/variants/hints/HintGame.h"
#include "variants/hints/AbTooltip.h"
#include "variants/hints/HintTargetClearingModifier.h"
#include "variants/hints/effects/HintEffectVisuals.h"
#include "variants/hints/effects/HintParticleTrailAnimation.h"
#include "variants/hints/soft/ScrollEffectV2Controller.h"

namespace vellicor::variants {

namespace {

std::shared_ptr<Template> SoftHintTemplate(const std::string& name) {
    return App().GetAssets().Get<Template>("soft-hint/" + name);
}

// Builds a booster around the given visual and starts it, so the hint is already running on
// return. The data holds plain pointers to the current level and view, so the level must be open
// and has to outlive the booster.
template <class Visual>
std::shared_ptr<game::HintBooster> StartHintWith(const char* effect) {
    const game::HintBoosterData data{.Level = &HintGame::Level(),
                                     .GameEvents = ProjectContext::GetInstance<game::VellicorGameEvents>(),
                                     .View = &HintGame::View(),
                                     .PieceEvents = ProjectContext::GetInstance<game::PieceEvents>(),
                                     .PlayerData = &HintGame::Data()};
    auto booster = std::make_shared<game::HintBooster>(data, std::make_shared<Visual>(data, SoftHintTemplate(effect)));
    booster->StartUse({});
    return booster;
}

TEST(HintEffects, TheSparkCirclesTwiceWithoutAJumpAndOnlyItsLastFlightCallsBack) {
    HintGame game("variant-soft-hint");
    // The reference turns false once the node is destroyed, and the loop and the last check rely
    // on that.
    const Ref<Node> spark = SoftHintTemplate("Fairy")->InstantiateAt({2, 4});
    const Vec3 center{-1, 0};
    std::string calls;
    // This flight is replaced at once by the next Play. Neither of its callbacks may run, or "old"
    // would turn up in the record.
    spark->Get<HintParticleTrailAnimation>()->Play(
        {}, [&] { calls += "old "; }, [&] { calls += "old "; });
    spark->Get<HintParticleTrailAnimation>()->Play(
        center, [&] { calls += "gone"; }, [&] { calls += "circled "; });

    float turned = 0;
    // Ends when the spark is gone; the limit of 600 frames keeps a spark that never ends from
    // hanging the test.
    for (int frame = 0; spark && frame < 600; ++frame) {
        const Vec3 from = spark->WorldPosition() - center;
        game.Frame();
        // The frame just played may have destroyed the spark, so this comes before its position is
        // read.
        if (!spark) break;
        const Vec3 to = spark->WorldPosition() - center;
        EXPECT_LT(Distance(from, to), 0.4f);
        // Adds up the signed angle between two frames, but only where the spark is 1.2 from the
        // centre, which leaves out the flight there and the end. Two full circles in one direction
        // give 4 pi; turning back would subtract.
        if (std::abs(to.Length() - 1.2f) < 0.001f) turned += std::atan2(Cross(from, to).z, Dot(from, to));
    }
    EXPECT_NEAR(turned, 4 * std::numbers::pi, 0.4);
    // The callback passed last runs first: the circling ends before the spark is gone.
    EXPECT_EQ(calls, "circled gone");
    EXPECT_FALSE(spark);
}

TEST(HintEffects, TheSingleStageVisualsLockTheDeckUntilTheirHintEnds) {
    HintGame game("variant-soft-hint");
    const ScrollView& scroll = *game.Deck().Get<ScrollView>();
    const auto lights = StartHintWith<HintLightsEffectVisual>("Lights");
    game.WaitFor("Lights");
    EXPECT_FALSE(scroll.Horizontal());
    lights->StopUse();
    game.Seconds(0.3);
    EXPECT_FALSE(game.TryFind("Lights"));
    EXPECT_TRUE(scroll.Horizontal());

    const auto spark = StartHintWith<HintParticleEffectVisual>("Fairy");
    game.Seconds(2.7);  // the height of the last glow
    auto glows = [](const Ref<game::DraggablePiece>& piece) {
        return piece->Renderer()->SharedMaterial()->GetFloat(game::ShaderConstants::Emission) > 0.25f;
    };
    EXPECT_TRUE(glows(game.Level().HintedPiece()));
    EXPECT_LE(std::ranges::count_if(game.Deck().CurrentPieces(), glows), 4);
    EXPECT_FALSE(scroll.Horizontal());
    // Nobody calls StopUse here, so the visual must end the hint by itself and release the deck.
    game.WaitUntil("the spark to end its hint", [&] { return !spark->IsActive(); });
    EXPECT_TRUE(scroll.Horizontal());
}

TEST(HintEffects, TheStreaksSplitTheDeckIntoItsRows) {
    HintGame game("variant-soft-hint");
    auto* effect = SoftHintTemplate("ScrollEffect")->Instantiate<ScrollEffectV2Controller>(game.Deck().GetNode());
    // Two rows share a height of 168, so each is 84 high and their centres lie 42 above and below
    // the middle.
    effect->Init(168, 2);
    Node& first = *effect->GetNode()->Find("Row");
    Node& second = *effect->GetNode()->Find("Row1");
    EXPECT_FLOAT_EQ(first.Position().y, 42);
    EXPECT_FLOAT_EQ(second.Position().y, -42);
    EXPECT_NEAR(second.Find("Streaks")->Scale().y, 1, 0.01);
    // Zero rows are treated as one: it is centred and the second is hidden.
    effect->Init(168, 0);
    EXPECT_FLOAT_EQ(first.Position().y, 0);
    EXPECT_FALSE(second.ActiveSelf());
}

// ---- Clearing the hinted place ----

TEST(HintTargetClearing, APieceTakesTheShortestWayThatStaysOnTheField) {
    const Area field{0, 0, 10, 10};
    // The blocker's centre moves along one axis until its edge is 0.001 past the target. In the
    // second case the target ends at 6 and half the blocker is 0.5, hence 6.501. In the third,
    // going right would need a centre at 10 and so cross the field's edge at 10, and up is shorter
    // than left, 1.5 against 2. With no way out the blocker goes to the corner at 10 - 0.5 = 9.5.
    // One wider than the field is set against its left edge, at half its width, 6.
    const struct {
        const char* What;
        Area Target, Blocker;
        Vec2 Cleared;
    } cases[] = {
        {"away from the place", {4, 4, 2, 2}, {5, 4.5, 2, 1}, {7.001f, 5}},
        {"right on the place, in the middle", {4, 4, 2, 2}, {4.5, 4.5, 1, 1}, {6.501f, 5}},
        {"the edge is in the way", {7.5, 4, 2, 2}, {8.5, 4.5, 1, 1}, {9, 6.501f}},
        {"no way leads out", {0, 0, 9.5, 9.5}, {8, 8, 1, 1}, {9.5, 9.5}},
        {"larger than the field", {4, 4, 2, 2}, {-1, 4.5, 12, 1}, {6, 5}},
    };
    for (const auto& c : cases) {
        const Vec2 center = HintTargetClearingModifier::GetClearedCenter(c.Target, c.Blocker, field);
        // The tolerance is smaller than the 0.001 margin, so a blocker that merely touches the
        // target fails.
        EXPECT_LT(Distance(center, c.Cleared), 0.0005f) << c.What << ": " << center.x << " " << center.y;
    }
}

TEST(HintTargetClearing, OnlyOtherLoosePiecesOverThePlaceMove) {
    HintGame game("five-pictures");
    const auto modifier = std::make_shared<HintTargetClearingModifier>();
    modifier->Initialize(*game.Level().GetLevelData(), game.View());
    const game::DraggablePieces pieces = game.Deck().CurrentPieces();
    game::DraggablePiece &hinted = *pieces.at(0), &covering = *pieces.at(1), &distant = *pieces.at(2);
    const Vec3 place = hinted.OriginalPiece()->Position(), afar = place + Vec3{0, 5};
    for (game::DraggablePiece* piece : {&hinted, &covering, &distant}) {
        // The state is set by hand, since only loose pieces on the field are candidates. Two of
        // them lie on the hinted place and the third 5 units above it.
        piece->State = game::DraggablePieceState::FreeOnField;
        piece->GetNode()->SetWorldPosition(piece == &distant ? afar : place);
    }

    // The event alone is enough to make the modifier act; no booster is involved.
    ProjectContext::GetInstance<game::VellicorGameEvents>()->StartHintUse(&hinted);
    game.Seconds(0.5);
    EXPECT_FALSE(
        covering.Renderer()->WorldBounds().Overlaps(hinted.OriginalPiece()->GetSpriteRenderer()->WorldBounds()));
    // The hinted piece lies on the place as well, but must not be pushed away from it.
    EXPECT_LT(Distance(hinted.GetNode()->WorldPosition(), place), 0.001f);
    EXPECT_LT(Distance(distant.GetNode()->WorldPosition(), afar), 0.001f);
    modifier->UnInitialize();
}

// ---- The tooltip ----

struct AbTooltipTest : testing::Test {
    // The order of these members matters: Screen comes from the running game, and Target and Tip
    // are created under Screen.
    HintGame Game{"five-pictures"};
    Rectangle& Screen = *Game.View().GetRectangle();
    Rectangle& Target = *Screen.GetNode()->AddChild()->GetOrAdd<Rectangle>();
    AbTooltip& Tip = *SoftHintTemplate("Tip")->Instantiate<AbTooltip>(Screen.GetNode());

    // Converts world bounds to the screen node's own units, so that they can be compared with
    // sizes and gaps given there.
    Area OnScreen(const Rectangle& rectangle) const {
        const Area world = rectangle.WorldBounds();
        return Area::Of(Screen.GetNode()->ToLocal(world.Min()).XY(), Screen.GetNode()->ToLocal(world.Max()).XY());
    }
    Area Bubble() const { return OnScreen(*Tip.GetRectangle()); }
    Area Tail() const { return OnScreen(*Tip.GetNode()->Find("Tail")->GetRectangle()); }
};

TEST_F(AbTooltipTest, ItSitsOnTheChosenSideWithItsTailAtTheGap) {
    using enum AbTooltip::Direction;
    for (auto [direction, side] : {std::pair{Up, Vec2{0, 1}}, {Down, {0, -1}}, {Left, {-1, 0}}, {Right, {1, 0}}}) {
        Tip.Init(Target, "common_ok", direction, 6, nullptr);
        EXPECT_FLOAT_EQ(Tip.GetRectangle()->Size().x, 120);
        // Steps from the tail's centre half its size back towards the target, which gives the
        // point of the tail. For Up this must be (0, 56): half the target's 100 plus the gap of 6.
        const Vec2 point = Tail().Center() - side * Tail().Size() / 2;
        EXPECT_LT(Distance(point, side * (50 + 6)), 0.01f) << int(direction);
    }
}

TEST_F(AbTooltipTest, ItWrapsALongTextAndStaysInsideItsBounds) {
    Target.SetSize({20, 20});
    // Distances from the screen's left edge, for the target and for the tail. A bubble of 280
    // centred on 60 would begin at -80, so it is moved to 8 while the tail stays at 60. With the
    // target at 10 the tail can't follow and stops at 8 + 12 + 12 = 32.
    for (auto [fromEdge, tailFromEdge] : {std::pair{60.0f, 60.0f}, {10.0f, 8.0f + 12 + 12}}) {
        Target.SetAnchoredPosition({Screen.Local().x + fromEdge, 0});
        Tip.Init(Target, "soft_hint_tips_2", AbTooltip::Direction::Up, 6, &Screen);
        EXPECT_NEAR(Bubble().width, 280, 0.01);
        EXPECT_GT(Bubble().height, 64);
        EXPECT_NEAR(Bubble().x, Screen.Local().x + 8, 0.01);
        EXPECT_NEAR(Tail().Center().x, Screen.Local().x + tailFromEdge, 0.01);
    }
    // The target is 20 wide and can't hold a bubble of 280, so the bubble is centred on it as if
    // there were no bounds.
    Tip.Init(Target, "soft_hint_tips_2", AbTooltip::Direction::Up, 6, &Target);
    EXPECT_NEAR(Bubble().Center().x, OnScreen(Target).Center().x, 0.01) << "bounds that are too narrow do not count";

    // The fields are set by name, so renaming them in AbTooltip breaks this test. The text needed
    // more than 64 in height at a width of 280; held to 60, it has to grow sideways.
    tests::SetField(&Tip, "maxSize", Vec2{280, 60});
    tests::SetField(&Tip, "overflowDirection", AbTooltip::OverflowDirection::Horizontal);
    Tip.Init(Target, "soft_hint_tips_2", AbTooltip::Direction::Up, 6, &Screen);
    EXPECT_NEAR(Bubble().height, 60, 0.01);
    EXPECT_GT(Bubble().width, 280);
}

TEST_F(AbTooltipTest, ItHidesAfterItsDelayOrAtATouch) {
    std::string told;
    Tip.Hiding.AddCall(&Tip, [&] { told += "hiding "; });
    Tip.Hidden.AddCall(&Tip, [&] { told += "hidden "; });
    Tip.Init(Target, "common_ok", AbTooltip::Direction::Up, 6, nullptr);
    const float restingHeight = Bubble().y;
    Tip.SetDisappearDelay(1);
    // A delay of 0 must leave the earlier delay of 1 in force, as the second showing below proves.
    Tip.SetDisappearDelay(0);

    Tip.ShowTooltip();
    Game.Seconds(0.1);
    Game.TapElsewhere();
    // A second touch while it is hiding must not report the hiding again.
    Game.TapElsewhere();
    EXPECT_EQ(told, "hiding ");
    Game.Seconds(0.4);
    // Both events came before the delay was over, so the touch caused them. The exchange also
    // empties the record for the next round.
    EXPECT_EQ(std::exchange(told, ""), "hiding hidden ");

    Tip.ShowTooltip();
    Game.Seconds(1.25);
    EXPECT_EQ(told, "");
    // The second showing must settle at the same height as the first, so hiding may not leave the
    // bubble displaced.
    EXPECT_NEAR(Bubble().y, restingHeight, 0.01);
    Game.Seconds(0.5);
    EXPECT_EQ(told, "hiding hidden ");
    EXPECT_FALSE(Tip.IsShown);
}

}  // namespace

}  // namespace vellicor::variants
