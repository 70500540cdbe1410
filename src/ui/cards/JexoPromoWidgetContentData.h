#pragma once

#include "ui/cards/JexoWidgetData.h"

namespace vellicor::engine {
class Sprite;
}

namespace vellicor::ui::cards {

enum class JexoPromoWidgetType : int32_t {
    DefaultPromo = 0,
    Locked = 1,           // locked, and the slider moves from its start to its final value
    UnlockAnimation = 2,  // locked, and the lock animates away
};

// The look of a locked card. Wherever a getter is set, it is preferred to the plain values.
struct JexoPromoWidgetLockedStateContentData {
    using GetTextDelegate = std::function<std::string(float sliderValue)>;

    std::function<ColorPair()> GetLockerColors;  // icon, background
    std::function<std::string()> GetLockedTitle;
    GetTextDelegate GetLockedText;
    std::function<ColorPair()> GetSliderColors;  // background, fill
    Action OnAnimate;             // runs when an animation of the locked state starts
    bool AnimateToPromoState = true;             // the unlock also shrinks the locker
    std::string LockedTitle;
    std::string LockedText;
    float StartSliderValue = 0;
    float FinalSliderValue = 0;
    Color LockerIconColor{0.18f, 0.525f, 0.929f, 1};
    Color LockerBgColor = White;
    Color SliderBgColor = White.WithAlpha(0.2f);
    Color SliderFillColor = White;

    std::string GetLockedStateTitle() const { return GetLockedTitle ? GetLockedTitle() : LockedTitle; }
    std::string GetLockedStateText(float sliderValue) const {
        return GetLockedText ? GetLockedText(sliderValue) : LockedText;
    }
    ColorPair GetLockerIconColors() const {
        return GetLockerColors ? GetLockerColors() : ColorPair(LockerIconColor, LockerBgColor);
    }
    ColorPair GetLockerStateSliderColors() const {
        return GetSliderColors ? GetSliderColors() : ColorPair(SliderBgColor, SliderFillColor);
    }
};

// The data of the promo content and of the locked content. Wherever a getter is set, it is preferred to the plain
// values.
struct JexoPromoWidgetContentData : JexoBaseWidgetContentData {
    using TextPair = std::pair<std::string, std::string>;

    std::shared_ptr<engine::Sprite> Sprite;
    std::shared_ptr<engine::Sprite> Background;  // null keeps the template's
    Color TitleColor = White;
    Color TextColor = White.WithAlpha(0.8f);
    std::string Title;
    std::string Text;
    std::function<TextPair()> GetContentTexts;        // title, text
    std::function<ColorPair()> GetContentTextColors;  // title, text
    Action OnUnload;                   // runs when the card is destroyed
    bool OverrideSpriteSize = false;
    Vec2 CustomSpriteSize;
    bool ImageScaleForRtl;  // true leaves the image's scale alone in Arabic
    JexoPromoWidgetType Type = JexoPromoWidgetType::DefaultPromo;
    std::shared_ptr<JexoPromoWidgetLockedStateContentData> LockedStateData;  // required unless DefaultPromo

    JexoPromoWidgetContentData(JexoId id, float contentHeight, bool imageScaleForRtl)
        : JexoBaseWidgetContentData(id, contentHeight), ImageScaleForRtl(imageScaleForRtl) {}

    TextPair GetTexts() const { return GetContentTexts ? GetContentTexts() : TextPair(Title, Text); }
    ColorPair GetTextColors() const {
        return GetContentTextColors ? GetContentTextColors() : ColorPair(TitleColor, TextColor);
    }
};

}  // namespace vellicor::ui::cards
