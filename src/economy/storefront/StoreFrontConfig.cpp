/*
 * Checks that a shop document has its resource id and its three lists filled, without looking into
 * the entries or matching them against each other.
 */
#include "economy/storefront/StoreFrontConfig.h"

#include "economy/EconomyTypes.h"

namespace vellicor::economy {

bool StoreFrontConfig::Validate() const {
    // The order decides what is reported: if both StoreItems and Containers are empty, only
    // StoreItems is named.
    const std::pair<const char*, bool> members[] = {{"StoreBroltResources", BroltResourceId.empty()},
                                                    {"StoreItems", StoreItems.empty()},
                                                    {"Placements", Placements.empty()},
                                                    {"Containers", Containers.empty()}};
    for (const auto& [name, isEmpty] : members) {
        if (!isEmpty) continue;
        ReportStoreFrontFault(std::string("StoreFrontConfig validation failed: ") + name + " cannot be null or empty");
        return false;
    }
    return true;
}

}  // namespace vellicor::economy
