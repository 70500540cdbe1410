/*
 * Moves one window over another when screens change: forward, the new window slides in over the
 * old; back, the old one slides out and uncovers the new. Each transition turns its direction into
 * an offset of one window size for SlideIn or SlideOut, which run the completion when the tween is
 * killed. The fading kind also has the window beneath play a blackout.
 */
#include "ui/windows/transitions/JexoTransition.h"

#include "engine/tween/Tween.h"

namespace vellicor::ui {

namespace {

// A window that names a content part has only that part moved; otherwise its whole rectangle
// moves.
Rectangle* ContentOf(Node* window) {
    auto* animated = window->Get<IAnimatedTransitionWindow>();
    Rectangle* content = animated ? animated->GetContent() : nullptr;
    return content ? content : window->GetRectangle();
}

// Where a window comes from, in sizes of itself; the way out leads to the opposite side.
Vec2 StartOf(JexoTransitionDirection direction) {
    switch (direction) {
        case JexoTransitionDirection::FromLeftToRight:
            return {-1, 0};
        case JexoTransitionDirection::FromRightToLeft:
            return {1, 0};
        case JexoTransitionDirection::UpToDown:
            return {0, 1};
        case JexoTransitionDirection::DownToUp:
            return {0, -1};
    }
    return {};
}

// The vertical signs are not those of the directions above: DownUp begins above the resting place,
// while DownToUp begins below it.
Vec2 StartOf(ESwipeAnimationType type) {
    switch (type) {
        case ESwipeAnimationType::FromLeftToRight:
            return {-1, 0};
        case ESwipeAnimationType::FromRightToLeft:
            return {1, 0};
        case ESwipeAnimationType::Down:
            return {0, -1};
        case ESwipeAnimationType::DownUp:
            return {0, 1};
    }
    return {};
}

// The end is told however the movement ends: a window may go while it moves.
std::shared_ptr<Tween> SlideIn(Rectangle* content, Vec2 from, float duration, Action onComplete) {
    content->SetAnchoredPosition(from);
    return Tween::AnchoredTo(content, {}, duration)->SetLink(content)->OnKill(std::move(onComplete));
}

std::shared_ptr<Tween> SlideOut(Rectangle* content, Vec2 to, float duration, Action onComplete) {
    return Tween::AnchoredTo(content, to, duration)
        ->SetLink(content)
        ->OnKill([content = Ref(content), onComplete = std::move(onComplete)] {
            // The completion runs first, so it can take the window off the screen before the
            // position is reset for its next use. It may also destroy the window, hence the check.
            Call(onComplete);
            if (content) content->SetAnchoredPosition({});
        });
}

}  // namespace

void JexoTransition::Transition(Node* oldWindow, Node* newWindow, Action onComplete) {
    Rectangle* oldContent = ContentOf(oldWindow);
    Vec2 start = StartOf(_direction) * oldContent->Size();
    std::shared_ptr<Tween> slide;
    if (_type == JexoTransitionType::Forward) {
        slide = SlideIn(ContentOf(newWindow), start, AnimationDuration, std::move(onComplete));
    } else if (_type == JexoTransitionType::Back) {
        oldWindow->SetAsLastSibling();
        // FromLeftToRight with a width of 400 gives a start of -400, so the old window leaves
        // towards 400.
        slide = SlideOut(oldContent, -start, AnimationDuration, std::move(onComplete));
    } else {
        throw std::out_of_range("type");
    }
    slide->SetEase(TransitionCurve())->SetUnscaled();
}

void JexoTransitionWithFading::Transition(Node* oldWindow, Node* newWindow, Action onComplete) {
    JexoTransition::Transition(oldWindow, newWindow, std::move(onComplete));
    // The window that stays in place gets the fade, with the same duration and curve as the slide
    // to keep them in step. Any other type has already thrown in the base call.
    Node* beneath = _type == JexoTransitionType::Forward ? oldWindow : newWindow;
    if (auto* window = beneath->Get<IAnimatedTransitionWindow>()) {
        window->PlayContentBlackoutFade(_type, AnimationDuration, TransitionCurve());
    }
}

void WindowSwipeTransitionForward::Transition(Node* oldWindow, Node* newWindow, Action onComplete) {
    // Moves the whole rectangle, not the content part that JexoTransition looks for.
    Vec2 start = StartOf(_animationType) * oldWindow->GetRectangle()->Size();
    SlideIn(newWindow->GetRectangle(), start, _duration, std::move(onComplete))->SetEase(Ease::OutQuart);
}

void WindowSwipeTransitionBack::Transition(Node* oldWindow, Node*, Action onComplete) {
    // The old window has to be on top to be seen leaving.
    oldWindow->SetAsLastSibling();
    Rectangle* window = oldWindow->GetRectangle();
    Vec2 start = StartOf(_animationType) * window->Size();
    SlideOut(window, -start, _duration, std::move(onComplete))->SetEase(Ease::OutQuart);
}

}  // namespace vellicor::ui
