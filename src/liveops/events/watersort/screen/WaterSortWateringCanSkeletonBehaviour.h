#pragma once

#include "liveops/events/watersort/game/WaterSortEffects.h"
#include "liveops/events/watersort/screen/WaterSortFlowerSkeletonBehaviour.h"
#include "liveops/events/watersort/screen/WaterSortRulerBehaviour.h"
#include "liveops/events/watersort/screen/WaterSortTweenSequence.h"

namespace vellicor::watersort {

// How far the player is within a stage, in levels of the whole event.
struct StageRange {
    uint32_t Start = 0, Current = 0, Required = 0;

    // The stage in which the next level lies.
    static StageRange Ahead(const std::vector<uint32_t>& stagesByLevels, uint32_t solved);
    // The stage in which the last solved level lies. It differs from the one ahead right after a stage's end.
    static StageRange Behind(const std::vector<uint32_t>& stagesByLevels, uint32_t solved);
    bool operator==(const StageRange&) const = default;
};

struct SolvedLevel {
    StageRange Range;
    uint32_t Stage = 1;  // of the next level; the last stage once the event is completed
    bool StageCompleted = false, EventCompleted = false;
};

// The watering can. Every solved level fills it a little; at the end of a stage it waters the flower.
class WaterSortWateringCanSkeletonBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortWateringCanSkeletonBehaviour;
        fields.template Class<Self, Component>();
        fields("sequences", &Self::_wateringCan);
        fields("bars", &Self::_progressBarsCanvasGroup);
        fields("barBlock", &Self::_progressBarAnimationRect);
        fields("progressText", &Self::_progressText);
        fields("barFrame", &Self::_progressBarParent);
        fields("bar", &Self::_progressBar);
        fields("barMinValue", &Self::_progressBarMinValue);
        fields("stars", &Self::_particles);
        fields("drops", &Self::_waterDropsParticleSystem);
        fields("flower", &Self::_flower);
        fields("ruler", &Self::_ruler);
        fields("dim", &Self::_dim);
        fields("wateringFadeDuration", &Self::_progressBarWateringFadeDuration);
        fields("fillingFadeDuration", &Self::_progressBarFillingFadeDuration);
    }

    void Initialize(IGardenHost* host, std::shared_ptr<SkeletonData> figure);
    void UpdateProgress(const StageRange& range);
    // Celebrates a level. However the sequence ends, the can is then back at rest.
    std::shared_ptr<Sequence> GetProgressBarAnimationSequence(const SolvedLevel& level);

private:
    float BarHeight(const StageRange& range, uint32_t levels) const;
    std::shared_ptr<Sequence> BarStep(const StageRange& range);
    std::shared_ptr<Sequence> WateringFlowerAnimation(const SolvedLevel& level);
    void Rest();

    Ref<WaterSortTweenSequence> _wateringCan;
    Ref<CanvasGroup> _progressBarsCanvasGroup;
    Ref<Node> _progressBarAnimationRect;
    Ref<Text> _progressText;
    Ref<Rectangle> _progressBarParent;  // as high as the full bar
    Ref<Rectangle> _progressBar;
    float _progressBarMinValue = 0;
    Ref<WaterSortStarParticleSystemBehaviour> _particles;
    Ref<Particles> _waterDropsParticleSystem;
    Ref<WaterSortFlowerSkeletonBehaviour> _flower;
    Ref<WaterSortRulerBehaviour> _ruler;
    Ref<CanvasGroup> _dim;  // darkens everything but the can
    float _progressBarWateringFadeDuration = 0.3f;
    float _progressBarFillingFadeDuration = 0.1f;

    Ref<IGardenHost> _host;
};

}  // namespace vellicor::watersort
