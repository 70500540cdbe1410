/*
 * Creates the notifications controller in the context and, once the player agrees, initialises it
 * with the main model.
 */
#include "retention/notifications/InstallNotifications.h"

#include "core/di/ContextBase.h"
#include "levels/model/MainModel.h"
#include "platform/utils/IJexoUtils.h"
#include "retention/notifications/VellicorNotificationsController.h"
#include "savedata/player/SaveDataStorage.h"

namespace vellicor::retention {

void InstallNotifications(ContextBase& context) {
    // The save storage must already be in the context, since it is dereferenced here.
    context.Bind<VellicorNotificationsController>(
        std::make_shared<VellicorNotificationsController>(*context.GetInstance<savedata::SaveDataStorage>()));
}

void StartNotifications(ContextBase& context) {
    auto controller = context.GetInstance<VellicorNotificationsController>();
    auto mainModel = context.GetInstance<levels::MainModel>();
    auto utils = context.GetInstance<platform::IJexoUtils>();
    // Added before the request goes out, so an answer that comes at once is not missed. A refusal
    // leaves the controller uninitialised.
    utils->RequestForNotificationsResult.AddCall(controller.Get(), [controller, mainModel](bool isApproved) {
        if (isApproved) controller->Init(mainModel.Get());
    });
    utils->RequestPermissionForNotifications();
}

}  // namespace vellicor::retention
