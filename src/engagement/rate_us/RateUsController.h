#pragma once

#include "engagement/rate_us/RateUsLocalization.h"
#include "engagement/rate_us/RateUsLogicController.h"
#include "platform/helpdesk/IJexoZendesk.h"

namespace vellicor::storage {
class LocalStorage;
}  // namespace vellicor::storage
namespace vellicor::ui {
class IWindowsManager;
}  // namespace vellicor::ui

namespace vellicor::engagement::rate_us {

class IRateUsUiAdapter {
public:
    virtual ~IRateUsUiAdapter() = default;
    virtual ui::IWindowsManager& WindowsManager() = 0;  // in which the module opens its windows
};

// Opens the windows in the current scene.
class RateUsUIAdapterSimple : public IRateUsUiAdapter {
public:
    ui::IWindowsManager& WindowsManager() override;
};

// The module's entry: it asks the player for a rating, when its logic says so, in the way that is configured.
//
//     rateUs.Controller().RegisterEvent(RateEventType::Success);
//     rateUs.ShowRateDialog(RateUsAnalytics::Placement::core);
class RateUsController : public Object {
public:
    static constexpr int NativeDialogDelay = 500;  // milliseconds

    struct Services {
        std::shared_ptr<IRateUsUiAdapter> UiAdapter;
        Ref<core::IDataProvider> Preferences;
        Ref<platform::IConfigController> RemoteConfig;
        Ref<platform::IJexoUtils> Utils;
        Ref<platform::IJexoZendesk> HelpDesk;
        RateUsLocalizationFacade::Services Localization;
    };

    RateUsController(std::shared_ptr<RateUsConfig> defaultConfig, Services services, storage::LocalStorage& storage);

    void Initialize();
    bool IsInitialized() const { return _logic != nullptr; }

    // These return true if a prompt was shown. A forced one ignores the plan and the conditions, and isn't counted.
    bool ShowRateDialog(RateUsAnalytics::Placement placement);
    bool ShowRateDialogForced(RateUsAnalytics::Placement placement);
    void OpenFeedbackWindow();
    void MigrateFromCustomRate(const RateUsMigrationData& old) { Controller().MigrateFromCustomRate(old); }

    RateUsLogicController& Controller() const;  // throws before Initialize
    RateUsLocalizationFacade& LocalizationFacade() const { return *_localization; }
    INativeRateUsProvider& RateUsProvider() const { return *_provider; }
    platform::IJexoZendesk& Zendesk() const { return *_services.HelpDesk; }
    const RateUsLogicController::FailedReasons& LastFailedReasons() const { return Controller().LastFailedReasons(); }

private:
    void ShowRateUs(const RateUsConfig& config, RateUsAnalytics::Placement placement, RateUsAnalytics::Reason reason);
    RateUsAnalytics::Type GetRateType(RateUsMode mode) const;
    template <class Window>
    void OpenWindow(RateUsAnalytics::Placement placement, RateUsNoButtonMode noButtonMode = {});

    std::shared_ptr<RateUsConfig> _defaultConfig;
    Services _services;
    std::shared_ptr<INativeRateUsProvider> _provider;
    std::shared_ptr<RateUsDataWrapper> _record;
    std::shared_ptr<RateUsLocalizationFacade> _localization;
    std::unique_ptr<RateUsLogicController> _logic;
};

}  // namespace vellicor::engagement::rate_us
