#include "liveops/events/core/records/MasterConfig.h"

#include <algorithm>
#include <functional>

namespace vellicor::events {

namespace {

// Compares each item of the first list with the first one of its id in the second.
template <class Item, class IdOf, class Equal = std::equal_to<>>
bool HaveEqualItems(const std::vector<Item>& first, const std::vector<Item>& second, IdOf idOf, Equal equal = {}) {
    return first.size() == second.size() && std::ranges::all_of(first, [&](const Item& item) {
               const auto partner = std::ranges::find(second, std::invoke(idOf, item), idOf);
               return partner != second.end() && equal(item, *partner);
           });
}

}  // namespace

bool IsEquals(const MasterConfigEvent& first, const MasterConfigEvent& second) {
    return first.Meta == second.Meta && first.SpecificConfigData == second.SpecificConfigData &&
           HaveEqualItems(first.Packages, second.Packages, &MasterConfigEventPackage::PackageId) &&
           HaveEqualItems(first.Awards, second.Awards, &MasterConfigEventAward::AwardId) &&
           HaveEqualItems(first.Avatars, second.Avatars, &MasterConfigEventAvatar::AvatarId);
}

bool IsEquals(const MasterConfig& first, const MasterConfig& second) {
    const auto isEqual = [](const MasterConfigEvent& a, const MasterConfigEvent& b) { return IsEquals(a, b); };
    // Both ways round, or a list that repeats one event would hide that the other has a new one.
    return HaveEqualItems(first.Content, second.Content, &MasterConfigEvent::Id, isEqual) &&
           HaveEqualItems(second.Content, first.Content, &MasterConfigEvent::Id, isEqual);
}

}  // namespace vellicor::events
