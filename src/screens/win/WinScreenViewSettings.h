#pragma once

#include "app/events/IEventsAdapterApi.h"
#include "screens/win/flows/WinScreenTitleProviders.h"
#include "screens/win/parts/WinScreenButtonConfig.h"
#include "screens/win/parts/WinScreenLayout.h"
#include "screens/win/widgets/IWinScreenWidgetAdapter.h"

namespace vellicor::game {
class GameBackground;
class GameField;
}  // namespace vellicor::game
namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::screens {

class WinScreenTooltipController;

enum class ConfettiType {
    Fall = 0,  // from the top edge
    Boom = 1,  // a burst at the stars
};
enum class FinalImageAnimationType { Default = 0, ScaleFromZero = 1 };

// What the win screen's view is built from. A flow fills it in, and the controller adds the last two fields.
struct WinScreenViewSettings {
    bool HasStars = false;
    int StarsCount = 0;
    std::optional<WinScreenText> Title, Subtitle, BottomText;
    screens::ConfettiType ConfettiType = screens::ConfettiType::Fall;
    FinalImageAnimationType ImageAnimationType = FinalImageAnimationType::Default;
    std::vector<screens::WidgetData> WidgetData;
    bool HasWallets = false;  // the screen takes no input until that card has played
    std::shared_ptr<IWinScreenLayoutProvider> LayoutProvider;
    std::vector<WinScreenButtonConfig> ButtonConfigs;
    std::shared_ptr<levels::LevelModel> LevelModel;
    Ref<game::GameField> GameField;
    Ref<WinScreenTooltipController> TooltipController;

    std::shared_ptr<events::EventWinScreenData> EventWinScreenData;  // may be null
    Ref<game::GameBackground> GameBackground;
};

}  // namespace vellicor::screens
