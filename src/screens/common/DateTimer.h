#pragma once

#include <optional>

#include "engine/DateTime.h"
#include "engine/Routine.h"
#include "engine/text/Text.h"

namespace vellicor::screens {

// Counts down to a local time: in days and hours, and during the last hour in minutes and seconds. It stops at zero.
class DateTimer : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DateTimer, Component>();
        fields("timer", &DateTimer::_timer);
    }

    void Init(DateTime end);
    void OnEnabled() override;

private:
    Routine Count();

    Ref<Text> _timer;
    std::optional<DateTime> _end;
};

}  // namespace vellicor::screens
