/*
 * Puts a number outside its inclusive range back to the default, and reports each class and field
 * once through a set that the application shares.
 */
#include "app/config/ParamsCheck.h"

#include <set>

#include "app/common/EDebugUtils.h"
#include "engine/Application.h"

namespace vellicor::app {

void ParamsCheck::Range(const char* field, int& value, int defaultValue, int lowest, int highest) const {
    if (value >= lowest && value <= highest) return;
    struct Reported {
        std::set<std::string> Fields;
    };
    const std::string name = _className + "." + field;
    // A repeated name still gets its value corrected, just without another report.
    if (App().Shared<Reported>().Fields.insert(name).second) {
        // Logged before the correction, while `value` still holds the rejected number.
        EDebugUtils::LogToLocalAndAnalytics(_source, name, "value=" + std::to_string(value),
                                            GameHandledReason::invalid_value);
    }
    value = defaultValue;
}

}  // namespace vellicor::app
