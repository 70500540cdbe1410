#pragma once

#include "devtools/menu/PirkItem.h"
#include "engine/Event.h"

namespace vellicor::devtools {

// Adds up the unread alerts of all pages. Pages that are no badge providers are ignored.
class PirkBadgeHandler : public Object, public IPirkCommonDataChangeable {
public:
    void OnAddItem(IPirkItemCommon* page);
    void OnRemoveItem(IPirkItemCommon* page);

    int GetBadge() const { return _count; }
    DateTime GetLastAlertTime() const { return _lastAlertTime; }  // of the provider that reported last
    bool TryGetBadge(IPirkItemCommon* page, int& count) const;
    int GetBadges(IPirkItemCommon* page) const;  // returns -1 for a page without badges
    void SetRead(IPirkItemCommon* page);
    void RefreshAllBadges();

    std::vector<std::string> GetDataString() const override;
    void SetCallback(std::function<void(IPirkCommonData*)> changed) override { _dataChanged = std::move(changed); }
    void RemoveCallback() override { _dataChanged = nullptr; }

    Event<int> CountChanged;
    Event<IPirkBadgeProvider*, int> ItemCountChanged;

private:
    struct Badge {
        IPirkBadgeProvider* Provider;
        int Count;
    };

    void OnBadgesChanged(IPirkBadgeProvider* provider);
    void Store(IPirkBadgeProvider* provider, int count);
    void RaiseCountChanged();

    std::vector<Badge> _badges;
    int _count = 0;
    DateTime _lastAlertTime;
    std::function<void(IPirkCommonData*)> _dataChanged;
};

}  // namespace vellicor::devtools
