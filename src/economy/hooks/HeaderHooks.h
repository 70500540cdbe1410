#pragma once

#include "economy/IapEconomyController.h"
#include "economy/ui/header/StoreCurrencyHeader.h"
#include "game/modifiers/GameplayModifiers.h"
#include "screens/main/widgets/MainScreenModifiers.h"
#include "screens/win/WinScreenModifiers.h"

namespace vellicor::levels {
class MainModel;
}

// How the gallery, the game screen and the win screen show the currency header.
namespace vellicor::economy {

// Puts the header in the place of the gallery's title, after crediting what the last level has left in the stash.
class IapEconomyMainScreenModifier : public Object, public screens::IMainScreenModifier {
public:
    explicit IapEconomyMainScreenModifier(Ref<IapEconomyController> controller);

    void OnInitialize(screens::MainWindowView& view, screens::MainWindowAbObjects& abObjects) override;
    void OnShow() override;
    void OnHide() override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;

private:
    void OnResourcesLoaded(const IapEconomyResources&);
    void PutStreakBeside();
    void ClaimHeader(int sortingOrder);

    Ref<IapEconomyController> _controller;
    Ref<screens::MainWindowView> _view;
    Ref<screens::MainWindowAbObjects> _abObjects;
    Ref<StoreCurrencyHeader> _header;  // while the gallery shows it
    HeaderClaim _claim;
    bool _isShown = false, _isTitleHidden = false;
};

// Shows the header while a level is played. The name of a secret level and the sign of focus mode have its place first.
class ShowStoreHeaderGameplayModifier : public game::GameplayModifierBase {
public:
    explicit ShowStoreHeaderGameplayModifier(Ref<IapEconomyController> controller)
        : _controller(std::move(controller)) {}

protected:
    void OnInitialize() override;
    void OnUnInitialize() override;

private:
    void PlayHeaderAnimation(Text* secretTitle, bool isFocus);
    void OnLevelComplete(levels::LevelModel* level, bool wasUsedHint);
    void OnLevelQuit(levels::LevelModel* level);
    void ReleaseHeader();

    Ref<IapEconomyController> _controller;
    Ref<StoreCurrencyHeader> _header;
    HeaderClaim _claim;
};

// Shows the counter of coins on the win screen, where a level's coins fly to it.
class StoreHeaderWinScreenModifier : public screens::IWinScreenModifier {
public:
    StoreHeaderWinScreenModifier(Ref<IapEconomyController> controller, Ref<levels::MainModel> mainModel)
        : _controller(std::move(controller)), _mainModel(std::move(mainModel)) {}

    void OnShow() override;
    void OnHide() override { _claim.Back(); }

private:
    Ref<IapEconomyController> _controller;
    Ref<levels::MainModel> _mainModel;
    HeaderClaim _claim;
};

}  // namespace vellicor::economy
