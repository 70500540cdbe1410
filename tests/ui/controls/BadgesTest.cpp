/*
 * Checks badges and the buttons that carry them by instantiating their templates, driving a
 * simulated finger and clock, and reading sizes, texts and colours back. Content goes in through
 * Initialize, and Show or a state change puts it on screen. Colours come from the theme, from a
 * scheme laid over it or from a colour source, and mostly fade to their new value, which is why
 * the tests let time pass before they compare. Several tests interrupt a fade or a press halfway,
 * since that is where old values could be left behind.
 */
#include "tests/ui/controls/KitFixture.h"
#include "ui/controls/JexoBadge.h"
#include "ui/controls/JexoBoosterButton.h"
#include "ui/controls/JexoToggleButton.h"
#include "ui/controls/ThemedStatesButton.h"
#include "ui/effects/LinearGradient.h"

namespace vellicor::ui {
namespace {

// ---- The badge ----

struct BadgeTest : KitFixture {
    JexoBadge* badge = Make<JexoBadge>("ui/count-badge");

    // Wraps the content the way an owner would and returns whether the badge ended up shown.
    // Passing false to Show means that the content given here is used as it is.
    bool Show(JexoBadgeContentData content) {
        badge->Initialize(std::make_shared<JexoBadgeData>(std::move(content)));
        return badge->Show(false);
    }
};

TEST_F(BadgeTest, TakesItsSizeFromItsStyleAndText) {
    Show(JexoBadgeContentData::OfCount(true, 1));
    EXPECT_EQ(badge->RootRt->Size(), (Vec2{20, 20}));
    Show(JexoBadgeContentData::OfCount(true, 12'345, true));
    EXPECT_EQ(badge->MessageText->GetText(), "+12.3K");
    // Short texts get the round 20 by 20 badge; longer ones widen it to the text plus 12 units of
    // padding.
    EXPECT_FLOAT_EQ(badge->RootRt->Size().x, badge->MessageText->PreferredWidth() + 12);

    // The style is read again by the next Show, so it can be changed on a live badge. The tiny one
    // is a bare dot: its size ignores the text, which is switched off.
    badge->Style = JexoBadgeStyle::StyleName::Tiny;
    Show({true, "5"});
    EXPECT_EQ(badge->RootRt->Size(), (Vec2{12, 12}));
    EXPECT_FALSE(badge->MessageText->GetNode()->Active());
    EXPECT_FLOAT_EQ(badge->BackgroundImage->PixelsPerUnitMultiplier(), 4);

    // Default content counts as not shown, and Show then switches the whole node off.
    EXPECT_FALSE(Show({}));
    EXPECT_FALSE(badge->GetNode()->Active());
}

TEST_F(BadgeTest, AsksForFreshContentOnlyWhenForced) {
    JexoBadgeContentData fresh{true, "2"};
    // The callback captures fresh by reference, so the later change to IsShown reaches the badge
    // without another Initialize.
    badge->Initialize(std::make_shared<JexoBadgeData>(JexoBadgeContentData{true, "1"}, [&] { return fresh; }));
    badge->Show(false);
    badge->Hide();
    EXPECT_FALSE(badge->IsReallyShown());
    // Hiding doesn't drop the content: an unforced Show brings back the stored "1" although the
    // callback would already answer "2".
    EXPECT_TRUE(badge->Show(false));
    EXPECT_EQ(badge->MessageText->GetText(), "1");
    EXPECT_TRUE(badge->Show(true));
    EXPECT_EQ(badge->MessageText->GetText(), "2");
    fresh.IsShown = false;
    EXPECT_FALSE(badge->Show(true));
    EXPECT_FALSE(badge->GetNode()->Active());
}

TEST_F(BadgeTest, AColourSchemeBeatsTheThemeUntilItIsReset) {
    Show({true, "1"});
    badge->Subscribe();
    badge->ApplyColorScheme(JexoBadgeColorScheme::Gradient(Red, Blue, Black, 90));
    auto* gradient = badge->BackgroundImage->Get<JexoLinearGradient>();
    ASSERT_TRUE(gradient && gradient->Enabled());
    // The theme turns green underneath while the scheme holds the badge at red. The reset further
    // down has to find this green, not the colour from before the scheme.
    SwitchToThemeWith("badge_background", Green);
    EXPECT_EQ(badge->BackgroundImage->GetColor(), Red);

    badge->ApplyColorScheme(JexoBadgeColorScheme::Gradient({{{0, Red}}}, Black, Blue));  // one stop is no gradient
    EXPECT_FALSE(gradient->Enabled());
    // The colour comes from the last argument, not from the single red stop.
    EXPECT_EQ(badge->BackgroundImage->GetColor(), Blue);

    badge->ResetColorScheme();
    EXPECT_EQ(badge->BackgroundImage->GetColor(), Green);
    // A plain style leaves a gradient alone that the template brought.
    Ref other = badge->GetNode()->Copy(badge->GetNode()->Parent())->Get<JexoBadge>();
    other->BackgroundImage->Get<JexoLinearGradient>()->SetEnabled(true);
    other->Initialize(std::make_shared<JexoBadgeData>(JexoBadgeContentData{true, "1"}));
    other->Show(false);
    EXPECT_TRUE(other->BackgroundImage->Get<JexoLinearGradient>()->Enabled());
    badge->Unsubscribe();
    SwitchToThemeWith("badge_background", Red);
    // Once unsubscribed, the badge no longer hears of theme changes and keeps the green it had.
    EXPECT_EQ(badge->BackgroundImage->GetColor(), Green);
}

// ---- Buttons with a badge ----

using IconButtonTest = KitFixture;

TEST_F(IconButtonTest, ABoosterSaysWhatItHasOrWhatAnAdvertGives) {
    using enum JexoBoosterButtonData::Layout;
    // The advert's background needs both the advert layout and the flag: the last case has the
    // layout but shows the amount 2 on the plain background. The two backgrounds exclude each
    // other, so their alphas add up to 1.
    const struct {
        JexoBoosterButtonData Data;
        const char* Text;
        float AdAlpha;
    } cases[] = {{{Normal, true, 0}, "Ad", 0},
                 {{Normal, false, 0}, "0", 0},
                 {{AdBackground, true, 0, 3}, "+3", 1},
                 {{AdBackground, false, 2, 3}, "2", 0}};
    auto* booster = Make<JexoBoosterButton>("ui/booster-button");
    for (const auto& c : cases) {
        booster->Initialize(c.Data);
        Tap(booster);  // which must not bring a hidden background back
        player.Seconds(0.4);
        EXPECT_EQ(booster->BadgeText->GetText(), c.Text);
        EXPECT_EQ(booster->BackgroundAd->Alpha(), c.AdAlpha);
        EXPECT_EQ(booster->Background->Alpha(), 1 - c.AdAlpha);
    }
    EXPECT_EQ(booster->BadgeRect->Size(), (Vec2{20, 20}));
}

TEST_F(IconButtonTest, ASecondRollFinishesTheFirst) {
    auto* booster = Make<JexoBoosterButton>("ui/booster-button");
    booster->UpdateAmount(500, true);
    player.Seconds(0.05);
    // Two labels take part in a roll: BadgeTextAnimation moves in beside BadgeText, here from
    // below.
    EXPECT_LT(booster->BadgeTextAnimation->GetRectangle()->AnchoredPosition().y, 0);
    booster->UpdateAmount(499, false);
    // The second call can't wait for the first roll, so it writes 500 to the resting label at once
    // and starts its own roll from there, this time from above.
    EXPECT_EQ(booster->BadgeText->GetText(), "500");
    EXPECT_GT(booster->BadgeTextAnimation->GetRectangle()->AnchoredPosition().y, 0);
    player.Seconds(0.4);
    EXPECT_EQ(booster->BadgeText->GetText(), "499");
    EXPECT_EQ(booster->BadgeText->Alpha(), 1);
    // At rest BadgeText alone carries the amount, opaque and back at its origin, and the moving
    // label is invisible.
    EXPECT_EQ(booster->BadgeText->GetRectangle()->AnchoredPosition(), Vec2());
    EXPECT_EQ(booster->BadgeTextAnimation->Alpha(), 0);
}

TEST_F(IconButtonTest, ShrinksUnderTheFingerAndStaysMirrored) {
    auto* booster = Make<JexoBoosterButton>("ui/booster-button");
    Node* body = booster->AnimationRect->GetNode();
    body->SetScale({-1, 1, 1});
    player.Press(player.Place(booster->GetNode()));
    player.Seconds(0.15);
    // The press multiplies the scale the body had, -1 * 0.9 = -0.9, and leaves z alone. Setting a
    // plain 0.9 would flip a mirrored button for as long as it is held.
    EXPECT_TRUE(Approximately(body->Scale(), Vec3(-0.9f, 0.9f, 1)));
    EXPECT_EQ(booster->Icon->GetColor(), ThemeColor("booster_button_pressed_accent_color"));

    booster->SetInteractable(false);
    player.Release();
    player.Seconds(0.2);
    EXPECT_EQ(body->Scale(), Vec3(-1, 1, 1));
    EXPECT_EQ(booster->Icon->GetColor(), ThemeColor("booster_button_disabled_accent_color"));
    booster->SetInteractable(true);
    // The theme changes before the fade back from the disabled colour has had its time, so the
    // fade must end on the new theme's blue.
    SwitchToThemeWith("booster_button_accent_color", Blue);
    player.Seconds(0.4);
    EXPECT_EQ(booster->Icon->GetColor(), Blue);
}

// Its window may go with the click, or while the finger is still down.
TEST_F(IconButtonTest, ComesBackWithoutThePress) {
    auto* booster = Make<JexoBoosterButton>("ui/booster-button");
    Vec2 middle = player.Place(booster->GetNode());
    Color rest = booster->Icon->GetColor();
    booster->Clicked.AddCall(booster, [&] { booster->GetNode()->SetActive(false); });
    for (bool isHeld : {false, true}) {
        player.Press(middle);
        player.Seconds(0.2);
        // The first pass releases, and the click handler hides the node; the second hides it with
        // the finger still down, so no release ever reaches the button before it returns.
        isHeld ? booster->GetNode()->SetActive(false) : player.Release();
        player.Seconds(0.4);
        booster->GetNode()->SetActive(true);
        player.Frames(2);
        EXPECT_EQ(booster->AnimationRect->GetNode()->Scale(), Vec3(1, 1, 1)) << isHeld;
        EXPECT_EQ(booster->Icon->GetColor(), rest) << isHeld;
    }
    // The held pass never lifted the finger.
    player.Release();
}

TEST_F(IconButtonTest, AToggleChangesOnlyWhenItsOwnerSaysSo) {
    auto* toggle = Make<JexoToggleButton>("ui/toggle-button");
    toggle->Initialize(true);
    EXPECT_EQ(toggle->BadgeBackground->GetColor(), ThemeColor("booster_button_accent_color"));
    EXPECT_EQ(toggle->BackgroundOutline->Alpha(), 1);
    Tap(toggle);
    // A tap only reports the click. Without a handler that calls UpdateState the toggle stays on.
    EXPECT_TRUE(toggle->IsOn());

    toggle->Clicked.AddCall(toggle, [&] { toggle->UpdateState(!toggle->IsOn(), false); });
    Tap(toggle);
    player.Seconds(0.4);
    EXPECT_EQ(toggle->BadgeBackground->GetColor(), ThemeColor("booster_button_disabled_accent_color"));
    EXPECT_EQ(toggle->BackgroundOutline->Alpha(), 0);
    EXPECT_EQ(toggle->BadgeTextOff->Alpha(), 1);
    // The text for "on" has slid out downwards: its top edge now meets the bottom edge of the
    // badge.
    EXPECT_NEAR(toggle->BadgeTextOn->GetRectangle()->WorldBounds().MaxY(), toggle->BadgeRect->WorldBounds().y, 1e-3);
}

// ---- The button of events ----

using StatesButtonTest = KitFixture;

TEST_F(StatesButtonTest, TakesTheColoursOfEachStateFromItsSource) {
    auto* button = Make<ThemedStatesButton>("ui/states-button");
    auto *face = button->GetNode()->Find("Face")->Get<Image>(), *untouched = AddPart<Image>({1, 1});
    // It mustn't catch the press that is meant for the button.
    untouched->SetRaycastTarget(false);
    button->States[1].Alpha = 0.5f;
    EXPECT_EQ(face->GetColor(), White);
    presentation::SetColorSourceBelow(
        *screen, std::make_shared<GivenColors>(std::map<std::string, Color>{{"sky_deep", Red}, {"sky", Blue}}));
    EXPECT_EQ(face->GetColor(), Red);

    player.Press(player.Place(button->GetNode()));
    player.Seconds(0.1);
    // Still on the way after 0.1 s; the full colour, with the state's alpha of 0.5 put on it, is
    // there after 0.4 s.
    EXPECT_NE(face->GetColor(), Blue.WithAlpha(0.5f));
    player.Seconds(0.3);
    EXPECT_EQ(face->GetColor(), Blue.WithAlpha(0.5f));
    player.Release();  // selected, which has no list of its own
    button->GetNode()->SetActive(false);
    // Switching the node off returns it to the first state's red at once, without a fade.
    EXPECT_EQ(face->GetColor(), Red);

    button->States[0].StateElements.push_back({untouched, true, "sky"});
    button->StopsAtMissingKey = true;  // the label's
    button->GetNode()->SetActive(true);
    // The new element comes after the label, whose key the source lacks. The run stops there, so
    // this image stays white although "sky" is known.
    EXPECT_EQ(untouched->GetColor(), White);
}

TEST_F(StatesButtonTest, MayKeepItsTintAndAnimateItsFirstColours) {
    auto* button = Make<ThemedStatesButton>("ui/states-button");
    auto* face = button->GetNode()->Find("Face")->Get<Image>();
    button->SetTarget(face);
    button->KeepsTint = button->IgnoresInstant = true;
    button->SetColorSource(std::make_shared<GivenColors>(std::map<std::string, Color>{{"sky_deep", Red}}));
    // A new source would normally colour the face at once, as in the test above; with
    // IgnoresInstant it has to fade there.
    EXPECT_EQ(face->GetColor(), White);
    player.Seconds(0.4);
    EXPECT_EQ(face->GetColor(), Red);
    player.Press(player.Place(button->GetNode()));
    player.Seconds(0.4);
    // FadedColor is the button's own tint, kept apart from the colour that GetColor returns. With
    // KeepsTint the press changes it as well.
    EXPECT_NE(face->FadedColor(), White);
}

}  // namespace
}  // namespace vellicor::ui
