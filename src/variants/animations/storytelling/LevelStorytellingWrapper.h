#pragma once

#include <string>

#include "app/loading/LoadingTextProviderAggregator.h"
#include "engine/Object.h"

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::variants {

// Knows which levels have a story, by their catalogue ids.
struct LevelStorytellingRegistry {
    static bool Contains(int levelId);
};

// Gives some levels a title and a line of story: over the board, on the loading screen or in a toast, as the
// configuration says at the start.
class LevelStorytellingWrapper : public Object, public app::ILoadingTextProvider {
public:
    void Initialize(core::ContextBase& context);
    bool TryGetTexts(int levelId, std::string& title, std::string& description) override;
};

}  // namespace vellicor::variants
