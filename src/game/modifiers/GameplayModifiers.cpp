#include "game/modifiers/GameplayModifiers.h"

#include "core/di/ProjectContext.h"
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
    PieceEvents = ProjectContext::GetInstance<game::PieceEvents>();
    GameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
    OnInitialize();
}

void GameplayModifierBase::UnInitialize() {
    OnUnInitialize();
    PieceEvents = nullptr;
    GameEvents = nullptr;
    GameWindowView = nullptr;
    AbObjects = nullptr;
    LevelData = nullptr;
    LevelModel = nullptr;
    LevelModelData = nullptr;
}

void GameplayModifiersCollection::Initialize(LevelData& levelData, IGameWindowView& gameWindowView) {
    for (const auto& modifier : _modifiers) modifier->Initialize(levelData, gameWindowView);
}

void GameplayModifiersCollection::UnInitialize() {
    for (const auto& modifier : _modifiers) modifier->UnInitialize();
}

void GameplayModifiersCollection::Subscribe() {
    for (const auto& modifier : _modifiers) modifier->Subscribe();
}

void GameplayModifiersCollection::UnSubscribe() {
    for (const auto& modifier : _modifiers) modifier->UnSubscribe();
}

void GameplayModifiersCollection::OnStartGroupChange() {
    for (const auto& modifier : _modifiers) modifier->OnStartGroupChange();
}

void GameplayModifiersCollection::OnFinishGroupChange() {
    for (const auto& modifier : _modifiers) modifier->OnFinishGroupChange();
}

}  // namespace vellicor::game
