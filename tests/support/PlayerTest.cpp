/*
 * Checks the scripted player against a small scene built in code: what can be found and read on
 * it, which pixels and dates come out, and how taps and drags reach components. Each test makes
 * its own Player with BuildScene as its Begin, so the scene is put up again at every start, after
 * a Restart too. App() then reaches the application that this player runs, which is why the player
 * comes first in each test.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "engine/Preferences.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/text/InlineSprites.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "tests/support/Player.h"

namespace vellicor::tests {
namespace {

using namespace engine;

// A green panel right of the middle, with a label, and the same label in a window that has faded out.
void BuildScene() {
    Node* root = App().GetScenes().Root();
    auto* camera = root->AddChild("Camera")->Add<Camera>();
    camera->SetBackground({1, 1, 1, 1});
    Node* canvas = root->AddChild("Canvas");
    canvas->Add<Canvas>();

    // Stands before the panel in the tree, so a search that overlooked the faded group would meet
    // this label first, and Texts would give "Play" twice.
    Node* hidden = canvas->AddChild("Hidden");
    hidden->Add<CanvasGroup>()->SetAlpha(0);
    hidden->AddChild("Label")->Add<Text>()->SetText("Play");

    Node* panel = canvas->AddChild("Panel");
    auto* place = panel->GetOrAdd<Rectangle>();
    // With no size delta the anchors alone set the rectangle: from 0.5 to 1 of the width and over
    // the full height. Its middle is therefore at 0.75 and 0.5 of the screen, which the first test
    // relies on.
    place->SetAnchors({0.5f, 0}, {1, 1});
    place->SetSizeDelta({0, 0});
    panel->Add<Image>()->SetColor({0, 1, 0, 1});
    panel->AddChild("Label")->Add<Text>()->SetText("<b>Play</b>");
}

TEST(Player, FindsAndSeesWhatAPersonWould) {
    Player player({.Device = "tablet", .Begin = BuildScene});
    player.Frame();

    EXPECT_EQ(player.Texts(), std::vector<std::string>{"Play"});
    EXPECT_EQ(player.Find("Play")->Path(), "Canvas/Panel/Label");
    // The letters do end the label's path, but they begin inside the name "Panel". Only whole
    // names count.
    EXPECT_EQ(player.TryFind("anel/Label"), nullptr);
    EXPECT_THROW(player.WaitFor("Pay", 3), std::runtime_error);

    const DeviceProfile& tablet = App().Device();
    Vec2 middle = player.Place(player.Find("Canvas/Panel"));
    EXPECT_NEAR(middle.x, static_cast<float>(tablet.Width) * 0.75f, 1);
    EXPECT_NEAR(middle.y, static_cast<float>(tablet.Height) * 0.5f, 1);

    Picture picture = player.Look();
    ASSERT_EQ(picture.Width, tablet.Width);
    // The panel spans the full height, so row 5 serves from whichever edge rows are counted. A
    // quarter of the width lies left of the panel, nine tenths lie on it.
    EXPECT_EQ(picture.At(tablet.Width / 4, 5), (Picture::Pixel{255, 255, 255, 255}));
    EXPECT_EQ(picture.At(tablet.Width * 9 / 10, 5), (Picture::Pixel{0, 255, 0, 255}));
    std::string file = player.DataFolder() / "look.png";
    picture.SavePng(file);
    // Filled with blanks, so a file that is absent or too short fails the comparison with the
    // eight bytes that begin every PNG.
    std::string start(8, ' ');
    std::ifstream(file).read(start.data(), 8);
    EXPECT_EQ(start, "\x89PNG\r\n\x1a\n");
}

TEST(Player, KeepsDataAndDateThroughARestart) {
    Player player({.Date = {2026, 2, 28, 23, 59, 59}, .Begin = BuildScene});
    App().GetPreferences().Set("seen", "first");
    player.Seconds(2);
    // One second reaches midnight and the other goes past it, into March as 2026 has no 29
    // February. The comparison is exact, so the start itself must not move the clock.
    EXPECT_EQ(DateTime::Now(), DateTime(2026, 3, 1, 0, 0, 1));

    player.Restart();
    EXPECT_EQ(App().GetPreferences().Text("seen"), "first");
    player.SetDate({2027, 1, 1});
    player.Seconds(0.5);
    EXPECT_EQ(DateTime::Now(), DateTime(2027, 1, 1, 0, 0, 0, 500));
    // Nothing here builds the scene again: the panel is there because the restart ran Begin.
    EXPECT_NE(player.TryFind("Canvas/Panel"), nullptr);
}

// Follows the finger, and remembers how it was taken and let go.
struct Loose : Component, IDragHandler {
    static void Describe(auto& fields) { fields.template Class<Loose, Component>(); }
    int Begun = 0, Moves = 0, Ended = 0;
    void OnBeginDrag(PointerEvent&) override { ++Begun; }
    void OnDrag(PointerEvent& event) override {
        ++Moves;
        // Puts the node itself under the pointer and keeps no offset to where it was gripped, so
        // at the end of a drag its place is the finger's.
        GetNode()->SetWorldPosition(event.World());
    }
    void OnEndDrag(PointerEvent&) override { ++Ended; }
};

TEST(Player, TapsAndDragsLikeAFinger) {
    Player player({.Begin = BuildScene});
    Node* panel = player.Find("Canvas/Panel");
    auto* button = panel->Add<Button>();
    struct Counter : Object {
        int Clicks = 0;
        void Count() { ++Clicks; }
    } counter;
    button->Clicked.Add(&counter, &Counter::Count);
    player.Frame();
    // The finger lands on the label, which has no button of its own, so the click has to reach the
    // one on the panel above it.
    player.Tap("Play");
    EXPECT_EQ(counter.Clicks, 1);

    Node* piece = panel->AddChild("Piece");
    piece->Add<Rectangle>()->SetSizeDelta({300, 300});
    piece->Add<Image>();
    auto* loose = piece->Add<Loose>();
    player.Frame();
    player.Drag("Piece", {400, 700}, 12);
    EXPECT_EQ(loose->Begun, 1);
    // Fewer than the twelve frames, as the first of them may pass before the movement counts as a
    // drag.
    EXPECT_GE(loose->Moves, 8);
    EXPECT_EQ(loose->Ended, 1);
    EXPECT_NEAR(player.Place(piece).x, 400, 1);
    EXPECT_NEAR(player.Place(piece).y, 700, 1);
    // The piece lies inside the button, and a drag that starts there must not click it.
    EXPECT_EQ(counter.Clicks, 1);

    // The refused tap must leave no finger down, otherwise the Release after it would find one to
    // lift and not throw.
    EXPECT_THROW(player.Tap({-5, 10}), std::runtime_error);
    EXPECT_THROW(player.Release(), std::logic_error);
}

}  // namespace
}  // namespace vellicor::tests
