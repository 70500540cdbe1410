/*
 * Collects header values from the app, localization and A/B controllers, the engine and the
 * operating system, reading them anew at each call.
 */
#include "net/http/ClientHeaders.h"

#include <fmt/format.h>
#include <unistd.h>

#include "core/localization/ILocalizationListener.h"
#include "core/screen/DeviceScreen.h"
#include "engine/Application.h"
#include "engine/EnumNames.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::net {

ClientHeaders::ClientHeaders(Ref<platform::IJexoAppController> appController, Ref<ILocalizationListener> localization,
                             Ref<platform::IJexoAbController> abController)
    : _appController(std::move(appController)),
      _localization(std::move(localization)),
      _abController(std::move(abController)) {}

std::string ClientHeaders::Qorv() const {
    return _appController->Qorv();
}

std::string ClientHeaders::Zolm() const {
    return _appController->Zolm();
}

std::string ClientHeaders::Locale() const {
    return _localization->GetLanguageCode();
}

std::optional<std::string> ClientHeaders::AbGroups() const {
    // An initialized controller without groups gives an empty string, which differs from the empty
    // optional returned here.
    if (!_abController || !_abController->IsInitialized()) return std::nullopt;
    return fmt::format("{}", fmt::join(_abController->ActualGroups(), ","));
}

std::string ClientHeaders::AppVersion() {
    return App().Options().Version;
}

std::string ClientHeaders::Status() {
    return EnumName(StatusEnum::published);
}

std::string ClientHeaders::Ram() {
    // Widened to 64 bits before multiplying, as the byte count can exceed a 32-bit long. 1048576
    // pages of 4096 bytes shift down to 4096 megabytes. If sysconf fails with -1, the result isn't
    // positive and the text stays empty.
    int64_t megabytes = int64_t{sysconf(_SC_PHYS_PAGES)} * sysconf(_SC_PAGESIZE) >> 20;
    return megabytes > 0 ? std::to_string(megabytes) : "";
}

std::string ClientHeaders::ScreenResolution() {
    return fmt::format("{}x{}", DeviceScreen::Width(), DeviceScreen::Height());
}

}  // namespace vellicor::net
