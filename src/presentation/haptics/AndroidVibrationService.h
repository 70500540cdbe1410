#pragma once

#include "platform/transport/IAndroidNativeInvoker.h"
#include "presentation/haptics/AndroidVibrationSettings.h"

namespace vellicor::presentation {

// Finds the device's vibrator through the system's own classes, which have changed over the years.
class AndroidVibrationService : public IVibrationService {
public:
    // Without settings, the shipped ones serve.
    explicit AndroidVibrationService(std::shared_ptr<const AndroidVibrationSettings> settings);

    void Trigger(VibrationTypes type, bool fallbackToLegacy) override;
    bool IsVibrationSupported() override;

private:
    void Initialize();
    int32_t SdkVersion();
    void EnsureVibrator();
    void Vibrate(const VibrationWaveform& waveform, int32_t repeat);

    std::shared_ptr<const AndroidVibrationSettings> _settings;
    int32_t _sdkVersion = -1;  // until it is read
    std::shared_ptr<platform::IAndroidNativeInvoker> _appContext, _vibrator, _vibrationEffectClass;
};

}  // namespace vellicor::presentation
