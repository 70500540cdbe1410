#pragma once

#include "engine/Rectangle.h"
#include "ui/banners/IBannerView.h"
#include "ui/banners/JexoBannerButton.h"

namespace vellicor::ui::banners {

// Base of every banner. It keeps the flags, wires the buttons (both optional), and calls each hook once for each
// change. The template "ui/banners/banner" has the buttons and a themed gradient in the game's look:
//
//     <Node template="ui/banners/banner"><MyBanner rt="#" button="#" bannerButton="#"/> …
class JexoBannerViewBase : public Component, public IBannerView {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoBannerViewBase, Component>();
        fields("rt", &JexoBannerViewBase::Rt);
        fields("button", &JexoBannerViewBase::Button);
        fields("bannerButton", &JexoBannerViewBase::BannerButton);
        fields("bannerType", &JexoBannerViewBase::_bannerType);
    }

    Node* SceneObject() const final { return GetNode(); }
    const std::shared_ptr<BannerData>& GetBannerData() const final { return _bannerData; }
    bool IsFocus() const override { return _isFocus; }
    void SetFocus(bool isFocus) override;
    bool IsScreenActive() const { return _isScreenActive; }
    void SetScreenActive(bool isActive) override;
    bool IsShown() const { return _isShown; }
    bool IsSubscribed() const { return _isSubscribed; }
    virtual std::string BannerType() const { return _bannerType; }

    void Initialize(std::shared_ptr<BannerData> bannerData, BannerPressAnimation onBannerDown,
                    BannerPressAnimation onBannerUp) final;
    void Show() final;
    void Hide() final;
    void Subscribe() final;
    void Unsubscribe() final;

    void OnDestroyed() override { OnBeforeDestroy(this); }

protected:
    virtual void OnInitialize(const std::shared_ptr<BannerData>& bannerData) {}
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnFocusChanged(bool isFocused) {}
    virtual void OnScreenStateChange(bool isActive) {}
    virtual void OnSubscribe() {}
    virtual void OnUnsubscribe() {}
    virtual void OnClick() {}
    virtual void OnPointerDownButtonAction();
    virtual void OnPointerUpButtonAction();
    virtual void OnAnimationCompleted() { Clicked = false; }

    Ref<Rectangle> Rt;
    Ref<engine::Button> Button;
    Ref<JexoBannerButton> BannerButton;
    bool Clicked = false;     // for derived views; a press clears it
    bool IsAnimated = false;  // pressed and not yet released

private:
    std::string _bannerType;
    std::shared_ptr<BannerData> _bannerData;
    BannerPressAnimation _onBannerDown, _onBannerUp;
    bool _isInitialized = false, _isSubscribed = false;
    bool _isShown = false, _isFocus = false, _isScreenActive = false;
};

}  // namespace vellicor::ui::banners
