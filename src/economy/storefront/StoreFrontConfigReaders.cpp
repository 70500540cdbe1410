/*
 * Turns the JSON text into a StoreFrontConfig, either as it stands or with the focus passes taken
 * out. The second reader lets the first one parse and then edits the result from the items up:
 * items first, then the placements that name them, then the containers that name the placements.
 * Neither reader calls Validate.
 */
#include "economy/storefront/StoreFrontConfigReaders.h"

#include <set>

#include "economy/EconomyTypes.h"

namespace vellicor::economy {

namespace {

// Returns true if the item held nothing but focus passes.
bool StripFocusPasses(StoreItem& item) {
    auto isPass = [](const VirtualCurrencyAmount& amount) { return amount.Currency == VirtualCurrencyId::Focus; };
    // The count comes first so that an item whose content was empty from the start isn't taken for
    // a stripped one: it erases 0 entries and gives false.
    return std::erase_if(item.Content, isPass) > 0 && item.Content.empty();
}

}  // namespace

std::shared_ptr<StoreFrontConfig> DefaultStoreFrontConfigReader::Read(std::string_view json) const {
    return _json->FromJson<std::shared_ptr<StoreFrontConfig>>(json);
}

std::shared_ptr<StoreFrontConfig> FocusModeDisabledConfigReader::Read(std::string_view json) const {
    std::shared_ptr<StoreFrontConfig> config = DefaultStoreFrontConfigReader::Read(json);
    if (!config) return nullptr;

    std::set<std::string> removed;
    // Moving the list out leaves StoreItems empty, so the kept items can be pushed back in their
    // old order while the loop runs over the old list.
    for (StoreItem& item : std::exchange(config->StoreItems, {})) {
        const bool isEmptied = StripFocusPasses(item);
        if (isEmptied && item.Kind != StoreItemKind::bundle) {
            removed.insert(item.Id);
            continue;
        }
        // Only a bundle gets here emptied. It stays in the shop and is logged, while other kinds
        // were dropped above.
        if (isEmptied) {
            app::EDebugUtils::LogToLocalAndAnalytics("store_front", item.Id, "bundle content empty after focus strip",
                                                     GameHandledReason::invalid_value);
        }
        config->StoreItems.push_back(std::move(item));
    }
    std::erase_if(config->Placements, [](const Placement& each) { return each.Id == PlacementId::focus_pass; });
    for (Placement& placement : config->Placements) {
        std::erase_if(placement.Items, [&](const std::string& id) { return removed.contains(id); });
    }
    std::erase_if(config->Containers, [](const Container& each) { return each.Id == ContainerId::focus_quick_popup; });
    for (Container& container : config->Containers) std::erase(container.Placements, PlacementId::focus_pass);
    return config;
}

}  // namespace vellicor::economy
