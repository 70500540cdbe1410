/*
 * Replaces and kills the sequences of two independent channels. Move and Animate empty their
 * channel before they store the new sequence, so whatever an old completion callback started there
 * is killed too. A null sequence just leaves the channel empty.
 */
#include "ui/banners/JexoBannerAnimations.h"

#include <utility>

namespace vellicor::ui::banners {

namespace {

// A completion callback may start another sequence on the same channel.
void EmptyChannel(Sequence::Pointer& channel, bool complete) {
    while (Sequence::Pointer old = std::exchange(channel, nullptr)) old->Kill(complete);
}

// A sequence that has ended stays in its channel until the next one comes, so the pointer alone
// doesn't tell.
bool IsRunning(const Sequence::Pointer& channel) {
    return channel && channel->IsActive();
}

}  // namespace

bool JexoBannerAnimations::IsAnimated() const {
    return IsRunning(_moveSequence) || IsRunning(_animationSequence);
}

void JexoBannerAnimations::Move(Sequence::Pointer sequence, bool completeOld) {
    EmptyChannel(_moveSequence, completeOld);
    _moveSequence = std::move(sequence);
}

void JexoBannerAnimations::Animate(Sequence::Pointer sequence, bool completeOld) {
    EmptyChannel(_animationSequence, completeOld);
    _animationSequence = std::move(sequence);
}

void JexoBannerAnimations::ForceKill(bool complete) {
    EmptyChannel(_animationSequence, complete);
    EmptyChannel(_moveSequence, complete);
}

}  // namespace vellicor::ui::banners
