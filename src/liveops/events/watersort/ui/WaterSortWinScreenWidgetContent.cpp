/*
 * Fills the card from the event's progress, with one capped stage number feeding both the bar and
 * the text.
 */
#include "liveops/events/watersort/ui/WaterSortWinScreenWidgetContent.h"

#include "core/extensions/TextMask.h"
#include "liveops/events/watersort/WaterSortEvent.h"

namespace vellicor::watersort {

void WaterSortWinScreenWidgetContent::UpdateState(events::KitEvent& event) {
    const WaterSortEventProgressController& progress = event.As<WaterSortEvent>().Progress();
    const int stages = static_cast<int>(progress.StagesByLevels().size());
    const int stage = std::min(static_cast<int>(progress.Stage()), stages);
    // A won event passes one more than the number of stages, 6 against 5, to differ from a player
    // still in stage 5.
    _progress->Configure(event.IsWon() ? stages + 1 : stage, stages);

    const events::EventTexts& texts = event.Texts();
    _progressText->SetText(texts.Fix(FillMask(texts.Own("widget_progress_mask", texts.Mask), stage, stages)));
}

}  // namespace vellicor::watersort
