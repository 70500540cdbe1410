#pragma once

#include "engine/ui/Button.h"
#include "ui/cards/wallets/JexoWalletChipsBehaviour.h"

namespace vellicor::ui::cards {

// A wallet on the collect screen ("cards/RewardBadge"): the currency's icon, the earned amount on a plate, and an ad
// mark that invites a boost. Its sequences jump to their end state when they are killed.
class JexoRewardBadgeBehaviour : public Component {
public:
    struct LayoutSettings {
        static void Describe(auto& fields) {
            fields.template Class<LayoutSettings>();
            fields("layoutType", &LayoutSettings::LayoutType);
            fields("safeArea", &LayoutSettings::SafeArea);
            fields("rootSize", &LayoutSettings::RootSize);
            fields("iconSize", &LayoutSettings::IconSize);
            fields("amountHeight", &LayoutSettings::AmountHeight);
            fields("amountMinWidth", &LayoutSettings::AmountMinWidth);
            fields("amountMaxWidth", &LayoutSettings::AmountMaxWidth);
            fields("amountBadgePaddings", &LayoutSettings::AmountBadgePaddings);
            fields("amountPixelsPerUnitMultiplier", &LayoutSettings::AmountPixelsPerUnitMultiplier);
            fields("mainShadowOffsetMin", &LayoutSettings::MainShadowOffsetMin);
            fields("mainShadowOffsetMax", &LayoutSettings::MainShadowOffsetMax);
            fields("amountFontStyle", &LayoutSettings::AmountFontStyle);
        }

        JexoWalletLayoutType LayoutType{};
        Vec2 SafeArea;  // the size of the root
        Vec2 RootSize;  // the size of the body
        Vec2 IconSize;
        float AmountHeight = 0, AmountMinWidth = 0, AmountMaxWidth = 0;
        float AmountBadgePaddings = 0;  // on each side of the text
        float AmountPixelsPerUnitMultiplier = 1;
        Vec2 MainShadowOffsetMin, MainShadowOffsetMax;
        presentation::ProjectFontStyle AmountFontStyle{};
    };
    using ClickHandler = std::function<void(JexoRewardBadgeBehaviour&)>;

    static void Describe(auto& fields) {
        using Self = JexoRewardBadgeBehaviour;
        fields.template Class<Self, Component>();
        fields("layouts", &Self::LayoutSettingsList);
        fields("root", &Self::RootRect);
        fields("content", &Self::ContentRect);
        fields("amount", &Self::AmountRect);
        fields("adBadge", &Self::AdBadgeRect);
        fields("shine", &Self::ShineRect);
        fields("group", &Self::CanvasGroup);
        fields("amountGroup", &Self::AmountCanvasGroup);
        fields("adBadgeGroup", &Self::AdBadgeCanvasGroup);
        fields("backgroundGroup", &Self::BackgroundCanvasGroup);
        fields("glowGroup", &Self::ShadowCanvasGroup);
        fields("icon", &Self::Icon);
        fields("shadow", &Self::Shadow);
        fields("amountBackground", &Self::AmountBackground);
        fields("amountText", &Self::AmountText);
        fields("amountFont", &Self::AmountFont);
        fields("button", &Self::Button);
    }

    std::vector<LayoutSettings> LayoutSettingsList;
    Ref<Rectangle> RootRect, ContentRect, AmountRect, AdBadgeRect, ShineRect;
    Ref<engine::CanvasGroup> CanvasGroup, AmountCanvasGroup, AdBadgeCanvasGroup, BackgroundCanvasGroup;
    Ref<engine::CanvasGroup> ShadowCanvasGroup;  // a glow that comes up while the badge rises
    Ref<Image> Icon, Shadow, AmountBackground;
    Ref<Text> AmountText;
    Ref<presentation::LocalizedTmpFont> AmountFont;
    Ref<engine::Button> Button;

    std::shared_ptr<JexoWalletData> Data;
    int Amount = 0;  // the earning with all that boosts and modifiers have added

    virtual void Initialize(std::shared_ptr<JexoWalletData> data, ClickHandler onClick,
                            std::shared_ptr<controls::IAmountFormatter> formatter, bool isAdsButtonEnable);
    // The badge takes taps only while its wallet can still be boosted.
    void SetButtonInteractable(bool isAdsButtonEnable);
    virtual void UpdateLayout(JexoWalletLayoutType layoutType);

    // ---- Coming ----
    virtual Sequence::Pointer ShowItemSequence(bool needShowAdsBadge);
    virtual Sequence::Pointer GetShowAdsBadgeSequence();
    // Returns null while an earlier one still runs.
    virtual Sequence::Pointer GetHideAdsBadgeSequence();
    virtual void HideAdsBadgeImmediately();

    // ---- Boosting; Amount changes inside the call, and the text counts up to it ----
    virtual Sequence::Pointer MultiplyAmountSequence(float multiplier, Action onComplete = {});
    // The callback runs once, whether the sequence completes or is killed.
    virtual Sequence::Pointer ChangeAmountSequence(int resultValue, Action onComplete = {});
    // A module's own badge can override this to answer a certain modifier.
    virtual Sequence::Pointer ChangeAmountSequence(int resultValue, const JexoId& modifierId, Action onComplete = {});
    virtual Sequence::Pointer GetShineSequence();
    virtual Sequence::Pointer BounceItemSequence();
    virtual Sequence::Pointer ShakeItemSequence();

    // ---- Leaving ----
    virtual Sequence::Pointer MoveUpSequence();
    virtual Sequence::Pointer MoveToTargetSequence(const JexoWalletChipsBehaviour& chips);
    virtual Sequence::Pointer GetHideSequence();

    void OnCreated() override;

protected:
    virtual void OnClick();

    std::shared_ptr<controls::IAmountFormatter> Formatter;
    LayoutSettings ActualLayout;

private:
    void ShowAmount(int amount);
    float GetAmountWidth(int amount) const;
    Sequence::Pointer Swell();
    void ResetPose();
    void Vanish();

    ClickHandler _onClickAction;
    Sequence::Pointer _hideAdsBadgeSequence;
};

using RewardBadges = std::vector<Ref<JexoRewardBadgeBehaviour>>;

}  // namespace vellicor::ui::cards
