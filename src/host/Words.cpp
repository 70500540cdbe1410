/*
 * Looks up a key in the localization controller, or returns the key while there is no controller.
 */
#include "host/Words.h"

#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::host {

std::string Words(const std::string& key) {
    const auto* texts = presentation::LocalizationControllerBase::Instance();
    return texts ? texts->GetValueByKey(key) : key;
}

}  // namespace vellicor::host
