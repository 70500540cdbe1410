#pragma once

#include "liveops/events/kit/ui/MovesScreenView.h"
#include "liveops/events/watersort/game/WaterSortFlasksLayoutBehaviour.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenData.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenLayoutSettings.h"
#include "liveops/events/watersort/screen/WaterSortWateringCanSkeletonBehaviour.h"

namespace vellicor::watersort {

// The water sort screen: the garden at the top, the flasks below it, and room for an advert at the bottom.
class WaterSortEventScreenView : public events::MovesScreenView {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortEventScreenView;
        fields.template Class<Self, MovesScreenView>();
        fields("field", &Self::Layout);
        fields("flower", &Self::Flower);
        fields("ruler", &Self::Ruler);
        fields("wateringCan", &Self::WateringCan);
        fields("fieldButton", &Self::FieldButton);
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
    Ref<Button> FieldButton;  // the wall behind the flasks

    // Shares the screen's height out among the garden, the field and the advert.
    void UpdateLayout();
    Vec2 BannerSize() const;

    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnResized() override { UpdateLayout(); }

private:
    Routine FollowSafeArea();

    WaterSortEventScreenLayoutSettings _layoutSettings;
    // These four and the garden hang from the top of the screen; the overlay stands on its bottom.
    Ref<Rectangle> _topContentRect, _bottomContentRect, _topBackgroundRect, _bottomBackgroundRect;
    Ref<Rectangle> _bottomBackgroundOverlayRect;
    std::vector<Ref<Rectangle>> _flowerRects;  // the layers of the garden; each has its pivot at its bottom
    Ref<Node> _rulerProgressRect;              // stays readable when the garden shrinks
};

}  // namespace vellicor::watersort
