/*
 * Looks up the menu's font on first use and keeps it in storage shared through the application;
 * while it is missing, each call looks again.
 */
#include "devtools/menu/PirkFontController.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"

namespace vellicor::devtools {

const std::shared_ptr<Font>& PirkFontController::CurrentFont() {
    struct MenuFont {
        std::shared_ptr<Font> Loaded;
    };
    std::shared_ptr<Font>& font = App().Shared<MenuFont>().Loaded;
    if (!font && App().GetAssets().Has<Font>(FontName)) font = App().GetAssets().Get<Font>(FontName);
    return font;
}

}  // namespace vellicor::devtools
