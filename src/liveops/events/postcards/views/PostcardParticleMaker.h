#pragma once

#include "engine/assets/Template.h"
#include "ui/effects/ParticleSystemScaleSetter.h"
#include "ui/windows/layout/RawImageUtils.h"

namespace vellicor::postcards {

// Films the confetti of a finished postcard far outside the screen, so that it can lie between the screen's parts.
class PostcardParticleMaker : public ui::RawImageUtils {
public:
    static void Describe(auto& fields) {
        using Self = PostcardParticleMaker;
        fields.template Class<Self, ui::RawImageUtils>();
        fields("portrait", &Self::_particleSystemPortraitPrefab);
        fields("landscape", &Self::_particleSystemLandscapePrefab);
        fields("squareOnTablets", &Self::_isSquareOnTablets);
    }

    // Makes fresh particles for the way in which the screen is held. The picture gets the size of the reference.
    void SetupRawImageAndReferenceRect(RawImage& rawImage, Rectangle& reference);
    void SetMaterial(const std::shared_ptr<Material>& material);  // of the fresh particles
    void RenderForSecondsFromParticles(bool isRealtime);  // until the last one has gone
    void OnOrientationChanged();

private:
    bool Initialize() override;
    void RemoveParticles();

    // Each holds a ParticleSystemScaleSetter. Without the second, the first serves both ways.
    std::shared_ptr<Template> _particleSystemPortraitPrefab, _particleSystemLandscapePrefab;
    bool _isSquareOnTablets = false;  // such a picture still covers the screen after a turn

    Ref<Rectangle> _referenceRect;
    Ref<ui::ParticleSystemScaleSetter> _particleSystemInstance;
};

}  // namespace vellicor::postcards
