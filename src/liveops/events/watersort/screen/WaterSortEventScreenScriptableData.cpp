/*
 * Puts the skin on a tree of nodes: the slot of each skinned part is looked up among the sprites
 * and the materials, and a part whose slot has no entry keeps its look.
 */
#include "liveops/events/watersort/screen/WaterSortEventScreenScriptableData.h"

#include "engine/drawing/Image.h"

namespace vellicor::watersort {

void WaterSortEventScreenScriptableData::Dress(const Node& root) const {
    for (const WaterSortSkinned* part : root.GetAllInChildren<WaterSortSkinned>(true)) {
        auto* image = part->Get<Image>();
        auto* drawable = part->Get<Drawable>();
        if (image && Sprites.contains(part->Slot)) image->SetSprite(Sprites.at(part->Slot));
        if (drawable && Materials.contains(part->Slot)) drawable->SetSharedMaterial(Materials.at(part->Slot));
    }
}

}  // namespace vellicor::watersort
