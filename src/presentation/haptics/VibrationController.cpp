#include "presentation/haptics/VibrationController.h"

#include "engine/Application.h"
#include "engine/EnumNames.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "presentation/haptics/AndroidVibrationSettings.h"

namespace vellicor::presentation {

namespace {

// A desk computer has nothing that shakes: it notes what a phone would feel.
class LoggedVibrationService : public IVibrationService {
public:
    explicit LoggedVibrationService(std::shared_ptr<const AndroidVibrationSettings> settings)
        : _settings(settings ? std::move(settings) : Shipped()) {}

    bool IsVibrationSupported() override { return true; }
    void Trigger(VibrationTypes type, bool fallbackToLegacy) override {
        VibrationWaveform waveform = _settings->WaveformOf(type);
        std::string text;
        for (size_t i = 0; i < waveform.Timings.size(); ++i) {
            if (waveform.Timings[i] == 0) continue;
            if (!text.empty()) text += ", ";
            text += waveform.Amplitudes[i] ? "" : "pause ";
            text += std::to_string(waveform.Timings[i]) + " ms";
            if (waveform.Amplitudes[i]) text += " at " + std::to_string(waveform.Amplitudes[i]);
        }
        if (!text.empty()) LogInfo("vibration " + EnumName(type) + ": " + text);
    }

private:
    static std::shared_ptr<const AndroidVibrationSettings> Shipped() {
        auto settings = App().GetAssets().Find<AndroidVibrationSettings>("AndroidVibrationSettings");
        LogInfo(std::string("AndroidVibrationSettings: ") + (settings ? "loaded" : "not found, using defaults"));
        return settings ? settings : std::make_shared<AndroidVibrationSettings>();
    }

    std::shared_ptr<const AndroidVibrationSettings> _settings;
};

}  // namespace

VibrationWaveform AndroidVibrationSettings::WaveformOf(VibrationTypes type) const {
    switch (type) {
        case VibrationTypes::Selection:
            return {{0, lightDuration}, {0, lightAmplitude}};
        case VibrationTypes::Success:
            return {{0, lightDuration, lightDuration, heavyDuration}, {0, lightAmplitude, 0, heavyAmplitude}};
        case VibrationTypes::Warning:
            return {{0, heavyDuration, lightDuration, mediumDuration}, {0, heavyAmplitude, 0, mediumAmplitude}};
        case VibrationTypes::Failure:
            return {{0, mediumDuration, lightDuration, heavyDuration, lightDuration, lightDuration},
                    {0, mediumAmplitude, 0, heavyAmplitude, 0, lightAmplitude}};
        case VibrationTypes::LightImpact:
            return {{0, lightDuration, 0, lightDuration}, {0, lightAmplitude, 0, lightAmplitude}};
        case VibrationTypes::MediumImpact:
            return {{0, mediumDuration}, {0, mediumAmplitude}};
        case VibrationTypes::HeavyImpact:
            return {{0, heavyDuration}, {0, heavyAmplitude}};
        case VibrationTypes::RigidImpact:
            return {{0, rigidDuration}, {0, rigidAmplitude}};
        case VibrationTypes::SoftImpact:
            return {{0, softDuration}, {0, softAmplitude}};
        case VibrationTypes::None:
            break;
    }
    return {};
}

VibrationController::VibrationController(std::shared_ptr<const AndroidVibrationSettings> androidSettings,
                                         std::shared_ptr<IVibrationService> customService)
    : _service(customService ? std::move(customService)
                             : std::make_shared<LoggedVibrationService>(std::move(androidSettings))) {}

void VibrationController::Vibrate(VibrationTypes type, bool defaultToLegacy) {
    _service->Trigger(type, defaultToLegacy);
}

bool VibrationController::IsVibrationSupported() {
    return _service->IsVibrationSupported();
}

}  // namespace vellicor::presentation
