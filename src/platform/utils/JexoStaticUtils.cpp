/*
 * Chooses who answers the static device queries: one implementation, kept in the application's
 * shared state and made on first use.
 */
#include "platform/utils/JexoStaticUtils.h"

#include "engine/Application.h"
#include "platform/utils/JexoStaticUtilsAndroid.h"

namespace vellicor::platform {

namespace {
struct StaticUtilsOfRun {
    std::shared_ptr<IJexoStaticUtils> implementation;
};
}  // namespace

IJexoStaticUtils& JexoStaticUtils::Implementation() {
    auto& run = App().Shared<StaticUtilsOfRun>();
    if (!run.implementation) run.implementation = std::make_shared<JexoStaticUtilsAndroid>();
    return *run.implementation;
}

void JexoStaticUtils::SetImplementation(std::shared_ptr<IJexoStaticUtils> implementation) {
    // Replaces whatever was there; after a null, the next call to Implementation makes the Android
    // one again.
    App().Shared<StaticUtilsOfRun>().implementation = std::move(implementation);
}

JsonValue JexoStaticUtils::GetLaunchParametersDictionary() {
    // Text that can't be parsed gives a default JsonValue instead of an error.
    return JsonValue::TryParse(GetLaunchParametersJson()).value_or(JsonValue());
}

}  // namespace vellicor::platform
