/*
 * Moves modals in and out by one of four routes, chosen from the direction and the open type.
 * Transition looks up the modal side of both windows, and the chosen route then places the
 * content, starts the slide and runs the fades of the window beneath. A plain window has no modal
 * side, so most routes check for null. The slide carries the caller's onComplete, and the other
 * animations run beside it without being waited for.
 */
#include "ui/windows/transitions/ModalWindowTransition.h"

#include "engine/tween/Tween.h"

namespace vellicor::ui {

namespace {

constexpr auto Forward = JexoTransitionType::Forward;
constexpr auto Back = JexoTransitionType::Back;

Rectangle* ContentOf(const Ref<IAnimatedModalWindow>& modal, Node* window) {
    Rectangle* content = modal ? modal->GetContent() : nullptr;
    return content ? content : window->GetRectangle();
}

// The end is told however the movement ends: a window may go while it moves.
void Slide(Rectangle* content, Vec2 to, Action onComplete) {
    Tween::AnchoredTo(content, to, ModalWindowTransition::AnimationDuration)
        ->SetEase(TransitionCurve())
        ->SetUnscaled()
        ->SetLink(content)
        ->OnKill(std::move(onComplete));
}

void SlideOut(Rectangle* content, Vec2 to, Action onComplete) {
    // The content returns to its resting place only after onComplete, so that the window can be
    // shown again later. By then the window may be gone, which is why a Ref is held and checked.
    Slide(content, to, [content = Ref(content), onComplete = std::move(onComplete)] {
        Call(onComplete);
        if (content) content->SetAnchoredPosition({});
    });
}

// Serves for growing too: BackNew passes 1 and 0 to bring a covered modal back to full size and to
// y 0.
void ShrinkTo(Rectangle* content, float scale, float y) {
    constexpr float Duration = ModalWindowTransition::AnimationDuration;
    Tween::ScaleTo(content, scale, Duration)->SetEase(TransitionCurve())->SetUnscaled()->SetLink(content);
    Tween::AnchoredYTo(content, y, Duration)->SetEase(TransitionCurve())->SetUnscaled()->SetLink(content);
}

}  // namespace

void ModalWindowTransition::Transition(Node* oldWindow, Node* newWindow, Action onComplete) {
    _oldModal = oldWindow->Get<IAnimatedModalWindow>();
    _newModal = newWindow->Get<IAnimatedModalWindow>();
    bool isChange = _openType == ModalOpenType::Change;
    // Checked before anything moves, so a bad open type leaves both windows where they were.
    if (!isChange && _openType != ModalOpenType::New) throw std::out_of_range("openType");
    if (_type == Forward) {
        isChange ? ForwardChange(newWindow, std::move(onComplete)) : ForwardNew(oldWindow, std::move(onComplete));
    } else if (_type == Back) {
        isChange ? BackChange(oldWindow, std::move(onComplete)) : BackNew(oldWindow, std::move(onComplete));
    } else {
        throw std::out_of_range("type");
    }
}

void ModalWindowTransition::ForwardNew(Node* oldWindow, Action onComplete) {
    Rectangle* content = _newModal->GetContent();
    _newModal->DisableBackground();
    // Starts one height of the old window below the resting place: with a height of 800 it rises
    // from y -800 to 0. The new window has to be a modal on this route; the old one needn't be.
    content->SetAnchoredPosition({0, -oldWindow->GetRectangle()->Size().y});
    Slide(content, {}, std::move(onComplete));
    // Over a plain window the modal brings its own dimming, and PlayBackgroundFade switches the
    // background on again. Over another modal it stays off.
    if (!_oldModal) return _newModal->PlayBackgroundFade(Forward, AnimationDuration, TransitionCurve());

    Rectangle* covered = _oldModal->GetContent();
    float height = covered->Size().y;
    // Scaling about the middle lowers the top edge by half the lost height, so that half is added
    // back, plus the part that looks out. With a height of 1000 at y 0, 25 + 12 / 0.95 gives a y
    // of about 37.6.
    ShrinkTo(covered, ScaleFactor,
             covered->AnchoredPosition().y + Offset / ScaleFactor + (height - height * ScaleFactor) / 2);
    // The delay of 0.15 and the fade of 0.15 together last as long as the slide, 0.3, so the
    // covered modal is fully dark just as the new one arrives. The modal may go during the delay,
    // hence the check.
    Tween::Call(NavigationBarColorChangedDelay, [modal = _oldModal] {
        if (modal) modal->PlayModalFullBlackout(Forward, NavigationBarColorChangedDuration, TransitionCurve());
    })->SetUnscaled();
}

void ModalWindowTransition::BackNew(Node* oldWindow, Action onComplete) {
    float height = oldWindow->GetRectangle()->Size().y;
    Rectangle* content = ContentOf(_oldModal, oldWindow);
    // The leaving window must be drawn over the one it uncovers while it slides down.
    oldWindow->SetAsLastSibling();
    if (_newModal) _newModal->EnableBackground();
    // If there is no modal beneath, PlayBackgroundFade below switches this background on again to
    // fade it out.
    if (_oldModal) _oldModal->DisableBackground();
    SlideOut(content, {0, -height}, std::move(onComplete));
    if (_newModal) {
        ShrinkTo(_newModal->GetContent(), 1, 0);
        _newModal->PlayModalFullBlackout(Back, NavigationBarColorChangedDuration, TransitionCurve());
    } else if (_oldModal) {
        _oldModal->PlayBackgroundFade(Back, AnimationDuration, TransitionCurve());
    }
}

void ModalWindowTransition::ForwardChange(Node* newWindow, Action onComplete) {
    Rectangle* content = ContentOf(_newModal, newWindow);
    content->SetAnchoredPosition({content->Size().x, 0});
    if (_newModal) {
        _newModal->DisableBackground();
        _newModal->SetMask(true);
    }
    // Until the slide ends the old modal's background is left alone; then the new one's takes
    // over. The callback holds its own Refs and not this object, since either window may go during
    // the slide.
    Slide(content, {}, [oldModal = _oldModal, newModal = _newModal, onComplete = std::move(onComplete)] {
        Call(onComplete);
        if (oldModal) oldModal->DisableBackground();
        if (newModal) newModal->EnableBackground();
        if (newModal) newModal->SetMask(false);
    });
    if (_oldModal) _oldModal->PlayModalContentBlackout(Forward, AnimationDuration, TransitionCurve());
}

void ModalWindowTransition::BackChange(Node* oldWindow, Action onComplete) {
    Rectangle* content = ContentOf(_oldModal, oldWindow);
    oldWindow->SetAsLastSibling();
    if (_oldModal) {
        _oldModal->DisableBackground();
        _oldModal->SetMask(true);
    }
    if (_newModal) _newModal->EnableBackground();
    // The mask goes off after the caller's onComplete but before SlideOut puts the content back at
    // zero.
    SlideOut(content, {content->Size().x, 0}, [oldModal = _oldModal, onComplete = std::move(onComplete)] {
        Call(onComplete);
        if (oldModal) oldModal->SetMask(false);
    });
    if (_newModal) _newModal->PlayModalContentBlackout(Back, AnimationDuration, TransitionCurve());
}

}  // namespace vellicor::ui
