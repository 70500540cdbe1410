#pragma once

#include <optional>
#include <string>

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Button.h"
#include "presentation/localization/LocalizedTmpFont.h"
#include "ui/windows/core/IWindowController.h"

namespace vellicor::ui {

struct ToastColors {
    Color BackgroundColor, BackgroundIconColor, IconOfflineColor, TitleColor, DescriptionColor;
    Color CloseButtonBackgroundColor, CloseButtonCrossIconColor;

    static ToastColors OfTheme();
};

struct ToastControllerSettings {
    std::string TitleText, DescriptionText;          // shown as they are: localized, and shaped if they are Arabic
    Action OnClickEvent = {};                        // of the close button
    std::optional<ToastColors> OverrideColors = {};  // without them the template's stay
};

// A small notice that slides down at the top of a screen (the template "ui/toast"). It never hides itself. Callers put
// it where it shall rest, call OnInit, and then PlayShow with OnSubscribe as its completion; to dismiss it,
// OnUnsubscribe and PlayHide. One animation cancels the other, whose completion then never runs.
class ToastController : public Component {
public:
    static constexpr float AnimationOffset = 142;
    static constexpr float Duration = 0.3f;

    static void Describe(auto& fields) {
        fields.template Class<ToastController, Component>();
        fields("background", &ToastController::_background);
        fields("iconOfflineBackground", &ToastController::_iconOfflineBackground);
        fields("buttonCloseBackground", &ToastController::_buttonCloseBackground);
        fields("iconOffline", &ToastController::_iconOffline);
        fields("iconClose", &ToastController::_iconClose);
        fields("title", &ToastController::_title);
        fields("description", &ToastController::_description);
        fields("titleFont", &ToastController::_titleLocalizedTmpFont);
        fields("descriptionFont", &ToastController::_descriptionLocalizedTmpFont);
        fields("closeButton", &ToastController::_closeButton);
        fields("canvasGroup", &ToastController::_canvasGroup);
        fields("tabletContentWidth", &ToastController::_tabletContentWidth);
        fields("titleMinHeight", &ToastController::_titleMinHeight);
        fields("minimalHeight", &ToastController::_minimalHeight);
        fields("spaceBeforeTexts", &ToastController::_spaceBeforeTexts);
        fields("spaceBetweenTexts", &ToastController::_spaceBetweenTexts);
        fields("spaceAfterTexts", &ToastController::_spaceAfterTexts);
    }

    ToastControllerSettings Settings;

    Rectangle* Rect() const { return GetRectangle(); }

    virtual void OnInit(ToastControllerSettings settings);
    virtual void OnSubscribe();
    virtual void OnUnsubscribe();
    virtual void PlayShow(Action onComplete, bool needAnimation);
    virtual void PlayHide(Action onComplete, bool needAnimation);
    virtual void OnUnload() { KillSequences(); }
    virtual void OnOrientationChanged();
    virtual void OnLanguageChange(std::string title, std::string description);

private:
    void ConfigureLayoutWidth();
    void ConfigureText();
    void ConfigureLayoutHeight();
    void ConfigureColors();
    void OnCloseClick();
    void Slide(Vec2 position, float alpha, Action onComplete);
    void KillSequences();

    Ref<Image> _background, _iconOfflineBackground, _buttonCloseBackground, _iconOffline, _iconClose;
    Ref<Text> _title, _description;
    Ref<presentation::LocalizedTmpFont> _titleLocalizedTmpFont, _descriptionLocalizedTmpFont;
    Ref<Button> _closeButton;
    Ref<CanvasGroup> _canvasGroup;
    float _tabletContentWidth = 355;
    float _titleMinHeight = 22, _minimalHeight = 90;
    float _spaceBeforeTexts = 12, _spaceBetweenTexts = 4, _spaceAfterTexts = 12;

    Vec2 Place() const { return _place.value_or(GetRectangle()->AnchoredPosition()); }

    std::optional<Vec2> _place;  // where it rests; a toast may be hidden before it was ever configured
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::ui
