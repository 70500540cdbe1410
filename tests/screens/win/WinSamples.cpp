/*
 * Puts sample modules into the running game, makes cards and wallets for them, and brings the game
 * to an opened win screen. The order matters: the samples go in once a game is running,
 * OpenFinishedLevel starts from the gallery and leaves a picture on the board, and OpenWinScreen
 * needs that board and its level model.
 */
#include "tests/screens/win/WinSamples.h"

#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "screens/win/OpenWinCommand.h"
#include "screens/win/WinScreenController.h"
#include "tests/support/ReplaceService.h"
#include "tests/ui/cards/CardsWindow.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {

WinSamples::WinSamples() {
    // The game and the test share these two objects, so what a test changes in Samples later on is
    // what the game reads at its next call.
    ReplaceService<app::IEventsAdapterApi>(Events);
    ReplaceService<app::ITournamentsWrapper>(Tournament);
    ReplaceService<screens::IWorldMapWinScreenTexts>(std::make_shared<SampleWorldMap>());
}

CardPair SamplePromoCard(ui::cards::JexoPromoWidgetType type) {
    return std::make_shared<ui::cards::JexoWidgetDataPair>(App().GetAssets().Get<Template>("cards/Card"),
                                                           SampleCard(SamplePromo(type)));
}

// The icon follows the id: 5 gets the coin, 2 the star. The second part of the id is fixed at 1,
// so wallets that must be told apart need different system ids.
WalletPair SampleWallet(uint32_t systemId, int amount) {
    ui::cards::JexoWalletData wallet;
    wallet.JexoId = JexoId(systemId, 1);
    wallet.Icon = App().GetAssets().Get<Sprite>(systemId % 2 ? "coin" : "star");
    wallet.StartAmount = 95;
    wallet.Amount = amount;
    return std::make_shared<ui::cards::JexoWalletDataPair>(ui::cards::JexoWalletDataPair::Standard(wallet));
}

void OpenFinishedLevel(GamePlayer& player, int index) {
    player.WaitForScreen("gallery_screen");
    player.Seconds(0.5);
    auto level = ProjectContext::GetInstance<levels::MainModel>()->GetLevels().TryGetLevelModelByGeneralIndex(index);
    screens::OpenWinCommand().Execute(level, index, "gallery_screen");
    player.WaitFor("Place/Continue");
    player.Seconds(1);
}

screens::WinScreenView& OpenWinScreen(levels::LevelType type, bool isFirstComplete,
                                      std::shared_ptr<events::EventWinScreenData> colors) {
    // A reference to the shared pointer itself: the assignment below swaps the level for the whole
    // game. The old model is still read on the right-hand side, which carries its content and its
    // scroll index over to the new one.
    auto& level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
    level = std::make_shared<levels::LevelModel>(type, level->ContentMeta, "1", true, level->Data->IndexInScroll);
    level->Data->IsFirstComplete = isFirstComplete;
    // at(0) throws if no picture is open.
    screens::WinScreenConfig config{isFirstComplete, App().GetScenes().FindAll<game::GameField>().at(0), colors};
    auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
    windows->Open<screens::WinScreenController>(std::move(config), false);
    return *windows->GetController<screens::WinScreenController>()->GetView()->Get<screens::WinScreenView>();
}

}  // namespace vellicor::tests
