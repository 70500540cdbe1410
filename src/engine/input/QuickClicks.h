#pragma once

#include "engine/Component.h"

namespace vellicor::engine {

// Below this, both clicks of the mouse's double click count. Elsewhere the second one is no click.
class QuickClicks : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<QuickClicks, Component>(); }
};

}  // namespace vellicor::engine
