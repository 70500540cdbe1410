#include "host/HostSettings.h"

namespace vellicor::host {

namespace {

// An object that is empty by default is a map, whose keys are free.
void RequireKnownKeys(const JsonValue& patch, const JsonValue& defaults) {
    if (defaults.Members().empty()) return;
    for (const auto& [key, value] : patch.Members()) {
        if (!defaults.Find(key)) throw JsonError("the desktop has no setting \"" + key + "\"");
        RequireKnownKeys(value, defaults[key]);
    }
}

}  // namespace

void HostSettings::Change(const JsonValue& patch) {
    RequireKnownKeys(patch, JsonValue::From(HostSettings()));
    JsonValue settings = JsonValue::From(*this);
    settings.Patch(patch);
    *this = settings.To<HostSettings>();
}

}  // namespace vellicor::host
