/*
 * Defines the records of the regular catalogue, the bonus catalogue and the card collections,
 * together with their serialized form. Each serialized record has a static Describe that gives its
 * class id and the position of every field. A catalogue points to its server addresses and its
 * list of levels, and a level carries the checksums with which its bundles are requested. No class
 * id is used twice here, nor a position within one class, and additions have to keep to that.
 */
#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "levels/model/LevelContentMeta.h"
#include "storage/serializer/SerializationFacade.h"

// What the content catalogue service sends.
namespace vellicor::levels {

// Checksums of a level's bundles, by their place in its list; 0 for those that aren't there.
struct LevelCrcs {
    std::vector<uint32_t> CrcCollection;

    // A short list is allowed: {17, 42} gives 17 for the level, 42 for the opened preview and 0
    // for the closed one.
    uint32_t GetCrc(size_t index) const { return index < CrcCollection.size() ? CrcCollection[index] : 0; }
    uint32_t GetLevelCrc() const { return GetCrc(0); }
    uint32_t GetOpenedPreviewCrc() const { return GetCrc(1); }
    uint32_t GetClosedPreviewCrc() const { return GetCrc(2); }
};

// With a fixed underlying type the enum can hold any byte, so values other than None may occur
// although they have no name.
enum class LevelFlags : uint8_t { None = 0 };

struct OrvilLevel : LevelCrcs {
    int LevelId = 0;
    int CategoryFlags = 0;
    // The raw value as sent; GetLevelSubtype translates it.
    uint8_t LevelSubtype = 0;
    uint8_t Quality = 0;  // the first folder of its content's path
    // The member bears the name of its type, so the type must be written with its namespace. The
    // same holds for CdnData and OrvilContentLevels in the catalogues.
    levels::LevelFlags LevelFlags = levels::LevelFlags::None;

    levels::LevelSubtype GetLevelSubtype() const;
    LevelContentMeta ContentAt(levels::CdnCollection servers) const;

    // Being a template over the visitor, one description can serve different uses, which is also
    // why the call below needs the word template.
    static void Describe(auto& fields) {
        fields.template Class<OrvilLevel>(ClassId(4));
        fields("LevelId", &OrvilLevel::LevelId, At(1));
        // The list is inherited, so this pointer's type names LevelCrcs and not OrvilLevel; the
        // field is still described as the level's own.
        fields("CrcCollection", &OrvilLevel::CrcCollection, At(2), Array);
        fields("CategoryFlags", &OrvilLevel::CategoryFlags, At(3));
        fields("LevelSubtype", &OrvilLevel::LevelSubtype, At(4));
        fields("Quality", &OrvilLevel::Quality, At(5));
        fields("LevelFlags", &OrvilLevel::LevelFlags, At(6));
    }
};

// Its positions aren't those of OrvilLevel: Quality is at 3 here and at 5 there, so the two
// descriptions can't stand in for each other.
struct OrvilBonusLevel : LevelCrcs {
    int LevelId = 0;
    uint8_t Quality = 0;
    // Unsigned, so it reaches into the year 2106 and not just 2038.
    uint32_t AvailableDate = 0;  // Unix seconds

    static void Describe(auto& fields) {
        fields.template Class<OrvilBonusLevel>(ClassId(12));
        fields("LevelId", &OrvilBonusLevel::LevelId, At(1));
        fields("CrcCollection", &OrvilBonusLevel::CrcCollection, At(2), Array);
        fields("Quality", &OrvilBonusLevel::Quality, At(3));
        fields("AvailableDate", &OrvilBonusLevel::AvailableDate, At(4));
    }
};

struct CategoryResources {
    uint32_t ImageCrc = 0;
    std::string RelativePathToImage;
    std::string Localization;

    static void Describe(auto& fields) {
        fields.template Class<CategoryResources>(ClassId(6));
        fields("ImageCrc", &CategoryResources::ImageCrc, At(1));
        fields("RelativePathToImage", &CategoryResources::RelativePathToImage, At(2));
        fields("Localization", &CategoryResources::Localization, At(3));
    }
};

struct OrvilCategory {
    int CategoryNumber = 0;
    // Held by value, so a category has this record even when nothing was sent for it; its fields
    // are then 0 and empty.
    CategoryResources Resources;

    static void Describe(auto& fields) {
        fields.template Class<OrvilCategory>(ClassId(5));
        fields("CategoryNumber", &OrvilCategory::CategoryNumber, At(1));
        fields("Resources", &OrvilCategory::Resources, At(2));
    }
};

// Addresses of the servers with the catalogue's bundles; none when there are no addresses.
struct CdnData {
    // A shared pointer to the list. Null makes the catalogue invalid, whereas an empty list passes
    // the check; a content request treats both as no servers.
    levels::CdnCollection CdnCollection;

    static void Describe(auto& fields) {
        fields.template Class<CdnData>(ClassId(2));
        fields("CdnCollection", &CdnData::CdnCollection, At(1), Array);
    }
};

struct OrvilContentLevels {
    std::vector<OrvilLevel> Levels;  // in the gallery's order
    std::vector<OrvilCategory> Categories;

    static void Describe(auto& fields) {
        fields.template Class<OrvilContentLevels>(ClassId(3));
        fields("Levels", &OrvilContentLevels::Levels, At(1), Array);
        fields("Categories", &OrvilContentLevels::Categories, At(2), Array);
    }
};

struct OrvilContentBonusLevels {
    std::vector<OrvilBonusLevel> Levels;

    static void Describe(auto& fields) {
        fields.template Class<OrvilContentBonusLevels>(ClassId(7));
        fields("Levels", &OrvilContentBonusLevels::Levels, At(1), Array);
    }
};

// Of a catalogue's content, each record may be missing; then the catalogue isn't valid.
struct OrvilRegularCatalogServerData {
    // Null when it wasn't sent, so call IsValid before following either pointer of a catalogue
    // that has been read.
    std::shared_ptr<levels::CdnData> CdnData;
    std::shared_ptr<levels::OrvilContentLevels> OrvilContentLevels;
    // Plays no part in IsValid, and is 0 in an Empty catalogue.
    int CatalogId = 0;

    bool IsValid() const;
    static OrvilRegularCatalogServerData Empty();

    static void Describe(auto& fields) {
        fields.template Class<OrvilRegularCatalogServerData>(ClassId(1), ContainerId(1, 4));
        fields("CdnData", &OrvilRegularCatalogServerData::CdnData, At(1));
        fields("OrvilContentLevels", &OrvilRegularCatalogServerData::OrvilContentLevels, At(2));
        fields("CatalogId", &OrvilRegularCatalogServerData::CatalogId, At(3));
    }
};

struct OrvilBonusCatalogServerData {
    std::shared_ptr<levels::CdnData> CdnData;
    // Named as in the regular catalogue though the type differs, because the shared check and the
    // making of an empty catalogue go by this name.
    std::shared_ptr<OrvilContentBonusLevels> OrvilContentLevels;

    bool IsValid() const;
    static OrvilBonusCatalogServerData Empty();
    // None without one. Of several with the same id the first counts.
    const OrvilBonusLevel* SearchByOrvilId(int orvilId) const;

    static void Describe(auto& fields) {
        fields.template Class<OrvilBonusCatalogServerData>(ClassId(10), ContainerId(2));
        fields("CdnData", &OrvilBonusCatalogServerData::CdnData, At(1));
        fields("OrvilContentLevels", &OrvilBonusCatalogServerData::OrvilContentLevels, At(2));
    }

private:
    // Mutable because a const search fills it, so first searches from two threads need a lock. It
    // points into Levels, which must not change after the first search. Describe leaves it out, as
    // it can be rebuilt.
    mutable std::optional<std::unordered_map<int, const OrvilBonusLevel*>> _bonusLevels;  // since the first search
};

// ---- Collections of cards, which the game only passes on ----

struct OrvilImage {
    uint32_t ImageCrc = 0;
    std::string RelativePathToImage;

    static void Describe(auto& fields) {
        fields.template Class<OrvilImage>(ClassId(11));
        fields("ImageCrc", &OrvilImage::ImageCrc, At(1));
        fields("RelativePathToImage", &OrvilImage::RelativePathToImage, At(2));
    }
};

struct OrvilCardData {
    std::string Id;
    uint8_t CardRare = 0;
    // By value like the collection's own image, so a card without one has a checksum of 0 and an
    // empty path.
    OrvilImage Image;

    static void Describe(auto& fields) {
        fields.template Class<OrvilCardData>(ClassId(9));
        fields("Id", &OrvilCardData::Id, At(1));
        fields("CardRare", &OrvilCardData::CardRare, At(2));
        fields("Image", &OrvilCardData::Image, At(3));
    }
};

struct OrvilCollectionData {
    std::string Id;
    OrvilImage Image;
    uint8_t DesignId = 0;
    std::vector<OrvilCardData> Cards;
    std::string LocalizationKey;

    static void Describe(auto& fields) {
        fields.template Class<OrvilCollectionData>(ClassId(8));
        fields("Id", &OrvilCollectionData::Id, At(1));
        fields("Image", &OrvilCollectionData::Image, At(2));
        fields("DesignId", &OrvilCollectionData::DesignId, At(3));
        fields("Cards", &OrvilCollectionData::Cards, At(4), Array);
        fields("LocalizationKey", &OrvilCollectionData::LocalizationKey, At(5));
    }
};

struct OrvilCollectionsData {
    std::vector<OrvilCollectionData> Collections;

    static void Describe(auto& fields) {
        // The records with a container id are the three that OrvilDataFacade is made of; the
        // others are described only as parts of them.
        fields.template Class<OrvilCollectionsData>(ClassId(13), ContainerId(10));
        fields("Collections", &OrvilCollectionsData::Collections, At(1), Array);
    }
};

// Turns them into containers and back.
const storage::SerializationFacade& OrvilDataFacade();

}  // namespace vellicor::levels
