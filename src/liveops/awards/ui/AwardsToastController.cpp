/*
 * Turns the first failed picture load of a chosen award type into one toast. Listening starts in
 * OnShowScreen, which also empties the set of types, so the owner has to add its types after that
 * call. A failure before Subscribe is only noted, and Subscribe then shows it. A timer or a click
 * hides the toast.
 */
#include "liveops/awards/ui/AwardsToastController.h"

#include "liveops/awards/AwardPictures.h"
#include "liveops/awards/AwardTexts.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/ui/AwardsTheme.h"

namespace vellicor::awards {

void AwardsToastController::OnShowScreen() {
    using enum AwardsThemeColorsKey;
    // It also removes a handler left from an earlier showing, so the Add below can't leave two.
    OnHideScreen(false);  // the toast takes the place where it stands as its resting place
    _awardTypes.clear();
    _isSubscribed = _isRequested = false;
    _toastController->OnInit(
        {.OnClickEvent = WhileAlive(this, &AwardsToastController::OnToastClick),
         .OverrideColors = ui::ToastColors{Palette::Of(awards_toast_bg), Palette::Of(awards_toast_icon_bg),
                                           Palette::Of(awards_toast_icon), Palette::Of(awards_toast_title),
                                           Palette::Of(awards_toast_description), Palette::Of(awards_toast_btn_bg),
                                           Palette::Of(awards_toast_btn_icon)}});
    _awardManager->Pictures().AwardLoadFail.Add(this, &AwardsToastController::OnAwardLoadFail);
}

void AwardsToastController::OnHideScreen(bool animated) {
    _awardManager->Pictures().AwardLoadFail.RemoveAll(this);
    Hide(animated);
}

void AwardsToastController::OnUnloadScreen() {
    if (_toastController) _toastController->OnUnload();
}

void AwardsToastController::OnOrientationChanged() {
    if (_toastController->GetNode()->Active()) _toastController->OnOrientationChanged();
}

void AwardsToastController::Subscribe() {
    _toastController->OnSubscribe();
    _isSubscribed = true;
    if (std::exchange(_isRequested, false)) Show();
}

void AwardsToastController::Unsubscribe() {
    _awardManager->Pictures().AwardLoadFail.RemoveAll(this);
    if (_toastController) _toastController->OnUnsubscribe();
    _isSubscribed = false;
}

void AwardsToastController::OnAwardLoadFail(AwardType type, uint32_t) {
    if (!_awardTypes.contains(type)) return;
    // Listening stops at the first match, so ten failed pictures still give one toast. A failure
    // of another type has returned above and leaves the handler in place.
    _awardManager->Pictures().AwardLoadFail.RemoveAll(this);
    _isRequested = !_isSubscribed;
    if (_isSubscribed) Show();
}

void AwardsToastController::Show() {
    Analytics::ToastShow(_awardManager->Texts().ConfigureToastTexts(_toastController->Settings));
    _toastController->PlayShow({}, true);
    _tween = Tween::Call(ShownSeconds, this, [this] { Hide(true); })->SetUnscaled();
}

void AwardsToastController::Hide(bool animated) {
    // Killing the timer first keeps a toast that was clicked away after 2 s from being hidden
    // again at 5 s. If its node is inactive, the hide is not animated.
    SafeKill(std::exchange(_tween, nullptr));
    if (_toastController) _toastController->PlayHide({}, animated && _toastController->GetNode()->ActiveSelf());
}

void AwardsToastController::OnToastClick() {
    _awardManager->PlaySoundClick();
    Hide(true);
}

}  // namespace vellicor::awards
