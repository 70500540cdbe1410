#pragma once

#include "devtools/screenshots/ScreenCasterBase.h"

// Each of these has no actions, and changes nothing, while its feature is switched off.
namespace vellicor::devtools {

// Every greeting of the gallery, and every affirmation under a won picture.
class AffirmationScreenCaster : public ScreenCasterBase {
protected:
    Actions CreateIterationActions(IterationContext& context) override;
};

// The gallery's badge and the win's celebration, for streaks of ten lengths.
class DailyStreakScreenCaster : public ScreenCasterBase {
protected:
    Actions CreateIterationActions(IterationContext& context) override;
};

}  // namespace vellicor::devtools
