/*
 * Starts the daily challenge level of a date: it creates the level, makes it the current one,
 * reports the start and opens either the game or the win screen. If no level can be created, a
 * popup offers to close it or, where the data has a second button, to get help. The date, the
 * source and the level id of the last started level stay in this object, and the placement is
 * worked out from that source.
 */
#include "liveops/adapters/daily/DailyChallengeAppStateSender.h"

#include "app/sound/SoundManager.h"
#include "core/di/ProjectContext.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "liveops/adapters/daily/DailyChallengeClientAnalytics.h"
#include "liveops/daily/DailyChallengeJexoPopupData.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "platform/app/IJexoAppController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/popups/JexoPopupController.h"

namespace vellicor::adapters {

int DailyChallengeAppStateSender::SessionNumber() {
    return _services.AppController->SessionNumber();
}

std::string DailyChallengeAppStateSender::GetDcPlacement() {
    return DailyChallengeClientAnalytics::GetPlacement(_source);
}

std::string DailyChallengeAppStateSender::DcDateToLocKey(const DateTime& date) {
    return daily::MonthTextKey(daily::Constants::MonthForBannerAndWinScreen, date);
}

void DailyChallengeAppStateSender::RequestLevelStart(DateTime date, float progress, PlayClickSource source,
                                                     game::LevelOpeningCallbacks callbacks) {
    const auto level = levels::LevelModel::TryCreateForDailyChallengeLevel(date);
    if (!level) {
        return RequestLevelStartError(date, daily::DailyChallengeJexoPopupDataProvider::GetSmthWrongPopupData(), {});
    }
    // The date changes only together with the level, or the level from before would be credited to this date.
    _currentDate = date;
    // Has to be set before the screens are opened below, because GetDcPlacement reads it.
    _source = source;
    _services.MainModel->CurrentLevelModel = level;
    if (source == PlayClickSource::win_screen) level->Data->Placement = "win";
    // Zero stands for no progress given: with 0 passed and 0.4 saved, 0.4 is reported, while a
    // passed 0.7 is kept.
    if (progress == 0) progress = level->Data->Progress();
    // The start is reported for a completed level too, before its win screen opens.
    OnLevelStarted(date, progress, source, std::to_string(level->Data->OrvilId));

    if (!level->Data->IsCompleted) {
        return _services.GamePlayController->OpenGame(level, false, GetDcPlacement(), std::move(callbacks));
    }
    // A completed level with progress 0.9 is first reported as 1, so that the progress agrees with
    // the win screen. At 1 nothing more is sent.
    if (progress < 1) LevelProgressChanged(date, 1);
    _services.GamePlayController->OpenWin(level, GetDcPlacement(), std::move(callbacks));
}

void DailyChallengeAppStateSender::OnLevelStarted(DateTime date, float progress, PlayClickSource source,
                                                  std::string levelId) {
    // Stored before the start is reported, so that whoever reacts to the report finds the new id.
    _levelId = std::move(levelId);
    LevelStarted(date, progress, source);
}

void DailyChallengeAppStateSender::RequestLevelStartError(DateTime, const std::shared_ptr<ui::JexoPopupData>& popupData,
                                                          const std::shared_ptr<IFallbackData>&) {
    // The texts come from the given data, but the clicks lead to this object's own handlers. They
    // are wrapped in WhileAlive because the popup may outlast this object.
    const ui::JexoPopupButtonData close{popupData->Button1Data.ButtonTextKey,
                                        WhileAlive(this, &DailyChallengeAppStateSender::OnErrorPopupClosed)};
    std::optional<ui::JexoPopupButtonData> help = popupData->Button2Data;
    if (help) help->ButtonClick = WhileAlive(this, &DailyChallengeAppStateSender::OnHelpClicked);
    ProjectContext::GetInstance<ui::WindowsManager>()->Open<ui::JexoPopupController>(
        std::make_shared<ui::JexoPopupData>(popupData->TitleKey, popupData->TextKey, popupData->ScreenId, close, help),
        true);
}

void DailyChallengeAppStateSender::OnErrorPopupClosed() {
    _services.SoundManager->PlayButtonClick();
    ProjectContext::GetInstance<ui::WindowsManager>()->Close<ui::JexoPopupController>(true);
}

// Opens the help centre and does not close the popup itself, as OnErrorPopupClosed does.
void DailyChallengeAppStateSender::OnHelpClicked() {
    _services.SoundManager->PlayButtonClick();
    _services.HelpDesk->ShowHelpCenter(0);
}

}  // namespace vellicor::adapters
