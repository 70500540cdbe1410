#pragma once

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "engine/assets/Asset.h"
#include "engine/drawing/Sprite.h"
#include "liveops/events/preparation/records/PreparationBalance.h"

// The scene of a preparation, as its resources describe it. Items, lighting and sprites share one space of ids. Places
// and sizes are in design units, which are the points of the background picture.
namespace vellicor::preparation {

enum class SizeType {
    Original,            // at its own place and size
    FullField,           // over the centre picture
    FullFieldLandscape,  // over the landscape size
    FullScreen,
};

enum class AnimationType { Object, Lighting };
enum class LightingOverlayType { Multiply, Overlay };

struct EventPreparationItemSettings {
    uint32_t Id = 0;
    engine::Color Color = White;
    Vec2 Position;      // of its lower left corner, from that of the centre picture
    Vec2 OriginalSize;  // zero stands for the size of its sprite
    int SortingIndex = 0;
    preparation::AnimationType AnimationType = preparation::AnimationType::Object;
    preparation::SizeType SizeType = preparation::SizeType::Original;

    static void Describe(auto& fields) {
        using Self = EventPreparationItemSettings;
        fields.template Class<Self>();
        fields("id", &Self::Id);
        fields("color", &Self::Color);
        fields("position", &Self::Position);
        fields("originalSize", &Self::OriginalSize);
        fields("sortingIndex", &Self::SortingIndex);
        fields("animationType", &Self::AnimationType);
        fields("sizeType", &Self::SizeType);
    }
};

// It has no picture. While it is shown, it tints the background and every item with a lower sorting index.
struct EventPreparationLightingSettings {
    uint32_t Id = 0;
    LightingOverlayType Type = LightingOverlayType::Multiply;
    engine::Color Color = Clear;
    int SortingIndex = 0;

    static void Describe(auto& fields) {
        using Self = EventPreparationLightingSettings;
        fields.template Class<Self>();
        fields("id", &Self::Id);
        fields("type", &Self::Type);
        fields("color", &Self::Color);
        fields("sortingIndex", &Self::SortingIndex);
    }
};

class EventPreparationItemsSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationItemsSettings, Asset>();
        fields("items", &EventPreparationItemsSettings::Items);
        fields("lighting", &EventPreparationItemsSettings::Lighting);
    }

    std::vector<EventPreparationItemSettings> Items;
    std::vector<EventPreparationLightingSettings> Lighting;

    const EventPreparationItemSettings* FindItem(uint32_t id) const;
    const EventPreparationLightingSettings* FindLighting(uint32_t id) const;
    ItemIds IdsOfItems() const;
    std::set<uint32_t> IdsOfItemsAndLighting() const;

    bool IsDataValid(std::string& error) const;
    bool IsDataValid(const EventPreparationItemsSettings& other, std::string& error) const;  // the two share no id
};

class EventPreparationFieldSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationFieldSettings, Asset>();
        fields("background", &EventPreparationFieldSettings::Background);
        fields("landscapeSize", &EventPreparationFieldSettings::LandscapeSize);
        fields("items", &EventPreparationFieldSettings::ItemsSettings);
    }

    std::shared_ptr<Sprite> Background;
    Vec2 LandscapeSize;  // of the background with both its sides
    std::shared_ptr<EventPreparationItemsSettings> ItemsSettings;

    bool IsDataValid(std::string& error) const;
};

class EventPreparationFieldTabletSettings : public Asset {
public:
    static constexpr const char* AssetName = "EventPreparationFieldTabletSettings";

    static void Describe(auto& fields) {
        fields.template Class<EventPreparationFieldTabletSettings, Asset>();
        fields("leftSide", &EventPreparationFieldTabletSettings::LeftSide);
        fields("rightSide", &EventPreparationFieldTabletSettings::RightSide);
    }

    std::shared_ptr<Sprite> LeftSide, RightSide;

    bool IsDataValid(std::string& error) const;
};

// ---- The items' pictures. They come in groups, so that a screen loads only those that it will show. ----

struct EventPreparationSpriteSettings {
    uint32_t Id = 0;
    std::shared_ptr<engine::Sprite> Sprite;

    static void Describe(auto& fields) {
        fields.template Class<EventPreparationSpriteSettings>();
        fields("id", &EventPreparationSpriteSettings::Id);
        fields("sprite", &EventPreparationSpriteSettings::Sprite);
    }
};

class EventPreparationSpritesSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationSpritesSettings, Asset>();
        fields("sprites", &EventPreparationSpritesSettings::Sprites);
    }

    std::vector<EventPreparationSpriteSettings> Sprites;

    std::shared_ptr<Sprite> GetSprite(uint32_t id) const;  // may return null

    bool IsDataValid(std::string& error) const;
    bool IsDataValid(const ItemIds& ids, std::string& error) const;  // it also has a sprite for each of these
};

using LoadedSpriteGroups = std::vector<std::shared_ptr<EventPreparationSpritesSettings>>;

struct EventPreparationSpritesGroupSettings {
    std::string Name;  // of its EventPreparationSpritesSettings in the bundle
    ItemIds SpritesIds;

    static void Describe(auto& fields) {
        fields.template Class<EventPreparationSpritesGroupSettings>();
        fields("name", &EventPreparationSpritesGroupSettings::Name);
        fields("spritesIds", &EventPreparationSpritesGroupSettings::SpritesIds);
    }
};

class EventPreparationSpritesGroupsSettings : public Asset {
public:
    static constexpr const char* AssetName = "EventPreparationItemsSpritesGroupsSettings";

    static void Describe(auto& fields) {
        fields.template Class<EventPreparationSpritesGroupsSettings, Asset>();
        fields("groups", &EventPreparationSpritesGroupsSettings::SpritesGroups);
    }

    std::vector<EventPreparationSpritesGroupSettings> SpritesGroups;

    std::string GetGroupName(uint32_t spriteId) const;  // of the first group that holds it; empty if none does

    // Returns each name once, in the order of the ids. Returns nothing if any id has no group.
    std::optional<std::vector<std::string>> GetGroupsNames(const ItemIds& spriteIds) const;

    bool IsDataValid(std::string& error) const;
    bool IsDataValid(const ItemIds& ids, std::string& error) const;  // each of these has a group
};

}  // namespace vellicor::preparation
