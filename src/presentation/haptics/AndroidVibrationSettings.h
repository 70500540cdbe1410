#pragma once

#include <vector>

#include "engine/assets/Asset.h"
#include "presentation/haptics/VibrationController.h"

namespace vellicor::presentation {

// A vibration: pauses and pulses in turn, in milliseconds, beginning with a pause; and how strong each is, 0 to 255.
struct VibrationWaveform {
    std::vector<int64_t> Timings;
    std::vector<int32_t> Amplitudes;
};

// How long and how strong the pulses are that the vibrations are made of.
struct AndroidVibrationSettings : Asset {
    int64_t lightDuration = 30;
    int64_t mediumDuration = 40;
    int64_t heavyDuration = 80;
    int64_t rigidDuration = 20;
    int64_t softDuration = 80;
    int32_t lightAmplitude = 60;
    int32_t mediumAmplitude = 120;
    int32_t heavyAmplitude = 255;
    int32_t rigidAmplitude = 255;
    int32_t softAmplitude = 40;

    static void Describe(auto& fields) {
        fields.template Class<AndroidVibrationSettings, Asset>();
        fields("lightDuration", &AndroidVibrationSettings::lightDuration);
        fields("mediumDuration", &AndroidVibrationSettings::mediumDuration);
        fields("heavyDuration", &AndroidVibrationSettings::heavyDuration);
        fields("rigidDuration", &AndroidVibrationSettings::rigidDuration);
        fields("softDuration", &AndroidVibrationSettings::softDuration);
        fields("lightAmplitude", &AndroidVibrationSettings::lightAmplitude);
        fields("mediumAmplitude", &AndroidVibrationSettings::mediumAmplitude);
        fields("heavyAmplitude", &AndroidVibrationSettings::heavyAmplitude);
        fields("rigidAmplitude", &AndroidVibrationSettings::rigidAmplitude);
        fields("softAmplitude", &AndroidVibrationSettings::softAmplitude);
    }

    VibrationWaveform WaveformOf(VibrationTypes type) const;  // empty for None
};

}  // namespace vellicor::presentation
