#pragma once

#include "engine/Component.h"

namespace vellicor::platform {

class IAdsManager;

// Marks where the banner is to appear: on the element whose rectangle it should fill.
class BannerRectHandler : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<BannerRectHandler, Component>(); }

    void Apply(IAdsManager& adsManager) const;
    // Returns the rectangle in fractions of the screen, from its upper left. An x beyond half the screen becomes 0, and a
    // width below half the screen becomes 1.
    Area NormalizedRect() const;
};

}  // namespace vellicor::platform
