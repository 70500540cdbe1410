#pragma once

#include <memory>
#include <string>
#include <vector>

#include "levels/model/LevelTypes.h"

namespace vellicor::levels {

// Addresses of the servers that hold a catalogue's content. The catalogue and everything made from it share one list.
using CdnCollection = std::shared_ptr<std::vector<std::string>>;

// Which content a level has, and where it comes from.
struct LevelContentMeta {
    int Id = 0;                     // in the catalogue
    uint32_t Crc = 0;               // of the level's bundle
    uint32_t OpenedPreviewCrc = 0;  // of the preview in colours
    LevelSubtype Subtype = LevelSubtype::Normal;
    levels::CdnCollection CdnCollection;
    uint8_t Quality = 0;  // the first folder of the content's path

    LevelContentMeta() = default;
    explicit LevelContentMeta(int id) : LevelContentMeta(id, 0, std::make_shared<std::vector<std::string>>()) {}
    LevelContentMeta(int id, uint32_t crc, levels::CdnCollection cdnCollection)
        : LevelContentMeta(id, crc, 0, LevelSubtype::Normal, std::move(cdnCollection), 0) {}
    LevelContentMeta(int id, uint32_t crc, uint32_t openedPreviewCrc, LevelSubtype subtype,
                     levels::CdnCollection cdnCollection, uint8_t quality);

    // Content paths begin with the quality, so addresses that end with the folder of quality 0 lose it, in the shared
    // list itself.
    static void RemoveQualityFromCdnCollection(const levels::CdnCollection& addresses);
};

}  // namespace vellicor::levels
