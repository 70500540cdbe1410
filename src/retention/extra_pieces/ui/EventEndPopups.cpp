/*
 * Animates the illustration of one popup and handles opening and closing for two. ShowLogic builds
 * a single sequence in which background, circles and figures start at their own delays, and then
 * passes the completion callback on to the base class. The controller keeps its settings from Open
 * until the OK button uses up their callback.
 */
#include "retention/extra_pieces/ui/EventEndPopups.h"

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "retention/extra_pieces/ui/ExtraPieceAnalytics.h"
#include "screens/main/tabs/LibraryAnalytics.h"
#include "ui/controls/Curves.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::retention {

namespace {

constexpr float FigureMoveSeconds = 0.4f, FigureFadeSeconds = 0.3f, FigureTilt = 7;
constexpr float BackDelay = 0.25f, BackSeconds = 0.5f;
constexpr float CircleDelay = 0.36f, CircleSeconds = 0.32f;

}  // namespace

void YouDidItPopupView::ShowLogic(Action onComplete) {
    SafeKill(_illustration, true);  // every part goes from a start value to where it rests
    _illustration = Sequence::Make()->SetLink(this);
    _illustration
        ->Insert(BackDelay,
                 Tween::ScaleTo(_backImage, 1, BackSeconds)->From(Vec3())->SetEase(ui::Curves::FastOvershoot()))
        ->Insert(BackDelay,
                 Tween::FadeTo(_backImage, 1, FigureFadeSeconds)->From(0.0f)->SetEase(ui::Curves::Default()));
    for (const Ref<Image>& circle : {_backCircleImage, _backCircleImageShadow}) {
        _illustration->Insert(CircleDelay,
                              Tween::ScaleTo(circle, 1, CircleSeconds)->From(Vec3())->SetEase(ui::Curves::Overshoot()));
    }
    // The figures start one after another. The last begins at 0.43 seconds, is fully visible at
    // 0.73 and rests at 0.83.
    PopUp(*_dogImage, 0.3f, {-6, -8}, 0.7f);
    PopUp(*_boyImage, 0.38f, {-11, -18}, 0.6f);
    PopUp(*_momImage, 0.43f, {-7, -35}, 0.6f);
    EventEndPopupView::ShowLogic(std::move(onComplete));
}

void YouDidItPopupView::PopUp(Image& figure, float delay, Vec2 offset, float scale) {
    Node* node = figure.GetNode();
    // Takes the present position as the resting place, so an earlier run must not have left the
    // figure halfway, or it would settle in the wrong spot.
    const Vec2 rest = figure.GetRectangle()->AnchoredPosition();
    figure.GetRectangle()->SetAnchoredPosition(rest + offset);
    node->SetEuler({0, 0, FigureTilt});
    node->SetScale(scale);
    // The start values are set at once and not after the delay, so the figure stays invisible
    // until its turn.
    figure.SetAlpha(0);
    for (const Tween::Pointer& move :
         {Tween::AnchoredTo(node, rest, FigureMoveSeconds), Tween::RotateTo(node, {}, FigureMoveSeconds),
          Tween::ScaleTo(node, 1, FigureMoveSeconds)}) {
        _illustration->Insert(delay, move->SetEase(ui::Curves::FastOvershoot()));
    }
    _illustration->Insert(delay, Tween::FadeTo(&figure, 1, FigureFadeSeconds)->SetEase(ui::Curves::Default()));
}

template <class View>
void EventEndPopupController<View>::Open(EventEndPopupSettings settings) {
    _settings = std::move(settings);
    ExtraPieceAnalytics::SendDisplay(this->ScreenId(), screens::LibraryAnalytics::GetCurrentMenuScreenId());
}

template <class View>
void EventEndPopupController<View>::OnSubscribe() {
    // An empty handler, so that escape can't close the popup past OnOkClick and its callback.
    this->_manager->SetOnEscape([] {});
    this->_view->OkButton->Subscribe(this, &EventEndPopupController::OnOkClick);
}

template <class View>
void EventEndPopupController<View>::OnOkClick() {
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
    this->_manager->Back();
    // Comes after Back, so that a window opened by the callback is not the one that Back takes
    // away. The callback is taken out before it runs: a second click finds none, and settings that
    // it may set through Open are not cleared afterwards.
    Call(std::exchange(_settings.OnCloseClick, {}));
    ExtraPieceAnalytics::SendAction(this->ScreenId(), "ok");
}

// The template's methods are defined in this file, so each view that uses the controller needs its
// own line here to link.
template class EventEndPopupController<TimeIsUpPopupView>;
template class EventEndPopupController<YouDidItPopupView>;

}  // namespace vellicor::retention
