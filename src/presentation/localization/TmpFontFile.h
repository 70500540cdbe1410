#pragma once

#include "engine/assets/AssetLink.h"
#include "engine/drawing/Material.h"
#include "engine/text/Font.h"
#include "presentation/localization/TmpFontsControllerBase.h"

namespace vellicor::presentation {

class TmpFont : public ITmpFont {
public:
    static void Describe(auto& fields) {
        fields.template Class<TmpFont>();
        fields("style", &TmpFont::_style);
        fields("font", &TmpFont::_asset);
        fields("size", &TmpFont::_fontSize);
        fields("lineSpace", &TmpFont::_lineSpace);
        fields("charSpace", &TmpFont::_charSpace);
    }

    TmpFont() = default;
    TmpFont(ProjectFontStyle style, std::shared_ptr<Font> asset, int fontSize, float lineSpace = 0, float charSpace = 0)
        : _style(style), _asset(std::move(asset)), _fontSize(fontSize), _lineSpace(lineSpace), _charSpace(charSpace) {}

    ProjectFontStyle Style() const override { return _style; }
    std::shared_ptr<Font> Asset() const override { return _asset; }
    int FontSize() const override { return _fontSize; }
    float LineSpace() const override { return _lineSpace; }
    float CharSpace() const override { return _charSpace; }

private:
    ProjectFontStyle _style{};
    std::shared_ptr<Font> _asset;
    int _fontSize = 0;
    float _lineSpace = 0, _charSpace = 0;
};

// The fonts of some languages, one a style.
class TmpFontFile : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<TmpFontFile, Asset>();
        fields("fonts", &TmpFontFile::Fonts);
    }

    std::vector<std::shared_ptr<TmpFont>> Fonts;
};

struct TmpFontBoldWeight {
    std::string Font;  // the name of a font asset
    float WeightEm = 0;

    static void Describe(auto& fields) {
        fields.template Class<TmpFontBoldWeight>();
        fields("font", &TmpFontBoldWeight::Font);
        fields("weightEm", &TmpFontBoldWeight::WeightEm);
    }
};

struct TmpFontFileMeta {
    std::vector<std::string> Languages;  // codes, "ptbr"
    AssetLink<TmpFontFile> FontFileReference;
    bool isDynamic = true;  // false: the shipped file only stands in until the bundle of BroltLink is downloaded
    std::string BroltLink;  // the id of a remote resource
    std::vector<TmpFontBoldWeight> BoldWeights;

    static void Describe(auto& fields) {
        fields.template Class<TmpFontFileMeta>();
        fields("languages", &TmpFontFileMeta::Languages);
        fields("fontFile", &TmpFontFileMeta::FontFileReference);
        fields("isDynamic", &TmpFontFileMeta::isDynamic);
        fields("broltLink", &TmpFontFileMeta::BroltLink);
        fields("boldWeights", &TmpFontFileMeta::BoldWeights);
    }
};

// Which languages have which fonts. A language that isn't listed can't be chosen.
class TmpFontsControllerSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<TmpFontsControllerSettings, Asset>();
        fields("fonts", &TmpFontsControllerSettings::Fonts);
    }

    std::vector<std::shared_ptr<TmpFontFileMeta>> Fonts;
};

// The materials for downloaded fonts. A font takes the first whose name begins as its own does before "SDF".
class DynamicMaterials : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<DynamicMaterials, Asset>();
        fields("materials", &DynamicMaterials::Materials);
    }

    std::vector<std::shared_ptr<Material>> Materials;
};

}  // namespace vellicor::presentation
