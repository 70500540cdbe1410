#pragma once

#include <algorithm>
#include <vector>

#include "core/extensions/CollectionExtensions.h"
#include "engine/Object.h"

namespace vellicor::screens {

class LevelMiniatureView;

struct MiniatureResolveContext {
    int IndexInScroll = 0;
    bool IsLockedLevel = false, IsCompletedLevel = false, IsNextLevel = false;
};

// A feature that shows some levels in its own way.
class IMiniatureViewProvider {
public:
    virtual ~IMiniatureViewProvider() = default;
    // Returns true if it has put something on the view.
    virtual bool TryResolve(LevelMiniatureView& view, const MiniatureResolveContext& context) = 0;
};

// Asks the providers, in the order in which they were added, until one takes the level.
class MiniatureViewResolver : public Object {
public:
    using Provider = std::shared_ptr<IMiniatureViewProvider>;

    void AddProvider(Provider provider) { _providers.push_back(std::move(provider)); }
    void RemoveProvider(const Provider& provider) { RemoveFirst(_providers, provider); }
    bool TryResolve(LevelMiniatureView& view, const MiniatureResolveContext& context) const {
        return std::ranges::any_of(_providers, [&](const Provider& asked) { return asked->TryResolve(view, context); });
    }

private:
    std::vector<Provider> _providers;
};

}  // namespace vellicor::screens
