/*
 * Keeps a tester's overrides in two preferences, the selected mode and the record as JSON, and
 * hands the record to the controller as the source of values. At a start, TryRestorePreviousState
 * reads both back. Later changes go through OverrideAbParams, which stores before it switches the
 * controller over. The two resets differ in whether the record survives.
 */
#include "devtools/ab/AbParamsOverrider.h"

#include <algorithm>

#include "app/config/ConfigValueExtensions.h"
#include "app/config/VellicorAbController.h"
#include "app/features/FeatureExtensions.h"
#include "engine/Application.h"
#include "engine/Preferences.h"
#include "platform/config/PirkConfigResolver.h"

namespace vellicor::devtools {

bool AbParamsOverrider::TryRestorePreviousState(const std::shared_ptr<app::IAbParams>& defaultAbParams,
                                                std::shared_ptr<app::IAbParams>& restored) {
    if (!platform::WrappersPirkState::IsPirkEnable()) return false;
    const auto mode = static_cast<SelectedAbParams>(App().GetPreferences().Number(SelectedKey).value_or(0));
    // The number comes from the preferences and may be anything: 0, a missing key or an unknown
    // mode such as 7 all leave the default values in force.
    if (mode != SelectedAbParams::Groups && mode != SelectedAbParams::Params) return false;
    restored = Load(defaultAbParams);
    if (restored) _selected = mode;
    return restored != nullptr;
}

AbParamsOverrider::Record AbParamsOverrider::InForce() const {
    // Null when the controller's current values are not an overridden record, which is how the
    // other methods tell whether an override is active.
    return std::dynamic_pointer_cast<OverriddenAbParams>(_controller->AbParams());
}

AbParamsOverrider::Record AbParamsOverrider::Load(const std::shared_ptr<app::IAbParams>& defaultAbParams) {
    const Preferences& preferences = App().GetPreferences();
    if (!preferences.Has(RecordKey)) return nullptr;
    Record record = OverriddenAbParams::FromJson(preferences.Text(RecordKey).value_or(""), defaultAbParams);
    // A record that can't be parsed is deleted together with the mode, so the next load finds
    // nothing instead of failing again.
    if (!record) ResetStoredParams();
    return record;
}

AbParamsOverrider::Record AbParamsOverrider::LoadOrCreate() {
    if (Record record = InForce()) return record;
    if (Record record = Load(_controller->AbParams())) return record;
    return OverriddenAbParams::Create(*_controller);
}

void AbParamsOverrider::OverrideAbParams(SelectedAbParams mode, const Record& record) {
    _selected = mode;
    App().GetPreferences().Set(SelectedKey, static_cast<int32_t>(mode));
    Save(*record);
    _controller->SetAbParams(record);
}

void AbParamsOverrider::Store(const OverriddenAbParams& record) {
    App().GetPreferences().Set(RecordKey, record.ToJson());
}

void AbParamsOverrider::Save(OverriddenAbParams& record) {
    Store(record);
    record.FireConfigUpdatedEvent();
}

void AbParamsOverrider::ResetAbParams() {
    _selected = SelectedAbParams::Default;
    // With mode 0 the next start restores nothing, yet LoadOrCreate can still find the stored
    // record.
    App().GetPreferences().Set(SelectedKey, 0);
    if (InForce()) _controller->ResetAbParams();
}

void AbParamsOverrider::ResetStoredParams() {
    ResetAbParams();
    App().GetPreferences().Delete(SelectedKey);
    App().GetPreferences().Delete(RecordKey);
}

void AbParamsOverrider::FilterValues(app::ConfigTexts& texts) {
    const std::vector<app::ConfigValue> used = app::FeatureExtensions::GetUsedConfigValues();
    for (app::ConfigValue key : used) {
        // try_emplace keeps a text that is already there, so an edited value wins over the
        // default. A key without a default stays missing.
        if (auto text = app::ConfigValueExtensions::GetDefaultValue(key)) texts.try_emplace(key, std::move(*text));
    }
    std::erase_if(texts, [&](const auto& entry) { return std::ranges::count(used, entry.first) == 0; });
}

}  // namespace vellicor::devtools
