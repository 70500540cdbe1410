#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

namespace vellicor::screens {

// Tells others when its rectangle has changed its size.
class SizeWatcher : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<SizeWatcher, Component>(); }

    Event<> Resized;

    void OnResized() override { Resized(); }
};

}  // namespace vellicor::screens
