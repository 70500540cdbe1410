/*
 * Adds the flask colours, the two templates and the watering can's figure to what an event skin
 * already holds, and names them for the engine in Describe.
 */
#pragma once

#include "engine/animation/SkeletonGraphic.h"
#include "liveops/events/kit/ui/EventSkin.h"
#include "liveops/events/watersort/game/WaterSortFlaskColorsData.h"

namespace vellicor::watersort {

// The skin of the event screen.
class WaterSortEventScreenScriptableData : public events::EventSkin {
public:
    // The names here need not match the members: "palette" stands for FlaskColorsData, for
    // example.
    static void Describe(auto& fields) {
        using Self = WaterSortEventScreenScriptableData;
        fields.template Class<Self, EventSkin>();
        fields("palette", &Self::FlaskColorsData);
        fields("flask", &Self::FlaskPrefab);
        fields("stream", &Self::StreamPrefab);
        fields("wateringCan", &Self::WateringCanSkeletonData);
    }

    WaterSortFlaskColorsData FlaskColorsData;
    std::shared_ptr<Template> FlaskPrefab, StreamPrefab;
    std::shared_ptr<SkeletonData> WateringCanSkeletonData;

    // Counted anew on each call, so it follows FlaskColorsData and is 0 while that has no colours.
    size_t PaletteSize() const { return FlaskColorsData.Colors.size(); }
};

}  // namespace vellicor::watersort
