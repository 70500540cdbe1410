/*
 * Walks the nodes below and gives the sorted parts it finds the base plus their authored order.
 * SetupSortingOrder stores the override and then applies it; OnEnabled applies what was stored
 * last. The authored orders are remembered in _members, so repeated calls don't add up.
 */
#include "ui/controls/NestedSorting.h"

namespace vellicor::ui {

void NestedSorting::SetupSortingOrder(bool isOverride, int overrideIndex) {
    _isOverride = isOverride;
    _overrideIndex = overrideIndex;
    if (Canvas* own = Get<Canvas>(); own && IsWindow()) {
        own->SetOverrideSorting(isOverride);
        if (isOverride) own->SetSortingOrder(overrideIndex);
    }
    Apply();
}

bool NestedSorting::IsWindow() const {
    Node* parent = GetNode()->Parent();
    // The search starts at the parent, so that this component doesn't find itself.
    return CountsFrom != Base::ParentCanvas && !(parent && parent->GetInParents<NestedSorting>());
}

int NestedSorting::BaseOrder() const {
    if (CountsFrom != Base::ParentCanvas) return CountsFrom == Base::AlwaysGiven || _isOverride ? _overrideIndex : 0;
    Canvas* above = GetNode()->Parent() ? GetNode()->Parent()->GetInParents<Canvas>() : nullptr;
    return above ? above->SortingOrder() : 0;
}

void NestedSorting::Apply() {
    // Entries of destroyed components go first, or the list would grow with what has come and
    // gone.
    std::erase_if(_members, [](const Member& member) { return !member.Sorted; });
    ApplyTo(*GetNode(), BaseOrder());
}

void NestedSorting::ApplyTo(const Node& node, int base) {
    // The window's canvas already has the index from SetupSortingOrder; adding its authored order
    // would shift it.
    bool isWindow = &node == GetNode() && IsWindow();
    if (auto* canvas = node.Get<Canvas>(); canvas && !isWindow && canvas->OverridesSorting()) {
        canvas->SetSortingOrder(base + AuthoredOrder(canvas, canvas->SortingOrder()));
    }
    for (SortedDrawable* drawable : node.GetAll<SortedDrawable>()) {
        drawable->SetSortingOrder(base + AuthoredOrder(drawable, drawable->SortingOrder()));
    }
    for (const auto& child : node.Children()) {
        if (auto* inner = child->Get<NestedSorting>()) {
            // The inner one gets the override, not the base, and works out its own. The walk stops
            // here, so its branch isn't written twice.
            inner->SetupSortingOrder(_isOverride, _overrideIndex);
        } else {
            ApplyTo(*child, base);
        }
    }
}

// The order at the first meeting counts as the authored one. An authored 2 over base 100 gives
// 102, and later over base 200 gives 202, not 302.
int NestedSorting::AuthoredOrder(Component* sorted, int current) {
    auto known = std::ranges::find_if(_members, [&](const Member& member) { return member.Sorted == sorted; });
    return known != _members.end() ? known->Order : _members.emplace_back(Member{sorted, current}).Order;
}

}  // namespace vellicor::ui
