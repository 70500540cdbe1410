#pragma once

#include "engine/Object.h"

namespace vellicor::app {

class IConfigValueProvider;

// Plays what announces an interstitial between two stages.
class IPreInterAnimationController {
public:
    virtual ~IPreInterAnimationController() = default;
    virtual void PlayPreInterAnimation(Action onComplete) = 0;
    virtual bool ShouldShowAnimationWithoutAds() const = 0;  // true if it plays also when no advert follows
};

// A smiling face that congratulates the player.
class PreInterAnimationControllerDefault : public IPreInterAnimationController {
public:
    explicit PreInterAnimationControllerDefault(int noAdsStyle) : _noAdsStyle(noAdsStyle) {}

    void PlayPreInterAnimation(Action onComplete) override;
    bool ShouldShowAnimationWithoutAds() const override { return _noAdsStyle == 0; }

private:
    int _noAdsStyle;
};

// Holds the default controller, and the one that a variant puts in its place.
class PreInterAnimationWrapper : public Object {
public:
    using Pointer = std::shared_ptr<IPreInterAnimationController>;

    void Initialize(IConfigValueProvider& abController);
    IPreInterAnimationController& Controller() const;
    // `create` receives the default controller.
    void SetOverride(const std::function<Pointer(Pointer)>& create) { _override = create(_controller); }

private:
    Pointer _controller, _override;
};

}  // namespace vellicor::app
