#pragma once

#include <memory>

#include "engine/tween/Sequence.h"

namespace vellicor::ui::banners {

// The tweens of one holder, on two channels: one moves it, the other scales and fades it. A new sequence replaces the
// old one of its channel, so that repeated layouts never stack tweens.
class JexoBannerAnimations {
public:
    const Sequence::Pointer& AnimationSequence() const { return _animationSequence; }
    bool IsAnimated() const;

    void Move(Sequence::Pointer sequence, bool completeOld);
    void Animate(Sequence::Pointer sequence, bool completeOld);
    void ForceKill(bool complete);
    void Dispose() { ForceKill(false); }

private:
    Sequence::Pointer _moveSequence, _animationSequence;
};

}  // namespace vellicor::ui::banners
