#pragma once

#include "game/modifiers/ConditionalModifiers.h"

namespace vellicor::levels {
class LevelModelData;
}

namespace vellicor::game {

class GameWindowViewAbObjects;
class IGameWindowView;
class LevelData;
class PieceEvents;
class VellicorGameEvents;

// A feature's hand in a level that is played. One object serves every level in turn, so whatever belongs to a level is
// reset when the next one begins.
class IGameplayModifier {
public:
    virtual ~IGameplayModifier() = default;
    virtual void Initialize(LevelData& levelData, IGameWindowView& gameWindowView) = 0;
    virtual void UnInitialize() = 0;
    virtual void Subscribe() = 0;  // whenever the game screen comes to the top
    virtual void UnSubscribe() = 0;
    virtual void OnStartGroupChange() = 0;
    virtual void OnFinishGroupChange() = 0;
};

// Holds what a modifier needs, for as long as its level lasts.
class GameplayModifierBase : public Object, public IGameplayModifier {
public:
    void Initialize(game::LevelData& levelData, IGameWindowView& gameWindowView) override;
    void UnInitialize() override;
    void Subscribe() override {}
    void UnSubscribe() override {}
    void OnStartGroupChange() override {}
    void OnFinishGroupChange() override {}

protected:
    virtual void OnInitialize() = 0;
    virtual void OnUnInitialize() = 0;

    Ref<game::PieceEvents> PieceEvents;
    Ref<VellicorGameEvents> GameEvents;
    Ref<IGameWindowView> GameWindowView;
    Ref<GameWindowViewAbObjects> AbObjects;
    Ref<game::LevelData> LevelData;
    std::shared_ptr<levels::LevelModel> LevelModel;
    std::shared_ptr<levels::LevelModelData> LevelModelData;
};

// The modifiers of one level, as one.
class GameplayModifiersCollection : public Object {
public:
    using Modifiers = std::vector<std::shared_ptr<IGameplayModifier>>;

    explicit GameplayModifiersCollection(Modifiers modifiers) : _modifiers(std::move(modifiers)) {}
    void Initialize(LevelData& levelData, IGameWindowView& gameWindowView);
    void UnInitialize();
    void Subscribe();
    void UnSubscribe();
    void OnStartGroupChange();
    void OnFinishGroupChange();

private:
    void CallAll(auto hook, auto&... arguments);

    Modifiers _modifiers;
};

// Where features register their modifiers. A level takes its own when it is opened.
//
//     provider->AddModifier(std::make_shared<PredefinedCondition>(true), std::make_shared<BestMoveModifier>());
class GameplayModifiersProvider : public Object {
public:
    void AddModifier(std::shared_ptr<ILevelCondition> condition, std::shared_ptr<IGameplayModifier> modifier) {
        _modifiers.Add(std::move(condition), std::move(modifier));
    }
    void RemoveModifier(const std::shared_ptr<ILevelCondition>& condition,
                        const std::shared_ptr<IGameplayModifier>& modifier) {
        _modifiers.Remove(condition, modifier);
    }
    std::shared_ptr<GameplayModifiersCollection> GetModifiersForLevel(levels::LevelModel& level) const {
        return std::make_shared<GameplayModifiersCollection>(_modifiers.For(level));
    }

private:
    ConditionalModifiers<IGameplayModifier> _modifiers;
};

}  // namespace vellicor::game
