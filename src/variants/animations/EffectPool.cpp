/*
 * Measures how long an effect runs and recycles effect instances. LastEmissionTime feeds
 * EffectLifetime, and PlayAndAutoRelease waits that long before it hands the instance back.
 * Acquire draws on the _free list that Release fills. Instances in use are not listed anywhere, so
 * whoever acquired one has to keep it and release it.
 */
#include "variants/animations/EffectPool.h"

#include <algorithm>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/drawing/Particles.h"
#include "engine/tween/Tween.h"

namespace vellicor::variants {

namespace {

float AtSpeed(float seconds, float speed) {
    // Three seconds at speed 2 take 1.5. Zero or negative speed leaves the time as it is, which
    // avoids a division by zero.
    return speed > 0 ? seconds / speed : seconds;
}

}  // namespace

float LastEmissionTime(const Particles& system) {
    if (system.RateOverTime.Highest() > 0) return system.Duration;
    float last = 0;
    for (const ParticleBurst& burst : system.Bursts) {
        // The first cycle fires at burst.Time itself, so 3 cycles 0.5 apart from second 1 end at 1
        // + 0.5 * 2 = 2. A count below 1 is taken as one cycle.
        last = std::max(last, burst.Time + burst.Interval * static_cast<float>(std::max(burst.Cycles, 1) - 1));
    }
    return std::min(last, system.Duration);
}

float EffectLifetime(const Node& effect) {
    float longest = 0;
    for (const Particles* system : effect.GetAllInChildren<Particles>(true)) {
        // The longest case: a particle born at the last emission that lives the longest. A delay
        // of 0.5, emission until 2 and a lifetime of 1.5 make 4 seconds.
        const float span = system->StartDelay + LastEmissionTime(*system) + system->Lifetime.Highest();
        longest = std::max(longest, AtSpeed(span, system->Speed));
    }
    for (const SkeletonGraphic* figure : effect.GetAllInChildren<SkeletonGraphic>(true)) {
        const auto clip = figure->Data() ? figure->Data()->Find(figure->StartingAnimation()) : nullptr;
        if (clip) longest = std::max(longest, AtSpeed(clip->Length(), figure->TimeScale()));
    }
    return longest;
}

Node* EffectPool::Acquire(Node* parent) {
    // Destroyed instances leave empty references behind. They must go first, or the back of the
    // list could be null below.
    std::erase_if(_free, [](const Ref<Node>& instance) { return !instance; });
    if (_free.empty()) return _template->Instantiate(parent);
    Node* instance = _free.back().Get();
    _free.pop_back();
    instance->SetParent(parent, false);
    instance->SetActive(true);
    return instance;
}

void EffectPool::Play(Node& instance) {
    for (Particles* system : instance.GetAllInChildren<Particles>(true)) {
        system->StopAndClear(false);
        system->Play(false);
    }
}

void EffectPool::PlayAndAutoRelease(Node& instance) {
    Play(instance);
    Tween::Call(EffectLifetime(instance), this, [this, used = Ref(&instance)] {
        Release(used.Get());
    })->SetLink(&instance);
}

void EffectPool::Release(Node* instance) {
    // A second entry for the same instance would let two Acquire calls hand it out at once.
    if (!instance || std::ranges::count(_free, instance, &Ref<Node>::Get) > 0) return;
    for (Particles* system : instance->GetAllInChildren<Particles>(true)) system->StopAndClear(false);
    instance->SetActive(false);
    if (_root) instance->SetParent(_root.Get(), false);
    _free.emplace_back(instance);
}

void EffectPool::Clear() {
    for (const Ref<Node>& instance : std::exchange(_free, {})) {
        if (instance) instance->Destroy();
    }
}

}  // namespace vellicor::variants
