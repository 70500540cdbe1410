/*
 * Plays the two stages of the soft hint in a real game: the first shows which pieces to look at in
 * the deck, and the second, reached through a widened or an extra button, shows where the hinted
 * piece goes. Two scenarios cover the two looks, flare and hand or scroll and beam. The tests
 * interrupt the stages with touches, forced stops, resizes and exits and check that deck, bar and
 * popups come back as they were. Many waits are tuned to the length of the animations, so a change
 * of timing there can move a check into another phase.
 */
#include <fmt/format.h>

#include "app/config/VellicorAbController.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/ShaderConstants.h"
#include "game/events/VellicorGameEvents.h"
#include "game/hints/HandAnimation.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "tests/app/config/JsonParams.h"
#include "tests/variants/hints/HintGame.h"
#include "variants/hints/effects/HintLightsAnimation.h"
#include "variants/hints/soft/SoftHintStage1Scroll.h"
#include "variants/hints/soft/SoftHintStage2Button.h"

namespace vellicor::variants {

namespace {

constexpr const char* FlareAndFinger = "variant-soft-hint";
constexpr const char* ScrollAndBeam = "variant-soft-hint-beam";
constexpr const char* DeckTip = "One of these pieces comes next. Can you spot it?";
constexpr const char* ButtonTip = "Still stuck? Tap here to see the way. It’s free!";

// Doubled braces stand for single ones in fmt, so the fields "enabled": 1 become {"soft_hint":
// {"enabled": 1}}.
std::string SoftHintWith(const char* fields) {
    return fmt::format(R"({{"soft_hint": {{{}}}}})", fields);
}

bool ArePopupsSuppressed() {
    return HintGame::View().AbObjectsContainer()->ArePopupsSuppressed;
}

bool IsHandShown() {
    return HintGame::View().Hand()->IsPlaying();
}

void ForceStopHint() {
    ProjectContext::GetInstance<game::VellicorGameEvents>()->ForceStopHint();
}

// All that a hint changes about the deck for a while, without the order of the pieces.
std::multiset<std::string> LookOfDeck() {
    // A multiset has no order of its own, so two looks are equal even if the hint has dealt the
    // pieces anew.
    std::multiset<std::string> look;
    for (const auto& piece : HintGame::Deck().CurrentPieces()) {
        const Material& material = *piece->Renderer()->SharedMaterial();
        // The address of the material is part of the look, so a piece that keeps a copy of its own
        // is noticed even if the copy looks the same.
        look.insert(fmt::format("{}: scale {:.3f}, order {}, material {}, glow {:.2f}, {} children", piece->PieceId(),
                                piece->GetNode()->Scale().x, piece->Renderer()->SortingOrder(), fmt::ptr(&material),
                                material.GetFloat(game::ShaderConstants::Emission), piece->GetNode()->ChildCount()));
        // The slot is an entry apart from its piece. Two pieces may therefore trade places
        // unnoticed, but a slot that has shifted is noticed.
        look.insert(fmt::format("slot at {:.0f}", piece->GetCenterLocalPosition().x));
    }
    const Color color = HintGame::View().BackgroundController().DeckImages().at(0)->GetColor();
    const auto* scroll = HintGame::Deck().Get<ScrollView>();
    const Area place = HintGame::Deck().GetRectangle()->WorldBounds();
    look.insert(
        fmt::format("colour {:.3f}, scrolls {}, movement {}", color.g, scroll->Horizontal(), int(scroll->Movement())));
    // The path shows whether the deck is back under its usual parent, and the place shows whether
    // it also lies where it did.
    look.insert(fmt::format("{} at {:.2f} {:.2f}", HintGame::Deck().GetNode()->Path(), place.x, place.y));
    return look;
}

TEST(SoftHint, IsOnOnlyForPhonesWithAValidSwitch) {
    const struct {
        const char *Fields, *Device;
        bool IsSoft;
    } cases[] = {
        {R"("stage1": 3, "stage2": 0, "button_position": "Top", "tip_hide_delay": -1)", "phone", true},
        {R"("enabled": 2)", "phone", false},
        {R"("enabled": 1)", "tablet", false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Fields);
        HintGame game(FlareAndFinger, SoftHintWith(c.Fields), "{}", c.Device);
        game.TapHint();
        game.Seconds(0.5);
        EXPECT_EQ(game.TryFind("Fairy") != nullptr, c.IsSoft);
        // Without the soft hint the hand comes at once, so exactly one of the two signs is seen.
        EXPECT_NE(IsHandShown(), c.IsSoft);
        if (c.IsSoft) game.WaitFor("Hint/Label");
    }
}

TEST(SoftHint, TheWideButtonLeadsToAFreeSecondStageThatAnyOtherTouchStops) {
    HintGame game(FlareAndFinger);
    tests::SentEvents sent(game);
    game::HintButtonExpanderBase& button = *game.View().NavBars()->HintExpander();
    game.TapHint();
    game::DraggablePiece* piece = game.Level().HintedPiece();
    game.WaitUntil("the button to widen", [&] { return button.IsExpanded(); });
    EXPECT_TRUE(game.IsInView(piece));
    game.TapHint();
    // A tap before the button is ready must not start the second stage.
    EXPECT_FALSE(IsHandShown()) << "the button is still widening";

    game.WaitFor(ButtonTip);
    EXPECT_FALSE(game.TryFind(DeckTip));
    EXPECT_TRUE(ArePopupsSuppressed());
    EXPECT_LT(game.Bounds(game.Find("NavBar/Progress")).MaxX(), game.Bounds(button.GetNode()).x);
    // The second tap must not count as another use: exactly one event is expected below.
    game.TapHint();
    game.TapHint();
    EXPECT_TRUE(IsHandShown());
    EXPECT_THAT(sent.Take("g_hint_use_stage2"), testing::ElementsAre(testing::HasSubstr(piece->PieceId())));

    game.Seconds(1);
    EXPECT_FALSE(ArePopupsSuppressed());
    // A touch elsewhere ends the hand but not the hint, so the next tap on the button shows the
    // hand again without taking a hint.
    game.TapElsewhere();
    EXPECT_FALSE(IsHandShown());
    game.TapHint();
    EXPECT_TRUE(IsHandShown());
    EXPECT_EQ(game.Hints(), 2);

    tests::Puzzler(game).PlacePiece();
    game.Seconds(1.2);
    EXPECT_FALSE(game.Level().IsHintInUse());
    // Back to its usual width, to the unit, once the piece lies in its place.
    EXPECT_FLOAT_EQ(button.GetRectangle()->Size().x, 44);
    EXPECT_EQ(game.Badge(), "2");
}

TEST(SoftHint, ATouchCompletesTheFlareAndTheButtonWaitsForTheFingerToLift) {
    HintGame game(FlareAndFinger);
    game::HintButtonExpanderBase& button = *game.View().NavBars()->HintExpander();
    // Starts from a known position of the deck, so the flare has the same way to go on each run.
    game.Deck().WarpToPosition({});
    game.TapHint();
    game.Seconds(0.3);
    // Presses without letting go. The touch brings the flare to its end at once, but the button
    // must not widen under a finger that is still down.
    game.Press(game.Place(game.Find("NavBar/Progress")));
    game.Seconds(1);
    EXPECT_FALSE(game.TryFind("Fairy"));
    EXPECT_TRUE(game.IsInView(game.Level().HintedPiece()));
    EXPECT_FALSE(button.IsExpanded());

    game.Release();
    game.Seconds(0.6);
    EXPECT_TRUE(button.AcceptsTaps()) << "it skips its first half second";
}

TEST(SoftHint, TheScrollStageDealsThePieceIntoViewAndMarksAllThatAreThere) {
    HintGame game(ScrollAndBeam);
    // One more than the eight uses, so the tap never finds the player without hints.
    game.Data().SetBoosterValue(savedata::BoosterType::Hint, 9);
    for (int use = 0; use < 8; ++use) {
        // Scrolls to the last piece first, so each use has to bring the deck back to its start.
        game.Deck().Warp(*game.Deck().CurrentPieces().back());
        game.TapHint();
        game.Seconds(0.8);
        EXPECT_NEAR(game.Deck().ScrollContent()->AnchoredPosition().x, 0, 0.01);
        EXPECT_TRUE(game.IsInView(game.Level().HintedPiece()));
        const game::DraggablePieces inView = game.Deck().GetPartiallyVisiblePieces();
        for (const auto& piece : game.Deck().CurrentPieces()) {
            // Works both ways: each piece in view has a sparkle, even if it is cut off at the
            // edge, and none outside has one.
            EXPECT_EQ(piece->GetNode()->Find("Sparkle") != nullptr, std::ranges::count(inView, piece) > 0);
        }
        ForceStopHint();
        game.TapElsewhere();
        game.Seconds(0.7);
    }
}

TEST(SoftHint, EachRowHasItsFirstSlotsInView) {
    using testing::ElementsAre;
    // The list holds the number of slots in each row, and slots are numbered on from row to row.
    // With {5, 2} the second row begins at 5 and has only 5 and 6, although three would fit. With
    // room for none, each row still gives its first slot: 0 and 2.
    EXPECT_THAT(SoftHintStage1Scroll::InitiallyVisibleSlots({7}, 3), ElementsAre(0, 1, 2));
    EXPECT_THAT(SoftHintStage1Scroll::InitiallyVisibleSlots({5, 2}, 3), ElementsAre(0, 1, 2, 5, 6));
    EXPECT_THAT(SoftHintStage1Scroll::InitiallyVisibleSlots({2, 2}, 0), ElementsAre(0, 2));
}

TEST(SoftHint, AHintThatEndsAtAnyMomentLeavesTheDeckAsItWas) {
    const struct {
        const char* Scenario;
        std::vector<double> Moments;
    } cases[] = {{FlareAndFinger, {0.5, 2.6, 2.9, 3.2, 3.6, 4.9}}, {ScrollAndBeam, {1.2, 0.1, 0.22, 0.33, 0.48}}};
    for (const auto& c : cases) {
        HintGame game(c.Scenario);
        game.Data().SetBoosterValue(savedata::BoosterType::Hint, 9);
        // Taken once before all the moments, so that small leftovers which add up over several
        // hints are noticed too.
        const auto before = LookOfDeck();
        for (double moment : c.Moments) {
            SCOPED_TRACE(fmt::format("{} after {} s", c.Scenario, moment));
            game.TapHint();
            // Without a running hint the comparison below would pass without testing anything.
            ASSERT_TRUE(game.Level().IsHintInUse());
            game.Seconds(moment);
            ForceStopHint();
            game.TapElsewhere();  // sends a tip away
            game.Seconds(1.1);
            EXPECT_EQ(LookOfDeck(), before);
            EXPECT_FALSE(game.TryFind("Show me"));
            EXPECT_FALSE(game.TryFind("Fade"));
            EXPECT_FALSE(ArePopupsSuppressed());
        }
    }
}

TEST(SoftHint, APieceTakenDuringThePulseGrowsToItsSizeOnTheBoard) {
    HintGame game(FlareAndFinger);
    game.TapHint();
    game::DraggablePiece& piece = *game.Level().HintedPiece();
    const float scale = piece.GetNode()->Scale().x;
    game.WaitUntil("the pulse", [&] { return piece.GetNode()->Scale().x > scale; });
    game.Seconds(0.5);  // the deck has stopped, so a touch no longer ends the stage
    game.Hold(piece);
    game.Seconds(1);
    // The pulse may be at any size when the piece is taken. It must neither keep that size nor
    // return to the one it has in the deck.
    EXPECT_FLOAT_EQ(piece.GetNode()->Scale().x, piece.OriginalPiece()->LocalScale().x);
}

TEST(SoftHint, TheDeckTipReturnsAfterAPauseAndTheButtonTipNever) {
    HintGame game(ScrollAndBeam);
    game.TapHint();
    game.WaitFor(DeckTip);
    game.Seconds(2.5);
    EXPECT_FALSE(game.TryFind("Stage2Button")) << "it waits for the tip";
    // The deck is drawn above the fade, so it stays bright while the rest is dimmed.
    EXPECT_GT(game.Deck().Get<Canvas>()->SortingOrder(), game.Find("Fade")->Get<Canvas>()->SortingOrder());
    game.WaitFor(ButtonTip);

    // Every use begins the pause anew.
    for (auto [days, hasTip] : {std::pair{6.9, false}, {6.9, false}, {7.1, true}}) {
        game.Stop();
        // The time passes while the game is stopped, as it does for a player who comes back days
        // later.
        game.Skip(days * 24 * 3600);
        game.Start();
        game.OpenLevel();
        game.Data().SetBoosterValue(savedata::BoosterType::Hint, 1);
        game.TapHint();
        game.Seconds(1.5);
        EXPECT_EQ(game.TryFind(DeckTip) != nullptr, hasTip);
        game.WaitFor("Stage2Button");
        game.Seconds(1);
        EXPECT_FALSE(game.TryFind(ButtonTip));
        EXPECT_FALSE(ArePopupsSuppressed());
    }
}

TEST(SoftHint, TheLowerButtonAndItsTipWaitWhileAPieceIsInHand) {
    HintGame game(ScrollAndBeam);
    game.TapHint();
    game.TapHint();  // a repeated first stage comes without its tip, and for nothing
    Node* button = game.WaitFor("Stage2Button", 60);
    EXPECT_EQ(game.Hints(), 2);

    // With a piece in hand the button is only half visible and its tip is held back. Both must
    // follow soon after the release.
    game.Hold(*game.Deck().GetVisiblePieces().at(0));
    game.Seconds(1);
    EXPECT_FLOAT_EQ(button->Get<CanvasGroup>()->Alpha(), 0.5f);
    EXPECT_FALSE(game.TryFind(ButtonTip));
    game.Release();
    game.Seconds(0.6);
    EXPECT_FLOAT_EQ(button->Get<CanvasGroup>()->Alpha(), 1);
    EXPECT_TRUE(game.TryFind(ButtonTip));
}

TEST(SoftHint, TheBeamFetchesItsPieceAndPointsAtThePlaceOnAnyScreen) {
    HintGame game(ScrollAndBeam);
    game.TapHint();
    game.WaitFor(ButtonTip, 900);
    game::DraggablePiece& piece = *game.Level().HintedPiece();
    game::DraggablePieces order = game.Deck().CurrentPieces();
    // Trades places with the last piece, so that the hinted one is out of view and the beam has to
    // fetch it.
    std::iter_swap(std::ranges::find(order, &piece), order.end() - 1);
    game.Deck().Reorder(order);
    ASSERT_FALSE(game.IsInView(&piece));

    game.Tap("Stage2Button");
    // The second round resizes the screen while the beam is shown, so the same checks prove that
    // it follows both its piece and the place.
    for (bool isResized : {false, true}) {
        if (isResized) game.Resize(700, 1100);
        game.Seconds(2);
        EXPECT_TRUE(game.IsInView(&piece));
        const auto beams = App().GetScenes().FindAll<HintLightsAnimation>();
        ASSERT_EQ(beams.size(), 1u);
        const Rectangle& sheen = *beams[0]->Sheen()->GetRectangle();
        const Vec2 foot = piece.Renderer()->WorldBounds().Center(), place = piece.OriginalPiece()->Position().XY();
        // The end of the beam lies a tenth beyond the place: with the foot at 0 and the place at
        // 10 it is at 11.
        EXPECT_LT(Distance(sheen.GetNode()->ToWorld({0, sheen.Size().y}).XY(), Lerp(foot, place, 1.1f)), 0.01f);
        EXPECT_GT(piece.Renderer()->SortingOrder(), beams[0]->Get<Canvas>()->SortingOrder());
    }
    game.TapElsewhere();
    game.Seconds(0.3);
    EXPECT_FALSE(game.TryFind("Lights"));
    // The piece was raised above the beam and must be back at the order of the deck.
    EXPECT_EQ(piece.Renderer()->SortingOrder(), game::DraggablePiece::PieceOrderInDeck);
}

TEST(SoftHint, ALevelCanBeLeftInTheMiddleOfAHint) {
    for (const char* scenario : {FlareAndFinger, ScrollAndBeam}) {
        HintGame game(scenario);
        // One moment is just after the tap and the other well into the hint. The second round also
        // starts in a level that was opened after such an exit.
        for (double moment : {0.1, 5.5}) {
            game.TapHint();
            game.Seconds(moment);
            game.Back();
            game.OpenLevel();
            EXPECT_FALSE(game.TryFind("Fairy"));
            tests::Puzzler(game).PlacePiece();
            game.Seconds(1);
            game.WaitForDeck();
        }
    }
}

TEST(SoftHint, WhatATipHasLiftedFindsItsPlaceOnAResizedScreen) {
    // Waits for the layout to settle and then writes the bounds as rounded text, so that two
    // screens can be compared at once and a difference can be read in the failure.
    auto places = [](HintGame& game) {
        game.Seconds(2);
        std::string all;
        for (const char* part : {"Column/Deck", "Column/Board", "NavBar/Hint"}) {
            const Area bounds = game.Bounds(game.Find(part));
            all += fmt::format("{} {:.0f} {:.0f} {:.0f}; ", part, bounds.MaxX(), bounds.y, bounds.height);
        }
        return all + fmt::format("place at {:.2f}", game.Level().LevelTransform()->WorldPosition().y);
    };
    for (auto [scenario, tip] : {std::pair{FlareAndFinger, ButtonTip}, {ScrollAndBeam, DeckTip}}) {
        HintGame game(scenario);
        const Vec2 usual = game.ScreenSize();
        game.Resize(700, 1100);
        // The model is the resized screen without any hint. Then the usual size is restored, so
        // that the hint begins there and meets the same resize while its tip is up.
        const std::string expected = places(game);
        game.Resize(static_cast<int>(usual.x), static_cast<int>(usual.y));
        game.Seconds(2);

        game.TapHint();
        game.WaitFor(tip);
        game.Resize(700, 1100);
        game.Seconds(10);
        EXPECT_EQ(places(game), expected) << scenario;
    }
}

TEST(SoftHint, TheEconomysBarCannotWidenButItsButtonStillLeadsToTheSecondStage) {
    HintGame game("economy-2", SoftHintWith(R"("enabled": 1)"));
    // This bar has no expander, so nothing tells when the second stage is ready. The test waits
    // five seconds instead.
    ASSERT_FALSE(game.View().NavBars()->HintExpander());
    game.TapHint();
    game.Seconds(5);
    EXPECT_FALSE(ArePopupsSuppressed());
    game.TapHint();
    EXPECT_TRUE(IsHandShown());
}

TEST(SoftHint, ItAndTheOfferStayAsTheyBeganWhenTheConfigurationChanges) {
    HintGame game(FlareAndFinger, R"({"offer_type": 2})");
    // With a single hint the next use finds none left, and the tap at the end leads to the offer.
    game.Data().SetBoosterValue(savedata::BoosterType::Hint, 1);
    game.TapHint();
    // Comes in the middle of the hint and would switch off both the soft hint and the offer. The
    // second stage must still follow, and the pack of 30 from type 2 must still be on sale.
    ProjectContext::GetInstance<app::VellicorAbController>()->SetAbParams(std::make_shared<app::JsonParams>(
        R"({"magnet_force": 70, "offer_type": 0, "soft_hint": {"enabled": 0, "stage2": 2}})"));
    game.WaitFor(ButtonTip);
    game.TapHint();
    EXPECT_TRUE(IsHandShown());

    tests::Puzzler(game).PlacePiece();
    game.Seconds(1.5);
    game.TapHint();
    game.WaitFor("+30");
}

TEST(SoftHint, TheBarHasRoomForThePresentBesideTheWideButton) {
    HintGame game("extra-pieces", R"({"soft_hint": {"enabled": 1}})");
    for (bool isWide : {false, true}) {
        if (isWide) game.TapHint();
        if (isWide) game.WaitFor(ButtonTip);
        float edge = 0;
        for (const char* part : {"NavBar/Back", "NavBar/Progress", "NavBar/Present", "Hint"}) {
            const Area bounds = game.Bounds(game.Find(part));
            // Goes from left to right: exchange hands over the right edge of the part before and
            // stores this one's. If the back button ends at 50, the progress must begin beyond 50.
            EXPECT_GT(bounds.x, std::exchange(edge, bounds.MaxX())) << part;
        }
        game.Keep(isWide ? "soft-hint-present-wide" : "soft-hint-present");
    }
}

}  // namespace

}  // namespace vellicor::variants
