#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "core/json/JsonValue.h"
#include "devtools/screenshots/IterationDescription.h"
#include "devtools/screenshots/IteratorProviders.h"

namespace vellicor::devtools {

class ScreencasterException : public std::invalid_argument {
public:
    explicit ScreencasterException(const std::string& message, std::string invalidParameter = {})
        : std::invalid_argument(message), InvalidParameter(std::move(invalidParameter)) {}

    std::string InvalidParameter;
};

// What the launch parameters "mode", "localizations" and "screens" ask of a ScreenCaster.
struct AdbParametersManager {
    // `localizations` are the languages that "all" stands for. Throws ScreencasterException.
    AdbParametersManager(const JsonValue& launchParameters, std::vector<std::string> localizations);

    std::vector<std::string> ActualLocalizations;
    std::optional<std::vector<std::string>> ActualScreenNames;  // nullopt selects every description
    ScreenCasterGroupByMode ActualMode{};

    bool Selects(const IterationDescription& description) const;
};

}  // namespace vellicor::devtools
