/*
 * Runs the economy's wallet, purchases, shop state and starter pack offer on top of one stored
 * record. The data controller does the reading and writing; deals go through Commit(), which
 * applies debit and credits as one change and only then tells listeners and analytics.
 * Initialize() has to run first: it corrects the stored times and records the first start, from
 * which the shop's activation delay is counted. The graphics arrive later from a resource load,
 * and until then the feature counts as off.
 */
#include "economy/IapEconomyController.h"

#include <fmt/format.h>

#include "app/ads/AdsVellicorManager.h"
#include "app/time/DateController.h"
#include "core/di/ProjectContext.h"
#include "core/time/WrongClock.h"
#include "economy/IapEconomyAnalytics.h"
#include "economy/wallet/IapEconomyDataController.h"
#include "engine/Log.h"
#include "engine/tween/Tween.h"
#include "levels/model/LevelModelData.h"
#include "platform/app/IJexoAppController.h"
#include "storage/local/LocalStorage.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

using EconomyRecord = IapEconomyDataController::Record;

namespace {

// The starter pack is tested before the plain bundle, so an item that is both counts as a starter
// pack; ApplyPurchaseReward() relies on that source to mark the pack as bought. Other items go by
// how they are priced. Only a plain bundle passes on a name, which ends up in the analytics of
// gained coins.
CreditOrigin OriginOfPurchase(const PurchaseItem& item, const Payment& payment) {
    auto from = [&](PurchaseSource source, std::string bundleName = {}) {
        return CreditOrigin{source, payment.Placement, std::move(bundleName), payment.Reason};
    };
    if (dynamic_cast<const PurchaseItemBundleStarter*>(&item)) return from(PurchaseSource::StarterPack);
    if (dynamic_cast<const PurchaseItemBundle*>(&item)) return from(PurchaseSource::Bundle, item.IapId);
    switch (item.PriceType) {
        case PurchaseItemCurrencyId::InApp:
            return from(PurchaseSource::InApp);
        case PurchaseItemCurrencyId::Coin:
            return from(PurchaseSource::ForCoins);
        case PurchaseItemCurrencyId::Skipit:
            return from(PurchaseSource::Skipit);
        case PurchaseItemCurrencyId::Free:
            return from(PurchaseSource::FreeOffer);
        case PurchaseItemCurrencyId::Rewarded:
            return from(PurchaseSource::Rewarded);
        default:
            return from(PurchaseSource::Other);
    }
}

// Returns the entries that can be credited, and reports the others.
std::vector<PurchaseItemCurrencyValue> CreditableContent(const PurchaseItem& item) {
    std::vector<PurchaseItemCurrencyValue> credits;
    for (const PurchaseItemCurrencyValue& entry : item.Content.Items) {
        // Zero passes and is credited as it stands. A coin entry of -5 is left out and reported as
        // "amount -5", and an id that is no wallet currency is reported by its name. The purchase
        // goes on with the remaining entries.
        if (IsWalletCurrency(entry.Id) && entry.Value >= 0) {
            credits.push_back(entry);
            continue;
        }
        const std::string what =
            IsWalletCurrency(entry.Id) ? fmt::format("amount {}", entry.Value) : "currency " + EnumName(entry.Id);
        app::EDebugUtils::LogToLocalAndAnalytics(
            "ab_store_inapp", item.ProductId, fmt::format("Unexpected reward {} for product {}", what, item.ProductId),
            GameHandledReason::invalid_value);
    }
    return credits;
}

}  // namespace

IapEconomyController::IapEconomyController(Services services, const app::IapEconomyParams& params)
    : _services(std::move(services)), _params(params) {}

// ---- The start ----

void IapEconomyController::Initialize() {
    // Comes before the stored times are used below, and is repeated on each date change if there
    // is a date service.
    CorrectTimes();
    if (_services.Date) _services.Date->OnDateChanged.Add(this, &IapEconomyController::CorrectTimes);
    // Listeners of ResourcesLoaded may ask whether the shop is activated, so the first start is stored before.
    if (ToUnixTimestamp(_services.DataController->Read().FeatureFirstInitTime()) == 0) {
        _services.DataController->Change([](EconomyRecord& record) { record.SetFeatureFirstInitTime(ETime::Now()); });
    }
    _services.ResourcesManager->StartLoadResources(WhileAlive(this, &IapEconomyController::OnResourcesReceived));
    StartFreeCoinsCooldown();
    // Needs the first start stored above: with a time of zero the shop would seem to have opened
    // long ago, and the event would go out at once.
    SendShopUnlockEventIfNeeded();
    _services.AppController->SessionStateChanged.Add(this, &IapEconomyController::OnSessionStateChanged);
    SendCurrencyStatusIfNeeded();
}

void IapEconomyController::CorrectTimes() {
    _services.DataController->CorrectTimes(ShopActivationDelayHours());
}

void IapEconomyController::OnResourcesReceived(const IapEconomyResources::Pointer& resources) {
    // An empty result leaves the feature off, and the listeners hear nothing.
    if (!resources) return;
    // Stored before the event, so listeners that ask for graphics already get them.
    _resources = resources;
    ResourcesLoaded(*resources);
}

// The first gift comes one cooldown after the shop has opened.
void IapEconomyController::StartFreeCoinsCooldown() {
    constexpr int LongestDelayHours = 20 * 365 * 24;  // the record's times end in 2106
    const auto item = FreeCoinsItem();
    // A time already on record is left alone, so a restart doesn't put the gift off again.
    if (!item || _services.DataController->Read().GetLastPurchaseTime(item->ProductId) != 0) return;
    // The stored time may lie in the future. With a delay of 24 hours and a cooldown of 60
    // minutes, the offer opens 25 hours from now. The clamp treats a negative delay as none, and
    // keeps a huge one within the range of the record's times.
    SetLastPurchaseTime(*item, ETime::Now().AddHours(std::clamp(ShopActivationDelayHours(), 0, LongestDelayHours)));
}

void IapEconomyController::SendShopUnlockEventIfNeeded() {
    // Without a delay the shop was never locked, so there is no unlocking to report.
    if (ShopActivationDelayHours() <= 0 || _services.DataController->Read().ShopUnlockedEventSent) return;
    if (!IsShopActivated()) {
        // Keeps asking until the delay has passed, so the event can go out in the middle of a
        // session.
        Tween::Call(1, this, &IapEconomyController::SendShopUnlockEventIfNeeded);
        return;
    }
    IapEconomyAnalytics::SendShopUnlocked();
    // The flag is stored, so later sessions don't send the event again.
    _services.DataController->Change([](EconomyRecord& record) { record.ShopUnlockedEventSent = true; });
}

void IapEconomyController::OnSessionStateChanged(platform::JexoSessionState state) {
    if (state == platform::JexoSessionState::started) SendCurrencyStatusIfNeeded();
}

void IapEconomyController::SendCurrencyStatusIfNeeded() const {
    using enum PurchaseItemCurrencyId;
    if (!IsResourcesLoaded()) return;
    IapEconomyAnalytics::SendCurrencyStatus(GetCurrency(Coin), GetCurrency(Hint), GetCurrency(Skipit),
                                            GetCurrency(FocusPass));
}

// ---- State ----

bool IapEconomyController::IsFeatureEnabled() const {
    return IsResourcesLoaded() && !OnlyHintShopAvailable() && _services.AdsManager->IsAdsEnabled() && IsShopActivated();
}

bool IapEconomyController::IsFeatureEnabledAndHasStoreSections() const {
    return IsFeatureEnabled() && _services.ItemConstructor->HasShopSections();
}

bool IapEconomyController::IsShopActivated() const {
    // A delay below one hour means no wait. Otherwise the hours since the stored first start
    // decide: with a delay of 48, 47.5 hours are too few and 48 are enough.
    if (ShopActivationDelayHours() < 1) return true;
    const TimeSpan sinceFirstStart = ETime::Now() - _services.DataController->Read().FeatureFirstInitTime();
    return sinceFirstStart.TotalHours() >= ShopActivationDelayHours();
}

bool IapEconomyController::CanShowStoreTab() {
    if (IsFeatureEnabledAndHasStoreSections()) return true;
    // Missing sections are a fault only while the feature is on. The exchange stands second in the
    // condition, so the single report isn't used up while the feature is off.
    if (IsFeatureEnabled() && !std::exchange(_wasShopSectionsMissingReported, true)) {
        auto has = [&](ContainerId id) { return TrueOrFalse(_services.ItemConstructor->HasContainer(id)); };
        ReportStoreFrontFault(fmt::format("Store tab hidden: bundles: {}, coins: {}", has(ContainerId::bundles),
                                          has(ContainerId::coins)));
    }
    return false;
}

// ---- Resources ----

std::shared_ptr<ShopBundleGraphicProvider> IapEconomyController::GraphicProvider() const {
    return _resources ? _resources->GraphicProvider : nullptr;
}

// GraphicProvider() gives null until the resources have loaded, so the check has to stay in front
// of the access. The two templates below follow the same rule.
std::shared_ptr<Sprite> IapEconomyController::GetSkipitBoostIcon() const {
    return _resources ? GraphicProvider()->SkipitBoostIcon : nullptr;
}

std::shared_ptr<Template> IapEconomyController::ExtraLevelPresentIapEconomy() const {
    return _resources ? GraphicProvider()->ExtraLevelPresentIapEconomy : nullptr;
}

std::shared_ptr<Template> IapEconomyController::ExtraLevelPresentVertical3LineIapEconomy() const {
    return _resources ? GraphicProvider()->ExtraLevelPresentVertical3LineIapEconomy : nullptr;
}

ui::WindowsManager* IapEconomyController::WindowsManager() const {
    const Ref<ui::WindowsManager> manager = ProjectContext::TryGetInstance<ui::WindowsManager>();
    if (!manager || !_resources) return nullptr;
    // Handed over before the manager is returned, so no caller gets one that lacks the economy's
    // scene settings.
    manager->AddUiSceneSettings(_resources->UiSceneSettings);
    return manager.Get();
}

// No manager and no open window both give an empty id.
std::string IapEconomyController::TopScreenId(const ui::IWindowsManager* windowsManager) {
    const ui::IWindowController* top = windowsManager ? windowsManager->GetTop() : nullptr;
    return top ? top->ScreenId() : "";
}

// ---- The wallet ----

int IapEconomyController::GetCurrency(PurchaseItemCurrencyId id) const {
    return _services.DataController->GetCurrency(id);
}

// Covers coins, skipits and focus passes, but not hints, which the currency status event does
// include.
BalanceSnapshot IapEconomyController::GetBalanceSnapshot() const {
    using enum PurchaseItemCurrencyId;
    return {{{Coin, GetCurrency(Coin)}, {Skipit, GetCurrency(Skipit)}, {FocusPass, GetCurrency(FocusPass)}},
            IsFeatureEnabled()};
}

// Purchases, plain additions and removals, skipits and the stash all pass through here. If Apply()
// throws, nobody is told of anything.
void IapEconomyController::Commit(WalletChange change, const CreditOrigin& origin, const std::string& debitType) {
    change.SourceName = app::PurchaseSourceExtensions::ToAnalyticsName(origin.Source);
    _services.DataController->Apply(change);

    // The deal is saved. Whoever fails to hear of it must not make it look as if it had failed.
    if (change.Debit) Contain([&] { TellDebit(*change.Debit, debitType); });
    for (const PurchaseItemCurrencyValue& credit : change.Credits) Contain([&] { TellCredit(credit, origin); });
}

void IapEconomyController::TellDebit(const PurchaseItemCurrencyValue& debit, const std::string& type) {
    // Read after the whole change, so it is the final balance. With 500 coins, and a debit of 200
    // and a credit of 50 coins in one deal, both notices give 350.
    const int count = GetCurrency(debit.Id);
    CurrencyCountChanged(debit.Id, count);
    CurrencyRemoved(debit.Id, debit.Value, count, type);
    // Spending has an event for coins alone, and a debit without a type is left out of the
    // analytics.
    if (debit.Id == PurchaseItemCurrencyId::Coin && !type.empty()) {
        IapEconomyAnalytics::SendSpentGameCurrency(debit.Value, count, type);
    }
}

void IapEconomyController::TellCredit(const PurchaseItemCurrencyValue& credit, const CreditOrigin& origin) {
    const int count = GetCurrency(credit.Id);
    CurrencyCountChanged(credit.Id, count);
    CurrencyAdded(credit.Id, credit.Value, count, origin.Source, origin.Placement, origin.BundleName, origin.Reason);
    if (credit.Id == PurchaseItemCurrencyId::Coin) {
        IapEconomyAnalytics::SendGotGameCurrency(
            credit.Value, count, app::PurchaseSourceExtensions::ToAnalyticsName(origin.Source), origin.BundleName);
    }
}

void IapEconomyController::AddCurrency(PurchaseItemCurrencyId id, int amount, const CreditOrigin& origin) {
    AddCurrencies({{id, amount}}, origin);
}

void IapEconomyController::AddCurrencies(std::vector<PurchaseItemCurrencyValue> currencies,
                                         const CreditOrigin& origin) {
    Commit({.Credits = std::move(currencies)}, origin);
}

void IapEconomyController::RemoveCurrency(PurchaseItemCurrencyId id, int amount, const std::string& type) {
    // There are no credits to tell of, so the default origin only supplies the change's source
    // name.
    Commit({.Debit = PurchaseItemCurrencyValue{id, amount}}, {}, type);
}

void IapEconomyController::OnSkipitUsed(const Action& grant) {
    // The boost may go to the wallets of events too, which have files of their own.
    ProjectContext::GetInstance<storage::LocalStorage>()->SaveTogether([&] {
        // The grant travels inside the change instead of being called after it, so taking the
        // skipit and giving the boost belong to one deal.
        Commit({.Debit = PurchaseItemCurrencyValue{PurchaseItemCurrencyId::Skipit, 1},
                .Also = [&](EconomyRecord&) { Call(grant); }},
               {}, "double_reward_on_win");
    });
    UpdateCurrencyHeaderValue(PurchaseItemCurrencyId::Skipit);
}

void IapEconomyController::AddStashedCurrency(PurchaseItemCurrencyId id, uint32_t amount) {
    _services.DataController->AddStashedCurrency(id, amount);
}

void IapEconomyController::AddCoinsForCompletedLevel() {
    // Coins for a level go to the stash, and reach the wallet when ApplyStashedCurrencies() runs.
    // A rate of zero or less adds nothing.
    if (GetCoinsPerLevel() > 0) AddStashedCurrency(PurchaseItemCurrencyId::Coin, GetCoinsPerLevel());
}

void IapEconomyController::NoteLevelWithCoins(const levels::LevelModelData& level) {
    _lastLevelWithCoins = &level;
}

void IapEconomyController::ApplyStashedCurrencies() {
    std::vector<PurchaseItemCurrencyValue> stash = _services.DataController->GetStashedCurrencies();
    if (stash.empty()) return;
    // Clearing the stash is part of the same change as the credits. As a separate write it could
    // be missed, and the next call would pay the same stash again.
    Commit({.Credits = std::move(stash), .Also = &EconomyRecord::ClearStashedCurrencies},
           {PurchaseSource::GameFinish, PurchasePlacement::GameFinish});
}

// ---- Purchases ----

void IapEconomyController::ApplyPurchaseReward(const PurchaseItem& item, const Payment& payment) {
    const CreditOrigin origin = OriginOfPurchase(item, payment);
    const bool isStarterPack = origin.Source == PurchaseSource::StarterPack;
    // Runs as part of the deal's change, so the starter pack mark and the start of the cooldown
    // are stored along with the price and the goods.
    auto notePurchase = [&](EconomyRecord& record) {
        if (isStarterPack) record.WasPurchasedStarterPack = true;
        if (item.Cooldown > 0) record.SetLastPurchaseTime(item.ProductId, ToUnixTimestamp(ETime::Now()));
    };
    // The order id travels with the goods it paid for, and WasOrderDelivered() asks the same data
    // controller about it.
    Commit(
        {.Debit = payment.Debit, .Credits = CreditableContent(item), .OrderId = payment.OrderId, .Also = notePurchase},
        origin, payment.DebitType);
    // Raised after the commit, when the record already marks the pack as bought, so listeners that
    // ask find it sold out.
    if (isStarterPack) Contain(StarterPackPurchased);
}

bool IapEconomyController::WasOrderDelivered(const std::string& orderId) const {
    return _services.DataController->WasDelivered(orderId);
}

bool IapEconomyController::IsPurchaseItemAvailable(const PurchaseItem& item) const {
    // The cooldown is in minutes: with 60, a purchase 45 minutes ago still blocks the item. One
    // never bought has a time of zero, which lies decades back. A time in the future gives a
    // negative span, and so blocks it too.
    return (ETime::Now() - GetLastPurchaseTime(item.ProductId)).TotalMinutes() >= item.Cooldown;
}

bool IapEconomyController::IsSoldOut(const PurchaseItem& item) const {
    return dynamic_cast<const PurchaseItemBundleStarter*>(&item) && WasPurchasedStarterPack();
}

void IapEconomyController::SetLastPurchaseTime(const PurchaseItem& item, DateTime time) {
    _services.DataController->Change(
        [&](EconomyRecord& record) { record.SetLastPurchaseTime(item.ProductId, ToUnixTimestamp(time)); });
}

DateTime IapEconomyController::GetLastPurchaseTime(const std::string& productId) const {
    return FromUnixTimestamp(_services.DataController->Read().GetLastPurchaseTime(productId));
}

std::shared_ptr<PurchaseItemCoins> IapEconomyController::FreeCoinsItem() {
    // A null result is asked for again at the next call; a found item is kept.
    if (!_freeCoinsItem) _freeCoinsItem = _services.ItemConstructor->GetFreeCoinsItem();
    return _freeCoinsItem;
}

bool IapEconomyController::IsFreeCoinsOfferAvailable() {
    const auto item = FreeCoinsItem();
    return item && IsPurchaseItemAvailable(*item);
}

// ---- The starter pack ----

bool IapEconomyController::NeedToShowStarterPack() {
    // The content check stands last because it reports a missing container, which matters only
    // when the offer would otherwise be shown.
    return _services.DataController->Read().WasShownStarterPack && IsFeatureEnabled() && !WasPurchasedStarterPack() &&
           GetStarterPackTimeLeft() > TimeSpan() && HasStarterPackContent();
}

// Unlike NeedToShowStarterPack(), this can hold before the offer has begun, when the time left is
// the full duration. The configured session is the first that counts: with a start session of 3, a
// stored session of 2 gives false and 3 passes.
bool IapEconomyController::NeedToShowStarterPackPopup() {
    return !_wasShownStarterPackThisSession && GetStarterPackTimeLeft() > TimeSpan() && !WasPurchasedStarterPack() &&
           _services.DataController->Read().StarterPackSession >= _params.StarterPackStartSession &&
           IsFeatureEnabled() && HasStarterPackContent();
}

bool IapEconomyController::HasStarterPackContent() {
    if (_services.ItemConstructor->HasContainer(ContainerId::starter_pack_popup)) return true;
    if (!std::exchange(_wasStarterPackMissingReported, true)) {
        ReportStoreFrontFault("Starter pack hidden: config has no starter_pack_popup container");
    }
    return false;
}

DateTime IapEconomyController::GetStarterPackShowDate() const {
    const EconomyRecord& record = _services.DataController->Read();
    const DateTime now = ETime::Now();  // it can be behind
    // A show date later than now is taken as now, so the offer can't have more than its full
    // duration left. Before the offer begins, now is used as well.
    return record.WasShownStarterPack ? std::min(record.StarterPackShowDateTime(), now) : now;
}

DateTime IapEconomyController::GetStarterPackEndDate() const {
    return GetStarterPackShowDate().AddHours(_params.StarterPackDurationHours);
}

TimeSpan IapEconomyController::GetStarterPackTimeLeft() const {
    const bool hasBegun = _services.DataController->Read().WasShownStarterPack;
    // Returned directly, so an offer that hasn't begun has exactly its full duration, whatever the
    // clock says. Once begun, the time left stops at zero.
    if (!hasBegun) return TimeSpan::FromHours(_params.StarterPackDurationHours);
    return std::max(GetStarterPackEndDate() - ETime::Now(), TimeSpan());
}

int IapEconomyController::GetStarterPackRotationIndex() const {
    const double hoursLeft = GetStarterPackTimeLeft().TotalHours();
    // Goes by the hours left, not by those passed: 16 gives 0, 15.9 and 8 give 1, and 7.9 gives 2.
    // With a duration of 24 hours each index lasts eight hours.
    return hoursLeft < 8 ? 2 : hoursLeft < 16 ? 1 : 0;
}

std::shared_ptr<PurchaseItemBundleStarter> IapEconomyController::GetStarterPack() const {
    return _services.ItemConstructor->GetContentStarterPack(GetStarterPackRotationIndex(), GetStarterPackShowDate(),
                                                            _params.StarterPackDurationHours);
}

void IapEconomyController::StartStarterPackOffer() {
    // The offer begins once, since another start would reset its countdown. It also waits while
    // the clock is behind: a date stored then would be too early, and would cost the offer time
    // once the clock is right.
    if (_services.DataController->Read().WasShownStarterPack || IsClockBehind()) return;
    // Date and flag are set in one change, because the date is read only when the flag is set.
    _services.DataController->Change([](EconomyRecord& record) {
        record.SetStarterPackShowDateTime(ETime::Now());
        record.WasShownStarterPack = true;
    });
}

bool IapEconomyController::WasPurchasedStarterPack() const {
    return _services.DataController->Read().WasPurchasedStarterPack;
}

void IapEconomyController::SetWasPurchasedStarterPack(bool wasPurchased) {
    _services.DataController->Change([&](EconomyRecord& record) { record.WasPurchasedStarterPack = wasPurchased; });
    // Clearing the mark raises no event.
    if (wasPurchased) StarterPackPurchased();
}

}  // namespace vellicor::economy
