#include "start/StartOrder.h"

#include "app/ads/InstallAds.h"
#include "app/sound/InstallSound.h"
#include "game/board/InstallBoard.h"
#include "game/deck/InstallDeck.h"
#include "game/effects/InstallEffects.h"
#include "game/hints/InstallHints.h"
#include "game/pieces/InstallPieces.h"
#include "game/win/InstallWin.h"
#include "game/window/InstallGameWindow.h"
#include "levels/InstallLevels.h"
#include "platform/InstallPlatform.h"
#include "presentation/InstallPresentation.h"
#include "savedata/InstallSaveData.h"
#include "screens/common/InstallCommonScreens.h"
#include "screens/main/InstallMainWindow.h"
#include "screens/popups/InstallPopups.h"
#include "screens/win/InstallWinScreen.h"
#include "start/InstallShell.h"
#include "ui/InstallUi.h"

namespace vellicor::start {

void InstallClasses() {
    platform::InstallPlatform();
    presentation::InstallPresentationClasses();
    ui::InstallUiClasses();
    InstallShellClasses();
    screens::InstallCommonScreenClasses();
    game::InstallBoardClasses();
    game::InstallPieceClasses();
    game::InstallDeckClasses();
    game::InstallHintClasses();
    game::InstallGameWindowClasses();
    game::InstallEffectClasses();
    game::InstallWinClasses();
    screens::InstallMainWindowClasses();
    screens::InstallPopupClasses();
    screens::InstallWinScreenClasses();
    levels::InstallLevelClasses();
}

const std::vector<StartRow>& StartOrder() {
    static const std::vector<StartRow> order = {
        // clang-format off
        {0, "update of the application", InstallApplicationUpdate},
        {0, "application and splash",    InstallAppController},
        {0, "configuration and device",  InstallDeviceServices},
        {0, "save files",                savedata::InstallSaveFiles},
        {0, "groups in A/B tests",       InstallAbController},
        {0, "help desk",                 InstallHelpDesk},

        {1, "metrics",                   InstallMetrics},
        {1, "tunable values",            InstallConfigValues},

        {2, "preferences",               InstallPreferences},
        {2, "languages and fonts",       InstallTexts},
        {2, "shell",                     InstallShell},

        {3, "texts",                     StartTexts},
        {3, "controls",                  ui::InstallUi},
        {3, "board",                     game::InstallBoard},
        {3, "pieces",                    game::InstallPieces},
        {3, "hints",                     game::InstallHints},
        {3, "game screen",               game::InstallGameWindow},
        {3, "stages and levels are won", game::InstallWin},

        {4, "level catalogue",           levels::InstallLevelCatalog},
        {4, "player data",               savedata::InstallPlayerData},
        {4, "levels",                    levels::InstallLevels},
        {4, "sound and vibration",       app::InstallSound},
        {4, "adverts",                   app::InstallAds},
        {4, "navigation",                InstallNavigation},

        {6, "themes",                    StartThemes},
        {8, "player data",               savedata::StartPlayerData},
        {8, "levels",                    levels::StartLevels},
        {9, "sound",                     app::StartSound},
        {9, "pieces",                    game::StartPieces},
        {9, "loading window",            StartLoadingWindow},

        {11, "first scene",              LoadFirstScene},
        // clang-format on
    };
    return order;
}

}  // namespace vellicor::start
