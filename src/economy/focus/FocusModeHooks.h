#pragma once

#include "app/ads/interstitials/IInterstitial.h"
#include "economy/IapEconomyController.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/modifiers/OpenGameModifiers.h"
#include "game/window/GameWindowBackgroundProviders.h"
#include "screens/main/MainScreenPopupsProvider.h"

namespace vellicor::levels {
class MainModel;
}

// How focus mode reaches the gallery, the game screen and the adverts.
namespace vellicor::economy {

// Announces focus mode over the gallery, until the player has taken the first pass.
class FocusModePopupProvider : public Object, public screens::IPopupProvider {
public:
    explicit FocusModePopupProvider(Ref<IapEconomyController> controller) : _controller(std::move(controller)) {}
    screens::ModulesPopupResult TryShowPopup(ui::IWindowsManager& windowsManager, const Action& onClosed) override;

private:
    Ref<IapEconomyController> _controller;
};

// Puts the offer of focus mode before a level. The level opens only if the player presses Play there.
class FocusModeOpenGameModifier : public game::IOpenGameModifier {
public:
    explicit FocusModeOpenGameModifier(Ref<IapEconomyController> controller) : _controller(std::move(controller)) {}

    void Modify(levels::LevelModel& level, const std::string& placement, Continuation onComplete) override;
    static std::string GetTitleForLevel(const levels::LevelModel& level);

private:
    Ref<IapEconomyController> _controller;
};

// The calm colours of a level in focus.
class GameWindowBackgroundProviderFocus : public game::IGameWindowBackgroundProvider {
public:
    game::BackgroundColorsConfig GetConfigForLevel(levels::LevelModel& level) override;
};

// Holds while the current level is in focus. A pass that was spent counts even if the economy is off by now.
class FocusModeCondition : public app::IVoidCondition {
public:
    FocusModeCondition(Ref<IapEconomyController> controller, Ref<levels::MainModel> mainModel)
        : _controller(std::move(controller)), _mainModel(std::move(mainModel)) {}
    bool Match() override;

private:
    Ref<IapEconomyController> _controller;
    Ref<levels::MainModel> _mainModel;
};

// Skips every interstitial but that of the water-sort event, which belongs to no level.
class InterstitialShowLogicFocus : public app::IInterstitialShowLogic {
public:
    void Show(app::IInterstitial& interstitial, const std::string& screenId, Action onComplete) override;
};

// Ends the focus of a completed level when the player leaves it, so that it still covers the win screen.
class RemoveFocusModeModifier : public game::GameplayModifierBase {
public:
    explicit RemoveFocusModeModifier(Ref<IapEconomyController> controller) : _controller(std::move(controller)) {}

protected:
    void OnInitialize() override;
    void OnUnInitialize() override;

private:
    void OnLevelComplete(levels::LevelModel* level, bool wasUsedHint);

    Ref<IapEconomyController> _controller;
};

}  // namespace vellicor::economy
