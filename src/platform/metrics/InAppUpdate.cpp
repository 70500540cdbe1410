/*
 * Forwards both update questions to the app update plugin on the Android side and hands back its
 * bool answer unchanged, with the caller's tag passed along.
 */
#include "platform/metrics/InAppUpdate.h"

#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

bool InAppUpdateAndroid::IsUpdateReadyToInstall(const char* logTag) {
    return AndroidInvoker::CallStatic<bool>(AndroidModule::AppUpdatePlugin, "IsUpdateReadyToInstall", logTag);
}

bool InAppUpdateAndroid::TryToInstallUpdate(const char* logTag) {
    return AndroidInvoker::CallStatic<bool>(AndroidModule::AppUpdatePlugin, "InstallUpdate", logTag);
}

}  // namespace vellicor::platform
