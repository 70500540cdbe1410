#pragma once

#include "liveops/events/core/EventTypeFeatures.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "ui/cards/JexoPromoWidgetContentData.h"
#include "ui/cards/wallets/JexoWalletData.h"

namespace vellicor::events {

// What a player has seen or done on a card or a wallet.
struct WidgetReport {
    enum class Kind { currency, progress, promo, locked };  // analytics sends the names

    Kind Type = Kind::currency;
    int Position = 0;
    int Amount = -1;          // only a wallet has one
    bool IsRewarded = false;  // a boost was offered, or asked for
};

// What the events of one type put on the win screen: for each a card, of progress, promo or the lock, and a wallet with
// what the level has earned. A type derives from it to send the reports, and adds it as a feature.
class WinScreenWidgets : public Object, public IEventTypeFeatureWinScreenWidgets {
public:
    explicit WinScreenWidgets(EventTypeUi& screens) : _screens(screens) {}

    void SetupWidgetLogic(const WidgetSetups& setup) override { _setups = setup; }
    WidgetCards GetWidgetsList(int gameMode) override;
    WidgetWallets GetWalletsList(int gameMode) override;  // offers each income only once

protected:
    using WidgetType = ui::cards::WidgetSelectionHelper::WidgetType;

    // ---- Hooks ----

    virtual void ReportShow(KitEvent& event, const WidgetReport& report) = 0;
    virtual void ReportAction(KitEvent& event, const AnalyticsWord& action, const WidgetReport& report) = 0;

    // By default, an event has both while it runs and once it is won, if its banner may be shown.
    virtual bool MayShowCard(KitEvent& event) const { return IsInPlay(event) && event.IsCanShowBanner(); }
    virtual bool MayShowWallet(KitEvent& event) const;
    virtual bool HasProgress(KitEvent& event) const { return event.Wallet().SpentTotal() != 0; }
    virtual bool HasWalletProgress(KitEvent& event) const { return HasProgress(event); }
    virtual int SetupMode(const KitEvent& event) const { return 0; }
    virtual std::shared_ptr<Template> ProgressFrame(KitEvent& event) const;      // null for the standard one
    virtual ui::cards::JexoWidgetContentDataPair ProgressCard(KitEvent& event);  // no template, no card
    virtual void OnCardButton(KitEvent& event, const WidgetReport& report);      // clicks, reports, and calls OnTap
    virtual void OnTap(KitEvent& event);  // opens the event's screen, or else the start screen
    // A type may change what these two return, which can be null.
    virtual std::shared_ptr<ui::cards::JexoWidgetDataPair> MakeCard(KitEvent& event, WidgetType type);
    virtual std::shared_ptr<ui::cards::JexoWalletDataPair> MakeWallet(KitEvent& event,
                                                                      const ui::cards::JexoWidgetSetup& setup);

    static bool IsInPlay(const KitEvent& event);

    EventTypeUi& _screens;

private:
    using PromoType = ui::cards::JexoPromoWidgetType;

    const ui::cards::JexoWidgetSetup* SetupOf(const KitEvent& event, EventUiRules::WidgetRules::Setup rule) const;
    PromoType LockOf(const KitEvent& event) const;
    bool WantsLockedCard(const KitEvent& event) const;

    ui::cards::JexoWidgetContentDataPair ContentOf(KitEvent& event, WidgetType type);
    std::shared_ptr<ui::cards::JexoPromoWidgetContentData> PromoContent(KitEvent& event) const;
    std::shared_ptr<ui::cards::JexoPromoWidgetLockedStateContentData> LockedStateData(KitEvent& event) const;

    std::shared_ptr<ui::cards::JexoWalletAnalyticsData> WalletAnalytics(KitEvent& event);

    WidgetSetups _setups;
};

}  // namespace vellicor::events
