/*
 * Carries out focus mode on the economy's saved record, which holds the levels in focus, the marks
 * for removal and the flags of what was shown. Putting a level in focus costs a pass unless it is
 * free. Completion marks the level, and leaving it or coming to the gallery applies the marks. Two
 * windows belong to this: the announcement, which grants the first pass, and the offer before a
 * level, which reports Play and close to its caller through callbacks.
 */
#include "core/di/ProjectContext.h"
#include "economy/IapEconomyController.h"
#include "economy/focus/FocusModeWindowSettings.h"
#include "economy/focus/WasShownInterInFinishedGameTracker.h"
#include "economy/ui/EconomyWindows.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/LevelModel.h"
#include "levels/model/Levels.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/MainWindowController.h"
#include "ui/SortingOrders.h"
#include "ui/windows/core/WindowsManager.h"

// The economy controller's operations for focus mode, in which a level is played without interstitials.
namespace vellicor::economy {

// ---- Levels in focus ----

bool IapEconomyController::IsFocusMode(const levels::LevelModel& level) const {
    const savedata::FocusModeGame game = FocusModeGameOf(level);
    return HasFocusFeature() && _services.DataController->Read().IsFocusMode(game.LevelId, game.LevelType);
}

void IapEconomyController::AddLevelToFocusMode(const levels::LevelModel& level, bool free) {
    // A level already in focus returns here, so a repeated call can't take a second pass. Without
    // a pass only a free request goes on.
    if (IsFocusMode(level) || (!free && GetFocusPassCount() <= 0)) return;
    const savedata::FocusModeGame game = FocusModeGameOf(level);
    // The debit and the level's entry go into one change, so a pass isn't spent apart from the
    // focus it buys. Also refers to locals of this method, so Commit has to run it before it
    // returns.
    WalletChange change{.Also = [&](auto& record) { record.AddFocusModeGame(game.LevelId, game.LevelType); }};
    if (!free) change.Debit = {PurchaseItemCurrencyId::FocusPass, 1};
    Commit(std::move(change), {}, "focus_mode");
}

void IapEconomyController::MarkLevelForFocusModeRemove(const levels::LevelModel& level) {
    const savedata::FocusModeGame game = FocusModeGameOf(level);
    _services.DataController->Change(
        [&](auto& record) { record.MarkLevelForFocusModeRemove(game.LevelId, game.LevelType); });
}

void IapEconomyController::ApplyMarkedFocusModeRemovals() {
    // Runs at every showing of the gallery, so the record is left untouched when nothing is
    // marked.
    if (_services.DataController->Read().GetFocusModeGamesToRemove().empty()) return;
    _services.DataController->Change([](auto& record) {
        for (const savedata::FocusModeGame& game : record.GetFocusModeGamesToRemove()) {
            record.RemoveFocusModeGame(game.LevelId, game.LevelType);
        }
        // The marks go last, since the loop above reads them: cleared earlier, they would leave
        // every level in focus.
        record.ClearFocusModeGamesToRemove();
    });
}

// Applying the marks here as well catches those that are still in the record because a level's own
// teardown didn't get to them.
void IapEconomyController::OnGalleryShown() {
    ApplyMarkedFocusModeRemovals();
    ApplyStashedCurrencies();
}

// ---- The offer before a level ----

bool IapEconomyController::NeedToShowFocusModeTutorial() const {
    return !_services.DataController->Read().FocusModeTutorialShown;
}

void IapEconomyController::SetFocusModeTutorialShown(bool wasShown) {
    _services.DataController->Change([&](auto& record) { record.FocusModeTutorialShown = wasShown; });
}

bool IapEconomyController::CanShowOpenGameInFocusModePopup() const {
    return IsFeatureEnabled() && _services.DataController->Read().FocusModeUnlockedShown;
}

bool IapEconomyController::OpenFocusModeGamePopup(std::shared_ptr<levels::LevelModel> level, const std::string& title,
                                                  Action onPlayClick, Action onCloseClick) {
    // Read before the flag is set; afterwards the answer would be false and the tutorial would not
    // appear even the first time.
    const bool showTutorial = NeedToShowFocusModeTutorial();
    if (showTutorial) SetFocusModeTutorialShown(true);
    ui::WindowsManager* windows = WindowsManager();
    if (!windows) return false;
    return OpenFocusWindow(*windows, FocusModeOpenGameWindowSettings{.Placeholder = TopScreenId(windows),
                                                                     .LevelModel = std::move(level),
                                                                     .FocusPassCount = GetFocusPassCount(),
                                                                     .Title = title,
                                                                     .OnPlayClick = std::move(onPlayClick),
                                                                     .OnCloseClick = std::move(onCloseClick),
                                                                     .ShowTutorial = showTutorial});
}

// ---- The announcement ----

bool IapEconomyController::NeedToShowFocusModeUnlockedPopup() const {
    // The flag is set by taking the pass, not by opening the window. A player who closes the
    // announcement without a pass therefore gets it again.
    return IsFeatureEnabled() && !_services.DataController->Read().FocusModeUnlockedShown &&
           _services.InterTracker->WasInterShownInFinishedGame();
}

screens::ModulesPopupResult IapEconomyController::OpenFocusModeUnlockedPopup(ui::IWindowsManager& windowsManager,
                                                                             Action onClosed) {
    if (!WindowsManager()) return {};
    const Ref<ui::IWindowsManager> windows = &windowsManager;
    // The click and the closing are separate callbacks that outlive this method, so they share the
    // flag through a pointer. The click must set it before it calls Back(), because closing the
    // window is what reads it.
    const auto wantsToTry = std::make_shared<bool>(false);
    FocusModeUnlockedSettings settings{.Placeholder = TopScreenId(&windowsManager)};
    settings.OnTryClick = WhileAlive(this, [this, windows, wantsToTry] {
        *wantsToTry = true;
        OnTryFocusModeClick(*windows);
    });
    settings.OnClaimClick = WhileAlive(this, [this, windows] { OnClaimFocusModeClick(*windows); });
    settings.OnClose = WhileAlive(this, [this, wantsToTry, onClosed = std::move(onClosed)] {
        // The caller hears of the closing first, and only then may the next level open.
        Call(onClosed);
        if (*wantsToTry) StartNextGameFromFocusModePopup();
    });
    if (!OpenFocusWindow(windowsManager, std::move(settings))) return {};  // the bundle lacks it
    return {.Shown = true, .CanShowCrossPromo = false};
}

void IapEconomyController::GrantFirstFocusPass() {
    // Both buttons lead here, and a second click finds the flag set, so the pass is granted once.
    if (_services.DataController->Read().FocusModeUnlockedShown) return;
    // The pass and the flag go into one change; apart, a failure between them could grant the pass
    // twice or not at all.
    Commit({.Credits = {{PurchaseItemCurrencyId::FocusPass, 1}},
            .Also = [](auto& record) { record.FocusModeUnlockedShown = true; }},
           {});
}

void IapEconomyController::OnTryFocusModeClick(ui::IWindowsManager& windowsManager) {
    GrantFirstFocusPass();
    windowsManager.Back();
}

void IapEconomyController::OnClaimFocusModeClick(ui::IWindowsManager& windowsManager) {
    GrantFirstFocusPass();
    // The pass is in the wallet already, so the count before it is one less: a player who had none
    // now has 1, and the animation runs from 0 to 1.
    const CurrencyGain gain{PurchaseItemCurrencyId::FocusPass, GetFocusPassCount() - 1, GetFocusPassCount()};
    // The windows manager is checked again at the animation's end, as it may be gone by then.
    OpenPurchaseAnimation(windowsManager, {gain}, ui::SortingOrders::Deck + 1, [windows = Ref(&windowsManager)] {
        if (windows) windows->BackToSelectWindow<screens::MainWindowController>();
    });
}

void IapEconomyController::StartNextGameFromFocusModePopup() {
    const Ref<levels::MainModel> mainModel = ProjectContext::GetInstance<levels::MainModel>();
    const int completedCount = ProjectContext::GetInstance<savedata::PlayerData>()->TotalCompletedLevelsCount();
    // The count includes levels outside the gallery, and the player may have skipped some.
    for (int index : {completedCount, mainModel->NextLevelIndex()}) {
        if (index < 0 || index >= mainModel->GetLevels().TotalLevels()) continue;
        std::shared_ptr<levels::LevelModel> level = mainModel->GetLevels().TryGetLevelModelByGeneralIndex(index);
        if (!level || level->Data->IsCompleted) continue;
        return ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(std::move(level), "focus_mode_unlocked");
    }
}

}  // namespace vellicor::economy
