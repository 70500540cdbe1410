#pragma once

#include "engine/drawing/Image.h"
#include "engine/drawing/TwoColorGradient.h"
#include "liveops/events/ui/popups/CommonMessagePopup.h"
#include "ui/effects/LinearGradient.h"

// The popups that announce an event.
namespace vellicor::events {

struct CommonPromoPopupSettings : CommonMessageSettings {
    std::string LocalizedPlayButton, LocalizedOkButton;
    Action OnPlayPressed, OnOkPressed;
    Action OnClosePressed;         // also for the back key, even without the close button
    bool NeedCloseButton = false;  // a cross in the corner takes the place of the OK button
    std::optional<CommonUiTimerSettings> TimerSettings;
};

struct CommonPromoPopupWithGradientSettings : CommonPromoPopupSettings {
    Color GradientColorTop = White, GradientColorBottom = White;
    ui::GradientPoints GradientPoints;  // if there are any, they replace the two colours
    float GradientAngle = 0;
    Color ButtonShadowColor = Clear;
    std::shared_ptr<Template> PopupBackgroundTemplate;  // may be null; it spans the height and keeps its own width
    bool UseFullScreenImage = false;                    // the content reaches the popup's edges
};

// The buttons of both: play, and either OK or the cross.
class CommonPromoPopupBase : public CommonMessagePopup {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonPromoPopupBase, CommonMessagePopup>();
        fields("buttons", &CommonPromoPopupBase::_buttons);
        fields("play", &CommonPromoPopupBase::_buttonPlay);
        fields("ok", &CommonPromoPopupBase::_buttonOk);
        fields("close", &CommonPromoPopupBase::_buttonClose);
    }

    std::string ScreenId() const override { return ScreenIdOr("events_promo_common"); }

protected:
    const CommonPromoPopupSettings& Common() const override = 0;
    std::string AnalyticsScreen() const override { return ScreenIdOr("g_promo_popup"); }
    std::vector<Choice> Choices() const override;

    float ShowButtons();  // returns the room that they need below the text

private:
    Ref<Rectangle> _buttons;  // the column of play and OK
    Ref<Button> _buttonPlay, _buttonOk, _buttonClose;
};

// A white card with the title on top.
class CommonPromoPopupVc : public CommonPromoPopupBase, public ui::IOpen<CommonPromoPopupSettings> {
public:
    static void Describe(auto& fields) { fields.template Class<CommonPromoPopupVc, CommonPromoPopupBase>(); }

    void Open(CommonPromoPopupSettings settings) override;

protected:
    const CommonPromoPopupSettings& Common() const override { return _settings; }
    void LayOut(std::optional<float> contentHeight) override;

private:
    CommonPromoPopupSettings _settings;
};

// A card in the event's colours with the picture on top.
class CommonPromoPopupWithGradientVc : public CommonPromoPopupBase,
                                       public ui::IOpen<CommonPromoPopupWithGradientSettings> {
public:
    static void Describe(auto& fields) {
        using Self = CommonPromoPopupWithGradientVc;
        fields.template Class<Self, CommonPromoPopupBase>();
        fields("gradient", &Self::_gradient);
        fields("linearGradient", &Self::_linearGradient);
        fields("buttonShadow", &Self::_buttonShadow);
        fields("backgroundHolder", &Self::_backgroundHolder);
    }

    void Open(CommonPromoPopupWithGradientSettings settings) override;

protected:
    const CommonPromoPopupWithGradientSettings& Common() const override { return _settings; }
    void LayOut(std::optional<float> contentHeight) override;

private:
    void ShowGradient();
    void ShowBackground();

    Ref<TwoColorGradient> _gradient;
    Ref<ui::JexoLinearGradient> _linearGradient;  // may be null
    Ref<Image> _buttonShadow;
    Ref<Node> _backgroundHolder;
    Ref<Node> _background;
    CommonPromoPopupWithGradientSettings _settings;
};

}  // namespace vellicor::events
