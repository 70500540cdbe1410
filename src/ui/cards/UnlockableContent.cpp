/*
 * Covers a content's face with a locked state and later plays the change back to the face as one
 * sequence. CreateLockedContent hides the face, UpdateContentSize measures whichever of the two is
 * shown, and LaunchUnlockAnimation either moves the slider or builds the unlock. AnimateUnlock
 * begins with the locked state's own sequence and keeps it in _sequence, into which the Add
 * methods insert their parts at times counted from its start. IsLocked decides between the two
 * states, and it already turns false when the unlock begins.
 */
#include "ui/cards/UnlockableContent.h"

#include "engine/assets/Template.h"
#include "ui/cards/CardTools.h"
#include "ui/cards/JexoBaseWidgetController.h"

namespace vellicor::ui::cards {

using namespace AnimationConstants;

namespace {

constexpr float DipStart = WidgetStateChangePromoStateStartScale;
constexpr float LockFadeStart =
    WidgetDefaultStartAnimationDelay + WidgetStateChangeProgressDuration + WidgetStateChangeLockedStateStartHideDelay;

// The pop and the wobble in which it settles.
Sequence::Pointer Pop(Node* node, float peak, float trough, Easing rising, float mirror = 1) {
    // The mirror reaches x alone, so a node that starts flipped stays flipped through the four
    // tweens: with -1 it settles at (-1, 1, 1).
    auto to = [&](float scale, float seconds) { return Tween::ScaleTo(node, Vec3(mirror * scale, scale, 1), seconds); };
    return Sequence::Make()
        ->Append(to(peak, WidgetStateChangeScaleDurationPhase2)->SetEase(rising))
        ->Append(to(1, WidgetStateChangeScaleDurationPhase3)->SetEase(WidgetStateChangeEase34))
        ->Append(to(trough, WidgetStateChangeScaleDurationPhase4)->SetEase(WidgetStateChangeEase34))
        ->Append(to(1, WidgetStateChangeScaleDurationPhase5)->SetEase(WidgetStateChangeEase5));
}

// Keeps a layer at its own height while the content's changes.
void PinToTop(Rectangle& layer, float height) {
    layer.SetInsetAndSize(Edge::Top, 0, height);
}

}  // namespace

void UnlockableContent::CreateLockedContent(const std::shared_ptr<JexoPromoWidgetContentData>& promo, LockedLook look) {
    // A LockedState that is already set marks a repeated call, which would otherwise instantiate a
    // second one over the first.
    if (LockedState || !LockedStatePrefab || !promo || !promo->LockedStateData) return;
    if (promo->Type == JexoPromoWidgetType::DefaultPromo) return;
    _type = promo->Type;
    _hasAnimation = true;
    Node* parent = LockedParent ? LockedParent.Get() : ContentRoot->GetNode();
    LockedState = LockedStatePrefab->Instantiate<JexoPromoWidgetLockedStateContent>(parent);
    LockedState->WidgetController = WidgetController;
    if (look == LockedLook::OwnBackground) {
        LockedState->OnInit(promo);
    } else {
        LockedState->InitLockedState(promo->LockedStateData, promo->GetTextColors());
    }
    Face->GetNode()->SetActive(false);
    WidgetController->Button->GetNode()->SetActive(false);
}

void UnlockableContent::UpdateContentSize() {
    // The locked state has to update its size first, because the next line reads its
    // CalculatedHeight.
    if (IsLocked()) LockedState->UpdateContentSizeLockedState();
    CalculatedHeight = IsLocked() ? LockedState->CalculatedHeight : MeasureFace();
}

void UnlockableContent::LaunchUnlockAnimation(Action onComplete) {
    if (!IsLocked()) {
        Call(onComplete);
    } else if (_type == JexoPromoWidgetType::Locked) {
        // Moving the slider does not unlock: _isUnlocked stays false, so IsLocked still holds
        // afterwards and the locked height remains the valid one.
        _sequence = LockedState->AnimateSlider(std::move(onComplete));
    } else {
        AnimateUnlock(std::move(onComplete));
    }
}

void UnlockableContent::DropLock() {
    if (!IsLocked()) return;
    // The flag is set before the kill below, so a completion callback that runs during the kill
    // already finds IsLocked false.
    _isUnlocked = true;
    LockedState->GetNode()->SetActive(false);
    Face->GetNode()->SetActive(true);
    SafeKill(_sequence, true);
}

void UnlockableContent::AnimateUnlock(Action onComplete) {
    _isUnlocked = true;
    UnlockStyle style = GetUnlockStyle();
    _sequence = LockedState->AnimateChangeState();
    // Duration() is read before anything is inserted, so it is the length of the locked state's
    // own animation. The fixed timeline ignores that length and pops when the dip ends: a dip from
    // 0.85 s that lasts 0.2 s gives 1.05 s.
    float popAt = style.Times == UnlockStyle::Timeline::Appended ? _sequence->Duration()
                                                                 : DipStart + WidgetStateChangeScaleDurationPhase1;
    _sequence
        ->Insert(DipStart,
                 Tween::ScaleTo(ContentRoot, WidgetStateChangeScaleRectPhase1, WidgetStateChangeScaleDurationPhase1)
                     ->SetEase(WidgetStateChangeEase1))
        ->Insert(popAt, Pop(ContentRoot->GetNode(), WidgetStateChangeScaleRectPhase2, WidgetStateChangeScaleRectPhase4,
                            style.Default));
    // AddFace activates the face before AddHeight measures it, so the layout is done on an active
    // node.
    AddFace(style, popAt);
    AddHeight(style, popAt);
    if (style.ShowsButton && WidgetController->Data->ButtonData) AddButton(style, popAt);
    _sequence->OnComplete(std::move(onComplete));
}

void UnlockableContent::AddFace(const UnlockStyle& style, float popAt) {
    constexpr float Duration = WidgetStateChangeScaleDurationPhase2;
    // The alpha drops to 0 before the node is activated, or the face would be visible in full
    // until the pop.
    Face->SetAlpha(0);
    Face->GetNode()->SetActive(true);
    _sequence->Insert(popAt, Tween::FadeTo(Face, 1, Duration)->SetEase(style.Default));
    if (style.Times != UnlockStyle::Timeline::FixedTimes) return;

    _sequence->InsertCallback(LockFadeStart, LockedState, [this] { LockedState->MaskImage->SetColor(White); });
    if (!FaceBackground) return;
    // The tween's target is the background's present alpha, so it must be read before the next
    // line sets that alpha to 0. In the other order the background would fade to 0 and stay
    // invisible.
    _sequence->Insert(popAt, Tween::FadeTo(FaceBackground, FaceBackground->Alpha(), Duration)->SetEase(style.Default));
    FaceBackground->SetColor(White.WithAlpha(0));
}

void UnlockableContent::AddButton(const UnlockStyle& style, float popAt) {
    JexoWidgetButton& button = *WidgetController->Button;
    button.GetNode()->SetActive(true);
    button.UpdateText();
    button.ButtonCanvasGroup->SetAlpha(0);

    // The button hangs on the header's right edge, but should grow from its middle.
    Rectangle* rect = button.ButtonRect.Get();
    // Moving the pivot from the right edge to the middle would shift the button, so x is corrected
    // by half its width: a button 200 wide at x = 0 gets x = -100 and stays where it was.
    rect->SetPivot({0.5f, 0.5f});
    rect->SetAnchoredPosition({-rect->Size().x / 2, rect->AnchoredPosition().y});
    auto resetButtonPivot = WhileAlive(rect, [rect] {
        Vec2 position = rect->AnchoredPosition();
        rect->SetPivot({1, 0.5f});
        rect->SetAnchoredPosition({0, position.y});
    });
    // The same reset is passed for both outcomes. It sets fixed values and keeps y, so running it
    // twice changes nothing more.
    OnEnd(*_sequence, resetButtonPivot, resetButtonPivot);

    float mirror = style.MirrorsButton && IsArabicLanguage() ? -1 : 1;
    constexpr float Start = WidgetStateChangeScaleButtonPhase1;
    // The start scale carries the same sign as the pop's targets. With different signs x would
    // pass through 0 and the button would turn over while it grows.
    rect->GetNode()->SetScale({mirror * Start, Start, 1});
    _sequence
        ->Insert(popAt, Pop(rect->GetNode(), WidgetStateChangeScaleButtonPhase2, WidgetStateChangeScaleButtonPhase4,
                            style.Default, mirror))
        ->Join(
            Tween::FadeTo(button.ButtonCanvasGroup, 1, WidgetStateChangeScaleDurationPhase2)->SetEase(style.Default));
}

void UnlockableContent::AddHeight(const UnlockStyle& style, float popAt) {
    float from = LockedState->CalculatedHeight, to = MeasureFace();
    if (style.Times == UnlockStyle::Timeline::FixedTimes) {
        // Both layers get a fixed height, since the content's height changes beneath them. The
        // face has its final height from the start and is stretched to the content again once the
        // sequence completes.
        PinToTop(*LockedState->GetRectangle(), from);
        PinToTop(*Face->GetRectangle(), to);
        _sequence->OnComplete(Face, [this] { Face->GetRectangle()->Stretch(); });
    }
    float start = WidgetStateChangeLayoutDelay, duration = WidgetStateChangeLayoutDuration;
    if (style.Height == UnlockStyle::HeightMove::WithDip) start = DipStart;
    // Here the height moves during the first swell of the pop and takes just as long. On the
    // appended timeline it therefore starts at 1.1 s instead of 1.61 s.
    if (style.Height == UnlockStyle::HeightMove::WithPop) {
        start = popAt;
        duration = WidgetStateChangeScaleDurationPhase2;
    }
    // Each step stores the height before asking for a new layout, because GetContentHeight returns
    // CalculatedHeight.
    auto setHeight = WhileAlive(this, [this](float height) {
        CalculatedHeight = height;
        WidgetController->UpdateLayout();
    });
    _sequence->Insert(start, Tween::Value(from, to, duration, setHeight)->SetEase(style.Default));
}

}  // namespace vellicor::ui::cards
