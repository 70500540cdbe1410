/*
 * Answers the game's calls about the device and about how the game was started. The constructor
 * sorts the command line into a pending link and launch parameters, then registers a handler under
 * each name; the handlers look up the device, its settings or those two fields at the moment of
 * the call. ResetDeeplink empties the link, while the launch parameters stay.
 */
#include "host/modules/UtilsModule.h"

#include "engine/Application.h"
#include "platform/utils/IJexoUtils.h"
#include "platform/utils/JexoDeeplink.h"

namespace vellicor::host {

namespace {

constexpr float DpiOfScaleOne = 160;

// "pt-BR", "zh-Hant-TW".
platform::Language ParseLanguage(const std::string& text) {
    platform::Language language;
    // The first part is the code, a later one of four characters the script, any other the
    // country: "zh-Hant-TW" gives zh, Hant and TW. After the last dash end is npos, so substr
    // takes the rest and the loop stops.
    for (size_t start = 0, end = 0; end != std::string::npos; start = end + 1) {
        end = text.find('-', start);
        std::string part = text.substr(start, end - start);
        (start == 0 ? language.Code : part.size() == 4 ? language.Script : language.Country) = part;
    }
    return language;
}

}  // namespace

UtilsModule::UtilsModule(std::shared_ptr<Device> device, std::function<void()> restart)
    : DeviceModule(std::move(device)) {
    ReadArguments();
    Method("GetInstallDate", [this] { return _device->State().InstallDate; });
    Method("SetStatusBarStyle", [](bool) {});
    Method("GetPreferredLanguages", [] {
        JsonValue answer;
        answer["Languages"] = JsonValue::List();
        for (const std::string& text : App().Device().Languages) {
            answer["Languages"].Add(JsonValue::From(ParseLanguage(text)));
        }
        return answer.ToText();
    });
    // The answer goes out as a message instead of a return value, and the setting alone decides
    // it.
    Method("RequestNotificationPermission", [this] {
        JsonValue answer;
        answer["permission"] = "android.permission.POST_NOTIFICATIONS";
        answer["result"] = _device->Settings().Notifications;
        ToGame().SendJson("EPermissionRequestResult", answer);
    });
    Method("IsEmojiSafe", [] { return false; });  // the desktop's fonts have no emoji
    Method("GetIsDarkMode", [this] { return _device->Settings().DarkMode; });
    Method("GetDeviceModel", [] { return App().Device().Model; });
    Method("GetScreenResolution",
           [] { return std::to_string(App().Device().Width) + "x" + std::to_string(App().Device().Height); });
    // A screen of 320 dpi has a scale of 2.
    Method("GetDeviceScale", [] { return App().Device().Dpi / DpiOfScaleOne; });
    Method("GetLaunchParameters", [this] { return _launchParameters.ToText(); });
    Method("GetDeeplink", [this] { return _deeplink; });
    Method("ResetDeeplink", [this] { _deeplink.clear(); });
    Method("RestartApp", std::move(restart));
}

void UtilsModule::ReadArguments() {
    const std::vector<std::string>& arguments = App().Options().Arguments;
    for (size_t i = 0; i < arguments.size(); ++i) {
        if (platform::JexoDeeplink::IsValid(arguments[i])) {
            _deeplink = arguments[i];
        } else {
            // A name takes the next argument as its value, whatever it looks like, and a last name
            // without one gets an empty text: "level 5 debug" gives level "5" and debug "".
            _launchParameters[arguments[i]] = i + 1 < arguments.size() ? arguments[i + 1] : "";
            ++i;
        }
    }
}

}  // namespace vellicor::host
