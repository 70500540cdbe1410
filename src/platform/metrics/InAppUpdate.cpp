#include "platform/metrics/InAppUpdate.h"

#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

namespace {
constexpr const char* Tag = "[InAppUpdate]";
}

bool InAppUpdate::IsUpdateReadyToInstall() {
    return AndroidInvoker::CallStatic<bool>(AndroidModule::AppUpdatePlugin, "IsUpdateReadyToInstall", Tag);
}

bool InAppUpdate::TryToInstallUpdate() {
    return AndroidInvoker::CallStatic<bool>(AndroidModule::AppUpdatePlugin, "InstallUpdate", Tag);
}

}  // namespace vellicor::platform
