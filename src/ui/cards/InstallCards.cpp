/*
 * Registers the concrete classes of the cards, their contents and the collect screen with the
 * application's component registry. It reaches the registry through App(), so the application and
 * its assets must exist before the call, and it should run before a template that uses these
 * classes is instantiated.
 */
#include "ui/cards/InstallCards.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/assets/Template.h"
#include "ui/cards/JexoBaseWidgetController.h"
#include "ui/cards/JexoPromoWidgetContent.h"
#include "ui/cards/WidgetsTheme.h"
#include "ui/cards/collect/JexoRewardBadgeBehaviour.h"
#include "ui/cards/collect/JexoRewardedBadgeCanvasGroupButton.h"
#include "ui/cards/collect/JexoWalletsCollectScreenView.h"
#include "ui/cards/wallets/JexoWalletsWidgetController.h"

namespace vellicor::ui::cards {

void InstallCardClasses() {
    // Abstract bases such as AbstractWidgetController and JexoAbstractWidgetContent are not
    // listed, since no object of them can be created. A new concrete card or content needs an
    // entry here.
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<ThemeSettingsWidgets, JexoWidgetsRewardedMultipliersSettings>();
    registry.Add<JexoBaseWidgetController, JexoWidgetButton>();
    registry.Add<JexoPromoWidgetContent, JexoPromoWidgetLockedStateContent>();
    registry.Add<JexoWalletsWidgetController, JexoWalletChipsBehaviour>();
    registry.Add<JexoWalletsCollectScreenView, LateTap, JexoRewardBadgeBehaviour, JexoRewardedBadgeCanvasGroupButton>();
    registry.Add<JexoWalletsCollectScreenButtonsContentOneButton, JexoWalletsCollectScreenButtonsContentTwoButtons,
                 JexoWalletsCollectScreenButtonAds>();
    registry.Add<JexoWalletsRewardedMultiplierSelector, JexoWalletsRewardedMultiplierSelectorPart,
                 JexoWalletsRewardedMultiplierAnimation>();
}

}  // namespace vellicor::ui::cards
