#pragma once

#include "liveops/events/kit/ui/EventCountdown.h"
#include "liveops/events/kit/ui/IncomeStack.h"
#include "liveops/events/kit/ui/MovesCounter.h"
#include "liveops/events/watersort/game/WaterSortFlasksLayoutBehaviour.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenData.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenLayoutSettings.h"
#include "liveops/events/watersort/screen/WaterSortWateringCanSkeletonBehaviour.h"
#include "ui/controls/ScreenCover.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::watersort {

// The water sort screen: the garden at the top, the flasks below it, and room for an advert at the bottom. It opens and
// closes behind a cover.
class WaterSortEventScreenView : public ui::AbstractWindowView, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortEventScreenView;
        fields.template Class<Self, AbstractWindowView>();
        fields("field", &Self::Layout);
        fields("flower", &Self::Flower);
        fields("ruler", &Self::Ruler);
        fields("wateringCan", &Self::WateringCan);
        fields("moves", &Self::Moves);
        fields("reward", &Self::Reward);
        fields("backButton", &Self::_backButton);
        fields("infoButton", &Self::_infoButton);
        fields("fieldButton", &Self::_fieldButton);
        fields("timer", &Self::_timer);
        fields("cover", &Self::_cover);
        fields("layout", &Self::_layoutSettings);
        fields("topContent", &Self::_topContentRect);
        fields("bottomContent", &Self::_bottomContentRect);
        fields("topBackground", &Self::_topBackgroundRect);
        fields("bottomBackground", &Self::_bottomBackgroundRect);
        fields("bottomOverlay", &Self::_bottomBackgroundOverlayRect);
        fields("garden", &Self::_flowerRects);
        fields("rulerProgress", &Self::_rulerProgressRect);
    }

    Ref<WaterSortFlasksLayoutBehaviour> Layout;
    Ref<WaterSortFlowerSkeletonBehaviour> Flower;
    Ref<WaterSortRulerBehaviour> Ruler;
    Ref<WaterSortWateringCanSkeletonBehaviour> WateringCan;
    Ref<events::MovesCounter> Moves;
    Ref<events::IncomeStack> Reward;

    // Takes the event's skin, texts, colours and sorting order.
    void InitializeView(const WaterSortEventScreenData& data);
    // Shares the screen's height out among the garden, the field and the advert.
    void UpdateLayout();
    Vec2 BannerSize() const;

    struct Taps {
        Action Back, Info, Field, Moves;
    };
    void OnSubscribe(Taps taps);

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnResized() override { UpdateLayout(); }

private:
    void OnUnsubscribe() override;
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;
    Routine FollowSafeArea();

    Ref<Button> _backButton, _infoButton;
    Ref<Button> _fieldButton;  // the wall behind the flasks
    Ref<events::EventCountdown> _timer;
    Ref<ui::ScreenCover> _cover;
    WaterSortEventScreenLayoutSettings _layoutSettings;
    // These four and the garden hang from the top of the screen; the overlay stands on its bottom.
    Ref<Rectangle> _topContentRect, _bottomContentRect, _topBackgroundRect, _bottomBackgroundRect;
    Ref<Rectangle> _bottomBackgroundOverlayRect;
    std::vector<Ref<Rectangle>> _flowerRects;  // the layers of the garden; each has its pivot at its bottom
    Ref<Node> _rulerProgressRect;              // stays readable when the garden shrinks

    WaterSortEventScreenData _data;
};

}  // namespace vellicor::watersort
