#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace vellicor::platform {

// In the order of the link; a name without "=" or with nothing after it has no value.
using DeeplinkParameters = std::vector<std::pair<std::string, std::optional<std::string>>>;

class IJexoDeeplink {
public:
    virtual ~IJexoDeeplink() = default;
    virtual const std::string& UrlScheme() const = 0;
    virtual const std::string& Target() const = 0;
    virtual const DeeplinkParameters& Parameters() const = 0;
    // True when the link names the parameter, which may still have no value.
    virtual bool TryGetParameter(std::string_view key, std::optional<std::string>& value) const = 0;
};

// A link into the game, "scheme://target?name=value&name=value", in its parsed form. Everything in it is lower case and
// nothing is decoded.
class JexoDeeplink : public IJexoDeeplink {
public:
    static constexpr const char* Tag = "[deeplink]";
    static constexpr const char* TestNonFatalTarget = "nonfatal";

    JexoDeeplink(std::string urlScheme, std::string target, DeeplinkParameters parameters)
        : _urlScheme(std::move(urlScheme)), _target(std::move(target)), _parameters(std::move(parameters)) {}

    static bool IsValid(std::string_view link);
    static bool TryParseDeeplink(std::string_view link, std::shared_ptr<IJexoDeeplink>& deeplink);

    const std::string& UrlScheme() const override { return _urlScheme; }
    const std::string& Target() const override { return _target; }
    const DeeplinkParameters& Parameters() const override { return _parameters; }
    bool TryGetParameter(std::string_view key, std::optional<std::string>& value) const override;
    std::string ToString() const;

private:
    std::string _urlScheme;
    std::string _target;
    DeeplinkParameters _parameters;
};

}  // namespace vellicor::platform
