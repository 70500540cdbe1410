#pragma once

#include "liveops/awards/ui/AwardsWindowContent.h"

namespace vellicor::screens {

// The awards page of the profile tab on a phone.
class AwardsForMeWindow : public awards::AwardsWindowContentBase {
public:
    static void Describe(auto& fields) { fields.template Class<AwardsForMeWindow, AwardsWindowContentBase>(); }

private:
    void ConfigureSeparator() override { ShowSeparatorWithSegments(); }
};

}  // namespace vellicor::screens
