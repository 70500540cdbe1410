#pragma once

#include "app/common/SceneSingleton.h"
#include "engine/Routine.h"
#include "engine/text/Text.h"

namespace vellicor::app {

// A tester's overlay that shows which interstitials are ready. Whether it is visible holds for the whole run.
class AdsLogs : public SceneSingleton<AdsLogs> {
public:
    static constexpr const char* Shipped = "ads/Logs";

    static void Describe(auto& fields) {
        fields.template Class<AdsLogs, SceneSingleton>();
        fields("text", &AdsLogs::_text);
    }

    // For the debug menu. The first call brings the overlay on stage.
    static bool IsVisible();
    static void Show(bool isVisible);

    void SetActive();  // toggles it
    void SetActive(bool active);
    static void ResetDelay();

    void OnEnabled() override;
    void OnDisabled() override { StopRoutines(); }

private:
    Routine KeepRefreshing();
    void Refresh();

    Ref<Text> _text;
};

}  // namespace vellicor::app
