#pragma once

#include "engine/Component.h"
#include "engine/Namespaces.h"

namespace vellicor::devtools {

// Which of the native modules' values a host's small view should show. The menu's own compact view ignores them.
struct WrapperSmallViewSettings {
    static constexpr const char* Key = "WrapperSmallViewSettings";

    bool Interstitial = true, Rewarded = true, Session = true, DaysAfterInstall = true, InstallDate = false;

    static const WrapperSmallViewSettings& GetSettings();
    static void Set(bool WrapperSmallViewSettings::*flag, bool isOn);  // saves the record if the flag changes

    static void Describe(auto& fields) {
        using Self = WrapperSmallViewSettings;
        fields.template Class<Self>();
        fields("_interstitial", &Self::Interstitial, Public);
        fields("_rewarded", &Self::Rewarded, Public);
        fields("_session", &Self::Session, Public);
        fields("_daysAfterInstall", &Self::DaysAfterInstall, Public);
        fields("_installDate", &Self::InstallDate, Public);
    }
};

// Fills the PirkFastMenu on its node with a switch for each of these settings.
class WrapperUiSettingsView : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<WrapperUiSettingsView, Component>(); }

    void OnStarted() override;
};

}  // namespace vellicor::devtools
