#pragma once

#include <map>

#include "engine/animation/SkeletonGraphic.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"
#include "liveops/events/kit/ui/IncomeFlight.h"
#include "liveops/events/watersort/game/WaterSortFlaskColorsData.h"

namespace vellicor::watersort {

// The skin of the event screen: an event can look different with the same templates.
class WaterSortEventScreenScriptableData : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortEventScreenScriptableData;
        fields.template Class<Self, Asset>();
        fields("palette", &Self::FlaskColorsData);
        fields("flask", &Self::FlaskPrefab);
        fields("stream", &Self::StreamPrefab);
        fields("wateringCan", &Self::WateringCanSkeletonData);
        fields("sprites", &Self::Sprites);
        fields("materials", &Self::Materials);
        fields("animationParameters", &Self::AnimationParameters);
    }

    WaterSortFlaskColorsData FlaskColorsData;
    std::shared_ptr<Template> FlaskPrefab, StreamPrefab;
    std::shared_ptr<SkeletonData> WateringCanSkeletonData;
    // Both are keyed by the slots that the templates name.
    std::map<std::string, std::shared_ptr<Sprite>> Sprites;
    std::map<std::string, std::shared_ptr<Material>> Materials;
    events::IncomeFlightSettings AnimationParameters;  // of the moves that a video has paid

    size_t PaletteSize() const { return FlaskColorsData.Colors.size(); }
    // Fills every slot in the tree. A slot that the skin lacks keeps what its template gave it.
    void Dress(const Node& root) const;
};

// Marks the image or the particles beside it as a slot of the skin.
class WaterSortSkinned : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WaterSortSkinned, Component>();
        fields("slot", &WaterSortSkinned::Slot);
    }

    std::string Slot;
};

}  // namespace vellicor::watersort
