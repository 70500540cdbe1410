/*
 * Listens to two sources, the saved boosters and the currency events, and turns their changes into
 * calls to the booster events sender. Hints can come through either source, so the booster handler
 * steps back while the currency service is enabled; otherwise one hint could be reported twice.
 * Each handler also decides whether the change belongs to the open level, and OpenLevelIf turns
 * that into level data or null. Nothing is reported until Initialize has subscribed the handlers.
 */
#include "game/analytics/BoosterAnalyticsObserver.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "game/analytics/ICurrencyEvents.h"
#include "levels/model/MainModel.h"
#include "savedata/player/BoostersDataProvider.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::game {

using app::OptionalService;
using app::PurchaseItemCurrencyId;
using app::PurchasePlacement;

namespace {

bool IsSkipOrFocusPass(PurchaseItemCurrencyId currency) {
    return currency == PurchaseItemCurrencyId::Skipit || currency == PurchaseItemCurrencyId::FocusPass;
}

// An empty result has a second meaning: OnBoosterAdded then sends the event without a level.
// "no_fill" counts as "rewarded", just like "ad".
std::string SourceOfHint(const std::string& reason) {
    if (reason == "ad" || reason == "no_fill") return "rewarded";
    return reason == "purchase" ? "inapp" : "";
}

}  // namespace

void BoosterAnalyticsObserver::Initialize() {
    _playerData->BoostersData().OnBoosterAdded.Add(this, &BoosterAnalyticsObserver::OnBoosterAdded);
    auto& economy = OptionalService<ICurrencyEvents>();
    economy.CurrencyAdded.Add(this, &BoosterAnalyticsObserver::OnCurrencyAdded);
    economy.CurrencyRemoved.Add(this, &BoosterAnalyticsObserver::OnCurrencyRemoved);
}

void BoosterAnalyticsObserver::OnBoosterAdded(savedata::BoosterType type, int count, const std::string& reason) {
    // A hint added without a reason is not reported at all.
    if (type != savedata::BoosterType::Hint || reason.empty()) return;
    // OnCurrencyAdded reports the hints that come through the economy.
    if (OptionalService<ICurrencyEvents>().IsEnabled()) return;
    if (app::PurchaseSourceExtensions::IsIapEconomySource(reason)) return;

    const app::BoosterAddParams add{.AddedCount = count,
                                    .CurrentVolume = _playerData->GetBoosterCount(type),
                                    .CurrencyName = "hint",
                                    .Type = SourceOfHint(reason),
                                    .Reason = reason};
    // With the reason "purchase" the type is "inapp" and the open level goes along. With a reason
    // that SourceOfHint doesn't know, the type is empty and the level is null.
    OptionalService<app::IBoosterEventsSender>().SendBoosterAdd(OpenLevelIf(!add.Type.empty()), add);
}

void BoosterAnalyticsObserver::OnCurrencyAdded(PurchaseItemCurrencyId currency, int amount, int currentCount,
                                               app::PurchaseSource source, PurchasePlacement placement,
                                               const std::string& bundleName, const std::string& reason) {
    if (currency != PurchaseItemCurrencyId::Hint && !IsSkipOrFocusPass(currency)) return;
    const app::BoosterAddParams add{.AddedCount = amount,
                                    .CurrentVolume = currentCount,
                                    .CurrencyName = app::PurchaseItemCurrencyIdExtensions::ToAnalyticsName(currency),
                                    .Type = app::PurchaseSourceExtensions::ToAnalyticsName(source),
                                    .Reason = reason,
                                    .Bundle = bundleName};
    // Here the placement decides, not the type: only a gain from one of these two stores is tied
    // to the open level.
    const bool isInLevel = placement == PurchasePlacement::HintStore || placement == PurchasePlacement::SkipitStore;
    OptionalService<app::IBoosterEventsSender>().SendBoosterAdd(OpenLevelIf(isInLevel), add);
}

void BoosterAnalyticsObserver::OnCurrencyRemoved(PurchaseItemCurrencyId currency, int amount, int currentCount,
                                                 const std::string& type) {
    // Spent hints stop here, although OnCurrencyAdded lets gained ones through.
    if (!IsSkipOrFocusPass(currency)) return;
    const app::BoosterUseParams use{.Volume = amount,
                                    .CurrentVolume = currentCount,
                                    .CurrencyName = app::PurchaseItemCurrencyIdExtensions::ToAnalyticsName(currency),
                                    .Type = type};
    // A focus pass is never tied to a level, even if its type is "hint".
    const bool isInLevel =
        currency == PurchaseItemCurrencyId::Skipit && (type == "double_reward_on_win" || type == "hint");
    OptionalService<app::IBoosterEventsSender>().SendBoosterUse(OpenLevelIf(isInLevel), use);
}

// The pointer is borrowed from the level model, so it should be used at once and not kept. It is
// null if the change doesn't belong to a level or if no level is open.
const levels::LevelModelData* BoosterAnalyticsObserver::OpenLevelIf(bool belongsToLevel) const {
    return belongsToLevel && _mainModel->CurrentLevelModel ? _mainModel->CurrentLevelModel->Data.get() : nullptr;
}

}  // namespace vellicor::game
