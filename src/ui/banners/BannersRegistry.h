#pragma once

#include <vector>

#include "ui/banners/BannerComparers.h"

namespace vellicor::ui::banners {

// The order of the carousel's banners, from the left. It writes each holder's index.
class BannersRegistry {
public:
    explicit BannersRegistry(std::shared_ptr<IBannerComparer> comparer) : _comparer(std::move(comparer)) {}

    Event<int> ActiveBannersCountChanged;

    const std::vector<BannerHolderPointer>& Order() const { return _order; }
    int ActiveBannersCount() const { return static_cast<int>(_order.size()); }

    // Inserts it before the first banner that sorts after it. Both return false when they changed nothing.
    bool Add(const BannerHolderPointer& banner);
    bool Remove(const IBannerHolder* banner);
    void Clear();

private:
    void Renumber();

    std::shared_ptr<IBannerComparer> _comparer;
    std::vector<BannerHolderPointer> _order;
};

}  // namespace vellicor::ui::banners
