/*
 * Fills and stacks the two promo popups, which share their buttons through CommonPromoPopupBase.
 * Each Open stores its settings before OpenAs starts the opening, and LayOut later reads them to
 * set the countdown, the rows and the buttons. ShowButtons both switches the buttons and returns
 * the room they take, so its result goes straight into the stack's height. The gradient popup also
 * paints its card and background there.
 */
#include "liveops/events/ui/popups/CommonPromoPopups.h"

namespace vellicor::events {

std::vector<CommonMessagePopup::Choice> CommonPromoPopupBase::Choices() const {
    const CommonPromoPopupSettings& settings = Common();
    // The list is the same whichever buttons are visible. The close choice carries the back key,
    // so that key runs OnClosePressed even while the cross is hidden.
    return {{_buttonPlay, ScreenActionType::play, settings.OnPlayPressed},
            {_buttonOk, ScreenActionType::ok, settings.OnOkPressed},
            {_buttonClose, ScreenActionType::close, settings.OnClosePressed, true}};
}

float CommonPromoPopupBase::ShowButtons() {
    constexpr float HeightOfTwoButtons = 158;
    const bool hasTwo = !Common().NeedCloseButton;
    SetLabel(*_buttonPlay, Common().LocalizedPlayButton);
    SetLabel(*_buttonOk, Common().LocalizedOkButton);
    _buttonOk->GetNode()->SetActive(hasTwo);
    _buttonClose->GetNode()->SetActive(!hasTwo);
    // Play and OK together sit 16 above the bottom edge and take 158 in all. Play alone sits at 24
    // and takes 106. The column keeps its own height in both cases.
    _buttons->SetInsetAndSize(Edge::Bottom, hasTwo ? 16 : 24, _buttons->Size().y);
    return hasTwo ? HeightOfTwoButtons : HeightOfOneButton;
}

// ---- Plain ----

void CommonPromoPopupVc::Open(CommonPromoPopupSettings settings) {
    _settings = std::move(settings);
    OpenAs<CommonPromoPopupVc>();
}

void CommonPromoPopupVc::LayOut(std::optional<float> contentHeight) {
    ShowTimer(_settings.TimerSettings);
    // Without content its row gets the height 0, so the text moves up.
    _stack->ConfigureHeight({{_title->GetRectangle(), _settings.NeedCloseButton ? 44.f : 32.f},
                             {_contentHolder, 24, contentHeight.value_or(0)},
                             {_timer->Rect(), 16},
                             {_text->GetRectangle(), 16}},
                            ShowButtons());
}

// ---- With a gradient ----

void CommonPromoPopupWithGradientVc::Open(CommonPromoPopupWithGradientSettings settings) {
    _settings = std::move(settings);
    OpenAs<CommonPromoPopupWithGradientVc>();
    constexpr float ContentHorizontalInset = 48;
    // A full-screen image takes the whole width of the stack. Otherwise the content is 48
    // narrower, so 600 becomes 552.
    _contentHolder->SetWidth(_stack->Width() - (_settings.UseFullScreenImage ? 0 : ContentHorizontalInset));
}

void CommonPromoPopupWithGradientVc::LayOut(std::optional<float> contentHeight) {
    constexpr float HeightWithoutContent = 220;
    const bool hasCross = _settings.NeedCloseButton;
    const float aboveContent = _settings.UseFullScreenImage ? 0 : hasCross ? 34 : 30;

    ShowGradient();
    ShowBackground();
    ShowTimer(_settings.TimerSettings);
    // Unlike in the plain popup, missing content still keeps a place of 220. A template without a
    // countdown passes no rectangle for that row.
    _stack->ConfigureHeight({{_contentHolder, aboveContent, contentHeight.value_or(HeightWithoutContent)},
                             {_timer ? _timer->Rect() : nullptr, 16},
                             {_title->GetRectangle(), hasCross ? 22.f : 30.f},
                             {_text->GetRectangle(), 16}},
                            ShowButtons());
}

void CommonPromoPopupWithGradientVc::ShowGradient() {
    // Points count only if the template has the component for them; otherwise the two colours are
    // shown. The two gradients are switched in opposite ways, so they never paint together.
    const bool usesPoints = _linearGradient && !_settings.GradientPoints.empty();
    _gradient->Color1 = _settings.GradientColorTop;
    _gradient->Color2 = _settings.GradientColorBottom;
    _gradient->SetEnabled(!usesPoints);
    if (_linearGradient) {
        _linearGradient->Data = {_settings.GradientPoints, _settings.GradientAngle};
        _linearGradient->SetEnabled(usesPoints);
    }
    _gradient->ManualUpdate();
    _buttonShadow->SetColor(_settings.ButtonShadowColor);
}

void CommonPromoPopupWithGradientVc::ShowBackground() {
    // The old background goes before the template is checked, so that settings without one leave
    // none behind.
    if (_background) _background->Destroy();
    if (!_settings.PopupBackgroundTemplate) return;
    _background = _settings.PopupBackgroundTemplate->Instantiate(_backgroundHolder.Get());
    Bind(*_background);
    const Ref place = _background->GetRectangle();
    // The width has to be read before the anchors change. With both horizontal anchors at 0.5 the
    // size delta is the width itself, while vertically a delta of 0 fills the whole height of the
    // holder.
    const float width = place->Size().x;
    place->SetAnchors({0.5f, 0}, {0.5f, 1});
    place->SetSizeDelta({width, 0});
}

}  // namespace vellicor::events
