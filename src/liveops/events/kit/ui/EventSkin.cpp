/*
 * Applies a skin by looking up the slot of each marked part in both maps, so one part can get a
 * sprite as well as a material.
 */
#include "liveops/events/kit/ui/EventSkin.h"

#include "engine/drawing/Image.h"

namespace vellicor::events {

void EventSkin::Dress(const Node& root) const {
    for (const EventSkinned* part : root.GetAllInChildren<EventSkinned>(true)) {
        auto* image = part->Get<Image>();
        auto* drawable = part->Get<Drawable>();
        if (image && Sprites.contains(part->Slot)) image->SetSprite(Sprites.at(part->Slot));
        if (drawable && Materials.contains(part->Slot)) drawable->SetSharedMaterial(Materials.at(part->Slot));
    }
}

}  // namespace vellicor::events
