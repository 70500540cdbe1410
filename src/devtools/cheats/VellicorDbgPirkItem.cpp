/*
 * Builds a page of labelled buttons and number fields, each tied to a cheat on the running game.
 * The level handlers look up the level at the moment of the click, so the page holds no level
 * between clicks. Handlers that did their work collapse the menu through ClosePirk, or pass it on
 * to LevelsLockerCheat.
 */
#include "devtools/cheats/VellicorDbgPirkItem.h"

#include "devtools/cheats/GameCheats.h"
#include "devtools/cheats/LevelInPlay.h"
#include "devtools/cheats/LevelsLockerCheat.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/PirkUiTemplates.h"

namespace vellicor::devtools {

namespace {

void CompleteCurrentLevel() {
    const std::optional<LevelInPlay> level = LevelInPlay::Find();
    if (!level) return;
    level->Win();
    ClosePirk();
}

void CompleteCurrentStage() {
    const std::optional<LevelInPlay> level = LevelInPlay::Find();
    // The menu stays open when there is no level or when the command reports that it did nothing.
    if (level && CompleteStageDebugCommand(*level).Execute()) ClosePirk();
}

Action AddHintsAndClose(int count) {
    return [count] {
        AddHints(count);
        ClosePirk();
    };
}

void SendCompleteNLevels(int count) {
    SendFakeCompletions(count);
    ClosePirk();
}

void CreateCountAction(PirkFastMenu& menu, const std::string& title, std::function<void(int)> action) {
    const Ref field = menu.CreateInputField("Levels Count", "1", "Enter count...");
    // The text is read at each click, not when the button is made. If TryParseCount rejects it,
    // the action is not called and the menu stays as it is.
    menu.CreateButton(title, [field, action = std::move(action)] {
        if (int count = 0; TryParseCount(field->GetText(), count)) action(count);
    });
}

}  // namespace

void ClosePirk() {
    PirkController::OpenMinimalView();
}

Node* VellicorDbgPirkItem::CreateView(Node* parent) {
    PirkFastMenu* menu = PirkUiTemplates::GetFastMenuInstance(parent, GetItemName());
    menu->CreateLabel("Level");
    menu->CreateButton("Complete Current Level", CompleteCurrentLevel);
    menu->CreateButton("Complete Current Stage", CompleteCurrentStage);

    menu->CreateLabel("Boosters");
    menu->CreateButton("Add 1 Hint", AddHintsAndClose(1));
    menu->CreateButton("Add 10 Hints", AddHintsAndClose(10));

    menu->CreateLabel("Marketing Events (solvedN / everyNgame)");
    CreateCountAction(*menu, "Send N Fake Game Completions", SendCompleteNLevels);

    menu->CreateLabel("Batch Levels");
    CreateCountAction(*menu, "Unlock N Levels", [](int count) { LevelsLockerCheat(ClosePirk).UnlockNLevels(count); });
    menu->CreateButton("Unlock All Levels", [] { LevelsLockerCheat(ClosePirk).UnlockAllLevels(); });
    return menu->GetNode();
}

}  // namespace vellicor::devtools
