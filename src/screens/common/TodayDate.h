#pragma once

#include "core/time/ETime.h"
#include "engine/text/Text.h"

namespace vellicor::screens {

// Shows today's day of the month, as on the leaf of a calendar.
class TodayDate : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodayDate, Component>();
        fields("dateText", &TodayDate::_dateText);
    }

    void Init() {
        if (!_dateText) _dateText = Get<Text>();
        SetCurrentDate();
    }
    void SetCurrentDate() { _dateText->SetText(std::to_string(ETime::Now().Day())); }

    void OnCreated() override { Init(); }

private:
    Ref<Text> _dateText;  // by default the text on the same node
};

}  // namespace vellicor::screens
