#pragma once

#include <set>

#include "core/screen/DeviceTypeDetector.h"
#include "engine/Component.h"
#include "engine/Event.h"

namespace vellicor::core {

// Says which ways the screen may turn, by the kind of device, and holds it still for those who ask.
class CoreDeviceOrientationManager : public Component {
public:
    struct DeviceSettings {
        bool Portrait = false;
        bool PortraitUpsideDown = false;
        bool LandscapeLeft = false;
        bool LandscapeRight = false;

        static void Describe(auto& fields) {
            fields.template Class<DeviceSettings>();
            fields("portrait", &DeviceSettings::Portrait);
            fields("portraitUpsideDown", &DeviceSettings::PortraitUpsideDown);
            fields("landscapeLeft", &DeviceSettings::LandscapeLeft);
            fields("landscapeRight", &DeviceSettings::LandscapeRight);
        }
        bool IsAnyRotations() const;  // more than one way
        std::string ToString() const;
    };

    static void Describe(auto& fields) {
        fields.template Class<CoreDeviceOrientationManager, Component>();
        fields("phoneSettings", &CoreDeviceOrientationManager::PhoneSettings);
        fields("tabletSettings", &CoreDeviceOrientationManager::TabletSettings);
    }

    DeviceSettings PhoneSettings, TabletSettings;
    Event<bool> OrientationLocked;

    const DeviceSettings& CurrentSettings() const;
    void SetCurrentSettings(const DeviceSettings& settings);

    // Keeps the screen the way it is held now, until its orientation is set anew.
    static void HoldScreen();
    bool IsOrientationLocked() const { return !_orientationLockers.empty(); }
    void LockOrientation(const Object* locker);
    void UnlockOrientation(const Object* locker);

    void OnStarted() override;

private:
    void ApplySettings();
    void OnDeviceTypeChanged(TypeOfMobileDevice type);

    std::set<const Object*> _orientationLockers;
};

}  // namespace vellicor::core
