#pragma once

#include "engine/assets/Asset.h"
#include "engine/tween/Curve.h"
#include "engine/tween/Ease.h"

namespace vellicor::engine {

enum class ClipWrap { Once, Loop, PingPong };

// Animates one number of one node.
struct AnimationTrack {
    std::string Node;            // the path from the animated node; empty for that node itself
    std::string Property;        // of those that NodeProperty knows: "x", "angle", "alpha", "material._Progress"…
    Curve Keys;                  // "0 1; 0.25 0.9; 0.5 1"
    Ease Between = Ease::Unset;  // from key to key; unset follows the keys' tangents

    static void Describe(auto& fields) {
        fields.template Class<AnimationTrack>();
        fields("node", &AnimationTrack::Node);
        fields("property", &AnimationTrack::Property);
        fields("keys", &AnimationTrack::Keys);
        fields("ease", &AnimationTrack::Between);
    }

    float At(float time) const;
};

// A call that a playing clip makes at some time, to the animated node or the nearest one above it that has the method;
// see BoundCall.
struct AnimationEvent {
    float Time = 0;
    std::string Method, Argument;

    static void Describe(auto& fields) {
        fields.template Class<AnimationEvent>();
        fields("time", &AnimationEvent::Time);
        fields("method", &AnimationEvent::Method);
        fields("argument", &AnimationEvent::Argument);
    }
};

// A short animation of a node and what is below it, authored as a settings file:
//
//     <AnimationClip length="0.5" wrap="Loop">
//         <tracks>
//             <item node="Hand" property="scale" keys="0 1; 0.25 0.9; 0.5 1" ease="InOutSine"/>
//         </tracks>
//     </AnimationClip>
class AnimationClip : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<AnimationClip, Asset>();
        fields("length", &AnimationClip::_length);
        fields("wrap", &AnimationClip::Wrap);
        fields("tracks", &AnimationClip::Tracks);
        fields("events", &AnimationClip::Events);
    }

    // Returns the name by which the clip is played: the last part of the asset's name.
    std::string_view ShortName() const;
    float Length() const;  // the authored length, or else the time of the last key

    ClipWrap Wrap = ClipWrap::Once;
    std::vector<AnimationTrack> Tracks;
    std::vector<AnimationEvent> Events;

private:
    float _length = 0;
};

}  // namespace vellicor::engine
