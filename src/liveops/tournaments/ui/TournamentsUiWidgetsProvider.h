#pragma once

#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsSubControllerBase.h"
#include "ui/cards/JexoPromoWidgetContentData.h"
#include "ui/cards/wallets/JexoWalletData.h"

namespace vellicor::tournaments {

class TournamentEvent;

// Describes the current tournament's card and its wallet to the win screen, and answers their shows and clicks. Each
// getter returns null if there is nothing to show, or if a template or an asset is missing.
class TournamentsUiWidgetsProvider : public TournamentsSubControllerBase {
public:
    using Card = std::shared_ptr<ui::cards::JexoWidgetDataPair>;

    using TournamentsSubControllerBase::TournamentsSubControllerBase;

    Card GetWinScreenWidget(int gameMode);
    std::shared_ptr<ui::cards::JexoWalletDataPair> GetWallet();

private:
    using PromoType = ui::cards::JexoPromoWidgetType;
    using CardData = ui::cards::JexoAbstractWidgetControllerData;

    bool CanShowOnWinScreen() const;
    PromoType GetLock() const;
    Card GetPromoWidgetDataPair(int gameMode);
    Card GetProgressWidgetDataPair(int gameMode);
    Card GetLockedWidgetDataPair(int gameMode);
    Card CreateCard(std::shared_ptr<Template> frame, ui::cards::JexoWidgetContentDataPair content,
                    std::shared_ptr<ui::cards::JexoWidgetButtonData> button, int gameMode, TournamentWidgetType type);
    std::shared_ptr<ui::cards::JexoWidgetButtonData> CreateButton(TournamentWidgetType type);
    std::shared_ptr<ui::cards::JexoPromoWidgetContentData> CreatePromoContentData(PromoType type) const;
    std::shared_ptr<ui::cards::JexoPromoWidgetLockedStateContentData> CreateLockedStateContentData(
        bool isUnlockAnimation) const;

    std::shared_ptr<TournamentEvent> TournamentToReport() const;
    void OnWidgetShow(const CardData& data, TournamentWidgetType type) const;
    void OnWidgetClick(const CardData& data, TournamentWidgetType type);

    std::shared_ptr<ui::cards::JexoWalletDataPair> GetWalletWidgetDataPair(bool enableRewarded);
    void WalletCollectRewarded(const ui::cards::JexoWalletData& wallet);
    int UpdateAmountRequest();

    int _lastWalletAmount = 0;
};

}  // namespace vellicor::tournaments
