/*
 * Passes vibration requests to one service chosen at construction: the caller's own if given,
 * otherwise an Android one made from the settings.
 */
#include "presentation/haptics/VibrationController.h"

#include "presentation/haptics/AndroidVibrationService.h"

namespace vellicor::presentation {

// Null settings are allowed here, as the Android service then loads the shipped ones.
VibrationController::VibrationController(std::shared_ptr<const AndroidVibrationSettings> androidSettings,
                                         std::shared_ptr<IVibrationService> customService)
    : _service(customService ? std::move(customService)
                             : std::make_shared<AndroidVibrationService>(std::move(androidSettings))) {}

void VibrationController::Vibrate(VibrationTypes type, bool defaultToLegacy) {
    // The service alone decides whether the flag has any effect.
    _service->Trigger(type, defaultToLegacy);
}

bool VibrationController::IsVibrationSupported() {
    return _service->IsVibrationSupported();
}

}  // namespace vellicor::presentation
