/*
 * Grows the board's frame from its base scale to one that covers the picture's frame. Play works
 * out the final scale once, at the start, so later changes to the target aren't followed.
 */
#include "game/win/LevelBorderMoveOutAnimation.h"

#include <algorithm>
#include <limits>

#include "engine/tween/Tween.h"
#include "game/win/LevelBorderBase.h"

namespace vellicor::game {

void LevelBorderMoveOutAnimation::Play(IWinBorder& winBorder, Vec3 baseScale, Action onComplete) {
    _isPlaying = true;
    const Vec3 fullScale = FullScale(winBorder, baseScale);
    auto show = [border = Ref<Node>(_spriteRenderer->GetNode()), baseScale, fullScale](float progress) {
        // The clamp keeps an ease that swings past 1 from driving the frame beyond its full scale.
        if (border) border->SetScale(Lerp(baseScale, fullScale, std::clamp(progress, 0.0f, 1.0f)));
    };
    _tween = Tween::Value(0.0f, 1.0f, _duration, show)->SetEase(_ease)->SetLink(_owner);
    _tween->OnComplete(this, [this, onComplete = std::move(onComplete)] {
        // The state is settled before onComplete, which therefore already sees a finished
        // animation.
        _tween = nullptr;
        _isPlaying = false;
        _isFinished = true;
        Call(onComplete);
    });
}

Vec3 LevelBorderMoveOutAnimation::FullScale(IWinBorder& winBorder, Vec3 baseScale) const {
    const Vec2 target = winBorder.GetSpriteRenderer()->WorldBounds().Size();
    const Vec2 border = _spriteRenderer->LocalBounds().Size();
    const Vec3 parent = _parent->WorldScale();
    auto factor = [this](float wanted, float own) {
        // With an overshoot of 1, a target of 12 and an own size of 10 give 1.2; a target of 8
        // gives 0.8, raised to 1, so the frame doesn't shrink.
        const float ratio = own > std::numeric_limits<float>::denorm_min() ? wanted / own : 1;
        return std::max(_overshoot * ratio, 1.0f);
    };
    return {baseScale.x * factor(target.x, border.x * baseScale.x * parent.x),
            baseScale.y * factor(target.y, border.y * baseScale.y * parent.y), baseScale.z};
}

void LevelBorderMoveOutAnimation::Kill() {
    SafeKill(std::exchange(_tween, nullptr));
    _isPlaying = false;
    _isFinished = true;
}

}  // namespace vellicor::game
