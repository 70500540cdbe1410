/*
 * Decides whether the banner for today's level can appear, what a click on it does and when its
 * state goes to analytics. Show subscribes to session, language, date and migration events, checks
 * the state and has the view updated, and Hide takes the subscriptions back. CheckBannerState
 * fetches the controller without testing it, so Show and HandleSessionChanged make sure beforehand
 * that ReadyController finds one. _report remembers the last session and pack state, so that an
 * unchanged state isn't sent twice.
 */
#include "liveops/daily/ui/banners/DailyChallengeBannerLogic.h"

#include "core/utils/ApplicationUtils.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/DailyChallengeSettings.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/content/DailyChallengeCacheManager.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"
#include "platform/app/IJexoAppController.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::daily {

namespace {

// A controller that exists but isn't initialised counts as none, so callers need just one test for
// null.
Ref<DailyChallengeController> ReadyController() {
    const auto controller = DailyChallengeContext::GetInstance<DailyChallengeController>();
    return controller && controller->IsInitialized() ? controller : nullptr;
}

bool IsTodaysPackOnDevice(const DailyChallengeController& controller) {
    return controller.CacheManager().IsFileAndDataExists(
        controller.DataController().GetFileByDateWithRepeatableReplacement(DailyChallengeTimeManager::Today()));
}

}  // namespace

bool DailyChallengeBannerLogic::Show() {
    using Self = DailyChallengeBannerLogic;
    const auto controller = ReadyController();
    if (!controller) return false;
    // Drops earlier subscriptions, so that a second Show without a Hide between doesn't make the
    // handlers run twice.
    Hide();
    controller->InitializationData().JexoAppController->SessionStateChanged.Add(this, &Self::HandleSessionChanged);
    controller->InitializationData().LocalizationController->OnLanguageChange.Add(this, &Self::OnViewChanged);
    controller->OnDateChanged.Add(this, &Self::OnViewChanged);
    controller->DataController().MigrationCompleted.Add(this, &Self::OnViewChanged);
    CheckBannerState();
    ViewChanged();
    return true;
}

void DailyChallengeBannerLogic::Hide() {
    const auto controller = ReadyController();
    if (!controller) return;
    const DailyChallengeInitializationData& host = controller->InitializationData();
    if (host.JexoAppController) host.JexoAppController->SessionStateChanged.RemoveAll(this);
    if (host.LocalizationController) host.LocalizationController->OnLanguageChange.RemoveAll(this);
    controller->OnDateChanged.RemoveAll(this);
    controller->DataController().MigrationCompleted.RemoveAll(this);
}

void DailyChallengeBannerLogic::HandleSessionChanged(platform::JexoSessionState state) {
    if (state != platform::JexoSessionState::started || !ReadyController()) return;
    // Forgets the session so that the check reports even if nothing else has changed: with 5
    // remembered and 5 now it would stay silent, but -1 differs from 5.
    _report.CheckedBannerSessionId = -1;
    CheckBannerState();
}

void DailyChallengeBannerLogic::CheckBannerState() {
    const auto& controller = Service<DailyChallengeController>();
    const Report now{controller.AppStateSender()->SessionNumber(), IsTodaysPackOnDevice(controller)};
    // The new state is stored before the comparison, so the next check compares with this one
    // whether or not anything is sent.
    const Report before = std::exchange(_report, now);
    // Within session 5, a pack that arrives between two checks is reported as loading and then as
    // ready, while a third check adds nothing.
    if (now.CheckedBannerSessionId == before.CheckedBannerSessionId &&
        now.IsPackageExistOnShow == before.IsPackageExistOnShow) {
        return;
    }
    const LoadingState state = now.IsPackageExistOnShow ? LoadingState::ready : LoadingState::loading;
    // The local setting overrides the state that is sent, but the comparison above still goes by
    // the pack on the device.
    const bool isLocal = Service<DailyChallengeSettings>().UseCustomKiv;
    DailyChallengeAnalytics::DailyChallengeBanner(isLocal ? LoadingState::local : state);
}

void DailyChallengeBannerLogic::Click() {
    const auto controller = ReadyController();
    if (!controller) return;
    const DateTime today = DailyChallengeTimeManager::Today();
    const float progress = controller->GetProgressForDay(today);
    const bool isLocal = Service<DailyChallengeSettings>().UseCustomKiv;
    const bool isSolved = IsComplete(progress), isPlayable = isLocal || IsTodaysPackOnDevice(*controller);
    // Listeners get true when the click leads to the calendar and false when it starts the level.
    // They hear of it before either happens.
    OnBannerClick(isSolved || !isPlayable);

    // This comes first, so a solved day opens the calendar even if its pack is on the device and
    // could be played again.
    if (isSolved) {
        PlayClick();
        controller->Ui().OpenCalendar(ShowCalendarPlacement::banner, {.ResetSelectedMonth = true});
    } else if (isPlayable) {
        PlayClick();
        // The date is stored before the request, so that it is already in place when the request
        // is handled.
        controller->LastRequestedLevelDate = today;
        controller->AppStateSender()->RequestLevelStart(today, progress, PlayClickSource::banner, isLocal);
    } else {
        // The calendar's Play button fetches the pack, or says why it can't.
        if (!ApplicationUtils::IsInternetConnection()) {
            DailyChallengeAnalytics::DailyChallengeNoContent(PopupReason::no_internet);
        }
        controller->Ui().OpenCalendar(ShowCalendarPlacement::banner,
                                      {.ResetSelectedMonth = true, .AutoClickPlay = true});
    }
}

}  // namespace vellicor::daily
