#pragma once

#include <any>
#include <functional>
#include <optional>
#include <vector>

#include "engine/Event.h"
#include "engine/TextForms.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Sprite.h"
#include "engine/tween/Ease.h"
#include "ui/windows/templates/TabBarButtonType.h"

// What the host tells the "me" window.
namespace vellicor::ui {

class MeWindowController;
struct MeWindowElementModel;

// The side padding of a row's page.
struct MeWindowElementContentPaddingSettings {
    static void Describe(auto& fields) {
        fields.template Class<MeWindowElementContentPaddingSettings>();
        fields("overridePadding", &MeWindowElementContentPaddingSettings::OverridePadding);
        fields("phone", &MeWindowElementContentPaddingSettings::PhoneValue);
        fields("tabletPortrait", &MeWindowElementContentPaddingSettings::TabletPortraitValue);
        fields("tabletLandscape", &MeWindowElementContentPaddingSettings::TabletLandscapeValue);
    }

    bool OverridePadding = false;  // else the window's defaults hold
    float PhoneValue = 0, TabletPortraitValue = 0, TabletLandscapeValue = 0;
};

// One row. The window keeps a row for as long as the host lists the same object.
struct MeWindowElementSettingsBase {
    static void Describe(auto& fields) {
        fields.template Class<MeWindowElementSettingsBase>();
        fields("controlTemplate", &MeWindowElementSettingsBase::ControlTemplate);
        fields("height", &MeWindowElementSettingsBase::Height);
        fields("sprite", &MeWindowElementSettingsBase::Sprite);
        fields("spriteBackColor", &MeWindowElementSettingsBase::SpriteBackColor);
        fields("title", &MeWindowElementSettingsBase::LocalizationKeyTitle);
        fields("subtitle", &MeWindowElementSettingsBase::LocalizationKeySubtitile);
        fields("groupId", &MeWindowElementSettingsBase::GroupId);
        fields("groupOrder", &MeWindowElementSettingsBase::GroupOrder);
        fields("contentTitle", &MeWindowElementSettingsBase::LocalizationKeyContentTitle);
        fields("showContentHeaderSeparator", &MeWindowElementSettingsBase::ShowContentHeaderSeparator);
        fields("customContentPadding", &MeWindowElementSettingsBase::CustomContentPadding);
    }
    virtual ~MeWindowElementSettingsBase() = default;

    std::shared_ptr<Template> ControlTemplate;  // "ui/me/row", "ui/me/big-row", "ui/me/divider" or "ui/me/space"
    float Height = 0;                           // buttons then take the height of their texts
    std::shared_ptr<engine::Sprite> Sprite;
    Color SpriteBackColor;
    std::string LocalizationKeyTitle, LocalizationKeySubtitile;
    int GroupId = 0;  // from 1 up; the rows of a group share one rounded card
    int GroupOrder = 0;

    std::function<void(MeWindowElementModel&)> PressActionDefault;      // before the page opens
    std::function<void(MeWindowElementModel&)> PressActionContentBack;  // the page's back button
    std::function<bool(MeWindowElementModel&)> GetControlAvailabilityFunc;
    // Returns a template with an AbstractWindowContent, or null for no page.
    std::function<std::shared_ptr<Template>(MeWindowElementModel&)> GetContentTemplateFunc;

    std::string LocalizationKeyContentTitle;
    bool ShowContentHeaderSeparator = true;
    MeWindowElementContentPaddingSettings CustomContentPadding;
    std::any ContentSettings;  // for the page's OnInit
};

struct MeWindowElementsSettings {
    std::shared_ptr<MeWindowElementSettingsBase> DefaultElement;  // its page opens by itself on tablets; may be null
    std::vector<std::shared_ptr<MeWindowElementSettingsBase>> ElementsList;
};

class IMeWindowAppStateSender {
public:
    virtual ~IMeWindowAppStateSender() = default;

    Event<> RequestUpdate;  // the window asks its rows' availability again

    virtual MeWindowElementsSettings GetElementsSettings(MeWindowController& controller) = 0;
    virtual void OnTabBarClick(TabBarButtonType type) = 0;
    virtual void OnClickSound() = 0;
    virtual void OnBack() = 0;  // the back key, with no page left to close
};

struct MeWindowLayoutSettings {
    // The rows' share of a tablet's width.
    float TabletPortraitScreenPartControls = 0.413f;
    float TabletLandscapeScreenPartControls = 0.313f;
    float PhonesDefaultPaddingContent = 16;
    float TabletPortraitDefaultPaddingContent = 16;
    float TabletLandscapeDefaultPaddingContent = 56;
    bool OverrideSorting = false;
    int SortingOrder = 0;
    bool IsFadeAnimation = true;
    float FadeAnimationDuration = 0.2f;
    Ease FadeAnimationEase = Ease::InOutQuad;
};

// The value that the window is opened with.
struct MeWindowSettings {
    Ref<IMeWindowAppStateSender> AppStateSender;
    std::shared_ptr<Template> TabBarTemplate;  // either may be null
    std::shared_ptr<Template> ToastTemplate;
    std::vector<TabBarButtonType> TabBarButtons;
    bool ShouldReopenContent = false;  // the page that was open last time opens again
    MeWindowLayoutSettings LayoutSettings = {};
    std::string ScreenId = {};
};

}  // namespace vellicor::ui
