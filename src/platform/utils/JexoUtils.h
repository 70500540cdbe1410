/*
 * Declares the Android side of the utility interface. Some members ask native modules, some return
 * remembered state, and those without a counterpart here give a fixed answer or do nothing. Native
 * messages enter through OnNativeMessage once Initialize has registered the object.
 */
#pragma once

#include "platform/transport/JexoDispatcher.h"
#include "platform/utils/IJexoUtils.h"

namespace vellicor::platform {

// The device's small services by the native modules; ready as soon as Initialize returns. What this platform doesn't
// have (haptics, push tokens, attribution, sharing) answers that it isn't there.
class JexoUtils : public Object, public IJexoUtils, public IJexoMessageListener {
public:
    // Public because the free helpers in the .cpp pass it along with their native calls.
    static constexpr const char* Tag = "[utils]";

    bool IsInitialized() const override { return _isInitialized; }
    void Initialize() override;  // a second call does nothing

    // Tells which of ShowStatusBar and HideStatusBar was called last, not what the device shows;
    // false before either call.
    bool IsStatusBarShowLastInvoke() const override { return _isStatusBarShowLastInvoke; }
    // Default until SetStatusBar has been given another style, and never Default again after that.
    StatusBarStyle StatusBar() const override { return _statusBar; }
    void SetStatusBar(StatusBarStyle style) override;
    std::string GetRemoteNotificationsToken() override;  // always throws
    bool ShowRateDialog(int delayMilliseconds) override;
    void ShowStatusBar() override;
    void HideStatusBar() override;
    void SetActiveScreenToModule(const std::string& screenId, bool toLowerCase) override;
    bool IsHapticSupported() override { return false; }
    void Haptic(HapticType) override {}
    int64_t SecondsFromLastAnr() override;
    // A fixed -1, with no native call behind it.
    int64_t SecondsFromLastFreezing() override { return -1; }
    int64_t SecondsFromLastCrash() override;
    std::vector<Language> GetDevicePreferredLanguages() override;
    void RequestPermissionForNotifications() override;
    void RegisterForRemoteNotifications() override {}
    std::pair<int, int> GetScreenSizePoints() override;
    void ShareImage(const std::string&, Vec2, Vec2) override {}
    int64_t GetAvailableDiskMemoryBytes() override;
    int64_t GetAvailableDiskCapacityBytes() override { return GetAvailableDiskMemoryBytes(); }
    bool IsStreamMute(int streamType) override;
    int GetStreamVolume(int streamType) override;
    std::string GetAdjustDeeplink() override { return {}; }
    std::string GetAdjustId() override { return {}; }

    // Reacts to changes of the rating dialog and to permission results; other messages pass
    // without effect.
    void OnNativeMessage(const std::string& message, const std::string& data) override;

private:
    // Sends the remembered style, or nothing while it is still Default.
    void ApplyStatusBarStyle();

    // Guards Initialize against binding, registering and starting the rating module twice.
    bool _isInitialized = false;
    bool _isStatusBarShowLastInvoke = false;
    StatusBarStyle _statusBar = StatusBarStyle::Default;
};

}  // namespace vellicor::platform
