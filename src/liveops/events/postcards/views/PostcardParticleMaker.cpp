/*
 * Makes a particle instance under the camera and shows it in a raw image for as long as it lives.
 * SetupRawImageAndReferenceRect must come first, since the material and the rendering use the
 * instance and the rectangle that it stores.
 */
#include "liveops/events/postcards/views/PostcardParticleMaker.h"

#include "core/screen/ScreenUtils.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/RawImage.h"

namespace vellicor::postcards {

void PostcardParticleMaker::SetupRawImageAndReferenceRect(RawImage& rawImage, Rectangle& reference) {
    _rawImage = &rawImage;
    _referenceRect = &reference;
    RemoveParticles();
    // Without a landscape prefab the portrait one is used both ways.
    const bool isWide = ScreenUtils::IsLandscape() && _particleSystemLandscapePrefab;
    const Ref prefab = (isWide ? _particleSystemLandscapePrefab : _particleSystemPortraitPrefab).get();
    _particleSystemInstance = prefab->Instantiate<ui::ParticleSystemScaleSetter>(&*_targetCameraRoot);
    _particleSystemInstance->Setup(_targetCamera->Size());
}

void PostcardParticleMaker::SetMaterial(const std::shared_ptr<Material>& material) {
    for (Particles* particles : _particleSystemInstance->ParticleSystems()) particles->SetSharedMaterial(material);
}

bool PostcardParticleMaker::Initialize() {
    Vec2 size = _referenceRect->Size();
    // The longer side wins: 1024 by 768 becomes 1024 by 1024.
    if (_isSquareOnTablets && ScreenUtils::IsTablet()) size.x = size.y = std::max(size.x, size.y);
    _rawImage->GetRectangle()->SetSize(size);
    return RawImageUtils::Initialize();
}

void PostcardParticleMaker::RenderForSecondsFromParticles(bool isRealtime) {
    const Particles& first = *_particleSystemInstance->ParticleSystems().at(0);
    // A particle born at the very end still lives its full life: 2 of emission and 3 of life give
    // 5. Only the first system is measured, so it should be the one that lasts longest.
    RenderForSeconds(first.Duration + first.Lifetime.Highest(), isRealtime);
    _particleSystemInstance->PlayParticles(true);
}

void PostcardParticleMaker::OnOrientationChanged() {
    if (!_isSquareOnTablets) RemoveParticles();
}

void PostcardParticleMaker::RemoveParticles() {
    if (_particleSystemInstance) _particleSystemInstance->GetNode()->Destroy();
}

}  // namespace vellicor::postcards
