#pragma once

#include <string>

#include "game/modifiers/ConditionalModifiers.h"

namespace vellicor::game {

// Has its say before a level is opened: it goes on with a placement, now or later, or leaves the level closed by never
// going on.
class IOpenGameModifier {
public:
    using Continuation = std::function<void(const std::string& placement)>;

    virtual ~IOpenGameModifier() = default;
    virtual void Modify(levels::LevelModel& level, const std::string& placement, Continuation onComplete) = 0;
};

// Asks the modifiers of a level one after another, the highest priority first.
class OpenGameModifiersProvider : public Object {
public:
    void AddModifier(std::shared_ptr<ILevelCondition> condition, std::shared_ptr<IOpenGameModifier> modifier,
                     int priority) {
        _modifiers.Add(std::move(condition), std::move(modifier), priority);
    }
    void RemoveModifier(const std::shared_ptr<ILevelCondition>& condition,
                        const std::shared_ptr<IOpenGameModifier>& modifier) {
        _modifiers.Remove(condition, modifier);
    }
    void Modify(std::shared_ptr<levels::LevelModel> level, const std::string& placement,
                IOpenGameModifier::Continuation onComplete) const;

private:
    ConditionalModifiers<IOpenGameModifier> _modifiers;
};

}  // namespace vellicor::game
