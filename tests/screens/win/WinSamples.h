#pragma once

#include "app/events/IAppStateSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "screens/win/WinScreenView.h"
#include "screens/win/flows/IWorldMapWinScreenTexts.h"
#include "tests/support/Game.h"
#include "ui/cards/JexoPromoWidgetContentData.h"
#include "ui/cards/wallets/JexoWalletData.h"

// Modules that take part in the win screen with whatever a test or a tour gives them.
namespace vellicor::tests {

using CardPair = std::shared_ptr<ui::cards::JexoWidgetDataPair>;
using WalletPair = std::shared_ptr<ui::cards::JexoWalletDataPair>;

struct SampleEvents : app::IEventsAdapterApi {
    std::vector<CardPair> Cards;
    std::vector<WalletPair> Wallets;
    std::optional<events::EventPlayRequest> Request;

    std::vector<CardPair> GetWinScreenWidgets(int) override { return Cards; }
    std::vector<WalletPair> GetWinScreenWallets(int) override { return Wallets; }
    const events::EventPlayRequest* CurrentRequest() override { return Request ? &*Request : nullptr; }
};

struct SampleTournament : app::ITournamentsWrapper {
    int Stars = 0;  // with 0 no tournament runs
    CardPair Card;

    bool IsEnable() override { return true; }
    bool HasActiveAndVisibleTournamentForWinScreen() override { return Stars > 0; }
    bool HasLeaderboards() override { return true; }
    int GetStarsCount(levels::LevelModel&) override { return Stars; }
    bool IsWidgetAvailableForGameType(levels::LevelModelData&) override { return true; }
    CardPair GetWinScreenWidget(levels::LevelType) override { return Card; }
};

struct SampleWorldMap : screens::IWorldMapWinScreenTexts {
    std::string PointWinScreenTitleKey() override { return "gamescreen_congratulation1"; }
    std::string GetPointWinScreenSubtitle(const events::EventPlayRequest&) override { return "Lisboa"; }
};

struct WinSamples {
    std::shared_ptr<SampleEvents> Events = std::make_shared<SampleEvents>();
    std::shared_ptr<SampleTournament> Tournament = std::make_shared<SampleTournament>();

    // Puts them in the place of the running game's own modules.
    WinSamples();
};

CardPair SamplePromoCard(ui::cards::JexoPromoWidgetType type);
WalletPair SampleWallet(uint32_t systemId, int amount);

// From the gallery: opens a completed picture.
void OpenFinishedLevel(GamePlayer& player, int index);
// Opens the win screen over it, as if a level of this type had just been won.
screens::WinScreenView& OpenWinScreen(levels::LevelType type, bool isFirstComplete,
                                      std::shared_ptr<events::EventWinScreenData> colors = nullptr);

}  // namespace vellicor::tests
