/*
 * Gathers the services and resources that both catalogues are set up with; forward declarations
 * suffice, as they are held by reference or shared pointer.
 */
#pragma once

#include <memory>

#include "engine/Object.h"

namespace vellicor::net {
class ClientHeaders;
class ENetwork;
class IInternetStateProvider;
}  // namespace vellicor::net
namespace vellicor::savedata {
class SaveDataStorage;
}

namespace vellicor::levels {

class OrvilBuiltInResources;
class OrvilServerLink;

// What the catalogue's client works with.
struct OrvilInitializationData {
    Ref<net::ENetwork> Network;
    Ref<net::IInternetStateProvider> InternetStateProvider;
    std::shared_ptr<OrvilServerLink> RegularCatalogServerLink, BonusCatalogServerLink;
    std::shared_ptr<OrvilBuiltInResources> BuiltInResources;
    Ref<net::ClientHeaders> Client;
    // A plain reference: it must be bound on creation, and the storage must outlive this record.
    savedata::SaveDataStorage& SaveDataStorage;
};

}  // namespace vellicor::levels
