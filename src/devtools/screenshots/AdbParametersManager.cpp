/*
 * Turns the launch parameters into the mode, languages and screen names of a run, and tells
 * whether a description belongs to it. The constructor checks that the required keys are there
 * before it reads a value. A missing key or an unknown mode ends in a ScreencasterException that
 * names the parameter.
 */
#include "devtools/screenshots/AdbParametersManager.h"

#include <strings.h>

#include <algorithm>

#include "core/extensions/SplitText.h"

namespace vellicor::devtools {

namespace {

void CheckLaunchParameters(const JsonValue& launchParameters) {
    // "screencaster" is required too, though the constructor reads only the other three.
    for (const char* key : {"screencaster", "mode", "localizations", "screens"}) {
        if (!launchParameters.Find(key)) throw ScreencasterException("A required parameter is missing.", key);
    }
}

ScreenCasterGroupByMode GetLaunchMode(const std::string& value) {
    if (value == "locale") return ScreenCasterGroupByMode::LocaleGroupBy;
    if (value == "screen") return ScreenCasterGroupByMode::ScreenGroupBy;
    if (value == "none") return ScreenCasterGroupByMode::NoneGroupBy;
    throw ScreencasterException("The mode can be set to either the 'locale' or the 'screen' or the 'none' value.",
                                "mode");
}

std::vector<std::string> GetLaunchLocalizations(std::vector<std::string> offered, const std::string& value) {
    return value == "all" ? std::move(offered) : core::SplitText(value, ",");
}

std::optional<std::vector<std::string>> GetActualScreenNames(const std::string& value) {
    // nullopt stands for no filter, and case does not matter: "All" selects every screen, while
    // "a,b" gives a list of two names.
    if (strcasecmp(value.c_str(), "all") == 0) return std::nullopt;
    return core::SplitText(value, ",");
}

}  // namespace

AdbParametersManager::AdbParametersManager(const JsonValue& launchParameters, std::vector<std::string> localizations) {
    CheckLaunchParameters(launchParameters);
    const auto valueOf = [&](const char* key) { return launchParameters.Find(key)->To<std::string>(); };
    ActualMode = GetLaunchMode(valueOf("mode"));
    ActualLocalizations = GetLaunchLocalizations(std::move(localizations), valueOf("localizations"));
    ActualScreenNames = GetActualScreenNames(valueOf("screens"));
}

bool AdbParametersManager::Selects(const IterationDescription& description) const {
    if (!ActualScreenNames) return true;
    // A description without a filter name cannot be picked by a list, so it is selected only under
    // "all".
    return !description.AdbFilterName.empty() && std::ranges::count(*ActualScreenNames, description.AdbFilterName) > 0;
}

}  // namespace vellicor::devtools
