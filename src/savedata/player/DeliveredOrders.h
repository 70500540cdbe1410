#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "savedata/player/SaveDataStorage.h"

namespace vellicor::savedata {

// The payments whose goods are in the player's saves. A payment is offered again if the game is killed just after its
// delivery, so note it together with the goods (SaveTogether), and the last few are enough.
//
// Index is the place of the list in its file, beside which older versions kept more.
template <int Index>
class DeliveredOrders {
public:
    DeliveredOrders(SaveDataStorage& storage, const std::string& fileName)
        : _file(storage.CreateWrapper<File>(fileName)) {}

    bool Contains(const std::string& orderId) const { return std::ranges::count(_file->Data()->Orders, orderId) > 0; }
    // A payment without an id can't be recognised, so it is not noted.
    void Add(const std::string& orderId) {
        if (orderId.empty()) return;
        std::vector<std::string>& orders = _file->Data()->Orders;
        orders.push_back(orderId);
        if (orders.size() > MostOrders) orders.erase(orders.begin());
        _file->Write();
    }

private:
    static constexpr size_t MostOrders = 32;

    struct Record {
        std::vector<std::string> Orders;

        static void Describe(auto& fields) {
            fields.template Class<Record>(ClassId(1), ContainerId(1));
            fields("DeliveredOrders", &Record::Orders, At(Index));
        }
    };
    class File : public storage::LazyDataWrapper<Record> {};

    std::shared_ptr<File> _file;
};

}  // namespace vellicor::savedata
