#pragma once

#include <string>

#include "engine/Object.h"

namespace vellicor::levels {

class LevelModel;

// Brings a level on the game screen: to be played, or to look at its finished picture again. The placement tells reports
// which screen asked for it.
class ILevelOpener : public Object {
public:
    virtual void OpenGame(std::shared_ptr<LevelModel> level, const std::string& placement) {}
    virtual void OpenWin(std::shared_ptr<LevelModel> level, const std::string& placement) {}
};

}  // namespace vellicor::levels
