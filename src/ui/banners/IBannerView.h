#pragma once

#include "engine/Event.h"
#include "engine/Node.h"
#include "ui/banners/BannerData.h"

namespace vellicor::ui::banners {

// Plays the carousel's press or release animation and then calls its argument, which may be empty.
using BannerPressAnimation = std::function<void(Action onComplete)>;

// A banner as the carousel drives it: a component on the root of its template. Most derive from JexoBannerViewBase.
class IBannerView {
public:
    virtual ~IBannerView() = default;

    Event<IBannerView*> OnBeforeDestroy;

    virtual Node* SceneObject() const = 0;
    virtual const std::shared_ptr<BannerData>& GetBannerData() const = 0;
    virtual bool IsFocus() const = 0;  // most of it lies inside the viewport
    virtual void SetFocus(bool isFocus) = 0;
    virtual void SetScreenActive(bool isActive) = 0;
    virtual bool IsFirstShow() const = 0;

    // Either animation may be empty.
    virtual void Initialize(std::shared_ptr<BannerData> bannerData, BannerPressAnimation onBannerDown,
                            BannerPressAnimation onBannerUp) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    virtual void OnScreenShown() {}
    virtual void OnScreenHidden() {}
};

}  // namespace vellicor::ui::banners
