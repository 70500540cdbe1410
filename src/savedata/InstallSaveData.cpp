/*
 * Wires saving into the service context from the lowest layer up: the local storage, the save
 * files on top of it, then the additional levels and the player data that share those files. The
 * later functions take from the context what the earlier ones have bound, so they have to be
 * called in the order in which they stand here. The help desk and config services are fetched only
 * by the last one.
 */
#include "savedata/InstallSaveData.h"

#include "app/common/HeldService.h"
#include "core/di/ContextBase.h"
#include "core/log/ELog.h"
#include "core/utils/ApplicationUtils.h"
#include "platform/config/IConfigController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "platform/utils/IJexoUtils.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/ClientAdditionalLevelsCatalogProvider.h"
#include "savedata/player/PlayerData.h"
#include "savedata/player/SaveDataStorage.h"
#include "storage/local/LocalStorageConstants.h"

namespace vellicor::savedata {

using app::HeldService;

void InstallLocalStorage(ContextBase& context) {
    ELog::Declare(ELogAttribute(storage::LocalStorageConstants::ModuleTag));
    auto localStorage = std::make_shared<storage::LocalStorage>(storage::LocalStorageConfig(),
                                                                HeldService<platform::IJexoUtils>(context));
    context.Bind<storage::LocalStorage>(localStorage);
}

void InstallSaveFiles(ContextBase& context) {
    auto localStorage = HeldService<storage::LocalStorage>(context);
    context.Bind<SaveDataStorage>(std::make_shared<SaveDataStorage>(localStorage, ApplicationUtils::SaveDirectory()));
}

void InstallPlayerData(ContextBase& context) {
    // The result is dereferenced at once, so SaveDataStorage must be bound by now.
    SaveDataStorage& storage = *context.GetInstance<SaveDataStorage>();
    auto adapter = HeldService<IAdditionalLevelsAdapter>(context);
    // One provider is both bound and handed to PlayerData, so other users of the context share it
    // with the player data.
    auto additionalLevels = std::make_shared<AdditionalLevelsProvider>(
        std::make_shared<ClientAdditionalLevelsCatalogProvider>(adapter, storage), storage);
    context.Bind<AdditionalLevelsProvider>(additionalLevels);
    context.Bind<PlayerData>(std::make_shared<PlayerData>(additionalLevels, storage));
}

void StartPlayerData(ContextBase& context) {
    // PlayerData is built on this provider, which is therefore initialised first.
    context.GetInstance<AdditionalLevelsProvider>()->Init();
    context.GetInstance<PlayerData>()->Init(*context.GetInstance<platform::IJexoZendesk>(),
                                            *context.GetInstance<platform::IConfigController>());
}

}  // namespace vellicor::savedata
