#pragma once

#include "ui/banners/IBannerView.h"

namespace vellicor::engine {
class CanvasGroup;
}  // namespace vellicor::engine

namespace vellicor::ui::banners {

class JexoBannerAnimations;

enum class BannerViewState : int32_t { Undefined = 0, Showing = 1, Shown = 2, Hiding = 3, Hidden = 4, Destroying = 5 };

// A slot of the carousel, which hosts one view. Once its node is destroyed, the pointers that it returns are null.
class IBannerHolder {
public:
    virtual ~IBannerHolder() = default;

    BannerViewState CurrentState = BannerViewState::Undefined;
    BannerCreationData CreationData;  // outlasts the view
    int Index = 0;                    // from the left; the registry keeps it
    Event<IBannerHolder*> OnBeforeDestroy;

    virtual Rectangle* SelfRt() const = 0;     // the animator sizes, moves and scales it
    virtual Rectangle* ContentRt() const = 0;  // the view's parent; a press shrinks it
    virtual CanvasGroup* GetCanvasGroup() const = 0;
    virtual JexoBannerAnimations& Animations() = 0;
    virtual void SetShown(bool isShown) = 0;  // switches the node on and off

    virtual void Initialize(IBannerView* bannerView) = 0;
    virtual bool IsViewCreated() const = 0;
    virtual IBannerView* BannerView() const = 0;

    bool IsValid() const { return SelfRt() != nullptr; }
};

// The carousel's lists share their holders, so that one that reports its own destruction can still be found in them.
using BannerHolderPointer = std::shared_ptr<IBannerHolder>;

class IBannerHolderFactory {
public:
    virtual ~IBannerHolderFactory() = default;
    virtual BannerHolderPointer GetBannerHolder(Rectangle* parent, Vec2 bannerSize) = 0;  // may return null
};

}  // namespace vellicor::ui::banners
