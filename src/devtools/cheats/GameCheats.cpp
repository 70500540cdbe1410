/*
 * Carries out the cheats that need no state of their own, by fetching services from the project
 * context and calling them directly. The exception is the shortened catalogue: its real levels are
 * kept in an object shared through the application, so that later calls can bring them back.
 */
#include "devtools/cheats/GameCheats.h"

#include "app/analytics/IGameEventsSender.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "core/extensions/ParseWhole.h"
#include "devtools/cheats/LevelInPlay.h"
#include "game/window/GameWindowView.h"
#include "levels/catalogue/Orvil.h"
#include "levels/model/LevelModel.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/MainWindowController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::devtools {

namespace {

// An empty optional means that no copy has been taken yet, which is different from a copy of an
// empty catalogue.
struct RealCatalogue {
    std::optional<std::vector<levels::OrvilLevel>> Levels;
};

}  // namespace

void AddHints(int count) {
    ProjectContext::GetInstance<savedata::PlayerData>()->AddBooster(savedata::BoosterType::Hint, count, "cheat");
    // The hints are added even outside a level; there is just no button to update then.
    if (const auto level = LevelInPlay::Find()) level->View().UpdateHintButton();
}

void SendFakeCompletions(int count) {
    for (int index = 0; index < count; ++index) {
        const auto level = levels::LevelModel::CreateForProgressionLevel(index, index);
        app::OptionalService<app::IGameEventsSender>().SendGameFinish(*level, 0, 0, false, 0);
    }
}

void OpenDebugLevel(int levelId, game::LevelOpeningCallbacks callbacks) {
    const levels::CdnCollection servers = ProjectContext::GetInstance<levels::Orvil>()->RegularCatalogCdnCollection();
    auto level =
        levels::LevelModel::CreateForSomeLevel(levelId, 0, levels::LevelType::Debug, "debug_start", servers, false, 0);
    ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(
        std::move(level), false, app::Constants::Windows::CheatsScreen, std::move(callbacks));
}

bool TryParseCount(const std::string& text, int& count) {
    // Text such as "-3" parses and is then refused, so callers must not use the count after a
    // false result.
    return ParseWhole(text, count) && count >= 0;
}

void RemoteLevelsCountChangerCheat::UpdateRemoteLevelsCount(int target) {
    auto& listed = ProjectContext::GetInstance<levels::Orvil>()->RegularCatalog().Catalog().OrvilContentLevels->Levels;
    auto& real = App().Shared<RealCatalogue>().Levels;
    // The copy is taken once, before the first cut. Taken later, it would hold a shortened list.
    if (!real) real = listed;
    // Each call starts from the whole list, so a target can also grow: with 500 real levels, 20
    // and then 50 leaves 50. Cutting the list left by the first call could give no more than 20.
    listed = *real;
    if (target >= 0 && target < std::ssize(listed)) listed.resize(static_cast<size_t>(target));

    const auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
    if (windows && windows->IsOpened<screens::MainWindowController>()) {
        windows->GetController<screens::MainWindowController>()->ReloadGallery();
    }
}

}  // namespace vellicor::devtools
