/*
 * Keeps banner holders in comparer order without duplicates, and gives each its position as Index
 * again after a change.
 */
#include "ui/banners/BannersRegistry.h"

#include <algorithm>

#include "ui/banners/BannersAnalytics.h"

namespace vellicor::ui::banners {

bool BannersRegistry::Add(const BannerHolderPointer& banner) {
    if (std::ranges::find(_order, banner) != _order.end()) return false;
    auto sortsAfter = [&](const auto& entry) { return _comparer->Compare(banner.get(), entry.get()) < 0; };
    // A banner that compares equal goes behind those already there, since the search passes
    // entries with a result of 0.
    _order.insert(std::ranges::find_if(_order, sortsAfter), banner);
    Renumber();
    return true;
}

bool BannersRegistry::Remove(const IBannerHolder* banner) {
    if (std::erase_if(_order, [&](const auto& entry) { return entry.get() == banner; }) == 0) return false;
    Renumber();
    return true;
}

void BannersRegistry::Clear() {
    _order.clear();
    Renumber();
}

void BannersRegistry::Renumber() {
    size_t empty = std::erase_if(_order, [](const auto& entry) { return !entry || !entry->IsValid(); });
    for (size_t i = 0; i < empty; ++i) {
        ReportBannersError("order_provider", platform::HandledExceptionReason::no_data, "banner holder is null");
    }
    for (int i = 0; i < ActiveBannersCount(); ++i) _order[i]->Index = i;
    // Listeners are told last, when the indexes already match the order; Clear reports 0 this way.
    ActiveBannersCountChanged(ActiveBannersCount());
}

}  // namespace vellicor::ui::banners
