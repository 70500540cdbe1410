#pragma once

#include "economy/ui/parts/CurrencyTemplates.h"
#include "engine/text/Text.h"

namespace vellicor::economy {

// One of the things in a pack, with its count.
class ShopBooster : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ShopBooster, Component>();
        fields("text", &ShopBooster::_text);
    }

    void SetValue(int count) {
        if (_text) _text->SetText("x" + std::to_string(count));
    }

private:
    Ref<Text> _text;
};

// The ShopBooster template of each currency.
class ShopBoosterProvider : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<ShopBoosterProvider, Asset>();
        fields("items", &ShopBoosterProvider::_items);
    }

    std::shared_ptr<Template> GetItemPrefab(PurchaseItemCurrencyId type) const { return TemplateOf(_items, type); }

private:
    std::vector<CurrencyTemplate> _items;
};

}  // namespace vellicor::economy
