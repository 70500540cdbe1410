#pragma once

#include "engine/EnumNames.h"
#include "ui/windows/templates/MeWindowSettings.h"

// The authored rows and pages of the profile tab, in assets/settings/me.
namespace vellicor::screens {

enum class MeSettingsScriptableElementType {
    EmptySpace = 0,
    Divider = 1,
    Profile = 2,
    Awards = 3,
    MyCollection = 4,
    Settings = 5,
    HowToPlay = 6,
    Help = 7,
    AboutGame = 8,
    PrivacyRights = 9,
    PrivacyPreferences = 10,
    MyTickets = 13,
    GooglePlay = 14,
};

struct MeWindowElementSettingsExtended : ui::MeWindowElementSettingsBase {
    static void Describe(auto& fields) {
        fields.template Class<MeWindowElementSettingsExtended, MeWindowElementSettingsBase>();
        fields("action", &MeWindowElementSettingsExtended::ActionNameForAnalytics);
        fields("isDefaultOnTablet", &MeWindowElementSettingsExtended::IsDefaultOnTablet);
        fields("spriteBackKey", &MeWindowElementSettingsExtended::SpriteBackKey);
    }

    std::string ActionNameForAnalytics;
    bool IsDefaultOnTablet = false;  // the first such row has its page opened by itself
    std::string SpriteBackKey;       // the theme's colour behind the icon, in place of SpriteBackColor
};

struct MeSettingsScriptableElement {
    static void Describe(auto& fields) {
        fields.template Class<MeSettingsScriptableElement>();
        fields("type", &MeSettingsScriptableElement::ElementType);
        fields("row", &MeSettingsScriptableElement::Settings);
    }

    MeSettingsScriptableElementType ElementType = MeSettingsScriptableElementType::EmptySpace;
    MeWindowElementSettingsExtended Settings;
};

// The rows, from the top.
class MeSettingsScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<MeSettingsScriptable, Asset>();
        fields("elements", &MeSettingsScriptable::Elements);
    }

    std::vector<MeSettingsScriptableElement> Elements;
};

class MeSettingsPlatformScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<MeSettingsPlatformScriptable, Asset>();
        fields("ios", &MeSettingsPlatformScriptable::_ios);
        fields("android", &MeSettingsPlatformScriptable::_android);
    }

    const std::shared_ptr<MeSettingsScriptable>& Current() const { return _android; }

private:
    std::shared_ptr<MeSettingsScriptable> _ios, _android;
};

struct MeTemplateSetting {
    static void Describe(auto& fields) {
        fields.template Class<MeTemplateSetting>();
        fields("type", &MeTemplateSetting::Type);
        fields("content", &MeTemplateSetting::Content);
    }

    MeSettingsScriptableElementType Type = MeSettingsScriptableElementType::EmptySpace;
    std::string Content;  // the name of a template, which is loaded when its row is first pressed
};

// Which page a row opens on this kind of device.
class MeTemplateSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<MeTemplateSettings, Asset>();
        fields("phone", &MeTemplateSettings::TemplatesPhone);
        fields("tablet", &MeTemplateSettings::TemplatesTablet);
    }

    std::vector<MeTemplateSetting> TemplatesPhone, TemplatesTablet;

    bool HasTemplate(MeSettingsScriptableElementType type) const { return Find(type) != nullptr; }
    std::shared_ptr<Template> GetTemplate(MeSettingsScriptableElementType type) const;  // null if there is no entry

private:
    const MeTemplateSetting* Find(MeSettingsScriptableElementType type) const;
};

// The maker's addresses, to which the about page leads.
class MakerLinks : public Asset {
public:
    static constexpr const char* Shipped = "me/Links";

    static void Describe(auto& fields) {
        fields.template Class<MakerLinks, Asset>();
        fields("site", &MakerLinks::Site);
        fields("developerPage", &MakerLinks::DeveloperPage);
        fields("developerId", &MakerLinks::DeveloperId);
        fields("socialApp", &MakerLinks::SocialApp);
        fields("socialWeb", &MakerLinks::SocialWeb);
    }

    std::string Site;  // without a final slash
    std::string DeveloperPage, DeveloperId;
    std::string SocialApp, SocialWeb;
};

}  // namespace vellicor::screens
