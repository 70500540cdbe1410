#pragma once

#include "liveops/awards/records/AwardModels.h"
#include "liveops/tournaments/TournamentsSubControllerBase.h"
#include "liveops/tournaments/model/TournamentsAvatarInfo.h"

namespace vellicor::tournaments {

// Claims what the player has won, and fetches the trophies' pictures from the awards service.
class TournamentsAwardsController : public TournamentsSubControllerBase {
public:
    using TournamentsSubControllerBase::TournamentsSubControllerBase;

    // The callback may run at once, or never. A caller that receives a picture owes one UnloadMedalSprite.
    void LoadMedalSprite(uint32_t medalId, awards::AwardResourceType type,
                         std::function<void(const std::shared_ptr<Sprite>&)> onLoaded);
    void UnloadMedalSprite(const std::shared_ptr<Sprite>& sprite);
    void TryLoadTrophyAssets(const TournamentsResponseTournamentData& record);  // puts the thumbnails on the disk

    void ApplyAchievements(const std::vector<AchievementInfo>& achievements);
    void ApplyAchievedAvatars(const std::vector<TournamentsAchievementAvatarInfo>& avatars);

private:
    void OnCatalogUpdated(bool isCurrent);

    std::vector<Action> _waitingForCatalog;
};

}  // namespace vellicor::tournaments
