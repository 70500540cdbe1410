/*
 * Stands in for an icon while its picture is absent. SkeletonsController owns the state and passes
 * data and scale on to its AwardSkeleton shapes, which animate themselves. Describe names the
 * fields that come from the template; the others are working state.
 */
#pragma once

#include "engine/tween/Tween.h"
#include "liveops/awards/ui/AwardIcons.h"
#include "liveops/awards/ui/ScaledPlaces.h"
#include "presentation/themes/ThemedColor.h"

namespace vellicor::awards {

// One placeholder shape, with a highlight that slides across it.
class AwardSkeleton : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardSkeleton, Component>();
        fields("background", &AwardSkeleton::_background);
        fields("light", &AwardSkeleton::_light);
        fields("from", &AwardSkeleton::_from);
        fields("to", &AwardSkeleton::_to);
        fields("duration", &AwardSkeleton::_duration);
        fields("delay", &AwardSkeleton::_delay);
        fields("needScale", &AwardSkeleton::_needScale);
    }

    void SetData(const AwardSkeletonData& data);
    void SetScale(float scale);
    void StartAnimation();
    void StopAnimation();

private:
    Tween::Pointer Sweep();
    void PutLightAtStart();

    Ref<presentation::ThemedColorCommon> _background, _light;
    // The light's horizontal positions at the two ends of a sweep, before scaling.
    float _from = 0, _to = 0;
    float _duration = 1, _delay = 0;
    // Cleared for a shape whose size must not follow the icon's.
    bool _needScale = true;

    float _scale = 1;
    ScaledPlaces _places;
    // The delayed first sweep or the endless one after it; null while the light rests.
    Tween::Pointer _animation;
};

// None and Off both hide everything. AwardIconView uses None for a view without an award and Off
// once the picture is shown.
enum class StubCellState { None = -1, Off, Loading, NoWifi };

// What stands in for an award's picture: shimmering shapes while it loads, and still ones with a mark if it has failed.
class SkeletonsController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SkeletonsController, Component>();
        fields("noWifi", &SkeletonsController::_noWifi);
        fields("skeletons", &SkeletonsController::_skeletons);
        fields("needScaleNoWifi", &SkeletonsController::_needScaleNoWifi);
    }

    void SetData(const AwardSkeletonData& data);
    void SetScale(float scale);
    void SetState(StubCellState state);

private:
    Ref<presentation::ThemedColorCommon> _noWifi;
    std::vector<Ref<AwardSkeleton>> _skeletons;
    bool _needScaleNoWifi = true;

    // Starts as None, so setting None first has no effect and leaves the template's visibility as
    // it is.
    StubCellState _currentState = StubCellState::None;
    ScaledPlaces _places;
};

}  // namespace vellicor::awards
