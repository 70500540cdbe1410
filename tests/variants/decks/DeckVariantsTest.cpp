/*
 * Checks the configurable deck of pieces: how its values are validated, how the screen makes room
 * for it, and how pieces and tiles behave in one row, two rows or an endless row. VariantGame
 * starts a named scenario, changes the configuration and drives the finger, while the helpers read
 * positions back from the live deck. A level takes its deck when it opens, so a test that changes
 * the configuration during a level must open another one to see the effect. The last test needs no
 * level and calls the scroll reaction directly.
 */
#include "app/sound/IVibration.h"
#include "engine/drawing/Camera.h"
#include "engine/platform/Window.h"
#include "engine/ui/ScrollView.h"
#include "game/window/GameScreenLayoutResolver.h"
#include "tests/engine/AppTest.h"
#include "tests/variants/decks/VariantGame.h"
#include "devtools/ab/DeckParamsAbTest.h"
#include "variants/deck/DeckParamsWrapper.h"
#include "variants/deck/DeckScrollVibrationReaction.h"
#include "variants/deck/LevelBorderRounded.h"
#include "variants/deck/PieceTile.h"

namespace vellicor::variants {
namespace {

using game::DraggablePiece;
using DeckValues = DeckParamsControllerInitializationData;

const DeckValues& ValuesInForce() {
    return VariantGame::Service<DeckParamsWrapper>().Controller().Data;
}

// Returns the lengths of the top and the bottom row, and checks that neither has a hole.
std::pair<int, int> RowLengths(float step) {
    // Index 0 is the top row and 1 the bottom one, chosen by whether the centre's y is negative.
    // The running count is also the expected column: with a step of 106, the third piece of a row
    // must lie 212 to the right of the first piece of the deck. A hole shifts all later pieces and
    // fails the check.
    int lengths[2] = {};
    const float first = VariantGame::Piece(0).GetCenterLocalPosition().x;
    for (const Ref<DraggablePiece>& piece : VariantGame::Deck().CurrentPieces()) {
        const Vec2 center = piece->GetCenterLocalPosition();
        EXPECT_NEAR(center.x, first + step * static_cast<float>(lengths[center.y < 0]++), 1.1);
    }
    return {lengths[0], lengths[1]};
}

void ExpectATileUnderEveryPiece() {
    auto tiles = App().GetScenes().FindAll<PieceTile>();
    // Inactive tiles remain in the scene for reuse, so they are left out before counting.
    std::erase_if(tiles, [](PieceTile* tile) { return !tile->IsActive(); });
    EXPECT_EQ(tiles.size(), VariantGame::Deck().CurrentPieces().size());
    for (const Ref<DraggablePiece>& piece : VariantGame::Deck().CurrentPieces()) {
        const auto isUnder = [&](PieceTile* tile) {
            return Distance(tile->GetNode()->Position().XY(), piece->GetCenterLocalPosition()) < 1.5f;
        };
        // Equal totals together with exactly one tile near each piece rule out both a shared tile
        // and a stray one.
        EXPECT_EQ(std::ranges::count_if(tiles, isUnder), 1) << piece->PieceId();
    }
}

TEST(DeckVariantsTest, WhatIsMissingOrOutOfRangeTakesItsDefault) {
    VariantGame game("variant-two-rows");
    const DeckValues usual{.Portrait = {8, 8, 90, 60, 146}, .Landscape = {8, 8, 90, 60, 146}};
    // Builds the expected values from the usual ones. The portrait part is copied over the
    // landscape part, so a change made under "phone" is expected in both.
    const auto with = [&](auto change) {
        DeckValues values = usual;
        change(values);
        values.Landscape = values.Portrait;
        return values;
    };
    // Values are judged one by one, so a bad one does not spoil its neighbours: a horizontal
    // spacing of 50 is kept while the vertical spacing, width and height beside it fall back.
    // Friction 1 and bounce 0 are accepted as they are.
    const std::pair<const char*, DeckValues> cases[] = {
        {R"({"dual_row_mode": 1})", with([](auto& values) { values.DualRowMode = 1; })},
        {R"({"friction": 0.05, "bounce": 2, "bounce_power": 6, "touch_zone_size": 79, "endless": -3})", usual},
        {R"({"friction": 1, "bounce": 0})", with([](auto& values) { values.Friction = 1, values.Bounce = 0; })},
        {R"({"phone": {"item_size_y": 150}})", with([](auto& values) { values.Portrait.ItemSizeY = 146; })},
        {R"({"phone": {"item_spacing": {"hor": 50, "vert": 4}, "item_size_x": 49, "height": 401}})",
         with([](auto& values) { values.Portrait.ItemSpacingX = 50; })},
        {R"({"tablet_portrait": {"height": 300}})", usual},
    };
    for (const auto& [deck, expected] : cases) {
        // Clears the deck first, so that values from the previous case cannot carry over into this
        // one.
        game.Configure(R"({"deck": null})");
        game.Configure(std::string(R"({"deck": )") + deck + "}");
        EXPECT_EQ(ValuesInForce(), expected) << deck;
    }

    // No group of the A/B test loses a size to the checks.
    const auto defaults = app::DeckParamsValues::Android();
    const devtools::DeckParamsAbTest test({app::ConfigPlatform::Android, {}});
    for (const devtools::DebugGroupBase& group : test.Groups) {
        const auto deck = group.GroupValues.back().second.To<app::DeckParamsValues>();
        const DeckValues raw = DeckValues::Initialize(deck, defaults);
        DeckValues checked = raw;
        // The copy is checked and compared with the untouched original, so any size that the
        // validation replaced shows up as a difference.
        checked.Validate(usual);
        EXPECT_EQ(checked.Portrait, raw.Portrait) << group.Name;
    }
}

TEST(DeckVariantsTest, TheScreenMakesRoomForTheDeck) {
    VariantGame game("variant-two-rows", "tablet-landscape");
    game.OpenLevel();
    auto& layouts = game.Service<game::GameScreenLayoutResolver>();
    // The rows build on each other, since the deck is not cleared between them. The second must
    // switch the two rows off again, and the third still has the touch zone of 200. That zone's
    // surplus is split in half: (200 - 109) / 2 = 45.5 and (200 - 90) / 2 = 55.
    const struct {
        const char* Deck;
        float Scroll, Strip, TouchZone, BelowBoard, AboveBanner;
    } cases[] = {
        {R"({"dual_row_mode": 1})", 109, 108, 0, 8, 4},
        {R"({"dual_row_mode": 0, "touch_zone_size": 200})", 109, 109, 45.5f, 2, 0},
        {R"({"tiles_separation": 1, "tablet_landscape": {"height": 300}})", 90, 90, 55, 21, 4},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Deck);
        game.Configure(std::string(R"({"deck": )") + each.Deck + "}");
        const auto layout = layouts.GetLayoutProvider(false);
        EXPECT_EQ(layout->Scroll(game.Model()).MinHeight, each.Scroll);
        EXPECT_EQ(layout->ScrollSafeArea(game.Model()).PreferredHeight, each.Strip);
        EXPECT_EQ(layout->ScrollExtraTouchZoneBottom(game.Model()).SizeDelta.y, each.TouchZone);
        EXPECT_EQ(layout->BottomBoardEmptySpace(game.Model()).MinHeight, each.BelowBoard);
        EXPECT_EQ(layout->BannerEmptySpace(game.Model()).MinHeight, each.AboveBanner);
    }
}

TEST(DeckVariantsTest, ALevelKeepsItsDeckAndTheNextOneFollowsTheConfiguration) {
    VariantGame game("variant-hover");
    game.OpenLevel();
    game.Configure(R"({"deck_params": 0})");
    // Two pieces are placed after the deck was switched off, which makes the open level rearrange
    // itself. It must do so with its old step of 106 and its tiles.
    game.Take({"pieces=2", "wait=1.5"});
    EXPECT_GT(RowLengths(106).second, 0);
    ExpectATileUnderEveryPiece();
    EXPECT_EQ(App().GetScenes().FindAll<LevelBorderRounded>().size(), 1u);

    game.Back();
    game.OpenLevel();
    EXPECT_EQ(RowLengths(115).second, 0);
    EXPECT_EQ(game.Deck().GetScrollViewHeight(), 132);
    EXPECT_TRUE(App().GetScenes().FindAll<PieceTile>().empty());
    EXPECT_TRUE(App().GetScenes().FindAll<LevelBorderRounded>().empty());
}

TEST(DeckVariantsTest, BesideTheEconomyTheNextLevelHasRoomForADeckThatWasConfiguredLate) {
    VariantGame game("economy-2");
    const auto heightWith = [&game](const char* configuration) {
        game.Configure(configuration);
        // The order matters: the configuration is changed while no level is open, and leaving
        // afterwards lets the next call start from a new level.
        game.OpenLevel();
        const float height = game.Deck().GetScrollViewHeight();
        game.Back();
        return height;
    };
    EXPECT_GE(heightWith(R"({"deck_params": 1, "deck": {"dual_row_mode": 1, "phone": {"height": 200}}})"), 200);
    EXPECT_EQ(heightWith(R"({"deck_params": 0})"), 132);
}

TEST(DeckVariantsTest, TheTutorialKeepsTheUsualDeck) {
    tests::Tour tour({.Scenario = "new-player"});
    tour.Take({"board", R"(configuration={"deck_params": 1, "deck": {"dual_row_mode": 1, "tiles_separation": 1}})",
               "restart", "board", "wait=2"});
    // Shows that the two-row configuration did arrive, so the single row below is the tutorial's
    // own choice and not a setting that got lost.
    EXPECT_TRUE(ValuesInForce().HasTwoRows());
    EXPECT_EQ(RowLengths(115).second, 0);
    EXPECT_EQ(VariantGame::Deck().GetScrollViewHeight(), 132);
    EXPECT_TRUE(App().GetScenes().FindAll<PieceTile>().empty());
}

TEST(DeckVariantsTest, TwoRowsStayEvenAndTheirTilesFollow) {
    VariantGame game("variant-hover");
    game.OpenLevel();
    // Inactive tiles are included here, unlike in the check under each piece, so the final
    // comparison fails if tiles are created instead of reused.
    const auto tilesMade = [&] { return game.Deck().GetNode()->GetAllInChildren<PieceTile>(true).size(); };
    const size_t tiles = tilesMade();
    for (int placed = 0; placed < 12; ++placed) {
        // One failed drop before the fourth placement sends a piece back to the deck, which must
        // not upset the rows either.
        if (placed == 3) game.Hand.Misplace();
        game.Take({"pieces=1", "wait=1.6"});
        const auto [top, bottom] = RowLengths(106);
        EXPECT_LE(std::abs(top - bottom), 1);
        ExpectATileUnderEveryPiece();
    }
    EXPECT_EQ(tilesMade(), tiles);
}

TEST(DeckVariantsTest, APieceHeldOverTheDeckOpensAGapAndGoesIntoIt) {
    VariantGame game("variant-hover");
    game.OpenLevel();
    const auto top = static_cast<size_t>(RowLengths(106).first);
    DraggablePiece &held = game.Piece(0), &pushed = game.Piece(top + 1);
    // Both positions are taken before the piece is lifted, because the gap will move the pushed
    // piece away. This cell is where the held piece must end up.
    const Vec2 cell = pushed.GetCenterLocalPosition();
    const Vec2 over = game.Place(pushed.GetNode());
    game.Hand.PickUp(held);
    game.MoveTo(over);
    // Moving by one unit to and fro for 60 frames must neither close the gap nor push the
    // neighbour on: it stays exactly one step of 106 to the right.
    for (int frame = 0; frame < 60; ++frame) game.MoveTo(over + Vec2{frame % 2 ? 1.0f : 0, 0}, 1);  // a tremble
    EXPECT_NEAR(pushed.GetCenterLocalPosition().x, cell.x + 106, 1);
    EXPECT_LT(Distance(game.Hand.PlaceOf(held), over), 5) << "below the middle line, it is right under the finger";

    game.Release();
    game.Seconds(1.5);
    EXPECT_LT(Distance(held.GetCenterLocalPosition(), cell), 1);
    const auto [upper, lower] = RowLengths(106);
    EXPECT_LE(std::abs(upper - lower), 1);
    ExpectATileUnderEveryPiece();
}

TEST(DeckVariantsTest, APieceThatLeavesATiledDeckSnapsInHoweverQuicklyItIsLetGo) {
    VariantGame game("variant-hover");
    game.OpenLevel();
    DraggablePiece& piece = *game.Hand.FindPiece();
    game.Press(game.Hand.PlaceOf(piece));
    const Vec2 finger = Camera::Main()->WorldToScreen(piece.OriginalPiece()->Position() - Vec3(0, 1.5f));
    // The release is posted straight after the press, with no move in between, and a single frame
    // has to handle both the jump to the board and the drop.
    App().GetWindow().Post({.What = WindowEvent::Kind::TouchUp, .X = finger.x, .Y = finger.y});
    game.Frame();
    EXPECT_EQ(piece.State, game::DraggablePieceState::Applied);
}

TEST(DeckVariantsTest, TheEndlessRowComesRoundWithoutAJump) {
    VariantGame game("variant-endless");
    game.OpenLevel();
    const game::DraggablePieces before = game.Deck().CurrentPieces();
    DraggablePiece& first = game.Piece(0);
    Vec2 finger = game.Hand.PlaceOf(first);
    game.Press(finger);
    game.MoveTo(finger += Vec2{60, 0});
    for (int step = 0; step < 50; ++step) {
        const float x = game.Hand.PlaceOf(first).x;
        game.MoveTo(finger += Vec2{15, 0}, 1);
        // The piece must follow the finger by about 15 at every step. When the row comes round, a
        // piece put at the wrong end would be off by far more than the tolerance of 10.
        EXPECT_NEAR(game.Hand.PlaceOf(first).x - x, 15, 10) << step;
    }
    game.Seconds(0.5);
    game.Release();
    // Three pieces have come round from the end to the front: the old last piece is now at index
    // 2, directly before the old first one at index 3.
    EXPECT_EQ(game.Piece(3).PieceId(), first.PieceId());
    EXPECT_EQ(&game.Piece(2), before.back().Get());

    // It never runs out in the other direction either, and a piece taken at its end leaves no hole.
    game.Take({"swipe-deck=12", "wait=3"});
    EXPECT_GE(game.Deck().GetPartiallyVisiblePieces().size(), 4u);
    game.Hand.PickUp(*game.Deck().GetVisiblePieces().at(1));
    game.Seconds(1);
    EXPECT_GE(game.Deck().GetPartiallyVisiblePieces().size(), 4u);
    game.Release();
    game.Rest();
    EXPECT_EQ(RowLengths(98).first, static_cast<int>(before.size()));
    game::DraggablePieces after = game.Deck().CurrentPieces();
    // The row may start anywhere after the scrolling, so it is turned until the old first piece
    // leads again: 3, 1, 2 becomes 1, 2, 3. Only the cyclic order is compared.
    std::ranges::rotate(after, std::ranges::find(after, before.front()));
    EXPECT_EQ(after, before);
}

using DeckFeedbackTest = AppTest;

TEST_F(DeckFeedbackTest, TheFingerFeelsTheMiddleOfTheDeck) {
    struct Ticks : app::IVibration {
        int Count = 0;
        void Vibrate(presentation::VibrationTypes) override { ++Count; }
    };
    auto ticks = std::make_shared<Ticks>();
    auto services = std::make_shared<ContextBase>();
    services->Bind<app::IVibration>(ticks);
    // Registered before any scrolling, so that the reaction finds this counter as its vibration
    // service.
    ProjectContext::RegisterContext(services);
    // Start, end and expected ticks. Crossing zero gives one tick, and so does arriving at it, but
    // leaving it gives none; a scroll that stops exactly in the middle is thus felt once and not
    // twice.
    const std::tuple<float, float, int> moves[] = {{-3, 2, 1}, {2, 5, 0}, {5, 0, 1}, {0, -4, 0}, {4, -1, 1}};
    for (const auto& [from, to, expected] : moves) {
        // The first argument is the distance moved and the second the new position. A new reaction
        // is made for each move, so nothing is remembered from the one before.
        DeckScrollVibrationReaction().OnScroll({to - from, 0}, {to, 0});
        EXPECT_EQ(std::exchange(ticks->Count, 0), expected) << from << " to " << to;
    }
}

}  // namespace
}  // namespace vellicor::variants
