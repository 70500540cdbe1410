#pragma once

#include <map>

#include "engine/drawing/Sprite.h"

namespace vellicor::tournaments {

// Shares one picture among all the views that show an avatar, and gives it back when the last of them lets go. A view
// holds one picture at a time. Id 0 stands for no avatar and is never stored.
class TournamentsLoadedAvatarsRepository {
public:
    using Picture = std::shared_ptr<Sprite>;

    explicit TournamentsLoadedAvatarsRepository(std::function<void(const Picture&)> release)
        : _release(std::move(release)) {}

    // Returns the picture to show. If another view has brought one for this avatar meanwhile, it is that one, and the
    // given picture goes back.
    Picture AddLoadedAvatar(uint32_t avatarId, const Object* caller, const Picture& sprite);
    // Returns null if the avatar is not loaded. Otherwise the caller becomes a holder of the picture.
    Picture TryGetLoadedAvatar(uint32_t avatarId, const Object* caller);
    void RemoveLoadedAvatar(uint32_t avatarId, const Object* caller, const Picture& sprite);
    void UnloadAll();

private:
    void Hold(uint32_t avatarId, const Object* caller);
    void ReleaseIfUnused(uint32_t avatarId);

    std::function<void(const Picture&)> _release;
    std::map<uint32_t, Picture> _avatarIdAndSprite;
    std::map<const Object*, uint32_t> _callerAndAvatarId;
};

}  // namespace vellicor::tournaments
