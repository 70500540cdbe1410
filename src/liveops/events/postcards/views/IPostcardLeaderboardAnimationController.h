#pragma once

#include "engine/drawing/Image.h"

namespace vellicor::events {

struct PostcardAnimationData {
    Ref<Image> BackgroundImage, PostcardImage;
    uint32_t EventType = 0, EventId = 0, Stage = 0;
};

// Lets a game bring finished postcards to life. Starts and stops may come in any order. As it stands, it does nothing.
class IPostcardLeaderboardAnimationController {
public:
    virtual ~IPostcardLeaderboardAnimationController() = default;

    virtual void Initialize() {}  // once for each card
    virtual void StartAnimation(const PostcardAnimationData& card) {}
    virtual void StopAnimation(const PostcardAnimationData& card) {}
    virtual void FinalizeAnimation(const PostcardAnimationData& card) {}  // the card is destroyed
};

}  // namespace vellicor::events
