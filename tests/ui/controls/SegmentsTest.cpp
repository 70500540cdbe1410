/*
 * Both versions of the segmented strip are filled, tapped and told what to select, and the result
 * is read from what is visible. Seen turns the strip into a short text, and ExpectMarkerUnder
 * compares the marker's place with that of a title once its slide has had time to end. Taps are
 * only noted in a list: a strip reports them and leaves the selection to its owner, so tests call
 * SelectControl themselves.
 */
#include "tests/ui/controls/KitFixture.h"
#include "ui/controls/segments/SegmentedControls.h"
#include "ui/controls/segments/SegmentedControlsV2.h"

namespace vellicor::ui {
namespace {

struct SegmentsTest : KitFixture {
    std::vector<int> taps;
    std::function<void(int)> noteTap = [this](int index) { taps.push_back(index); };

    // The strip as it is seen: the selected title in brackets, and a bar for each visible separator.
    std::string Seen() {
        // Keyed by the centre's x, so the parts come out from left to right whatever their order
        // in the tree.
        std::map<float, std::string> parts;
        for (Graphic* graphic : screen->GetAllInChildren<Graphic>()) {
            const std::string& name = graphic->GetNode()->Name();
            float x = graphic->GetRectangle()->WorldBounds().Center().x;
            // Each segment has a title for either state, and the one that is switched off or
            // transparent must not be counted.
            if (!graphic->Enabled() || graphic->Alpha() == 0) continue;
            if (name == "Separator") parts[x] += "|";
            if (name == "Deselected") parts[x] += static_cast<Text*>(graphic)->GetText();
            if (name == "Selected") parts[x] += "[" + static_cast<Text*>(graphic)->GetText() + "]";
        }
        std::string seen;
        for (const auto& [x, text] : parts) seen += text;
        return seen;
    }
    void ExpectMarkerUnder(const char* title) {
        EXPECT_NEAR(player.Place(player.Find("Marker")).x, player.Place(player.Find(title)).x, 1.5f) << title;
    }
};

TEST_F(SegmentsTest, ReportsTapsAndSelectsWhenItIsTold) {
    auto* strip = Make<SegmentedControlsV2>("ui/segments");
    strip->Init({{{"a"}, {"b"}, {"c"}, {"d"}}, noteTap, 1});
    // The separators on both sides of the selected segment are hidden, so only the one between c
    // and d is left.
    EXPECT_EQ(Seen(), "a[b]c|d");

    player.Tap("c");
    // The tap on d comes after this and goes unreported, which leaves only index 2 in the list.
    strip->Unsubscribe();
    player.Tap("d");
    player.Seconds(0.4);
    EXPECT_EQ(taps, std::vector{2});
    EXPECT_EQ(Seen(), "a[b]c|d");
    EXPECT_EQ(player.Find("d")->Scale(), Vec3(1, 1, 1)) << "a quick tap left the title shrunk";

    strip->SelectControl(0, true);
    player.Seconds(0.1);
    // Arrives while the marker is still on its way to a, and has to win. Index 4 has no segment
    // and is ignored.
    strip->SelectControl(3, true);
    strip->SelectControl(4, false);
    player.Seconds(0.4);
    EXPECT_EQ(Seen(), "a|b|c[d]");
    ExpectMarkerUnder("d");

    // The marker has to follow a new width without another selection.
    strip->GetRectangle()->SetWidth(600);
    player.Frames(1);
    ExpectMarkerUnder("d");
}

TEST_F(SegmentsTest, ComeBackWithoutThePress) {
    auto* strip = Make<SegmentedControlsV2>("ui/segments");
    strip->Init({{{"a"}, {"b"}}});
    player.Press(player.Place(player.Find("b")));
    player.Seconds(0.2);
    EXPECT_LT(player.Find("b")->Scale().x, 1);
    // The strip goes away under the finger, so it misses the release that would bring the title
    // back to full size.
    strip->GetNode()->SetActive(false);
    player.Release();
    player.Seconds(0.4);
    strip->GetNode()->SetActive(true);
    player.Frames(2);
    EXPECT_EQ(player.Find("b")->Scale(), Vec3(1, 1, 1));
}

TEST_F(SegmentsTest, CanBeFilledAgainAndThenSelectsWhatWasSelectedBefore) {
    auto* strip = Make<SegmentedControlsV2>("ui/segments");
    strip->Init({{{"a"}, {"b", "7"}, {"c"}}});
    EXPECT_TRUE(player.TryFind("7"));
    strip->SelectControl(2, true);
    // Index 2 was selected, but the new strip ends at 1, so its first segment is selected. The old
    // badge must be gone too.
    strip->Init({{{"x"}, {"y"}}});
    player.Seconds(0.4);
    EXPECT_EQ(Seen(), "[x]y");
    EXPECT_FALSE(player.TryFind("7"));
    ExpectMarkerUnder("x");

    strip->Init({{{"a"}, {"b"}, {"c"}}, noteTap});
    strip->SelectControl(2, false);
    EXPECT_EQ(Seen(), "a|b[c]");
    // The segments of the earlier fillings have been removed and not just hidden.
    EXPECT_EQ(player.Find("Items")->ChildCount(), 3);
    player.Tap("a");
    // One tap is noted once, so filling the strip again hasn't left a second subscription behind.
    EXPECT_EQ(taps, std::vector{0});

    strip->SetControlBadge(0, "new");
    // There is no segment 9, so "lost" must not appear among the texts.
    strip->SetControlBadge(9, "lost");
    EXPECT_EQ(player.Texts(), (std::vector<std::string>{"a", "new", "b", "c"}));
}

TEST_F(SegmentsTest, TheFirstVersionCountsAndHidesSegments) {
    auto* strip = Make<SegmentedControls>("ui/segments/counted");
    strip->Init({{{"old", 1}}});
    strip->Init({{{"a", 0}, {"b", 4}, {"c", 0}}, noteTap});
    // Nothing is selected until it is asked for, so both separators show. Counts of 0 aren't
    // drawn.
    EXPECT_EQ(Seen(), "a|b|c");
    strip->SelectControl(0, false);
    player.Tap("c");
    // Feeds the reported index back, as an owner would. The at throws if the tap wasn't reported.
    strip->SelectControl(taps.at(0), true);
    player.Seconds(0.4);
    EXPECT_EQ(Seen(), "a|b[c]");
    ExpectMarkerUnder("c");

    // A count of 0 removes the number beside b. Segment a disappears with its title, and the
    // separator next to the selected c stays hidden.
    strip->SetControlsItemCount(1, 0);
    strip->SetControlsItemCount(2, 9);
    strip->SetControlsItemState(0, false);
    player.Frames(1);
    EXPECT_EQ(player.Texts(), (std::vector<std::string>{"b", "c", "9"}));
    EXPECT_EQ(Seen(), "b[c]");
}

}  // namespace
}  // namespace vellicor::ui
