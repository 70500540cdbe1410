/*
 * Loads and saves the developer's settings under one name, which has to be the same in both
 * methods.
 */
#include "platform/config/DevConfigData.h"

#include "platform/transport/StoredSettings.h"

namespace vellicor::platform {

DevConfigData& DevConfigData::Instance() {
    return StoredSettings<DevConfigData>::Instance("DevConfigData");
}
void DevConfigData::Save() {
    StoredSettings<DevConfigData>::Save("DevConfigData");
}

}  // namespace vellicor::platform
