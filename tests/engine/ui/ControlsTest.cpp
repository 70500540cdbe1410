/*
 * Drives buttons, toggles, sliders and drop-down lists with a simulated finger and checks their
 * states, values and notifications. Touches go through the window's events and a frame, so a
 * control is found by its place on the screen, as on a device. Listeners write what they are told
 * into locals, which lets a test check how often they were called as well as the final value. The
 * last test restarts the application for several devices to check the size of the canvas.
 */
#include "engine/Log.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/InterfaceFixture.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::engine {
namespace {

// Records each change of state by name, with an exclamation mark if it was instant, and doesn't
// hand it on to Button. Told empties the record, so each expectation sees just what happened since
// the one before.
struct Telling : Button {
    std::vector<std::string> States;
    static void Describe(auto& fields) { fields.template Class<Telling, Button>(); }
    void OnTransition(SelectionState state, bool instant) override {
        States.push_back(EnumName(state) + (instant ? "!" : ""));
    }
    std::vector<std::string> Told() { return std::exchange(States, {}); }
};

struct ControlsTest : InterfaceTest {
    int clicks = 0;
    // Makes a target in the middle of the screen unless told otherwise. It has to be a target, not
    // a plain box, because only a TouchArea gives the control something to be touched by.
    template <class T>
    T* AddControl(Vec2 place = {}, Vec2 size = {100, 50}) {
        return AddTarget(Screen(), place, size)->Add<T>();
    }
};

using States = std::vector<std::string>;

TEST_F(ControlsTest, TellsAButtonsStatesOnTheWayToItsClick) {
    auto* button = AddControl<Telling>();
    button->Clicked.AddCall(button, [&] { ++clicks; });
    // The first state is set instantly when the component is added; the later ones are not.
    EXPECT_EQ(button->Told(), States{"Normal!"});
    Tap(button->GetNode());
    EXPECT_EQ(button->Told(), (States{"Highlighted", "Pressed", "Selected"}));
    EXPECT_EQ(clicks, 1);
    button->SetInteractable(false);
    Tap(button->GetNode());
    EXPECT_EQ(clicks, 1);
    button->SetInteractable(true);
    // The tap in between left no trace. The button comes back as Normal, not as Selected, which it
    // was before.
    EXPECT_EQ(button->Told(), (States{"Disabled", "Normal"}));
}

TEST_F(ControlsTest, ObeysTheGroupsAbove) {
    // The window is a plain box, and the button sits in its middle. A touch at the window's middle
    // therefore reaches the button.
    Node* window = AddBox(Screen(), {}, {200, 200});
    auto* group = window->Add<CanvasGroup>();
    auto* button = AddTarget(window, {}, {50, 50})->Add<Telling>();
    button->Clicked.AddCall(button, [&] { ++clicks; });
    Press(PixelOf(window));
    // The group is switched off between press and release, so the click that had begun must not
    // arrive.
    group->SetInteractable(false);
    Release(PixelOf(window));
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(button->State(), SelectionState::Disabled);
    group->SetInteractable(true);
    EXPECT_EQ(button->State(), SelectionState::Normal);
    Tap(window);
    EXPECT_EQ(clicks, 1);
}

TEST_F(ControlsTest, TintsItsGraphic) {
    auto* button = AddControl<Button>();
    const Graphic* graphic = button->Target();
    Press(PixelOf(button->GetNode()));
    // Ten frames are 0.2 seconds, enough for the fade to the pressed colour to finish.
    Frames(10);
    EXPECT_EQ(graphic->FadedColor(), button->Colors().Pressed);
    button->GetNode()->SetActive(false);
    // No frame passes in between: hiding the button takes its tint back at once, so it doesn't
    // come back still looking pressed.
    EXPECT_EQ(graphic->FadedColor(), White);
}

TEST_F(ControlsTest, SwitchesAToggle) {
    auto* toggle = AddControl<Toggle>();
    auto* mark = AddTarget(toggle->GetNode(), {}, {10, 10})->Get<Graphic>();
    toggle->SetMark(mark);
    std::vector<bool> told;
    toggle->Changed.AddCall(toggle, [&](bool on) { told.push_back(on); });
    // A mark given to a toggle that is off is hidden right away, without a fade.
    EXPECT_EQ(mark->FadedColor().a, 0);
    Tap(toggle->GetNode());
    // The quiet change tells nobody, and the SetOn(false) after it changes nothing and so is
    // silent too. That leaves the tap and the last call as the two notifications.
    toggle->SetOnQuietly(false);
    toggle->SetOn(false);
    toggle->SetOn(true);
    EXPECT_EQ(told, (std::vector<bool>{true, true}));
    Frames(10);
    EXPECT_EQ(mark->FadedColor().a, 1);
}

TEST_F(ControlsTest, DragsASliderInEveryDirectionAlsoMirrored) {
    struct Case {
        SliderDirection Direction;
        float Mirror;
        Vec2 Finger;  // from the middle of the track, which is 100 by 100
        float Value;
    };
    // The finger is 20 from the middle of a track of 100, at 70 percent, which is 7 of 10 from
    // left to right and 3 from right to left. Mirroring the track swaps the two. A finger 90 from
    // the middle is past the end, and the value stops at 10.
    const Case cases[] = {
        {SliderDirection::LeftToRight, 1, {20, 0}, 7},  {SliderDirection::RightToLeft, 1, {20, 0}, 3},
        {SliderDirection::BottomToTop, 1, {0, 30}, 8},  {SliderDirection::TopToBottom, 1, {0, 30}, 2},
        {SliderDirection::LeftToRight, -1, {20, 0}, 3}, {SliderDirection::LeftToRight, 1, {90, 0}, 10},
    };
    auto* slider = AddControl<Slider>({}, {100, 100});
    slider->SetRange(0, 10);
    slider->SetWholeNumbers(true);
    auto* handle = AddBox(slider->GetNode(), {}, {10, 10})->GetRectangle();
    slider->SetHandle(handle);
    std::vector<float> told;
    slider->Changed.AddCall(slider, [&](float value) { told.push_back(value); });
    for (const Case& c : cases) {
        slider->SetDirection(c.Direction);
        slider->GetNode()->SetScale({c.Mirror, 1, 0});
        // The quiet reset puts the handle back in the middle without a notification, so the count
        // at the end holds just the drags.
        slider->SetValueQuietly(5);
        Vec2 middle = PixelOf(slider->GetNode());
        // The cases are in canvas units, while touches are in pixels.
        Vec2 finger = middle + c.Finger * canvas->ScaleFactor();
        Press(middle + Vec2{4, 4});  // holds the handle beside its middle
        EXPECT_EQ(slider->Value(), 5);
        // The handle was held 4 pixels beside its middle and keeps that distance, so the finger
        // has to be 4 pixels past the place where the middle should go.
        Move(finger + Vec2{4, 4});
        Release(finger);
        EXPECT_EQ(slider->Value(), c.Value);
    }
    EXPECT_EQ(told.size(), std::size(cases));
}

TEST_F(ControlsTest, ChoosesFromADropDownListAboveEverything) {
    auto* choice = AddControl<Dropdown>({}, {100, 20});
    Node* list = AddBox(choice->GetNode(), {0, -50}, {100, 80});
    list->Add<VerticalLayout>()->SetControl(false, false);
    list->SetActive(false);
    choice->SetParts(nullptr, list, AddTarget(list, {}, {100, 20})->Add<Button>());
    choice->SetOptions({"none", "some", "all"});
    std::vector<int> told;
    choice->Changed.AddCall(choice, [&](int value) { told.push_back(value); });
    Node* cover = AddTarget(Screen(), {}, {300, 300});
    // The list reaches from 10 to 90 below the middle and the items are 20 high, so the second one
    // covers 30 to 50 below and contains this point.
    Node* corner = AddTarget(cover, {0, -35}, {1, 1});  // where the second item will be
    // The cover was added last and lies over the control. At scale 0 it lets the first tap
    // through; at full size it shows that the open list is above it.
    cover->SetScale(0);
    Tap(choice->GetNode());
    EXPECT_TRUE(choice->IsOpen());
    cover->SetScale(1);
    Frame();
    Tap(corner);
    EXPECT_EQ(told, std::vector<int>{1});
    EXPECT_FALSE(choice->IsOpen());
    cover->SetActive(false);
    Tap(choice->GetNode());
    // A press beside the list closes it and leaves the choice as it was.
    Press({1, 1});
    Release({1, 1});
    EXPECT_FALSE(choice->IsOpen());
    EXPECT_EQ(choice->Value(), 1);
}

// Holds listeners to be added and removed as methods. It sits on the button's own node, so Destroy
// removes the listener together with the button that is calling it.
struct TheEnd : Component {
    static void Describe(auto& fields) { fields.template Class<TheEnd, Component>(); }
    void Destroy() { GetNode()->Destroy(); }
    void Fail() { throw std::runtime_error("a listener fails"); }
};

TEST_F(ControlsTest, SurvivesClicksThatDestroyTheButtonOrFail) {
    ExpectLogged("a listener fails");
    app->GetLog().SetQuiet(true);
    // A Ref can still be asked after the button is gone, which a bare pointer can't.
    Ref<Button> button = AddControl<Button>();
    Node* node = button->GetNode();
    auto* end = node->Add<TheEnd>();
    button->Clicked.Add(end, &TheEnd::Fail);
    Tap(node);
    EXPECT_TRUE(button);
    // Must go before the second tap, which would otherwise fail and log again.
    button->Clicked.Remove(end, &TheEnd::Fail);
    button->Clicked.Add(end, &TheEnd::Destroy);
    Tap(node);
    EXPECT_FALSE(button);
}

TEST_F(ControlsTest, SelectsWhatWasPressedLast) {
    auto* first = AddControl<Telling>({0, 100});
    auto* second = AddControl<Telling>();
    Tap(first->GetNode());
    EXPECT_EQ(app->GetInput().Selected(), first->GetNode());
    Tap(second->GetNode());
    EXPECT_EQ(first->State(), SelectionState::Normal);
    EXPECT_EQ(second->State(), SelectionState::Selected);
    // Nothing lies in this corner. The press alone clears the selection, with no release needed.
    Press({1, 1});
    EXPECT_EQ(app->GetInput().Selected(), nullptr);
    EXPECT_EQ(second->State(), SelectionState::Normal);
}

TEST_F(ControlsTest, ScalesTheCanvasToTheReferenceOfTheDevice) {
    struct Case {
        const char* Device;
        Vec2 Reference, Size;
    };
    // The height is always that of the reference, while the width follows the window's shape. This
    // is why the phones come out slightly wider than 375.
    const Case cases[] = {
        {"phone", {375, 812}, {375.213f, 812}},
        {"phone-16-9", {375, 667}, {375.188f, 667}},
        {"tablet", {768, 1024}, {768, 1024}},
        {"tablet-landscape", {1024, 768}, {1024, 768}},
    };
    for (const Case& c : cases) {
        Start(DeviceProfile::Named(c.Device));
        EXPECT_EQ(canvas->Get<CanvasScaler>()->ReferenceResolution(), c.Reference) << c.Device;
        Vec2 size = canvas->GetRectangle()->Size();
        EXPECT_NEAR(size.x, c.Size.x, 0.01f) << c.Device;
        EXPECT_NEAR(size.y, c.Size.y, 0.01f) << c.Device;
        EXPECT_NEAR(canvas->GetRectangle()->WorldBounds().height, 10, 0.001f) << c.Device;
    }
    app->GetWindow().Resize(1000, 500);
    Frame();
    // The landscape tablet is still running, with its reference height of 768. A window twice as
    // wide as high makes that 1536 wide.
    EXPECT_NEAR(canvas->GetRectangle()->Size().x, 1536, 0.01f);
    // A window without any area has no proportions to follow, so the canvas keeps its last size.
    app->GetWindow().Resize(0, 0);
    Frame();
    EXPECT_NEAR(canvas->GetRectangle()->Size().x, 1536, 0.01f);
}

}  // namespace
}  // namespace vellicor::engine
