/*
 * Answers the controller's questions by calls into the native Android modules and turns their
 * messages into events. Questions go out through Ask and Call, which add the common log tag. News
 * comes back as a name with a JSON text to OnNativeMessage, which picks a handler by the name.
 * OnInitialize registers the listener before it starts the modules, and the first consent message
 * completes the initialisation. Events about leaving the application are raised at once, those
 * about coming back through the main thread.
 */
#include "platform/app/JexoAppControllerAndroid.h"

#include <fcntl.h>
#include <sys/stat.h>

#include "core/json/JsonValue.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"
#include "engine/MainThread.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/app/JexoAppController.h"
#include "platform/app/ServerTimeJson.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

namespace {

constexpr const char* Tag = JexoAppController::Tag;

template <class T>
T Ask(AndroidModule module, const char* method) {
    return AndroidInvoker::CallStatic<T>(module, method, Tag);
}
void Call(AndroidModule module, const char* method, const NativeArgs& args = {}) {
    AndroidInvoker::CallStatic(module, method, Tag, args);
}

// When the folder of the saved data was made, which the file system tells if it can; else its last change.
DateTime DataFolderDate() {
    // Zeroed first, so that no field is read that the call hasn't filled in.
    struct statx facts{};
    std::string folder = ApplicationUtils::PersistentDirectory();
    // Without any facts about the folder, the current time stands in for the installation date.
    if (statx(AT_FDCWD, folder.c_str(), 0, STATX_BTIME | STATX_MTIME, &facts) != 0) return DateTime::Now();
    // Not every file system keeps a creation time. The returned mask tells whether it was filled
    // in, which a successful call alone doesn't.
    const auto& time = facts.stx_mask & STATX_BTIME ? facts.stx_btime : facts.stx_mtime;
    return DateTime::FromUnixSeconds(time.tv_sec).ToLocalTime();
}

DateTime AskInstallDate() {
    auto milliseconds = Ask<int64_t>(AndroidModule::JexoUtils, "GetInstallDate");
    // The module answers -1 when it has no date, and the age of the data folder serves as an
    // estimate.
    if (milliseconds == -1) return DataFolderDate();
    // The module counts milliseconds since the Unix epoch, DateTime counts ticks, hence the
    // factor.
    return DateTime::UnixEpoch().AddTicks(milliseconds * TimeSpan::TicksPerMillisecond);
}

// By name with its letter case, or by number.
template <class State>
std::optional<State> ReadState(const std::string& data) {
    // Read as text, so that a name and a number can take the same path.
    auto text = JsonValue::Parse(data)["state"].To<std::string>();
    if (std::optional<State> state = EnumValue<State>(text)) return state;
    int number = 0;
    if (!JsonValue(text).TryTo(number)) return std::nullopt;
    // The number isn't checked against the enum's members. The callers compare the result with
    // named states and drop what matches none, and a new caller has to do the same.
    return static_cast<State>(number);
}

}  // namespace

// The holder calls AskInstallDate only if no date is stored, so most later constructions need no
// question to the module.
JexoAppControllerAndroid::JexoAppControllerAndroid() : _installDateHolder(AskInstallDate) {}

int JexoAppControllerAndroid::SessionNumber() {
    return Ask<int32_t>(AndroidModule::Lifecycle, "GetCurrentSessionId");
}
int JexoAppControllerAndroid::SessionNs() {
    return Ask<int32_t>(AndroidModule::Lifecycle, "GetCurrentSessionNs");
}
std::string JexoAppControllerAndroid::Zolm() {
    return Ask<std::string>(AndroidModule::Id, "GetZolm");
}
void JexoAppControllerAndroid::SetZolm(const std::string& userId) {
    Call(AndroidModule::Id, "SetZolm", {userId});
}
std::string JexoAppControllerAndroid::Qorv() {
    return Ask<std::string>(AndroidModule::Id, "GetJexoAppId");
}
std::string JexoAppControllerAndroid::InstallationId() {
    return Ask<std::string>(AndroidModule::Id, "GetInstallationId");
}
std::string JexoAppControllerAndroid::AdvertisingId() {
    return Ask<std::string>(AndroidModule::Id, "GetAdvertisingId");
}
bool JexoAppControllerAndroid::IsConsentAccepted() {
    return Ask<bool>(AndroidModule::Consent, "HasConsent");
}
void JexoAppControllerAndroid::ShowPrivacyRights() {
    Call(AndroidModule::Consent, "ShowPrivacySettings");
}
void JexoAppControllerAndroid::ShowPrivacyPreferences() {
    Call(AndroidModule::Consent, "ShowPrivacyPreferences");
}
void JexoAppControllerAndroid::ShowPrivacyPolicy() {
    Call(AndroidModule::Consent, "ShowPrivacyPolicy");
}
void JexoAppControllerAndroid::ShowTerms() {
    Call(AndroidModule::Consent, "ShowTerms");
}

// A module without this method counts as having the preferences. The check comes first because the
// question can only be put where the method exists.
bool JexoAppControllerAndroid::IsPrivacyPreferencesAvailable() {
    constexpr const char* method = "IsPrivacyPreferencesAvailable";
    return !AndroidInvoker::IsMethodAvailable(AndroidModule::Consent, method, Tag) ||
           Ask<bool>(AndroidModule::Consent, method);
}

JexoRegion JexoAppControllerAndroid::GetRegion() {
    auto region = Ask<int32_t>(AndroidModule::Consent, "GetApplies");
    // Only 0 to 3 are cast; -1 or 4, for example, becomes Other, so no value outside the enum gets
    // to the game.
    return region >= 0 && region <= 3 ? static_cast<JexoRegion>(region) : JexoRegion::Other;
}

void JexoAppControllerAndroid::SendEventWithConsentParams(const std::string& eventId) {
    Call(AndroidModule::Consent, "SendEventWithConsentParams", {eventId});
}

void JexoAppControllerAndroid::AppSettingsPressed() {
    TalvenorAnalytics::Create("app_settings_click").Send(true);
}
void JexoAppControllerAndroid::AppSettingsAboutPressed() {
    TalvenorAnalytics::Create("app_settings_about_click").Send(true);
}

void JexoAppControllerAndroid::OnInitialize() {
    // The listener comes before the calls that start the modules, since a message sent during them
    // would otherwise find nobody. For the consent message that would mean an initialisation that
    // never completes.
    JexoDispatcher::RegisterListener(this);
    // Raised before the consent module starts, so that the game hears of the showing ahead of the
    // answer.
    ConsentShown();
    Call(AndroidModule::Consent, "ConsentInit");
    Call(AndroidModule::Lifecycle, "LifecycleInit");
    Call(AndroidModule::Consent, "SubscribeOnConsentChanges");
    Call(AndroidModule::Consent, "SubscribeOnDeleteUserData");
}

bool JexoAppControllerAndroid::TryGetServerTime(int64_t& unixTimestampSeconds, bool& isReliable) {
    constexpr const char* method = "GetActualDate";
    // Both results are set before the support check, so a caller finds 0 and false where the
    // module has no such method.
    unixTimestampSeconds = 0;
    isReliable = false;
    // Whether the method exists is looked up once and remembered; the date itself is asked for on
    // each call.
    if (!_isServerTimeSupported) {
        _isServerTimeSupported = AndroidInvoker::IsMethodAvailable(AndroidModule::Config, method, Tag);
    }
    return *_isServerTimeSupported &&
           ServerTimeJson::TryParseActualDate(Ask<std::string>(AndroidModule::Config, method), unixTimestampSeconds,
                                              isReliable);
}

void JexoAppControllerAndroid::OnNativeMessage(const std::string& message, const std::string& data) {
    int64_t timestamp = 0;
    if (message == "EConsent") {
        OnConsent(data);
    } else if (message == "ELApplicationStateChanged") {
        OnAppState(data);
    } else if (message == "ELSessionStateChanged") {
        OnSessionState(data);
    } else if (message == "EContactSupport") {
        ContactSupport();
    } else if (message == "EDeleteUserData") {
        // The lambda tells the module that the deletion is finished. JexoAppController calls it
        // after its last subscriber has answered, or at once if it has none.
        RemoveUserData([] { Call(AndroidModule::Consent, "DeleteUserDataFinished"); });
    } else if (message == "EDidUpdateServerDate" && ServerTimeJson::TryParseServerTimeUpdate(data, timestamp)) {
        ServerTimeUpdateReceived(timestamp);
    }
}

void JexoAppControllerAndroid::OnConsent(const std::string& data) {
    // Later answers come here too, when the user changes the choice, but only the first
    // initialises. It does so before the event, so that subscribers to ConsentAccepted find the
    // controller ready.
    if (!IsInitialized()) SetInitialized();
    bool isAccepted = false;
    // A missing or unreadable answer leaves false, so consent is never assumed.
    JsonValue::Parse(data)["consent"].TryTo(isAccepted);
    ConsentAccepted(isAccepted);
}

// News of coming back wait for the main thread's queue; leaving can't wait.
void JexoAppControllerAndroid::OnAppState(const std::string& data) {
    std::optional<JexoAppState> state = ReadState<JexoAppState>(data);
    if (state == JexoAppState::background) {
        AppStateChanged(*state);
    } else if (state == JexoAppState::foreground) {
        // The captured pointer keeps this object alive until the queue gets to the call.
        App().GetMainThread().Post([self = shared_from_this(), this] { AppStateChanged(JexoAppState::foreground); });
    }
}

void JexoAppControllerAndroid::OnSessionState(const std::string& data) {
    std::optional<JexoSessionState> state = ReadState<JexoSessionState>(data);
    // The same split as for the application's state: an ending session is reported at once, a
    // started or merged one by the main thread. Other values, and texts that ReadState can't read,
    // raise nothing.
    if (state == JexoSessionState::may_stop || state == JexoSessionState::stopped) {
        SessionStateChanged(*state);
    } else if (state == JexoSessionState::started || state == JexoSessionState::merged) {
        App().GetMainThread().Post([self = shared_from_this(), this, state] { SessionStateChanged(*state); });
    }
}

}  // namespace vellicor::platform
