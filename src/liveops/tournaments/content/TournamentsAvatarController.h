#pragma once

#include "liveops/tournaments/TournamentsHost.h"
#include "liveops/tournaments/content/TournamentsLoadedAvatarsRepository.h"
#include "liveops/tournaments/model/TournamentsAvatarInfo.h"

namespace vellicor::tournaments {

class TournamentsController;

// The module's way to the host's avatars. If the host has none, or has switched them off, every look-up finds nothing
// and every action does nothing.
//
// A subscriber is the view that shows a picture. Once it is destroyed, the answers to its requests are dropped.
class TournamentsAvatarController : public Object {
public:
    using OnLoaded = std::function<void(const std::shared_ptr<Sprite>&)>;

    TournamentsAvatarController(TournamentsController& controller, Ref<IPlayerAvatarController> playerAvatarController);
    void Initialize();

    bool HasAvatars() const;

    void LoadAvatar(uint32_t avatarId, OnLoaded onSuccess, Ref<Object> subscriber, Action onFailure = {});
    // Loads the picture of a leaderboard's row. A failure is not reported.
    void LoadAvatar(const std::string& userName, bool isPlayer, uint32_t avatarId, Ref<Object> subscriber,
                    OnLoaded onSuccess);
    void UnloadAvatarSprite(uint32_t avatarId, const Object* subscriber, const std::shared_ptr<Sprite>& sprite);
    void UnloadAllAvatars();

    std::shared_ptr<Sprite> GetDefaultAvatarSprite() const;
    std::shared_ptr<Template> GetAvatarViewTemplate() const;  // a PlayerAvatarView
    int GetUserStage(const std::string& userName, bool isPlayer) const;

    // These return the avatar that a leaderboard of the current tournament offers. The first does so even while
    // avatars are off.
    std::optional<TournamentsAvatarInfo> GetAvatarInfoForLeaderboard(LeaderboardType type) const;
    std::optional<TournamentsAvatarInfo> TryGetAvatarForLeaderboard(LeaderboardType type) const;
    // Returns that avatar if this place wins it. Places count from 0.
    std::optional<TournamentsAvatarInfo> TryGetAvatarToReceiveForUser(LeaderboardType type, int rank) const;

    void ClaimAvatar(uint32_t avatarId);
    void SetAvatar(uint32_t avatarId);

private:
    void CacheSpecialAvatars();
    IPlayerAvatarController::OnAvatar Delivery(uint32_t sharedId, Ref<Object> subscriber, OnLoaded onSuccess,
                                               Action onFailure);

    TournamentsController& _tournamentsController;
    Ref<IPlayerAvatarController> _playerAvatarController;
    std::vector<uint32_t> _cachedSpecialAvatars;
    TournamentsLoadedAvatarsRepository _loadedAvatarsRepository;
};

}  // namespace vellicor::tournaments
