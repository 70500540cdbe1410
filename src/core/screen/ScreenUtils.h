#pragma once

#include "core/screen/DeviceOrientationListener.h"
#include "core/screen/DeviceTypeDetector.h"
#include "core/screen/SafeAreaDetector.h"
#include "engine/Event.h"

namespace vellicor::engine {
class Rectangle;
}

namespace vellicor::core {

// What every screen asks: which kind of device, how it is held, and which part of the screen is free. The kind is
// decided at the first question and stays.
struct ScreenUtils {
    static constexpr Vec2 PhoneReferenceResolution{375, 667};
    static constexpr Vec2 TabletReferenceResolution{834, 1194};

    static bool IsTablet() { return DeviceType() == TypeOfMobileDevice::Tablet; }
    static TypeOfMobileDevice DeviceType();
    static float ScreenAspect();  // the long side divided by the short one
    static float InverseScreenAspect() { return 1 / ScreenAspect(); }

    static bool IsLandscape();
    static int MinDimension();
    static int MaxDimension();

    static Area SafeArea() { return SafeAreaDetector().SafeArea(false); }
    static Area SafeAreaForce() { return SafeAreaDetector().SafeArea(true); }
    static Area SafeAreaWithoutKeyboard() { return SafeAreaDetector().SafeAreaWithoutKeyboard(); }
    // The safe area in the units of a rectangle that fills the screen.
    static Area ScaledSafeArea(const Area& rect);
    static Area ScaledSafeArea(const Rectangle& fullScreen);
    static Area ScaledSafeAreaWithoutKeyboard(const Area& rect);
    static Area ScaledSafeAreaWithoutKeyboard(const Rectangle& fullScreen);
    static Area SmallestSafeArea(const Area& rect) { return ScaledSafeArea(rect); }
    // How much a canvas grows that shows all of its reference resolution.
    static float GetScaleForExpandMode(Vec2 referenceResolution);

    static ISafeAreaDetector& SafeAreaDetector();
    static void SetSafeAreaDetector(std::shared_ptr<ISafeAreaDetector> detector);
    static void SetAndroidBottomSafeArea(int points);
    static std::shared_ptr<IDeviceTypeDetector> DeviceTypeDetector();
    static void SetDeviceTypeDetector(std::shared_ptr<IDeviceTypeDetector> detector);  // another one decides anew

    static Event<TypeOfMobileDevice>& DeviceTypeChanged();  // the first decision, too
    static Event<float>& AspectChanged();
    static Event<ScreenOrientation>& OrientationChanged();  // once the screen has its new size
    // For devices that report turns in another way than through their window.
    static void SetOrientationListener(std::shared_ptr<IDeviceOrientationListener> listener);
};

class IDeviceTypeProvider {
public:
    virtual ~IDeviceTypeProvider() = default;
    virtual bool IsTablet() = 0;
};

class DeviceTypeProvider : public Object, public IDeviceTypeProvider {
public:
    bool IsTablet() override { return ScreenUtils::IsTablet(); }
};

}  // namespace vellicor::core
