/*
 * A pager with three pages is dragged by a simulated finger, and its resting place and events are
 * compared with what the drag should cause. Both events write into one string, PageChanged as
 * "changed " and Moved as "from>to", so a turned page reads "changed 1>2" and a return to the same
 * page "1>1". Rest lets slides finish, checks that the strip lies exactly on a page and hands over
 * the string, emptied for the next step.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/controls/Pager.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::ui {
namespace {

// Three pages of 327 points; a point is two pixels.
struct PagerTest : testing::Test {
    tests::Player player{{.Begin = [] { tests::BeginPresentation(); }}};
    Pager* pager = nullptr;
    std::string heard;

    PagerTest() {
        Node* screen = tests::AddWindows("ui/Popup")->GetNode();
        pager = App().GetAssets().Get<Template>("ui/pager")->Instantiate<Pager>(screen);
        pager->SetPages(3, 327);
        pager->PageChanged.AddCall(pager, [this](int, int) { heard += "changed "; });
        pager->Moved.AddCall(pager,
                             [this](int from, int to) { heard += std::to_string(from) + ">" + std::to_string(to); });
        player.Frames(2);
    }
    // The strip follows only what the finger travels after the drag has begun.
    void Drag(Vec2 begin, float further) {
        Vec2 from = player.Place(pager->GetNode());
        player.Press(from);
        // The first move only gets the drag going, and its direction decides whether it is taken
        // as a swipe.
        player.MoveTo(from + begin, 1);
        player.MoveTo(from + begin + Vec2{further, 0}, 2);
        player.Release();
    }
    std::string Rest() {
        player.Seconds(1);
        // Pages lie one width plus one gap apart, and the strip moves left to show later ones.
        // With a gap of 20, page 2 rests at -694.
        float start = (327 + pager->Gap) * static_cast<float>(pager->CurrentPageIndex());
        EXPECT_NEAR(pager->Strip()->AnchoredPosition().x, -start, 0.01f);
        return std::exchange(heard, {});
    }
};

TEST_F(PagerTest, TurnsOnePageForADragBeyondItsThreshold) {
    using enum Pager::Measure;
    struct Case {
        const char* why;
        float threshold;
        Pager::Measure measure;
        int page;
        Vec2 begin;
        float further;
        const char* heard;
    };
    // The same first move of 60 with nothing after it turns no page when the strip is measured,
    // but does when the finger is. A drag begun mostly upright answers "1>1" even though it then
    // goes 200 sideways, and a pull of 8 stays below the threshold of 10.
    const Case cases[] = {
        {"any distance", 0, Strip, 1, {-60, 0}, -2, "changed 1>2"},
        {"backwards", 0, Strip, 1, {60, 0}, 400, "changed 1>0"},
        {"not moved", 0, Strip, 1, {-60, 0}, 0, ""},
        {"too short", 10, Strip, 1, {-60, 0}, -8, "1>1"},
        {"beyond the end", 10, Strip, 2, {-60, 0}, -200, ""},
        {"the finger's whole way counts", 5, Finger, 1, {-60, 0}, 0, "changed 1>2"},
        {"begun upright", 5, Finger, 1, {-10, 60}, -200, "1>1"},
    };
    for (float mirror : {1.0f, -1.0f}) {
        // Mirrors the pager, and the drags with it, so every case must end the same. This fails if
        // distances are taken on the screen and not in the pager's own space.
        pager->GetNode()->SetScale({mirror, 1, 1});
        for (const Case& c : cases) {
            pager->Threshold = c.threshold;
            pager->Measures = c.measure;
            // Puts the page in place without a slide and without events, so what is heard
            // afterwards comes from the drag alone.
            pager->MoveContentToSlideIndex(c.page, false, true);
            Drag({c.begin.x * mirror, c.begin.y}, c.further * mirror);
            EXPECT_EQ(Rest(), c.heard) << c.why << " " << mirror;
        }
    }
}

TEST_F(PagerTest, NeverStaysBetweenTwoPages) {
    // A drag stops a slide to the last page, and ends where it began or pulls on beyond that page.
    for (float further : {0.0f, -20.0f}) {
        pager->MoveContentToSlideIndex(0, false, true);
        pager->MoveContentToSlideIndex(2, true, true);
        Drag({-60, 0}, further);
        EXPECT_EQ(Rest(), "2>2");
    }
    // The last page is showing, so there is nowhere to go and nothing is heard.
    pager->MoveToNextSlide();
    EXPECT_EQ(Rest(), "");

    // It is switched off, or loses its input, under the finger.
    for (bool isHidden : {true, false}) {
        Vec2 from = player.Place(pager->GetNode());
        player.Press(from);
        // The finger stays down here, with the strip pulled 250 off its page, when the pager loses
        // it.
        player.MoveTo(from + Vec2{250, 0});
        isHidden ? pager->GetNode()->SetActive(false) : pager->SetSwipeEnabled(false);
        player.Release();
        // Needed only after the first round. The strip must lie on a page again, without an event,
        // although no drag was ever completed.
        pager->GetNode()->SetActive(true);
        EXPECT_EQ(Rest(), "");
    }
}

TEST_F(PagerTest, ACardViewerFinishesItsSlidesAndAlwaysAnswersASwipe) {
    // The gap is set before SetPages, which lays the pages out again.
    pager->Gap = 20;
    pager->DragAbortsSlide = false;
    pager->SnapsBackAtEnds = true;
    pager->SetPages(3, 327);
    pager->MoveContentToSlideIndex(2, true, true);
    // The slide to page 2 goes on under this drag, so the drag isn't answered at all.
    Drag({60, 0}, 200);
    EXPECT_EQ(Rest(), "");
    // Pulling beyond the last page is answered with "2>2" here, where the pager without
    // SnapsBackAtEnds keeps silent.
    Drag({-60, 0}, -200);
    EXPECT_EQ(Rest(), "2>2");
}

}  // namespace
}  // namespace vellicor::ui
