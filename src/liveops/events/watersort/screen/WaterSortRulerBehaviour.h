#pragma once

#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "liveops/events/watersort/screen/IGardenHost.h"
#include "ui/controls/TextPill.h"

namespace vellicor::watersort {

// The ruler beside the pot. Each stage has a mark, labelled with the number of levels at its end, and a badge stands at
// the stage in play. Stages count from 1.
class WaterSortRulerBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortRulerBehaviour;
        fields.template Class<Self, Component>();
        fields("background", &Self::_rulerBackground);
        fields("progressBar", &Self::_rulerProgressBar);
        fields("line", &Self::_rulerLine);
        fields("scale", &Self::_rulerScaleParent);
        fields("marks", &Self::_rulerScaleMarks);
        fields("badge", &Self::_stageBadge);
    }

    // With another number of stages than it has marks, the ruler hides its scale and stays as it is.
    void Initialize(IGardenHost* host, const std::vector<uint32_t>& stagesByLevels, uint32_t currentStage);
    void UpdateValue(uint32_t currentStage);
    // Climbs from the stage before; for a completed event, it fills to the top instead.
    std::shared_ptr<Sequence> UpdateValueAnimated(uint32_t stage, bool eventCompleted);

private:
    float MarkHeight(uint32_t stage) const;
    void ShowHeights(float fill, float badge);
    void ShowStageText(uint32_t stage);

    Ref<Rectangle> _rulerBackground;  // heights count from its bottom
    Ref<Image> _rulerProgressBar;
    Ref<Rectangle> _rulerLine;
    Ref<Node> _rulerScaleParent;
    std::vector<Ref<Rectangle>> _rulerScaleMarks;  // from the bottom up, each with a text inside
    Ref<ui::TextPill> _stageBadge;

    Ref<IGardenHost> _host;  // null while the scale is hidden
};

}  // namespace vellicor::watersort
