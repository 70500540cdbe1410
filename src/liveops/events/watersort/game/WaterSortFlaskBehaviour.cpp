/*
 * Animates one flask on top of records that have already changed. A pour starts in
 * RemoveColorAnimated of the giving flask, which flies, drains and returns in its own sequence,
 * and hands the receiving flask its share of the work through AddColorAnimated. The liquid itself
 * is left to the mesh effect, whose fills run apart from the flask's sequence. Initialize has to
 * come first, because the other methods read the setup and the stream it provides.
 */
#include "liveops/events/watersort/game/WaterSortFlaskBehaviour.h"

#include "ui/controls/Curves.h"

namespace vellicor::watersort {

namespace {

// The drain, the stream and the target's fill are all timed from the end of this flight.
constexpr float FlightDuration = 0.3f;
constexpr float FailStepDuration = 0.07f;
constexpr float StopperFadeDuration = 0.2f;
constexpr float StopperDropDuration = 0.65f;
constexpr int ShortPourPortions = 2;

}  // namespace

void WaterSortFlaskBehaviour::Initialize(Setup setup) {
    // The old sequence is completed while the old setup is still in place, since its callbacks
    // read it. What it leaves behind is then overwritten below.
    KillSequence();
    _setup = std::move(setup);
    if (!_stream) {
        _stream = _setup.Style->StreamPrefab->Instantiate<WaterSortFlaskStreamBehaviour>(_setup.StreamParent.Get());
    }
    _stream->GetNode()->SetActive(false);
    _stream->GetRectangle()->SetWidth(_setup.Size.x);

    GetRectangle()->SetSize(_setup.Size);
    GetRectangle()->SetAnchoredPosition(_setup.Position);
    GetNode()->SetRotation({});
    _shadow->SetAlpha(1);
    // The palette and the capacity have to be set before UpdateFlask, which draws with them.
    _meshEffect->Initialize(_setup.Style->Palette, _setup.Level->FlasksCapacity);
    UpdateFlask();
}

void WaterSortFlaskBehaviour::UpdateFlask() {
    _meshEffect->UpdateData(Data().Colors);
    _flaskStopper->GetNode()->SetActive(Data().IsCompleted);
}

void WaterSortFlaskBehaviour::OnDestroyed() {
    // The stream hangs under the parent given in the setup, so it is destroyed here explicitly.
    if (_stream) _stream->GetNode()->Destroy();
}

// The returned reference is kept alive by _sequence, so it must not be used after the next
// KillSequence.
Sequence& WaterSortFlaskBehaviour::BeginSequence() {
    KillSequence();
    _sequence = Sequence::Make()->SetLink(this);
    return *_sequence;
}

Action WaterSortFlaskBehaviour::Sound(Sounds sound) const {
    // The style is captured by itself, so a sound still waiting in a sequence keeps its style when
    // the setup is replaced.
    return [style = _setup.Style, sound] { style->PlaySound(sound); };
}

void WaterSortFlaskBehaviour::Select() {
    // Counted from the resting place, not from where the flask is now, so repeated calls do not
    // lift it higher.
    const float lifted = _setup.Position.y + _setup.Settings.AnimationFlaskOffset;
    BeginSequence()
        .AppendCallback(Sound(Sounds::WaterSortSelectFlask))
        ->Append(Tween::AnchoredYTo(this, lifted, SelectDuration)->SetEase(ui::Curves::Default()))
        ->Join(Tween::FadeTo(_shadow, 0, SelectDuration));
}

void WaterSortFlaskBehaviour::Deselect() {
    BeginSequence().AppendCallback(Sound(Sounds::WaterSortSelectFlask))->Append(ReturnToRest());
}

std::shared_ptr<Sequence> WaterSortFlaskBehaviour::ReturnToRest() {
    return Sequence::Make()
        ->Append(Tween::AnchoredTo(this, _setup.Position, SelectDuration)->SetEase(ui::Curves::Default()))
        ->Join(Tween::RotateTo(this, {}, SelectDuration)->SetEase(ui::Curves::Default()))
        ->Join(Tween::FadeTo(_shadow, 1, SelectDuration)->SetEase(Ease::InCubic));
}

void WaterSortFlaskBehaviour::Fail() {
    Sequence& shake = BeginSequence();
    // Read after BeginSequence, because completing an earlier shake puts the pivot back. Read
    // before, it could be the temporary centre, which would then be kept for good.
    const Vec2 pivot = GetRectangle()->Pivot();
    GetRectangle()->SetPivotInPlace({0.5f, 0.5f});
    shake.AppendCallback(Sound(Sounds::WaterSortSelectWrongFlask));
    for (float angle : _flaskFailRotationValues) {
        shake.Append(Tween::RotateTo(this, {0, 0, angle}, FailStepDuration)->SetEase(ui::Curves::Default()));
    }
    // Moving the pivot in place changes the anchored position too, so both are restored. The flask
    // would otherwise turn about its middle in the next pour.
    shake.OnKill(this, [this, pivot] {
        GetRectangle()->SetPivot(pivot);
        GetRectangle()->SetAnchoredPosition(_setup.Position);
    });
}

// Returns the pivot position that brings the pouring lip to the point. With the lip at (-40, 0),
// direction 1 and an angle of 90, the lip turns to (0, -40), so the pivot goes 40 above the point.
// Direction -1 mirrors the lip first.
Vec2 WaterSortFlaskBehaviour::PlaceWithLipAt(Vec2 point, float angle, int direction) const {
    const Vec3 lip = _lip->Position() * Vec3(static_cast<float>(direction), 1, 1);
    return point - (Quat::AroundZ(angle) * lip).XY();
}

// The flask turns about its lip while it drains, so that the stream falls straight into the target's mouth.
void WaterSortFlaskBehaviour::RemoveColorAnimated(WaterSortFlaskBehaviour& target, int direction, int count) {
    Sequence& pour = BeginSequence();
    GetNode()->SetAsLastSibling();

    // The record already lacks the poured portions, so they are added back for the start. With 2
    // left and a count of 2, the volume runs from 4 to 2 in 0.6 seconds.
    const auto after = static_cast<float>(Data().Colors.size()), before = after + static_cast<float>(count);
    const float drainTime = TransfuseDuration * static_cast<float>(count);
    const Vec2 spout = target.RestPosition() + Vec2{0, _setup.Settings.AnimationTransfuseOffset};
    const float firstAngle = _meshEffect->GetAngleForAnimation(before, direction);
    auto drain = [this, spout, direction](float volume) {
        const float angle = _meshEffect->GetAngleForAnimation(volume, direction);
        GetNode()->SetEuler({0, 0, angle});
        GetRectangle()->SetAnchoredPosition(PlaceWithLipAt(spout, angle, direction));
        _meshEffect->DrainTo(volume);
    };
    // This offset turns an anchored position into one in the space of the flask's parent. The
    // stream reads its lip in the space of its own parent, so the two spaces have to agree.
    const Vec2 anchor = GetNode()->Position().XY() - GetRectangle()->AnchoredPosition();
    auto stream = _stream->GetStreamSequence({.Lip = anchor + spout,
                                              .Surface = target.MeshEffect().Top()->GetNode(),
                                              .Direction = direction,
                                              .Duration = drainTime,
                                              .Colour = _meshEffect->Palette().Liquid(target.Data().Colors.back())});

    pour.Append(Tween::RotateTo(this, {0, 0, firstAngle}, FlightDuration)->SetEase(Ease::OutSine))
        ->Join(Tween::AnchoredTo(this, PlaceWithLipAt(spout, firstAngle, direction), FlightDuration)
                   ->SetEase(ui::Curves::Default()))
        ->Append(Tween::Value(before, after, drainTime, drain)->SetEase(Ease::Linear))
        ->Append(ReturnToRest())
        ->Insert(FlightDuration, stream);
    // The fill starts when the first drop lands and runs as long as the drain, so the liquid rises
    // at the speed at which it leaves.
    target.AddColorAnimated(FlightDuration + _stream->FallTime(), count);
}

void WaterSortFlaskBehaviour::AddColorAnimated(float delay, int count) {
    KillSequence();
    _meshEffect->AddColorAnimated(delay, Data().Colors.back(), count,
                                  Sound(count > ShortPourPortions ? Sounds::WaterSortPour3 : Sounds::WaterSortPour));
    // This has to follow the new fill, because FillTimeLeft then includes its delay and the
    // stopper waits until the last portion has arrived.
    if (Data().IsCompleted)
        BeginSequence().AppendInterval(_meshEffect->FillTimeLeft())->Append(FlaskStopperAnimation());
}

std::shared_ptr<Sequence> WaterSortFlaskBehaviour::FlaskStopperAnimation() {
    if (!_starParticles) {
        _starParticles =
            _starParticlesPrefab->Instantiate<WaterSortStarParticleSystemBehaviour>(_starParticlesParent.Get());
        _setup.Style->SetupSprites(*_starParticles->GetNode());
    }
    Rectangle* stopper = _flaskStopper->GetRectangle();
    // The stopper waits transparent, one height above its place, until the stars are over.
    // Completing the sequence early still leaves it opaque and at 0.
    stopper->SetAnchoredPosition({0, stopper->Size().y});
    stopper->GetNode()->SetActive(true);
    _flaskStopper->SetAlpha(0);

    auto burst = [this] {
        // The stars are authored for the flask size in the settings: a flask 90 wide against 120
        // there shows them at 0.75. The lower bound avoids a division by zero.
        _starParticles->SetScale(_setup.Size.x / std::max(_setup.Settings.FlaskSize.x, 1.f));
        _starParticles->Play();
    };
    return Sequence::Make()
        ->AppendCallback(this, burst)
        ->AppendCallback(Sound(Sounds::WaterSortFullFlask))
        ->AppendInterval(_starParticles->GetDuration())
        ->Append(Tween::FadeTo(_flaskStopper, 1, StopperFadeDuration)->SetEase(ui::Curves::Default()))
        ->Join(Tween::AnchoredYTo(stopper, 0, StopperDropDuration)->SetEase(ui::Curves::Default()))
        ->OnKill(_starParticles, &WaterSortStarParticleSystemBehaviour::Stop);
}

}  // namespace vellicor::watersort
