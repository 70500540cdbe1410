#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/Describe.h"

// A Marlo package is a Kiv package of texts: one main meta record, and one content record for each language file.
namespace vellicor::presentation {

enum class MarloKeyMode : uint8_t { String = 0, Hash = 1 };

struct MarloFileMetaModel {
    uint32_t HashToData = 0;  // the name hash of the file's content record
    std::vector<std::string> SupportedLanguages;

    static void Describe(auto& fields) {
        fields.template Class<MarloFileMetaModel>(ClassId(2));
        fields("HashToData", &MarloFileMetaModel::HashToData, At(1));
        fields("SupportedLanguages", &MarloFileMetaModel::SupportedLanguages, At(2), Array);
    }
};

struct MarloMainMetaModel {
    static constexpr const char* ResourceName = "MarloMainMeta";

    std::vector<MarloFileMetaModel> Files;  // the first is the default
    MarloKeyMode KeyMode = MarloKeyMode::String;

    static void Describe(auto& fields) {
        fields.template Class<MarloMainMetaModel>(ClassId(1), ContainerId(1));
        fields("Files", &MarloMainMetaModel::Files, At(1), Array);
        fields("KeyMode", &MarloMainMetaModel::KeyMode, At(2));
    }
};

struct MarloFileContentModelHash {
    std::map<uint32_t, std::string> Translations;  // by the hash of the key

    static void Describe(auto& fields) {
        fields.template Class<MarloFileContentModelHash>(ClassId(3), ContainerId(3));
        fields("Translations", &MarloFileContentModelHash::Translations, At(1));
    }
};

struct MarloFileContentModelString {
    std::map<std::string, std::string> Translations;

    static void Describe(auto& fields) {
        fields.template Class<MarloFileContentModelString>(ClassId(4), ContainerId(4));
        fields("Translations", &MarloFileContentModelString::Translations, At(1));
    }
};

}  // namespace vellicor::presentation
