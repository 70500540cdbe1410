#pragma once

#include "engine/drawing/Image.h"
#include "liveops/events/ui/EventThemes.h"

namespace vellicor::events {

// A rounded background in an event's colours.
struct CommonBackgroundSettings {
    struct GradientPoint {
        static void Describe(auto& fields) {
            fields.template Class<GradientPoint>();
            fields("key", &GradientPoint::ColorKey);
            fields("position", &GradientPoint::Position);
        }

        std::string ColorKey;
        float Position = 0;  // 0 at the bottom and 1 at the top; the first and the last always lie at the edges
    };

    static void Describe(auto& fields) {
        fields.template Class<CommonBackgroundSettings>();
        fields("fullCircle", &CommonBackgroundSettings::FullCircle);
        fields("halfCircle", &CommonBackgroundSettings::HalfCircle);
        fields("pixel", &CommonBackgroundSettings::PixelSprite);
        fields("ppu", &CommonBackgroundSettings::Ppu);
        fields("points", &CommonBackgroundSettings::Points);
    }

    std::shared_ptr<Sprite> FullCircle, HalfCircle;  // sliced: round at all corners, and round at the top
    std::shared_ptr<Sprite> PixelSprite;             // may be null
    float Ppu = 5.681818f;                           // the multiplier of the sliced sprites' pixels per unit
    std::vector<GradientPoint> Points;               // two of them run downwards, more than two upwards
};

class CommonPopupBackgroundScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonPopupBackgroundScriptable, Asset>();
        fields("background", &CommonPopupBackgroundScriptable::BackgroundSettings);
    }

    CommonBackgroundSettings BackgroundSettings;
};

// Paints its node, which has no other children, with such a background. A gradient with an unknown key stays white.
class CommonEventsPopupBackgroundController : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<CommonEventsPopupBackgroundController, Component>(); }

    // Replaces what it has painted before.
    void Initialize(const CommonBackgroundSettings& settings, const IFastThemesAccess& themes);

private:
    struct Band {
        float Start = 0, End = 1;
        std::optional<Color> Bottom, Top;
        std::shared_ptr<Sprite> Shape;
        float Ppu = 0;  // 0 for a shape that is not sliced
        bool IsUpsideDown = false;
    };

    void CreateGradientSegment(const Band& band);
};

}  // namespace vellicor::events
