/*
 * Starts the win screen's confetti and fits it to the screen. Confetti stays inactive until Play,
 * and the falling kind adjusts its width again whenever the view's orientation changes.
 */
#include "screens/win/parts/WinScreenConfetti.h"

#include "core/screen/ScreenUtils.h"
#include "screens/win/WinScreenView.h"

namespace vellicor::screens {

namespace {

// Every node gets the same scale of its own, so the effect multiplies with depth: at 0.5 a child
// ends up at a quarter.
void SetScaleOfTree(Node& node, float scale) {
    node.SetScale(scale);
    for (const auto& child : node.Children()) SetScaleOfTree(*child, scale);
}

}  // namespace

const Template& UiElementsParticleProvider::FallConfettiTemplate() const {
    return *Ref<Template>(core::ScreenUtils::IsLandscape() ? _landscapeConfettiTemplate : _portraitConfettiTemplate);
}

void WinScreenConfettiBase::OnCreated() {
    // The first activation may be that of Play.
    if (!_isPlaying) GetNode()->SetActive(false);
}

void WinScreenConfettiBase::Play() {
    // Must come before the activation, which may run OnCreated and would otherwise be undone
    // there.
    _isPlaying = true;
    GetNode()->SetActive(true);
}

void WinScreenConfetti::Play() {
    WinScreenConfettiBase::Play();
    UpdateShape();
    if (auto* view = GetInParents<WinScreenView>()) {
        // Removed first, so that playing again doesn't subscribe twice.
        view->OrientationChanged.RemoveAll(this);
        view->OrientationChanged.Add(this, &WinScreenConfetti::UpdateShape);
    }
}

void WinScreenConfetti::UpdateShape() {
    const float scale = _particles->GetNode()->Scale().x;
    // Divides the node's scale out: a reference 1000 wide at scale 2 gives a shape of 500. At
    // scale 0 the shape stays as it is.
    if (scale != 0) _particles->ShapeScale.x = _reference->Size().x / scale;
}

void WinScreenConfettiStars::OnCreated() {
    Node& effect = *_particles->GetNode();
    SetScaleOfTree(effect, effect.WorldScale().x * effect.Scale().x / ParticlesReferenceLossyScale);
    WinScreenConfettiBase::OnCreated();
}

}  // namespace vellicor::screens
