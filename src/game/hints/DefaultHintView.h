#pragma once

#include "game/hints/HintViewAggregator.h"

namespace vellicor::game {

// What a hint button can show in its corner.
enum class HintSign { None, Amount, Video, Plus };

// Shows one sign and hides the others.
void ShowHintSign(HintView& hintView, HintSign sign, int availableHints);

// The number of hints; without any, the sign that an advert brings the next one. Free hints aren't counted.
class DefaultHintView : public IHintViewLogic {
public:
    bool CanShow(app::IAdsVellicorManager&, HintView&, int) override { return true; }
    void UpdateHintView(app::IAdsVellicorManager& ads, HintView& hintView, int availableHints) override;
};

}  // namespace vellicor::game
