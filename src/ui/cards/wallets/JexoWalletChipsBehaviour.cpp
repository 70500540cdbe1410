/*
 * Shows one wallet's amount in a chip and counts it up to the amount with the addition. Initialize
 * must run first, as it stores the data and formatter and picks the layout by screen width.
 * UpdateText then sets the label and UpdateLayout fits the chip around it, since the width is
 * measured from the text shown. UpdateSizeSequence and AddAmountSequence both work towards
 * ResultAmount, one with the width and the other with the count.
 */
#include "ui/cards/wallets/JexoWalletChipsBehaviour.h"

#include "presentation/sound/PlaybackController.h"
#include "ui/cards/AnimationConstants.h"
#include "ui/cards/CardTools.h"
#include "ui/cards/Constants.h"
#include "ui/cards/wallets/FragmentsSlicer.h"
#include "ui/cards/wallets/WalletTools.h"

namespace vellicor::ui::cards {

using namespace AnimationConstants;

// The maximum is applied last and so wins over the minimum. With limits of 90 and 200, a sum of 70
// gives 90 and a sum of 230 gives 200.
float JexoWalletChipsBehaviour::LayoutSettings::WidthAround(float textWidth) const {
    return std::min(std::max(TextStart() + textWidth + Paddings.y, RootMinWidth), RootMaxWidth);
}

void JexoWalletChipsBehaviour::Initialize(std::shared_ptr<JexoWalletData> data,
                                          std::shared_ptr<controls::IAmountFormatter> formatter, float fullscreenWidth,
                                          int index) {
    Data = std::move(data);
    Formatter = std::move(formatter);
    Index = index;
    Icon->SetSprite(Data->Icon);
    ActualLayoutSettings = LayoutFor(LayoutSettingsList, GetWalletLayout(fullscreenWidth));
    Font->SetProjectFontStyle(ActualLayoutSettings.AmountFontStyle);
    Font->OnFirstActivated();
}

JexoWalletLayoutType JexoWalletChipsBehaviour::GetWalletLayout(float fullscreenWidth) const {
    return fullscreenWidth >= LargeItemScreenWidth ? JexoWalletLayoutType::Large : JexoWalletLayoutType::Medium;
}

int JexoWalletChipsBehaviour::ResultAmount() const {
    // Added as doubles, so the sum can't overflow an int before it is clamped.
    return ClampAmount(static_cast<double>(Data->StartAmount) + AdditionalAmount);
}

void JexoWalletChipsBehaviour::UpdateText(bool showResultAmount) {
    UpdateTextWithCustomValue(showResultAmount ? ResultAmount() : Data->StartAmount);
}

void JexoWalletChipsBehaviour::UpdateTextWithCustomValue(int value) {
    Text->SetText(Formatter->GetAmountLocalized(value, false));
}

void JexoWalletChipsBehaviour::UpdateLayout() {
    const LayoutSettings& layout = ActualLayoutSettings;
    Rectangle& icon = *Icon->GetRectangle();
    icon.SetInsetAndSize(Edge::Left, layout.Paddings.x, layout.IconSize.x);
    icon.SetHeight(layout.IconSize.y);
    Rectangle& label = *Text->GetRectangle();
    label.SetOffsetMin({layout.TextStart(), label.OffsetMin().y});
    label.SetOffsetMax({-layout.Paddings.y, label.OffsetMax().y});
    RootRect->SetSize({layout.WidthAround(Text->PreferredWidth()), layout.RootHeight});
    Shadow->GetRectangle()->SetOffsetMin(layout.ShadowOffsetMin);
    Shadow->GetRectangle()->SetOffsetMax(layout.ShadowOffsetMax);
    Shadow->SetSprite(layout.Shadow);
    Background->SetPixelsPerUnitMultiplier(layout.RootPixelsPerUnitMultiplier);
}

float JexoWalletChipsBehaviour::ResultWidth() const {
    // Measures the final text without showing it, so the chip can be sized before the count
    // starts.
    std::string result = Formatter->GetAmountLocalized(ResultAmount(), false);
    return ActualLayoutSettings.WidthAround(Text->PreferredSizeOf(result).x);
}

bool JexoWalletChipsBehaviour::MustGrow() const {
    return ResultWidth() > RootRect->Size().x;
}

Sequence::Pointer JexoWalletChipsBehaviour::UpdateSizeSequence(float duration) {
    return MakeTaggedSequence(this)->Append(
        Tween::WidthTo(RootRect, ResultWidth(), duration)->SetEase(ChipsSizeDeltaEase));
}

Sequence::Pointer JexoWalletChipsBehaviour::AddAmountSequence() {
    // The icon is flipped back inside a mirrored window, and has to stay so.
    float mirror = IsArabicLanguage() ? -1 : 1;
    auto scaleIcon = [&](float scale) {
        return Tween::ScaleTo(Icon, Vec3(mirror * scale, scale, 1), ChipsIconScaleDuration)
            ->SetEase(ChipsIconScaleEase);
    };
    auto sequence = MakeTaggedSequence(this)->Append(scaleIcon(ChipsIconScale))->Append(scaleIcon(1));
    float time = 0;
    // The first amount is due at time 0 and each later one an interval after the one before. When
    // the result isn't above the start there are none.
    for (int amount : FragmentsSlicer::GetFragments(Data->StartAmount, ResultAmount(), ChipsFragmentsLimit)) {
        sequence->InsertCallback(time, this, [this, amount] {
            UpdateTextWithCustomValue(amount);
            // Chips that count at the same time would each play the sound, so only the one with
            // index 0 does.
            if (Index == 0) presentation::PlaybackController::PlaySound(Constants::Sounds::CoinCollectSoundId);
        });
        time += ChipsFragmentsChangeInterval;
    }
    // Here the width can only shrink or stay, after the icon's scaling. Growing is left to a
    // separate UpdateSizeSequence.
    if (!MustGrow()) sequence->Append(UpdateSizeSequence(ChipsIconScaleDuration));
    // A kill in the middle of the scaling would otherwise leave the icon enlarged.
    return sequence->OnKill(Icon, [this, mirror] { Icon->GetNode()->SetScale({mirror, 1, 1}); });
}

}  // namespace vellicor::ui::cards
