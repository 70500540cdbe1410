#pragma once

#include "engine/Object.h"
#include "game/deck/IDeckLayoutProvider.h"

namespace vellicor::game {

// The standard sizes of the deck, in canvas units.
class DeckLayoutProviderDefault : public Object, public IDeckLayoutProvider {
public:
    float GetPadding() override { return 25; }
    float GetSpacingX() override { return 15; }
    float GetSpacingY() override { return 15; }
    float GetCellHorizontalSize() override { return 100; }
    float GetCellVerticalSize() override;
};

}  // namespace vellicor::game
