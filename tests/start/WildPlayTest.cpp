/*
 * Plays at random and checks that nothing but information is logged. DoSomething draws one act at
 * a time, such as taps, drags, lost focus or new window sizes, and GoOn then restores the window
 * and finds its way back to a board. A fixed seed goes both to the game and to the player's own
 * choices, so that a run can be repeated. The log is written into a string owned by the test,
 * which has to outlive the player.
 */
#include <gtest/gtest.h>

#include "engine/Log.h"
#include "engine/Random.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"

namespace vellicor::start {
namespace {

using namespace app;

// Somebody who taps and drags anywhere, with several fingers, turns and stretches the window, looks away and comes
// back, and now and then places a piece.
class WildPlayer : public tests::GamePlayer {
public:
    WildPlayer(uint64_t seed, const char* device, std::string& mistakes)
        : GamePlayer({.Device = device,
                      .Seed = seed,
                      .Begin =
                          [&mistakes] {
                              // Listens before the game begins, so that messages from the start
                              // are caught too.
                              App().GetLog().Listen([&](const std::string& text, const std::string&, LogKind kind) {
                                  if (kind != LogKind::Info) mistakes += text + "\n";
                              });
                              tests::BeginGame();
                          }}),
          _random(seed) {}

    void DoSomething() {
        // The upper end is not drawn, so the numbers are 0 to 11. Taps anywhere and taps on a text
        // each have two chances in twelve, and a piece is placed in one.
        switch (_random.Range(0, 12)) {
            case 0:
            case 1:
                return Tap(Anywhere());
            case 2:
            case 3:
                return TapSomeText();
            case 4:
                return Drag(Anywhere(), Anywhere(), _random.Range(1, 20));
            case 5:
                // Two fingers are down at once, and the later one leaves first.
                Press(Anywhere(), 1);
                Press(Anywhere(), 2);
                MoveTo(Anywhere(), 5, 1);
                Release(2);
                return Release(1);
            case 6:
                return Back();
            case 7:
                SetFocus(false);
                Frames(_random.Range(0, 20));
                return SetFocus(true);
            case 8:
                // The window changes its size under a finger that is still down.
                Press(Anywhere());
                Resize(_random.Range(300, 1800), _random.Range(300, 1800));
                return Release();
            case 9:
                Resize(0, 0);
                Frames(5);
                return Resize(1170, 2532);
            case 10:
                return Frames(_random.Range(0, 200));
            default:
                if (tests::Puzzler(*this).FindPiece()) tests::Puzzler(*this).PlacePiece();
        }
    }
    // Whatever has happened, the way on is open.
    void GoOn() {
        // The last act may have left any size, even a small one; the seconds give running changes
        // time to end.
        Resize(1170, 2532);
        Seconds(8);
        // The order is that of the way from a finished level through the win screen and the
        // gallery to the next board. Buttons that aren't there are skipped, so it works from any
        // of these screens.
        for (const char* button : {"OK", "Continue", "Next", "Play"}) {
            if (!TryFind(button)) continue;
            Tap(button);
            Seconds(4);
        }
        // Without the check that DoSomething makes: by now a piece has to be there.
        tests::Puzzler(*this).PlacePiece();
    }

private:
    Vec2 Anywhere() {
        Vec2 size = ScreenSize();
        // One less than the size keeps the point inside: a width of 1170 gives 0 to 1169.
        return {_random.Range(0.0f, size.x - 1), _random.Range(0.0f, size.y - 1)};
    }
    void TapSomeText() {
        std::vector<std::string> texts = Texts();
        // There would be no index to draw from an empty list.
        if (texts.empty()) return;
        Node* node = TryFind(texts[static_cast<size_t>(_random.Range(0, static_cast<int>(texts.size())))]);
        // A text whose node isn't found gets a place outside the screen, so the check below drops
        // it along with texts that lie off the edge.
        Vec2 place = node ? Place(node) : Vec2{-1, -1}, size = ScreenSize();
        if (place.x >= 0 && place.y >= 0 && place.x < size.x && place.y < size.y) Tap(place);
    }

    Random _random;
};

TEST(WildPlayTest, NothingBreaksTheGame) {
    for (auto [seed, device] : {std::pair{1, "phone"}, {2, "tablet-landscape"}}) {
        SCOPED_TRACE(device);
        // Declared before the player, so it is destroyed after it and the log listener can still
        // write to it.
        std::string mistakes;
        WildPlayer player(static_cast<uint64_t>(seed), device, mistakes);
        for (int i = 0; i < 150; ++i) player.DoSomething();
        player.GoOn();
        EXPECT_EQ(mistakes, "");
    }
}

}  // namespace
}  // namespace vellicor::start
