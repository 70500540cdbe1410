/*
 * Stands in for the Android classes that lead to the vibrator. The game builds a waveform from two
 * arrays, walks from the activity over its context to the service called "vibrator", and hands the
 * waveform to vibrate, which writes it to the log as text. Objects travel between these calls as
 * untyped handles, so each receiver checks the type by a cast.
 */
#include "host/modules/VibratorModules.h"

#include <fmt/format.h>

#include "engine/Log.h"
#include "platform/transport/NativeArray.h"

namespace vellicor::host {

namespace {

using Handle = std::shared_ptr<NativeObject>;

template <class T>
std::vector<T> ItemsOf(const Handle& array) {
    // The cast gives null for an empty handle as well as for an array of other numbers, so both
    // end in the exception.
    const auto numbers = std::dynamic_pointer_cast<platform::NativeArray<T>>(array);
    if (!numbers) throw NativeCallError("numbers of another type");
    return numbers->Items;
}

// Pauses and pulses in turn, beginning with a pause: milliseconds, and strengths up to 255.
struct Waveform : NativeObject {
    std::vector<int64_t> Timings;
    std::vector<int32_t> Amplitudes;

    std::string ToString() const {
        std::string text;
        // The shorter list sets the end. Timings 0, 100, 50 with amplitudes 0, 255, 0 give "100 ms
        // at 255, pause 50 ms": the empty first pause is skipped, and strength 0 reads as a pause.
        for (size_t i = 0; i < Timings.size() && i < Amplitudes.size(); ++i) {
            if (Timings[i] == 0) continue;
            if (!text.empty()) text += ", ";
            text += Amplitudes[i] ? fmt::format("{} ms at {}", Timings[i], Amplitudes[i])
                                  : fmt::format("pause {} ms", Timings[i]);
        }
        return text;
    }
};

struct Vibrator : NativeObject, NativeModule {
    Vibrator() {
        Method("hasVibrator", [] { return true; });
        Method("vibrate", [](const Handle& effect) {
            const auto waveform = std::dynamic_pointer_cast<Waveform>(effect);
            if (!waveform) throw NativeCallError("vibrate needs an effect");
            LogInfo("vibration: " + waveform->ToString());
        });
    }
};

struct ApplicationContext : NativeObject, NativeModule {
    ApplicationContext() {
        Method("getSystemService", [](const std::string& name) -> Handle {
            // Any other service is answered with a null handle.
            return name == "vibrator" ? std::make_shared<Vibrator>() : nullptr;
        });
    }
};

}  // namespace

BuildVersion::BuildVersion() {
    Constant("SDK_INT", 30);
}

VibrationEffect::VibrationEffect() {
    // The timings must be 64-bit and the amplitudes 32-bit numbers, or ItemsOf throws. The third
    // argument is ignored.
    Method("createWaveform", [](const Handle& timings, const Handle& amplitudes, int32_t) {
        auto waveform = std::make_shared<Waveform>();
        waveform->Timings = ItemsOf<int64_t>(timings);
        waveform->Amplitudes = ItemsOf<int32_t>(amplitudes);
        return waveform;
    });
}

Activity::Activity() {
    Method("getApplicationContext", [] { return std::make_shared<ApplicationContext>(); });
}

}  // namespace vellicor::host
