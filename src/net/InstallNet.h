#pragma once

#include "engine/Namespaces.h"

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::net {

void InstallNetClasses();

void InstallNetwork(ContextBase& context);          // binds ENetwork
void InstallInternetState(ContextBase& context);    // binds IInternetStateProvider
void InstallClientHeaders(ContextBase& context);    // needs the language listener
void InstallRemoteResources(ContextBase& context);  // binds ResourcesProvider
void InstallServerSettings(ContextBase& context);

}  // namespace vellicor::net
