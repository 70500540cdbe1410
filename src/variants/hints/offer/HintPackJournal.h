#pragma once

#include <memory>
#include <string>

#include "engine/Object.h"

namespace vellicor::savedata {
class PlayerData;
class SaveDataStorage;
}  // namespace vellicor::savedata

namespace vellicor::variants {

// Credits each paid pack exactly once, wherever the game is killed. The boosters' record has no room for order ids, so
// an order is noted in a file of its own first, and the next start finishes a credit that was cut short.
class HintPackJournal {
public:
    HintPackJournal(Ref<savedata::PlayerData> playerData, savedata::SaveDataStorage& storage);

    bool WasDelivered(const std::string& orderId) const;
    void Deliver(const std::string& orderId, int hints);

private:
    class File;

    int Hints() const;
    void Close();

    Ref<savedata::PlayerData> _playerData;
    std::shared_ptr<File> _file;
};

}  // namespace vellicor::variants
