/*
 * Checks that a click handler on the place of one piece reports the touches that begin there, with
 * down, held time and up, and none that begin on another place. Touches are played in screen
 * pixels converted from board positions.
 */
#include "game/modifiers/OriginalPieceClickHandler.h"
#include "tests/game/pieces/PieceTest.h"

namespace vellicor::game {
namespace {

using OriginalPieceClickHandlerTest = PieceTest;

TEST_F(OriginalPieceClickHandlerTest, TellsOfTouchesOnAPlace) {
    const std::vector<DraggablePiece*> pieces = AddStage("Group 1", {{0, 0}, {2, 0}});
    for (DraggablePiece* piece : pieces) piece->OriginalPiece()->ForceShow();
    auto place = pieces[0]->OriginalPiece();
    auto* handler = place->Add<OriginalPieceClickHandler>();
    handler->Initialize(place);
    std::vector<std::string> said;
    float held = 0;
    handler->Subscribe([&](auto&, Vec2) { said.push_back("down"); },
                       [&](auto&, float seconds, Vec2) { held += seconds; },
                       [&](IOriginalPieceInfoProvider& piece, Vec2 position) {
                           said.push_back(&piece == place.get() && position.x > 1 ? "up elsewhere" : "up");
                       });
    // Empty callbacks are accepted and don't push out the first set, which is still expected to be
    // called below.
    handler->Subscribe({}, {}, {});
    auto pixel = [](Vec2 world) { return Camera::Main()->WorldToScreen(world); };

    player.Press(pixel({2, 0}));  // the other one
    player.Frames(5);
    player.Release();
    player.Frame();
    EXPECT_THAT(said, testing::IsEmpty());

    player.Press(pixel({0.2f, 0.2f}));
    player.Seconds(0.5);
    EXPECT_NEAR(held, 0.5f, 0.05f);
    // The finger leaves before it is lifted. The release still goes to the place where the touch
    // began, with the position of the finger, here x = 2.
    player.MoveTo(pixel({2, 0}));
    player.Release();
    player.Frame();
    EXPECT_THAT(said, testing::ElementsAre("down", "up elsewhere"));
    const float total = held;
    // After the release the held time must stand still.
    player.Seconds(0.2);
    EXPECT_EQ(held, total);

    handler->UnSubscribeAll();
    player.Tap(pixel({0, 0}));
    EXPECT_EQ(said.size(), 2u);
}

}  // namespace
}  // namespace vellicor::game
