#pragma once

#include "engine/Component.h"
#include "engine/platform/DeviceProfile.h"

namespace vellicor::core {

// Stretches its rectangle over the full width and the safe height of the screen.
class SafeAreaAnchors : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<SafeAreaAnchors, Component>(); }
    void OnStarted() override;
    void UpdateSafeArea();

private:
    void OnOrientationChanged(ScreenOrientation) { UpdateSafeArea(); }
};

}  // namespace vellicor::core
