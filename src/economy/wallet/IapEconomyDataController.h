#pragma once

#include <functional>

#include "economy/purchases/PurchaseItem.h"
#include "savedata/player/DeliveredOrders.h"
#include "savedata/records/IapEconomyDataContainer.h"

namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::economy {

// Everything that one deal changes.
struct WalletChange {
    std::optional<PurchaseItemCurrencyValue> Debit;  // stops at 0
    std::vector<PurchaseItemCurrencyValue> Credits;  // stop at the largest int
    std::string SourceName;                          // tells the player data why it gets hints
    std::string OrderId;                             // of the payment that the change delivers, if any
    // Changes the rest of the record in the same save.
    std::function<void(savedata::IapEconomyDataContainer&)> Also;
};

// The wallet on the disk. Coins, skipits and focus passes lie in the economy's record, and hints in the player data. A
// change is saved whole or not at all, wherever the game is killed.
class IapEconomyDataController
    : public savedata::StoredDataController<savedata::IapEconomyDataContainer, savedata::IapEconomyDataWrapper> {
public:
    using Record = savedata::IapEconomyDataContainer;

    // The three amounts fill a new wallet.
    IapEconomyDataController(Ref<savedata::PlayerData> playerData, int startCoins, int startSkipits,
                             int startFocusPasses, savedata::SaveDataStorage& storage);

    const Record& Read() { return Data(); }
    // Saves afterwards. Changes that the callback makes through this class are part of that one save.
    void Change(const std::function<void(Record&)>& change);

    void CorrectTimes(int shopDelayHours) {
        if (Data().CorrectTimes(shopDelayHours)) Save();
    }

    int GetCurrency(PurchaseItemCurrencyId id);
    void Apply(const WalletChange& change);
    bool WasDelivered(const std::string& orderId) const { return _deliveredOrders.Contains(orderId); }

    void AddStashedCurrency(PurchaseItemCurrencyId id, uint32_t amount);
    std::vector<PurchaseItemCurrencyValue> GetStashedCurrencies();

private:
    void RunWithoutSaving(const std::function<void(Record&)>& change);
    void SetHints(int hints, const std::string& sourceName);

    Ref<savedata::PlayerData> _playerData;
    savedata::DeliveredOrders<3> _deliveredOrders;
    bool _isInsideChange = false;
};

}  // namespace vellicor::economy
