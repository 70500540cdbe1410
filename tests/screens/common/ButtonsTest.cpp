/*
 * Drives the shared buttons and switches with simulated touches in a running presentation and
 * checks what listeners hear and how the controls look. A test makes or assembles a control, asks
 * the player for its place and then taps, presses or lets time pass. The waits matter, because
 * switches move and colours fade over several frames.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/platform/Window.h"
#include "presentation/themes/ThemeManager.h"
#include "screens/common/JexoToggle.h"
#include "tests/support/Fields.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "tests/support/Screen.h"
#include "ui/controls/FadingButton.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::screens {
namespace {

struct CommonButtonsTest : testing::Test {
    tests::Player player{{.Begin = [] { tests::BeginPresentation(); }}};
    Node* screen = nullptr;

    void SetUp() override { screen = tests::AddScreen(); }
    // Two frames run before the node is handed out, since the tests go on to ask for its place on
    // the screen.
    Node* Make(const char* name) {
        Node* node = App().GetAssets().Get<Template>(name)->Instantiate(screen);
        player.Frames(2);
        return node;
    }
};

// Writes each call into one string, so a single comparison covers which listeners were called,
// with what value and in what order.
struct Listener : Object {
    std::string Heard;
    void OnClick() { Heard += "click "; }
    void OnTab(int number) { Heard += std::to_string(number) + " "; }
};

TEST_F(CommonButtonsTest, ListenersComeAndGoWithTheirValues) {
    Node* node = Make("ui/button");
    auto* button = node->Get<ui::JexoButton>();
    auto listener = std::make_shared<Listener>();
    Vec2 place = player.Place(node);
    auto heard = [&] {
        player.Tap(place);
        return std::exchange(listener->Heard, {});
    };
    button->Subscribe(listener.get(), &Listener::OnTab, 1);
    button->Subscribe(listener.get(), &Listener::OnTab, 2);
    button->Subscribe(listener.get(), &Listener::OnClick);
    EXPECT_EQ(heard(), "1 2 click ");
    // A subscription is identified by object, method and value together, so removing the one with
    // 1 leaves the same method subscribed with 2.
    button->Unsubscribe(listener.get(), &Listener::OnTab, 1);
    button->Unsubscribe(listener.get(), &Listener::OnTab, 3);  // never added
    EXPECT_EQ(heard(), "2 click ");
    button->SetInteractable(false);
    EXPECT_EQ(heard(), "");
    // The button is enabled again before the listeners are removed, so that the silence below
    // comes from the removal and not from the disabled state.
    button->SetInteractable(true);
    button->UnsubscribeAll();
    EXPECT_EQ(heard(), "");
}

TEST_F(CommonButtonsTest, SwitchesAnswerTheTouchAndNoneWhileTheyMove) {
    Node* node = Make("ui/toggle");
    auto* toggle = node->Get<JexoToggle>();
    auto* back = node->Find("Back")->Get<Image>();
    Rectangle* handle = node->Find("Handle")->GetRectangle();
    std::string told;
    toggle->Subscribe([&](bool state) { told += state ? "on " : "off "; });
    Vec2 place = player.Place(node);

    player.Press(place);  // without a release
    EXPECT_EQ(told, "on ");
    player.Release();
    // The switch is still moving from the press, so this tap must be ignored. Otherwise it would
    // go back to off.
    player.Tap(place);
    EXPECT_EQ(told, "on ");
    player.Seconds(0.3);
    EXPECT_EQ(handle->AnchoredPosition(), (Vec2{10, 0}));
    Color leaf;
    ASSERT_TRUE(presentation::ThemeManager::GetColorStatic(std::string("leaf"), leaf));
    EXPECT_EQ(back->GetColor(), leaf);
    player.Tap(place);
    EXPECT_EQ(told, "on off ");

    // By code nobody is told, and what moves is brought to its end first.
    toggle->SetState(true);
    // Comes while the move to on has barely begun. The handle must still end exactly at the off
    // position, -10.
    toggle->SetState(false);
    player.Seconds(0.3);
    EXPECT_EQ(handle->AnchoredPosition(), (Vec2{-10, 0}));
    toggle->SetState(true);
    for (bool state : {false, true, true, false}) {
        // A start value is shown at once: two frames are far too few for the move, for which the
        // test otherwise waits 0.3 seconds. The repeated true covers setting a value that is
        // already there.
        toggle->SetStartValue(state);
        player.Frames(2);
        EXPECT_EQ(handle->AnchoredPosition().x > 0, state);
    }
    toggle->IsInteractable = false;
    player.Tap(place);
    // The same text as before the changes by code, so neither those nor the tap on the disabled
    // switch told the listener anything.
    EXPECT_EQ(told, "on off ");
}

TEST_F(CommonButtonsTest, ASlowDoubleClickTurnsASwitchOnlyOnce) {
    constexpr int Mouse = WindowEvent::MouseFinger;
    Node* node = Make("ui/toggle");
    const Vec2 place = player.Place(node);
    for (int click = 0; click < 2; ++click) {
        player.Press(place, Mouse);
        player.Release(Mouse);
        player.Seconds(0.25);  // it has moved by then
    }
    // The wait outlasts the movement, so the lock while moving cannot be what stops the second
    // click. Had both counted, the switch would be off again.
    EXPECT_TRUE(node->Get<JexoToggle>()->State());
}

TEST_F(CommonButtonsTest, PaleButtonsWakeUpWithTheirColours) {
    Node* node = screen->AddChild("Pale");
    node->Add<Rectangle>();
    auto* image = node->Add<Image>();
    // The node sleeps while the button is added and its fields are filled, so the button finds its
    // settings when it wakes.
    node->SetActive(false);
    auto* button = node->Add<ui::FadingButton>();
    // The image goes from alpha 1 to 0.5 while pressed, and from white to dark grey when the
    // button is not interactive.
    tests::FieldOf<std::vector<ui::FadingButton::FadeSetting>>(button, "fadeSettings") = {{image, 1, 0.5f}};
    tests::FieldOf<std::vector<ui::FadingButton::InteractivitySetting>>(
        button, "interactivitySettings") = {{image, {1, 1, 1, 1}, {0.2f, 0.2f, 0.2f, 1}}};
    node->SetActive(true);
    player.Frames(2);
    int clicks = 0;
    button->Subscribe([&] { ++clicks; });
    Vec2 place = player.Place(node);

    player.Press(place);
    player.Seconds(0.2);
    EXPECT_EQ(image->Alpha(), 0.5f);
    // The system takes the finger away without a release.
    player.SetFocus(false);
    // One frame without focus must bring the alpha back, although no release has come.
    player.Frame();
    EXPECT_EQ(image->Alpha(), 1);
    player.SetFocus(true);
    player.Release();
    // Or the button goes under the finger.
    player.Press(place);
    player.Seconds(0.2);
    node->SetActive(false);
    player.Release();
    node->SetActive(true);
    player.Frame();
    EXPECT_EQ(image->Alpha(), 1);

    player.Tap(place);
    // The first click that counts: neither of the two interrupted presses above may have added
    // one.
    EXPECT_EQ(clicks, 1);
    button->SetIsInteractive(false);
    player.Seconds(0.2);
    EXPECT_EQ(image->GetColor(), (Color{0.2f, 0.2f, 0.2f, 1}));
    player.Tap(place);
    EXPECT_EQ(clicks, 1);
    // A tap on the disabled button does not fade it either.
    EXPECT_EQ(image->Alpha(), 1);
    button->SetIsInteractive(true);
    button->UnsubscribeAll();
    player.Tap(place);
    EXPECT_EQ(clicks, 1);
}

}  // namespace
}  // namespace vellicor::screens
