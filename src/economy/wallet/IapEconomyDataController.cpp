#include "economy/wallet/IapEconomyDataController.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/Log.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::economy {

using savedata::BoosterType;

struct WalletJournalData {
    // An order is offered again only if the game was killed just after its delivery.
    static constexpr size_t MostOrders = 32;

    bool IsOpen = false;                       // the last change may not have reached the other files
    savedata::IapEconomyDataContainer Record;  // as that change leaves it
    int HintsBefore = 0, HintsAfter = 0;
    std::vector<std::string> DeliveredOrders;

    static void Describe(auto& fields) {
        fields.template Class<WalletJournalData>(ClassId(1), engine::ContainerId(1));
        fields("Record", &WalletJournalData::Record, At(0));
        fields("HintsBefore", &WalletJournalData::HintsBefore, At(1));
        fields("HintsAfter", &WalletJournalData::HintsAfter, At(2));
        fields("DeliveredOrders", &WalletJournalData::DeliveredOrders, At(3));
        fields("IsOpen", &WalletJournalData::IsOpen, At(4));
    }
};

class IapEconomyDataController::Journal : public storage::LazyDataWrapper<WalletJournalData> {};

namespace {

int ClampedAmount(int64_t amount) {
    return static_cast<int>(std::clamp<int64_t>(amount, 0, std::numeric_limits<int>::max()));
}

// Returns how much of the amount still fits on top of what is held.
int FittingAmount(int64_t held, int64_t amount) {
    return ClampedAmount(held + ClampedAmount(amount)) - ClampedAmount(held);
}

uint8_t RecordKey(PurchaseItemCurrencyId id) {
    return static_cast<uint8_t>(id);
}

}  // namespace

IapEconomyDataController::IapEconomyDataController(Ref<savedata::PlayerData> playerData, int startCoins,
                                                   int startSkipits, int startFocusPasses,
                                                   savedata::SaveDataStorage& storage)
    : StoredDataController(storage),
      _playerData(std::move(playerData)),
      _journal(storage.CreateWrapper<Journal>("iap_economy_journal")) {
    using enum PurchaseItemCurrencyId;
    FinishInterruptedChange();
    if (!Data().GetCurrencies().empty()) return;
    Apply({.Credits = {{Coin, startCoins}, {Skipit, startSkipits}, {FocusPass, startFocusPasses}}});
}

void IapEconomyDataController::Change(const std::function<void(Record&)>& change) {
    RunWithoutSaving(change);
    if (_isInsideChange) return;
    Save();
    // A journal that a full disk has left open would undo this change at the next start.
    if (_isJournalOpen) CloseJournal();
}

void IapEconomyDataController::RunWithoutSaving(const std::function<void(Record&)>& change) {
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
    if (hints == oldHints && change.OrderId.empty()) return Change(change.Also);
    RunWithoutSaving(change.Also);
    ApplyThroughJournal(change, hints);
}

// ---- The journal ----

void IapEconomyDataController::ApplyThroughJournal(const WalletChange& change, int newHints) {
    const int oldHints = GetCurrency(PurchaseItemCurrencyId::Hint);
    WalletJournalData& journal = *_journal->Data();
    journal.IsOpen = true;
    journal.Record = Data();
    journal.HintsBefore = oldHints;
    journal.HintsAfter = newHints;
    std::vector<std::string>& orders = journal.DeliveredOrders;
    if (!change.OrderId.empty()) orders.push_back(change.OrderId);
    if (orders.size() > WalletJournalData::MostOrders) orders.erase(orders.begin());
    _journal->Write();  // from here on the change counts
    _isJournalOpen = true;

    Save();
    if (newHints > oldHints) _playerData->AddBooster(BoosterType::Hint, newHints - oldHints, change.SourceName);
    if (newHints < oldHints) _playerData->RemoveBooster(BoosterType::Hint, oldHints - newHints);
    CloseJournal();
}

void IapEconomyDataController::FinishInterruptedChange() {
    const WalletJournalData& journal = *_journal->Data();
    if (!journal.IsOpen) return;
    Data() = journal.Record;
    Save();
    if (GetCurrency(PurchaseItemCurrencyId::Hint) == journal.HintsBefore) {
        _playerData->SetBoosterValue(BoosterType::Hint, journal.HintsAfter);
    }
    CloseJournal();
}

void IapEconomyDataController::CloseJournal() {
    _journal->Data()->IsOpen = false;
    _isJournalOpen = !_journal->Write().IsSuccess;
}

bool IapEconomyDataController::WasDelivered(const std::string& orderId) {
    return std::ranges::count(_journal->Data()->DeliveredOrders, orderId) > 0;
}

// ---- The stash ----

void IapEconomyDataController::AddStashedCurrency(PurchaseItemCurrencyId id, uint32_t amount) {
    Change([&](Record& record) {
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
