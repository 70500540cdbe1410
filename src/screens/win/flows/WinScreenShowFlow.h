#pragma once

#include "screens/win/WinScreenViewSettings.h"
#include "screens/win/flows/WinButtonsProviders.h"

namespace vellicor::screens {

// What a flow is made for.
struct WinScreenShowFlowSettings {
    Ref<game::GameField> GameField;
    std::shared_ptr<levels::LevelModel> LevelModel;
    Ref<WinScreenView> View;
    Ref<WinScreenTooltipController> TooltipController;
    std::shared_ptr<IWinButtonsProvider> ButtonsProvider = {};  // null stands for the default one
};

// Decides what the win screen shows for the level that was won.
class IWinScreenShowFlow {
public:
    virtual ~IWinScreenShowFlow() = default;
    virtual WinScreenViewSettings GetViewSettings() = 0;
};

// The usual screen: falling confetti, the title of the level's type, the cards of all modules and the buttons. Other
// flows change its answer.
class WinScreenShowFlowDefault : public IWinScreenShowFlow {
public:
    explicit WinScreenShowFlowDefault(WinScreenShowFlowSettings settings) : Settings(std::move(settings)) {}
    WinScreenViewSettings GetViewSettings() override;

protected:
    WinScreenShowFlowSettings Settings;

private:
    void AddWidgets(WinScreenViewSettings& viewSettings) const;
    std::vector<WinScreenButtonConfig> GetButtonConfigs() const;
};

// With stars, the picture appears after them in a burst of confetti.
class TournamentsWinScreenShowFlow : public WinScreenShowFlowDefault {
public:
    TournamentsWinScreenShowFlow(WinScreenShowFlowSettings settings, int starsCount, bool hasStars)
        : WinScreenShowFlowDefault(std::move(settings)), _starsCount(starsCount), _hasStars(hasStars) {}
    WinScreenViewSettings GetViewSettings() override;

private:
    int _starsCount;
    bool _hasStars;
};

// Names the place on the world map whose picture was solved.
class WorldMapWinScreenShowFlow : public WinScreenShowFlowDefault {
public:
    using WinScreenShowFlowDefault::WinScreenShowFlowDefault;
    WinScreenViewSettings GetViewSettings() override;
};

}  // namespace vellicor::screens
