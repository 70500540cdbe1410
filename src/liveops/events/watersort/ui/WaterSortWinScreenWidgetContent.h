#pragma once

#include "liveops/events/kit/ui/EventCardContent.h"
#include "ui/controls/FillBar.h"

namespace vellicor::watersort {

// The progress card: the stage that the plant has reached, and a bar of the stages that are done.
class WaterSortWinScreenWidgetContent : public events::EventCardContent {
public:
    static void Describe(auto& fields) {
        fields.template Class<WaterSortWinScreenWidgetContent, events::EventCardContent>();
        fields("progress", &WaterSortWinScreenWidgetContent::_progress);
        fields("progressText", &WaterSortWinScreenWidgetContent::_progressText);
    }

private:
    void UpdateState(events::KitEvent& event) override;

    Ref<ui::FillBar> _progress;
    Ref<Text> _progressText;
};

}  // namespace vellicor::watersort
