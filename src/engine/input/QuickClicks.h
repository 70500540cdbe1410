#pragma once

#include "engine/Component.h"

namespace vellicor::engine {

// Below this, each of several quick clicks on a control counts, as on an arrow that leads from month to month. Elsewhere
// the second press of the mouse's double click is no click.
class QuickClicks : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<QuickClicks, Component>(); }
};

}  // namespace vellicor::engine
