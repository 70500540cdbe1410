/*
 * Conditions that are stored beside a modifier and asked about a level when its modifiers are
 * gathered. ConditionalModifiers finds an entry to remove by comparing pointers, so a feature that
 * wants to withdraw its modifier has to keep the very condition object it registered; an equal one
 * won't do.
 */
#pragma once

#include <functional>

#include "engine/Object.h"
#include "levels/model/LevelTypes.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

// Whether something applies to a level.
class ILevelCondition {
public:
    virtual ~ILevelCondition() = default;
    virtual bool Match(levels::LevelModel& level) = 0;
};

class PredefinedCondition : public Object, public ILevelCondition {
public:
    explicit PredefinedCondition(bool isTrue) : _isTrue(isTrue) {}
    bool Match(levels::LevelModel&) override { return _isTrue; }

private:
    bool _isTrue;
};

class PredicateCondition : public Object, public ILevelCondition {
public:
    // The function is kept as long as the condition, so whatever it captures by reference has to
    // live that long. An empty one throws when it is matched.
    explicit PredicateCondition(std::function<bool(levels::LevelModel&)> condition)
        : _condition(std::move(condition)) {}
    bool Match(levels::LevelModel& level) override { return _condition(level); }

private:
    std::function<bool(levels::LevelModel&)> _condition;
};

class NotTutorialCondition : public Object, public ILevelCondition {
public:
    bool Match(levels::LevelModel& level) override;
};

class NonCompletedNonTutorialCondition : public Object, public ILevelCondition {
public:
    bool Match(levels::LevelModel& level) override;
};

class MatchLevelSubtypeCondition : public Object, public ILevelCondition {
public:
    // The subtype is fixed here, so a feature for two subtypes needs two entries or a predicate.
    explicit MatchLevelSubtypeCondition(levels::LevelSubtype subtype) : _subtype(subtype) {}
    bool Match(levels::LevelModel& level) override;

private:
    levels::LevelSubtype _subtype;
};

}  // namespace vellicor::game
