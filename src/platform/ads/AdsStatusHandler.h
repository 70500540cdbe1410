#pragma once

#include <functional>
#include <optional>

namespace vellicor::platform {

// The switch of one kind of ads: what the game wants, after a developer's override, and what the native side allows.
class AdsStatusHandler {
public:
    using Override = std::function<std::optional<bool>()>;

    AdsStatusHandler(std::function<void(bool)> statusChanged, std::function<void(bool)> setStatus,
                     std::function<bool()> getNativeStatus)
        : _statusChanged(std::move(statusChanged)),
          _setStatus(std::move(setStatus)),
          _getNativeStatus(std::move(getNativeStatus)) {}

    void SetDevOverride(Override devOverride) { _devOverride = std::move(devOverride); }
    bool IsNativeEnabled() const { return _isNativeEnabled; }
    bool IsEnabled() const { return Overridden(_isEnabled); }
    void SetEnabled(bool isEnabled) {
        isEnabled = Overridden(isEnabled);
        if (isEnabled == _isEnabled) return;
        _isEnabled = isEnabled;
        _setStatus(isEnabled);
    }
    // After the native side's status came anew.
    void Refresh() {
        bool isEnabled = _getNativeStatus();
        if (isEnabled == _isNativeEnabled) return;
        _isNativeEnabled = isEnabled;
        _statusChanged(isEnabled);
    }

private:
    bool Overridden(bool isEnabled) const { return _devOverride ? _devOverride().value_or(isEnabled) : isEnabled; }

    std::function<void(bool)> _statusChanged, _setStatus;
    std::function<bool()> _getNativeStatus;
    Override _devOverride;
    bool _isEnabled = false;
    bool _isNativeEnabled = false;
};

}  // namespace vellicor::platform
