/*
 * Shows a toast about a failed load or a missing connection. Request either shows it at once or,
 * while the screen can't take input, notes that one is due, and ShowPending delivers it later. A
 * type is taken out of _available when shown, so it doesn't repeat until it is allowed again. One
 * toast object is created at the first showing and reused, which is why the other methods check
 * for it.
 */
#include "liveops/daily/ui/DailyChallengeToast.h"

#include "core/utils/ApplicationUtils.h"
#include "engine/assets/Template.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"

namespace vellicor::daily {

void DailyChallengeToast::Request(DailyChallengeToastType type, bool isInteractive) {
    if (!_available.contains(type)) return;
    if (isInteractive) return Show(type);
    // The type isn't kept, since ShowPending chooses it anew.
    _isPending = true;
}

// The connection may have changed since the request.
void DailyChallengeToast::ShowPending() {
    if (!std::exchange(_isPending, false)) return;
    using enum DailyChallengeToastType;
    // Goes through Request, so the type must still be available. If offline was noted and the
    // connection is back, error is shown, unless it has had its turn.
    Request(ApplicationUtils::IsInternetConnection() ? error : offline, true);
}

void DailyChallengeToast::Show(DailyChallengeToastType type) {
    if (!_toast) _toast = _template->Instantiate<ui::ToastController>(GetNode());
    _available.erase(type);
    _isShown = true;
    DailyChallengeAnalytics::DailyChallengeToastShow(_screen, type);
    _toast->Rect()->SetAnchoredPosition({0, Constants::ToastTopOffset});
    _toast->OnInit(GetToastSettings());
    _toast->PlayShow(WhileAlive(_toast, &ui::ToastController::OnSubscribe), true);
    // Without this, the timer of an earlier toast would close the new one too soon.
    SafeKill(_timer);
    _timer = Tween::Call(Constants::ToastShowingDuration, this, &DailyChallengeToast::Close)->SetUnscaled();
}

void DailyChallengeToast::Close() {
    // A click can come before the time is up; the timer must then not close the toast a second
    // time.
    SafeKill(_timer);
    _toast->OnUnsubscribe();
    // The toast counts as shown until its hiding animation has ended.
    _toast->PlayHide(WhileAlive(this, [this] { _isShown = false; }), true);
}

void DailyChallengeToast::Dismiss() {
    SafeKill(_timer);
    // Also drops a noted toast. Both flags fall at once, because this hiding is not animated and
    // has no callback.
    _isPending = _isShown = false;
    if (_toast) _toast->PlayHide({}, false);
}

void DailyChallengeToast::ApplyLocalization() {
    if (!_toast) return;
    // The texts are chosen anew, so they follow the connection of this moment as well as the
    // language.
    const ui::ToastControllerSettings settings = GetToastSettings();
    _toast->OnLanguageChange(settings.TitleText, settings.DescriptionText);
}

void DailyChallengeToast::OnOrientationChanged() {
    if (_toast) _toast->OnOrientationChanged();
}

ui::ToastControllerSettings DailyChallengeToast::GetToastSettings() {
    const bool isOnline = ApplicationUtils::IsInternetConnection();
    const char* description = isOnline ? Constants::ToastDescriptionError : Constants::ToastDescriptionOffline;
    // The cup screen has its own descriptions, while the titles are shared.
    if (_screen == ToastScreen::cup) {
        description =
            isOnline ? Constants::ToastCupScreenDescriptionError : Constants::ToastCupScreenDescriptionOffline;
    }
    ui::ToastColors colors = ui::ToastColors::OfTheme();
    colors.BackgroundIconColor = ThemeColor(DailyThemeColorKey::dc_toast_offline_icon_background);
    colors.IconOfflineColor = ThemeColor(DailyThemeColorKey::dc_toast_offline_icon);
    const auto onClick = [this] {
        PlayClick();
        Close();
    };
    return {.TitleText = Shaped(Localized(isOnline ? Constants::ToastTitleError : Constants::ToastTitleOffline)),
            .DescriptionText = Shaped(Localized(description)),
            .OnClickEvent = WhileAlive(this, onClick),
            .OverrideColors = colors};
}

}  // namespace vellicor::daily
