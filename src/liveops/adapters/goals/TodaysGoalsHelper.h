#pragma once

#include "levels/catalogue/IContentPacks.h"

namespace vellicor::adapters {

class TodaysGoalsWrapper;

// Finds a secret level in the catalogue that its package brings along.
class TodaysGoalsHelper : public levels::ITodaysGoalsLevels {
public:
    explicit TodaysGoalsHelper(Ref<TodaysGoalsWrapper> wrapper) : _wrapper(std::move(wrapper)) {}

    bool TryGetLevel(const std::string& packId, int levelId, levels::LevelContentMeta& level) override;

private:
    Ref<TodaysGoalsWrapper> _wrapper;
};

}  // namespace vellicor::adapters
