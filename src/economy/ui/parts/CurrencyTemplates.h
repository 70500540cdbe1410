#pragma once

#include "economy/EconomyTypes.h"
#include "engine/assets/Template.h"

namespace vellicor::economy {

// An entry of a list that gives each currency its own template.
struct CurrencyTemplate {
    static void Describe(auto& fields) {
        fields.template Class<CurrencyTemplate>();
        fields("type", &CurrencyTemplate::Type);
        fields("prefab", &CurrencyTemplate::Prefab);
    }

    PurchaseItemCurrencyId Type{};
    std::shared_ptr<Template> Prefab;
};

// Returns the template of the first entry for the currency, or null.
inline std::shared_ptr<Template> TemplateOf(const std::vector<CurrencyTemplate>& list, PurchaseItemCurrencyId type) {
    const auto found = std::ranges::find(list, type, &CurrencyTemplate::Type);
    return found == list.end() ? nullptr : found->Prefab;
}

}  // namespace vellicor::economy
