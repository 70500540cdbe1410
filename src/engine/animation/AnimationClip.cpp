/*
 * Samples a track at a given time and works out a clip's short name and length.
 */
#include "engine/animation/AnimationClip.h"

#include <algorithm>

#include "engine/Math.h"

namespace vellicor::engine {

float AnimationTrack::At(float time) const {
    const std::vector<CurveKey>& keys = Keys.Keys();
    if (Between == Ease::Unset || keys.size() < 2) return Keys(time);
    // Finds the first key after the time, so the divisor below is above zero. With keys at 0 and
    // 0.25, a time of 0.1 gives a part of 0.4.
    auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::Time);
    if (next == keys.begin()) return keys.front().Value;
    if (next == keys.end()) return keys.back().Value;
    const CurveKey& from = *(next - 1);
    double part = (time - from.Time) / (next->Time - from.Time);
    return Lerp(from.Value, next->Value, static_cast<float>(Progress(Between, part)));
}

std::string_view AnimationClip::ShortName() const {
    std::string_view name = Name();
    // Without a slash, rfind returns npos, and adding 1 wraps to 0, which keeps the whole name.
    return name.substr(name.rfind('/') + 1);
}

float AnimationClip::Length() const {
    float length = _length;
    if (length <= 0) {
        for (const AnimationTrack& track : Tracks) length = std::max(length, track.Keys.Length());
    }
    return length;
}

}  // namespace vellicor::engine
