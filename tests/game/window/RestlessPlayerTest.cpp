/*
 * Plays the game at random on several devices and checks after each round that it comes to rest in
 * good order. A round makes seven moves, goes back to a level if need be, lets seven seconds pass,
 * and then looks for pieces out of place, nodes without a finite position and mistakes gathered by
 * the player. The random numbers come from one generator seeded by the case, and Done lists the
 * round's moves for the failure message. Touches are worked out from Size, so moves that change
 * the window must keep it up to date.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <random>

#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckInputDisableReasons.h"
#include "game/hints/BoostersInput.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowController.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/Game.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {
namespace {

struct Case {
    const char *Device, *Language;
    unsigned Seed;
};

// Lets nothing end: takes, drops and scrolls at any moment, looks away, resizes the window, asks for hints, leaves and
// comes back.
struct RestlessPlayerTest : ::testing::TestWithParam<Case> {
    std::string Done;
    std::mt19937 Random{GetParam().Seed};
    tests::GamePlayer Player{{.Device = GetParam().Device, .Languages = {GetParam().Language}}};
    // Must stay below Player, as members are set up in the order of their declaration and this one
    // asks Player.
    Vec2 Size = Player.ScreenSize();

    // Gives 0 to count - 1, so Any(4) == 0 holds one time in four; count must be above 0. Each
    // call moves the generator on, so one call more or less changes everything that a seed does
    // afterwards.
    int Any(int count) { return static_cast<int>(Random() % static_cast<unsigned>(count)); }
    float Share() { return static_cast<float>(Any(1000)) / 1000; }
    // Keeps 2 pixels off the edges: on a screen 400 wide, x runs from 2 to just under 398.
    Vec2 AnyPlace() { return Vec2{2, 2} + (Size - Vec2{4, 4}) * Vec2{Share(), Share()}; }
    Vec2 Pixel(Vec3 world) {
        const Vec2 pixel = Camera::Main()->WorldToScreen(world);
        // What lies outside the screen is touched at its edge instead. Size must be at least 2
        // each way, or the limits would cross.
        return {std::clamp(pixel.x, 1.0f, Size.x - 1), std::clamp(pixel.y, 1.0f, Size.y - 1)};
    }
    static GameWindowController* Window() {
        // Null also while the game window is covered by another or not subscribed yet, so a result
        // means that the game can be played.
        auto windows = ProjectContext::TryGetInstance<ui::WindowsManager>();
        auto* top = windows ? dynamic_cast<GameWindowController*>(windows->GetTop()) : nullptr;
        return top && top->IsSubscribed() ? top : nullptr;
    }
    // Doesn't check Window(), so it may be used only while that isn't null; DoAnything calls GoOn
    // before each move for this reason.
    static GameWindowView& Screen() { return *Window()->GetView()->Get<GameWindowView>(); }
    void WaitForGame() {
        Player.WaitUntil(
            "the game screen", [] { return Window() != nullptr; }, 3000);
    }

    // ---- What the player does ----
    void Take() {
        const DraggablePieces seen = Screen().Deck()->GetVisiblePieces();
        if (seen.empty()) return;
        // Held by a Ref because the piece may go away during the drag; the loop below asks for it
        // before each step.
        Ref<DraggablePiece> piece = seen[static_cast<size_t>(Any(static_cast<int>(seen.size())))];
        for (const auto& other : seen) {
            // A piece that fits now replaces the pick two times in three, and later ones go over
            // earlier ones. Pieces that don't fit are still taken now and then.
            if (Any(3) > 0 && other->CanPlaceNow()) piece = other;
        }
        const Vec2 start = Pixel(piece->GetNode()->WorldPosition());
        Player.Press(start);
        Player.MoveTo(start + Vec2{0, 0.1f * Size.y}, 1 + Any(8));
        if (Any(4) == 0) Player.MoveTo(AnyPlace(), 1 + Any(20));
        // Aims anew at each step, as the target may move on the screen. With at most 39 steps, the
        // piece may also be let go on the way.
        for (int step = Any(40); step > 0 && piece && piece->IsDragged(); --step) {
            Player.MoveTo(Pixel(piece->OriginalPiece()->Position() - Vec3(0, 1.5f)), 3);
        }
        // These come before the release, so that focus and size also change while a piece is held.
        if (Any(5) == 0) LookAway();
        if (Any(5) == 0) Resize();
        Player.Release();
    }
    void Scroll() {
        const DraggablePieces seen = Screen().Deck()->GetVisiblePieces();
        if (seen.empty()) return;
        const Vec2 start = Pixel(seen[0]->GetNode()->WorldPosition());
        Player.Drag(start, {AnyPlace().x, start.y}, 3 + Any(10));
    }
    void LookAway() {
        Player.SetFocus(false);
        Player.Frames(Any(40));
        Player.SetFocus(true);
    }
    void Resize() {
        // Half the time the window shrinks to nothing for up to 39 frames and gets its old size
        // back. Otherwise each side is scaled by 0.9 to just under 1.1, which turns 400 into 360
        // to almost 440.
        if (Any(2) > 0) {
            Player.Resize(0, 0);
            Player.Frames(Any(40));
        } else {
            Size = Size * Vec2{0.9f + Share() / 5, 0.9f + Share() / 5};
        }
        Player.Resize(static_cast<int>(Size.x), static_cast<int>(Size.y));
        // Read back because the casts cut off fractions, and touches need the size that the window
        // really has.
        Size = Player.ScreenSize();
    }
    void AskForHint() {
        if (Player.TryFind("NavBar/Hint")) Player.Tap("NavBar/Hint");
    }
    void Leave() {
        Player.Back();
        Player.Frames(Any(60));
        if (Player.ScreenSize() != Size) Resize();  // the first level is left for the desktop
    }
    void Restart() {
        Player.KillAndRestart();
        Player.Resize(static_cast<int>(Size.x), static_cast<int>(Size.y));
    }
    void GoOn() {
        if (Window()) return;
        // The game gets two seconds to come back by itself. After that the next level is opened,
        // with the count of completed ones as its index: after 3 levels, index 3.
        Player.Seconds(2);
        auto& levels = ProjectContext::GetInstance<levels::MainModel>()->GetLevels();
        const int next = ProjectContext::GetInstance<savedata::PlayerData>()->CompletedLevelsCount();
        if (!Window()) {
            ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(levels.TryGetLevelModelByGeneralIndex(next),
                                                                          "test");
            Player.Frames(Any(200));
            if (Any(2) > 0) Resize();
        }
        WaitForGame();
    }
    void DoAnything() {
        // Tried from the top until one hits, so the later odds are smaller than they look:
        // scrolling comes 1 time in 8, looking away 1 in 15 of the other 7 in 8. Taking a piece
        // must stay last, as Any(1) is always 0 and nothing below it would be reached.
        static const struct {
            const char* What;
            void (RestlessPlayerTest::*Do)();
            int OneIn;
        } things[] = {{"scrolls", &RestlessPlayerTest::Scroll, 8},    {"looks away", &RestlessPlayerTest::LookAway, 15},
                      {"resizes", &RestlessPlayerTest::Resize, 15},   {"asks", &RestlessPlayerTest::AskForHint, 8},
                      {"leaves", &RestlessPlayerTest::Leave, 30},     {"restarts", &RestlessPlayerTest::Restart, 40},
                      {"takes a piece", &RestlessPlayerTest::Take, 1}};
        GoOn();
        for (const auto& thing : things) {
            if (Any(thing.OneIn) > 0) continue;
            // Noted before the move is made, so that a failure inside it is listed too.
            Done += std::string(thing.What) + ", ";
            (this->*thing.Do)();
            break;
        }
        if (Any(3) > 0) Player.Frames(Any(40));
    }

    // ---- What must be so when nothing happens any more ----
    // Nodes that a division by nothing has thrown out of the world.
    static std::string Lost(Node* node) {
        const Vec3 place = node->WorldPosition(), scale = node->WorldScale();
        // One value that isn't finite spoils the whole sum, so a single test covers all four. The
        // children of a lost node are not visited, which leaves just the topmost one in the
        // message.
        if (!std::isfinite(place.x + place.y + scale.x + scale.y)) return node->Path() + "; ";
        std::string lost;
        for (int i = 0; i < node->ChildCount(); ++i) lost += Lost(node->Child(i));
        return lost;
    }
    std::string Disorder() {
        LevelPlay& level = Window()->GetLevel();
        // While the level is busy or plays its final animation, pieces may rightly be on their
        // way, so nothing is checked.
        if (level.IsPlayingFinalAnimation() || level.IsBusy()) return {};
        std::string found;
        auto check = [&](bool isRight, const std::string& otherwise) {
            if (!isRight) found += otherwise + "; ";
        };
        check(DeckInputDisableReasons::Get().IsEnabled(), "pieces can't be taken");
        check(BoostersInput::Enabled(), "hints can't be had");
        check(!Screen().Deck()->IsLocked(), "the deck doesn't scroll");
        const DraggablePieces& pieces = Screen().Deck()->CurrentPieces();
        check(pieces.size() == level.GetLevelData()->Groups()->GetAllDraggablePieces().size(), "pieces are missing");
        // Centres are expected from 75 on in steps of 115, in the order of the deck, so the third
        // piece belongs at 305. About one unit of drift is allowed.
        Vec2 cell{75, 0};
        for (const auto& piece : pieces) {
            const std::string id = "piece " + piece->PieceId();
            check(piece->State == DraggablePieceState::InDeck && !piece->IsMovedInScroll(), id + " doesn't rest");
            check(piece->Renderer()->SortingOrder() == DraggablePiece::PieceOrderInDeck, id + " is drawn elsewhere");
            check(Distance(piece->GetCenterLocalPosition(), cell) < 1.01f, id + " is out of its cell");
            const Vec3 scale = piece->GetNode()->WorldScale();
            check(scale.x > 0 && std::abs(scale.x - scale.y) < 1e-4f, id + " is distorted");
            cell.x += 115;
        }
        return found;
    }
};

TEST_P(RestlessPlayerTest, FindsEverythingInOrder) {
    WaitForGame();
    for (int round = 0; round < 12; ++round) {
        Done.clear();
        for (int i = 0; i < 7; ++i) DoAnything();
        GoOn();
        Player.Seconds(7);
        // Disorder needs the game window, which may be gone again after the seven seconds.
        if (Window()) EXPECT_EQ(Disorder(), "") << Done;
        EXPECT_EQ(Lost(App().GetScenes().Root()) + Lost(App().GetScenes().PersistentRoot()), "") << Done;
        // Emptied as it is read, so that a round answers for its own mistakes alone.
        EXPECT_EQ(std::exchange(Player.Mistakes, {}), "") << Done;
    }
}

INSTANTIATE_TEST_SUITE_P(Devices, RestlessPlayerTest,
                         ::testing::Values(Case{"phone", "en", 1}, Case{"tablet", "ar", 2},
                                           Case{"phone-16-9", "en", 3}));

}  // namespace
}  // namespace vellicor::game
