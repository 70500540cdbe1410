#include "liveops/events/watersort/screen/WaterSortEventScreenView.h"

#include "core/screen/ScreenUtils.h"
#include "liveops/events/ui/BindToEvent.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "ui/controls/NestedSorting.h"

namespace vellicor::watersort {

void WaterSortEventScreenView::InitializeView(const WaterSortEventScreenData& data) {
    _data = data;
    data.ScriptableData->Dress(*GetNode());
    events::BindToEvent(*GetNode(), data.Ev->Info().Id, data.Ev->EventId());
    Ref(Get<ui::NestedSorting>())->SetupSortingOrder(data.IsOverride, data.OverrideIndex);
}

Vec2 WaterSortEventScreenView::BannerSize() const {
    const WaterSortAdvertise& ads = _data.Ev->WaterSort().Advertise();
    if (ads.OverrideBannerRectSize()) return ads.GetBannerRectSize();
    const Vec2 size = _layoutSettings.OfThisDevice().BannerSize;
    return ScreenUtils::IsTablet() || size.x <= 0 ? size : size * (GetRectangle()->Size().x / size.x);
}

void WaterSortEventScreenView::UpdateLayout() {
    if (!_data.Ev) return;
    const auto& device = _layoutSettings.OfThisDevice();
    const Area safe = ScreenUtils::ScaledSafeArea(*GetRectangle());
    const float banner = BannerSize().y;
    const auto heights = _layoutSettings.Divide(device, safe.height, Layout->FieldSize().y, banner);
    const float above = GetRectangle()->Size().y - safe.MaxY();
    const float below = safe.y + banner + _layoutSettings.BottomFieldSpace;

    _topBackgroundRect->SetInsetAndSize(Edge::Top, 0, above + heights.Top);
    _topContentRect->SetInsetAndSize(Edge::Top, above, heights.Top);
    _bottomContentRect->SetInsetAndSize(Edge::Top, above + heights.Top, heights.Bottom);
    _bottomBackgroundRect->SetInsetAndSize(Edge::Top, above + heights.Top, heights.Bottom + below);
    _bottomBackgroundOverlayRect->SetHeight(below + _layoutSettings.BottomBackgroundOverlayOffset);
    Layout->SetCalculatedScale(heights.FieldScale);

    const float gardenHeight = heights.Top - _layoutSettings.FlowerOffset;
    for (const auto& layer : _flowerRects) {
        layer->SetAnchoredPosition({0, -above - heights.Top});
        layer->GetNode()->SetScale(gardenHeight / layer->Size().y);
    }
    _rulerProgressRect->SetScale((device.TopContentHeight - _layoutSettings.FlowerOffset) / gardenHeight);
}

void WaterSortEventScreenView::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowView::OnOrientationChanged(orientation);
    if (IsActive()) StartRoutine(FollowSafeArea());
}

// A device reports its new safe area a little after it has turned.
Routine WaterSortEventScreenView::FollowSafeArea() {
    for (int frame = 0; frame < 3; ++frame) {
        co_await EndOfFrame();
        UpdateLayout();
    }
}

void WaterSortEventScreenView::OnSubscribe(Taps taps) {
    OnUnsubscribe();
    _backButton->Clicked.AddCall(this, std::move(taps.Back));
    _infoButton->Clicked.AddCall(this, std::move(taps.Info));
    _fieldButton->Clicked.AddCall(this, std::move(taps.Field));
    Moves->Subscribe(std::move(taps.Moves));
}

void WaterSortEventScreenView::OnUnsubscribe() {
    for (const auto& button : {_backButton, _infoButton, _fieldButton}) button->Clicked.RemoveAll(this);
    Moves->Unsubscribe();
}

void WaterSortEventScreenView::ShowLogic(Action onComplete) {
    AbstractWindowView::ShowLogic({});
    _timer->OnShow(*_data.Ev);
    Call(onComplete);
}

void WaterSortEventScreenView::HideLogic(Action onComplete) {
    _timer->OnHide();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

void WaterSortEventScreenView::PlayShow(Action showLogic, Action onComplete) {
    Call(showLogic);
    Action done = [onComplete = std::move(onComplete), onAnimationDone = std::exchange(_data.OnAnimationDone, {})] {
        Call(onComplete);
        Call(onAnimationDone);
    };
    if (!_data.UseOpenFade) return done();
    _cover->FadeOut(_data.OpenFadeDuration, _data.OpenFadeEase)->OnComplete(std::move(done));
}

void WaterSortEventScreenView::PlayHide(Action hideLogic, Action onComplete) {
    Action done = [hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        Call(hideLogic);
        Call(onComplete);
    };
    if (!_data.UseOpenFade) return done();
    _cover->FadeIn(_data.OpenFadeDuration, _data.OpenFadeEase)->OnComplete(std::move(done));
}

}  // namespace vellicor::watersort
