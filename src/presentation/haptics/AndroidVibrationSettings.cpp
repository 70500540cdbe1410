/*
 * Builds each vibration type's pattern from the few configurable durations and amplitudes, so
 * changing one of them alters the patterns that share it. Timings and amplitudes must stay equally
 * long, and a pause has amplitude 0.
 */
#include "presentation/haptics/AndroidVibrationSettings.h"

namespace vellicor::presentation {

VibrationWaveform AndroidVibrationSettings::WaveformOf(VibrationTypes type) const {
    switch (type) {
        case VibrationTypes::Selection:
            return {{0, lightDuration}, {0, lightAmplitude}};
        case VibrationTypes::Success:
            // With the defaults this is {0, 30, 30, 80} with {0, 60, 0, 255}: a weak pulse of 30
            // ms, a pause of 30 ms and a full one of 80 ms.
            return {{0, lightDuration, lightDuration, heavyDuration}, {0, lightAmplitude, 0, heavyAmplitude}};
        case VibrationTypes::Warning:
            return {{0, heavyDuration, lightDuration, mediumDuration}, {0, heavyAmplitude, 0, mediumAmplitude}};
        case VibrationTypes::Failure:
            return {{0, mediumDuration, lightDuration, heavyDuration, lightDuration, lightDuration},
                    {0, mediumAmplitude, 0, heavyAmplitude, 0, lightAmplitude}};
        case VibrationTypes::LightImpact:
            // The pause between the pulses is 0 ms, so with the defaults they join into 60 ms.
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
    // The empty pattern tells the Android service to play nothing.
    return {};
}

}  // namespace vellicor::presentation
