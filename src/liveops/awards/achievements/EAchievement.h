#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"

namespace vellicor::awards {

enum class AchievementType { Common, Adaptive };  // only analytics cares

// One kind of achievement: a measure of the player's progress that feeds several achievements of the games service.
// A plain IEAchievement is the dummy, which counts nothing.
class IEAchievement : public Object {
public:
    virtual std::string TypeId() const { return "dummy"; }  // the key of its saved value
    virtual AchievementType Type() const { return AchievementType::Common; }
    virtual float CurrentValue() const { return 0; }
    virtual void IncrementValue(int increment) {}
    virtual void SetValue(float newValue) {}

    std::vector<std::string> AchievementIds;  // of the games service; unlocked ones are removed
    Event<float> ValueUpdated;
};

using DummyEAchievement = IEAchievement;

class EAchievementBase : public IEAchievement {
public:
    // `modifier` increments make one step.
    explicit EAchievementBase(std::vector<std::string> achievementIds, uint8_t modifier = 1) : _modifier(modifier) {
        AchievementIds = std::move(achievementIds);
    }

    std::string TypeId() const override = 0;
    AchievementType Type() const override { return AchievementType::Adaptive; }
    float CurrentValue() const final { return _value; }
    void IncrementValue(int increment) final { SetValue(_value + static_cast<float>(increment) / _modifier); }
    void SetValue(float newValue) final { ValueUpdated(_value = newValue); }

private:
    uint8_t _modifier;
    float _value = 0;  // ten tenths reach a whole step as a float, but not as a double
};

class CommonAchievement : public EAchievementBase {
public:
    using EAchievementBase::EAchievementBase;
    AchievementType Type() const final { return AchievementType::Common; }
};

}  // namespace vellicor::awards
