/*
 * Stands between the tournaments and the host's avatar controller: it shares loaded pictures among
 * subscribers and finds the avatars that a leaderboard offers. A load tries the repository first
 * and then the host, whose answer goes through Delivery into the repository. When HasAvatars is
 * false, loads, claims and changes don't reach the host, and the getters that depend on it return
 * null, zero or nothing.
 */
#include "liveops/tournaments/content/TournamentsAvatarController.h"

#include <algorithm>

#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentEvent.h"

namespace vellicor::tournaments {

// The repository gets a callback for giving pictures back, so it needs no knowledge of the host.
TournamentsAvatarController::TournamentsAvatarController(TournamentsController& controller,
                                                         Ref<IPlayerAvatarController> playerAvatarController)
    : _tournamentsController(controller),
      _playerAvatarController(std::move(playerAvatarController)),
      _loadedAvatarsRepository(
          [this](const std::shared_ptr<Sprite>& sprite) { _playerAvatarController->ReleaseAvatar(sprite); }) {}

void TournamentsAvatarController::Initialize() {
    _tournamentsController.TournamentUpdated.Add(this, &TournamentsAvatarController::CacheSpecialAvatars);
}

bool TournamentsAvatarController::HasAvatars() const {
    // The host's controller may be null, so that is tested before it is asked anything.
    return _playerAvatarController && _playerAvatarController->AreAvatarsEnabled() &&
           _playerAvatarController->AreSpecialAvatarsEnabled();
}

void TournamentsAvatarController::CacheSpecialAvatars() {
    const auto tournament = _tournamentsController.CurrentTournament();
    if (!tournament || !HasAvatars()) return;
    const size_t known = _cachedSpecialAvatars.size();
    for (const auto& [board, avatars] : tournament->AvailableAvatars) {
        for (const TournamentsAvatarInfo& avatar : avatars) {
            // An avatar offered on several boards is stored once. The list only grows, so ids from
            // earlier tournaments stay in it.
            if (std::ranges::count(_cachedSpecialAvatars, avatar.Id) == 0) _cachedSpecialAvatars.push_back(avatar.Id);
        }
    }
    // The host is called only if something new was found. With 3 known ids and an offer of 2 of
    // them plus 1 new one, the list grows to 4, and all 4 are sent.
    if (_cachedSpecialAvatars.size() > known) _playerAvatarController->CacheAvatars(_cachedSpecialAvatars);
}

// ---- Pictures ----

// Returns the callback for the host's answer. The picture is shared under `sharedId`, unless that is 0.
IPlayerAvatarController::OnAvatar TournamentsAvatarController::Delivery(uint32_t sharedId, Ref<Object> subscriber,
                                                                        OnLoaded onSuccess, Action onFailure) {
    // The arguments are captured by copy, because the answer may come after the loading call has
    // returned.
    return WhileAlive(this, [=, this](bool success, const std::shared_ptr<Sprite>& sprite) {
        const bool isLoaded = success && sprite;
        // Without a subscriber there is nobody to unload the picture later, so it goes straight
        // back to the host and neither callback runs. A caller that wants an answer must therefore
        // pass a subscriber.
        if (!subscriber) return isLoaded ? _playerAvatarController->ReleaseAvatar(sprite) : void();
        if (!isLoaded) return Call(onFailure);
        // Two loads of one id can be under way at once, so the caller gets the picture that the
        // repository returns, not the one that has just arrived.
        onSuccess(_loadedAvatarsRepository.AddLoadedAvatar(sharedId, subscriber.Get(), sprite));
    });
}

void TournamentsAvatarController::LoadAvatar(uint32_t avatarId, OnLoaded onSuccess, Ref<Object> subscriber,
                                             Action onFailure) {
    if (!HasAvatars()) return Call(onFailure);
    // For a picture that is already shared, onSuccess runs before this method returns, so callers
    // must be ready for it within the call.
    if (auto loaded = _loadedAvatarsRepository.TryGetLoadedAvatar(avatarId, subscriber.Get())) return onSuccess(loaded);
    _playerAvatarController->LoadAvatar(avatarId, Delivery(avatarId, subscriber, onSuccess, onFailure));
}

void TournamentsAvatarController::LoadAvatar(const std::string& userName, bool isPlayer, uint32_t avatarId,
                                             Ref<Object> subscriber, OnLoaded onSuccess) {
    if (!HasAvatars()) return;
    // The player may choose another avatar at any time, so the host is always asked for it.
    const uint32_t sharedId = isPlayer ? 0 : avatarId;
    // For the player with avatar 7 the shared id is 0, though the host is still given 7. For
    // anyone else 7 serves as both.
    if (auto loaded = _loadedAvatarsRepository.TryGetLoadedAvatar(sharedId, subscriber.Get())) return onSuccess(loaded);
    // The failure action is empty, so a caller of this overload isn't told of a failed load.
    _playerAvatarController->LoadAvatar(userName, isPlayer, avatarId, Delivery(sharedId, subscriber, onSuccess, {}));
}

void TournamentsAvatarController::UnloadAvatarSprite(uint32_t avatarId, const Object* subscriber,
                                                     const std::shared_ptr<Sprite>& sprite) {
    if (HasAvatars()) _loadedAvatarsRepository.RemoveLoadedAvatar(avatarId, subscriber, sprite);
}

void TournamentsAvatarController::UnloadAllAvatars() {
    if (HasAvatars()) _loadedAvatarsRepository.UnloadAll();
}

std::shared_ptr<Sprite> TournamentsAvatarController::GetDefaultAvatarSprite() const {
    return HasAvatars() ? _playerAvatarController->DefaultAvatarSprite() : nullptr;
}

std::shared_ptr<Template> TournamentsAvatarController::GetAvatarViewTemplate() const {
    return HasAvatars() ? _playerAvatarController->AvatarViewTemplate() : nullptr;
}

int TournamentsAvatarController::GetUserStage(const std::string& userName, bool isPlayer) const {
    return HasAvatars() ? _playerAvatarController->GetUserStage(userName, isPlayer) : 0;
}

// ---- Rewards ----

std::optional<TournamentsAvatarInfo> TournamentsAvatarController::GetAvatarInfoForLeaderboard(
    LeaderboardType type) const {
    // HasAvatars isn't tested here, so this tells what the tournament offers even while the host
    // has avatars switched off. TryGetAvatarForLeaderboard adds that test.
    const auto tournament = _tournamentsController.CurrentTournament();
    if (!tournament) return std::nullopt;
    const auto offered = tournament->AvailableAvatars.find(type);
    // A board that is missing and a board with an empty list give the same answer, and front needs
    // at least one entry. Further avatars of a board are ignored.
    if (offered == tournament->AvailableAvatars.end() || offered->second.empty()) return std::nullopt;
    return offered->second.front();
}

std::optional<TournamentsAvatarInfo> TournamentsAvatarController::TryGetAvatarForLeaderboard(
    LeaderboardType type) const {
    return HasAvatars() ? GetAvatarInfoForLeaderboard(type) : std::nullopt;
}

std::optional<TournamentsAvatarInfo> TournamentsAvatarController::TryGetAvatarToReceiveForUser(LeaderboardType type,
                                                                                               int rank) const {
    const auto avatar = TryGetAvatarForLeaderboard(type);
    // A rank that doesn't earn the avatar gets the same empty result as a board without one.
    return avatar && avatar->IsAvailableFor(rank) ? avatar : std::nullopt;
}

void TournamentsAvatarController::ClaimAvatar(uint32_t avatarId) {
    if (HasAvatars()) _playerAvatarController->ClaimAvatar(avatarId, Constants::ModuleName);
}

void TournamentsAvatarController::SetAvatar(uint32_t avatarId) {
    if (HasAvatars()) _playerAvatarController->SetAvatar(avatarId);
}

}  // namespace vellicor::tournaments
