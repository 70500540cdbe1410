#pragma once

#include "engine/Object.h"

namespace vellicor::app {

// Advertises the maker's other games over the gallery. Without it nothing is shown.
class ICrossPromo : public Object {
public:
    virtual void ShowCrossPromoOnForeground() {}
};

}  // namespace vellicor::app
