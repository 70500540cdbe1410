/*
 * Carries out the notification calls on Android through static methods of a Java class in the
 * app's package. Init finds that class and registers the channel; the other methods use the class
 * without a check, so Init has to come first. Texts are filtered for the device just before they
 * are sent.
 */
#include "retention/notifications/NotificationsProviderAndroid.h"

#include "core/extensions/TextExtensions.h"
#include "core/time/ETime.h"
#include "engine/Application.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::retention {

using platform::AndroidInvoker;

namespace {

const std::string MainChannelId = "com.talvenor.vellicor";
const std::string MainChannelName = "Vellicor notifications";
const std::string SmallIcon = "icon_0", LargeIcon = "icon_1";
constexpr int32_t HighImportance = 4;

// Some devices fail on the characters that take two UTF-16 code units, as most emoji do.
std::string SafeForTheDevice(const std::string& text) {
    if (AndroidInvoker::CallStatic<bool>(platform::AndroidModule::JexoUtils, "IsEmojiSafe", "[notifications]")) {
        return text;
    }
    // Decoding first makes each element a whole character, so removal cannot cut through a UTF-8
    // sequence. U+1F381 goes, while U+2764 fits into one unit and stays.
    std::u32string characters = DecodeUtf8(text);
    std::erase_if(characters, [](char32_t character) { return character > 0xFFFF; });
    return EncodeUtf8(characters);
}

}  // namespace

void NotificationsProviderAndroid::Init() {
    _service = AndroidInvoker::FindClass(App().Options().PackageId + ".Notifications");
    const bool canShowBadge = true;
    // Send names the same channel id, and Android 8 and later need an existing channel to show a
    // notification.
    _service->CallStatic("RegisterChannel",
                         {MainChannelId, MainChannelName, MainChannelName, HighImportance, canShowBadge});
}

void NotificationsProviderAndroid::ScheduleNotification(DateTime time, const std::string& title,
                                                        const std::string& message, int id) {
    // A time that has come already is dropped silently. Both sides of the comparison are local.
    if (time <= ETime::Now()) return;
    // The Java side gets UTC seconds: 18:58 at UTC+2 is sent as 16:58 UTC.
    _service->CallStatic("Send", {MainChannelId, id, SafeForTheDevice(title), SafeForTheDevice(message), SmallIcon,
                                  LargeIcon, time.ToUniversalTime().UnixSeconds()});
}

void NotificationsProviderAndroid::CancelAllLocalNotifications() {
    _service->CallStatic("CancelAll", {});
}

void NotificationsProviderAndroid::CancelLocalNotification(int id) {
    _service->CallStatic("Cancel", {id});
}

}  // namespace vellicor::retention
