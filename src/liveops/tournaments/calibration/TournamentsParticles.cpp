/*
 * Fits particles to the device and its orientation. One component waits for its owner to call
 * Apply, while the other follows orientation changes by itself.
 */
#include "liveops/tournaments/calibration/TournamentsParticles.h"

#include "core/screen/ScreenUtils.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tournaments {

void TournamentsCalibrationScreenParticleStateSetter::Apply() {
    // False only for a tablet in landscape; a phone keeps its particles either way.
    const bool hasRoom = !ScreenUtils::IsTablet() || !ScreenUtils::IsLandscape();
    for (const Ref<Node>& particles : _objectsToDisableInTabletLandscape) particles->SetActive(hasRoom);
}

void TournamentsParticlesLayoutComponent::OnCreated() {
    ui::WindowsManager::OrientationChangedStatic().AddCall(this, [this](ui::JexoScreenOrientation) { Apply(); });
    // The event tells only of later changes, so the first layout is set here.
    Apply();
}

void TournamentsParticlesLayoutComponent::Apply() {
    const auto pick = [](auto phone, auto portrait, auto landscape) {
        return !ScreenUtils::IsTablet() ? phone : ScreenUtils::IsLandscape() ? landscape : portrait;
    };
    GetRectangle()->SetAnchoredPosition(pick(_phonePosition, _tabletPosition, _tabletLandscapePosition));
    GetNode()->SetScale(pick(_phoneScale, _tabletScale, _tabletLandscapeScale));
}

}  // namespace vellicor::tournaments
