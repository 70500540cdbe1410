#pragma once

#include <cstdint>
#include <memory>

namespace vellicor::presentation {

struct AndroidVibrationSettings;

enum class VibrationTypes : int32_t {
    Selection = 0,
    Success = 1,
    Warning = 2,
    Failure = 3,
    LightImpact = 4,
    MediumImpact = 5,
    HeavyImpact = 6,
    RigidImpact = 7,
    SoftImpact = 8,
    None = 9,
};

class IVibrationService {
public:
    virtual ~IVibrationService() = default;
    virtual void Trigger(VibrationTypes type, bool fallbackToLegacy) = 0;
    virtual bool IsVibrationSupported() = 0;
};

// Feedback that the hand feels.
class VibrationController {
public:
    // A service of one's own replaces the device's, and the settings then mean nothing.
    explicit VibrationController(std::shared_ptr<const AndroidVibrationSettings> androidSettings,
                                 std::shared_ptr<IVibrationService> customService = nullptr);

    void Vibrate(VibrationTypes type, bool defaultToLegacy);
    bool IsVibrationSupported();

private:
    std::shared_ptr<IVibrationService> _service;
};

}  // namespace vellicor::presentation
