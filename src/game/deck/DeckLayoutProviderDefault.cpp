#include "game/deck/DeckLayoutProviderDefault.h"

#include "core/screen/ScreenUtils.h"

namespace vellicor::game {

// Only an upright tablet has the room for taller pieces.
float DeckLayoutProviderDefault::GetCellVerticalSize() {
    return ScreenUtils::IsTablet() && !ScreenUtils::IsLandscape() ? 70 : 56;
}

}  // namespace vellicor::game
