/*
 * Carries out what the goals ask of the game: opening a secret level, showing popups, playing a
 * sound. The services are looked up at each request instead of being held. The id of the requested
 * level is kept, since later reports about its start, progress and completion are sent under it.
 */
#include "liveops/adapters/goals/TodaysGoalsAppStateSender.h"

#include "app/common/Constants.h"
#include "app/sound/SoundManager.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/ParseWhole.h"
#include "game/window/GamePlayController.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "liveops/adapters/goals/TodaysGoalsEvents.h"
#include "liveops/goals/ui/popups/TodaysGoalsWhatsNewPopupVc.h"
#include "liveops/goals/uidata/TodaysGoalsPopupData.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "savedata/player/PlayerData.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/popups/JexoPopupController.h"

namespace vellicor::adapters {

int TodaysGoalsAppStateSender::LevelsComplete() {
    return ProjectContext::GetInstance<savedata::PlayerData>()->TotalCompletedLevelsCount();
}

// An id that doesn't parse, or one for which no level can be made, ends the request without any
// report, and the earlier level id and current level stay as they were.
void TodaysGoalsAppStateSender::RequestLevelStart(const std::string& levelId, const std::string& packId, float) {
    int id = 0;
    const auto level = ParseWhole(levelId, id) ? levels::LevelModel::TryCreateForTodaysGoalsLevel(id, packId) : nullptr;
    if (!level) return;
    // Stored before the game opens, because OnLevelStarted reads it once the level has loaded.
    _levelId = levelId;
    ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel = level;
    game::LevelOpeningCallbacks callbacks;
    callbacks.OnLevelLoaded = WhileAlive(this, &TodaysGoalsAppStateSender::OnLevelStarted);
    ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(level, false, app::Constants::Windows::TdgWidget,
                                                                      std::move(callbacks));
}

// Fills in the click actions on the caller's own data, so the popup must be opened after them. The
// first button closes the top window; the second is optional and leads to the help center.
void TodaysGoalsAppStateSender::RequestErrorPopup(const std::shared_ptr<goals::TodaysGoalsPopupData>& popupData) {
    popupData->Button1Data.ButtonClick = [] { ProjectContext::GetInstance<ui::WindowsManager>()->Back(); };
    if (popupData->Button2Data) {
        popupData->Button2Data->ButtonClick = [] {
            ProjectContext::GetInstance<platform::IJexoZendesk>()->ShowHelpCenter(0);
        };
    }
    ProjectContext::GetInstance<ui::WindowsManager>()->Open<ui::JexoPopupController>(
        std::shared_ptr<ui::JexoPopupData>(popupData), true);
}

void TodaysGoalsAppStateSender::RequestWhatsNewPopup() {
    ProjectContext::GetInstance<ui::WindowsManager>()->Open<goals::TodaysGoalsWhatsNewPopupVc>(true);
}

void TodaysGoalsAppStateSender::RequestClickSound() {
    ProjectContext::GetInstance<app::ISoundManager>()->PlayButtonClick();
}

std::vector<std::string> TodaysGoalsAppStateSender::GetClientGoalsForDebugMenu() {
    std::vector<std::string> ids;
    // Walks the kinds from 0 to tg_lvls_nohints, which is 6, and so lists seven names. The loop
    // relies on that kind being the last and on the values having no gaps; a kind added after it
    // would be missing from the menu.
    for (int kind = 0; kind <= static_cast<int>(TodaysGoalsEvents::tg_lvls_nohints); ++kind) {
        ids.push_back(EnumName(TodaysGoalsEvents{kind}));
    }
    return ids;
}

}  // namespace vellicor::adapters
