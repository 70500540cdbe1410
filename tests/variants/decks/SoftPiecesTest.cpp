/*
 * Checks the two kinds of soft pieces: those that may lie loose on the board after a wrong drop,
 * and the listed contourless ones that fit before their group's turn. The tests drag pieces
 * through Hand, then compare the piece's state, the deck's list and the events that were sent.
 * Several of them switch the feature off while the level is open, to see that the ordinary rules
 * return at once. Sent.Take is called after each step, so that every check sees the events of its
 * own step.
 */
#include "engine/assets/Assets.h"
#include "levels/catalogue/OrvilBuiltInResources.h"
#include "tests/variants/decks/VariantGame.h"
#include "variants/soft_pieces/SoftPiecesWrapper.h"

namespace vellicor::variants {
namespace {

using testing::AllOf, testing::ElementsAre, testing::HasSubstr, testing::Not;

// Counts the masks by node name over all the sprite renderers in the scenes, so renaming that node
// would make the count zero.
size_t LinesMasks() {
    return std::ranges::count_if(App().GetScenes().FindAll<SpriteRenderer>(), [](SpriteRenderer* renderer) {
        return renderer->GetNode()->Name() == "LinesStencilMask";
    });
}

TEST(SoftPiecesTest, ADroppedPieceLiesOnTheBoardUntilItIsBroughtBack) {
    VariantGame game("variant-freeplace");
    game.OpenLevel();
    const size_t count = game.Deck().CurrentPieces().size();
    game::DraggablePiece& piece = game.Hand.Misplace();
    game.Seconds(1);
    EXPECT_EQ(piece.State, game::DraggablePieceState::FreeOnField);
    // A piece on the board leaves the deck's list, which is why the size drops by one and is back
    // at count after the return.
    EXPECT_EQ(game.Deck().CurrentPieces().size(), count - 1);
    EXPECT_THAT(game.Sent.Take("g_match_failed"), ElementsAre(HasSubstr(R"("match_type":"freeplace")")));

    game.Hand.PickUp(piece);
    game.MoveTo(game.Place(game.Deck().GetNode()) - Vec2{0, 150}, 30);
    game.Release();
    game.Seconds(1);
    EXPECT_EQ(piece.State, game::DraggablePieceState::InDeck);
    EXPECT_EQ(game.Deck().CurrentPieces().size(), count);
    EXPECT_THAT(game.Sent.Take("g_piece_returned"),
                ElementsAre(AllOf(HasSubstr(R"("piece_id":")" + piece.PieceId()), HasSubstr(R"("session":)"))));

    // With freeplace off, the same wrong drop sends the piece back to the deck, and the event
    // carries no match type.
    game.Configure(R"({"soft_pieces": {"freeplace": 0}})");
    game.Hand.Misplace();
    game.Seconds(1);
    EXPECT_EQ(game.Deck().CurrentPieces().size(), count);
    EXPECT_THAT(game.Sent.Take("g_match_failed"), ElementsAre(Not(HasSubstr("match_type"))));
}

TEST(SoftPiecesTest, APieceThatLiesBesideThePictureStaysInSightWhenTheTabletIsTurned) {
    VariantGame game("variant-freeplace", "tablet-landscape");
    game.OpenLevel();
    game::DraggablePiece& piece = game.Piece(0);
    game.Hand.PickUp(piece);
    // A twentieth of the width from the left edge is beside the picture. Turning changes the
    // screen's proportions, so a piece that kept its old place could end up outside.
    game.MoveTo(Vec2{0.05f, 0.5f} * game.ScreenSize(), 20);
    game.Release();
    game.Take({"turn", "wait=2"});
    // Asserted first, because a piece that had gone back to the deck would be in sight anyway and
    // the last check would prove nothing.
    ASSERT_EQ(piece.State, game::DraggablePieceState::FreeOnField);
    EXPECT_TRUE(Area::Of({}, game.ScreenSize()).Contains(tests::Puzzler::PlaceOf(piece)));
}

TEST(SoftPiecesTest, TheTutorialHasNoFreeplace) {
    tests::Tour tour({.Scenario = "new-player"});
    tour.Take({"board", R"(configuration-now={"soft_pieces": {"freeplace": 1}})"});
    auto& soft = VariantGame::Service<SoftPiecesWrapper>();
    // Shows that the setting has arrived, so the false below comes from the tutorial and not from
    // a feature that is still off.
    EXPECT_TRUE(soft.IsFreeplaceEnabledFor(nullptr));
    EXPECT_FALSE(soft.ShouldStayOnField(true));
}

TEST(SoftPiecesTest, AContourlessPieceFitsEarlyAndKeepsItsMaskOverARestart) {
    VariantGame game("variant-contourless");
    game.OpenLevel();
    const auto* listed = ContourlessPiecesMap::PieceIdsFor(game.Model().Data->OrvilId);
    ASSERT_TRUE(listed);
    for (const auto& piece : game.Deck().CurrentPieces()) {
        const bool isListed = listed->contains(piece->PieceId());
        // A listed piece is caught from twice the usual distance, 0.14 against 0.07.
        EXPECT_NEAR(piece->MagnetizeDistance(), isListed ? 0.14 : 0.07, 1e-4);
        EXPECT_EQ(piece->CanPlaceNow(), isListed || game.Stages().GroupOf(*piece) == game.Stages().CurrentLevelGroup());
    }
    game.Take({"early-piece", "wait=3"});
    EXPECT_THAT(game.Sent.Take("g_match_success"), ElementsAre(HasSubstr(R"("match_type":"contourless")")));
    EXPECT_GE(LinesMasks(), 1u);

    game.Restart();
    game.OpenLevel();
    EXPECT_EQ(game.Model().Data->IdsOfMatchedPieces().size(), 1u);
    // One matched piece must bring back exactly one mask: none would mean it was lost over the
    // restart, two that it was made twice.
    EXPECT_EQ(LinesMasks(), 1u);

    game.Configure(R"({"soft_pieces": {"contourless": 0}})");
    for (const auto& piece : game.Deck().CurrentPieces()) {
        EXPECT_EQ(piece->CanPlaceNow(), game.Stages().GroupOf(*piece) == game.Stages().CurrentLevelGroup());
    }
}

// A listed piece that a level lacks is logged as an error.
TEST(SoftPiecesTest, EveryLevelOfTheSetHasItsListedPiecesOnce) {
    VariantGame game("variant-contourless");
    const int count =
        App().GetAssets().Get<levels::OrvilBuiltInResources>("levels/SoftPiecesLevels")->LocalLevelsCount();
    // Starts at 6 and wraps round to the first levels. With a count of 20 it opens 6 to 19, and
    // then index 20 becomes 1 and index 24 becomes 5, so each number from 1 to 19 is opened once.
    for (int index = 6; index < count + 5; ++index) {
        game.Take({"open=" + std::to_string(index < count ? index : index - count + 1), "screen=game_screen"});
        const auto* listed = ContourlessPiecesMap::PieceIdsFor(game.Model().Data->OrvilId);
        ASSERT_TRUE(listed) << index;
        // Equal sizes mean that no listed piece is missing from the level; the set below then
        // catches an id that occurs twice.
        EXPECT_EQ(game.Service<SoftPiecesWrapper>().ContourlessPieces->CountForCurrentLevel(), listed->size());
        std::set<std::string> ids;
        for (const auto& piece : game.Stages().GetAllDraggablePieces())
            EXPECT_TRUE(ids.insert(piece->PieceId()).second);
    }
}

}  // namespace
}  // namespace vellicor::variants
