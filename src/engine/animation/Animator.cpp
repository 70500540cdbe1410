/*
 * Plays clips by letting a tween run through clip time and posing the nodes at each value. Play
 * and Queue lead to Begin, which shows the first frame and starts the tween from MakePass; when it
 * completes, Ended begins the next queued clip. A pose set from outside takes precedence: the
 * tween goes on advancing the time, and Release shows the clip at that time again.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/BoundCall.h"
#include "engine/tween/Sequence.h"

namespace vellicor::engine {

std::shared_ptr<AnimationClip> Animator::Find(std::string_view clip) const {
    for (const auto& known : _clips) {
        if (known && (known->ShortName() == clip || known->Name() == clip)) return known;
    }
    return nullptr;
}

bool Animator::Play(std::string_view clip, std::optional<ClipWrap> wrap) {
    auto found = Find(clip);
    if (!found) return false;
    _queue.clear();
    Begin({found, wrap.value_or(found->Wrap)});
    return true;
}

bool Animator::Queue(std::string_view clip, std::optional<ClipWrap> wrap) {
    if (!IsPlaying()) return Play(clip, wrap);
    auto found = Find(clip);
    if (found) _queue.push_back({found, wrap.value_or(found->Wrap)});
    return found != nullptr;
}

void Animator::Begin(const Playing& playing) {
    SafeKill(std::exchange(_playing, nullptr));
    // The blend never outlasts the clip: a mix of 0.3 with a clip of 0.2 seconds blends for 0.2.
    _blendTime = _clip && _poser ? std::min(_mix, playing.Clip->Length()) : 0;
    if (_blendTime > 0) _poser->HoldPose();
    _clip = playing.Clip;
    ShowAt(0);
    if (_playing || _clip != playing.Clip) return;  // somebody that it shows has begun another one
    _playing =
        MakePass()->SetUnscaled(_unscaledTime)->SetTimeScale(_speed)->SetLink(this)->OnComplete(this, &Animator::Ended);
    if (playing.Wrap != ClipWrap::Once) {
        _playing->SetLoops(-1, playing.Wrap == ClipWrap::Loop ? LoopKind::Restart : LoopKind::Yoyo);
    }
    // Begun while inactive, the clip shows its first frame and waits for OnEnabled.
    if (!IsActive()) _playing->Pause();
}

std::shared_ptr<Tween> Animator::MakePass() {
    float length = _clip->Length();
    // Linear, so that the value is the clip time itself; easing belongs to the tracks.
    auto pass = Tween::Value(0, length, length, [this](float time) { ShowAt(time); })->SetEase(Ease::Linear);
    if (_clip->Events.empty()) return pass;
    auto withEvents = Sequence::Make()->Append(pass);
    for (const AnimationEvent& event : _clip->Events) {
        BoundCall call{GetNode(), event.Method, event.Argument};
        // An event timed past the end fires at the end: 0.7 in a clip of 0.5 becomes 0.5.
        withEvents->InsertCallback(std::clamp(event.Time, 0.f, length), [call] { call.InvokeUpwards(); });
    }
    return withEvents;
}

void Animator::ShowAt(float time) {
    _time = time;
    if (_posed) return;
    if (!_poser) _poser = std::make_unique<ClipPoser>(GetNode());
    if (time >= _blendTime) _blendTime = 0;  // so that later passes of a loop don't blend again
    // With a blend time of 0.2, a time of 0.05 passes 0.25.
    _poser->Show(_clip, time, _blendTime > 0 ? time / _blendTime : 1);
}

void Animator::Ended() {
    _playing.reset();
    if (_queue.empty()) return;
    Playing next = std::move(_queue.front());
    _queue.erase(_queue.begin());
    // The entry has already left the queue, because Begin can run code that calls Play, which
    // clears it.
    Begin(next);
}

void Animator::Stop() {
    _queue.clear();
    if (_playing) _playing->Kill();
    _playing.reset();
}

void Animator::Reset() {
    Stop();
    _clip.reset();
    if (_poser && !_posed) _poser->Release();
}

bool Animator::IsPlaying() const {
    return _playing && _playing->IsActive();
}

bool Animator::IsPlaying(std::string_view clip) const {
    return IsPlaying() && _clip == Find(clip);
}

void Animator::SetSpeed(float speed) {
    _speed = speed;
    if (_playing) _playing->SetTimeScale(speed);
}

void Animator::Pose(const std::shared_ptr<const AnimationClip>& clip, float time) {
    if (!clip) return;
    _posed = true;
    if (!_poser) _poser = std::make_unique<ClipPoser>(GetNode());
    _poser->Show(clip, time);
}

void Animator::Release() {
    // The flag must be cleared first, or ShowAt would return without showing anything.
    if (!std::exchange(_posed, false)) return;
    _poser->Release();
    if (_clip) ShowAt(_time);
}

void Animator::OnEnabled() {
    if (_playing) {
        _playing->Play();
    } else if (!_start.empty()) {
        Play(_start);
    }
}

void Animator::OnDisabled() {
    if (_playing) _playing->Pause();
}

}  // namespace vellicor::engine
