/*
 * Plays hints through the whole game with a simulated finger, on two devices and in two languages.
 * The first level is led by the hand, piece by piece, into its next stage; the second has a hint
 * button, whose one hint is used up and refilled by an advert. The steps build on each other, so
 * their order matters. Pictures of the screen are kept along the way under names that carry the
 * device and the language.
 */
#include <gtest/gtest.h>

#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/hints/HandAnimation.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowController.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {
namespace {

struct Device {
    const char *Name, *Language;
};

// The whole game, as a player has it. In Arabic its screens are mirrored, but not the pictures.
struct HintsInGameTest : ::testing::TestWithParam<Device> {
    tests::GamePlayer Player{{.Device = GetParam().Name, .Languages = {GetParam().Language}}};

    // False as well when no scene holds a hand, so waiting for it can begin before the level is
    // there.
    bool HandPlays() {
        auto* hand = App().GetScenes().Find<HandAnimation>();
        return hand && hand->IsPlaying();
    }
    // Looked up afresh on each call, because the test opens a second level and a kept reference
    // would still mean the first.
    LevelPlay& Level() {
        return ProjectContext::GetInstance<ui::WindowsManager>()->GetController<GameWindowController>()->GetLevel();
    }
    PieceGroup& Stage() { return *Level().GetLevelData()->Groups()->CurrentLevelGroup(); }
    Vec2 Pixels(Vec3 world) { return Camera::Main()->WorldToScreen(world); }
    // From the deck to its place, as the finger does it.
    void Place(DraggablePiece& piece) {
        // A negative scale would mean that the piece was mirrored along with an Arabic screen.
        EXPECT_GT(piece.GetNode()->WorldScale().x, 0);
        EXPECT_GT(piece.OriginalPiece()->GetNode()->WorldScale().y, 0);
        const Vec2 place = Pixels(piece.OriginalPiece()->Position());
        Player.Press(Pixels(piece.GetNode()->WorldPosition()));
        Player.MoveTo(place, 30);
        // A held piece stands above the finger.
        for (int step = 0; step < 200 && piece.IsDragged(); ++step) {
            // Each step puts the finger 4 pixels further down, at most 796, until the raised piece
            // meets its place and the game ends the drag by itself.
            Player.MoveTo(place - Vec2{0, static_cast<float>(step) * 4}, 1);
        }
        Player.Release();
    }
    void Look(const std::string& name) {
        Player.Keep(std::string(GetParam().Name) + " " + GetParam().Language + " " + name);
    }
};

TEST_P(HintsInGameTest, TheHandTeachesAndHintsHelp) {
    Player.WaitUntil(
        "the hand", [this] { return HandPlays(); }, 1200);
    EXPECT_EQ(Player.TryFind("NavBar/Hint"), nullptr);
    Player.Seconds(1.5);
    Look("tutorial");
    DraggablePiece* piece = nullptr;
    // The count is taken once, before anything is placed. After the last piece the current group
    // is the next stage, so asking again would never let the loop end properly.
    for (size_t left = Stage().DraggablePieces.size(); left > 0; --left) {  // and leads on to the next stage
        // The hint must move on after each placement. On the first pass piece is null, so this
        // also makes sure that there is a piece to point at.
        ASSERT_NE(Level().GetLevelData()->GetHintDraggablePiece(), piece);
        piece = Level().GetLevelData()->GetHintDraggablePiece();
        Place(*piece);
        EXPECT_FALSE(HandPlays());
        Player.WaitUntil(
            "the hand", [this] { return HandPlays(); }, 1200);
    }
    Player.Seconds(1);
    Look("next stage");

    auto model = ProjectContext::GetInstance<levels::MainModel>();
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(model->GetLevels().TryGetLevelModelByGeneralIndex(1),
                                                                  "test");
    Player.WaitFor("NavBar/Hint", 1200);
    // Long enough for a tutorial hand to have appeared, were there one in this level.
    Player.Seconds(6);
    EXPECT_FALSE(HandPlays());
    Look("stock");
    Player.Find("NavBar/Hint/Icon/Lamp");
    Player.Tap("NavBar/Hint");
    Player.Seconds(2);
    EXPECT_TRUE(HandPlays());
    Look("hint");
    const Vec2 size = Player.ScreenSize();
    // The hand has to survive a change of screen size. Place works out its pixels from the camera
    // again, so it finds the piece after this too.
    Player.Resize(static_cast<int>(size.x * 0.9f), static_cast<int>(size.y * 0.8f));
    Player.Seconds(3);
    EXPECT_TRUE(HandPlays());
    Look("hint resized");
    // Taken from the level, not from the tutorial's choice: this is the piece which the used hint
    // points at.
    piece = Level().HintedPiece();
    ASSERT_TRUE(piece);
    Place(*piece);
    EXPECT_FALSE(HandPlays());
    EXPECT_EQ(piece->State, DraggablePieceState::Applied);

    // That was the only one; an advert brings the next.
    Player.Find("NavBar/Hint/Video");
    Player.Seconds(2);
    // The same button now leads to an advert. The count coming back shows that the stock was
    // refilled, and the next tap spends it.
    Player.Tap("NavBar/Hint");
    Player.WaitFor("Advert");
    Player.WaitFor("NavBar/Hint/Count");
    Player.Seconds(1);
    Look("refilled");
    Player.Tap("NavBar/Hint");
    Player.Seconds(1);
    EXPECT_TRUE(HandPlays());
}

INSTANTIATE_TEST_SUITE_P(Devices, HintsInGameTest,
                         ::testing::Values(Device{"phone", "en"}, Device{"phone", "ar"}, Device{"tablet", "en"}));

}  // namespace
}  // namespace vellicor::game
