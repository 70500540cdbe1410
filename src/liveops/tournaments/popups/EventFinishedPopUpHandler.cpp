/*
 * Chooses what the player sees when a tournament finishes, and makes sure that it ends on each
 * path. ProceedPopUp tries to show something, and ends the tournament itself if nothing opens.
 * Prizes run as a chain of callbacks: medals first, then avatars, then the end of the tournament
 * and the caller's onClosed. A step with nothing to show passes control on to the next at once.
 */
#include "liveops/tournaments/popups/EventFinishedPopUpHandler.h"

#include "engine/Log.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/content/TournamentsBundleData.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/popups/SliderPopupWrappers.h"
#include "liveops/tournaments/popups/TournamentsFinishedWithAwards.h"
#include "liveops/tournaments/server/AppInfoProvider.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

namespace {

// Takes the member to read as a pointer, so medals and avatars share one loop. The ids 7, 0, 3, 7
// give 7, 3.
template <class Prize>
std::vector<uint32_t> DistinctIds(const std::vector<Prize>& prizes, uint32_t Prize::*id) {
    std::vector<uint32_t> ids;
    for (const Prize& prize : prizes) {
        if (prize.*id != 0 && std::ranges::find(ids, prize.*id) == ids.end()) ids.push_back(prize.*id);
    }
    return ids;
}

}  // namespace

std::vector<uint32_t> TournamentsPopupHelper::GetMedalsIds(const TournamentEvent& currentEvent) {
    return DistinctIds(currentEvent.Achievements, &AchievementInfo::AwardResourceId);
}

std::vector<uint32_t> TournamentsPopupHelper::GetAvatarsIds(const TournamentEvent& currentEvent) {
    return DistinctIds(currentEvent.AchievedAvatars, &TournamentsAchievementAvatarInfo::Id);
}

bool EventFinishedPopUpHandler::ProceedPopUp(const Tournament& currentEvent, Action onClosed) {
    // While answers are skipped, the finish is on the screen already.
    if (!currentEvent->IsFinished || currentEvent->SkipTournamentUpdate) return false;
    try {
        // True means that the popup chain has taken over and will end the tournament. onClosed may
        // even have run by now, if there were no medals and the avatars couldn't be shown.
        if (TryShow(currentEvent, onClosed)) return true;
    } catch (const std::exception& error) {
        LogWarning(std::string("The tournament ends without its popup: ") + error.what());
    }
    // Reached after a false result as well as after an exception. onClosed isn't called here; the
    // false result tells the caller that there is nothing to wait for.
    Controller.EventController->FinishEventAndClearFinishData();
    return false;
}

bool EventFinishedPopUpHandler::TryShow(const Tournament& tournament, const Action& onClosed) {
    const bool isLocked = !tournament->Data.Progress().HasFlag(TournamentFlags::GradualConditionsPassed);
    const auto showSimple = [&](bool asLocked) {
        return TournamentsUiPopupWrapperFinishSimple(Controller).Show(Windows(), asLocked, onClosed);
    };
    // A locked player who is not due this message goes on to the checks below, and can still get
    // prizes.
    if (isLocked && NeedShowNextTimePopUp(*tournament)) return showSimple(true);
    if (!tournament->IsCalibrated()) return false;
    if (tournament->HasAchievements() || tournament->HasAchievedAvatars()) {
        return ShowRewardsPopup(tournament, onClosed);
    }
    // Calibrated but without a prize: the same simple popup, in its unlocked form.
    return NeedShowNextTimePopUp(*tournament) && showSimple(false);
}

// A player who has ignored the tournament, or who comes back days after its end, is not bothered.
bool EventFinishedPopUpHandler::NeedShowNextTimePopUp(const TournamentEvent& tournament) const {
    const bool tookPart = tournament.Data.VisitedLeaderboards() || tournament.HasPoints;
    const int64_t sinceEnd = Controller.TimeStampController->ServerTimeStamp() - tournament.FinishDate;
    // A forced popup skips both conditions. Otherwise an age of exactly the limit still counts as
    // recent.
    return tournament.ForceShowFinishPopUp || (tookPart && sinceEnd <= AppInfoProvider::NextTimePopUpSkipInSeconds);
}

bool EventFinishedPopUpHandler::ShowRewardsPopup(const Tournament& tournament, const Action& onClosed) {
    const std::vector<uint32_t> medals = TournamentsPopupHelper::GetMedalsIds(*tournament);
    // Achievements whose resource ids are all 0 leave the list empty. With no avatars either,
    // there is no popup and ProceedPopUp ends the tournament.
    if (medals.empty() && TournamentsPopupHelper::GetAvatarsIds(*tournament).empty()) return false;

    // This comes before the first Show, because a Show that fails returns false and makes
    // ProceedPopUp end the tournament right away.
    Controller.EventController->OnEventEndedPopUpShown();
    // The callback holds its own share of the tournament, so it still has the right one when the
    // popup closes. It does nothing once this handler is gone.
    const Action goOn = WhileAlive(this, [this, tournament, onClosed] { OnMedalsPopupClosed(tournament, onClosed); });
    if (!medals.empty()) return TournamentsUiPopupWrapperAwards(Controller).Show(Windows(), medals, goOn);
    goOn();
    return true;
}

void EventFinishedPopUpHandler::OnMedalsPopupClosed(const Tournament& tournament, const Action& onClosed) {
    const Action end = WhileAlive(this, [this, tournament, onClosed] {
        // The tournament ends first, so onClosed already runs in the state after it.
        Controller.EventController->OnAwardPopUpClosed(tournament);
        Call(onClosed);
    });
    // Either the avatar popup calls end when it closes, or it didn't open and end runs here.
    if (!ShowAvatars(tournament, end)) end();
}

bool EventFinishedPopUpHandler::ShowAvatars(const Tournament& tournament, Action onClose) {
    const Ref avatars = Controller.AvatarController.get();
    const std::vector<uint32_t> ids = TournamentsPopupHelper::GetAvatarsIds(*tournament);
    const auto bundle = Controller.UiController->Bundle();
    ui::IWindowsManager* manager = Controller.UiController->WindowsManager();
    // Each of these is needed to open the window. Returning false leaves the ending to the caller,
    // which has kept its own copy of the callback.
    if (ids.empty() || !avatars->HasAvatars() || !bundle || !manager) return false;

    const TournamentAvatarsPopUpSettings settings{
        {{tournament, Controller.UiController->TopScreenId(), std::move(onClose), Sorting()},
         ids,
         bundle->AwardPageTemplateAvatar},
        [avatars](uint32_t avatarId) { avatars->SetAvatar(avatarId); }};
    return manager->Open<TournamentsFinishedWithAvatars>(settings, true);
}

}  // namespace vellicor::tournaments
