#pragma once

#include "engine/Object.h"

namespace vellicor::levels {
class LevelModelData;
}
namespace vellicor::savedata {
class PlayerData;
}
namespace vellicor::ui {
class WindowsManager;
}

namespace vellicor::game {

class IGameWindowView;
class LevelPlay;
class PieceEvents;
class VellicorGameEvents;

// What boosters and their visuals work with, for as long as a game screen lives.
struct HintBoosterData {
    Ref<LevelPlay> Level;
    std::shared_ptr<levels::LevelModelData> LevelModelData;
    Ref<VellicorGameEvents> GameEvents;
    Ref<IGameWindowView> View;
    Ref<game::PieceEvents> PieceEvents;
    Ref<ui::WindowsManager> WindowsManager;
    Ref<savedata::PlayerData> PlayerData;
};

}  // namespace vellicor::game
