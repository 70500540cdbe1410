/*
 * Adds the preparation's data, scene and UI classes to the component registry of the application's
 * assets. One function does it all in a run of calls that name the classes as template arguments,
 * and it keeps no state of its own.
 */
#include "liveops/events/preparation/InstallPreparation.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/preparation/PreparationAssets.h"
#include "liveops/events/preparation/screen/EventPreparationScreenView.h"
#include "liveops/events/preparation/screen/EventPreparationTooltip.h"
#include "liveops/events/preparation/ui/EventPreparationGameScreenWidgetController.h"
#include "liveops/events/preparation/ui/EventPreparationWidgetContent.h"
#include "liveops/events/preparation/ui/PopupContents.h"

namespace vellicor::preparation {

// The registry is reached through App(), so the application and its assets have to exist before
// this call. A new class of the preparation that is to be found through the registry needs an
// entry in one of these lists.
void InstallPreparationClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    // These three are the described assets of PreparationAssets.h. The gradient types there have a
    // Describe too but are not added, as they exist only as values inside EventPreparationData.
    registry.Add<EventPreparationSettings, EventPreparationBannerData, EventPreparationData>();
    registry.Add<EventPreparationFieldSettings, EventPreparationFieldTabletSettings, EventPreparationItemsSettings>();
    registry.Add<EventPreparationSpritesSettings, EventPreparationSpritesGroupsSettings>();
    registry.Add<EventPreparationWalletAnimationSettings>();

    registry.Add<EventPreparationField, EventPreparationItemsContainer, EventPreparationItem>();
    registry.Add<EventPreparationParticleSystemsContainer, EventPreparationComplexParticleSystem>();
    registry.Add<EventPreparationStepsPanel, EventPreparationStepItem, EventPreparationStepItemTransition>();
    registry.Add<EventPreparationGiftBoxAnimation, EventPreparationCheckmarkAnimation, EventPreparationItemShine>();
    registry.Add<EventPreparationScreenView, EventPreparationScreenBottomContent, PreparationEventScreenUiWallet>();
    registry.Add<EventPreparationTutorialHand, EventPreparationTooltip>();

    registry.Add<EventPreparationBaseWidgetController, EventPreparationWidgetContent>();
    registry.Add<EventPreparationGameScreenWidgetController>();
    registry
        .Add<EventPreparationAwardsPopupContent, EventPreparationCurrencyIconSetter, EventPreparationScenePicture>();
}

}  // namespace vellicor::preparation
