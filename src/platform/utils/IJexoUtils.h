#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "core/di/EInitializeBase.h"
#include "engine/Describe.h"
#include "engine/Math.h"

namespace vellicor::platform {

enum class StatusBarStyle : int32_t { Default = 0, Light = 1, Dark = 2 };
enum class RateDialogState : int32_t { shown = 0, closed = 1, rated = 2, canceled = 3 };
enum class HapticType : int32_t {
    Notification_Success = 1,
    Notification_Warning = 2,
    Notification_Failure = 3,
    Impact_Light = 4,
    Impact_Medium = 5,
    Impact_Heavy = 6,
    Selection = 7,
};

// A language that the user prefers; parts that the device doesn't tell are empty.
struct Language {
    std::string Code;
    std::string Country;
    std::string Variant;
    std::string Script;

    std::string ToString() const { return Code + "_" + Country + (Script.empty() ? "" : "_" + Script); }

    static void Describe(auto& fields) {
        fields.template Class<Language>();
        fields("Code", &Language::Code, Public);
        fields("Country", &Language::Country, Public);
        fields("Variant", &Language::Variant, Public);
        fields("Script", &Language::Script, Public);
    }
};

// The small services of the device.
class IJexoUtils : public virtual IEInitialize {
public:
    virtual bool IsStatusBarShowLastInvoke() const = 0;  // whether the last call about the status bar showed it
    virtual StatusBarStyle StatusBar() const = 0;
    virtual void SetStatusBar(StatusBarStyle style) = 0;  // Default changes nothing

    Event<RateDialogState> RateDialogStateChanged;
    Event<bool> RequestForNotificationsResult;
    Event<const std::string&> AdidUpdated;
    Event<const std::string&> RemoteNotificationsTokenUpdated;

    virtual std::string GetRemoteNotificationsToken() = 0;
    virtual bool ShowRateDialog(int delayMilliseconds) = 0;
    virtual void ShowStatusBar() = 0;
    virtual void HideStatusBar() = 0;
    virtual void SetActiveScreenToModule(const std::string& screenId, bool toLowerCase) = 0;
    virtual bool IsHapticSupported() = 0;
    virtual void Haptic(HapticType hType) = 0;
    virtual int64_t SecondsFromLastAnr() = 0;  // −1 when none is known; so too the next two
    virtual int64_t SecondsFromLastFreezing() = 0;
    virtual int64_t SecondsFromLastCrash() = 0;
    virtual std::vector<Language> GetDevicePreferredLanguages() = 0;
    virtual void RequestPermissionForNotifications() = 0;
    virtual void RegisterForRemoteNotifications() = 0;
    virtual std::pair<int, int> GetScreenSizePoints() = 0;
    virtual void ShareImage(const std::string& imagePath, Vec2 topLeftViewportOffset, Vec2 viewportSize) = 0;
    virtual int64_t GetAvailableDiskMemoryBytes() = 0;
    virtual int64_t GetAvailableDiskCapacityBytes() = 0;
    virtual bool IsStreamMute(int streamType) = 0;
    virtual int GetStreamVolume(int streamType) = 0;
    virtual std::string GetAdjustDeeplink() = 0;
    virtual std::string GetAdjustId() = 0;

    // "code_country_script" of every preferred language, with both separators always.
    std::vector<std::string> GetPreferredLanguages();
    std::string GetLocalizationCode();  // of the first language, empty when there is none
};

}  // namespace vellicor::platform
