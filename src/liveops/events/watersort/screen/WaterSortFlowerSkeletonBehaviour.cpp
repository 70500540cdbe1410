/*
 * Shows the plant as one instance of a template and drives it by clip names made from state
 * numbers. Initialize must come first, since the other methods read the settings it stores. A
 * growth is returned as a sequence for the caller to place in its own; the shown state changes
 * only when the growth's callback runs, or when the sequence is killed before that.
 */
#include "liveops/events/watersort/screen/WaterSortFlowerSkeletonBehaviour.h"

#include <fmt/format.h>

#include "ui/controls/Curves.h"

namespace vellicor::watersort {

namespace {

constexpr float GloryStepDuration = 0.3f;
constexpr float GlowStartScale = 0.5f, GlowLargestScale = 1.5f;

// State 3 gives "flow03idle".
std::string IdleClip(uint32_t state) {
    return fmt::format("flow{:02}idle", state);
}

}  // namespace

void WaterSortFlowerSkeletonBehaviour::Initialize(
    std::shared_ptr<const WaterSortEventScreenFlowerScriptableData> settings) {
    _settings = std::move(settings);
    _raysParent->GetNode()->SetActive(false);
    _glowParent->GetNode()->SetActive(false);
    // A second call replaces the plant, and the member is already empty when the old node is
    // destroyed.
    if (_instance) std::exchange(_instance, nullptr)->GetNode()->Destroy();
    if (!_settings->FlowerPrefabs) return;

    _instance = _settings->FlowerPrefabs->Instantiate<SkeletonGraphic>(_internalParent->GetNode());
    // The smaller ratio makes the whole plant fit: a room of 300 by 400 and a plant of 200 by 200
    // give 1.5 and 2, so the scale is 1.5.
    const Vec2 room = _internalParent->Size() / _instance->GetRectangle()->Size();
    const float scale = std::min(room.x, room.y);
    _instance->GetNode()->SetScale({scale, scale, 1});
    _instance->GetRectangle()->SetAnchoredPosition(_settings->FlowerOffset);
}

void WaterSortFlowerSkeletonBehaviour::AnimateIdleFlower(uint32_t state) {
    _state = state;
    if (_instance) _instance->SetAnimation(IdleClip(state), true, 0);
}

std::shared_ptr<Sequence> WaterSortFlowerSkeletonBehaviour::AnimateFlowerGrow(uint32_t state, bool isLast) {
    const auto& states = _settings->FlowerStatesSkeleton;
    const std::string name = fmt::format("flow{:02}grow{:02}", state - 1, state);
    // Looked up now only for its length, which the sequence has to reserve. Without the clip the
    // interval is 0, and grow falls back to the idle clip of the new state.
    const auto clip = _instance && _instance->Data() ? _instance->Data()->Find(name) : nullptr;
    auto grow = [this, name, state] {
        if (!_instance || !_instance->SetAnimation(name, false)) return AnimateIdleFlower(state);
        _state = state;
        _instance->AddAnimation(IdleClip(state), true);
    };
    // If the sequence is killed before grow has run, the plant jumps to its new state. Once grow
    // has run, the states match and the clip is left alone.
    auto catchUp = [this, state] {
        if (_state != state) AnimateIdleFlower(state);
    };
    auto growth = Sequence::Make()
                      ->AppendInterval(state < states.size() ? states[state].PauseBeforeAnimation : 0)
                      ->AppendCallback(this, grow)
                      ->AppendInterval(clip ? clip->Length() : 0)
                      ->OnKill(this, catchUp)
                      ->SetLink(this);
    if (isLast) InsertGlory(*growth);
    return growth;
}

// The times are absolute within the growth, so they overlap its pause and its clip. With a glow
// pause of 2, the glow fades in and swells from 0.5 to 1.5 between 2 and 2.3 seconds, then settles
// at 1 by 2.6.
void WaterSortFlowerSkeletonBehaviour::InsertGlory(Sequence& growth) {
    for (const auto& group : {_raysParent, _glowParent}) {
        group->SetAlpha(0);
        group->GetNode()->SetActive(true);
    }
    _glowParent->GetNode()->SetScale(GlowStartScale);
    const Curve& curve = ui::Curves::Default();
    const float glowAt = _settings->PauseBeforeGlowEffect;
    growth.Insert(_settings->PauseBeforeRaysEffect, Tween::FadeTo(_raysParent, 1, GloryStepDuration)->SetEase(curve))
        ->Insert(glowAt, Tween::FadeTo(_glowParent, 1, GloryStepDuration)->SetEase(curve))
        ->Insert(glowAt, Tween::ScaleTo(_glowParent, GlowLargestScale, GloryStepDuration)->SetEase(curve))
        ->Insert(glowAt + GloryStepDuration, Tween::ScaleTo(_glowParent, 1, GloryStepDuration)->SetEase(curve));
}

}  // namespace vellicor::watersort
