/*
 * Describes an asset that ties groups of language codes to the separators their numbers use. The
 * config holds a list of CultureInfoData, and each of these lists its codes and its SeparatorInfo
 * entries.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "presentation/localization/ILocalizationFileProvider.h"

namespace vellicor::presentation {

struct SeparatorInfo {
    // Starts at zero, which is NumberGroupSeparator.
    SeparatorType Type{};
    std::string Separator;

    static void Describe(auto& fields) {
        fields.template Class<SeparatorInfo>();
        fields("type", &SeparatorInfo::Type);
        fields("separator", &SeparatorInfo::Separator);
    }
};

// How some languages write numbers.
struct CultureInfoData {
    std::vector<std::string> LanguageCodes;
    // A plain list: nothing here keeps a type from standing in it twice or from being absent.
    std::vector<SeparatorInfo> Separators;

    static void Describe(auto& fields) {
        fields.template Class<CultureInfoData>();
        fields("languageCodes", &CultureInfoData::LanguageCodes);
        fields("separators", &CultureInfoData::Separators);
    }
};

class CultureInfoConfig : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<CultureInfoConfig, Asset>();
        fields("culturesInfo", &CultureInfoConfig::CulturesInfo);
    }

    std::vector<CultureInfoData> CulturesInfo;
};

}  // namespace vellicor::presentation
