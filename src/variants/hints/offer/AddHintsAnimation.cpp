/*
 * Plays the reward flight as a chain of phases: Appear, Jump, Fly, BumpCount and Unfade, where the
 * end of one starts the next. Initialize has to come first and IsValid has to hold, since Play
 * uses the hint button without checking it. Prepare records what the run will change and moves the
 * button under the circle; Stop undoes this, both at the normal end and after an interruption.
 * _isPlaying marks the time in between, and a resize then returns and borrows the button anew.
 */
#include "variants/hints/offer/AddHintsAnimation.h"

#include "engine/Node.h"
#include "engine/Routine.h"
#include "ui/controls/Curves.h"

namespace vellicor::variants {

namespace {

constexpr float AddedHintsSwell = 1.5f;
constexpr float AddedHintsBend = 0.1f;  // of the flight's length, to its left

const Curve& Gentle() {
    static const Curve curve = CreateCurve(0.42f, 0, 0.58f, 1);
    return curve;
}

const Curve& HighJump() {
    return ui::Curves::FastOvershoot();
}

}  // namespace

void AddHintsAnimation::Initialize(AddHintsAnimationSettings settings) {
    // A run still under way has to give back its button through the old settings, before they are
    // replaced.
    Stop();
    _settings = std::move(settings);
    _circle->GetNode()->SetActive(false);
}

bool AddHintsAnimation::IsValid() const {
    return _settings.HintPositionCenter && _settings.HintView && _settings.HintPosition && _settings.HintCount > 0;
}

// ---- Before and after ----

void AddHintsAnimation::Play(Action updateHintView, Action onComplete, const Action& playFlySound) {
    _updateHintView = std::move(updateHintView);
    _onComplete = std::move(onComplete);
    Call(playFlySound);
    Prepare();
    Appear();
}

void AddHintsAnimation::Prepare() {
    // Stop puts these three values back, so they are read before a phase animates them.
    _fadeAlpha = _fade->Alpha();
    _circleFadeAlpha = _circleFade->Alpha();
    _bodyPosition = _body->GetNode()->Position();
    _root->SetAlpha(0);
    _root->GetNode()->SetScale(0);
    _rays->SetAlpha(0);
    // The last run left the body shrunk and faded and the count at zero, and Stop doesn't reset
    // them.
    for (CanvasGroup* part : {_body.Get(), _count.Get()}) {
        part->SetAlpha(1);
        part->GetNode()->SetScale(1);
    }
    _countText->SetText("+" + std::to_string(_settings.HintCount));

    const auto size = static_cast<float>(_settings.CircleSize);
    const Rectangle& button = *_settings.HintView->RectTransform();
    _circle->SetAnchors(button.AnchorMin(), button.AnchorMax());
    _circle->SetSize({size, size});
    _circleBackground->SetColor(_settings.CircleColor);
    _circle->GetNode()->SetActive(true);
    BorrowButton();
    _isPlaying = true;
    Call(_settings.OnBeforeAnimation);
}

void AddHintsAnimation::Stop() {
    // Makes a second call harmless, and calls OnAfterAnimation just once for a run that was
    // prepared.
    if (!std::exchange(_isPlaying, false)) return;
    SafeKill(_phase);
    SafeKill(_raysRotation);
    RestoreCount();
    ReturnButton();
    _circle->GetNode()->SetActive(false);
    Disable();
    // The window is used again.
    _fade->SetAlpha(_fadeAlpha);
    _circleFade->SetAlpha(_circleFadeAlpha);
    _body->GetNode()->SetPosition(_bodyPosition);
    Call(_settings.OnAfterAnimation);
}

void AddHintsAnimation::BorrowButton() {
    Node& button = *_settings.HintView->GetNode();
    // Index and position have a meaning only under the old parent, so they are taken before the
    // button moves.
    _borrowed = {button.Parent(), button.SiblingIndex(), button.GetRectangle()->AnchoredPosition(), button.Scale()};
    _circle->GetNode()->SetWorldPosition(_settings.HintPositionCenter->GetNode()->WorldPosition());
    button.SetParent(_circle->GetNode());
    _circleFade->GetNode()->SetAsLastSibling();
}

void AddHintsAnimation::ReturnButton() {
    if (!_settings.HintView) return;
    Node& button = *_settings.HintView->GetNode();
    if (!_borrowed.Parent) return button.Destroy();  // its screen is gone
    // The parent comes first, because the sibling index and the anchored position are relative to
    // it.
    button.SetParent(_borrowed.Parent.Get());
    button.SetSiblingIndex(_borrowed.SiblingIndex);
    button.GetRectangle()->SetAnchoredPosition(_borrowed.Position);
    button.SetScale(_borrowed.Scale);
}

void AddHintsAnimation::OnResized() {
    if (_isPlaying) StartRoutine(FollowLayout());
}

// The button's place may be a part of the button itself, so only its own bar can tell where it belongs now.
Routine AddHintsAnimation::FollowLayout() {
    co_await NextFrame();
    co_await NextFrame();
    // The run may have stopped during the two frames, and the button is then already back.
    if (!_isPlaying) co_return;
    ReturnButton();
    // Returning destroys a button whose old parent is gone, so the settings are checked again
    // before it is borrowed.
    if (!IsValid()) co_return;
    BorrowButton();
    _settings.HintView->GetNode()->SetWorldPosition(_settings.HintPosition->GetNode()->WorldPosition());
}

// ---- The phases ----

Sequence::Pointer AddHintsAnimation::NextPhase() {
    // The earlier phase isn't killed here, and Stop reaches just the latest one. A phase should
    // therefore start the next with its last step, as Appear does at 1.5 seconds.
    auto phase = Sequence::Make()->SetLink(this);
    _phase = phase;
    return phase;
}

void AddHintsAnimation::Appear() {
    NextPhase()
        ->Insert(0, Tween::FadeTo(_root, 1, 0.4f))
        ->Insert(0, Tween::ScaleTo(_root, 1, 0.6f)->SetEase(HighJump()))
        ->Insert(0, Tween::FadeTo(_circleFade, 0, 0.4f)->SetEase(Gentle()))
        ->InsertCallback(0.1f, this, [this] { _wave1->Play(); })
        ->InsertCallback(0.4f, this, [this] { _stars->Play(); })
        ->InsertCallback(0.4f, this, &AddHintsAnimation::RotateRays)
        ->Insert(0.4f, Tween::FadeTo(_rays, 1, 0.2f))
        ->InsertCallback(1.3f, this, [this] { _wave3->Play(); })
        ->InsertCallback(1.5f, this, &AddHintsAnimation::Jump);
}

void AddHintsAnimation::RotateRays() {
    // Zero would divide by zero below. The sign goes into the angle and the duration stays
    // positive: -20 gives -180 degrees in 9 seconds.
    if (_raysRotationSpeed == 0) return;
    _rays->GetNode()->SetRotation({});
    const Vec3 halfTurn{0, 0, std::copysign(180.0f, _raysRotationSpeed)};
    _raysRotation = Tween::RotateTo(_rays, halfTurn, 180 / std::abs(_raysRotationSpeed), Tween::Turn::Full)
                        ->SetEase(Ease::Linear)
                        ->SetLoops(-1);
}

// The rays are invisible from 0.4 + 0.2 = 0.6 seconds on, which is when their endless rotation is
// killed.
void AddHintsAnimation::Jump() {
    _stars->Stop();
    NextPhase()
        ->Insert(0, Tween::ScaleTo(_body, AddedHintsSwell, 0.6f)->SetEase(HighJump()))
        ->Insert(0, Tween::ScaleTo(_count, 0, 0.4f)->SetEase(Gentle()))
        ->Insert(0, Tween::FadeTo(_count, 0, 0.4f)->SetEase(Gentle()))
        ->Insert(0.4f, Tween::FadeTo(_rays, 0, 0.2f))
        ->InsertCallback(0.6f, this, [this] { SafeKill(_raysRotation); })
        ->InsertCallback(1.0f, this, &AddHintsAnimation::Fly);
}

void AddHintsAnimation::Fly() {
    const Rectangle* target = _settings.HintView->VideoIconContainer();
    if (!target) target = _settings.HintView->RectTransform();
    const Vec3 start = _body->GetNode()->WorldPosition();
    const Vec2 way = target->GetNode()->WorldPosition().XY() - start.XY();
    // The path passes through this point. For a way of (10, 0) it lies at (5, 1) from the start:
    // halfway, and a tenth of the length to the left.
    const Vec3 control = start + (way / 2 + Vec2{-way.y, way.x} * AddedHintsBend);
    const Tween::PathOptions path{.Kind = Tween::PathKind::CatmullRom, .In = Tween::Space::World};
    NextPhase()
        ->Append(Tween::PathTo(_body, {control, start + way}, 0.6f, path)->SetEase(Gentle()))
        ->Join(Tween::ScaleTo(_body, target->Size().y / _body->GetRectangle()->Size().y, 0.6f)->SetEase(Gentle()))
        ->OnComplete(this, &AddHintsAnimation::BumpCount);
}

void AddHintsAnimation::BumpCount() {
    // The button shows its new number before the count swells. The bump lasts from 0.1 to 0.4
    // seconds, so it outlasts the body's fade of 0.3.
    Call(_updateHintView);
    const auto phase = NextPhase()
                           ->Insert(0, Tween::FadeTo(_body, 0, 0.3f)->SetEase(Gentle()))
                           ->OnComplete(this, &AddHintsAnimation::Unfade);
    Rectangle* count = _settings.HintView->HintAmountContainer();
    if (!count) return;
    _countPivot = count->Pivot();
    phase->InsertCallback(0.1f, count,
                          [count] {
                              count->SetPivotInPlace({0.5f, 0.5f});
                          })
        ->Insert(0.1f, Tween::ScaleTo(count, AddedHintsSwell, 0.1f)->SetEase(Gentle()))
        ->Insert(0.2f, Tween::ScaleTo(count, 1, 0.2f)->SetEase(HighJump()));
}

void AddHintsAnimation::RestoreCount() {
    // Taking the pivot out lets Unfade and then Stop both call this, and the second call does
    // nothing.
    const std::optional<Vec2> pivot = std::exchange(_countPivot, std::nullopt);
    if (!pivot || !_settings.HintView) return;
    Rectangle& count = *_settings.HintView->HintAmountContainer();
    count.GetNode()->SetScale(1);
    count.SetPivotInPlace(*pivot);
}

void AddHintsAnimation::Unfade() {
    RestoreCount();
    NextPhase()->Insert(0.4f, Tween::FadeTo(_fade, 0, 0.2f)->SetEase(Ease::OutCubic))->OnComplete(this, [this] {
        // The button is back in its place before the callback runs, so the callback may close the
        // window.
        Stop();
        Call(std::exchange(_onComplete, {}));
    });
}

}  // namespace vellicor::variants
