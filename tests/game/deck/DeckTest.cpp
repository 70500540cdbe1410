/*
 * Drives the deck with a simulated finger and checks where its pieces stand, who holds them and
 * when the deck is locked. The fixture shows a made-up level and waits until the pieces have flown
 * in; the tests then press, move and release, let time pass and read positions in the scrolled
 * content. Derived fixtures register other services before the level is shown, to try a deck with
 * tiles under its pieces and one whose pieces may lie on the board. The remaining tests cover the
 * flight into the deck, allocations per frame and a deck without pieces.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <set>

#include "app/analytics/EventsSenders.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/ui/ScrollView.h"
#include "game/deck/DeckInputController.h"
#include "game/deck/DeckLayoutProviderDefault.h"
#include "game/deck/DeckPieceScale.h"
#include "game/deck/IDeckParams.h"
#include "game/deck/IPieceAdditionalObjectController.h"
#include "game/deck/IPieceHover.h"
#include "game/deck/ISoftPieces.h"
#include "game/deck/PiecePositionControllerDefault.h"
#include "game/deck/StandardDeck.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/IPiecePositionController.h"
#include "game/pieces/PieceDragOffset.h"
#include "levels/model/MainModel.h"
#include "tests/support/AllocationWatch.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

using tests::BoardScene;
using State = DraggablePieceState;

// A made-up level on a phone, with 12 pieces that are smaller than a cell.
struct DeckTest : ::testing::Test {
    explicit DeckTest(void (*begin)() = [] { BoardScene::ShowMadeUp(12, 200); }) : Finger({.Begin = begin}) {}

    // Finger has to stay the first member: its `begin` shows the scene from which the references
    // below are taken. A derived fixture passes its own function here, as its services must be
    // registered before that.
    tests::Player Finger;
    StandardDeck& Deck = BoardScene::Current().GetDeck();
    ScrollView& Scroll = *Deck.Get<ScrollView>();
    DeckInputController& Input = *App().GetScenes().Root()->GetInChildren<DeckInputController>();

    void SetUp() override {
        // Until the last piece has flown in the deck is locked and would not let go of a piece.
        Finger.WaitUntil("the pieces are there", [] { return BoardScene::Current().IsReady(); });
    }

    // Names whichever piece stands in the cell now, so the same index can mean another piece after
    // a pull. Tests that follow one piece keep a reference to it. An index past the end throws.
    DraggablePiece& Piece(int index) { return *Deck.CurrentPieces().at(index); }
    float X(int index) { return Piece(index).GetCenterLocalPosition().x; }
    Vec2 At(DraggablePiece& piece) { return Camera::Main()->WorldToScreen(piece.GetNode()->WorldPosition()); }
    // From units of the world, which is 10 high.
    Vec2 Pixels(Vec2 world) { return world * (Finger.ScreenSize().y / 10); }
    // One unit straight up is far enough to count as a pull. The finger stays down, so the caller
    // decides when and where to release.
    void Pull(DraggablePiece& piece) {
        Finger.Press(At(piece));
        Finger.MoveTo(At(piece) + Pixels({0, 1}));
    }
};

TEST_F(DeckTest, PiecesStandInCellsAndCloseUp) {
    EXPECT_FALSE(Deck.IsLocked());
    // Margins of 25, cells of 100 and gaps of 15 make 50 + 1200 + 165 = 1415. The first centre is
    // at 25 + 50 = 75, and the next ones follow in steps of 115.
    EXPECT_EQ(Scroll.Content()->Size().x, 2 * 25 + 12 * 100 + 11 * 15);
    for (int i = 0; i < 12; ++i) EXPECT_NEAR(X(i), 75 + 115 * i, 0.01) << i;

    DraggablePiece &pulled = Piece(1), &next = Piece(2);
    Pull(pulled);
    EXPECT_EQ(pulled.State, State::Dragged);
    EXPECT_TRUE(Deck.IsLocked());
    Finger.Seconds(0.6);
    // The neighbour has moved from 305 to 190 into the cell of the pulled piece, and the content
    // has shrunk by one cell and one gap to 1300.
    EXPECT_NEAR(next.GetCenterLocalPosition().x, 75 + 115, 0.01);
    EXPECT_EQ(Scroll.Content()->Size().x, 2 * 25 + 11 * 100 + 10 * 15);

    Finger.Release();
    EXPECT_FALSE(Deck.IsLocked());
    Finger.Seconds(0.6);
    // The piece goes back to the cell it came from, and its neighbours make room again.
    EXPECT_EQ(&Piece(1), &pulled);
    EXPECT_EQ(pulled.State, State::InDeck);
    EXPECT_NEAR(X(1), 75 + 115, 0.01);
    EXPECT_NEAR(X(2), 75 + 230, 0.01);
}

// Whether a touch takes the piece along or scrolls the deck is a matter of its direction.
TEST_F(DeckTest, AMovementUpPullsAndAnyOtherScrolls) {
    // Straight up, 0.16 units are too short and 0.2 are enough. A movement of 0.4 at 60 degrees
    // goes 0.35 to the left and 0.2 up and still pulls; at 70 degrees it goes 0.38 to the left and
    // 0.14 up and scrolls.
    struct {
        float Degrees, Length;  // from straight up, to the left
        bool Pulls;
    } movements[] = {{0, 0.16f, false}, {0, 0.2f, true}, {60, 0.4f, true},
                     {70, 0.4f, false}, {90, 1, false},  {180, 0.4f, false}};
    for (const auto& movement : movements) {
        SCOPED_TRACE(movement.Degrees);
        DraggablePiece& piece = Piece(1);
        float angle = movement.Degrees * 3.14159265f / 180;
        Finger.Press(At(piece));
        Finger.MoveTo(At(piece) + Pixels(Vec2{-std::sin(angle), std::cos(angle)} * movement.Length), 20);
        EXPECT_EQ(piece.IsDragged(), movement.Pulls);
        if (movement.Degrees == 90) EXPECT_LT(Scroll.Content()->AnchoredPosition().x, -30);
        Finger.Release();
        Finger.Seconds(1);
        EXPECT_EQ(piece.State, State::InDeck);
        // Undoes the scrolling, so that the next movement finds the deck at its beginning.
        Deck.WarpToPosition({});
    }
}

TEST_F(DeckTest, AGapOpensAndClosesWhereItIsWanted) {
    Vec2 third{75 + 230, 0};
    DeckEmptySpace space;
    ASSERT_TRUE(Deck.TryGetEmptySpaceForPosition(Scroll.Content()->GetNode()->ToWorld(third), space));
    EXPECT_EQ(space.Index, 2);
    Deck.AddEmptySpace(space);
    Finger.Seconds(0.6);
    EXPECT_NEAR(X(1), 75 + 115, 0.01);
    // The gap is one cell and one space wide: the third piece goes from 305 to 420, while the
    // pieces before the gap stay.
    EXPECT_NEAR(X(2), 75 + 345, 0.01);
    // A space that agrees with the added one in nothing but its index is not the same, so the gap
    // stays open until the original is handed back.
    Deck.RemoveEmptySpace({space.Index, {1, 1}, 0});
    Finger.Seconds(0.6);
    EXPECT_NEAR(X(2), 75 + 345, 0.01);
    Deck.RemoveEmptySpace(space);
    Finger.Seconds(0.6);
    EXPECT_NEAR(X(2), 75 + 230, 0.01);
}

TEST_F(DeckTest, WhateverTakesTheFingerAwayLetsGoOfThePiece) {
    // Each case pairs an interruption with what undoes it, so that the cases can run one after
    // another in the same scene.
    struct {
        const char* What;
        std::function<void()> Happens, Ends;
    } cases[] = {
        {"the input is switched off", [] { DeckInputDisableReasons::Get().Add(DeckInputDisableReason::Unsubscribed); },
         [] { DeckInputDisableReasons::Get().Remove(DeckInputDisableReason::Unsubscribed); }},
        {"another application comes up", [&] { Finger.SetFocus(false); }, [&] { Finger.SetFocus(true); }},
        {"the window is minimised", [&] { Finger.Resize(0, 0); },
         [&, size = Finger.ScreenSize()] { Finger.Resize(static_cast<int>(size.x), static_cast<int>(size.y)); }},
        {"the screen turns", [&] { Input.OnOrientationChanged(); }, [] {}},
    };
    for (const auto& interruption : cases) {
        SCOPED_TRACE(interruption.What);
        DraggablePiece& piece = Piece(0);
        Pull(piece);
        ASSERT_TRUE(piece.IsDragged());
        interruption.Happens();
        Finger.Frame();
        // The piece must be free a frame after the interruption, with the finger still down. The
        // release follows when all is undone again, and must do no harm although there is nothing
        // left to let go.
        EXPECT_FALSE(Input.HasAttachedPiece());
        EXPECT_FALSE(Deck.IsLocked());
        interruption.Ends();
        Finger.Release();
        Finger.Seconds(0.6);
        EXPECT_EQ(piece.State, State::InDeck);
        EXPECT_NEAR(X(0), 75, 1);
    }
}

TEST_F(DeckTest, APieceThatFliesPastIsNotTakenForTheOneBelow) {
    DraggablePiece &first = Piece(0), &second = Piece(1);
    Pull(first);
    Finger.MoveTo(At(second) - Pixels({0, 1}));
    Finger.Seconds(0.5);
    Finger.Release();
    // Six frames are too few for the way back, so the first piece is still in flight when the
    // finger presses on the second.
    Finger.Frames(6);
    Pull(second);
    Finger.Seconds(0.6);
    EXPECT_TRUE(second.IsDragged());
    EXPECT_EQ(first.State, State::InDeck);
}

TEST_F(DeckTest, APieceThatIsGoneDoesntLockTheDeck) {
    DraggablePiece& piece = Piece(0);
    Pull(piece);
    // The piece goes while the finger still holds it. No release follows, so the deck has to
    // unlock by itself.
    piece.GetNode()->Destroy();
    Finger.Frame();
    EXPECT_FALSE(Deck.IsLocked());
}

TEST_F(DeckTest, OnlyTheFingerThatTookAPieceLetsItGo) {
    DraggablePiece& piece = Piece(0);
    Pull(piece);
    // A second finger, number 1, presses and releases on another piece. The calls without a number
    // belong to the finger that holds the first.
    Finger.Press(At(Piece(1)), 1);
    Finger.Frames(2);
    Finger.Release(1);
    Finger.Frames(2);
    EXPECT_TRUE(piece.IsDragged());
    Finger.Release();
    Finger.Frames(2);
    EXPECT_FALSE(piece.IsDragged());
}

TEST_F(DeckTest, ScrollsToAPieceWithinItsEnds) {
    float width = Deck.GetScrollViewWidth(), last = width - Scroll.Content()->Size().x;
    EXPECT_EQ(Deck.GetScrollTargetPosition(Piece(0)).x, 0);
    // The target brings the centre of the piece, 75 + 6 * 115 = 765, to the middle of the view.
    // For the first and the last piece that would go past an end of the deck, so it is held at 0
    // and at `last`, which is negative.
    EXPECT_NEAR(Deck.GetScrollTargetPosition(Piece(6)).x, width / 2 - 75 - 690, 0.1);
    EXPECT_NEAR(Deck.GetScrollTargetPosition(Piece(11)).x, last, 0.01);
    EXPECT_EQ(Deck.GetPiecesCountScrollViewFits(), static_cast<int>(width / 115));

    EXPECT_EQ(Deck.GetVisiblePieces().size(), 3);
    // Showing the hand of the tutorial on a piece scrolls the deck to it, here from one end to the
    // other.
    BoardScene::Service<VellicorGameEvents>().OnTutorialHandShown(&Piece(11));
    Finger.Seconds(0.5);
    EXPECT_NEAR(Scroll.Content()->AnchoredPosition().x, last, 0.01);
    EXPECT_EQ(Deck.GetVisiblePieces().back(), &Piece(11));

    DraggablePiece& piece = Piece(11);
    Pull(piece);
    // A piece in the hand has no cell to scroll to, so the target is where the deck stands
    // already.
    EXPECT_EQ(Deck.GetScrollTargetPosition(piece), Scroll.Content()->AnchoredPosition());
}

TEST_F(DeckTest, TheFingerTakesOverADeckThatScrollsByItself) {
    int callbacks = 0;
    Deck.ScrollToPosition({-100, 0}, [&] { ++callbacks; });
    Deck.ScrollToPosition(Deck.GetScrollTargetPosition(Piece(11)), [&] { ++callbacks; });
    Vec2 place = At(Piece(1));
    Finger.Press(place);
    Finger.MoveTo(place - Vec2{200, 0}, 5);
    // From here the finger rests. If the scroll to the last piece were still running underneath,
    // the content would move on by more than 0.1.
    float before = Scroll.Content()->AnchoredPosition().x;
    Finger.Seconds(0.5);
    EXPECT_NEAR(Scroll.Content()->AnchoredPosition().x, before, 0.1);
    // The second scroll interrupts the first, and the finger interrupts the second. Both callbacks
    // must come, since callers wait for them.
    EXPECT_EQ(callbacks, 2) << "an interrupted scroll still calls back";
}

TEST_F(DeckTest, ALockedDeckReachesItsPieceWhateverTheFingerDoes) {
    Vec2 place = At(Piece(1));
    Deck.ScrollTo(Piece(11));
    // The lock keeps the finger out but doesn't stop a scroll that is under way. The finger drags
    // to the right, against the direction of that scroll.
    Deck.SetScrollLocked(true);
    Finger.Press(place);
    Finger.MoveTo(place + Vec2{200, 0}, 5);
    Finger.Seconds(0.5);
    Finger.Release();
    EXPECT_EQ(Deck.GetVisiblePieces().back(), &Piece(11));
}

// The celebration of a stage locks the deck just when its last piece has left a gap.
TEST_F(DeckTest, ADeckThatWasLockedClosesUpToItsEnd) {
    DraggablePiece& last = Piece(11);
    // The deck stands at its very end when the last piece goes. The steps of a drag are called
    // directly, without a finger. The content shrinks by 115 while the lock is on, so after
    // unlocking the deck has to settle at the new end instead of standing 115 past it.
    Deck.Warp(last);
    Deck.OnOutOfScroll(last);
    BoardScene::Current().Place(last);
    Deck.SetScrollLocked(true);
    Deck.OnTouchUp();
    Finger.Seconds(1);
    Deck.SetScrollLocked(false);
    Finger.Seconds(1);
    EXPECT_NEAR(Scroll.Content()->AnchoredPosition().x, Deck.GetScrollViewWidth() - Scroll.Content()->Size().x, 0.1);
}

TEST_F(DeckTest, ARandomScrollTargetShowsThePieceAtDifferentPlaces) {
    std::set<float> places;
    for (int i = 0; i < 5; ++i) {
        int arrivals = 0;
        Deck.ScrollToPosition(Deck.GetRandomVisibleScrollTargetPosition(Piece(6)), [&] { ++arrivals; });
        Finger.Seconds(0.35);
        EXPECT_EQ(arrivals, 1);
        EXPECT_THAT(Deck.GetVisiblePieces(), testing::Contains(Ref(&Piece(6))));
        // Equal places would merge in the set, so five entries mean five different targets. In
        // each of them the piece has to be visible.
        places.insert(Scroll.Content()->AnchoredPosition().x);
    }
    EXPECT_EQ(places.size(), 5u);
}

TEST_F(DeckTest, TellsWhoScrolls) {
    // Serves both as the analytics service, for the swipe, and as a listener to the two scroll
    // events.
    struct Listener : app::IPieceEventsSender {
        int Swipes = 0, Scrolls = 0, ByUser = 0;
        void SendSwipeDeck(levels::LevelModel&) override { ++Swipes; }
        void OnScrolled() { ++Scrolls; }
        void OnUser() { ++ByUser; }
    };
    auto listener = std::make_shared<Listener>();
    auto services = std::make_shared<ContextBase>();
    services->Bind<app::IPieceEventsSender>(listener);
    ProjectContext::RegisterContext(services);
    BoardScene::Service<VellicorGameEvents>().DeckScrolled.Add(listener, &Listener::OnScrolled);
    BoardScene::Service<VellicorGameEvents>().DeckScrolledByUser.Add(listener, &Listener::OnUser);

    Deck.ScrollTo(Piece(5));
    Finger.Seconds(0.5);
    // The event comes again and again during one scroll. A scroll that the deck makes itself
    // counts neither as the user's nor as a swipe.
    EXPECT_GT(listener->Scrolls, 5);
    EXPECT_EQ(listener->ByUser, 0);
    EXPECT_FALSE(BoardScene::Service<levels::MainModel>().IsDeckSwiped);
    // Two drags, but one swipe is sent: the first drag sets IsDeckSwiped, and the second finds it
    // set.
    for (int i = 0; i < 2; ++i) Finger.Drag(At(Piece(5)), At(Piece(5)) - Vec2{300, 0});
    EXPECT_GT(listener->ByUser, 5);
    EXPECT_TRUE(BoardScene::Service<levels::MainModel>().IsDeckSwiped);
    EXPECT_EQ(listener->Swipes, 1);
}

TEST(DeckSpawnTest, PiecesFlyInOneAfterAnotherBeforeTheDeckOpens) {
    tests::Player finger({.Begin = [] { BoardScene::ShowMadeUp(12, 200); }});
    StandardDeck& deck = BoardScene::Current().GetDeck();
    finger.Seconds(0.3);
    float width = deck.GetScrollViewWidth();
    std::vector<float> places;
    for (const auto& piece : deck.CurrentPieces()) places.push_back(piece->GetCenterLocalPosition().x);
    EXPECT_LT(places[0], width);
    EXPECT_GT(places[2], width);                 // hasn't started
    EXPECT_NEAR(places[5], 75 + 115 * 5, 0.01);  // can't be seen
    EXPECT_TRUE(deck.IsLocked());
    EXPECT_FALSE(BoardScene::Current().IsReady());
    DraggablePieces turned = deck.CurrentPieces();
    std::ranges::reverse(turned);
    // The order is turned while pieces are still flying. If opening the deck hung on the piece
    // that was last at the start, it could come too early or not at all.
    deck.Reorder(turned);  // whoever flies last still opens it
    finger.Seconds(1);
    EXPECT_TRUE(BoardScene::Current().IsReady());
    EXPECT_FALSE(deck.IsLocked());
}

// A deck as a variant builds it: a derived position controller, and objects that travel with the pieces.
struct VariantDeckTest : DeckTest {
    struct Tiles : IPieceAdditionalObjectController {
        std::map<const DraggablePiece*, float> X;  // where the tile of each piece is heading
        void Initialize(Rectangle*, const DraggablePieces&, const std::vector<Vec2>&) override {}
        // A removed piece loses its entry, so the size of the map tells how many pieces have a
        // tile. The other calls overwrite the target, so the latest one counts.
        void OnPieceEnabled(DraggablePiece& piece, Vec2 position, float) override { X[&piece] = position.x; }
        void OnPieceRemoved(DraggablePiece& piece) override { X.erase(&piece); }
        void OnPieceReturned(DraggablePiece& piece, Vec2 position) override { X[&piece] = position.x; }
        void OnMoveAnimationStart(DraggablePiece& piece, Vec2 to, const PieceMoveAnimationParams&, float) override {
            X[&piece] = to.x;
        }
        void OnMoveWithLineSwitchAnimationStart(DraggablePiece&, Vec2, Vec2, const PieceMoveAnimationParams&,
                                                float) override {}
        void OnMoveAnimationCancel(DraggablePiece&) override {}
        void OnOrientationChanged() override {}
        void UpdateObjectPositions() override {}
        void UpdateSpecificObjectPosition(DraggablePiece& piece, Vec2 position) override { X[&piece] = position.x; }
    };
    struct ShiftedRow : PiecePositionControllerDefault {
        using PiecePositionControllerDefault::PiecePositionControllerDefault;
        std::vector<Vec2> ComputePiecePositions() override {
            std::vector<Vec2> positions = PiecePositionControllerDefault::ComputePiecePositions();
            // Moves the row by 10, so the first centre is at 85 instead of 75. This shows that the
            // deck uses the derived controller.
            for (Vec2& position : positions) position.x += 10;
            return positions;
        }
    };
    struct Params : DefaultDeckParamsController {
        // The controller gets this same object, which is how the test can read the targets of the
        // tiles.
        std::shared_ptr<Tiles> Objects = std::make_shared<Tiles>();
        std::shared_ptr<IPiecePositionController> GetPiecePositionController(
            std::shared_ptr<IDeckLayoutProvider> layout, std::shared_ptr<IDeckPieceScale> scale, ScrollView* scroll,
            std::shared_ptr<IPieceDragOffset> offset, bool) override {
            return std::make_shared<ShiftedRow>(layout, scale, nullptr, scroll, ShiftedRow::ExtraObjects{Objects},
                                                PieceMoveAnimationParams::Default(), offset);
        }
    };
    struct Wrapper : IDeckParams {
        Params Own;
        IDeckParamsController& Controller() override { return Own; }
    };
    // Sends a dragged piece back to the third cell.
    struct Hover : IPieceHover {
        void OnDragOverArea(DraggablePiece&, Vec2) override {
            BoardScene::Current().GetDeck().OverrideOutOfDeckIndex(2);
        }
    };
    static void Begin() {
        auto services = std::make_shared<ContextBase>();
        // The services come before the scene, because the deck looks for its parameters while it
        // is being built.
        services->Bind<IDeckParams>(std::make_shared<Wrapper>());
        ProjectContext::RegisterContext(services);
        BoardScene::ShowMadeUp(12, 200);
    }
    VariantDeckTest() : DeckTest(&Begin) {}
};

TEST_F(VariantDeckTest, TilesFollowThePiecesAndAHoverChoosesTheCellToReturnTo) {
    Input.Init(BoardScene::Current(), {std::make_shared<Hover>()});
    const Tiles& tiles = *static_cast<Wrapper&>(BoardScene::Service<IDeckParams>()).Own.Objects;
    // Waits until everything rests, then compares pieces with their cells and tiles with their
    // pieces. A piece in the hand is in neither list, so the count drops to 11 during a pull.
    auto expectTilesUnderPieces = [&](size_t count) {
        Finger.Seconds(1.5);
        ASSERT_EQ(tiles.X.size(), count);
        for (int i = 0; i < static_cast<int>(count); ++i) {
            EXPECT_NEAR(X(i), 85 + 115 * i, 1) << i;
            EXPECT_NEAR(tiles.X.at(&Piece(i)), X(i), 1) << i;
        }
    };
    expectTilesUnderPieces(12);
    DraggablePiece& piece = Piece(0);
    Pull(piece);
    expectTilesUnderPieces(11);
    Finger.Release();
    expectTilesUnderPieces(12);
    // The piece came from the first cell, but the hover has set index 2 while it was dragged,
    // which is the third cell.
    EXPECT_EQ(&Piece(2), &piece);

    // A new order overtakes the pieces that are still closing a gap.
    Pull(Piece(0));
    // Makes sure that the gap is still closing; otherwise Reorder would find the pieces at rest
    // and the test would show nothing. The movement under way must give way to the new one, or
    // pieces and tiles would end in different cells.
    ASSERT_TRUE(Piece(0).IsMovedInScroll());
    DraggablePieces turned = BoardScene::Current().GetDeck().CurrentPieces();
    std::ranges::reverse(turned);
    BoardScene::Current().GetDeck().Reorder(turned);
    expectTilesUnderPieces(11);
}

// Pieces may lie about on the board.
struct FreeplaceTest : DeckTest {
    struct SoftPieces : ISoftPieces {
        bool IsFreeplaceEnabled() override { return true; }
        // A piece stays where it is dropped if that is over the field; anywhere else it returns to
        // the deck.
        bool ShouldStayOnField(bool isOverField) override { return isOverField; }
    };
    static void Begin() {
        auto services = std::make_shared<ContextBase>();
        services->Bind<ISoftPieces>(std::make_shared<SoftPieces>());
        ProjectContext::RegisterContext(services);
        BoardScene::ShowMadeUp(12, 200);
    }
    FreeplaceTest() : DeckTest(&Begin) {}
};

TEST_F(FreeplaceTest, APieceLeavesTheRowAndComesBackWhereItIsDropped) {
    DraggablePiece &piece = Piece(0), &second = Piece(1);
    Finger.Press(At(piece));
    Finger.MoveTo(Finger.ScreenSize() * Vec2{0.5f, 0.4f}, 30);
    Finger.Seconds(0.5);
    Finger.Release();
    Finger.Seconds(0.6);
    ASSERT_EQ(piece.State, State::FreeOnField);
    // Unlike a piece that is dragged and returns, this one has left the row for good: the others
    // close up and its old neighbour becomes the first.
    EXPECT_EQ(Deck.CurrentPieces().size(), 11);
    EXPECT_EQ(&Piece(0), &second);
    EXPECT_NEAR(X(0), 75, 0.01);

    // It is taken by a movement in any direction, and goes into the deck as soon as it is over it.
    Finger.Press(At(piece));
    // Sideways and slightly down: on a piece in the deck this movement would scroll instead of
    // pulling.
    Finger.MoveTo(At(piece) - Pixels({0.5f, 0.1f}));
    EXPECT_TRUE(piece.IsDragged());
    Finger.MoveTo(At(Piece(1)) - Pixels({0, 0.6f}), 40);
    // The finger is still down, yet the piece already belongs to the deck, and the release that
    // follows changes nothing about it.
    EXPECT_FALSE(piece.IsDragged());
    EXPECT_FALSE(Deck.IsLocked());
    Finger.Release();
    Finger.Seconds(0.6);
    EXPECT_EQ(piece.State, State::InDeck);
    // It takes the second cell, over which it was moved, and not the first, from which it once
    // came.
    EXPECT_EQ(&Piece(1), &piece);
    EXPECT_NEAR(X(1), 75 + 115, 0.01);
}

// However many pieces there are: what the finger does is shown without a hitch.
TEST(DeckFrameTest, AMovingFingerAllocatesNothing) {
    // Up by 300 pixels takes the piece into the hand, left by 200 scrolls the deck.
    for (Vec2 pull : {Vec2{0, 300}, Vec2{-200, 0}}) {
        SCOPED_TRACE(pull.x == 0 ? "a piece in hand" : "scrolling");
        tests::Player finger({.Begin = [] { BoardScene::ShowMadeUp(60, 200); }});
        finger.WaitUntil("the pieces are there", [] { return BoardScene::Current().IsReady(); });
        DraggablePiece& piece = *BoardScene::Current().GetDeck().CurrentPieces()[1];
        Vec2 place = Camera::Main()->WorldToScreen(piece.GetNode()->WorldPosition());
        finger.Press(place);
        finger.MoveTo(place + pull);
        finger.DrawEveryFrame();
        finger.Seconds(1);  // the shaders are made meanwhile
        ASSERT_EQ(piece.IsDragged(), pull.x == 0);
        for (int i = 0; i < 20; ++i) {
            tests::AllocationWatch watch;
            // With a piece in hand every other step takes back the 300 pixels of the pull, so the
            // finger crosses the edge of the deck again and again. Gaps open and close on the way,
            // which is where allocations would be likely.
            float down = piece.IsDragged() && i % 2 ? 300 : 0;  // from the board to the deck and back
            finger.MoveTo(place + pull - Vec2{static_cast<float>(i) * 15, down}, 1);
            std::string callers = watch.Callers();
            // The first five steps may still allocate while containers grow; from the sixth on
            // there must be no caller left.
            if (i > 4) EXPECT_EQ(callers, "");  // lists have their size by then
        }
    }
}

// A finished picture that is only looked at.
TEST_F(DeckTest, AnEmptyDeckIsReadyAtOnce) {
    auto layout = std::make_shared<DeckLayoutProviderDefault>();
    auto positions = DefaultDeckParamsController().GetPiecePositionController(
        layout, std::make_shared<DefaultPieceScale>(layout), &Scroll, nullptr, false);
    auto none = std::make_shared<DraggablePieces>();
    bool isReady = false;
    positions->Init(none);
    // There is no last piece whose arrival could open the deck, so SpawnPieces has to call back
    // before it returns. No frame runs between the call and the check.
    positions->SpawnPieces(none, BoardScene::Service<PieceEvents>(), [&] { isReady = true; });
    EXPECT_TRUE(isReady);
    EXPECT_FALSE(Deck.IsLocked());
}

}  // namespace
}  // namespace vellicor::game
