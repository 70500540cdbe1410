/*
 * Decides which levels a feature takes part in and carries a level's calls to its modifiers. The
 * conditions read the level's data afresh at each match. GameplayModifierBase holds the references
 * a modifier works with between Initialize and UnInitialize, and GameplayModifiersCollection
 * passes every call on to its modifiers in the order it was given them.
 */
#include "game/modifiers/GameplayModifiers.h"

#include "core/di/ProjectContext.h"
#include "engine/Log.h"
#include "game/board/LevelData.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "game/window/IGameWindowView.h"
#include "levels/model/LevelModel.h"

namespace vellicor::game {

bool NotTutorialCondition::Match(levels::LevelModel& level) {
    return !level.Data->IsTutorial();
}

bool NonCompletedNonTutorialCondition::Match(levels::LevelModel& level) {
    // Both tests sit in one condition because a registered modifier has just one condition.
    return !level.Data->IsCompleted && !level.Data->IsTutorial();
}

bool MatchLevelSubtypeCondition::Match(levels::LevelModel& level) {
    return level.Data->Subtype == _subtype;
}

void GameplayModifierBase::Initialize(game::LevelData& levelData, IGameWindowView& gameWindowView) {
    LevelData = &levelData;
    LevelModel = levelData.LevelModel;
    LevelModelData = LevelModel->Data;
    GameWindowView = &gameWindowView;
    AbObjects = gameWindowView.AbObjectsContainer();
    // The hubs are fetched last of the fields, which lets UnInitialize take a set GameEvents as
    // the sign that everything before it is set as well.
    PieceEvents = ProjectContext::GetInstance<game::PieceEvents>();
    GameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
    // Runs once all fields are filled, so a feature can use them and subscribe to the hubs here.
    OnInitialize();
}

void GameplayModifierBase::UnInitialize() {
    if (!GameEvents) return;  // the level failed to open before it came to this
    // Comes before the fields are cleared, since a feature needs the hubs to take its
    // subscriptions back.
    OnUnInitialize();
    PieceEvents = nullptr;
    GameEvents = nullptr;
    GameWindowView = nullptr;
    AbObjects = nullptr;
    LevelData = nullptr;
    LevelModel = nullptr;
    LevelModelData = nullptr;
}

// A feature that fails leaves the level and the other features at work.
void GameplayModifiersCollection::CallAll(auto hook, auto&... arguments) {
    // The hook is a pointer to a virtual method, so each modifier's own override runs. Each call
    // is contained separately; a single one around the loop would end it at the first failure.
    for (const auto& modifier : _modifiers) Contain([&] { (*modifier.*hook)(arguments...); });
}

void GameplayModifiersCollection::Initialize(LevelData& levelData, IGameWindowView& gameWindowView) {
    CallAll(&IGameplayModifier::Initialize, levelData, gameWindowView);
}

void GameplayModifiersCollection::UnInitialize() {
    CallAll(&IGameplayModifier::UnInitialize);
}

void GameplayModifiersCollection::Subscribe() {
    CallAll(&IGameplayModifier::Subscribe);
}

void GameplayModifiersCollection::UnSubscribe() {
    CallAll(&IGameplayModifier::UnSubscribe);
}

void GameplayModifiersCollection::OnStartGroupChange() {
    CallAll(&IGameplayModifier::OnStartGroupChange);
}

void GameplayModifiersCollection::OnFinishGroupChange() {
    CallAll(&IGameplayModifier::OnFinishGroupChange);
}

}  // namespace vellicor::game
