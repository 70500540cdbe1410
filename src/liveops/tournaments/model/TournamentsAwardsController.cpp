/*
 * Hands the trophies and avatars of a tournament's result to the services that own them, and
 * fetches trophy pictures. A picture that can't be provided yet waits in a list until the next
 * catalogue update, which replays the whole list once. Nothing here remembers what was claimed:
 * the event controller keeps a result from being applied twice with its AchievementsApplied mark.
 */
#include "liveops/tournaments/model/TournamentsAwardsController.h"

#include "liveops/awards/AwardPictures.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/records/LegacyAwards.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/model/TournamentsHelper.h"

namespace vellicor::tournaments {

void TournamentsAwardsController::LoadMedalSprite(uint32_t medalId, awards::AwardResourceType type,
                                                  std::function<void(const std::shared_ptr<Sprite>&)> onLoaded) {
    // The catalogue may not know a trophy yet that the player has only just heard of.
    const auto waitForCatalog = [this, medalId, type, onLoaded] {
        // Only the first waiting request subscribes, so the handler is added once however many
        // pictures wait.
        if (_waitingForCatalog.empty()) {
            Data.AwardsManager->OnCatalogUpdated.Add(this, &TournamentsAwardsController::OnCatalogUpdated);
        }
        // The retry has no fallback, so a picture that still can't be provided isn't queued again.
        _waitingForCatalog.push_back([this, medalId, type, onLoaded] {
            Data.AwardsManager->Pictures().ProvideSprite(medalId, type, onLoaded, {});
        });
        Data.AwardsManager->Pictures().CacheSprite(medalId, type, true);
    };
    Data.AwardsManager->Pictures().ProvideSprite(medalId, type, onLoaded, WhileAlive(this, waitForCatalog));
}

void TournamentsAwardsController::OnCatalogUpdated(bool) {
    // The subscription and the list are both cleared before the loads run. A load that leads to a
    // new request then starts a fresh list and subscribes again, and doesn't change the list being
    // walked.
    Data.AwardsManager->OnCatalogUpdated.RemoveAll(this);
    for (const Action& load : std::exchange(_waitingForCatalog, {})) load();
}

// A view may be destroyed after the awards service.
void TournamentsAwardsController::UnloadMedalSprite(const std::shared_ptr<Sprite>& sprite) {
    if (Data.AwardsManager) Data.AwardsManager->Pictures().ReleaseSprite(sprite);
}

void TournamentsAwardsController::TryLoadTrophyAssets(const TournamentsResponseTournamentData& record) {
    if (!record.Info() || !Controller.EventController->HasTournament()) return;
    for (const auto& trophy : record.Info()->Trophies) {
        if (trophy.AwardResourceId == 0) continue;
        Data.AwardsManager->Pictures().CacheSprite(trophy.AwardResourceId, awards::AwardResourceType::Thumbnail, true);
    }
}

void TournamentsAwardsController::ApplyAchievements(const std::vector<AchievementInfo>& achievements) {
    for (const AchievementInfo& achievement : achievements) {
        // An entry without an award or a medal is skipped; the others still count.
        if (achievement.AwardResourceId == 0 || achievement.Medal == TrophyType::None) continue;
        Data.AwardsManager->ClaimAward(TournamentsHelper::GetClaimAwardModel(achievement.AwardResourceId));
        Controller.ApplyReward(TournamentsHelper::CreateAward(achievement, achievement.AwardResourceId));
    }
}

void TournamentsAwardsController::ApplyAchievedAvatars(const std::vector<TournamentsAchievementAvatarInfo>& avatars) {
    for (const TournamentsAchievementAvatarInfo& avatar : avatars) {
        if (avatar.Id == 0 || avatar.GiveType == TournamentsAvatarGiveType::None) continue;
        Controller.AvatarController->ClaimAvatar(avatar.Id);
    }
}

}  // namespace vellicor::tournaments
