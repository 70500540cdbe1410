#pragma once

#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Slider.h"
#include "ui/cards/JexoAbstractWidgetContent.h"
#include "ui/cards/PromoLook.h"

namespace vellicor::ui::cards {

// The look of an event that is still locked ("cards/LockedContent"): a locker, a title, and a slider towards the
// unlock with a text that follows it. It is either the overlay of an UnlockableContent or a card's whole content; as
// such it takes the card away when it is unlocked.
class JexoPromoWidgetLockedStateContent : public JexoAbstractWidgetContent {
public:
    using LockedData = std::shared_ptr<JexoPromoWidgetLockedStateContentData>;

    static void Describe(auto& fields) {
        using Self = JexoPromoWidgetLockedStateContent;
        fields.template Class<Self, JexoAbstractWidgetContent>();
        fields("layout", &Self::LayoutLocked);
        fields("lockedContent", &Self::LockedContent);
        fields("group", &Self::Group);
        fields("title", &Self::TitleLocked);
        fields("text", &Self::TextLocked);
        fields("slider", &Self::LockedSlider);
        fields("sliderBackground", &Self::SliderBgImage);
        fields("sliderFill", &Self::SliderFillImage);
        fields("lockerBackground", &Self::LockerBgImage);
        fields("lockerIcon", &Self::LockerIconImage);
        fields("afterTitleOffset", &Self::AfterTitleOffset);
        fields("maskedContent", &Self::MaskedContentGo);
        fields("mask", &Self::MaskImage);
        fields("art", &Self::Art);
    }

    ContentLayoutSettings LayoutLocked;
    Ref<Node> LockedContent;
    Ref<CanvasGroup> Group;
    Ref<Text> TitleLocked, TextLocked;
    Ref<Slider> LockedSlider;
    Ref<Image> SliderBgImage, SliderFillImage;
    Ref<Image> LockerBgImage, LockerIconImage;
    float AfterTitleOffset = 6;  // the gap between title and slider
    Ref<Node> MaskedContentGo;   // the own background and picture; OnInit shows them
    Ref<Image> MaskImage;
    PromoArt Art;

    float CalculatedHeight = 0;

    // ---- As a card's content ----
    bool OnInit(std::shared_ptr<JexoAbstractWidgetContentData> data) override;
    float GetContentHeight() const override { return CalculatedHeight; }
    void LaunchAnimation(Action onComplete) override;
    void OnUnload() override;
    void OnResized() override;

    // ---- As an overlay ----
    // `textColors` are those of the title and of the text.
    virtual void InitLockedState(LockedData contentData, ColorPair textColors);
    virtual void UpdateProgressBarValue(float value);
    // Measures the texts at the current width.
    virtual void UpdateContentSizeLockedState();
    // Moves the slider from its start to its final value. Equal values complete inside the call.
    virtual Sequence::Pointer AnimateSlider(Action onComplete);
    // Fills the slider and fades the locked state out, in 1.1 seconds.
    virtual Sequence::Pointer AnimateChangeState();

private:
    void ShowProgress(float value);
    Tween::Pointer SlideTo(float value, float seconds);
    Sequence::Pointer FillSlider();
    void AnimateHideCard(Action onComplete);

    std::shared_ptr<JexoPromoWidgetContentData> _data;  // null in an overlay without its own background
    LockedData _locked;
    float _shownValue = 0;
    float _width = 0;  // at the last measuring
};

}  // namespace vellicor::ui::cards
