/*
 * Lets features put animations before the reward. Providers hand over animations with keys, the
 * aggregate merges them into one collection, and playing that runs them one after another. An
 * animation that is also ISkippable can be cut short through the collection.
 */
#pragma once

#include <utility>
#include <vector>

#include "engine/Object.h"

namespace vellicor::game {

// What other features show between the last piece and the reward.
class IPreWinAnimation {
public:
    virtual ~IPreWinAnimation() = default;
    // The animation has to call onComplete when it is done, or the next one doesn't start.
    virtual void Play(Action onComplete) = 0;
};

// An animation that may end sooner.
class ISkippable {
public:
    virtual ~ISkippable() = default;
    virtual bool TrySkip() = 0;
};

class IPreWinAnimationProvider {
public:
    using Animations = std::vector<std::pair<uint8_t, std::shared_ptr<IPreWinAnimation>>>;  // lower keys come first

    virtual ~IPreWinAnimationProvider() = default;
    virtual Animations GetAnimations() = 0;
};

class IPreWinAnimationCollection {
public:
    virtual ~IPreWinAnimationCollection() = default;
    virtual void Play(Action onComplete) = 0;
    // The default collection returns false when nothing is left to play or the present animation
    // isn't skippable.
    virtual bool TrySkip() = 0;
};

// One after another; used once.
class PreWinAnimationCollectionDefault : public Object, public IPreWinAnimationCollection {
public:
    using Animations = std::vector<std::shared_ptr<IPreWinAnimation>>;

    explicit PreWinAnimationCollectionDefault(Animations animations) : _preWinAnimations(std::move(animations)) {}
    void Play(Action onComplete) override;
    bool TrySkip() override;

private:
    void PlayCurrent();
    void Finish();

    Animations _preWinAnimations;
    // Also tells the callback of the present animation from that of an earlier one.
    size_t _currentAnimationIndex = 0;
    Action _onComplete;
    bool _finished = false;
};

class PreWinAnimationProviderAggregate : public Object {
public:
    // A provider that is already in the list isn't added again.
    void AddProvider(std::shared_ptr<IPreWinAnimationProvider> provider);
    void RemoveProvider(const std::shared_ptr<IPreWinAnimationProvider>& provider);
    // Asks the providers anew on each call and builds a new collection.
    std::shared_ptr<IPreWinAnimationCollection> GetAnimationCollection() const;

private:
    std::vector<std::shared_ptr<IPreWinAnimationProvider>> _providers;
};

}  // namespace vellicor::game
