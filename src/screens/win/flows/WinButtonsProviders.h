/*
 * Separates the choice of the win screen's buttons from the flow that shows them. A flow asks a
 * provider for the configs, and each config carries the action of its button.
 */
#pragma once

#include <vector>

#include "screens/win/parts/WinScreenButtonConfig.h"

namespace vellicor::game {
class GameField;
}
namespace vellicor::levels {
class LevelModelData;
}

namespace vellicor::screens {

class WinScreenView;

class IWinButtonsProvider {
public:
    virtual ~IWinButtonsProvider() = default;
    // The actions run after this call has returned, so they must hold on to what they need and not
    // to the provider, which may be a local of the caller.
    virtual std::vector<WinScreenButtonConfig> GetButtonsConfigForGame(std::shared_ptr<levels::LevelModelData> level,
                                                                       WinScreenView& view,
                                                                       game::GameField& gameField) = 0;
};

// One white button, which leaves the screen. The level's type decides where to, and what the button says.
class DefaultWinButtonsProvider : public IWinButtonsProvider {
public:
    std::vector<WinScreenButtonConfig> GetButtonsConfigForGame(std::shared_ptr<levels::LevelModelData> level,
                                                               WinScreenView& view,
                                                               game::GameField& gameField) override;
    static std::string GetContinueButtonKey(const levels::LevelModelData& level);
};

}  // namespace vellicor::screens
