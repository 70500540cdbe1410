/*
 * Runs a banner's life: showing, hiding, subscriptions and application focus, with the content
 * left to derived classes. Show leads through OnShow to UpdateBannerState, where the derived class
 * can pick a state and pass it to SetBannerState, which starts the matching animation.
 */
#pragma once

#include "engine/Application.h"
#include "ui/controls/elements/DefaultBannerAnimation.h"

namespace vellicor::ui::elements {

enum class BannerState : int32_t { None = 0, Hidden = 1, Active = 4, Loading = 5, ActiveStub = 6 };

// Base of a banner that stands alone, outside the carousel. `T` is its view. Initialize comes before everything else.
template <class T>
class BaseBanner : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<BaseBanner, Component>();
        fields("root", &BaseBanner::_rootBannerObject);
        fields("canvasGroup", &BaseBanner::_canvasGroup);
    }

    Node* GetRoot() const { return _rootBannerObject ? _rootBannerObject.Get() : GetNode(); }
    CanvasGroup* GetCanvasGroup() const { return _canvasGroup.Get(); }

    // The animation is set before OnInitialize, so the derived class may already change the state
    // there. A missing group is passed on as null, and the default animation then looks for one
    // below the root.
    void Initialize(std::shared_ptr<IBannerAnimation> bannerAnimation = nullptr) {
        _animation = std::move(bannerAnimation);
        if (!_animation) _animation = std::make_shared<DefaultBannerAnimation>(GetRoot(), GetCanvasGroup());
        OnInitialize();
    }
    void Show() {
        _isShown = true;
        OnShow();
    }
    void Hide() {
        _isShown = false;
        // Completes a running animation first, so a show cannot finish after the banner is hidden.
        // Without a view the state still becomes Hidden, but neither the hide animation nor
        // OnStateUpdated runs.
        _animation->DoFinalize();
        if (_bannerView) SetBannerState(BannerState::Hidden, false);
        _state = BannerState::Hidden;
    }
    void Subscribe() {
        if (!CanSubscribe()) return;
        _isSubscribed = true;
        OnSubscribe();
    }
    void Unsubscribe() {
        // Clears the flag before the hook runs, so a second call does nothing.
        if (std::exchange(_isSubscribed, false)) OnUnsubscribe();
    }
    virtual void FocusChanged(bool state) {}

    void OnCreated() override { App().FocusChanged.Add(this, &BaseBanner::OnApplicationFocus); }
    void OnEnabled() override {
        if (_isShown) OnBecomeVisible();
    }

protected:
    virtual bool CanSubscribe() const { return !_isSubscribed; }
    virtual void OnStateUpdated() {}
    virtual void OnShow() { UpdateBannerState(); }
    virtual void OnInitialize() = 0;
    virtual void OnBecomeVisible() = 0;
    virtual void OnSubscribe() = 0;
    virtual void OnUnsubscribe() = 0;
    virtual void OnFocused() = 0;  // the application has come back to the front
    virtual void UpdateBannerState() = 0;

    BannerState State() const { return _state; }
    // The callback runs after the animation; there is none for Loading or for the state that the banner is in.
    void SetBannerState(BannerState state, bool animated, Action callback = {}) {
        // Stores the new state and compares the old one in a single step, so an animation callback
        // that reads State() already gets the new one.
        if (std::exchange(_state, state) == state) return;
        if (state == BannerState::Hidden) {
            AnimateHide(animated, std::move(callback));
        } else if (state == BannerState::Active || state == BannerState::ActiveStub) {
            // Going from Active to ActiveStub also comes here; DefaultBannerAnimation then finds
            // the banner active and runs the callback at once.
            AnimateShow(animated, std::move(callback));
        } else if (state != BannerState::Loading) {
            throw std::out_of_range("state: " + EnumName(state));
        }
        // Runs once the animation has been started, not when it ends.
        OnStateUpdated();
    }
    void AnimateShow(bool animated, Action callback) { _animation->Show(animated, std::move(callback)); }
    void AnimateHide(bool animated, Action callback) { _animation->Hide(animated, std::move(callback)); }

    Ref<T> _bannerView;

private:
    void OnApplicationFocus(bool hasFocus) {
        if (hasFocus && _isSubscribed) OnFocused();
    }

    Ref<Node> _rootBannerObject;
    Ref<CanvasGroup> _canvasGroup;
    BannerState _state = BannerState::None;
    std::shared_ptr<IBannerAnimation> _animation;
    bool _isSubscribed = false, _isShown = false;
};

}  // namespace vellicor::ui::elements
