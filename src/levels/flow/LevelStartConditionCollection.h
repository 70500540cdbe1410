#pragma once

#include <algorithm>
#include <vector>

#include "core/di/EInitializeBase.h"
#include "core/extensions/CollectionExtensions.h"
#include "levels/model/LevelFailure.h"

namespace vellicor::levels {

class LevelModel;

// Has a say in whether a loaded level may start.
class ILevelStartCondition {
public:
    virtual ~ILevelStartCondition() = default;
    virtual bool Match(LevelModel& level, LevelFailure& mismatch) = 0;
};

// All conditions as one. The first that refuses is the last that is asked.
class LevelStartConditionCollection : public EInitializeBase, public ILevelStartCondition {
public:
    void AddCondition(std::shared_ptr<ILevelStartCondition> condition) { _conditions.push_back(std::move(condition)); }
    void Remove(const std::shared_ptr<ILevelStartCondition>& condition) { RemoveFirst(_conditions, condition); }
    bool Match(LevelModel& level, LevelFailure& mismatch) override {
        for (const auto& condition : std::vector(_conditions)) {
            mismatch = nullptr;
            if (!condition->Match(level, mismatch)) return false;
        }
        mismatch = nullptr;
        return true;
    }

protected:
    void OnInitialize() override { SetInitialized(); }

private:
    std::vector<std::shared_ptr<ILevelStartCondition>> _conditions;
};

}  // namespace vellicor::levels
