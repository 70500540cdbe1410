#pragma once

#include "engine/Log.h"
#include "game/modifiers/ConditionalModifiers.h"

namespace vellicor::engine {
class Rectangle;
}

namespace vellicor::game {

class GameField;
class LevelGroups;

// Changes the stages of a level while it is being built.
class ISetupModifier {
public:
    virtual ~ISetupModifier() = default;
    virtual void Modify(levels::LevelModel& level, LevelGroups& levelGroups, GameField& gameField,
                        Rectangle* gameFieldRect) = 0;
};

// The modifiers of one level, as one.
class SetupModifierCollection : public Object {
public:
    using Modifiers = std::vector<std::shared_ptr<ISetupModifier>>;

    explicit SetupModifierCollection(Modifiers modifiers) : _modifiers(std::move(modifiers)) {}
    void Modify(levels::LevelModel& level, LevelGroups& levelGroups, GameField& gameField, Rectangle* gameFieldRect) {
        // A feature that fails leaves the level and the other features at work.
        for (const auto& modifier : _modifiers) {
            Contain([&] { modifier->Modify(level, levelGroups, gameField, gameFieldRect); });
        }
    }

private:
    Modifiers _modifiers;
};

class SetupModifiersProvider : public Object {
public:
    void AddModifier(std::shared_ptr<ILevelCondition> condition, std::shared_ptr<ISetupModifier> modifier) {
        _modifiers.Add(std::move(condition), std::move(modifier));
    }
    void RemoveModifier(const std::shared_ptr<ILevelCondition>& condition,
                        const std::shared_ptr<ISetupModifier>& modifier) {
        _modifiers.Remove(condition, modifier);
    }
    std::shared_ptr<SetupModifierCollection> GetModifiersForLevel(levels::LevelModel& level) const {
        return std::make_shared<SetupModifierCollection>(_modifiers.For(level));
    }

private:
    ConditionalModifiers<ISetupModifier> _modifiers;
};

}  // namespace vellicor::game
