/*
 * Keeps the player's currencies within 0 and the largest int, across two stores: hints go through
 * the player data and the rest through the economy's record. Apply works out a whole deal in
 * memory and then saves it, using a joint save when the hints change or an order has to be noted.
 * Change nests, with _isInsideChange leaving the save to the outermost call.
 */
#include "economy/wallet/IapEconomyDataController.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "core/di/ProjectContext.h"
#include "engine/Log.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::economy {

using savedata::BoosterType;

namespace {

int ClampedAmount(int64_t amount) {
    return static_cast<int>(std::clamp<int64_t>(amount, 0, std::numeric_limits<int>::max()));
}

// Returns how much of the amount still fits on top of what is held.
int FittingAmount(int64_t held, int64_t amount) {
    // The amount is clamped before the addition, so a negative one adds nothing. With 2147483600
    // held and 100 offered, the sum is cut to 2147483647 and 47 is returned.
    return ClampedAmount(held + ClampedAmount(amount)) - ClampedAmount(held);
}

// The record stores this number and GetStashedCurrencies casts it back, so ids must fit in a byte
// and keep their values between releases.
uint8_t RecordKey(PurchaseItemCurrencyId id) {
    return static_cast<uint8_t>(id);
}

}  // namespace

IapEconomyDataController::IapEconomyDataController(Ref<savedata::PlayerData> playerData, int startCoins,
                                                   int startSkipits, int startFocusPasses,
                                                   savedata::SaveDataStorage& storage)
    : StoredDataController(storage),
      _playerData(std::move(playerData)),
      _deliveredOrders(storage, "iap_economy_journal") {
    using enum PurchaseItemCurrencyId;
    // A record without any currency entry counts as new. Otherwise the starting amounts would be
    // granted again on each launch.
    if (!Data().GetCurrencies().empty()) return;
    Apply({.Credits = {{Coin, startCoins}, {Skipit, startSkipits}, {FocusPass, startFocusPasses}}});
}

void IapEconomyDataController::Change(const std::function<void(Record&)>& change) {
    RunWithoutSaving(change);
    if (!_isInsideChange) Save();
}

void IapEconomyDataController::RunWithoutSaving(const std::function<void(Record&)>& change) {
    // The earlier value is restored instead of false, so after a nested change the outer one still
    // counts as running and saves once at its end.
    const bool wasInsideChange = std::exchange(_isInsideChange, true);
    if (change) Contain([&] { change(Data()); });
    _isInsideChange = wasInsideChange;
}

int IapEconomyDataController::GetCurrency(PurchaseItemCurrencyId id) {
    if (id == PurchaseItemCurrencyId::Hint) return _playerData->GetBoosterCount(BoosterType::Hint);
    return ClampedAmount(Data().GetCurrency(RecordKey(id)));
}

void IapEconomyDataController::Apply(const WalletChange& change) {
    const int oldHints = GetCurrency(PurchaseItemCurrencyId::Hint);
    int hints = oldHints;
    // The debit goes before the credits so that it frees room for them. With 2147483647 hints, a
    // debit of 10 and a credit of 10 end at the same full amount.
    if (const auto& debit = change.Debit; debit && debit->Id == PurchaseItemCurrencyId::Hint) {
        hints = ClampedAmount(int64_t{hints} - ClampedAmount(debit->Value));
    } else if (debit) {
        Data().RemoveCurrency(RecordKey(debit->Id), ClampedAmount(debit->Value));
    }
    for (const auto& [id, amount] : change.Credits) {
        if (id == PurchaseItemCurrencyId::Hint) {
            hints += FittingAmount(hints, amount);
        } else {
            Data().AddCurrency(RecordKey(id), FittingAmount(GetCurrency(id), amount));
        }
    }
    // Hints are compared by their final number, so 5 taken and 5 given back count as unchanged.
    // Then the record alone needs saving, and Change does that.
    if (hints == oldHints && change.OrderId.empty()) return Change(change.Also);
    // Runs before the joint save and without one of its own, so the record is not written ahead of
    // the order and the hints.
    RunWithoutSaving(change.Also);
    ProjectContext::GetInstance<storage::LocalStorage>()->SaveTogether([&] {
        _deliveredOrders.Add(change.OrderId);
        Save();
        SetHints(hints, change.SourceName);
    });
}

void IapEconomyDataController::SetHints(int hints, const std::string& sourceName) {
    // The player data takes differences, not totals: going from 3 to 5 hints adds 2, and an equal
    // number calls neither method.
    const int oldHints = GetCurrency(PurchaseItemCurrencyId::Hint);
    if (hints > oldHints) _playerData->AddBooster(BoosterType::Hint, hints - oldHints, sourceName);
    if (hints < oldHints) _playerData->RemoveBooster(BoosterType::Hint, oldHints - hints);
}

// ---- The stash ----

void IapEconomyDataController::AddStashedCurrency(PurchaseItemCurrencyId id, uint32_t amount) {
    Change([&](Record& record) {
        // Works on a copy, so looking up a currency that was never stashed does not add an entry
        // to the record.
        Record::Currencies stash = record.GetStashedCurrencies();
        record.AddStashedCurrency(RecordKey(id), FittingAmount(stash[RecordKey(id)], amount));
    });
}

std::vector<PurchaseItemCurrencyValue> IapEconomyDataController::GetStashedCurrencies() {
    std::vector<PurchaseItemCurrencyValue> stash;
    for (const auto& [key, amount] : Data().GetStashedCurrencies()) {
        stash.push_back({static_cast<PurchaseItemCurrencyId>(key), ClampedAmount(amount)});
    }
    return stash;
}

}  // namespace vellicor::economy
