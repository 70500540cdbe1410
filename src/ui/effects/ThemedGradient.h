#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/drawing/TwoColorGradient.h"
#include "presentation/themes/IColorSource.h"

namespace vellicor::ui {

// Gives a two-colour gradient its colours by theme keys:
//
//     <Image/><TwoColorGradient/><ThemedGradient top="sky" bottom="sky_deep"/><RoundedCorners radius="20"/>
//
// A background that is brightest in the middle is two of them, with the keys swapped.
class ThemedGradient : public Component, public presentation::IColorSourceUser {
public:
    // What a key that the source lacks does.
    enum class Missing { KeepsAll, KeepsItsOwn, IsClear };

    static void Describe(auto& fields) {
        fields.template Class<ThemedGradient, Component>();
        fields("gradient", &ThemedGradient::Gradient);
        fields("top", &ThemedGradient::TopKey);
        fields("bottom", &ThemedGradient::BottomKey);
        fields("solidState", &ThemedGradient::SolidStateKey);
        fields("solid", &ThemedGradient::SolidKey);
        fields("frame", &ThemedGradient::Frame);
        fields("frameKey", &ThemedGradient::FrameKey);
        fields("missing", &ThemedGradient::WhenMissing);
        fields("followsTheme", &ThemedGradient::FollowsTheme);
        fields("waitsForSource", &ThemedGradient::WaitsForSource);
    }

    Ref<TwoColorGradient> Gradient;  // by default the first one on or below the node
    std::string TopKey, BottomKey;
    std::string SolidStateKey, SolidKey;  // while the source's flag is on, both ends take the solid colour
    Ref<Graphic> Frame;                   // optional: a graphic that is coloured together with the gradient
    std::string FrameKey;
    Missing WhenMissing = Missing::KeepsAll;
    bool FollowsTheme = true;
    bool WaitsForSource = false;  // the template's colours stay until SetColorSource

    void SetColorSource(std::shared_ptr<const presentation::IColorSource> source) override;
    void Apply();

    void OnCreated() override;

private:
    std::shared_ptr<const presentation::IColorSource> _source;
};

}  // namespace vellicor::ui
