/*
 * Keeps a table of texts by key, and answers reads of the tunable values from it. Create fills the
 * table from the controller's present source, while ToJson and FromJson carry it through a
 * document with a version number. The source that was handed in stays reachable, as the defaults
 * still come from it.
 */
#include "devtools/ab/OverriddenAbParams.h"

#include "app/config/ConfigValueExtensions.h"
#include "app/config/VellicorAbController.h"
#include "app/features/FeatureExtensions.h"
#include "core/json/JsonValue.h"

namespace vellicor::devtools {

using app::ConfigValue;

std::shared_ptr<OverriddenAbParams> OverriddenAbParams::Create(const app::VellicorAbController& controller) {
    auto record = std::make_shared<OverriddenAbParams>(controller.AbParams());
    if (const app::ConfigTexts* texts = controller.AbParams()->ConfigParams()) record->Texts = *texts;
    // Plain keys get the default text even where the source had its own. Keys with a Type keep the
    // copied text, or stay absent.
    for (ConfigValue key : app::FeatureExtensions::GetUsedConfigValues()) {
        const auto options = app::ConfigValueOptions::Of(key);
        if (!options.Type) record->Texts[key] = options.GetDefaultValueString().value_or("");
    }
    return record;
}

std::shared_ptr<OverriddenAbParams> OverriddenAbParams::FromJson(const std::string& json,
                                                                 std::shared_ptr<app::IAbParams> defaultAbParams) {
    const JsonValue document = JsonValue::TryParse(json).value_or(nullptr);
    if (document["Version"] != JsonValue(CurrentVersion)) return nullptr;
    auto record = std::make_shared<OverriddenAbParams>(std::move(defaultAbParams));
    for (const auto& [name, text] : document["ConfigParams"].Members()) {
        ConfigValue key{};
        // An unknown name is skipped, but a known one whose value won't convert to text rejects
        // the whole record.
        if (JsonValue(name).TryTo(key) && !text.TryTo(record->Texts[key])) return nullptr;
    }
    return record;
}

std::string OverriddenAbParams::ToJson() const {
    JsonValue::Object texts;
    for (const auto& [key, text] : Texts) texts.emplace_back(EnumName(key), text);
    return JsonValue(JsonValue::Object{{"Version", CurrentVersion}, {"ConfigParams", std::move(texts)}}).ToText();
}

bool OverriddenAbParams::Read(ConfigValue key, const ValueType& type, void* value) {
    return app::ConfigValueExtensions::Read(Texts, key, type, value);
}

// A tester's object is always whole, so there is nothing to merge.
bool OverriddenAbParams::ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) {
    // Either way value is filled, hence the constant result.
    if (!Read(key, type, value)) type.assign(value, defaultValue);
    return true;
}

}  // namespace vellicor::devtools
