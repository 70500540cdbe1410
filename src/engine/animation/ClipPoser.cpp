/*
 * Writes a clip's values at a given time into node properties, and puts the original values back
 * where no track drives them any more. Show calls Bind when the clip changes, and Bind pairs each
 * track with a part through Find. Parts outlast the clip, so the Rest value read when a part was
 * made survives later changes of clip. Call HoldPose before a blend begins, since Show blends from
 * the held values.
 */
#include "engine/animation/ClipPoser.h"

#include "engine/Log.h"

namespace vellicor::engine {

void ClipPoser::Show(const std::shared_ptr<const AnimationClip>& clip, float time, float weight) {
    // This copy keeps the tracks alive if a Set below makes another clip the current one.
    std::shared_ptr<const AnimationClip> shown = clip;
    // True during a blend and for one call after it, so that parts without a track arrive exactly
    // at Rest.
    bool movesAll = std::exchange(_isBlending, weight < 1) || weight < 1;
    if (shown != _clip) {
        _clip = shown;
        Bind();
    }
    // Who is switched on or off by the clip may begin another one.
    for (size_t i = 0; i < _parts.size() && _clip == shown; ++i) {
        const Part& part = _parts[i];
        if (!part.Property || !(part.Track || movesAll)) continue;
        part.Property->Set(Blended(part, part.Track ? part.Track->At(time) : part.Rest, weight));
    }
}

void ClipPoser::HoldPose() {
    for (Part& part : _parts) {
        if (part.Property && !part.Property->IsGone()) part.Held = part.Property->Get();
    }
}

// Switches don't blend, and angles take the shorter way.
float ClipPoser::Blended(const Part& part, float value, float weight) {
    if (weight >= 1 || part.Name == "active") return value;
    // From a held 350 to 10 the way is 20, not -340. At weight 0.25 the result is 10 - 20 * 0.75 =
    // -5, which is the same angle as 355.
    float way = part.Name == "angle" ? std::remainder(value - part.Held, 360.f) : value - part.Held;
    return value - way * (1 - weight);
}

void ClipPoser::Release() {
    _clip.reset();
    Bind();
    // Bind reads this flag to find the parts that a blend left away from Rest, so it is cleared
    // afterwards.
    _isBlending = false;
}

void ClipPoser::Bind() {
    std::vector<bool> moved;
    for (Part& part : _parts) moved.push_back(std::exchange(part.Track, nullptr) || _isBlending);
    if (_clip && _root) {
        for (const AnimationTrack& track : _clip->Tracks) Find(track).Track = &track;
    }
    for (size_t i = 0; i < moved.size() && i < _parts.size(); ++i) {
        if (moved[i] && !_parts[i].Track && _parts[i].Property) _parts[i].Property->Set(_parts[i].Rest);
    }
}

ClipPoser::Part& ClipPoser::Find(const AnimationTrack& track) {
    for (Part& part : _parts) {
        if (part.Node != track.Node || part.Name != track.Property) continue;
        // A part that found no property stays listed too, so the warning below isn't repeated at
        // each change of clip.
        if (!part.Property || !part.Property->IsGone()) return part;
        std::swap(part, _parts.back());  // there may be another one by now
        _parts.pop_back();
        break;
    }
    Part& part = _parts.emplace_back(track.Node, track.Property);
    Node* node = track.Node.empty() ? _root.Get() : _root->Find(track.Node);
    if (node) part.Property = NodeProperty::Find(node, track.Property);
    if (part.Property) {
        part.Rest = part.Held = part.Property->Get();
    } else {
        LogWarning("the clip " + _clip->Name() + " finds no " + track.Property + " of '" + track.Node + "' in " +
                   _root->Path());
    }
    return part;
}

}  // namespace vellicor::engine
