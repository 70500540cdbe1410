#pragma once

#include "engine/Rectangle.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Sequence.h"

namespace vellicor::watersort {

// The plant of an event, and when it answers the watering can. Times are seconds.
class WaterSortEventScreenFlowerScriptableData : public Asset {
public:
    struct State {
        float PauseBeforeAnimation = 1.25f;  // before the plant grows into this state

        static void Describe(auto& fields) {
            fields.template Class<State>();
            fields("pauseBeforeAnimation", &State::PauseBeforeAnimation);
        }
    };

    static void Describe(auto& fields) {
        using Self = WaterSortEventScreenFlowerScriptableData;
        fields.template Class<Self, Asset>();
        fields("flower", &Self::FlowerPrefabs);
        fields("states", &Self::FlowerStatesSkeleton);
        fields("flowerOffset", &Self::FlowerOffset);
        fields("pauseBeforeRaysEffect", &Self::PauseBeforeRaysEffect);
        fields("pauseBeforeGlowEffect", &Self::PauseBeforeGlowEffect);
        fields("delayBeforeWateringFlowerStart", &Self::DelayBeforeWateringFlowerStart);
        fields("delayBeforeFlowerGrowStart", &Self::DelayBeforeFlowerGrowStart);
        fields("delayBeforeFlowerGrowSound", &Self::DelayBeforeFlowerGrowSound);
    }

    // A figure with the clips "flow00idle" to "flow05idle" and "flow00grow01" to "flow04grow05".
    std::shared_ptr<Template> FlowerPrefabs;
    std::vector<State> FlowerStatesSkeleton;
    Vec2 FlowerOffset;
    // These two count from the start of the last growth, and the other three from the start of the watering.
    float PauseBeforeRaysEffect = 0, PauseBeforeGlowEffect = 0;
    float DelayBeforeWateringFlowerStart = 1;
    float DelayBeforeFlowerGrowStart = 1.75f;
    float DelayBeforeFlowerGrowSound = 2.75f;
};

// The plant in its pot. Its state is the number of stages that the player has completed.
class WaterSortFlowerSkeletonBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortFlowerSkeletonBehaviour;
        fields.template Class<Self, Component>();
        fields("internalParent", &Self::_internalParent);
        fields("rays", &Self::_raysParent);
        fields("glow", &Self::_glowParent);
    }

    void Initialize(std::shared_ptr<const WaterSortEventScreenFlowerScriptableData> settings);
    const WaterSortEventScreenFlowerScriptableData& Settings() const { return *_settings; }

    // Shows a state at once.
    void AnimateIdleFlower(uint32_t state);
    // Grows into a state from the one before it. The last growth lights the glow and the rays, which stay.
    std::shared_ptr<Sequence> AnimateFlowerGrow(uint32_t state, bool isLast);
    uint32_t ShownState() const { return _state; }

private:
    void InsertGlory(Sequence& growth);

    Ref<Rectangle> _internalParent;
    Ref<CanvasGroup> _raysParent, _glowParent;

    std::shared_ptr<const WaterSortEventScreenFlowerScriptableData> _settings;
    Ref<SkeletonGraphic> _instance;
    uint32_t _state = 0;
};

}  // namespace vellicor::watersort
