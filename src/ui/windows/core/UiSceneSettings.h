/*
 * Declares two kinds of settings: one that holds its templates in a phone and a tablet table, and
 * one that combines other settings. Both describe their fields for loading by name, and both
 * answer the same requests, so an aggregate can stand wherever a single asset does, even inside
 * another aggregate. The order of the lists decides which template is found when several fit.
 */
#pragma once

#include "ui/windows/core/UiSceneSettingsBase.h"

namespace vellicor::ui {

// The templates for one kind of device. Slots may be empty.
struct DeviceTemplates {
    // The quoted names are those written in the assets, as in the example below. If one is
    // renamed, the assets must change with it.
    static void Describe(auto& fields) {
        fields.template Class<DeviceTemplates>();
        fields("windows", &DeviceTemplates::Windows);
        fields("viewControllers", &DeviceTemplates::ViewControllers);
        fields("uiTemplates", &DeviceTemplates::UiTemplates);
    }

    // A template is looked up only in the list for its kind, so a view listed under uiTemplates is
    // not found by GetView.
    UiSceneSettingsBase::Templates Windows, ViewControllers, UiTemplates;
};

// Holds its templates:
//
//     <UiSceneSettings>
//         <phone windows="ui/popup, ui/shop" viewControllers="ui/loading"/>
//     </UiSceneSettings>
//
// If one kind of device lacks a template, the other kind's is used.
class UiSceneSettings : public UiSceneSettingsBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<UiSceneSettings, UiSceneSettingsBase>();
        fields("phone", &UiSceneSettings::_phone);
        fields("tablet", &UiSceneSettings::_tablet);
    }

    UiSceneSettings() = default;
    // With the tablet table left empty, searches for a tablet get the phone templates.
    explicit UiSceneSettings(DeviceTemplates phone, DeviceTemplates tablet = {})
        : _phone(std::move(phone)), _tablet(std::move(tablet)) {}

    using UiSceneSettingsBase::GetTemplate;
    TemplatePointer GetViewController(const ClassInfo& type, bool isTablet) const override;
    TemplatePointer GetTemplate(const ClassInfo& type, bool isTablet) const override;
    TemplatePointer GetView(const ClassInfo& type, bool isTablet, JexoScreenOrientation orientation) const override;
    // The three replacing methods don't fall back to the other kind of device. If only the phone
    // table has a view, GetView for a tablet finds it, but ReplaceView for a tablet returns false.
    bool ReplaceTemplate(const ClassInfo& type, const TemplatePointer& by, bool isTablet) override;
    bool ReplaceViewController(const ClassInfo& type, const TemplatePointer& by, bool isTablet) override;
    bool ReplaceView(const ClassInfo& type, const TemplatePointer& by, bool isTablet) override;
    Templates GetAllVc(bool isTablet) const override;
    Templates GetAllView(bool isTablet) const override;
    Templates GetAllTemplates(bool isTablet) const override;

private:
    // Called with !isTablet, this gives the table to fall back to.
    const DeviceTemplates& Table(bool isTablet) const { return isTablet ? _tablet : _phone; }
    DeviceTemplates& Table(bool isTablet) { return isTablet ? _tablet : _phone; }

    DeviceTemplates _phone, _tablet;
};

// Presents several settings assets as one.
class UiSceneSettingsAggregate : public UiSceneSettingsBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<UiSceneSettingsAggregate, UiSceneSettingsBase>();
        fields("settings", &UiSceneSettingsAggregate::_uiSettingsList);
    }

    using UiSceneSettingsBase::GetTemplate;
    TemplatePointer GetViewController(const ClassInfo& type, bool isTablet) const override;
    TemplatePointer GetTemplate(const ClassInfo& type, bool isTablet) const override;
    // Returns the portrait template, whatever the screen's orientation.
    TemplatePointer GetView(const ClassInfo& type, bool isTablet, JexoScreenOrientation orientation) const override;
    bool ReplaceTemplate(const ClassInfo& type, const TemplatePointer& by, bool isTablet) override;
    bool ReplaceViewController(const ClassInfo& type, const TemplatePointer& by, bool isTablet) override;
    bool ReplaceView(const ClassInfo& type, const TemplatePointer& by, bool isTablet) override;
    Templates GetAllVc(bool isTablet) const override;
    Templates GetAllView(bool isTablet) const override;
    Templates GetAllTemplates(bool isTablet) const override;

private:
    // This template and Any are defined in the source file, so they can be used only there.
    template <class Ask>
    TemplatePointer First(Ask ask) const;
    template <class Ask>
    bool Any(Ask ask) const;
    Templates All(Templates (UiSceneSettingsBase::*list)(bool) const, bool isTablet) const;

    // Earlier entries take precedence, and null ones are skipped. The assets are shared, not
    // copied, so a replacement made through the aggregate is seen by others that hold the same
    // asset.
    std::vector<std::shared_ptr<UiSceneSettingsBase>> _uiSettingsList;
};

}  // namespace vellicor::ui
