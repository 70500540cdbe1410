/*
 * Creates the scene's items on demand, keeps them sorted, and works out from the list of shown
 * lighting which material each of them wears. Configure must run first, since it supplies the
 * settings, the sprites and the shared lighting material. A change of lighting alters the list at
 * once; then either ShowLighting applies the result, or GetLightingTween animates towards it and
 * calls ShowLighting on completion.
 */
#include "liveops/events/preparation/field/EventPreparationItemsContainer.h"

#include <algorithm>

#include "engine/Node.h"
#include "liveops/events/preparation/field/EventPreparationEffectsHelper.h"

namespace vellicor::preparation {

void EventPreparationItemsContainer::Configure(std::shared_ptr<const EventPreparationItemsSettings> settings,
                                               LoadedSpriteGroups sprites, const ItemIds& ids) {
    // Another event may give the same ids to other things.
    if (settings != _settings) {
        // The exchange empties _items before the first node is destroyed, so the member does not
        // hold destroyed items. With unchanged settings, the items are kept and used again.
        for (const auto& item : std::exchange(_items, {})) item->GetNode()->Destroy();
    }
    _settings = std::move(settings);
    _sprites = std::move(sprites);
    // Items that are kept still wear the previous copy until ShowLighting, at the end, hands out
    // this one.
    _currentLightingMaterial = EventPreparationEffectsHelper::CopyTint(_defaultLightingMaterial);
    // Without this, each further call of Configure would register ResizeItems once more.
    _field->LaidOut.RemoveAll(this);
    _field->LaidOut.Add(this, &EventPreparationItemsContainer::ResizeItems);

    // The pointers in this list belong to the previous settings, so they must go before anything
    // reads the list. The lighting is then added ahead of the items, because CreateItem picks a
    // material by it.
    _currentLightingList.clear();
    AddLighting(ids);
    for (const auto& item : _items) item->GetNode()->SetActive(false);
    ShowItems(ids);
    ShowLighting();
}

// ---- Items ----

FieldItems EventPreparationItemsContainer::ShowItems(const ItemIds& ids) {
    FieldItems shown;
    for (const uint32_t id : ids) {
        EventPreparationItem* item = FindItem(id);
        if (!item) item = CreateItem(id);
        if (!item) continue;
        item->CalculateSizeDelta();
        item->ResetLook();
        item->GetNode()->SetActive(true);
        shown.emplace_back(item);
    }
    return shown;
}

FieldItems EventPreparationItemsContainer::GetItems(const ItemIds& ids) const {
    FieldItems found;
    for (const uint32_t id : ids) {
        if (EventPreparationItem* item = FindItem(id)) found.emplace_back(item);
    }
    return found;
}

void EventPreparationItemsContainer::HideItems(const ItemIds& ids) {
    for (const auto& item : GetItems(ids)) item->GetNode()->SetActive(false);
}

EventPreparationItem* EventPreparationItemsContainer::FindItem(uint32_t id) const {
    const auto found = std::ranges::find(_items, id, [](const auto& item) { return item->Settings().Id; });
    return found == _items.end() ? nullptr : found->Get();
}

EventPreparationItem* EventPreparationItemsContainer::CreateItem(uint32_t id) {
    const EventPreparationItemSettings* settings = _settings->FindItem(id);
    if (!settings) return nullptr;
    std::shared_ptr<Sprite> sprite;
    for (const auto& group : _sprites) {
        // The first group that has a sprite for the id wins. If none has, the item is still
        // created, but Init disables its picture.
        if (!sprite) sprite = group->GetSprite(id);
    }

    auto* item = Ref(_itemPrefab.get())->Instantiate<EventPreparationItem>(GetNode());
    item->Init(*settings, *_field, std::move(sprite));
    item->Picture->SetSharedMaterial(MaterialOf(*item));

    // The search needs _items to be sorted by SortingIndex, and inserting at its result keeps it
    // so. Among equals the new item goes last: with 1, 3, 3 and 5 present, another 3 lands just
    // before the 5.
    const auto above = std::ranges::upper_bound(_items, settings->SortingIndex, {},
                                                [](const auto& other) { return other->Settings().SortingIndex; });
    // The item takes the sibling index of its upper neighbour, so that the nodes follow the order
    // of _items. This must precede the emplace, which invalidates the iterator.
    if (above != _items.end()) item->GetNode()->SetSiblingIndex((*above)->GetNode()->SiblingIndex());
    _items.emplace(above, item);
    return item;
}

void EventPreparationItemsContainer::ResizeItems() {
    for (const auto& item : _items) item->CalculateSizeDelta();
}

// ---- Lighting ----

bool EventPreparationItemsContainer::AddLighting(const ItemIds& ids) {
    bool hasAny = false;
    for (const uint32_t id : ids) {
        const Lighting* lighting = _settings->FindLighting(id);
        if (!lighting) continue;
        // A lighting that is shown already is not listed twice, yet it still counts for the
        // result.
        if (std::ranges::count(_currentLightingList, lighting) == 0) _currentLightingList.push_back(lighting);
        hasAny = true;
    }
    return hasAny;
}

bool EventPreparationItemsContainer::RemoveLighting(const ItemIds& ids) {
    std::erase_if(_currentLightingList, [&](const Lighting* shown) { return std::ranges::count(ids, shown->Id) > 0; });
    // The answer comes from the settings, not from what was erased. Hiding a lighting that was not
    // shown therefore still returns true, and leads to a tween.
    return std::ranges::any_of(ids, [this](uint32_t id) { return _settings->FindLighting(id) != nullptr; });
}

const EventPreparationLightingSettings* EventPreparationItemsContainer::CurrentLighting() const {
    // Among equal sorting indexes, the one that was added first wins.
    const auto highest = std::ranges::max_element(_currentLightingList, {}, &Lighting::SortingIndex);
    return highest == _currentLightingList.end() ? nullptr : *highest;
}

std::shared_ptr<Material> EventPreparationItemsContainer::MaterialOf(const EventPreparationItem& item) const {
    const Lighting* lighting = CurrentLighting();
    // Only items strictly below the lighting share the material; the others get null.
    return lighting && item.Settings().SortingIndex < lighting->SortingIndex ? _currentLightingMaterial : nullptr;
}

void EventPreparationItemsContainer::ShowLighting() {
    const Lighting* lighting = CurrentLighting();
    for (const auto& item : _items) item->Picture->SetSharedMaterial(MaterialOf(*item));
    _field->SetMaterial(lighting ? _currentLightingMaterial : nullptr);
    // A default Lighting is Multiply with Clear, which SetColor turns into the neutral tint.
    const Lighting shown = lighting ? *lighting : Lighting{};
    EventPreparationEffectsHelper::SetColor(*_currentLightingMaterial, shown.Color, shown.Type);
}

void EventPreparationItemsContainer::HideLighting(const ItemIds& ids) {
    RemoveLighting(ids);
    ShowLighting();
}

Tween::Pointer EventPreparationItemsContainer::GetShowLightingTween(const ItemIds& ids, bool isOldAnimation) {
    return AddLighting(ids) ? GetLightingTween(isOldAnimation) : nullptr;
}

Tween::Pointer EventPreparationItemsContainer::GetHideLightingTween(const ItemIds& ids, bool isOldAnimation) {
    return RemoveLighting(ids) ? GetLightingTween(isOldAnimation) : nullptr;
}

// Expects the list to be changed already. The old animation waits 1 and tints for 1; the other one
// tints for 0.5, after a wait of 1 if no lighting is left.
Tween::Pointer EventPreparationItemsContainer::GetLightingTween(bool isOldAnimation) {
    using Tints = EventPreparationEffectsHelper;
    const Lighting* current = CurrentLighting();
    const auto tint = [duration = isOldAnimation ? 1 : 0.5f](const auto& material, const Lighting& lighting) {
        return Tints::GetColorTween(material, lighting.Color, lighting.Type, duration, Ease::OutSine);
    };
    const Sequence::Pointer change = Sequence::Make()->AppendInterval(isOldAnimation || !current ? 1 : 0);
    if (!current) {
        // The items keep the shared material while it fades to neutral, and ShowLighting takes it
        // away only at the end. Dropping it earlier would make the tint vanish at once.
        return change->Append(tint(_currentLightingMaterial, {}))
            ->OnComplete(this, &EventPreparationItemsContainer::ShowLighting);
    }

    // Items that leave the light and items that enter it need materials of their own meanwhile.
    const auto leaving = Tints::CopyTint(_currentLightingMaterial),
               entering = Tints::CopyTint(_defaultLightingMaterial);
    // This runs after the interval, so it holds its own copy of the index and doesn't reach into
    // the settings. When a lighting at 5 gives way to one at 3, a lit item at 4 gets the leaving
    // material. From 3 to 5, an unlit item at 4 gets the entering one. An item at 2 keeps the
    // shared material both times.
    const auto handOut = [=, this, index = current->SortingIndex] {
        _field->SetMaterial(_currentLightingMaterial);
        for (const auto& item : _items) {
            const bool wasLit = item->Picture->SharedMaterial() == _currentLightingMaterial;
            if (item->Settings().SortingIndex > index) {
                item->Picture->SetSharedMaterial(wasLit ? leaving : nullptr);
            } else if (!wasLit) {
                item->Picture->SetSharedMaterial(entering);
            }
        }
    };
    // Materials are handed out before the tints start, and the three tints run together.
    // ShowLighting then puts the items back on the shared material or on none, which ends the use
    // of the two temporary ones.
    return change->AppendCallback(this, handOut)
        ->Append(tint(leaving, {}))
        ->Join(tint(entering, *current))
        ->Join(tint(_currentLightingMaterial, *current))
        ->OnComplete(this, &EventPreparationItemsContainer::ShowLighting);
}

}  // namespace vellicor::preparation
