#pragma once

#include <set>

#include "engine/Component.h"
#include "engine/Event.h"

namespace vellicor::app {

enum class DeviceOrientationLockReason { LoadGallery = 0, Animation = 1, Debug = 100 };

// Which way the screen may turn: phones stay upright, tablets turn freely, or lie on their side if a feature wants it.
// Whoever has a reason holds the screen as it is.
class DeviceOrientationManager : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DeviceOrientationManager, Component>(); }

    Event<bool> OnOrientationLocked;  // always true: with the first reason

    bool IsOrientationLocked() const { return !_orientationLockers.empty(); }
    bool IsAutorotationEnabled() const;
    void SetTabletLandscapeLocked(bool isLocked);  // also while somebody holds the screen

    void LockOrientation(DeviceOrientationLockReason reason);
    void RemoveLockOrientation(DeviceOrientationLockReason reason);
    void ToggleOrientationLock();  // by the developer tools

    void OnStarted() override { Apply(); }

private:
    void Apply() const;

    bool _tabletLandscapeLocked = false;
    std::set<DeviceOrientationLockReason> _orientationLockers;
};

}  // namespace vellicor::app
