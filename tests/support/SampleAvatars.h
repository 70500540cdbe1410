/*
 * Plays the avatar controller of a tournaments host: it hands out animal pictures from the served
 * bundle and notes which avatars were loaded, released, cached, claimed or worn. Both ways to load
 * end in Answer, which picks the picture and either calls back at once or queues the call. A test
 * sets the public flags before the request that they should affect.
 */
#pragma once

#include <array>

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Sprite.h"
#include "liveops/tournaments/TournamentsHost.h"
#include "services/ContentService.h"

namespace vellicor::tests {

// The avatars of a host that has them, which this game does not. A row without an avatar id gets one by its name.
class SampleAvatars : public tournaments::IPlayerAvatarController {
public:
    bool AreSpecialEnabled = true;
    bool Fails = false;
    bool HoldsAnswers = false;
    // Nothing here runs or empties this list; the test calls its entries itself.
    std::vector<Action> HeldAnswers;
    std::vector<uint32_t> Loaded;  // the ids that were asked for without a name
    std::vector<std::string> Released;
    std::vector<std::vector<uint32_t>> Cached;
    std::vector<uint32_t> Claimed, Worn;

    std::shared_ptr<Sprite> Picture(size_t number) const {
        // The remainder keeps the index in range: 10 gives the fox, as 10 % 8 is 2.
        static constexpr std::array Animals{"cat", "lion", "fox", "panda", "frog", "rabbit", "bear", "koala"};
        return _art->Get<Sprite>(std::string("avatars/") + Animals[number % Animals.size()]);
    }

    bool AreAvatarsEnabled() override { return true; }
    bool AreSpecialAvatarsEnabled() override { return AreSpecialEnabled; }
    std::shared_ptr<Template> AvatarViewTemplate() override {
        return App().GetAssets().Get<Template>("tournaments/avatar");
    }
    std::shared_ptr<Sprite> DefaultAvatarSprite() override { return _art->Get<Sprite>("avatars/empty"); }
    void LoadAvatar(uint32_t avatarId, OnAvatar callback) override {
        Loaded.push_back(avatarId);
        Answer(avatarId, std::move(callback));
    }
    void LoadAvatar(const std::string& userName, bool, uint32_t avatarId, OnAvatar callback) override {
        // Without an id the name must not be empty, since at(0) throws. "Ann" gives 3 + 65 = 68
        // and, as 68 % 8 is 4, the frog.
        Answer(avatarId ? avatarId : userName.size() + static_cast<unsigned char>(userName.at(0)), std::move(callback));
    }
    int GetUserStage(const std::string&, bool) override { return 0; }
    void ReleaseAvatar(const std::shared_ptr<Sprite>& sprite) override { Released.push_back(sprite->Name()); }
    void CacheAvatars(const std::vector<uint32_t>& cachedAvatars) override { Cached.push_back(cachedAvatars); }
    void ClaimAvatar(uint32_t avatarId, const std::string&) override { Claimed.push_back(avatarId); }
    void SetAvatar(uint32_t avatarId) override { Worn.push_back(avatarId); }

private:
    void Answer(size_t number, OnAvatar callback) {
        // Fails is read now, when the request is made, so changing it later leaves a held answer
        // as it was.
        const Action answer = [callback, picture = Fails ? nullptr : Picture(number)] {
            callback(picture != nullptr, picture);
        };
        HoldsAnswers ? HeldAnswers.push_back(answer) : answer();
    }

    std::shared_ptr<Bundle> _art =
        App().GetAssets().Open(services::ServedFolder() + "/resources/tournament_default.bundle");
};

}  // namespace vellicor::tests
