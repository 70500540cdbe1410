/*
 * Decides whether a world map event gets a card and a wallet on the win screen, and fills in what
 * the base class leaves open. GetWidgetState is the shared source: the check for the card, the
 * card's content, its badge and the analytics type all ask it afresh, so they agree as long as the
 * event's progress stays the same between the calls. The wallet depends on the last ticket income
 * instead.
 */
#include "liveops/events/worldmap/ui/WorldMapFeatureWinScreenWidgets.h"

#include "liveops/events/worldmap/WorldMapController.h"
#include "liveops/events/worldmap/ui/WorldMapUi.h"
#include "ui/controls/JexoBadgeData.h"

namespace vellicor::worldmap {

using events::KitEvent;
using events::WidgetReport;

WorldMapFeatureWinScreenWidgets::WorldMapFeatureWinScreenWidgets(WorldMapController& controller)
    : WinScreenWidgets(controller.Ui()), _worldMap(controller) {}

// The order of the checks matters. Without a balance nothing else is asked, and a won map is
// tested before the unlocked count, since it would otherwise count as in progress. With no point
// unlocked, the config chooses between the invitation and no card.
WorldMapWidgetState WorldMapFeatureWinScreenWidgets::GetWidgetState(const KitEvent& event) const {
    using enum WorldMapWidgetState;
    const WorldMapEventProgressController& progress = event.As<WorldMapEvent>().Progress();
    if (!progress.Balance()) return None;
    if (progress.IsWon()) return Completed;
    if (progress.UnlockedCount() > 0) return InProgress;
    return _worldMap.ReadConfigParams().IsPromoWidgetEnabled() ? Promo : None;
}

// ---- The card ----

bool WorldMapFeatureWinScreenWidgets::MayShowCard(KitEvent& event) const {
    return IsInPlay(event) && event.IsActive() && !_worldMap.Requests().IsCompletedPointEvent(event.EventId()) &&
           _worldMap.ReadConfigParams().IsWidgetEnabled() && GetWidgetState(event) != WorldMapWidgetState::None;
}

ui::cards::JexoWidgetContentDataPair WorldMapFeatureWinScreenWidgets::ProgressCard(KitEvent& event) {
    auto data = std::make_shared<WorldMapWinScreenWidgetContentData>(event.GetJexoId(), Shared(&event));
    data->State = GetWidgetState(event);
    // The click can come long after the card was built: WhileAlive ties it to this object, the
    // shared pointer keeps the event in memory, and IsTerminated stops a tap on an event that has
    // ended meanwhile.
    data->OnClick = WhileAlive(this, [this, held = Shared(&event)] {
        if (!held->IsTerminated()) OnCardButton(*held, {WidgetReport::Kind::progress});
    });
    return {_screens.Resource<Template>(event, &events::EventUiPaths::ProgressCard), std::move(data)};
}

std::shared_ptr<ui::cards::JexoWidgetDataPair> WorldMapFeatureWinScreenWidgets::MakeCard(KitEvent& event,
                                                                                         WidgetType type) {
    // The base is asked for a Progress card whatever type was requested, and only None gives no
    // card. The look then follows the state, which also relabels the type for the invitation
    // below.
    const auto card = type == WidgetType::None ? nullptr : WinScreenWidgets::MakeCard(event, WidgetType::Progress);
    if (!card) return nullptr;
    auto& data = static_cast<ui::cards::JexoBaseWidgetData&>(*card->Data);
    const WorldMapWidgetState state = GetWidgetState(event);
    if (state == WorldMapWidgetState::Promo) data.AdditionalData.WidgetType = WidgetType::Promo;
    if (state == WorldMapWidgetState::Completed) {
        data.BadgeData = std::make_shared<ui::JexoBadgeData>(ui::JexoBadgeContentData{.IsShown = true, .Text = "!"});
    }
    return card;
}

// ---- The wallet ----

bool WorldMapFeatureWinScreenWidgets::MayShowWallet(KitEvent& event) const {
    return IsInPlay(event) && event.IsActive() && event.Wallet().LastIncome() > 0;
}

std::shared_ptr<ui::cards::JexoWalletDataPair> WorldMapFeatureWinScreenWidgets::MakeWallet(
    KitEvent& event, const ui::cards::JexoWidgetSetup& setup) {
    // The art is looked up first, so without it the base builds no wallet at all.
    const auto look = _screens.Resource<WorldMapWinScreenWalletData>(event, &events::EventUiPaths::WalletArt);
    const auto wallet = look ? WinScreenWidgets::MakeWallet(event, setup) : nullptr;
    if (!wallet) return nullptr;
    // The names are references into the wallet's own pair, so the two assignments change the
    // object that is returned.
    auto& [chips, badge, data] = *wallet;
    chips = look->WalletChipsPrefab;
    badge = look->RewardBadgePrefab;
    return wallet;
}

// ---- Reports ----

platform::EventArgs WorldMapFeatureWinScreenWidgets::ReportOf(const KitEvent& event, const WidgetReport& report) const {
    const WorldMapWidgetState state = GetWidgetState(event);
    // The kind is tested before the state, so a currency report on a won map is sent as "currency"
    // and not as "completed".
    const char* type = report.Type == WidgetReport::Kind::currency ? "currency"
                       : state == WorldMapWidgetState::InProgress  ? "in_progress"
                       : state == WorldMapWidgetState::Completed   ? "completed"
                                                                   : "promo";
    return {{"type", std::string(type)}};
}

void WorldMapFeatureWinScreenWidgets::ReportShow(KitEvent& event, const WidgetReport& report) {
    event.Report().WidgetShow(ReportOf(event, report));
}

void WorldMapFeatureWinScreenWidgets::ReportAction(KitEvent& event, const events::AnalyticsWord& action,
                                                   const WidgetReport& report) {
    event.Report().WidgetAction(action, ReportOf(event, report));
}

}  // namespace vellicor::worldmap
