#pragma once

#include <vector>

#include "liveops/events/core/records/MasterConfig.h"

namespace vellicor::events {

class SubControllerPackages;

struct SelectedPackages {
    EventPackageList Current;   // in the configuration's order
    EventPackageList Updates;   // to be downloaded now, and used from the next start
    EventPackageList ToRemove;  // unless another event needs them
};

// Decides from the packages that an event has stored and those of a new configuration which ones it uses now. A version
// that is in place stays in use until its successor has been downloaded and the game has been restarted.
struct CommonEventPackagesInitialSelector {
    // A type among `ignorePackageTypes` keeps its stored package.
    static SelectedPackages SelectPackages(const EventPackageList& currentPackages,
                                           const EventPackageList& updatePackages,
                                           const EventPackageList& configPackages, SubControllerPackages& packages,
                                           const std::vector<EventPackageType>& ignorePackageTypes = {});
};

}  // namespace vellicor::events
