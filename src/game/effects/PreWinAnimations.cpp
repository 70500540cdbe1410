/*
 * Gathers the animations of all providers, ordered by key, into a collection that plays them in
 * turn. Each animation gets a callback that moves on to the next. After the last one, or at once
 * with an empty list, the collection finishes and calls its own callback.
 */
#include "game/effects/PreWinAnimations.h"

#include <algorithm>

#include "engine/Log.h"

namespace vellicor::game {

void PreWinAnimationCollectionDefault::Play(Action onComplete) {
    _onComplete = std::move(onComplete);
    _currentAnimationIndex = 0;
    PlayCurrent();
}

void PreWinAnimationCollectionDefault::PlayCurrent() {
    if (_currentAnimationIndex >= _preWinAnimations.size()) return Finish();
    // Copied, because the animation may call next from inside Play, and for the last one that
    // clears the list.
    const auto animation = _preWinAnimations[_currentAnimationIndex];
    // The animation keeps this callback, so a strong reference would keep both alive if the level is left meanwhile.
    const Action next = WhileAlive(this, [this, index = _currentAnimationIndex] {
        // Lets each animation move on only once: when index 0 has given way to 1, a second call
        // from the first animation no longer matches.
        if (_finished || index != _currentAnimationIndex) return;
        ++_currentAnimationIndex;
        PlayCurrent();
    });
    bool isPlaying = false;
    Contain([&] {
        animation->Play(next);
        isPlaying = true;
    });
    if (!isPlaying) next();  // a feature that fails doesn't hold up the reward
}

void PreWinAnimationCollectionDefault::Finish() {
    _preWinAnimations.clear();
    _finished = true;
    // Emptied before it is called, so the collection doesn't hold on to the callback.
    if (auto onComplete = std::exchange(_onComplete, {})) onComplete();
}

bool PreWinAnimationCollectionDefault::TrySkip() {
    if (_finished || _currentAnimationIndex >= _preWinAnimations.size()) return false;
    const auto animation = _preWinAnimations[_currentAnimationIndex];
    auto* skippable = dynamic_cast<ISkippable*>(animation.get());
    return skippable && skippable->TrySkip();
}

void PreWinAnimationProviderAggregate::AddProvider(std::shared_ptr<IPreWinAnimationProvider> provider) {
    if (std::ranges::count(_providers, provider) == 0) _providers.push_back(std::move(provider));
}

void PreWinAnimationProviderAggregate::RemoveProvider(const std::shared_ptr<IPreWinAnimationProvider>& provider) {
    std::erase(_providers, provider);
}

std::shared_ptr<IPreWinAnimationCollection> PreWinAnimationProviderAggregate::GetAnimationCollection() const {
    IPreWinAnimationProvider::Animations all;
    for (const auto& provider : _providers) {
        IPreWinAnimationProvider::Animations own;
        // A provider that fails adds nothing, and the others are still asked.
        Contain([&] { own = provider->GetAnimations(); });
        for (auto& entry : own) {
            // Equal keys keep the order of their providers: with 1 and 3 in the list, another 1
            // goes between them.
            auto after = std::ranges::upper_bound(all, entry.first, {}, [](const auto& e) { return e.first; });
            all.insert(after, std::move(entry));
        }
    }
    PreWinAnimationCollectionDefault::Animations animations;
    for (auto& [key, animation] : all) animations.push_back(std::move(animation));
    return std::make_shared<PreWinAnimationCollectionDefault>(std::move(animations));
}

}  // namespace vellicor::game
