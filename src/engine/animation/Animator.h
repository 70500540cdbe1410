#pragma once

#include <optional>

#include "engine/Component.h"
#include "engine/animation/ClipPoser.h"

namespace vellicor::engine {

class Tween;

// Plays clips on its node and what is below. A clip goes by the last part of its asset's name. It shows at once, and
// rests while the node is inactive.
class Animator : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<Animator, Component>();
        fields("clips", &Animator::_clips);
        fields("start", &Animator::_start);
        fields("mix", &Animator::_mix);
        fields("speed", &Animator::_speed);
        fields("unscaledTime", &Animator::_unscaledTime);
    }

    // From its start; false when there is no such clip. Without a wrap mode it is the clip's own.
    bool Play(std::string_view clip, std::optional<ClipWrap> wrap = {});
    // After what plays now, at once if that is nothing.
    bool Queue(std::string_view clip, std::optional<ClipWrap> wrap = {});
    // The other way of saying Play, for those who say what has happened rather than what shall be seen.
    void SetTrigger(std::string_view name) { Play(name); }
    void Stop();   // things stay where they are
    void Reset();  // things as they were before anything played
    bool IsPlaying() const;
    bool IsPlaying(std::string_view clip) const;

    // Shows a clip, any clip, at a time and leaves it there, until it is released to its own control.
    void Pose(const std::shared_ptr<const AnimationClip>& clip, float time);
    void Release();

    const std::vector<std::shared_ptr<AnimationClip>>& Clips() const { return _clips; }
    void SetClips(std::vector<std::shared_ptr<AnimationClip>> clips) { _clips = std::move(clips); }
    std::shared_ptr<AnimationClip> Find(std::string_view clip) const;  // none if there is none
    // What plays whenever it is enabled with nothing else to play; empty for none.
    const std::string& Start() const { return _start; }
    void SetStart(std::string clip) { _start = std::move(clip); }
    // The seconds in which a clip takes over from the pose that the one before it has left.
    void SetMix(float seconds) { _mix = seconds; }
    float Speed() const { return _speed; }
    void SetSpeed(float speed);
    void SetUnscaledTime(bool unscaled) { _unscaledTime = unscaled; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override { Stop(); }

private:
    struct Playing {
        std::shared_ptr<AnimationClip> Clip;
        ClipWrap Wrap;
    };

    void Begin(const Playing& playing);
    std::shared_ptr<Tween> MakePass();
    void ShowAt(float time);
    void Ended();

    std::vector<std::shared_ptr<AnimationClip>> _clips;
    std::string _start;
    float _mix = 0;
    float _speed = 1;
    bool _unscaledTime = false;

    std::unique_ptr<ClipPoser> _poser;
    std::shared_ptr<Tween> _playing;
    std::shared_ptr<const AnimationClip> _clip;
    std::vector<Playing> _queue;
    float _time = 0;
    float _blendTime = 0;  // of the clip that plays
    bool _posed = false;   // by somebody else
};

}  // namespace vellicor::engine
