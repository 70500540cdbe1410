/*
 * Drives the kit's buttons with a simulated finger and clock and compares their colours, sizes and
 * scales with the theme or the template. The fixture starts the presentation, adds a screen and
 * instantiates button templates on it. A button's state changes at once with the finger, while its
 * colours and scale follow over a fraction of a second, so tests check State directly but wait
 * before they look at the rest. The last tests need no finger: they cover tints, colour names and
 * the lookup of shared settings.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "presentation/themes/ThemeManager.h"
#include "tests/support/Fields.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "tests/support/Screen.h"
#include "ui/controls/JexoAnimatedButton.h"
#include "ui/controls/MultiGraphicsButton.h"
#include "ui/controls/ThemedButton.h"
#include "ui/controls/UiElementsController.h"

namespace vellicor::ui {
namespace {

// Fails the test with the key's name when the theme doesn't know it, but still returns a colour so
// that the caller's comparison can run.
Color Themed(const char* key) {
    Color color;
    EXPECT_TRUE(presentation::ThemeManager::GetColorStatic(std::string(key), color)) << key;
    return color;
}

struct ButtonsTest : testing::Test {
    // Begins the presentation before SetUp adds the screen; the buttons take their colours from
    // its theme.
    tests::Player player{{.Begin = [] { tests::BeginPresentation(); }}};
    Node* screen = nullptr;

    void SetUp() override { screen = tests::AddScreen(); }
    JexoAnimatedButton* Make(const char* name) {
        auto* button = App().GetAssets().Get<Template>(name)->Instantiate<JexoAnimatedButton>(screen);
        // Gives the new button two frames to settle, so that callers can read its layout and
        // colours straight away.
        player.Frames(2);
        return button;
    }
};

TEST_F(ButtonsTest, AnswerTheFingerByTheirColours) {
    JexoAnimatedButton* button = Make("ui/wide-button");
    int clicks = 0;
    button->Clicked.AddCall(button, [&] { ++clicks; });
    Vec2 middle = player.Place(button->GetNode()), outside = middle + Vec2{0, 600};
    EXPECT_EQ(button->Background->GetColor(), Themed("button_background"));
    EXPECT_EQ(button->Text->GetColor(), Themed("button_text"));
    EXPECT_EQ(button->GetRectangle()->Size().y, 52);

    player.Press(middle);
    EXPECT_EQ(button->State, JexoButtonState::Pressed);
    player.Seconds(0.2);
    EXPECT_EQ(button->Background->GetColor(), Themed("button_pressed_background"));
    // Leaving the button ends the press at once, although the finger is still down. That is why
    // the release out there isn't a click.
    player.MoveTo(outside);
    EXPECT_EQ(button->State, JexoButtonState::Normal);
    player.Seconds(0.4);
    EXPECT_EQ(button->Background->GetColor(), Themed("button_background"));
    player.Release();
    EXPECT_EQ(clicks, 0);
    player.Tap(middle);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(button->State, JexoButtonState::Normal);

    button->SetInteractable(false);
    player.Seconds(0.4);
    EXPECT_EQ(button->State, JexoButtonState::Disabled);
    EXPECT_EQ(button->Background->GetColor(), Themed("button_disabled_background"));
    // A disabled button ignores the finger altogether: neither its state nor the click count may
    // move.
    player.Tap(middle);
    EXPECT_EQ(button->State, JexoButtonState::Disabled);
    EXPECT_EQ(clicks, 1);
    button->SetInteractable(true);
    player.Seconds(0.4);
    EXPECT_EQ(button->Background->GetColor(), Themed("button_background"));
}

// Its window may go with the click, or while the finger is still down.
TEST_F(ButtonsTest, ComeBackWithoutThePress) {
    JexoAnimatedButton* button = Make("ui/button");
    // The animation is added so that the scale, too, has something to come back from.
    button->Animation = std::make_shared<JexoButtonScaleAnimation>();
    Vec2 middle = player.Place(button->GetNode());
    Color rest = button->Background->GetColor();
    button->Clicked.AddCall(button, [&] { button->GetNode()->SetActive(false); });
    for (bool isHeld : {false, true}) {
        player.Press(middle);
        player.Seconds(0.2);
        // On the first pass the release clicks and the handler hides the button; on the second it
        // is hidden in mid-press, before any click.
        isHeld ? button->GetNode()->SetActive(false) : player.Release();
        player.Seconds(0.2);
        // The finger lifts while the button is hidden, so the button gets no chance to end the
        // press by itself.
        if (isHeld) player.Release();
        button->GetNode()->SetActive(true);
        player.Frames(2);
        EXPECT_EQ(button->State, JexoButtonState::Normal) << isHeld;
        // Two frames are too short for a fade, so colour and scale must have been reset outright.
        EXPECT_EQ(button->Background->GetColor(), rest) << isHeld;
        EXPECT_EQ(button->GetNode()->Scale(), (Vec3{1, 1, 1})) << isHeld;
    }
}

// Also a button whose press is still fading.
TEST_F(ButtonsTest, TakeTheNewThemesColours) {
    constexpr Color Night{0, 0, 0.5f, 1};
    auto night = std::make_shared<presentation::ThemeSettings>();
    // Only the background is given; it is the one colour this test compares.
    night->CommonColors = {{"button_background", Night}};
    presentation::ThemeManager::Instance()->Catalog()->Themes.push_back(night);
    JexoAnimatedButton* button = Make("ui/wide-button");
    player.Tap(player.Place(button->GetNode()));
    player.Seconds(0.1);
    // Index 1 is the theme just added, which relies on the catalogue having held exactly one
    // before.
    presentation::ThemeManager::SetThemeStatic(1);
    // The tap's fade was 0.1 s old at the switch. Had it kept its old target, it would end on the
    // former theme's colour and cover the new one.
    player.Seconds(0.5);
    EXPECT_EQ(button->Background->GetColor(), Night);
}

TEST_F(ButtonsTest, KeepTheirTemplatesColoursWithoutAStyle) {
    JexoAnimatedButton* button = Make("ui/wide-button");
    button->StyleSettings = nullptr;
    button->Background->SetColor({1, 0, 0, 1});
    // The cached colours are what a button without a style starts from, so this has to come after
    // the new background colour is set.
    button->CacheDefaultColors();
    player.Press(player.Place(button->GetNode()));
    player.Seconds(0.3);
    // Without a style a press only lowers the alpha, from 1 to 0.8, and leaves the red as it is.
    EXPECT_EQ(button->Background->GetColor(), (Color{1, 0, 0, 0.8f}));
    player.Release();
    player.Seconds(0.5);
    EXPECT_EQ(button->Background->GetColor(), (Color{1, 0, 0, 1}));
}

TEST_F(ButtonsTest, LayTheirTextOutForTheirWidth) {
    JexoAnimatedButton* button = Make("ui/wide-button");
    // The text has a margin of 24 on either side: 280 - 48 = 232, and 152 once the button is 200
    // wide.
    EXPECT_EQ(button->Text->GetRectangle()->Size().x, 280 - 2 * 24);
    button->GetRectangle()->SetWidth(200);
    player.Frame();
    EXPECT_EQ(button->Text->GetRectangle()->Size().x, 200 - 2 * 24);
}

TEST_F(ButtonsTest, ShrinkUnderTheFingerAndStayMirrored) {
    JexoAnimatedButton* button = Make("ui/button");
    button->Animation = std::make_shared<JexoButtonScaleAnimation>();
    for (float side : {1.f, -1.f}) {
        button->GetNode()->SetScale({side, 1, 1});
        player.Press(player.Place(button->GetNode()));
        player.Seconds(0.2);
        // The press scales what the node already had, so a mirrored button goes from -1 to -0.9
        // and isn't turned round.
        EXPECT_FLOAT_EQ(button->GetNode()->Scale().x, side * 0.9f);
        EXPECT_FLOAT_EQ(button->GetNode()->Scale().y, 0.9f);
        player.Release();
        player.Seconds(0.4);
        EXPECT_EQ(button->GetNode()->Scale(), (Vec3{side, 1, 1}));
    }
}

TEST_F(ButtonsTest, TakeThemeColoursIntoTheirTint) {
    Node* node = screen->AddChild("Plain");
    node->Add<Image>();
    auto* button = node->Add<Button>();
    // The node is off while the fields are filled in, so that ThemedButton finds them set when it
    // becomes active.
    node->SetActive(false);
    auto* themed = node->Add<ThemedButton>();
    tests::SetField(themed, "button", button);
    tests::SetField(themed, "properties",
                    std::vector<ThemeButtonProperty>{{ButtonState::Pressed, "coral", true},
                                                     {ButtonState::Disabled, "coral", false},
                                                     {ButtonState::Normal, "no such colour", true}});
    node->SetActive(true);
    EXPECT_EQ(button->Colors().Pressed, Themed("coral"));
    // The flag decides about the alpha: with true the theme's colour is taken whole, with false
    // the tint keeps its own alpha, here 0.5. A key that the theme lacks leaves the tint as it
    // was, here white.
    EXPECT_EQ(button->Colors().Disabled, Themed("coral").WithAlpha(0.5f));
    EXPECT_EQ(button->Colors().Normal, (Color{1, 1, 1, 1}));
}

TEST_F(ButtonsTest, TintSeveralGraphicsSomeTheOtherWayRound) {
    auto* target = screen->AddChild("Target")->Add<MultiGraphicsButton>();
    auto* shown = screen->AddChild("Shown")->Add<Image>();
    auto* flipped = screen->AddChild("Flipped")->Add<Image>();
    // The empty reference stands for a graphic that is gone; tinting must step over it.
    tests::SetField(target, "graphics", std::vector<Ref<Graphic>>{shown, nullptr});
    tests::SetField(target, "flippedAlphaGraphics", std::vector<Ref<Graphic>>{flipped});
    // Alpha is flipped only at its ends: 1 becomes 0 and 0 becomes 1, while 0.3 passes through
    // unchanged. 0.995 is near enough to 1 to give 0, though the graphic that isn't flipped still
    // gets 0.995 itself.
    for (auto [alpha, other] : {std::pair(1.f, 0.f), {0.f, 1.f}, {0.3f, 0.3f}, {0.995f, 0.f}}) {
        target->FadeColor({1, 0.5f, 0, alpha}, 0);
        player.Frame();
        EXPECT_EQ(shown->FadedColor(), (Color{1, 0.5f, 0, alpha}));
        EXPECT_EQ(flipped->FadedColor(), (Color{1, 0.5f, 0, other}));
    }
}

// Themes know the kit's keys by their names, the last one too.
TEST_F(ButtonsTest, NameTheirColours) {
    // The names double as lookup strings, so renaming a key here also changes what a theme must
    // call it.
    EXPECT_EQ(EnumName(UiElementsThemeColorKey::main_color), "main_color");
    EXPECT_EQ(EnumName(UiElementsThemeColorKey::badge_text), "badge_text");
}

// Other modules ask for what the kit has; the first of a kind counts.
TEST_F(ButtonsTest, ShareTheirSettings) {
    UiElementsControllerScriptableSettings settings;
    auto first = std::make_shared<JexoButtonLayout>(), second = std::make_shared<JexoButtonLayout>();
    settings.ButtonLayouts = {first, second};
    // A fresh layout is of the large kind, so both match and the order of the list decides. A kind
    // that isn't listed gives null, which callers have to expect.
    EXPECT_EQ(settings.GetButtonLayouts(ButtonLayoutType::Large), first);
    EXPECT_EQ(settings.GetButtonLayouts(ButtonLayoutType::Small), nullptr);
    EXPECT_EQ(settings.GetButtonStyle(ButtonStyle::Filled), nullptr);
}

}  // namespace
}  // namespace vellicor::ui
