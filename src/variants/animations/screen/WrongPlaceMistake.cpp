/*
 * Plays a marker at a given position: it pulses while fading in, dissolves as sparks leave its
 * edge, and then destroys its node. Show prepares the material, the optional emitter and the whole
 * sequence, and Dissolve feeds each step of the dissolve to the shader and the emitter alike.
 */
#include "variants/animations/screen/WrongPlaceMistake.h"

#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Rectangle.h"
#include "engine/tween/Sequence.h"
#include "variants/animations/screen/GsAnimationsWrapper.h"

namespace vellicor::variants {

void WrongPlaceMistake::Show(Vec3 position) {
    constexpr float StepSeconds = 0.167f, DissolveSeconds = 0.667f, LingerSeconds = 1;
    ResetState(position);
    GetNode()->SetScale(1);
    Node* marker = _image->GetNode();
    marker->SetScale({0.5f, 0.5f, 1});
    _image->SetAlpha(0);
    Material& material = *_image->OwnMaterial();
    // The dissolve is a reveal run backwards, so 1 is the whole picture and 0 is nothing.
    material.SetFloat("_Progress", 1);
    RevealNoise::Get().ApplyTo(material);
    if (_particles) {
        _particles->GetNode()->SetLayer(GetNode()->Layer(), true);
        const RevealEdgeEmitter::Edge edge{_image->GetRectangle()->Local(), marker, material.GetFloat("_NoiseStrength"),
                                           material.GetFloat("_GlowWidth")};
        _emitter.emplace(*_particles, edge, _sparksPerSecond);
    }
    ProjectContext::GetInstance<GsAnimationsWrapper>()->NotifyWrongPlaceDisplayed();

    // The inherited member hides the type of the same name, hence the qualified call.
    Sequence = engine::Sequence::Make()->SetLink(this);
    // From 0.5 the marker grows to 1, shrinks to 0.8 and repeats that, in about 0.67 s altogether.
    for (const float scale : {1.0f, 0.8f, 1.0f, 0.8f}) {
        Sequence->Append(Tween::ScaleTo(marker, Vec3{scale, scale, 1}, StepSeconds)->SetEase(Ease::InOutQuad));
    }
    Sequence->Insert(0, Tween::FadeTo(_image, 1, StepSeconds)->SetEase(Ease::InOutQuad));
    auto dissolve = [self = Ref(this)](float progress) { self->Dissolve(progress); };
    Sequence->Append(Tween::Value(1.0f, 0.0f, DissolveSeconds, dissolve)->SetEase(Ease::Linear));
    Sequence->AppendCallback(this, [this] {
        if (_emitter) _emitter->Dispose();
    });
    // The sparks already shed get a second to fade before the node goes.
    Sequence->AppendInterval(LingerSeconds)->OnComplete(this, [this] { GetNode()->Destroy(); });
}

void WrongPlaceMistake::Dissolve(float progress) {
    _image->OwnMaterial()->SetFloat("_Progress", progress);
    if (_emitter) _emitter->Advance(progress, App().GetClock().DeltaTime());
}

}  // namespace vellicor::variants
