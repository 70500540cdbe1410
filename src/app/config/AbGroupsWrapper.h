#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/Object.h"

namespace vellicor::app {

// The names of a player's groups in the A/B tests.
class IActualGroupsProvider {
public:
    virtual ~IActualGroupsProvider() = default;
    virtual std::vector<std::string> ActualGroups() const = 0;
};

// By whose groups the regular catalogue is chosen: of those with the highest priority the one that came first. The
// player's own groups have priority 0.
class AbGroupsWrapper : public Object {
public:
    using Provider = std::shared_ptr<IActualGroupsProvider>;

    explicit AbGroupsWrapper(Provider defaultProvider) { AddGroupProvider(0, std::move(defaultProvider)); }

    void AddGroupProvider(int priority, Provider provider) {
        auto lower = std::ranges::find_if(_providers, [&](const Entry& entry) { return entry.Priority < priority; });
        _providers.insert(lower, {priority, std::move(provider)});
    }
    void RemoveGroupProvider(int priority) {
        std::erase_if(_providers, [&](const Entry& entry) { return entry.Priority == priority; });
    }
    Provider GetGroupsProvider() const { return _providers.empty() ? nullptr : _providers.front().Provider; }

private:
    struct Entry {
        int Priority;
        AbGroupsWrapper::Provider Provider;
    };
    std::vector<Entry> _providers;
};

}  // namespace vellicor::app
