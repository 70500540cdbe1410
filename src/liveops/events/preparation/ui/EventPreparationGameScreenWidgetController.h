#pragma once

#include <optional>

#include "liveops/events/kit/ui/StepNotice.h"

namespace vellicor::preparation {

class PreparationEvent;
struct RewardInfo;

// Announces over a level each step that its score has completed ("events/preparation-notice"). It is for a game that
// reports score points: that game creates it, and calls TryStartAnimation after each score.
class EventPreparationGameScreenWidgetController : public events::StepNotice {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationGameScreenWidgetController, events::StepNotice>();
    }

private:
    std::optional<events::NoticedStep> TakeNextStep() override;
    static events::NoticedStep Take(PreparationEvent& event, const RewardInfo& step);
};

}  // namespace vellicor::preparation
