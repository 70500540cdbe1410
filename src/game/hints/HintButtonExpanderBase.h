#pragma once

#include "engine/Rectangle.h"

namespace vellicor::game {

// Makes the hint button wider for a while, to draw the eye to it.
class HintButtonExpanderBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<HintButtonExpanderBase, Component>(); }

    virtual bool IsExpanded() = 0;
    virtual bool AcceptsTaps() = 0;
    virtual Rectangle* TooltipHandAnchor() = 0;
    virtual void Expand(bool skipDelay, Action onExpanded) = 0;
    virtual void Collapse() = 0;
};

}  // namespace vellicor::game
