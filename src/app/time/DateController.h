#pragma once

#include "app/common/SceneSingleton.h"
#include "engine/DateTime.h"

namespace vellicor::app {

// Tells when another day begins on the device, also because its clock was set.
class DateController : public SceneSingleton<DateController> {
public:
    static void Describe(auto& fields) { fields.template Class<DateController, SceneSingleton<DateController>>(); }

    Event<> OnDateChanged;

    void OnStarted() override { _today = DateTime::Today(); }
    void OnUpdate() override {
        DateTime today = DateTime::Today();
        if (today == _today) return;
        _today = today;
        OnDateChanged();
    }

private:
    DateTime _today;
};

}  // namespace vellicor::app
