/*
 * Plays the stream, splash and star effects around a pour. The stream and the splash hand out
 * sequences for the caller to place in its own timeline, while the stars are started and stopped
 * directly. Clip lengths set the waits, so a clip that the animator lacks takes no time.
 */
#include "liveops/events/watersort/game/WaterSortEffects.h"

namespace vellicor::watersort {

float ClipDuration(const Animator& animator, std::string_view clip) {
    auto found = animator.Find(clip);
    return found ? found->Length() : 0;
}

std::shared_ptr<Sequence> WaterSortFlaskStreamBehaviour::GetStreamSequence(const Flow& flow) {
    const float endTime = ClipDuration(*_animator, _endClip);
    auto begin = [this, flow] {
        for (const auto& part : _liquid) part->SetColor(flow.Colour);
        Place(flow);
        GetNode()->SetActive(true);
        _animator->Play(_startClip);
    };
    auto hide = [this] {
        _animator->Reset();
        GetNode()->SetActive(false);
    };
    // The end clip is counted within the flow: a duration of 0.6 with an end clip of 0.2 leaves
    // 0.4 for the idle clip. An end clip longer than the flow still plays in full.
    return Sequence::Make()
        ->AppendCallback(this, begin)
        ->AppendInterval(FallTime())
        ->AppendCallback(this, [this] { _animator->Play(_idleClip); })
        ->AppendInterval(std::max(flow.Duration - endTime, 0.f))
        ->AppendCallback(this, [this] { _animator->Play(_endClip); })
        ->AppendInterval(endTime)
        ->OnUpdate(this, [this, flow] { Place(flow); })
        ->OnComplete(this, hide)
        ->OnKill(this, hide)
        ->SetLink(this);
}

void WaterSortFlaskStreamBehaviour::Place(const Flow& flow) {
    // Without a surface to fall on, the stream stays where it was last placed.
    if (!flow.Surface) return;
    Node* node = GetNode();
    node->SetPosition(flow.Lip);
    node->SetScale({flow.Direction > 0 ? 1.f : -1.f, 1, 1});
    // The surface is brought into the parent's space, where the lip is given. A surface above the
    // lip gives a height of 0, not a negative one.
    GetRectangle()->SetHeight(std::max(flow.Lip.y - node->Parent()->ToLocal(flow.Surface->WorldPosition()).y, 0.f));
}

void WaterSortFlaskSplashBehaviour::SetColor(const Color& color) {
    for (const auto& drop : _drops) drop->SetColor(color);
}

std::shared_ptr<Sequence> WaterSortFlaskSplashBehaviour::GetSplashSequence() {
    auto begin = [this] {
        GetNode()->SetActive(true);
        _animator->Play(_startClip);
    };
    return Sequence::Make()
        ->AppendCallback(this, begin)
        ->AppendInterval(ClipDuration(*_animator, _startClip))
        ->OnKill(this, [this] { GetNode()->SetActive(false); })
        ->SetLink(this);
}

float WaterSortStarParticleSystemBehaviour::GetDuration() const {
    // Without any systems the duration is 0, so a caller that waits for it goes straight on.
    float longest = 0;
    for (const auto& system : _particles) longest = std::max(longest, system->Lifetime.Highest());
    return longest;
}

void WaterSortStarParticleSystemBehaviour::Play() {
    GetNode()->SetActive(true);
    for (const auto& system : _particles) system->Play(false);
}

void WaterSortStarParticleSystemBehaviour::Stop() {
    for (const auto& system : _particles) system->StopAndClear(false);
    GetNode()->SetActive(false);
}

}  // namespace vellicor::watersort
