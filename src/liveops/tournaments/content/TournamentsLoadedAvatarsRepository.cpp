/*
 * Keeps two maps in step: one from an avatar to its shared picture, the other from a view to the
 * avatar it holds. When a view takes another avatar or lets go, the holders are searched, and a
 * picture without a holder goes to the release callback.
 */
#include "liveops/tournaments/content/TournamentsLoadedAvatarsRepository.h"

#include <algorithm>

namespace vellicor::tournaments {

using Picture = TournamentsLoadedAvatarsRepository::Picture;

Picture TournamentsLoadedAvatarsRepository::AddLoadedAvatar(uint32_t avatarId, const Object* caller,
                                                            const Picture& sprite) {
    // Without an id, a view or a picture, nothing is stored or released.
    if (avatarId == 0 || !caller || !sprite) return sprite;
    // The first picture stays. If one view stored P for avatar 7 and another brings Q, the second
    // gets P, and Q is released below.
    const Picture shared = _avatarIdAndSprite.try_emplace(avatarId, sprite).first->second;
    Hold(avatarId, caller);
    if (shared != sprite) _release(sprite);
    return shared;
}

Picture TournamentsLoadedAvatarsRepository::TryGetLoadedAvatar(uint32_t avatarId, const Object* caller) {
    const auto found = _avatarIdAndSprite.find(avatarId);
    if (found == _avatarIdAndSprite.end()) return nullptr;
    const Picture picture = found->second;
    if (caller) Hold(avatarId, caller);
    return picture;
}

void TournamentsLoadedAvatarsRepository::RemoveLoadedAvatar(uint32_t avatarId, const Object* caller,
                                                            const Picture& sprite) {
    const auto held = _callerAndAvatarId.find(caller);
    // A late call for an avatar that the view has since replaced changes nothing. The picture is
    // only tested for null.
    if (!sprite || held == _callerAndAvatarId.end() || held->second != avatarId) return;
    _callerAndAvatarId.erase(held);
    ReleaseIfUnused(avatarId);
}

void TournamentsLoadedAvatarsRepository::UnloadAll() {
    // Both maps are empty before the first release, so a callback that re-enters finds nothing to
    // release twice.
    _callerAndAvatarId.clear();
    for (const auto& [avatarId, picture] : std::exchange(_avatarIdAndSprite, {})) _release(picture);
}

void TournamentsLoadedAvatarsRepository::Hold(uint32_t avatarId, const Object* caller) {
    // The entry of a new view starts as 0, which has no picture to release. If the view takes the
    // same avatar again, it still counts as its holder, so the picture stays.
    ReleaseIfUnused(std::exchange(_callerAndAvatarId[caller], avatarId));
}

void TournamentsLoadedAvatarsRepository::ReleaseIfUnused(uint32_t avatarId) {
    if (std::ranges::any_of(_callerAndAvatarId, [&](const auto& held) { return held.second == avatarId; })) return;
    if (const auto entry = _avatarIdAndSprite.extract(avatarId)) _release(entry.mapped());
}

}  // namespace vellicor::tournaments
