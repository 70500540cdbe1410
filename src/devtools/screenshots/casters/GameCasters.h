#pragma once

#include "devtools/screenshots/ScreenCasterBase.h"

// The casters of the game screen and its variants.
namespace vellicor::devtools {

// The end of a level: the win animation, and the tooltip that follows it.
class AbAnimationNewScreenCaster : public ScreenCasterBase {
protected:
    Actions CreateIterationActions(IterationContext& context) override;
};

// Opens the first level, and takes no picture.
class EmojiScreenCaster : public ScreenCasterBase {
protected:
    Actions CreateIterationActions(IterationContext& context) override;
};

// The window that offers hints. It has no actions while the offer is switched off.
class HintOfferScreenCaster : public ScreenCasterBase {
protected:
    void IterationFinishAction(const Action& defaultFinish) override;
    Actions CreateIterationActions(IterationContext& context) override;
};

// Every text of a stage's celebration, and its two larger forms.
class StageCelebrationScreenCaster : public ScreenCasterBase {
protected:
    Actions CreateIterationActions(IterationContext& context) override;
};

}  // namespace vellicor::devtools
