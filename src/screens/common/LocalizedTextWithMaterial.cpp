/*
 * Finds the material for a text by its font and style in one settings asset shared by the
 * application. When a step of the search finds nothing, the text keeps its material.
 */
#include "screens/common/LocalizedTextWithMaterial.h"

#include <algorithm>

namespace vellicor::screens {

namespace {

// Holds the current settings in the application's shared storage, where the static methods reach
// them.
struct InstalledTextMaterials {
    std::shared_ptr<LocalizedTmpMaterialSettings> Instance;
};

}  // namespace

void LocalizedTmpMaterialSettings::SetInstance(std::shared_ptr<LocalizedTmpMaterialSettings> instance) {
    App().Shared<InstalledTextMaterials>().Instance = std::move(instance);
}

void LocalizedTmpMaterialSettings::UpdateMaterial(Text* text, ProjectMaterialStyle style) {
    const auto& settings = App().Shared<InstalledTextMaterials>().Instance;
    if (!text || !settings) return;
    if (auto material = settings->GetMaterial(text->GetFont().get(), style)) text->SetSharedMaterial(std::move(material));
}

std::shared_ptr<Material> LocalizedTmpMaterialSettings::GetMaterial(const Font* font, ProjectMaterialStyle style) const {
    if (!font) return nullptr;
    // Fonts are matched by identity, so the entry must link to the very font object that the text
    // uses.
    auto entry = std::ranges::find(FontMaterials, font, [](const auto& known) { return known.FontAsset.Get().get(); });
    if (entry == FontMaterials.end()) return nullptr;
    auto styled = std::ranges::find(entry->Styles, style, &MaterialStyleEntry::Style);
    // The first entry with the style wins if there are duplicates.
    return styled == entry->Styles.end() ? nullptr : styled->StyleMaterial.Get();
}

}  // namespace vellicor::screens
