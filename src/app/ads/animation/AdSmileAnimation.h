/*
 * Declares a component that animates the parts of a face while its popup fades in and out. Play
 * starts everything, and the poses take their ranges and easings from the described fields. Two
 * tween handles are the only state that changes between calls; Stop kills both, on a new Play as
 * well as on disabling.
 */
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "ui/controls/PopupFadeAnimation.h"

namespace vellicor::app {

// A face that waves its hands and laughs, over a line of praise.
class AdSmileAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AdSmileAnimation, Component>();
        // The text names are separate from the member names, as "particles" for _particleSystem
        // shows, so renaming a member must leave its text as it is.
        fields("fadeAnimation", &AdSmileAnimation::_fadeAnimation);
        fields("particles", &AdSmileAnimation::_particleSystem);
        fields("mouth", &AdSmileAnimation::_mouth);
        fields("hand1", &AdSmileAnimation::_hand1);
        fields("hand2", &AdSmileAnimation::_hand2);
        fields("eye1", &AdSmileAnimation::_eye1);
        fields("eye2", &AdSmileAnimation::_eye2);
        fields("label", &AdSmileAnimation::_label);
        fields("period", &AdSmileAnimation::_period);
        fields("showDuration", &AdSmileAnimation::_showDuration);
        fields("eyesEasing", &AdSmileAnimation::_eyesEasing);
        fields("handsEasing", &AdSmileAnimation::_handsEasing);
        fields("mouthEasing", &AdSmileAnimation::_mouthEasing);
        fields("handsAngleInterval", &AdSmileAnimation::_handsAngleInterval);
        fields("mouthScaleInterval", &AdSmileAnimation::_mouthScaleInterval);
        fields("eyesPositionInterval", &AdSmileAnimation::_eyesPositionInterval);
        fields("eyesScaleInterval", &AdSmileAnimation::_eyesScaleInterval);
        fields("eyesAngleInterval", &AdSmileAnimation::_eyesAngleInterval);
    }

    // The duration covers both fades, so it should be longer than _showDuration; `textKey` is the
    // key of the line shown on the label.
    void Play(float durationInSeconds, const std::string& textKey);

    // The loop has no end of its own, so a disabled face has to kill it, along with a fade out
    // that is still waiting.
    void OnDisabled() override { Stop(); }

private:
    // Each takes how far the movement has come, from 0 to 1.
    void PoseMouth(float progress);
    void PoseEyes(float progress);
    void PoseHands(float progress);
    void Stop();

    Ref<ui::PopupFadeAnimation> _fadeAnimation;
    Ref<Particles> _particleSystem;
    Ref<Node> _mouth, _hand1, _hand2, _eye1, _eye2;
    Ref<Text> _label;
    // _period is one movement there and back. _showDuration is the length of each fade, and also
    // how long before the end the fade out starts.
    float _period = 1, _showDuration = 0.3f;
    Ease _eyesEasing = Ease::InOutSine, _handsEasing = Ease::InOutSine, _mouthEasing = Ease::InOutSine;
    // Each holds a start and an end.
    Vec2 _handsAngleInterval, _mouthScaleInterval, _eyesPositionInterval, _eyesScaleInterval, _eyesAngleInterval;
    // Kept so that Stop can reach them; the pending fade out of an earlier Play would otherwise
    // hide the face of a later one.
    std::shared_ptr<Tween> _sequence, _hideTween;
};

}  // namespace vellicor::app
