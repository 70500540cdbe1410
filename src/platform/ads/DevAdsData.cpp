/*
 * Loads and saves the developer's ad switches through the settings store, under one fixed key.
 */
#include "platform/ads/DevAdsData.h"

#include "platform/transport/StoredSettings.h"

namespace vellicor::platform {

DevAdsData& DevAdsData::Instance() {
    return StoredSettings<DevAdsData>::Instance("DevAdsData");
}
void DevAdsData::Save() {
    StoredSettings<DevAdsData>::Save("DevAdsData");
}

}  // namespace vellicor::platform
