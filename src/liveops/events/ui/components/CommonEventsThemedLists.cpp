/*
 * Each Put looks up the key of one element in the event's themes and applies what it finds to the
 * element's target. If the target is missing or the key is unknown, nothing is touched, and the
 * template's own look stays.
 */
#include "liveops/events/ui/components/CommonEventsThemedLists.h"

#include "presentation/themes/ThemedVirtualComponents.h"

namespace vellicor::events {

void CommonEventsThemedColorList::Put(const presentation::ThemedColorData& element, const IFastThemesAccess& themes) {
    const std::optional<Color> color = themes.FindColor(element.Key);
    if (element.Graphic && color) presentation::ThemedColor{*color}.Put(*element.Graphic, element.UseAlpha);
}

void CommonEventsThemedSpriteList::Put(const presentation::ThemedSpriteData& element, const IFastThemesAccess& themes) {
    const std::optional<ThemeSprite> sprite = themes.FindSprite(element.Key);
    if (!element.Image || !sprite) return;
    presentation::ThemedSprite{sprite->Picture, sprite->Ppu}.Put(*element.Image, element.UsePPU);
    // This comes after the sprite is set, because the native size is that of the sprite that the
    // image then has.
    if (element.IsSetNativeSize) element.Image->SetNativeSize();
}

void CommonEventsThemedStateList::Put(const presentation::ThemedStateData& element, const IFastThemesAccess& themes) {
    const std::optional<bool> state = themes.FindState(element.Key);
    // `state` tests whether a value was found, not the value itself: a found false hides the node,
    // while an unknown key leaves it as it was.
    if (element.Object && state) element.Object->SetActive(*state);
}

}  // namespace vellicor::events
