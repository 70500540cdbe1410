#include "variants/hints/offer/HintPackJournal.h"

#include <algorithm>
#include <vector>

#include "savedata/player/PlayerData.h"
#include "savedata/player/SaveDataStorage.h"

namespace vellicor::variants {

struct HintPackJournalData {
    // An order is offered again only if the game was killed just after its delivery.
    static constexpr size_t MostOrders = 32;

    std::vector<std::string> DeliveredOrders;
    int HintsBefore = 0;
    int HintsOwed = 0;  // the last order's hints, until they are known to be saved

    static void Describe(auto& fields) {
        fields.template Class<HintPackJournalData>(ClassId(1), engine::ContainerId(1));
        fields("DeliveredOrders", &HintPackJournalData::DeliveredOrders, At(0));
        fields("HintsBefore", &HintPackJournalData::HintsBefore, At(1));
        fields("HintsOwed", &HintPackJournalData::HintsOwed, At(2));
    }
};

class HintPackJournal::File : public storage::LazyDataWrapper<HintPackJournalData> {};

HintPackJournal::HintPackJournal(Ref<savedata::PlayerData> playerData, savedata::SaveDataStorage& storage)
    : _playerData(std::move(playerData)), _file(storage.CreateWrapper<File>("hint_pack_journal")) {
    const HintPackJournalData& journal = *_file->Data();
    if (journal.HintsOwed <= 0) return;
    if (Hints() == journal.HintsBefore)
        _playerData->AddBooster(savedata::BoosterType::Hint, journal.HintsOwed, "purchase");
    Close();
}

bool HintPackJournal::WasDelivered(const std::string& orderId) const {
    return std::ranges::count(_file->Data()->DeliveredOrders, orderId) > 0;
}

void HintPackJournal::Deliver(const std::string& orderId, int hints) {
    // A payment without an id can't be recognised when it is offered again, so that offer has to do the crediting.
    if (orderId.empty()) return _playerData->AddBooster(savedata::BoosterType::Hint, hints, "purchase");

    HintPackJournalData& journal = *_file->Data();
    std::vector<std::string>& orders = journal.DeliveredOrders;
    orders.push_back(orderId);
    if (orders.size() > HintPackJournalData::MostOrders) orders.erase(orders.begin());
    journal.HintsBefore = Hints();
    journal.HintsOwed = hints;
    _file->Write();  // from here on the pack counts

    _playerData->AddBooster(savedata::BoosterType::Hint, hints, "purchase");
    Close();
}

int HintPackJournal::Hints() const {
    return _playerData->GetBoosterCount(savedata::BoosterType::Hint);
}

void HintPackJournal::Close() {
    _file->Data()->HintsOwed = 0;
    _file->Write();
}

}  // namespace vellicor::variants
