/*
 * Looks up the page of a row in the list for phones or for tablets, and loads its template by name
 * only when GetTemplate is called.
 */
#include "screens/me/MeSettings.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"

namespace vellicor::screens {

// The result points into the asset's own vector. If a type is listed twice, the first entry wins.
const MeTemplateSetting* MeTemplateSettings::Find(MeSettingsScriptableElementType type) const {
    const auto& pages = ScreenUtils::IsTablet() ? TemplatesTablet : TemplatesPhone;
    auto found = std::ranges::find(pages, type, &MeTemplateSetting::Type);
    return found == pages.end() ? nullptr : &*found;
}

std::shared_ptr<Template> MeTemplateSettings::GetTemplate(MeSettingsScriptableElementType type) const {
    const MeTemplateSetting* page = Find(type);
    return page ? App().GetAssets().Get<Template>(page->Content) : nullptr;
}

}  // namespace vellicor::screens
