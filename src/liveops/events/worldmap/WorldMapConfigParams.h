#pragma once

#include <vector>

#include "engine/Describe.h"
#include "engine/Namespaces.h"

namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::worldmap {

// The world map's object in the remote configuration.
struct WorldMapConfigParams {
    int Enabled = 1, WidgetEnabled = 1, PromoWidgetEnabled = 1;
    int SegmentDays = 5;                            // over which the player's completed pictures are counted
    std::vector<int> SegmentMax = {5, 10, 20, 40};  // the most pictures of the segments 1 to 4

    static void Describe(auto& fields) {
        using Self = WorldMapConfigParams;
        fields.template Class<Self>();
        fields("enabled", &Self::Enabled, Public);
        fields("widget_enabled", &Self::WidgetEnabled, Public);
        fields("promo_widget_enabled", &Self::PromoWidgetEnabled, Public);
        fields("segment_days", &Self::SegmentDays, Public);
        fields("segment_max", &Self::SegmentMax, Public);
    }

    // A value that breaks its rule gives way to the default, and is reported once a run. The controller may be null.
    static WorldMapConfigParams Read(platform::IConfigController* config, bool isEnabledByDefault);

    bool IsEnabled() const { return Enabled == 1; }
    bool IsWidgetEnabled() const { return WidgetEnabled == 1; }
    bool IsPromoWidgetEnabled() const { return PromoWidgetEnabled == 1; }
    uint8_t GetSegment(int finishes) const;  // 1 to 5
};

}  // namespace vellicor::worldmap
