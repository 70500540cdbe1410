/*
 * Waits for the configuration controller and then switches the menu on if the configuration asks
 * for it. Switching on also enables the developer overrides of the ads manager and sends one
 * analytics report. A saved key remembers the report across runs, and a run with the menu disabled
 * deletes that key.
 */
#include "devtools/menu/PirkActivator.h"

#include "devtools/menu/PirkController.h"
#include "platform/ads/IAdsManager.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/config/IConfigController.h"
#include "platform/config/PirkConfigResolver.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::devtools {

namespace {

void ActivateIfConfigured() {
    constexpr const char* ReportedKey = "IsSendPirkAnalyticKey";
    const platform::WrapperSaveHelper saves(0);
    // Forgetting the report here means that a later enabling is reported again.
    if (!platform::WrappersPirkState::IsPirkEnable()) return saves.Delete(ReportedKey);
    if (PirkController::IsActive()) return;

    PirkController::SetActive(true);
    platform::WrapperContext::AddCallback<platform::IAdsManager>([](Ref<platform::IAdsManager> ads) {
        if (auto* overridable = dynamic_cast<platform::IDevOverridable*>(ads.Get())) overridable->EnableDevOverrides();
    });
    // A missing key, or a value other than "1", counts as not yet reported.
    if (std::string reported; saves.TryToRead(ReportedKey, reported) && reported == "1") return;
    platform::TalvenorAnalytics::WrappersException("pirk_enabled_by_config",
                                                   platform::HandledExceptionReason::logic_error);
    // Saved after the report, so that a report that throws is tried again in the next run.
    saves.Save(ReportedKey, std::string("1"));
}

}  // namespace

void PirkActivator::Initialize() {
    platform::WrapperContext::AddCallback<platform::IConfigController>([](Ref<platform::IConfigController>) {
        try {
            ActivateIfConfigured();
        } catch (const std::exception& error) {
            platform::TalvenorAnalytics::WrappersException(
                "pirk_activator", platform::HandledExceptionReason::logic_error, {}, error.what());
        }
    });
}

}  // namespace vellicor::devtools
