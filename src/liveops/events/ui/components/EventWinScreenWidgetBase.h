#pragma once

#include "ui/controls/elements/AbstractWidgetController.h"

namespace vellicor::events {

// The base of an event's widget for a game that builds its win screen without cards.
class EventWinScreenWidgetBase : public ui::elements::AbstractWidgetController {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventWinScreenWidgetBase, ui::elements::AbstractWidgetController>();
    }

    virtual bool IsWallet() const { return false; }
};

}  // namespace vellicor::events
