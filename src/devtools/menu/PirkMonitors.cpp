/*
 * Supplies the figures of the compact view. The frame rate and the installation date are fed in
 * through OnNewFrame and UpdateInstallDate, while the other values are asked for anew at each
 * GetValue.
 */
#include "devtools/menu/PirkMonitors.h"

#include <fmt/format.h>

#include "core/time/ETime.h"
#include "core/utils/ApplicationUtils.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::devtools {

namespace {

template <class T>
T AskNativeMonitor(const char* nativeClass, const char* method, T otherwise) {
    try {
        return platform::AndroidInvoker::FindClass(nativeClass)->CallStatic<T>(method, {});
    } catch (const platform::NativeCallError&) {
        // Only a failed native call ends here; other exceptions pass through to the caller.
        return otherwise;  // the device has no such class
    }
}

}  // namespace

void PirkFpsCounter::OnNewFrame(float delta) {
    _seconds += delta;
    if (++_frames < _framesPerSample) return;
    // Three frames that took 0.05 seconds together give 3 / 0.05 = 60.
    if (_seconds > 0) _rate = static_cast<float>(_frames) / _seconds;
    _frames = 0;
    _seconds = 0;
}

bool PirkFpsCounter::EqualsPrev(const float& rate) const {
    // Differences of up to 0.01 count as no change, so the label isn't rewritten for them.
    return std::abs(rate - PrevValue) <= 0.01f;
}

void PirkFpsCounter::FpsToUI(Text* text, float rate, int frameInterval) {
    constexpr Color Orange = ColorOfBytes(255, 149, 0), Dark = ColorOfBytes(30, 30, 37);
    const int frames = RoundToInt(rate), drawn = RoundToInt(rate / static_cast<float>(frameInterval));
    text->SetText(frameInterval == 1 ? std::to_string(frames) : fmt::format("{0} ({1})", frames, drawn));
    // The color follows the drawn frames, not the counted ones: a rate of 60 with an interval of 2
    // reads "60 (30)" and is red.
    text->SetColor(drawn <= 30 ? PirkUiExtensions::RedColor : drawn < 60 ? Orange : Dark);
}

int PirkCpuUsage::GetValue() {
    return AskNativeMonitor<int32_t>(PirkNativeClasses::CpuUtils, "getCpuUsage", -1);
}

std::string PirkRamUsage::GetValue() {
    return AskNativeMonitor<std::string>(PirkNativeClasses::RamUtils, "getRamUsage", PirkUiExtensions::Empty);
}

bool PirkNetState::GetValue() {
    return ApplicationUtils::IsInternetConnection();
}

void PirkDaysState::UpdateInstallDate(std::optional<DateTime> date, bool isOriginal) {
    _installDate = date;
    _isOriginal = isOriginal;
}

int PirkDaysState::GetValue() {
    // Both times are cut to their dates first, so an installation at 23:00 counts as one day old
    // at 01:00 the next morning.
    return _installDate ? (ETime::Now().Date() - _installDate->Date()).Days() : -1;
}

}  // namespace vellicor::devtools
