#pragma once

namespace vellicor::platform {

class IInAppUpdate {
public:
    virtual ~IInAppUpdate() = default;
    virtual bool IsUpdateReadyToInstall(const char* logTag) = 0;
    virtual bool TryToInstallUpdate(const char* logTag) = 0;
};

// Asks the device's native module.
class InAppUpdateAndroid : public IInAppUpdate {
public:
    bool IsUpdateReadyToInstall(const char* logTag) override;
    bool TryToInstallUpdate(const char* logTag) override;
};

// For a platform without such updates.
class InAppUpdateMock : public IInAppUpdate {
public:
    bool IsUpdateReadyToInstall(const char*) override { return false; }
    bool TryToInstallUpdate(const char*) override { return false; }
};

// Application updates that the device downloads while the game runs.
class InAppUpdate {
public:
    static constexpr const char* Tag = "[InAppUpdate]";

    static bool IsUpdateReadyToInstall() { return InAppUpdateAndroid().IsUpdateReadyToInstall(Tag); }
    // Returns true if the installation has started.
    static bool TryToInstallUpdate() { return InAppUpdateAndroid().TryToInstallUpdate(Tag); }
};

}  // namespace vellicor::platform
