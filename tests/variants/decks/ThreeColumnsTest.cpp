/*
 * Checks the tablet deck with three columns, first as a bare collection and then in the running
 * game. The collection tests fix how columns are filled and evened out; the game tests fix which
 * drags take a piece, where the pieces lie, and what a turned screen or an empty deck does.
 * CountsOnScreen ties the two together: it works out each piece's column from its position and
 * checks its slot on the way.
 */
#include "game/deck/DeckInputController.h"
#include "game/win/LevelBorderBase.h"
#include "tests/support/ExpectLogged.h"
#include "tests/variants/decks/VariantGame.h"
#include "variants/tablet/ThreeColumnPieceCollection.h"
#include "variants/tablet/ThreeColumnScrollDeck.h"

namespace vellicor::variants {
namespace {

using ColumnCounts = std::array<int, 3>;

// Returns the pieces per column and expects each one within 1.1 of its slot. Columns are 131 apart
// and rows 115, with y falling downwards: a centre at (197.5, -165.5) gives column 1 and must be
// the second piece met there. The count is used as the row before it is raised, so the deck has to
// list each column from top to bottom. A centre beyond the third column makes at() throw.
ColumnCounts CountsOnScreen() {
    ColumnCounts counts{};
    for (const auto& piece : VariantGame::Deck().CurrentPieces()) {
        const Vec2 center = piece->GetCenterLocalPosition();
        const auto column = static_cast<size_t>(center.x / 131);
        EXPECT_LT(Distance(center, {66.5f + 131.0f * column, -50.5f - 115.0f * counts.at(column)++}), 1.1);
    }
    return counts;
}

TEST(ThreeColumnsTest, TheNearestLongColumnGivesOnePiece) {
    tests::Player player;
    const auto countsOf = [](const ThreeColumnPieceCollection& columns) {
        return ColumnCounts{columns.GetPiecesCountInColumn(0), columns.GetPiecesCountInColumn(1),
                            columns.GetPiecesCountInColumn(2)};
    };
    // Counts before and after one balancing. A difference of one is left alone. Otherwise the
    // first shortest column receives one piece from the nearest column that is long enough: in {2,
    // 5, 6} the middle one gives, although the last is longer. At equal distance the longer
    // neighbour gives, as in {4, 2, 5}, and the left one if they are equal too. Only one piece
    // moves, so {3, 4, 6} stays uneven.
    const std::pair<ColumnCounts, ColumnCounts> cases[] = {
        {{3, 3, 2}, {3, 3, 2}}, {{5, 3, 2}, {4, 3, 3}}, {{4, 2, 4}, {3, 3, 4}},
        {{4, 2, 5}, {4, 3, 4}}, {{2, 5, 6}, {3, 4, 6}}, {{0, 0, 2}, {1, 0, 1}},
    };
    for (const auto& [before, after] : cases) {
        ThreeColumnPieceCollection columns;
        for (int column = 0; column < 3; ++column) {
            for (int row = 0; row < before[column]; ++row) columns.AddPiece(nullptr, {column, row});
        }
        columns.BalanceColumns();
        EXPECT_EQ(countsOf(columns), after);
    }

    ThreeColumnPieceCollection columns;
    columns.Initialize(game::DraggablePieces(7));
    // Column -1 does not exist, so the piece is ignored: the counts remain those of seven pieces
    // dealt out in turn.
    columns.AddPiece(nullptr, {-1, 0});
    EXPECT_EQ(countsOf(columns), (ColumnCounts{3, 2, 2}));
    // The longest column has 3 rows of 77 with 2 gaps of 38, plus 24, which makes 331. A row and a
    // gap give the 115 used in CountsOnScreen.
    EXPECT_EQ(columns.GetContentLongSideSize(), 3 * 77 + 2 * 38 + 24);
    ExpectLogged("invalid index 2. Valid range is 0-1");
    // Column 1 holds two pieces, so row 2 is one past its end and yields a zero position.
    EXPECT_EQ(columns.GetPiecePositionAt({1, 2}), Vec2{});
}

TEST(ThreeColumnsTest, APhoneKeepsItsDeck) {
    VariantGame game("variant-three-columns");
    game.OpenLevel();
    EXPECT_EQ(game.Deck().GetDeckType(), game::DeckType::Default);
}

TEST(ThreeColumnsTest, OnlyAPullTowardsTheBoardTakesAPieceAndItComesBackToItsSlot) {
    VariantGame game("variant-three-columns", "tablet-landscape");
    game.OpenLevel();
    const game::DraggablePieces order = game.Deck().CurrentPieces();
    game::DraggablePiece& piece = game.Piece(1);
    // The board lies to the left. A pull to the right, one mostly along the column and one of only
    // 15 take nothing; a diagonal one of 60 each way is enough.
    const std::pair<Vec2, bool> pulls[] = {{{60, 0}, false}, {{-20, -80}, false}, {{-15, 0}, false}, {{-60, 60}, true}};
    for (const auto& [way, takes] : pulls) {
        game.Press(game.Hand.PlaceOf(piece));
        game.MoveTo(game.Hand.PlaceOf(piece) + way);
        game.Seconds(0.6);
        EXPECT_EQ(piece.IsDragged(), takes) << way.x;
        // Called for its own expectations: the slots must also be right while the finger is still
        // down.
        CountsOnScreen();
        game.Release();
        game.Seconds(1);
    }
    EXPECT_EQ(game.Deck().CurrentPieces(), order);

    // A piece that is scrolled out of sight can't be caught through the mask.
    game.Deck().Warp(*order.back());
    EXPECT_THAT(game.Deck().GetVisiblePieces(), testing::Contains(order.back()));
    const Vec2 hidden = order.front()->GetNode()->WorldPosition().XY();
    EXPECT_FALSE(game.Deck().NeedToExtractPiece(hidden - Vec2{1, 0}, hidden, *order.front()));

    for (int placed = 0; placed < 8; ++placed) {
        game.Take({"pieces=1", "wait=0.7"});
        // Taking a piece can leave a column two short, such as {3, 3, 1}. One moved piece makes
        // that {3, 2, 2}, so the difference must be back to one at most after every placement.
        const ColumnCounts counts = CountsOnScreen();
        EXPECT_LE(std::ranges::max(counts) - std::ranges::min(counts), 1);
    }
}

TEST(ThreeColumnsTest, AfterATurnBoardAndDeckAreInSightAndEveryPieceCanBeTaken) {
    VariantGame game("variant-three-columns", "tablet-landscape");
    game.Take({R"(configuration={"orientation_lock": 0})", "restart"});
    game.OpenLevel();
    game.Take({"turn", "wait=2"});
    ASSERT_LT(game.ScreenSize().x, game.ScreenSize().y);
    const Area board = game.Bounds(game.View().GameFieldRect()->GetNode()), deck = game.Bounds(game.Deck().GetNode());
    EXPECT_TRUE(0 < board.x && board.MaxX() < deck.x && deck.MaxX() < game.ScreenSize().x);
    EXPECT_LT(Distance(game.Place(game.Find("ScrollMask")), deck.Center()), 1);
    CountsOnScreen();
    for (const auto& piece : game.Deck().GetVisiblePieces()) {
        // The touch lookup at a piece's centre must find that same piece, so nothing else may
        // cover it.
        EXPECT_EQ(game::DeckInputController::FindPieceAt(piece->GetRectangle()->WorldBounds().Center()), piece.Get());
    }
}

TEST(ThreeColumnsTest, OnlyTheBoardsFrameHasAShadow) {
    VariantGame game("variant-three-columns", "tablet-landscape");
    game.OpenLevel();
    const game::LevelPlay& level = *game.View().Level();
    const float picture = level.WinBorder()->GetSpriteRenderer()->WorldBounds().width;
    EXPECT_GT(level.LevelBorder()->Get<SpriteRenderer>()->WorldBounds().width, picture * 1.1f);
}

TEST(ThreeColumnsTest, AnEmptyDeckIsReadyAtOnce) {
    VariantGame game("variant-three-columns", "tablet-landscape");
    game.OpenLevel();
    for (const auto& stage : *game.Stages().CurrentLevelGroups) stage->DraggablePieces.clear();
    bool isSpawned = false;
    game.Deck().OnLevelShown([&] { isSpawned = true; });
    // Checked without a frame in between: with no pieces to wait for, the callback has to run
    // inside OnLevelShown.
    EXPECT_TRUE(isSpawned);
    EXPECT_FALSE(game.Deck().IsLocked());
}

}  // namespace
}  // namespace vellicor::variants
