#pragma once

namespace vellicor::core {

// Kinds of devices, as flags.
enum class TypeOfMobileDevice : int {
    Phone = 1,   // longer than 16:9
    Phone5 = 2,  // at most 16:9
    PhoneX = 4,  // longer than 1.9
    Tablet = 8,
    All = 15
};

// Tells the kind by the screen; `aspect` is its long side divided by the short one.
class IDeviceTypeDetector {
public:
    virtual ~IDeviceTypeDetector() = default;
    virtual TypeOfMobileDevice GetDeviceType(float aspect) = 0;
};

// Tablets are wide or large.
class DeviceTypeDetectorCommon : public IDeviceTypeDetector {
public:
    TypeOfMobileDevice GetDeviceType(float aspect) override;
};

// Tablets say so in their model's name.
class DeviceTypeDetectorIos : public IDeviceTypeDetector {
public:
    TypeOfMobileDevice GetDeviceType(float aspect) override;
};

}  // namespace vellicor::core
