/*
 * Plays window transitions between two boxes of different size and checks places, dimming and the
 * number of times the end is reported. Play hands the old and the new window to a transition;
 * frames of chosen length then take it to its middle and past its end. Forward transitions move
 * the new window in, Back ones move the old window out. Because the same boxes serve again within
 * a test, the windows must be left at rest after each transition.
 */
#include "tests/ui/windows/WindowsFixture.h"
#include "ui/windows/transitions/JexoTransition.h"
#include "ui/windows/transitions/ModalWindowTransition.h"

namespace vellicor::ui {

struct TransitionsTest : WindowsTest {
    Node *oldWindow = nullptr, *newWindow = nullptr;
    int ends = 0;

    void SetUp() override {
        // Takes the place of the base SetUp, so it has to begin the app itself before it can add
        // boxes to the screen.
        Begin("phone");
        oldWindow = AddBox(Screen(), {}, {300, 600});
        newWindow = AddBox(Screen(), {}, {200, 500});
    }
    Vec2 PlaceOf(Node* node) { return node->GetRectangle()->AnchoredPosition(); }
    void Play(IWindowTransition& transition) {
        // Starts the count again, so that an expected 1 means this transition ended exactly once.
        ends = 0;
        transition.Transition(oldWindow, newWindow, [this] { ++ends; });
    }
};

TEST_F(TransitionsTest, CurveIsTheUsualOne) {
    EXPECT_NEAR(TransitionCurve()(0.25f), 0.4085f, 0.0001f);
    // At half the time about 80 percent of the way is done; the tests below build on this number.
    EXPECT_NEAR(TransitionCurve()(0.5f), 0.8024f, 0.0001f);
}

TEST_F(TransitionsTest, SlideInAndOut) {
    struct Case {
        JexoTransitionDirection Direction;
        Vec2 Start;  // of the new window, measured by the old one
    } cases[] = {
        {JexoTransitionDirection::FromLeftToRight, {-300, 0}},
        {JexoTransitionDirection::FromRightToLeft, {300, 0}},
        {JexoTransitionDirection::UpToDown, {0, 600}},
        {JexoTransitionDirection::DownToUp, {0, -600}},
    };
    for (const Case& c : cases) {
        JexoTransition forward(JexoTransitionType::Forward, c.Direction);
        Play(forward);
        // The distance is the old window's size, 300 by 600, not the new one's 200 by 500.
        EXPECT_EQ(PlaceOf(newWindow), c.Start);
        Frame();
        Frame(0.15);
        // One coordinate is zero in every case, so the sum is the distance that is left. From
        // -300, half the time leaves -300 * 0.1976, about -59.3.
        EXPECT_NEAR(PlaceOf(newWindow).x + PlaceOf(newWindow).y, (c.Start.x + c.Start.y) * (1 - 0.8024f), 0.1f);
        EXPECT_EQ(ends, 0);
        Frame(0.2);
        EXPECT_EQ(PlaceOf(newWindow), Vec2());
        EXPECT_EQ(ends, 1);

        JexoTransition back(JexoTransitionType::Back, c.Direction);
        Play(back);
        EXPECT_EQ(oldWindow->SiblingIndex(), 1);  // over the new one
        Frame();
        Frame(0.15);
        // Going back, the old window leaves by the side opposite to Start: with -300 it stands at
        // about +240.7 halfway.
        EXPECT_NEAR(PlaceOf(oldWindow).x + PlaceOf(oldWindow).y, -(c.Start.x + c.Start.y) * 0.8024f, 0.3f);
        Frame(0.2);
        EXPECT_EQ(PlaceOf(oldWindow), Vec2());  // ready for the next time
        EXPECT_EQ(ends, 1);
    }
    // A type outside the enum is refused when the transition is played.
    EXPECT_THROW(Play(*std::make_shared<JexoTransition>(JexoTransitionType(2), JexoTransitionDirection::UpToDown)),
                 std::out_of_range);
    WindowSwipeTransitionForward swipe(ESwipeAnimationType::Down, 1);
    Play(swipe);
    EXPECT_EQ(PlaceOf(newWindow), Vec2(0, -600));  // from below
}

// A window that is gone can't end its movement; whoever waits goes on all the same.
TEST_F(TransitionsTest, EndWithTheirWindow) {
    JexoTransition back(JexoTransitionType::Back, JexoTransitionDirection::UpToDown);
    Play(back);
    Frame();
    // Back moves the old window, so destroying it takes the running movement away before its end.
    oldWindow->Destroy();
    Frames(2);
    EXPECT_EQ(ends, 1);
}

TEST_F(TransitionsTest, DimWhatIsBeneath) {
    for (auto type : {JexoTransitionType::Forward, JexoTransitionType::Back}) {
        // The window that gets dimmed is the one below: the old one when something comes over it,
        // the new one when it is uncovered.
        Node* beneath = type == JexoTransitionType::Forward ? oldWindow : newWindow;
        auto* window = beneath->Add<TransitionWindowBehaviour>();
        Node* cover = AddBox(beneath, {}, {10, 10});
        auto* image = cover->Add<Image>();
        image->SetColor({0, 0, 0, 0.5f});
        // Starts switched off, so the transition itself has to turn the cover on and, at the end,
        // off again.
        cover->SetActive(false);
        tests::SetField(window, "contentBlackout", image);
        JexoTransitionWithFading transition(type, JexoTransitionDirection::FromLeftToRight);
        Play(transition);
        EXPECT_TRUE(cover->Active());
        Frame();
        Frame(0.15);
        // The image's own alpha of 0.5 is the full dimming. Halfway in, it is 0.5 * 0.8024, about
        // 0.4; halfway out, 0.5 * 0.1976, about 0.1.
        EXPECT_NEAR(image->Alpha(), type == JexoTransitionType::Forward ? 0.4f : 0.1f, 0.01f);
        Frame(0.2);
        EXPECT_FALSE(cover->Active());
        // The alpha is put back even though the cover is hidden, or the next transition would take
        // a wrong value for the full dimming.
        EXPECT_FLOAT_EQ(image->Alpha(), 0.5f);
        // Otherwise the old window would still carry its behaviour in the second round.
        window->Destroy();
    }
}

// Plain pointers to parts that belong to the window's nodes; they are good for as long as those
// nodes live.
struct Modal {
    ModalWindowBehaviour* Window;
    Rectangle* Content;
    Image* Background;
    CanvasGroup* Blackout;
};

TEST_F(TransitionsTest, ModalsStack) {
    auto addModal = [&](Node* window) {
        Modal modal{window->Add<ModalWindowBehaviour>(), AddBox(window, {}, {300, 400})->GetRectangle(),
                    AddBox(window, {}, {9, 9})->Add<Image>(), AddBox(window, {}, {9, 9})->Add<CanvasGroup>()};
        tests::SetField(modal.Window, "content", modal.Content);
        tests::SetField(modal.Window, "background", modal.Background);
        tests::SetField(modal.Window, "fullBlackout", modal.Blackout);
        // Starts clear, so that an alpha of 1 later on must come from the transition.
        modal.Blackout->SetAlpha(0);
        return modal;
    };
    Modal upper = addModal(newWindow);
    ModalWindowTransition open(JexoTransitionType::Forward, ModalOpenType::New);
    Play(open);
    EXPECT_EQ(upper.Content->AnchoredPosition(), Vec2(0, -600));
    EXPECT_TRUE(upper.Background->GetNode()->Active());  // nothing is covered: it dims the window below
    Frame();
    Frame(0.31);
    EXPECT_EQ(upper.Content->AnchoredPosition(), Vec2());
    EXPECT_FALSE(upper.Background->GetNode()->Active());

    // Now the window below is a modal too, so the same transition has to push it back as well as
    // bring the upper one in.
    Modal lower = addModal(oldWindow);
    Play(open);
    Frame();
    Frame(0.31);
    Frame();
    // The lower modal is looked at after a further stretch of time, beyond the 0.31 seconds that
    // the first opening took.
    Frame(0.16);
    EXPECT_FLOAT_EQ(lower.Content->GetNode()->Scale().x, 0.95f);
    // The lift of 12 is divided by the scale of 0.95 and 10 is added, about 22.63 in all.
    EXPECT_NEAR(lower.Content->AnchoredPosition().y, 12 / 0.95f + 10, 0.001f);
    EXPECT_FLOAT_EQ(lower.Blackout->Alpha(), 1);

    // For a Back transition the old window is the one that leaves, so the upper modal has to take
    // that role.
    std::swap(oldWindow, newWindow);
    ModalWindowTransition close(JexoTransitionType::Back, ModalOpenType::New);
    Play(close);
    Frame();
    Frame(0.31);
    EXPECT_EQ(ends, 1);
    // Closing has to undo scale, place and blackout of the modal below, so that it can be used as
    // before.
    EXPECT_EQ(lower.Content->GetNode()->Scale().x, 1);
    EXPECT_EQ(lower.Content->AnchoredPosition(), Vec2());
    EXPECT_FLOAT_EQ(lower.Blackout->Alpha(), 0);
}

}  // namespace vellicor::ui
