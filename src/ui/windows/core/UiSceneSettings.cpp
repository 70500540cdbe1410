/*
 * Finds, replaces and lists window templates. A single asset searches the table of the requested
 * kind of device and then the other one, while replacing and listing stay within the requested
 * table. The aggregate passes each request to its assets in list order: a search or a replacement
 * stops at the first asset that succeeds, and the lists are joined.
 */
#include "ui/windows/core/UiSceneSettings.h"

#include <algorithm>

#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::ui {

namespace {

using TemplatePointer = UiSceneSettingsBase::TemplatePointer;
using Templates = UiSceneSettingsBase::Templates;

// Takes the first match in slot order. Empty slots never match, because FindOnRoot returns null
// for them.
TemplatePointer FindOf(const Templates& list, const ClassInfo& type) {
    for (const TemplatePointer& entry : list) {
        if (FindOnRoot(entry.get(), type)) return entry;
    }
    return nullptr;
}

// Prefers a view whose orientation shares a bit with the wanted one, then settles for the first of
// the class in any orientation. If portrait is wanted and the list has only a landscape view, the
// loop finds nothing and FindOf returns the landscape one.
TemplatePointer FindView(const Templates& list, const ClassInfo& type, JexoScreenOrientation orientation) {
    for (const TemplatePointer& entry : list) {
        auto* view = dynamic_cast<const AbstractWindowView*>(FindOnRoot(entry.get(), type));
        if (view && SharesBit(view->Orientation(), orientation)) return entry;
    }
    return FindOf(list, type);
}

// Overwrites only the first slot that fits. The slot is found by the root of the new template from
// then on, so a template without this class can't be found or replaced by it again.
bool ReplaceIn(Templates& list, const ClassInfo& type, const TemplatePointer& by) {
    auto place = std::find_if(list.begin(), list.end(),
                              [&](const TemplatePointer& entry) { return FindOnRoot(entry.get(), type) != nullptr; });
    if (place == list.end()) return false;
    *place = by;
    return true;
}

// Works on a copy, so the table keeps its empty slots.
Templates Filled(Templates list) {
    std::erase(list, nullptr);
    return list;
}

void AddAll(Templates& list, const Templates& more) {
    list.insert(list.end(), more.begin(), more.end());
}

}  // namespace

// ---- One asset ----

TemplatePointer UiSceneSettings::GetViewController(const ClassInfo& type, bool isTablet) const {
    TemplatePointer found = FindOf(Table(isTablet).ViewControllers, type);
    return found ? found : FindOf(Table(!isTablet).ViewControllers, type);
}

TemplatePointer UiSceneSettings::GetTemplate(const ClassInfo& type, bool isTablet) const {
    TemplatePointer found = FindOf(Table(isTablet).UiTemplates, type);
    return found ? found : FindOf(Table(!isTablet).UiTemplates, type);
}

TemplatePointer UiSceneSettings::GetView(const ClassInfo& type, bool isTablet,
                                         JexoScreenOrientation orientation) const {
    // FindView already accepts any orientation, so when a phone asks for portrait, a landscape
    // view in the phone table wins over a portrait one in the tablet table.
    TemplatePointer found = FindView(Table(isTablet).Windows, type, orientation);
    return found ? found : FindView(Table(!isTablet).Windows, type, orientation);
}

// Only one of exactly the class, which for windows is not asked.
bool UiSceneSettings::ReplaceTemplate(const ClassInfo& type, const TemplatePointer& by, bool isTablet) {
    for (TemplatePointer& entry : Table(isTablet).UiTemplates) {
        const Component* found = FindOnRoot(entry.get(), type);
        // FindOnRoot accepts derived classes too, so the class itself is compared here. A slot
        // with a derived class is passed over, although GetTemplate may return it.
        if (!found || found->Type().Class != &type) continue;
        entry = by;
        return true;
    }
    return false;
}

bool UiSceneSettings::ReplaceViewController(const ClassInfo& type, const TemplatePointer& by, bool isTablet) {
    return ReplaceIn(Table(isTablet).ViewControllers, type, by);
}

bool UiSceneSettings::ReplaceView(const ClassInfo& type, const TemplatePointer& by, bool isTablet) {
    return ReplaceIn(Table(isTablet).Windows, type, by);
}

// Lists the requested table alone. What a search would borrow from the other kind of device is not
// included.
Templates UiSceneSettings::GetAllVc(bool isTablet) const {
    return Filled(Table(isTablet).ViewControllers);
}
Templates UiSceneSettings::GetAllView(bool isTablet) const {
    return Filled(Table(isTablet).Windows);
}
Templates UiSceneSettings::GetAllTemplates(bool isTablet) const {
    return Filled(Table(isTablet).UiTemplates);
}

// ---- Several ----

template <class Ask>
TemplatePointer UiSceneSettingsAggregate::First(Ask ask) const {
    // An earlier asset hides the later ones, and null entries are skipped.
    for (const auto& settings : _uiSettingsList) {
        if (TemplatePointer found = settings ? ask(*settings) : nullptr) return found;
    }
    return nullptr;
}

template <class Ask>
bool UiSceneSettingsAggregate::Any(Ask ask) const {
    // Stops at the first asset that replaced something. Later assets keep their own template for
    // the class.
    return std::any_of(_uiSettingsList.begin(), _uiSettingsList.end(),
                       [&](const auto& settings) { return settings && ask(*settings); });
}

// The list is chosen by a pointer to a virtual method, so each asset answers with its own
// override. A template held by two assets appears twice.
Templates UiSceneSettingsAggregate::All(Templates (UiSceneSettingsBase::*list)(bool) const, bool isTablet) const {
    Templates all;
    for (const auto& settings : _uiSettingsList) {
        if (settings) AddAll(all, (settings.get()->*list)(isTablet));
    }
    return all;
}

TemplatePointer UiSceneSettingsAggregate::GetViewController(const ClassInfo& type, bool isTablet) const {
    return First([&](const UiSceneSettingsBase& s) { return s.GetViewController(type, isTablet); });
}
TemplatePointer UiSceneSettingsAggregate::GetTemplate(const ClassInfo& type, bool isTablet) const {
    return First([&](const UiSceneSettingsBase& s) { return s.GetTemplate(type, isTablet); });
}
TemplatePointer UiSceneSettingsAggregate::GetView(const ClassInfo& type, bool isTablet, JexoScreenOrientation) const {
    // A UiSceneSettings with nothing but a landscape view still returns it through its own
    // fallback, and the assets after it are not asked.
    return First(
        [&](const UiSceneSettingsBase& s) { return s.GetView(type, isTablet, JexoScreenOrientation::Portrait); });
}
bool UiSceneSettingsAggregate::ReplaceTemplate(const ClassInfo& type, const TemplatePointer& by, bool isTablet) {
    return Any([&](UiSceneSettingsBase& s) { return s.ReplaceTemplate(type, by, isTablet); });
}
bool UiSceneSettingsAggregate::ReplaceViewController(const ClassInfo& type, const TemplatePointer& by, bool isTablet) {
    return Any([&](UiSceneSettingsBase& s) { return s.ReplaceViewController(type, by, isTablet); });
}
bool UiSceneSettingsAggregate::ReplaceView(const ClassInfo& type, const TemplatePointer& by, bool isTablet) {
    return Any([&](UiSceneSettingsBase& s) { return s.ReplaceView(type, by, isTablet); });
}
Templates UiSceneSettingsAggregate::GetAllVc(bool isTablet) const {
    return All(&UiSceneSettingsBase::GetAllVc, isTablet);
}
Templates UiSceneSettingsAggregate::GetAllView(bool isTablet) const {
    return All(&UiSceneSettingsBase::GetAllView, isTablet);
}
Templates UiSceneSettingsAggregate::GetAllTemplates(bool isTablet) const {
    return All(&UiSceneSettingsBase::GetAllTemplates, isTablet);
}

}  // namespace vellicor::ui
