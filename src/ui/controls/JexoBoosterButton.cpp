/*
 * Keeps a booster button's badge label and its normal and ad backgrounds in step with the amount
 * in its data. At rest BadgeText carries the label, and BadgeTextAnimation is a second, hidden one
 * that rolls in when UpdateAmount brings a new amount. The data must carry a formatter, since each
 * label except the plain ad one is made by it.
 */
#include "ui/controls/JexoBoosterButton.h"

#include "ui/controls/Curves.h"

namespace vellicor::ui {

void JexoBoosterButton::Initialize(JexoBoosterButtonData data) {
    // A running roll is ended while the old data is still in place, as its kill handler reads the
    // amount.
    KillUpdateBadgeAnimations();
    _data = std::move(data);
    UpdateLayout();
    UpdateStyle();
}

std::string JexoBoosterButton::GetAmountLocalizedValue(int32_t amountValue) const {
    // This case goes before ShowAdOnZero: at zero, with an AdIncreaseAmount of 3, the label is the
    // formatted 3 with a plus, even if ShowAdOnZero is set.
    if (amountValue == 0 && _data.ButtonLayout == JexoBoosterButtonData::Layout::AdBackground) {
        return _data.Formatter->GetAmountLocalized(_data.AdIncreaseAmount, true);
    }
    if (amountValue == 0 && _data.ShowAdOnZero) return controls::Constants::Ad;
    return _data.Formatter->GetAmountLocalized(amountValue, false);
}

void JexoBoosterButton::UpdateLayout() {
    KillUpdateBadgeAnimations();
    JexoIconButton::UpdateLayout();
    BadgeText->SetText(GetAmountLocalizedValue(_data.Amount));
    BadgeTextAnimation->SetAlpha(0);
    FitBadge(*BadgeText, *BadgeText);
    UpdateButtonBackground();
}

float JexoBoosterButton::AdAlpha() const {
    return _data.ButtonLayout == JexoBoosterButtonData::Layout::AdBackground && _data.Amount == 0 ? 1 : 0;
}

void JexoBoosterButton::UpdateButtonBackground() {
    // All three stay active and alpha alone decides which is seen, so UpdateAmount can fade
    // between them.
    for (const Ref<Image>& image : {Background, BackgroundAd, IconAd}) image->GetNode()->SetActive(true);
    Background->SetAlpha(1 - AdAlpha());
    BackgroundAd->SetAlpha(AdAlpha());
    IconAd->SetAlpha(AdAlpha());
}

// The opacity of the backgrounds and of the rolling label belongs to their own animations.
void JexoBoosterButton::ApplyColors(const ButtonColors& colors) {
    Icon->SetColor(colors.AccentColor);
    BadgeBackground->SetColor(colors.AccentColor);
    Text->SetColor(colors.Text);
    BadgeText->SetColor(colors.TextBadge);
    Tint(*BadgeTextAnimation, colors.TextBadge);
    Tint(*Background, colors.BackgroundColor);
    Tint(*BackgroundAd, colors.BackgroundColor);
    Tint(*IconAd, colors.AccentColor);
}

std::shared_ptr<Sequence> JexoBoosterButton::UpdateAmount(int32_t newAmount, bool moveUp) {
    KillUpdateBadgeAnimations();
    // Stored first, because the label's roll and AdAlpha below must aim at the new amount.
    _data.Amount = newAmount;
    BadgeTextAnimation->SetText(GetAmountLocalizedValue(newAmount));
    // With a hidden offset of 40 and moveUp, the new label travels from -40 to 0 and the old one
    // from 0 to 40. Without moveUp the signs swap.
    float start = HiddenOffset(*BadgeTextAnimation) * (moveUp ? -1.f : 1.f);
    Place(*BadgeTextAnimation, start, 0);
    Place(*BadgeText, 0, 1);

    float seconds = Animation.PressUpDuration;
    std::shared_ptr<Sequence> roll = StartBadgeChange(*BadgeText, *BadgeTextAnimation);
    JoinSlide(*roll, *BadgeTextAnimation, 0, 1, seconds);
    JoinSlide(*roll, *BadgeText, -start, 0, seconds);
    // In the AdBackground layout, going from 1 to 0 turns AdAlpha from 0 to 1, so the normal
    // background fades out while the ad one and its icon fade in.
    return roll->Join(Tween::FadeTo(Background, 1 - AdAlpha(), seconds)->SetEase(Curves::Default()))
        ->Join(Tween::FadeTo(BackgroundAd, AdAlpha(), seconds)->SetEase(Curves::Default()))
        ->Join(Tween::FadeTo(IconAd, AdAlpha(), seconds)->SetEase(Curves::Default()))
        ->OnKill(this, [this, start] {
            // The resting label takes over the new text and place, and the rolling one goes back
            // into hiding for the next change. As this is done on kill, a roll that is cut short
            // settles in the same final state.
            FitBadge(*BadgeText, *BadgeTextAnimation);
            BadgeText->SetText(BadgeTextAnimation->GetText());
            Place(*BadgeText, 0, 1);
            Place(*BadgeTextAnimation, start, 0);
            UpdateButtonBackground();
        });
}

}  // namespace vellicor::ui
