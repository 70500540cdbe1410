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
    Data.AwardsManager->Pictures().ProvideSprite(medalId, type, std::move(onLoaded), {});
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
