#pragma once

#include "engine/assets/AssetLink.h"
#include "ui/windows/core/UiSceneSettingsBase.h"

namespace vellicor::ui {

// A template that is loaded on first use, together with what is known about it before that.
struct ViewData {
    static void Describe(auto& fields) {
        fields.template Class<ViewData>();
        fields("template", &ViewData::Object);
        fields("type", &ViewData::TypeStr);
    }

    AssetLink<Template> Object;
    std::string TypeStr;  // the class on its root, as templates name it

    std::shared_ptr<Template> Replacement;  // taken at run time

    std::shared_ptr<Template> View() const { return Replacement ? Replacement : Object.Get(); }
    // Returns true if the template's view has this class or a derived one. It does not load the template.
    bool IsSuitable(const ClassInfo& type) const;
};

struct DeviceTemplatesLazy {
    static void Describe(auto& fields) {
        fields.template Class<DeviceTemplatesLazy>();
        fields("views", &DeviceTemplatesLazy::Views);
        fields("viewControllers", &DeviceTemplatesLazy::ViewControllers);
        fields("objects", &DeviceTemplatesLazy::Objects);
    }

    std::vector<ViewData> Views, ViewControllers, Objects;
};

// Holds only the names of its templates, for modules whose windows most players never see. The first suitable view
// serves however the screen is held.
class UiSceneSettingsLazy : public UiSceneSettingsBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<UiSceneSettingsLazy, UiSceneSettingsBase>();
        fields("phone", &UiSceneSettingsLazy::_phone);
        fields("tablet", &UiSceneSettingsLazy::_tablet);
    }

    using UiSceneSettingsBase::GetTemplate;
    TemplatePointer GetViewController(const ClassInfo& type, bool isTablet) const override;
    TemplatePointer GetTemplate(const ClassInfo& type, bool isTablet) const override;
    TemplatePointer GetView(const ClassInfo& type, bool isTablet, JexoScreenOrientation orientation) const override;
    // After the replacement, the slot is still found by its old class.
    bool ReplaceTemplate(const ClassInfo& type, const TemplatePointer& by, bool isTablet) override;
    bool ReplaceViewController(const ClassInfo& type, const TemplatePointer& by, bool isTablet) override;
    bool ReplaceView(const ClassInfo& type, const TemplatePointer& by, bool isTablet) override;
    Templates GetAllVc(bool isTablet) const override;
    Templates GetAllView(bool isTablet) const override;
    Templates GetAllTemplates(bool isTablet) const override;

private:
    const DeviceTemplatesLazy& Table(bool isTablet) const { return isTablet ? _tablet : _phone; }
    DeviceTemplatesLazy& Table(bool isTablet) { return isTablet ? _tablet : _phone; }

    DeviceTemplatesLazy _phone, _tablet;
};

}  // namespace vellicor::ui
