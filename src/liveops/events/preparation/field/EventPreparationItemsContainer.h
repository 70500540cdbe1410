#pragma once

#include <memory>
#include <vector>

#include "engine/assets/Template.h"
#include "liveops/events/preparation/field/EventPreparationItem.h"

namespace vellicor::preparation {

// The items and the lighting of the scene. It is told which ids to show; an id that it doesn't know is skipped. An item
// is created when it is first shown, and kept from then on.
//
// Of all lighting that is shown, the one with the highest sorting index tints the scene. Whatever lies below it shares
// one material.
class EventPreparationItemsContainer : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationItemsContainer, Component>();
        fields("field", &EventPreparationItemsContainer::_field);
        fields("item", &EventPreparationItemsContainer::_itemPrefab);
        fields("defaultLightingMaterial", &EventPreparationItemsContainer::_defaultLightingMaterial);
    }

    // Shows exactly these items and this lighting, at once.
    void Configure(std::shared_ptr<const EventPreparationItemsSettings> settings, LoadedSpriteGroups sprites,
                   const ItemIds& ids);

    // ---- Items ----

    FieldItems ShowItems(const ItemIds& ids);
    FieldItems GetItems(const ItemIds& ids) const;  // only those that exist already
    void HideItems(const ItemIds& ids);
    const FieldItems& Items() const { return _items; }  // from back to front

    // ---- Lighting ----

    void ShowLighting();  // applies the present state at once
    void HideLighting(const ItemIds& ids);

    // These change the state now, and return the tween that shows the change. It is null if no id is a lighting's.
    Tween::Pointer GetShowLightingTween(const ItemIds& ids, bool isOldAnimation = false);
    Tween::Pointer GetHideLightingTween(const ItemIds& ids, bool isOldAnimation = false);

private:
    using Lighting = EventPreparationLightingSettings;

    EventPreparationItem* FindItem(uint32_t id) const;
    EventPreparationItem* CreateItem(uint32_t id);
    void ResizeItems();

    bool AddLighting(const ItemIds& ids);  // these two return whether any id is a lighting's
    bool RemoveLighting(const ItemIds& ids);
    const Lighting* CurrentLighting() const;
    std::shared_ptr<Material> MaterialOf(const EventPreparationItem& item) const;
    Tween::Pointer GetLightingTween(bool isOldAnimation);

    Ref<EventPreparationField> _field;
    std::shared_ptr<Template> _itemPrefab;
    std::shared_ptr<Material> _defaultLightingMaterial;

    std::shared_ptr<const EventPreparationItemsSettings> _settings;
    LoadedSpriteGroups _sprites;
    FieldItems _items;
    std::vector<const Lighting*> _currentLightingList;  // these point into the settings
    std::shared_ptr<Material> _currentLightingMaterial;
};

}  // namespace vellicor::preparation
