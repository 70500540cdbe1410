/*
 * Turns the utility calls into static calls of several native modules, and native messages back
 * into events. Initialize has to come first for the events, because it registers the listener and
 * starts the rating module. The status bar style is remembered here, so that it can be sent again
 * when the bar is shown. Language answers arrive as JSON and are handed on as Language values or
 * as joined text.
 */
#include "platform/utils/JexoUtils.h"

#include <fmt/format.h>

#include "core/extensions/TextExtensions.h"
#include "core/json/JsonValue.h"
#include "core/screen/DeviceScreen.h"
#include "platform/transport/AndroidInvoker.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

namespace {

constexpr const char* PostNotifications = "android.permission.POST_NOTIFICATIONS";

// For methods with an answer; Call below is for those without one.
template <class T>
T Ask(AndroidModule module, const char* method, const NativeArgs& args = {}) {
    return AndroidInvoker::CallStatic<T>(module, method, JexoUtils::Tag, args);
}
void Call(AndroidModule module, const char* method, const NativeArgs& args = {}) {
    AndroidInvoker::CallStatic(module, method, JexoUtils::Tag, args);
}

// The separators stay even where a part is empty: zh, TW and Hant give "zh_TW_Hant", while en and
// US without a script give "en_US_".
std::string WithAllParts(const Language& language) {
    return language.Code + "_" + language.Country + "_" + language.Script;
}

}  // namespace

std::vector<std::string> IJexoUtils::GetPreferredLanguages() {
    std::vector<std::string> texts;
    for (const Language& language : GetDevicePreferredLanguages()) texts.push_back(WithAllParts(language));
    return texts;
}

std::string IJexoUtils::GetLocalizationCode() {
    std::vector<Language> languages = GetDevicePreferredLanguages();
    // The first language of the device's list decides; an empty list gives an empty text, without
    // separators.
    return languages.empty() ? std::string() : WithAllParts(languages.front());
}

void JexoUtils::Initialize() {
    if (_isInitialized) return;
    // Binding and registering come before the rating module is started, so the listener is in
    // place for what that module may send.
    WrapperContext::Bind<IJexoUtils>(this);
    JexoDispatcher::RegisterListener(this);
    Call(AndroidModule::Rate, "RateInit");
    // Set before the event is raised, so a handler sees the object as ready, and one that calls
    // Initialize again returns at once.
    _isInitialized = true;
    Initialized(*this);
}

void JexoUtils::SetStatusBar(StatusBarStyle style) {
    // Default means no wish: it neither reaches the device nor replaces a style chosen earlier.
    if (style == StatusBarStyle::Default) return;
    _statusBar = style;
    ApplyStatusBarStyle();
}

void JexoUtils::ApplyStatusBarStyle() {
    // Until a style has been chosen the system's own stays, which matters because ShowStatusBar
    // comes through here too.
    if (_statusBar == StatusBarStyle::Default) return;
    // The native side gets a single flag, true for Light and false for any other style that gets
    // this far.
    Call(AndroidModule::JexoUtils, "SetStatusBarStyle", {_statusBar == StatusBarStyle::Light});
}

void JexoUtils::ShowStatusBar() {
    _isStatusBarShowLastInvoke = true;
    Call(AndroidModule::EnginePlugin, "ShowStatusBar");
    // Sends the remembered style once more after the bar is shown, so that it doesn't depend on
    // the style having survived the hiding.
    ApplyStatusBarStyle();
}

void JexoUtils::HideStatusBar() {
    _isStatusBarShowLastInvoke = false;
    Call(AndroidModule::EnginePlugin, "HideStatusBar");
}

std::string JexoUtils::GetRemoteNotificationsToken() {
    throw std::logic_error("Method GetRemoteNotificationsToken is not implemented for current platform.");
}

bool JexoUtils::ShowRateDialog(int delayMilliseconds) {
    // Doubled braces are how fmt writes a literal one: a delay of 500 becomes
    // {"show_delay_ms":500}.
    return Ask<bool>(AndroidModule::Rate, "RateDialogShow",
                     {fmt::format(R"({{"show_delay_ms":{}}})", delayMilliseconds)});
}

void JexoUtils::SetActiveScreenToModule(const std::string& screenId, bool toLowerCase) {
    Call(AndroidModule::Ads, "SetAppScreen", {toLowerCase ? ToLowerInvariant(screenId) : screenId});
}

int64_t JexoUtils::SecondsFromLastAnr() {
    return Ask<int64_t>(AndroidModule::Ads, "GetLastAnrTimeInterval");
}
int64_t JexoUtils::SecondsFromLastCrash() {
    return Ask<int64_t>(AndroidModule::Ads, "GetLastCrashTimeInterval");
}

std::vector<Language> JexoUtils::GetDevicePreferredLanguages() {
    const std::optional<JsonValue> answer =
        JsonValue::TryParse(Ask<std::string>(AndroidModule::JexoUtils, "GetPreferredLanguages"));
    std::vector<Language> languages;
    // An answer that isn't JSON leaves the list empty, which GetLocalizationCode allows for.
    if (answer) (*answer)["Languages"].TryTo(languages);
    return languages;
}

void JexoUtils::RequestPermissionForNotifications() {
    Call(AndroidModule::JexoUtils, "RequestNotificationPermission");
}

std::pair<int, int> JexoUtils::GetScreenSizePoints() {
    return {DeviceScreen::Width(), DeviceScreen::Height()};
}

int64_t JexoUtils::GetAvailableDiskMemoryBytes() {
    return Ask<int64_t>(AndroidModule::Stability, "GetAvailableDiskMemoryBytes");
}

bool JexoUtils::IsStreamMute(int streamType) {
    return Ask<bool>(AndroidModule::EnginePlugin, "isStreamMute", {streamType});
}
int JexoUtils::GetStreamVolume(int streamType) {
    return Ask<int32_t>(AndroidModule::EnginePlugin, "getStreamVolume", {streamType});
}

void JexoUtils::OnNativeMessage(const std::string& message, const std::string& data) {
    if (message == "ERDialogStateChanged") {
        // With nobody listening, the data isn't even parsed.
        if (RateDialogStateChanged.Empty()) return;
        // The state comes as the name of an enum value; a name that RateDialogState doesn't know
        // raises no event.
        auto state = EnumValue<RateDialogState>(JsonValue::Parse(data)["state"].To<std::string>());
        if (state) RateDialogStateChanged(*state);
    } else if (message == "EPermissionRequestResult") {
        const JsonValue answer = JsonValue::Parse(data);
        // The message carries the permission's name, and results for other permissions are not
        // reported as the one for notifications.
        if (answer["permission"].To<std::string>() != PostNotifications) return;
        // Starts as refused, so that a result which can't be read as a bool isn't reported as
        // granted.
        bool isGranted = false;
        answer["result"].TryTo(isGranted);
        RequestForNotificationsResult(isGranted);
    }
}

}  // namespace vellicor::platform
