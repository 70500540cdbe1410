/*
 * Declares the standard holder, whose rectangles and canvas group come from its template, and the
 * factory that instantiates that template. The factory makes the node and sets its size;
 * Initialize then hands over the view, and from there on the holder follows the view's
 * destruction.
 */
#pragma once

#include "engine/Rectangle.h"
#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "ui/banners/IBannerHolder.h"
#include "ui/banners/JexoBannerAnimations.h"

namespace vellicor::ui::banners {

// The standard slot. It is destroyed together with its view.
class JexoBannerHolder : public Component, public IBannerHolder {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoBannerHolder, Component>();
        fields("self", &JexoBannerHolder::_selfRt);
        fields("content", &JexoBannerHolder::_contentRt);
        fields("canvasGroup", &JexoBannerHolder::_canvasGroup);
    }

    // It is 0 until Initialize gets a view that has data, and isn't cleared when the view goes.
    uint32_t ItemId = 0;  // of the hosted banner

    Rectangle* SelfRt() const override { return _selfRt.Get(); }
    Rectangle* ContentRt() const override { return _contentRt.Get(); }
    CanvasGroup* GetCanvasGroup() const override { return _canvasGroup.Get(); }
    JexoBannerAnimations& Animations() override { return _animations; }
    void SetShown(bool isShown) override;

    void Initialize(IBannerView* bannerView) override;
    // Stays true after the view is gone, when BannerView returns null. The two together tell a
    // lost view from one that never came.
    bool IsViewCreated() const override { return _isViewCreated; }
    IBannerView* BannerView() const override { return _view.Get(); }

    void OnDestroyed() override;

private:
    void OnViewDestroy(IBannerView* view);

    Ref<Rectangle> _selfRt, _contentRt;
    Ref<CanvasGroup> _canvasGroup;
    Ref<IBannerView> _view;
    bool _isViewCreated = false;
    JexoBannerAnimations _animations;
};

// Makes holders from a template, such as "ui/banners/holder".
class BannerHolderFactory : public IBannerHolderFactory {
public:
    explicit BannerHolderFactory(std::shared_ptr<Template> holderPrefab) : _holderPrefab(std::move(holderPrefab)) {}

    // The template must fill "self", since the size is set on that rectangle at once.
    BannerHolderPointer GetBannerHolder(Rectangle* parent, Vec2 bannerSize) override;

private:
    std::shared_ptr<Template> _holderPrefab;
};

}  // namespace vellicor::ui::banners
