/*
 * Creates the network services and binds them in the context, from which later installers and
 * other code take them. The order matters: InstallRemoteResources takes ClientHeaders and ENetwork
 * from the context, so InstallClientHeaders and InstallNetwork have to run before it. The platform
 * controllers and the language listener must be bound earlier still.
 */
#include "net/InstallNet.h"

#include "core/di/ContextBase.h"
#include "core/localization/ILocalizationListener.h"
#include "core/threading/PersistentHost.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "net/brolt/ResourcesProvider.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetwork.h"
#include "net/http/InternetStateProvider.h"
#include "net/http/ServerSettings.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"

namespace vellicor::net {

void InstallNetClasses() {
    // InstallRemoteResources and InstallServerSettings load the shipped assets of these two types,
    // so the types are registered first.
    App().GetAssets().Registry().Add<BroltServerLink, ServerSettingsScrObj>();
}

void InstallNetwork(ContextBase& context) {
    auto network = std::make_shared<ENetwork>();
    // Initialize runs before Bind, so whoever gets the network from the context gets it ready for
    // use.
    network->Initialize(context.GetInstance<platform::IJexoAppController>(),
                        context.GetInstance<platform::IConfigController>());
    context.Bind<ENetwork>(network);
}

void InstallInternetState(ContextBase& context) {
    context.Bind<IInternetStateProvider>(PersistentHost<InternetStateProvider>());
}

void InstallServerSettings(ContextBase&) {
    // The settings are kept by ServerSettings itself, so nothing is bound and the context isn't
    // used.
    ServerSettings::Init(App().GetAssets().Get<ServerSettingsScrObj>(ServerSettingsScrObj::Shipped));
}

void InstallClientHeaders(ContextBase& context) {
    context.Bind<ClientHeaders>(std::make_shared<ClientHeaders>(context.GetInstance<platform::IJexoAppController>(),
                                                                context.GetInstance<ILocalizationListener>(),
                                                                context.GetInstance<platform::IJexoAbController>()));
}

void InstallRemoteResources(ContextBase& context) {
    context.Bind<ResourcesProvider>(
        std::make_shared<ResourcesProvider>(context.GetInstance<platform::IConfigController>(),
                                            App().GetAssets().Get<BroltServerLink>(BroltServerLink::Shipped),
                                            context.GetInstance<ClientHeaders>(), context.GetInstance<ENetwork>()));
}

}  // namespace vellicor::net
