#pragma once

#include <map>

#include "ui/windows/core/UiSceneSettingsBase.h"

namespace vellicor::engine {
class Canvas;
}

namespace vellicor::events {

// Whether a window has a sorting order of its own, and which.
struct SortingOverride {
    bool IsOverride = false;
    int Index = 0;

    SortingOverride Plus(int steps) const { return {IsOverride, Index + steps}; }
    void ApplyTo(Canvas& canvas) const;
};

// How the events' windows are sorted, and the templates of their cards and wallets on the win screen.
class EventCoreSettingsUiScriptable : public Asset {
public:
    static constexpr const char* Shipped = "events/Ui";

    static void Describe(auto& fields) {
        using Settings = EventCoreSettingsUiScriptable;
        fields.template Class<Settings, Asset>();
        fields("overrideSorting", &Settings::IsOverrideSorting);
        fields("sortingOrder", &Settings::SortingIndex);
        fields("overrideParticlesSortingLayer", &Settings::IsOverrideParticlesSortingLayer);
        fields("particlesSortingLayer", &Settings::ParticlesSortingLayer);
        fields("systemId", &Settings::SystemId);
        fields("bannerSystemId", &Settings::BannerSystemId);
        fields("baseWidget", &Settings::BaseWidgetTemplate);
        fields("promoWidgetContent", &Settings::PromoWidgetContentTemplate);
        fields("lockedWidgetContent", &Settings::LockedWidgetContentTemplate);
        fields("walletChips", &Settings::WalletChipsTemplate);
        fields("rewardBadge", &Settings::RewardBadgeTemplate);
    }

    bool IsOverrideSorting = false;
    int SortingIndex = 0;
    bool IsOverrideParticlesSortingLayer = false;
    int ParticlesSortingLayer = 0;
    uint32_t SystemId = 0;  // the first number in the ids of cards and wallets
    uint32_t BannerSystemId = 1000;
    std::shared_ptr<Template> BaseWidgetTemplate, PromoWidgetContentTemplate, LockedWidgetContentTemplate;
    std::shared_ptr<Template> WalletChipsTemplate, RewardBadgeTemplate;
};

// Knows the windows that each event type and each event bring, and which event is current.
class EventsUiSceneSettingsProcessor : public Object {
public:
    using Settings = std::shared_ptr<ui::UiSceneSettingsBase>;

    void SetCurrent(uint32_t eventType, uint32_t eventId);
    void AddSettingsSub(uint32_t eventType, Settings settings);
    void AddSettingsEvent(uint32_t eventType, uint32_t eventId, Settings settings);
    void RemoveSettingsEvent(uint32_t eventType, uint32_t eventId);

    // Returns the settings of the current event and then those of its type, as far as there are any.
    std::vector<Settings> Current() const;

private:
    struct EventTypeSettings {
        Settings SelfSettings;
        std::map<uint32_t, Settings> EventsSettings;
    };

    std::map<uint32_t, EventTypeSettings> _subsSettings;
    uint32_t _currentEventType = 0, _currentEventId = 0;  // 0 stands for no event
};

// The windows of all events, as both scenes see them: those of the current event, then those of its type, and last the
// common popups that the asset lists. It has no windows while the framework is off.
class EventCoreSettingsSceneScriptable : public ui::UiSceneSettingsBase {
public:
    static constexpr const char* Shipped = "events/SharedWindows";

    static void Describe(auto& fields) {
        fields.template Class<EventCoreSettingsSceneScriptable, ui::UiSceneSettingsBase>();
        fields("vcsPhone", &EventCoreSettingsSceneScriptable::VcsPhone);
        fields("vcsTablet", &EventCoreSettingsSceneScriptable::VcsTablet);
    }

    Templates VcsPhone, VcsTablet;  // a tablet falls back to the phone's

    void SetProcessor(Ref<EventsUiSceneSettingsProcessor> processor) { _processor = std::move(processor); }

    using UiSceneSettingsBase::GetTemplate;
    TemplatePointer GetViewController(const ClassInfo& type, bool isTablet) const override;
    TemplatePointer GetTemplate(const ClassInfo& type, bool isTablet) const override;
    TemplatePointer GetView(const ClassInfo& type, bool isTablet, ui::JexoScreenOrientation orientation) const override;

    // The templates belong to the events' packages, so they are neither replaced nor listed.
    bool ReplaceTemplate(const ClassInfo&, const TemplatePointer&, bool) override { return false; }
    bool ReplaceViewController(const ClassInfo&, const TemplatePointer&, bool) override { return false; }
    bool ReplaceView(const ClassInfo&, const TemplatePointer&, bool) override { return false; }
    Templates GetAllVc(bool) const override { return {}; }
    Templates GetAllView(bool) const override { return {}; }
    Templates GetAllTemplates(bool) const override { return {}; }

private:
    TemplatePointer AskCurrent(const std::function<TemplatePointer(const UiSceneSettingsBase&)>& ask) const;

    Ref<EventsUiSceneSettingsProcessor> _processor;
};

}  // namespace vellicor::events
