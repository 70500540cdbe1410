/*
 * Keeps one count for each badge provider among the pages, and a running total of them. A
 * provider's callback leads through OnBadgesChanged to Store, which corrects the total by the
 * difference and then tells the listeners. The total must equal the sum of the stored counts, so a
 * count may change only in Store.
 */
#include "devtools/menu/PirkBadgeHandler.h"

#include <fmt/format.h>

namespace vellicor::devtools {

void PirkBadgeHandler::OnAddItem(IPirkItemCommon* page) {
    auto* provider = dynamic_cast<IPirkBadgeProvider*>(page);
    // GetBadges gives -1 for a page that is not listed, so a result of 0 or more means a repeated
    // call.
    if (!provider || GetBadges(page) >= 0) return;
    // The entry must exist before OnBadgesChanged runs, because Store ignores unknown providers.
    // It starts at 0, so the first real count is added to the total in full.
    _badges.push_back({provider, 0});
    provider->SetCallback(WhileAlive(this, &PirkBadgeHandler::OnBadgesChanged));
    OnBadgesChanged(provider);
}

void PirkBadgeHandler::OnRemoveItem(IPirkItemCommon* page) {
    // A page that is no provider becomes null here, which is never in the list.
    const auto badge = std::ranges::find(_badges, dynamic_cast<IPirkBadgeProvider*>(page), &Badge::Provider);
    if (badge == _badges.end()) return;
    _count -= badge->Count;
    badge->Provider->RemoveCallback();
    _badges.erase(badge);
    RaiseCountChanged();
}

bool PirkBadgeHandler::TryGetBadge(IPirkItemCommon* page, int& count) const {
    const auto badge = std::ranges::find(_badges, dynamic_cast<IPirkBadgeProvider*>(page), &Badge::Provider);
    if (badge == _badges.end()) return false;
    count = badge->Count;
    return true;
}

int PirkBadgeHandler::GetBadges(IPirkItemCommon* page) const {
    int count = -1;
    TryGetBadge(page, count);
    return count;
}

void PirkBadgeHandler::SetRead(IPirkItemCommon* page) {
    if (GetBadges(page) < 0) return;
    auto* provider = dynamic_cast<IPirkBadgeProvider*>(page);
    provider->MarkBadgesRead();
    Store(provider, 0);
}

void PirkBadgeHandler::RefreshAllBadges() {
    // The size is read again on each turn, which keeps the index in bounds if a listener adds or
    // removes a page.
    for (size_t i = 0; i < _badges.size(); ++i) OnBadgesChanged(_badges[i].Provider);
}

std::vector<std::string> PirkBadgeHandler::GetDataString() const {
    if (_count == 0) return {};
    return {fmt::format("<color=#ff0000>{0}</color>", _count)};
}

void PirkBadgeHandler::OnBadgesChanged(IPirkBadgeProvider* provider) {
    _lastAlertTime = provider->GetLastAlertTime();
    Store(provider, provider->GetBadges());
}

void PirkBadgeHandler::Store(IPirkBadgeProvider* provider, int count) {
    const auto badge = std::ranges::find(_badges, provider, &Badge::Provider);
    if (badge == _badges.end()) return;
    // The exchange returns the old count. With a total of 7 and a page going from 3 to 5, this
    // adds 5 - 3 = 2 and gives 9.
    _count += count - std::exchange(badge->Count, count);
    // The iterator is not used from here on, since a listener may change the list.
    RaiseCountChanged();
    ItemCountChanged(provider, count);
}

void PirkBadgeHandler::RaiseCountChanged() {
    CountChanged(_count);
    if (_dataChanged) _dataChanged(this);
}

}  // namespace vellicor::devtools
