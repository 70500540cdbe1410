#pragma once

#include "engine/Component.h"
#include "engine/TextForms.h"

namespace vellicor::engine {
class CanvasScaler;
}  // namespace vellicor::engine

namespace vellicor::ui {

// Gives the canvas of a windows manager the size that its screens are designed for, by the kind of device and the way
// it is held. Screens tell tall phones from others by the height of this reference.
class CanvasScalerUtil : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<CanvasScalerUtil, Component>();
        fields("phone", &CanvasScalerUtil::DefaultPhoneReferenceResolution);
        fields("phoneLandscape", &CanvasScalerUtil::DefaultPhoneLandscapeReferenceResolution);
        fields("tallPhone", &CanvasScalerUtil::DefaultTallPhoneReferenceResolution);
        fields("tallPhoneLandscape", &CanvasScalerUtil::DefaultTallPhoneLandscapeReferenceResolution);
        fields("tablet", &CanvasScalerUtil::DefaultTabletReferenceResolution);
        fields("tabletLandscape", &CanvasScalerUtil::DefaultTabletLandscapeReferenceResolution);
    }

    Vec2 DefaultPhoneReferenceResolution{375, 667};
    Vec2 DefaultPhoneLandscapeReferenceResolution{667, 375};
    Vec2 DefaultTallPhoneReferenceResolution{375, 812};
    Vec2 DefaultTallPhoneLandscapeReferenceResolution{812, 375};
    Vec2 DefaultTabletReferenceResolution{768, 1024};
    Vec2 DefaultTabletLandscapeReferenceResolution{1024, 768};

    void ApplyReferenceResolution();

    void OnCreated() override;

private:
    Ref<CanvasScaler> _canvasScaler;
};

}  // namespace vellicor::ui
