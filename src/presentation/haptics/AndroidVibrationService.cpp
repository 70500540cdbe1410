/*
 * Plays vibration patterns by calling Android's Java classes directly. The constructor fetches the
 * application context, and from it comes the vibrator, by the newer manager or the older system
 * service according to the SDK version. Trigger checks for a vibrator, gets the waveform from the
 * settings and plays it in the form that the version understands. Context, vibrator, version and
 * effect class are kept between calls. Lookups that fail count as absent, so a device without a
 * vibrator simply stays still.
 */
#include "presentation/haptics/AndroidVibrationService.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "platform/transport/AndroidInvoker.h"
#include "platform/transport/NativeArray.h"

namespace vellicor::presentation {

using namespace platform;

namespace {

// Android has VibrationEffect from API level 26 and VibratorManager from 31.
constexpr int32_t SdkWithEffects = 26, SdkWithManager = 31;
// Android takes the repeat as an index into the timings from which to loop; -1 plays the pattern
// once.
constexpr int32_t NoRepeat = -1;

using NativeHandle = std::shared_ptr<IAndroidNativeInvoker>;

// An object whose own methods can be called in turn; null if there is none.
NativeHandle CallForObject(const NativeHandle& owner, const char* method, const NativeArgs& args = {}) {
    // The cast also gives null for an object that doesn't offer calls of its own, so callers test
    // a single condition.
    return std::dynamic_pointer_cast<IAndroidNativeInvoker>(
        owner->CallStatic<std::shared_ptr<NativeObject>>(method, args));
}

template <class T>
std::shared_ptr<NativeObject> ArrayOf(const std::vector<T>& numbers) {
    return std::make_shared<NativeArray<T>>(numbers);
}

// What the device can't answer counts as absent.
template <class Ask>
std::invoke_result_t<Ask> AskOrNothing(Ask ask) {
    // Nothing is the empty value of the answer's type: false, 0 or a null handle.
    try {
        return ask();
    } catch (const std::exception&) {
        return {};
    }
}

std::shared_ptr<const AndroidVibrationSettings> LoadFallbackSettings() {
    auto settings = App().GetAssets().Find<AndroidVibrationSettings>("AndroidVibrationSettings");
    LogInfo(std::string("AndroidVibrationSettings: ") + (settings ? "loaded" : "not found, using defaults"));
    return settings ? settings : std::make_shared<AndroidVibrationSettings>();
}

}  // namespace

// The settings are settled before Initialize runs and are never null afterwards, so Trigger uses
// them without a test.
AndroidVibrationService::AndroidVibrationService(std::shared_ptr<const AndroidVibrationSettings> settings)
    : _settings(settings ? std::move(settings) : LoadFallbackSettings()) {
    Initialize();
}

void AndroidVibrationService::Initialize() {
    // The context is looked up just here. If it can't be had, EnsureVibrator has nothing to start
    // from and the service stays unsupported for its whole life.
    _appContext = AskOrNothing([]() -> NativeHandle {
        const NativeHandle engine = AndroidInvoker::GetNativeClass(AndroidModule::EnginePlugin);
        const auto activity = std::dynamic_pointer_cast<IAndroidNativeInvoker>(
            engine->GetStatic<std::shared_ptr<NativeObject>>("currentActivity"));
        return activity ? CallForObject(activity, "getApplicationContext") : nullptr;
    });
    EnsureVibrator();
}

int32_t AndroidVibrationService::SdkVersion() {
    // A failed read stores 0, not -1, so it isn't repeated. 0 lies below both thresholds and
    // therefore leads to the older system service and the older vibrate call.
    if (_sdkVersion < 0) {
        _sdkVersion = AskOrNothing(
            [] { return AndroidInvoker::FindClass("android/os/Build$VERSION")->GetStatic<int32_t>("SDK_INT"); });
    }
    return _sdkVersion;
}

void AndroidVibrationService::EnsureVibrator() {
    // A vibrator once found is kept; a failed search is tried again at the next call, provided
    // there is a context.
    if (_vibrator || !_appContext) return;
    if (SdkVersion() >= SdkWithManager) {
        _vibrator = AskOrNothing([this]() -> NativeHandle {
            const NativeHandle manager = CallForObject(_appContext, "getSystemService", {"vibrator_manager"});
            return manager ? CallForObject(manager, "getDefaultVibrator") : nullptr;
        });
    }
    // Reached with null on versions before 31, and also on newer ones whose manager gave nothing;
    // both then try the older service name.
    if (_vibrator) return;
    _vibrator = AskOrNothing([this] { return CallForObject(_appContext, "getSystemService", {"vibrator"}); });
}

bool AndroidVibrationService::IsVibrationSupported() {
    EnsureVibrator();
    // Having the service object isn't enough, as Android can hand one out on a device without the
    // hardware.
    return _vibrator && AskOrNothing([this] { return _vibrator->CallStatic<bool>("hasVibrator", {}); });
}

// The second argument is ignored: the way of vibrating depends on the SDK version alone.
void AndroidVibrationService::Trigger(VibrationTypes type, bool) {
    if (!IsVibrationSupported()) return;
    const VibrationWaveform waveform = _settings->WaveformOf(type);
    // The pattern for None is empty and must not reach the native call.
    if (!waveform.Timings.empty()) Vibrate(waveform, NoRepeat);
}

// Needs a vibrator, which Trigger has made sure of through IsVibrationSupported.
void AndroidVibrationService::Vibrate(const VibrationWaveform& waveform, int32_t repeat) {
    const std::shared_ptr<NativeObject> timings = ArrayOf(waveform.Timings);
    // The older call takes timings alone, so the pulses keep their rhythm but lose their different
    // strengths.
    if (SdkVersion() < SdkWithEffects) return _vibrator->CallStatic("vibrate", {timings, repeat});
    if (!_vibrationEffectClass) _vibrationEffectClass = AndroidInvoker::FindClass("android/os/VibrationEffect");
    // createWaveform demands as many amplitudes as timings, which WaveformOf keeps to.
    const auto effect = _vibrationEffectClass->CallStatic<std::shared_ptr<NativeObject>>(
        "createWaveform", {timings, ArrayOf(waveform.Amplitudes), repeat});
    _vibrator->CallStatic("vibrate", {effect});
}

}  // namespace vellicor::presentation
