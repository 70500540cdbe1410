#pragma once

#include "devtools/screenshots/ScreenCasterBase.h"

// The casters of the menus. All but the first expect the game to stand in the menu scene.
namespace vellicor::devtools {

// The gallery with its sheets and popups, a level, and its win screen.
class MainScreenCaster : public ScreenCasterBase {
protected:
    Actions CreateIterationActions(IterationContext& context) override;
};

// The profile tab and its three pages.
class MeWindowScreenCaster : public ScreenCasterBase {
protected:
    Actions CreateIterationActions(IterationContext& context) override;
};

// The daily challenge's popups, calendar and cup.
class DcScreenCaster : public ScreenCasterBase {
protected:
    void IterationStartAction(const Action& defaultStart) override;
    Actions CreateIterationActions(IterationContext& context) override;
};

// The two alerts of the cloud.
class SyncScreenCaster : public ScreenCasterBase {
protected:
    void IterationStartAction(const Action& defaultStart) override;
    Actions CreateIterationActions(IterationContext& context) override;
};

// Names a picture for each language of the stores. It opens no prompt.
class RateUsScreenCaster : public ScreenCasterBase {
protected:
    Actions CreateIterationActions(IterationContext& context) override;
};

}  // namespace vellicor::devtools
