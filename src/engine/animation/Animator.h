#pragma once

#include <optional>

#include "engine/Component.h"
#include "engine/animation/ClipPoser.h"

namespace vellicor::engine {

class Tween;

// Plays clips on its node and the nodes below. A clip is named by the last part of its asset's name. Its first frame is
// applied at once, and it pauses while the node is inactive.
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

    // Plays the clip from its start, by default with the clip's own wrap mode. Returns false if there is no such clip.
    bool Play(std::string_view clip, std::optional<ClipWrap> wrap = {});
    // Plays the clip after the current one, or at once if nothing is playing.
    bool Queue(std::string_view clip, std::optional<ClipWrap> wrap = {});
    void Stop();   // leaves the nodes as they are
    void Reset();  // restores the nodes to their state before any clip
    bool IsPlaying() const;
    bool IsPlaying(std::string_view clip) const;

    // Poses the nodes with any clip at a given time, and holds that pose until it is released.
    void Pose(const std::shared_ptr<const AnimationClip>& clip, float time);
    void Release();

    const std::vector<std::shared_ptr<AnimationClip>>& Clips() const { return _clips; }
    void SetClips(std::vector<std::shared_ptr<AnimationClip>> clips) { _clips = std::move(clips); }
    std::shared_ptr<AnimationClip> Find(std::string_view clip) const;  // returns null if there is no such clip
    // This clip plays whenever the animator is enabled with nothing else to play. The name may be empty.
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
    bool _posed = false;   // a caller holds a pose
};

}  // namespace vellicor::engine
