/*
 * Searches templates by the class name stored beside each link, so only the entry that was chosen
 * is asked for its template. A search falls back to the other kind of device, while replacing and
 * listing keep to the requested table. Listing asks each entry of the table for its template,
 * which may load them all.
 */
#include "ui/windows/core/UiSceneSettingsLazy.h"

#include <algorithm>

#include "engine/assets/ComponentRegistry.h"

namespace vellicor::ui {

namespace {

using TemplatePointer = UiSceneSettingsBase::TemplatePointer;
using Templates = UiSceneSettingsBase::Templates;
using List = std::vector<ViewData> DeviceTemplatesLazy::*;

// The result points into the list and is valid only until the list changes.
const ViewData* Find(const std::vector<ViewData>& list, const ClassInfo& type) {
    auto found = std::find_if(list.begin(), list.end(), [&](const ViewData& entry) { return entry.IsSuitable(type); });
    return found == list.end() ? nullptr : &*found;
}

TemplatePointer FirstOf(const DeviceTemplatesLazy& own, const DeviceTemplatesLazy& other, List list,
                        const ClassInfo& type) {
    const ViewData* found = Find(own.*list, type);
    // The other table is tried only if no entry here suits. An entry that suits but yields no
    // template ends the search with null.
    if (!found) found = Find(other.*list, type);
    return found ? found->View() : nullptr;
}

bool ReplaceIn(std::vector<ViewData>& list, const ClassInfo& type, const TemplatePointer& by) {
    // Find takes the list as const, but this list is not, so its entry may be changed.
    auto* found = const_cast<ViewData*>(Find(list, type));
    if (found) found->Replacement = by;
    return found != nullptr;
}

Templates All(const std::vector<ViewData>& list) {
    Templates all;
    for (const ViewData& entry : list) {
        // Entries that yield no template are left out, so positions may differ from those in the
        // table.
        if (TemplatePointer view = entry.View()) all.push_back(view);
    }
    return all;
}

}  // namespace

bool ViewData::IsSuitable(const ClassInfo& type) const {
    // A replacement makes an entry usable even if its link is empty, but without a class name it
    // can't be matched.
    if ((Object.IsEmpty() && !Replacement) || TypeStr.empty()) return false;
    // The registry's message is dropped: an unknown name only makes the entry unsuitable, and the
    // search goes on. The named class must be the wanted one or derived from it; a base class does
    // not suit.
    std::string problem;
    const ComponentRegistry::Entry* own = App().GetAssets().Registry().Find(TypeStr, problem);
    return own && own->Class->Is(type);
}

TemplatePointer UiSceneSettingsLazy::GetViewController(const ClassInfo& type, bool isTablet) const {
    return FirstOf(Table(isTablet), Table(!isTablet), &DeviceTemplatesLazy::ViewControllers, type);
}
TemplatePointer UiSceneSettingsLazy::GetTemplate(const ClassInfo& type, bool isTablet) const {
    return FirstOf(Table(isTablet), Table(!isTablet), &DeviceTemplatesLazy::Objects, type);
}
TemplatePointer UiSceneSettingsLazy::GetView(const ClassInfo& type, bool isTablet, JexoScreenOrientation) const {
    return FirstOf(Table(isTablet), Table(!isTablet), &DeviceTemplatesLazy::Views, type);
}
bool UiSceneSettingsLazy::ReplaceTemplate(const ClassInfo& type, const TemplatePointer& by, bool isTablet) {
    return ReplaceIn(Table(isTablet).Objects, type, by);
}
bool UiSceneSettingsLazy::ReplaceViewController(const ClassInfo& type, const TemplatePointer& by, bool isTablet) {
    return ReplaceIn(Table(isTablet).ViewControllers, type, by);
}
bool UiSceneSettingsLazy::ReplaceView(const ClassInfo& type, const TemplatePointer& by, bool isTablet) {
    return ReplaceIn(Table(isTablet).Views, type, by);
}
Templates UiSceneSettingsLazy::GetAllVc(bool isTablet) const {
    return All(Table(isTablet).ViewControllers);
}
Templates UiSceneSettingsLazy::GetAllView(bool isTablet) const {
    return All(Table(isTablet).Views);
}
Templates UiSceneSettingsLazy::GetAllTemplates(bool isTablet) const {
    return All(Table(isTablet).Objects);
}

}  // namespace vellicor::ui
