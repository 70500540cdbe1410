#pragma once

#include <optional>
#include <string>

#include "engine/Object.h"

namespace vellicor::core {
class ILocalizationListener;
}
namespace vellicor::platform {
class IJexoAbController;
class IJexoAppController;
}  // namespace vellicor::platform

namespace vellicor::net {

enum class StatusEnum : int32_t { unpublished, published, draft, testing };

// What the game tells its servers about the player and the device, as header values. Each client lists the headers
// that its server reads:
//
//     HttpHeaders headers{{"x-jexo-zolm", client.Zolm()}, {"x-jexo-ram", client.Ram()}};
class ClientHeaders : public Object {
public:
    ClientHeaders(Ref<platform::IJexoAppController> appController, Ref<ILocalizationListener> localization,
                  Ref<platform::IJexoAbController> abController);

    std::string Qorv() const;  // the installation; empty while unknown
    std::string Zolm() const;  // the user; empty while unknown
    std::string UserAgent() const { return UserAgentOf(Qorv()); }
    std::string Locale() const;
    std::optional<std::string> AbGroups() const;  // joined by commas; empty optional until the groups are known

    static std::string UserAgentOf(const std::string& qorv) { return qorv + "/" + AppVersion(); }
    static std::string AppVersion();
    static std::string Platform() { return "android"; }
    static std::string Status();            // of the content that the game wants
    static std::string Ram();               // megabytes; empty when the device doesn't tell
    static std::string ScreenResolution();  // "1080x2340"

private:
    Ref<platform::IJexoAppController> _appController;
    Ref<ILocalizationListener> _localization;
    Ref<platform::IJexoAbController> _abController;
};

}  // namespace vellicor::net
