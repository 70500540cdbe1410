/*
 * Finds entries of the scene's settings by id, and checks the settings for faults. Each
 * IsDataValid gathers its findings in a FaultList, so that one run can report several, and IsClean
 * gives the verdict. The overloads with only an error argument look at one asset alone, while the
 * others compare it with a second asset or with a list of ids. Lookups return the first match, so
 * a second entry with the same id in a list would never be found.
 */
#include "liveops/events/preparation/field/FieldSettings.h"

#include <algorithm>

#include "liveops/events/kit/lasting/FaultList.h"

namespace vellicor::preparation {

namespace {

template <class Entry>
const Entry* FindEntry(const std::vector<Entry>& entries, uint32_t id) {
    // The result points into the vector, so it holds only as long as the vector is left unchanged.
    const auto found = std::ranges::find(entries, id, &Entry::Id);
    return found == entries.end() ? nullptr : &*found;
}

// Adds "<name>_<index>_same_<other name><position>_id" for each of the others that has this id, from `first` on.
template <class Entries>
void AddSameIds(events::FaultList& faults, const char* name, size_t index, uint32_t id, const char* otherName,
                const Entries& others, size_t first = 0) {
    // Within one list, callers pass the index after their own, so that a pair is reported once and
    // no entry matches itself. Items 0 and 2 with one id give "item_0_same_2_id"; against lighting
    // 2 it is "item_0_same_lighting_2_id".
    for (size_t other = first; other < others.size(); ++other) {
        faults.AddIf(others[other].Id == id, "{}_{}_same_{}{}_id", name, index, otherName, other);
    }
}

void AddFaultsOfSprites(events::FaultList& faults, const std::vector<EventPreparationSpriteSettings>& sprites) {
    for (size_t i = 0; i < sprites.size(); ++i) {
        faults.AddIf(!sprites[i].Sprite, "sprite_{}_sprite_null", i);
        // An entry without a sprite starts no comparison of its own, but earlier entries are still
        // compared with it.
        if (sprites[i].Sprite) AddSameIds(faults, "sprite", i, sprites[i].Id, "", sprites, i + 1);
    }
}

}  // namespace

// ---- Items and lighting ----

const EventPreparationItemSettings* EventPreparationItemsSettings::FindItem(uint32_t id) const {
    return FindEntry(Items, id);
}

const EventPreparationLightingSettings* EventPreparationItemsSettings::FindLighting(uint32_t id) const {
    return FindEntry(Lighting, id);
}

ItemIds EventPreparationItemsSettings::IdsOfItems() const {
    ItemIds ids;
    for (const auto& item : Items) ids.push_back(item.Id);
    return ids;
}

// Unlike IdsOfItems, which keeps order and repeats, the set holds each id once, in ascending
// order.
std::set<uint32_t> EventPreparationItemsSettings::IdsOfItemsAndLighting() const {
    std::set<uint32_t> ids;
    for (const auto& item : Items) ids.insert(item.Id);
    for (const auto& lighting : Lighting) ids.insert(lighting.Id);
    return ids;
}

bool EventPreparationItemsSettings::IsDataValid(std::string& error) const {
    events::FaultList faults;
    faults.AddIf(Items.empty(), "items_empty");
    // Without items the check ends here, and the lighting is not looked at.
    if (Items.empty()) return faults.IsClean(error);

    for (size_t i = 0; i < Items.size(); ++i) {
        const EventPreparationItemSettings& item = Items[i];
        events::FaultList own;
        own.AddIf(item.Position.x < 0, "pos_x_negative");
        own.AddIf(item.Position.y < 0, "pos_y_negative");
        faults.AddOfEntry("item", i, own);
        // An item with a negative position is reported for that alone; its id and sorting index
        // are not compared further. The error text serves only as scratch space here, as the
        // verdict comes from the last line.
        if (!own.IsClean(error)) continue;

        AddSameIds(faults, "item", i, item.Id, "", Items, i + 1);
        for (size_t j = 0; j < Lighting.size(); ++j) {
            faults.AddIf(Lighting[j].Id == item.Id, "item_{}_same_lighting_{}_id", i, j);
            // A lighting's place in the order decides which items it tints, so no item may share
            // its index. Two items may share one, as only their ids are compared.
            faults.AddIf(Lighting[j].SortingIndex == item.SortingIndex, "item_{}_same_lighting_{}_sort", i, j);
        }
    }
    for (size_t i = 0; i < Lighting.size(); ++i) AddSameIds(faults, "lighting", i, Lighting[i].Id, "", Lighting, i + 1);
    return faults.IsClean(error);
}

// Both lists are compared in full, from index 0. The other settings must therefore be a different
// object, or each entry would match itself.
bool EventPreparationItemsSettings::IsDataValid(const EventPreparationItemsSettings& other, std::string& error) const {
    events::FaultList faults;
    for (size_t i = 0; i < Items.size(); ++i) {
        AddSameIds(faults, "item", i, Items[i].Id, "", other.Items);
        AddSameIds(faults, "item", i, Items[i].Id, "lighting_", other.Lighting);
    }
    for (size_t i = 0; i < Lighting.size(); ++i) {
        AddSameIds(faults, "lighting", i, Lighting[i].Id, "item_", other.Items);
        AddSameIds(faults, "lighting", i, Lighting[i].Id, "", other.Lighting);
    }
    return faults.IsClean(error);
}

// ---- The field ----

bool EventPreparationFieldSettings::IsDataValid(std::string& error) const {
    events::FaultList faults;
    faults.AddIf(!Background, "background_null");
    faults.AddIf(!ItemsSettings, "items_settings_null");
    // The nested text is passed as an argument, not as the format, so braces inside it do no harm.
    if (ItemsSettings && !ItemsSettings->IsDataValid(error)) faults.AddIf(true, "{}", error);
    return faults.IsClean(error);
}

bool EventPreparationFieldTabletSettings::IsDataValid(std::string& error) const {
    events::FaultList faults;
    faults.AddIf(!LeftSide, "sprite_left_null");
    faults.AddIf(!RightSide, "sprite_right_null");
    return faults.IsClean(error);
}

// ---- Sprites ----

std::shared_ptr<Sprite> EventPreparationSpritesSettings::GetSprite(uint32_t id) const {
    const EventPreparationSpriteSettings* entry = FindEntry(Sprites, id);
    // Null can mean either an unknown id or an entry whose sprite is null.
    return entry ? entry->Sprite : nullptr;
}

bool EventPreparationSpritesSettings::IsDataValid(std::string& error) const {
    events::FaultList faults;
    faults.AddIf(Sprites.empty(), "sprites_empty");
    AddFaultsOfSprites(faults, Sprites);
    return faults.IsClean(error);
}

bool EventPreparationSpritesSettings::IsDataValid(const ItemIds& ids, std::string& error) const {
    events::FaultList faults;
    // The message names the position in ids, not the id: if 9 is missing from {7, 9}, it is
    // "sprite_id_1_no_found". An entry with a null sprite counts as found here, and the next check
    // reports it.
    for (size_t i = 0; i < ids.size(); ++i) faults.AddIf(!FindEntry(Sprites, ids[i]), "sprite_id_{}_no_found", i);
    // If no ids are asked for, the sprites are not checked, and even an empty asset passes.
    if (!ids.empty()) AddFaultsOfSprites(faults, Sprites);
    return faults.IsClean(error);
}

std::string EventPreparationSpritesGroupsSettings::GetGroupName(uint32_t spriteId) const {
    for (const EventPreparationSpritesGroupSettings& group : SpritesGroups) {
        if (std::ranges::count(group.SpritesIds, spriteId) > 0) return group.Name;
    }
    return {};
}

std::optional<std::vector<std::string>> EventPreparationSpritesGroupsSettings::GetGroupsNames(
    const ItemIds& spriteIds) const {
    std::vector<std::string> names;
    for (const uint32_t id : spriteIds) {
        std::string name = GetGroupName(id);
        // An empty name is how GetGroupName says that no group holds the id, and one such id voids
        // the whole result. No ids at all give an empty list instead. Ids in the groups A, B and A
        // give A and B.
        if (name.empty()) return std::nullopt;
        if (std::ranges::count(names, name) == 0) names.push_back(std::move(name));
    }
    return names;
}

bool EventPreparationSpritesGroupsSettings::IsDataValid(std::string& error) const {
    events::FaultList faults;
    faults.AddIf(SpritesGroups.empty(), "sprites_groups_empty");
    for (size_t i = 0; i < SpritesGroups.size(); ++i) {
        events::FaultList own;
        own.AddIf(SpritesGroups[i].Name.empty(), "name_null");
        own.AddIf(SpritesGroups[i].SpritesIds.empty(), "sprites_ids_null");
        faults.AddOfEntry("sprites_group", i, own);
        if (!own.IsClean(error)) continue;

        // Starting after i reports each pair once: equal names in groups 0 and 2 give
        // "sprites_group_0_same_name_2". A group with a fault of its own has been skipped above.
        for (size_t j = i + 1; j < SpritesGroups.size(); ++j) {
            faults.AddIf(SpritesGroups[j].Name == SpritesGroups[i].Name, "sprites_group_{}_same_name_{}", i, j);
        }
    }
    return faults.IsClean(error);
}

bool EventPreparationSpritesGroupsSettings::IsDataValid(const ItemIds& ids, std::string& error) const {
    events::FaultList faults;
    // Here the message carries the id itself, not its position in the list.
    for (const uint32_t id : ids) faults.AddIf(GetGroupName(id).empty(), "sprites_groups_no_id_{}", id);
    return faults.IsClean(error);
}

}  // namespace vellicor::preparation
