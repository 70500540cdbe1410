/*
 * Checks the small services around a dragged piece: the magnet's distance, the lift above the
 * finger, the scale in the deck, the fading in of a place, placing on release, the choice of
 * animations and the mark for a mistake. The fixture supplies the scene, the events and the
 * pieces, and small fakes here stand for the providers. Magnet and animations share one idea:
 * variants are registered under a number and the highest one is asked. Where something is
 * animated, the test lets the player's time run and looks in between.
 */
#include "game/deck/DeckPieceScale.h"
#include "game/deck/IDeckLayoutProvider.h"
#include "game/pieces/GameFieldMistake.h"
#include "game/pieces/PieceMatchAnimationWrapper.h"
#include "game/pieces/PlaceOnReleaseController.h"
#include "tests/game/pieces/PieceTest.h"

namespace vellicor::game {
namespace {

using testing::ElementsAre;

struct PieceServicesTest : PieceTest {};

// Without a force it returns false and leaves the caller's distance as it was.
struct FixedMagnet : IMagnetizeProvider {
    std::optional<float> Force;
    explicit FixedMagnet(std::optional<float> force) : Force(force) {}
    bool TryGetMagnetizeDistance(float& distance) override {
        if (Force) distance = *Force;
        return Force.has_value();
    }
};

// Adding or removing a provider has no effect until the next LevelStartRequested, so the distance
// can't change in the middle of a level. A number already in use throws.
TEST_F(PieceServicesTest, TheMagnetIsSetOnceALevel) {
    EXPECT_FLOAT_EQ(magnet->GetMagnetizeDistance(), 0.02f);
    magnet->AddMagnetizeProvider(1, std::make_shared<FixedMagnet>(50));
    magnet->AddMagnetizeProvider(2, std::make_shared<FixedMagnet>(std::nullopt));
    EXPECT_THROW(magnet->AddMagnetizeProvider(2, std::make_shared<FixedMagnet>(60)), std::invalid_argument);
    EXPECT_FLOAT_EQ(magnet->GetMagnetizeDistance(), 0.02f);
    gameEvents->LevelStartRequested(nullptr);
    // Provider 1 isn't asked in place of the silent provider 2; the default stays.
    EXPECT_FLOAT_EQ(magnet->GetMagnetizeDistance(), 0.02f);  // the highest has nothing to say
    magnet->RemoveMagnetizeProvider(2);
    gameEvents->LevelStartRequested(nullptr);
    // The provider's 50 comes out as 0.05, so providers count in thousandths.
    EXPECT_FLOAT_EQ(magnet->GetMagnetizeDistance(), 0.05f);
}

TEST_F(PieceServicesTest, AHeldPieceIsSeenAboveTheFinger) {
    PieceDragOffsetDefault offset;
    // The finger's position plays no part in the offset.
    EXPECT_EQ(offset.GetDragOffset({7, 7}), Vec2(0, 1.5f));
    offset.SetMultiplier(0.1f);
    offset.SetSizeTerm({1, 4}, 0.2f);
    // The multiplier counts in the camera's 5 units: 0.1 * 5 = 0.5. The size term adds the
    // height's share, 4 * 0.2 = 0.8.
    EXPECT_FLOAT_EQ(offset.GetDragOffset({}).y, 0.5f + 0.8f);
    offset.SetSizeTerm({1, 40}, 0.2f);  // at most half of the camera's size
    // 40 * 0.2 would be 8, but the term ends at 2.5.
    EXPECT_FLOAT_EQ(offset.GetDragOffset({}).y, 0.5f + 2.5f);
}

// The scale keeps the layout and asks it again each time, which is why the test can change Cell
// afterwards.
struct FixedLayout : IDeckLayoutProvider {
    Vec2 Cell{100, 50};
    float GetPadding() override { return 25; }
    float GetSpacingX() override { return 15; }
    float GetSpacingY() override { return 15; }
    float GetCellHorizontalSize() override { return Cell.x; }
    float GetCellVerticalSize() override { return Cell.y; }
};

TEST_F(PieceServicesTest, PiecesFitTheDecksCells) {
    DraggablePiece& piece = *AddStage("Group 1", {{0, 0}})[0];  // 100 by 100, as large in the deck as on the board
    auto layout = std::make_shared<FixedLayout>();
    DefaultPieceScale scale(layout);
    const Sprite* sprite = piece.Renderer()->GetSprite().get();
    // The tighter side decides: 100 fits a width of 100 fully but a height of 50 only by half, so
    // both axes get 0.5.
    EXPECT_EQ(scale.GetScale(sprite, piece.OriginalPiece().get(), deck), Vec3(0.5f, 0.5f, 1));
    layout->Cell = {300, 300};
    // A roomy cell doesn't enlarge the piece beyond its size on the board.
    EXPECT_FLOAT_EQ(scale.GetScale(sprite, piece.OriginalPiece().get(), deck).x, 1);
    deck->GetNode()->SetScale(0.005f);
    // In a deck of half the scale the piece needs twice its own to look the same: 100 * 2 * 0.005
    // is 1 unit, as is 100 * 0.01 on the board.
    EXPECT_FLOAT_EQ(scale.GetScale(sprite, piece.OriginalPiece().get(), deck).x, 2);
    EXPECT_EQ(scale.GetScale(nullptr, piece.OriginalPiece().get(), deck), Vec3());
}

TEST_F(PieceServicesTest, APlaceAppearsAndHides) {
    DraggablePiece& piece = *AddStage("Group 1", {{0, 0}})[0];
    IOriginalPieceInfoProvider& place = *piece.OriginalPiece();
    EXPECT_FALSE(place.GetNode()->Active());
    place.Appear(1);
    player.Seconds(0.5);
    EXPECT_GT(place.GetSpriteRenderer()->Alpha(), 0.3f);
    place.Appear(1);  // from the beginning
    // Checked before a frame has passed: the second call itself has put the alpha back to 0.
    EXPECT_EQ(place.GetSpriteRenderer()->Alpha(), 0);
    player.Seconds(1.1);
    EXPECT_EQ(place.GetSpriteRenderer()->Alpha(), 1);
    auto* copy = place.DuplicateRenderer();
    EXPECT_EQ(copy->GetNode()->Name(), "Duplicate0");
    EXPECT_EQ(copy->GetNode()->WorldPosition(), place.Position());
    EXPECT_EQ(copy->GetSprite(), place.GetSpriteRenderer()->GetSprite());
}

TEST_F(PieceServicesTest, PlacingOnReleaseTriesOnlyThen) {
    PlaceOnReleaseController controller(*gameEvents);
    std::vector<Vec3> missed;
    gameEvents->MatchFailedOnTouchRelease.AddCall(gameEvents.get(), [&](Vec3 place) { missed.push_back(place); });
    DraggablePiece& piece = *AddStage("Group 1", {{0, 0}})[0];
    Spawn(piece);
    piece.OnDragStarted(MaskInteraction::None);
    for (int i = 0; i < 60; ++i) {
        // The point is the finger's. The offset of 1.5 lifts the piece exactly onto its place, and
        // still it remains held, because dragging alone doesn't match here.
        controller.DragPiece(piece, {0, -1.5f});
        player.Frame();
    }
    EXPECT_TRUE(piece.IsDragged());
    controller.OnMatchFailed({1, 2});
    EXPECT_THAT(missed, ElementsAre(Vec3(1, 2, 0)));
    controller.TryMatchOnRelease(piece, {0, -1.5f});
    EXPECT_EQ(piece.State, DraggablePieceState::Applied);
}

struct OwnAnimations : DefaultMatchAnimationFactory {};

TEST_F(PieceServicesTest, TheVariantWithTheHighestPriorityAnimates) {
    PieceMatchAnimationWrapper wrapper;
    // The wrapper has a factory to give even before Initialize.
    EXPECT_EQ(wrapper.AnimationFactory().ConfigValue, 0);  // also before anything is registered
    wrapper.Initialize();
    auto own = std::make_shared<OwnAnimations>(), late = std::make_shared<OwnAnimations>();
    wrapper.AddAnimationFactory(3, own);
    // Unlike the magnet, a number in use is no error here: the first factory stays and the second
    // is dropped.
    wrapper.AddAnimationFactory(3, late);  // taken
    wrapper.AddAnimationFactory(1, late);
    EXPECT_EQ(&wrapper.AnimationFactory(), own.get());
    wrapper.RemoveAnimationFactory(3);
    EXPECT_EQ(&wrapper.AnimationFactory(), late.get());
}

TEST_F(PieceServicesTest, AMistakeIsMarkedForAMoment) {
    auto* marker = App().GetScenes().Root()->AddChild("Mistake")->Add<DefaultGameFieldMistake>();
    // The reference turns false once the node is destroyed, which the last check relies on; a
    // plain pointer would be left dangling.
    const Ref<Node> node = marker->GetNode();
    marker->Show({1, 2});
    EXPECT_EQ(node->WorldPosition(), Vec3(1, 2));
    player.Seconds(0.6);
    EXPECT_GT(node->Scale().x, 0.9f);
    player.Seconds(1.3);
    EXPECT_FALSE(node);
}

}  // namespace
}  // namespace vellicor::game
