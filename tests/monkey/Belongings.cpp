/*
 * Counts what the player owns and reports any fall that spending doesn't explain. Observe compares
 * a fresh count with that of the frame before, less what the shared Spending object has heard
 * being removed in between. The baseline outlives a run: the functions that begin a run lower it,
 * or leave it, to what the next run may start with, and clear _isRunning so that the first look of
 * that run takes a new reference for the spending. They must therefore be called between the last
 * frame of one run and the first of the next.
 */
#include "tests/monkey/Belongings.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "economy/IapEconomyWrapper.h"
#include "engine/Application.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "savedata/player/BoostersDataProvider.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::tests {

namespace {

using app::PurchaseItemCurrencyId;
using Counts = Belongings::Counts;

constexpr std::array<const char*, Belongings::KindCount> KindNames = {"pictures",     "hints", "coins", "skipits",
                                                                      "focus passes", "days",  "awards"};
constexpr std::array<std::pair<PurchaseItemCurrencyId, Belongings::Kind>, 3> Currencies = {
    {{PurchaseItemCurrencyId::Coin, Belongings::Coins},
     {PurchaseItemCurrencyId::Skipit, Belongings::Skipits},
     {PurchaseItemCurrencyId::FocusPass, Belongings::FocusPasses}}};

savedata::PlayerData& Data() {
    return *ProjectContext::GetInstance<savedata::PlayerData>();
}

// Returns null if this player has no shop.
economy::IapEconomyController* Economy() {
    return ProjectContext::GetInstance<economy::IapEconomyWrapper>()->Controller().get();
}

// What has been spent since the run's first frame with a screen.
struct Spending : Object {
    // Hints and the three currencies are added up here. The entries for pictures, days and awards
    // stay 0, so a fall in those counts as a loss.
    Counts Spent{};

    Spending() {
        Data().BoostersData().OnBoosterRemoved.AddCall(
            this,
            [this](savedata::BoosterType, int count, int, const std::string&) { Spent[Belongings::Hints] += count; });
        // Without a shop CountNow gives 0 for the currencies, so there is no spending to hear of.
        if (!Economy()) return;
        Economy()->CurrencyRemoved.AddCall(this, [this](PurchaseItemCurrencyId id, int count, int, const std::string&) {
            for (const auto& [currency, kind] : Currencies) {
                if (id == currency) Spent[kind] += count;
            }
        });
    }
};

Counts CountNow() {
    Counts counts{};
    counts[Belongings::Pictures] = Data().TotalCompletedLevelsCount();
    counts[Belongings::Hints] = Data().GetBoosterCount(savedata::BoosterType::Hint);
    for (const auto& [currency, kind] : Currencies) counts[kind] = Economy() ? Economy()->GetCurrency(currency) : 0;
    const auto daily = ProjectContext::GetInstance<daily::DailyChallengeController>();
    for (const auto& [date, month] : daily->DataController().Data().Months) {
        counts[Belongings::Days] += month->CompletedDays();
    }
    const auto awards = ProjectContext::GetInstance<awards::AwardsManager>()->DataManager().Data().AllAwards();
    counts[Belongings::Awards] =
        static_cast<int>(std::ranges::count_if(awards, [](const auto& award) { return award->IsAccepted(); }));
    return counts;
}

Counts Least(const Counts& a, const Counts& b) {
    Counts least{};
    std::ranges::transform(a, b, least.begin(), [](int one, int other) { return std::min(one, other); });
    return least;
}

}  // namespace

std::string Belongings::Observe() {
    if (app::ScreenManager::ActualScreenId().empty()) return {};  // the services are still being made
    const Counts counts = CountNow(), spent = App().Shared<Spending>().Spent;
    // At the first look of a run the difference in spending is 0, so the counts are compared
    // directly with what the last run left in _now.
    if (!std::exchange(_isRunning, true)) _spent = spent;
    std::string lost;
    for (size_t kind = 0; kind < KindCount; ++kind) {
        // With 5 hints before and 2 spent since, 3 is fair, but 2 gives "5 hints became 2."
        if (_watched[kind] && counts[kind] < _now[kind] - (spent[kind] - _spent[kind])) {
            lost += fmt::format("{} {} became {}. ", _now[kind], KindNames[kind], counts[kind]);
        }
        // _before changes together with the count, not with the frame, so it may be many frames
        // old. As _now takes the lower count too, a loss is told once.
        if (counts[kind] != _now[kind]) _before[kind] = std::exchange(_now[kind], counts[kind]);
    }
    _spent = spent;
    _least = Least(_least, _now);
    return lost;
}

void Belongings::BeginRun() {
    _isRunning = false;
}

void Belongings::BeginRunAfterKill() {
    _isRunning = false;
    _now = _least;
}

void Belongings::BeginRunAfterDamage() {
    _isRunning = false;
    // The last change may have been a gain or a spending, so the lower one is the limit: after 7
    // to 9 coins it is 7, after 9 to 4 it is 4.
    _now = Least(_now, _before);
}

}  // namespace vellicor::tests
