#pragma once

#include "engine/Component.h"

namespace vellicor::platform {

class IAdsManager;

// Marks where the banner is to appear: on the element whose rectangle it should fill.
class BannerRectHandler : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<BannerRectHandler, Component>(); }

    void Apply(IAdsManager& adsManager) const;
    // In parts of the screen, from its upper left. What lies in the left half starts at the edge, and what is wider
    // than half the screen is as wide as it.
    Area NormalizedRect() const;
};

}  // namespace vellicor::platform
