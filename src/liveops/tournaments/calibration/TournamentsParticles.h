#pragma once

#include "engine/Component.h"
#include "engine/Rectangle.h"

namespace vellicor::tournaments {

// Switches off the particles for which a tablet in landscape has no room.
class TournamentsCalibrationScreenParticleStateSetter : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsCalibrationScreenParticleStateSetter;
        fields.template Class<Self, Component>();
        fields("objectsToDisableInTabletLandscape", &Self::_objectsToDisableInTabletLandscape);
    }

    void Apply();

private:
    std::vector<Ref<Node>> _objectsToDisableInTabletLandscape;
};

// Places and scales its node for the device and the way in which it is held.
class TournamentsParticlesLayoutComponent : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsParticlesLayoutComponent;
        fields.template Class<Self, Component>();
        fields("phoneScale", &Self::_phoneScale);
        fields("phonePosition", &Self::_phonePosition);
        fields("tabletScale", &Self::_tabletScale);
        fields("tabletPosition", &Self::_tabletPosition);
        fields("tabletLandscapeScale", &Self::_tabletLandscapeScale);
        fields("tabletLandscapePosition", &Self::_tabletLandscapePosition);
    }

    void OnCreated() override;

private:
    void Apply();

    Vec3 _phoneScale{1, 1, 1}, _tabletScale{1.4f, 1.5f, 1}, _tabletLandscapeScale{1.25f, 1.3f, 1};
    Vec2 _phonePosition{0, -21}, _tabletPosition{0, -32}, _tabletLandscapePosition{0, -32};
};

}  // namespace vellicor::tournaments
