#pragma once

#include "ui/windows/popups/JexoPopupData.h"

namespace vellicor::goals {

// Says why a reward can't be had. The host gives the buttons their actions: close, and open the help.
struct TodaysGoalsPopupData : ui::JexoPopupData {
    enum class PopupReason { no_internet = 0, no_content = 1 };

    TodaysGoalsPopupData(const char* titleKey, const char* textKey, const char* screenId, PopupReason reason)
        : JexoPopupData(titleKey, textKey, screenId, {"common_ok", {}}), Reason(reason) {}

    PopupReason Reason;
};

}  // namespace vellicor::goals
