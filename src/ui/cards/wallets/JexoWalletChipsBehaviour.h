#pragma once

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "presentation/localization/LocalizedTmpFont.h"
#include "ui/cards/wallets/JexoWalletData.h"
#include "ui/controls/AmountFormatter.h"

namespace vellicor::ui::cards {

// A wallet on the wallets card ("cards/WalletChip"): a pill with the currency's icon and the balance.
class JexoWalletChipsBehaviour : public Component {
public:
    struct LayoutSettings {
        static void Describe(auto& fields) {
            fields.template Class<LayoutSettings>();
            fields("layoutType", &LayoutSettings::LayoutType);
            fields("rootHeight", &LayoutSettings::RootHeight);
            fields("rootMinWidth", &LayoutSettings::RootMinWidth);
            fields("rootMaxWidth", &LayoutSettings::RootMaxWidth);
            fields("rootPixelsPerUnitMultiplier", &LayoutSettings::RootPixelsPerUnitMultiplier);
            fields("iconSize", &LayoutSettings::IconSize);
            fields("paddings", &LayoutSettings::Paddings);
            fields("shadow", &LayoutSettings::Shadow);
            fields("shadowOffsetMin", &LayoutSettings::ShadowOffsetMin);
            fields("shadowOffsetMax", &LayoutSettings::ShadowOffsetMax);
            fields("amountFontStyle", &LayoutSettings::AmountFontStyle);
            fields("space", &LayoutSettings::Space);
        }

        JexoWalletLayoutType LayoutType{};
        float RootHeight = 0, RootMinWidth = 0, RootMaxWidth = 0;
        float RootPixelsPerUnitMultiplier = 1;
        Vec2 IconSize;
        Vec2 Paddings;  // before the icon, and after the text
        std::shared_ptr<Sprite> Shadow;
        Vec2 ShadowOffsetMin, ShadowOffsetMax;
        presentation::ProjectFontStyle AmountFontStyle{};
        float Space = 0;  // between icon and text

        float TextStart() const { return Paddings.x + IconSize.x + Space; }
        float WidthAround(float textWidth) const;
    };

    static void Describe(auto& fields) {
        using Self = JexoWalletChipsBehaviour;
        fields.template Class<Self, Component>();
        fields("layouts", &Self::LayoutSettingsList);
        fields("largeItemScreenWidth", &Self::LargeItemScreenWidth);
        fields("root", &Self::RootRect);
        fields("text", &Self::Text);
        fields("font", &Self::Font);
        fields("icon", &Self::Icon);
        fields("background", &Self::Background);
        fields("shadow", &Self::Shadow);
    }

    std::vector<LayoutSettings> LayoutSettingsList;
    float LargeItemScreenWidth = 360;
    Ref<Rectangle> RootRect;
    Ref<engine::Text> Text;
    Ref<presentation::LocalizedTmpFont> Font;
    Ref<Image> Icon, Background, Shadow;

    std::shared_ptr<JexoWalletData> Data;
    int AdditionalAmount = 0;  // what the collect screen adds to the wallet's start amount
    int Index = 0;             // only the first chip makes a sound

    virtual void Initialize(std::shared_ptr<JexoWalletData> data, std::shared_ptr<controls::IAmountFormatter> formatter,
                            float fullscreenWidth, int index);
    virtual JexoWalletLayoutType GetWalletLayout(float fullscreenWidth) const;

    // Shows the start amount, or the result with the additional amount.
    virtual void UpdateText(bool showResultAmount);
    virtual void UpdateTextWithCustomValue(int value);
    virtual void UpdateLayout();

    // Counts up to the result while the icon pulses. A chip that has become too wide shrinks afterwards.
    virtual Sequence::Pointer AddAmountSequence();
    // Whether the result needs more room than the text has, so that the chip must grow before it counts.
    bool MustGrow() const;
    // Moves the width to the one that fits the result.
    virtual Sequence::Pointer UpdateSizeSequence(float duration);

protected:
    std::shared_ptr<controls::IAmountFormatter> Formatter;
    LayoutSettings ActualLayoutSettings;

private:
    int ResultAmount() const;
    float ResultWidth() const;
};

using WalletChips = std::vector<Ref<JexoWalletChipsBehaviour>>;

}  // namespace vellicor::ui::cards
