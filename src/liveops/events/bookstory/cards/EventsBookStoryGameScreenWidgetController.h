#pragma once

#include "liveops/events/kit/ui/StepNotice.h"

namespace vellicor::bookstory {

// Announces over a level each piece that points have opened in a book ("events/book-notice"). It is for a host that
// scores points; this game has none.
class EventsBookStoryGameScreenWidgetController : public events::StepNotice {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventsBookStoryGameScreenWidgetController, StepNotice>();
    }

private:
    std::optional<events::NoticedStep> TakeNextStep() override;
};

}  // namespace vellicor::bookstory
