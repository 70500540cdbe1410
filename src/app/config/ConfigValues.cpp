/*
 * Exchanges the source of values and moves the update subscription along, so that a replaced
 * source no longer triggers updates here.
 */
#include "app/config/ConfigValues.h"

namespace vellicor::app {

void ConfigValues::SetAbParams(std::shared_ptr<IAbParams> source) {
    if (source == _abParams) return;
    if (_abParams) _abParams->ConfigUpdated.Remove(this, &ConfigValues::OnConfigUpdated);
    _abParams = std::move(source);
    _abParams->ConfigUpdated.Add(this, &ConfigValues::OnConfigUpdated);
    ConfigUpdated();
}

}  // namespace vellicor::app
