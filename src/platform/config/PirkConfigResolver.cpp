/*
 * Keeps the delivered configuration document beside an optional replacement in device storage, and
 * decides whether the menu is on for this run. The first document given to SetConfigData triggers
 * that decision; later ones only update the text. GetCustom reads storage on each call, so a
 * replacement saved by SetCustom shows in the next ConfigData.
 */
#include "platform/config/PirkConfigResolver.h"

#include "core/json/JsonValue.h"
#include "engine/Application.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

namespace {

constexpr const char* CustomConfigKey = "CustomConfigKey";
constexpr const char* PirkEnabledKey = "pirk_enabled";

struct PirkOfRun {
    bool isEnable = false;
};

bool EnablesPirk(const std::string& document) {
    const std::optional<JsonValue> parsed = JsonValue::TryParse(document);
    bool isEnabled = false;
    return parsed && (*parsed)[PirkEnabledKey].TryTo(isEnabled) && isEnabled;
}

}  // namespace

bool WrappersPirkState::IsPirkEnable() {
    return App().Shared<PirkOfRun>().isEnable;
}
void WrappersPirkState::SetPirkEnable(bool isEnable) {
    App().Shared<PirkOfRun>().isEnable = isEnable;
}

void PirkConfigResolver::SetConfigData(const std::string& document) {
    _configData = document;
    if (_inited) return;
    _inited = true;
    // Any one of three sources is enough: the run's flag, this document or the stored replacement.
    // Only then is the resolver bound for others to find.
    if (WrappersPirkState::IsPirkEnable() || EnablesPirk(document) || EnablesPirk(GetCustom().value_or(""))) {
        WrappersPirkState::SetPirkEnable(true);
        WrapperContext::Bind<IPirkConfigResolver>(this);
    }
}

std::optional<std::string> PirkConfigResolver::GetCustom() const {
    std::string text;
    return _saveHelper.TryToRead(CustomConfigKey, text) ? std::optional(text) : std::nullopt;
}

bool PirkConfigResolver::SetCustom(const std::optional<std::string>& customJson) {
    if (!customJson) {
        _saveHelper.Delete(CustomConfigKey);
        return true;
    }
    const std::optional<JsonValue> parsed = JsonValue::TryParse(*customJson);
    // A rejected text leaves the replacement stored before untouched.
    if (!parsed || !parsed->IsObject()) return false;
    _saveHelper.Save(CustomConfigKey, *customJson);
    return true;
}

}  // namespace vellicor::platform
