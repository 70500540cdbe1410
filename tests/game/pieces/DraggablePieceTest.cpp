/*
 * Follows a draggable piece through its states: flying into the deck, being held, snapping to its
 * place, returning, or lying free on the board. The tests put pieces on a stage, drive them by
 * direct calls such as OnDragStarted, OnDragMoved and OnTouchUp, and let the player run the
 * animations. They check the state, position and drawing order, and also the sequence of events,
 * since listeners depend on that order. Said collects those events once Listen has been called.
 */
#include "tests/game/pieces/PieceTest.h"

namespace vellicor::game {
namespace {

using testing::ElementsAre;
using State = DraggablePieceState;

struct DraggablePieceTest : PieceTest {
    std::vector<std::string> Said;

    // Called at the moment from which events matter, so whatever came before it isn't recorded.
    void Listen() {
        const auto say = [this](const char* what) { return [this, what](DraggablePiece*) { Said.push_back(what); }; };
        events->GetPieceEvent.AddCall(this->events.get(), say("taken"));
        events->PieceFinishedReturningToDeck.AddCall(events.get(), say("finished"));
        events->PieceOccupyInDeckEvent.AddCall(events.get(), say("occupies"));
        events->PieceReturnToDeckEvent.AddCall(events.get(), say("returned"));
        events->PieceKilledReturningToDeck.AddCall(events.get(), say("killed"));
        events->MatchAnimationFinished.AddCall(events.get(), say("shown"));
        gameEvents->OnMatchPieceAnimationComplete.AddCall(events.get(), say("complete"));
    }
    // Notes the match among the events, to show its place in their order, and then lets the base
    // class handle it as usual.
    void OnMatch(DraggablePiece& piece) override {
        Said.push_back("matched");
        PieceTest::OnMatch(piece);
    }
};

TEST_F(DraggablePieceTest, FliesIntoTheDeck) {
    DraggablePiece& piece = *AddStage("Group 1", {{0, 0}})[0];
    int arrived = 0;
    // Starts at 900 and goes to 150 after a delay of 0.2 seconds. At 0.15 it hasn't moved yet but
    // already counts as moving, and by 0.85 it has landed and called back once.
    piece.EnablePiece({150, 0}, {900, 0}, 0.2f, deck, {0.5f, 0.5f}, [&](DraggablePiece&) { ++arrived; });
    EXPECT_TRUE(piece.GetNode()->Active());
    EXPECT_EQ(piece.GetCenterLocalPosition(), Vec2(900, 0));
    player.Seconds(0.15);
    EXPECT_EQ(piece.GetCenterLocalPosition(), Vec2(900, 0));  // waits
    EXPECT_TRUE(piece.IsMovedInScroll());
    EXPECT_FALSE(piece.IsInitialized());
    player.Seconds(0.7);
    EXPECT_EQ(piece.GetCenterLocalPosition(), Vec2(150, 0));
    EXPECT_EQ(arrived, 1);
    EXPECT_TRUE(piece.IsInitialized());
    EXPECT_FALSE(piece.IsMovedInScroll());
    EXPECT_EQ(piece.Renderer()->SortingOrder(), 1001);
}

TEST_F(DraggablePieceTest, SnapsInWhileHeldAndThePlaceTakesOver) {
    DraggablePiece& piece = *AddStage("Group 1", {{1, 2}})[0];
    Spawn(piece);
    Listen();
    // One unit below its place, which is too far to snap.
    Hold(piece, {1, 1});
    EXPECT_EQ(piece.State, State::Dragged);
    EXPECT_EQ(piece.Renderer()->SortingOrder(), 1005);
    EXPECT_NEAR(piece.GetNode()->WorldPosition().y, 1, 0.01f);
    EXPECT_NEAR(piece.GetNode()->WorldScale().x, 0.01f, 1e-5f);  // as large as on the board
    Said.clear();
    // Its own way there doesn't matter: where the finger wants it to be decides.
    piece.OnDragMoved({1, 2 - 1.5f + 0.09f}, true);
    EXPECT_EQ(piece.State, State::Applied);
    EXPECT_THAT(std::exchange(Said, {}), ElementsAre("matched"));
    EXPECT_EQ(piece.GetNode()->WorldPosition(), Vec3(1, 2));
    // Once applied, the piece no longer follows the finger, and letting go doesn't send it back to
    // the deck.
    piece.OnDragMoved({3, 3}, true);
    piece.OnTouchUp();
    player.Seconds(1);
    EXPECT_EQ(piece.GetNode()->WorldPosition(), Vec3(1, 2));
    EXPECT_EQ(piece.Renderer()->SortingOrder(), 7);
    EXPECT_FALSE(piece.OriginalPiece()->GetNode()->Active());
    // When the match animation is over, the place is shown in the piece's stead, fully opaque, and
    // the piece is hidden.
    player.Seconds(1.5);
    EXPECT_THAT(Said, ElementsAre("shown", "complete"));
    EXPECT_FALSE(piece.GetNode()->Active());
    EXPECT_TRUE(piece.OriginalPiece()->GetNode()->Active());
    EXPECT_EQ(piece.OriginalPiece()->GetSpriteRenderer()->Alpha(), 1);
}

TEST_F(DraggablePieceTest, OnlyWhatMayBePlacedNowMatches) {
    struct Case {
        const char* What;
        int Stage;
        bool Early;
        float Distance;
        bool Matches;
    };
    // The magnet reaches 0.1: 0.099 matches and 0.101 doesn't. A piece of the second stage fails
    // even at distance 0, unless early placement is allowed.
    for (const Case& test : {Case{"close", 0, false, 0.099f, true}, Case{"just too far", 0, false, 0.101f, false},
                             Case{"a later stage", 1, false, 0, false}, Case{"early", 1, true, 0.05f, true}}) {
        SCOPED_TRACE(test.What);
        // Removes the stages of the previous case, so that Group 1 is the first stage again.
        groups->clear();
        std::vector<DraggablePiece*> pieces = {AddStage("Group 1", {{0, 0}})[0], AddStage("Group 2", {{0, 0}})[0]};
        DraggablePiece& piece = *pieces[static_cast<size_t>(test.Stage)];
        Spawn(piece);
        soft->Early = test.Early;
        piece.OnDragStarted(MaskInteraction::None);
        piece.TryMatch({test.Distance, 0});
        EXPECT_EQ(piece.State == State::Applied, test.Matches);
    }
}

TEST_F(DraggablePieceTest, ReturnsWhenLetGo) {
    DraggablePiece& piece = *AddStage("Group 1", {{0, 2}})[0];
    Spawn(piece, {100, 0}, {0.5f, 0.5f});
    std::vector<bool> overField;
    // Plays the part of the deck, which answers the event by calling ReturnToDeck. It does so
    // during OnTouchUp, so the piece is already returning when that call is over.
    events->PieceStartReturnToDeck.AddCall(events.get(), [&](PieceStartReturnToDeckArgs args) {
        overField.push_back(args.PieceWasOverGameField);
        args.Piece->ReturnToDeck({200, 0}, {0.5f, 0.5f}, args.PieceWasOverGameField,
                                 MaskInteraction::VisibleInsideMask);
    });
    Listen();
    Hold(piece, {3.5f, 0});
    piece.OnTouchUp();
    EXPECT_EQ(piece.State, State::ReturningToDeck);
    EXPECT_EQ(piece.GetNode()->Parent(), deck->GetNode());
    player.Seconds(0.6);
    EXPECT_EQ(piece.State, State::InDeck);
    EXPECT_EQ(piece.GetCenterLocalPosition(), Vec2(200, 0));
    EXPECT_EQ(piece.GetNode()->Scale().x, 0.5f);
    EXPECT_EQ(piece.Renderer()->SortingOrder(), 1001);
    EXPECT_EQ(piece.Renderer()->GetMaskInteraction(), MaskInteraction::VisibleInsideMask);
    EXPECT_THAT(Said, ElementsAre("taken", "finished", "occupies", "returned", "killed"));
    // Adds no entry to overField, which ends up with just the two real releases.
    piece.OnTouchUp();  // nobody holds it
    // Further out than the first time: x = 3.5 counted as over the board, 4.5 doesn't.
    Hold(piece, {4.5f, 0});
    piece.OnTouchUp();
    EXPECT_THAT(overField, ElementsAre(true, false));
}

TEST_F(DraggablePieceTest, AReturnThatIsCutShortEndsInTheDeck) {
    DraggablePiece& piece = *AddStage("Group 1", {{0, 2}})[0];
    Spawn(piece);
    Hold(piece, {0, 0});
    piece.OnTouchUp();
    // Nothing answers the release event in this test, so the return is started by hand.
    piece.ReturnToDeck({100, 0}, {1, 1}, true, MaskInteraction::None);
    player.Seconds(0.1);
    // Listens only now, so the list shows what the cancelling itself brings about.
    Listen();
    piece.CancelMoveAnimations();
    EXPECT_EQ(piece.State, State::InDeck);
    // Cancelling completes the return at once and in the usual order, but without "finished",
    // which belongs to a flight that ran to its end.
    EXPECT_THAT(Said, ElementsAre("occupies", "returned", "killed"));
}

TEST_F(DraggablePieceTest, GoesRoundOtherPieces) {
    DraggablePiece& piece = *AddStage("Group 1", {{0, 2}})[0];
    Spawn(piece);
    Listen();
    int ends = 0;
    // Moves from 100 to 500 by way of (300, 80), so it rises over the pieces between. The first
    // half second is a delay, in which it stays at 100.
    piece.MoveInScrollWithLineSwitch({500, 0}, {300, 80}, {1, 1}, 1, 0.5f, LinearCurve(0, 0, 1, 1), [&] { ++ends; });
    EXPECT_TRUE(piece.IsMovedInScroll());
    player.Seconds(0.5);
    EXPECT_EQ(piece.GetCenterLocalPosition(), Vec2(100, 0));
    float highest = 0;
    for (int frame = 0; frame < 62; ++frame) {
        player.Frame();
        highest = std::max(highest, piece.GetCenterLocalPosition().y);
    }
    // The height is sampled once a frame, so the peak may fall between two samples; hence the
    // tolerance of 3.
    EXPECT_NEAR(highest, 80, 3);
    EXPECT_EQ(piece.GetCenterLocalPosition(), Vec2(500, 0));
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(piece.IsMovedInScroll());
    // Moving within the deck isn't a return, so none of the return events may be sent.
    EXPECT_THAT(std::exchange(Said, {}), ElementsAre("occupies"));

    bool isBack = false;
    piece.PutToDeckCurved({100, 0}, {0.5f, 0.5f}, MaskInteraction::None, [&] { isBack = true; });
    EXPECT_EQ(piece.State, State::ReturningToDeck);
    player.Seconds(0.6);
    EXPECT_TRUE(isBack);
    EXPECT_EQ(piece.State, State::InDeck);
    EXPECT_EQ(piece.GetCenterLocalPosition(), Vec2(100, 0));
    EXPECT_EQ(piece.GetNode()->Scale().x, 0.5f);
    // Unlike a return after letting go, this way back doesn't say "returned".
    EXPECT_THAT(Said, ElementsAre("finished", "occupies", "killed"));
}

TEST_F(DraggablePieceTest, StaysOnTheBoardWhereItMay) {
    soft->Freeplace = true;
    // Both places are at (3, 2), far from where the pieces are let go, so neither of them snaps.
    auto pieces = AddStage("Group 1", {{3, 2}, {3, 2}});
    for (DraggablePiece* piece : pieces) {
        Spawn(*piece);
        Hold(*piece, {0, 0});
        piece->OnTouchUp();
        EXPECT_EQ(piece->State, State::FreeOnField);
    }
    EXPECT_THAT(soft->Said, ElementsAre("left 0", "left 0"));
    // Each piece left on the board lies above the one before it.
    EXPECT_EQ(pieces[0]->Renderer()->SortingOrder(), 1005);
    EXPECT_EQ(pieces[1]->Renderer()->SortingOrder(), 1006);
    EXPECT_EQ(pieces[0]->GetFrontEffectOrder(3, 1), 1008);
    EXPECT_EQ(pieces[0]->GetNode()->Get<BoxCollider>()->Size(), Vec2(125, 125));

    // Taken up again, it comes to the front and stays closer to the finger.
    pieces[0]->OnDragStarted(MaskInteraction::None);
    EXPECT_EQ(pieces[0]->Renderer()->SortingOrder(), 1006);
    EXPECT_EQ(pieces[0]->DragBaseMultiplier, 0.1f);
    pieces[0]->OnDragMoved({-3, 0}, true);
    player.Seconds(0.01);
    Vec3 place = pieces[0]->GetNode()->WorldPosition();
    // The piece trails behind the finger, so it gets 60 frames to settle before its height is
    // compared.
    for (int i = 0; i < 60; ++i) {
        pieces[0]->OnDragMoved({-4.5f, 0}, true);
        player.Frame();
    }
    EXPECT_LT(pieces[0]->GetNode()->WorldPosition().x, place.x);
    // With the finger at y = 0 the piece hovers at 0.5 + 0.2 = 0.7, not the 1.5 of a piece fresh
    // from the deck.
    EXPECT_NEAR(pieces[0]->GetNode()->WorldPosition().y, 5 * 0.1f + 0.2f, 0.01f);
    // The finger is at x = -4.5, off the board, so the piece goes back even though free placement
    // is on.
    pieces[0]->OnTouchUp();  // beside the board
    EXPECT_EQ(pieces[0]->State, State::ReturningToDeck);
}

TEST_F(DraggablePieceTest, AHintWidensTheMagnetUntilAPieceIsPlaced) {
    auto pieces = AddStage("Group 1", {{0, 0}, {3, 0}});
    for (DraggablePiece* piece : pieces) Spawn(*piece);
    gameEvents->StartHintUse(pieces[0]);
    gameEvents->EndHintUse();
    pieces[1]->OnDragStarted(MaskInteraction::None);
    // The hint was for the other piece, so this one keeps its narrow reach and 0.5 is too far.
    pieces[1]->TryMatch({3.5f, 0});
    EXPECT_EQ(pieces[1]->State, State::Dragged);
    pieces[1]->TryMatch({3, 0});
    EXPECT_EQ(pieces[1]->State, State::Applied);
    pieces[0]->OnDragStarted(MaskInteraction::None);
    // Placing pieces[1] has used up the hint: 0.9 is out of reach again.
    pieces[0]->TryMatch({0.9f, 0});
    EXPECT_EQ(pieces[0]->State, State::Dragged);
    gameEvents->StartHintUse(pieces[0]);
    // The same distance now matches, well beyond the usual 0.1, because a new hint has been given.
    pieces[0]->TryMatch({0.9f, 0});
    EXPECT_EQ(pieces[0]->State, State::Applied);
}

TEST_F(DraggablePieceTest, CanBeTouchedAllOverItsCell) {
    DraggablePiece& piece = *AddStage("Group 1", {{0, 0}})[0];
    Spawn(piece, {100, 0}, {0.5f, 0.5f});
    const auto* collider = piece.GetNode()->Get<BoxCollider>();
    piece.UpdateColliderSize(100, ColliderFitsType::Vertical);
    EXPECT_EQ(collider->Size(), Vec2(150, 180));
    piece.UpdateColliderSize(100, ColliderFitsType::Horizontal);
    EXPECT_EQ(collider->Size(), Vec2(180, 150));
    piece.UpdateColliderSize({40, 60});  // never less than the piece
    // The collider is measured in the piece's own units. At scale 0.5 a width of 40 becomes 80,
    // which is raised to the piece's 100, and a height of 60 becomes 120.
    EXPECT_EQ(collider->Size(), Vec2(100, 120));
    piece.UpdateColliderSize({40, 60}, {0.1f, 0.1f});
    // The scale passed in takes the place of the current one: 40 / 0.1 = 400 and 60 / 0.1 = 600.
    EXPECT_EQ(collider->Size(), Vec2(400, 600));
}

TEST_F(DraggablePieceTest, IsGoneWithTheFinishedLevel) {
    DraggablePiece& piece = *AddStage("Group 1", {{0, 0}})[0];
    Spawn(piece);
    // The piece was never placed and still lies in the deck; completing the level has to hide it
    // all the same.
    events->CompleteEvent();
    EXPECT_FALSE(piece.GetNode()->Active());
}

}  // namespace
}  // namespace vellicor::game
