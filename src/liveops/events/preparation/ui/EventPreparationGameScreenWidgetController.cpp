/*
 * Finds a completed step that has not been announced yet and turns it into the icon and texts of a
 * notice. TakeNextStep goes through the events in score-points mode and compares the saved mark of
 * shown progress with the real progress. Take then moves the mark to the end of the step and saves
 * it, so that the next call goes on from there. The progress card reads and writes the same mark
 * and flags.
 */
#include "liveops/events/preparation/ui/EventPreparationGameScreenWidgetController.h"

#include "liveops/events/preparation/EventPreparationController.h"
#include "liveops/events/preparation/ui/PreparationUi.h"
#include "liveops/events/preparation/ui/StepTexts.h"

namespace vellicor::preparation {

std::optional<events::NoticedStep> EventPreparationGameScreenWidgetController::TakeNextStep() {
    const EventPreparationController* type = EventPreparationController::Instance();
    if (!type) return std::nullopt;
    for (const std::shared_ptr<events::KitEvent>& each : type->KitEvents()) {
        auto& event = each->As<PreparationEvent>();
        if (event.Mode() != LevelsMode::ScorePoints || !event.IsCanShowFullUi()) continue;
        const int64_t shown = event.Variant().LastAwardedOnWidgetEventProgress;
        // A won event counts one unit more, so that its last step counts as completed. One step
        // goes out per call, and the rest wait for later calls.
        const std::vector<RewardInfo> steps =
            event.GetSegmentBalance()->GetRewardsInfo(shown + 1, int64_t{event.EventProgress()} + event.IsWon());
        if (!steps.empty()) return Take(event, steps.front());
    }
    return std::nullopt;
}

events::NoticedStep EventPreparationGameScreenWidgetController::Take(PreparationEvent& event, const RewardInfo& step) {
    const std::vector<RewardInfo>& steps = event.GetSegmentBalance()->RewardsInfo;
    const bool isLast = step.Index + 1 == static_cast<int>(steps.size());
    EventPersistantData& record = event.Data();
    event.Variant().LastAwardedOnWidgetEventProgress = step.EventProgressTo;
    record.SetFlag(PreparationEventFlags::IsWidgetShown);
    // With a step that ends at 14 and progress at 15, the card has nothing left to fill. At 17 the
    // flag stays, and the card still fills two units.
    if (event.EventProgress() == step.EventProgressTo + 1) {
        record.SetFlag(PreparationEventVariantFlags::NeedWidgetAnimation, false);
    }
    if (isLast) record.SetFlag(PreparationEventFlags::IsWidgetCompleted);
    event.SaveProgress();
    event.ReportWidgetShow({"dynamic_progress"});

    const events::EventTexts& texts = event.Texts();
    const StepTexts lines(event);
    return {.EventType = event.Info().Id,
            .EventId = event.EventId(),
            .Icon = PreparationUi::Of(event).WidgetIcon(event),
            .Message = MessageText(texts.Own("widget_message_text", texts.Mask), step.Size(), texts.IsArabic(),
                                   [&](const std::string& text) { return texts.Fix(text); }),
            .Reached = {lines.GetProgressText(step.Size(), step.Size()), lines.GetItemsText(step.Index)},
            .Next = {lines.GetProgressText(0, isLast ? 0 : steps[step.Index + 1].Size()),
                     lines.GetItemsText(step.Index + 1)}};
}

}  // namespace vellicor::preparation
