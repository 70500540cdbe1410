/*
 * Answers the static queries by calling static methods of one native module, by name and with a
 * common tag. The debug flag is the exception: it is read from a field of the application's own
 * build class.
 */
#include "platform/utils/JexoStaticUtilsAndroid.h"

#include "engine/Application.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

namespace {

constexpr const char* UtilsTag = "[utils]";

// T must be named by the caller, since it can't be deduced from the arguments; it has to fit what
// the native method returns.
template <class T>
T Call(const char* method) {
    return AndroidInvoker::CallStatic<T>(AndroidModule::JexoUtils, method, UtilsTag);
}

}  // namespace

bool JexoStaticUtilsAndroid::IsDarkMode() {
    return Call<bool>("GetIsDarkMode");
}
float JexoStaticUtilsAndroid::GetDeviceScale() {
    return Call<float>("GetDeviceScale");
}
std::string JexoStaticUtilsAndroid::GetLaunchParametersJson() {
    return Call<std::string>("GetLaunchParameters");
}
std::string JexoStaticUtilsAndroid::GetDeeplink() {
    return Call<std::string>("GetDeeplink");
}

void JexoStaticUtilsAndroid::ResetDeeplink() {
    AndroidInvoker::CallStatic(AndroidModule::JexoUtils, "ResetDeeplink", UtilsTag);
}
void JexoStaticUtilsAndroid::RestartApp() {
    AndroidInvoker::CallStatic(AndroidModule::JexoUtils, "RestartApp", UtilsTag);
}

bool JexoStaticUtilsAndroid::IsDebugBuild() {
    // The class name is put together from the package id in the application's options, so that id
    // must be the package in which BuildConfig lies.
    return AndroidInvoker::FindClass(App().Options().PackageId + ".BuildConfig")->GetStatic<bool>("DEBUG");
}

}  // namespace vellicor::platform
