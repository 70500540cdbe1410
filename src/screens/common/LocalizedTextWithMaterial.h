#pragma once

#include "engine/assets/AssetLink.h"
#include "engine/drawing/Material.h"
#include "engine/text/Text.h"
#include "presentation/localization/LocalizedTmpFont.h"
#include "presentation/localization/LocalizedTmpTextField.h"

namespace vellicor::screens {

enum class ProjectMaterialStyle { Regular = 0, Shadow = 1 };

struct MaterialStyleEntry {
    static void Describe(auto& fields) {
        fields.template Class<MaterialStyleEntry>();
        fields("style", &MaterialStyleEntry::Style);
        fields("material", &MaterialStyleEntry::StyleMaterial);
    }

    ProjectMaterialStyle Style = ProjectMaterialStyle::Regular;
    AssetLink<Material> StyleMaterial;
};

struct FontMaterialEntry {
    static void Describe(auto& fields) {
        fields.template Class<FontMaterialEntry>();
        fields("fontAsset", &FontMaterialEntry::FontAsset);
        fields("styles", &FontMaterialEntry::Styles);
    }

    AssetLink<Font> FontAsset;
    std::vector<MaterialStyleEntry> Styles;
};

// The material of each font in each style. While no instance is set, texts keep the materials that they have.
class LocalizedTmpMaterialSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalizedTmpMaterialSettings, Asset>();
        fields("fontMaterials", &LocalizedTmpMaterialSettings::FontMaterials);
    }

    static void SetInstance(std::shared_ptr<LocalizedTmpMaterialSettings> instance);
    // Gives the text the instance's material for its font and this style, if there is one.
    static void UpdateMaterial(Text* text, ProjectMaterialStyle style);

    std::vector<FontMaterialEntry> FontMaterials;

    std::shared_ptr<Material> GetMaterial(const Font* font, ProjectMaterialStyle style) const;  // may return null
};

// Makes a localized text choose its material again whenever it gets another font.
template <class Base>
class WithStyledMaterial : public Base {
public:
    static void Describe(auto& fields) {
        fields.template Class<WithStyledMaterial, Base>();
        fields("materialStyle", &WithStyledMaterial::MaterialStyle);
    }

    ProjectMaterialStyle MaterialStyle = ProjectMaterialStyle::Regular;

protected:
    void UpdateFonts() override {
        Base::UpdateFonts();
        LocalizedTmpMaterialSettings::UpdateMaterial(this->GetTextField(), MaterialStyle);
    }
};

class LocalizedTmpFontWithMaterial : public WithStyledMaterial<presentation::LocalizedTmpFont> {
public:
    static void Describe(auto& fields) { fields.template Class<LocalizedTmpFontWithMaterial, WithStyledMaterial>(); }
};

class LocalizedTmpTextFieldWithMaterial : public WithStyledMaterial<presentation::LocalizedTmpTextField> {
public:
    static void Describe(auto& fields) { fields.template Class<LocalizedTmpTextFieldWithMaterial, WithStyledMaterial>(); }
};

}  // namespace vellicor::screens
