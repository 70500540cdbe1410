#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// What is remembered of the player on this device alone.
struct PlayerDataModel {
    int LastPlayedLevelIndex = 0;
    bool IsEventDeadEndWasSent = false;  // that all levels are done was told to analytics
    bool IsNeedShowMyTickets = false;
    int PlayerDataVersion = 0;  // of the form in which the saves are
    bool SyncProgressEnabled = false;

    static void Describe(auto& fields) {
        fields.template Class<PlayerDataModel>(ClassId(17));
        fields("LastPlayedLevelIndex", &PlayerDataModel::LastPlayedLevelIndex, At(1));
        fields("IsEventDeadEndWasSent", &PlayerDataModel::IsEventDeadEndWasSent, At(2));
        fields("IsNeedShowMyTickets", &PlayerDataModel::IsNeedShowMyTickets, At(3));
        fields("PlayerDataVersion", &PlayerDataModel::PlayerDataVersion, At(4));
        fields("SyncProgressEnabled", &PlayerDataModel::SyncProgressEnabled, At(5));
    }
};

struct PlayerDataContainer {
    PlayerDataModel PlayerData;

    static void Describe(auto& fields) {
        fields.template Class<PlayerDataContainer>(ClassId(16), ContainerId(11));
        fields("PlayerData", &PlayerDataContainer::PlayerData, At(1));
    }
};

class PlayerDataWrapper final : public SaveFile<PlayerDataWrapper, PlayerDataContainer> {
public:
    static constexpr const char* FileName = "player_data_main";
};

}  // namespace vellicor::savedata
