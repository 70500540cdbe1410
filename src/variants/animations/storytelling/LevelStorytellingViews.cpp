/*
 * Plays the story of a level as an overlay or a toast. The base class fills in the texts, places
 * them, follows changes of orientation and starts a sequence that the subclass fills with tweens.
 * The view is destroyed when that sequence completes or when a tap begins, whichever is first.
 */
#include "variants/animations/storytelling/LevelStorytellingViews.h"

#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/input/Input.h"
#include "game/window/IGameWindowView.h"
#include "presentation/localization/ShowText.h"
#include "ui/controls/Curves.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::variants {

void LevelStorytellingViewBase::Play(const std::string& title, const std::string& description) {
    presentation::ShowText(*_titleLabel, title);
    presentation::ShowText(*_descriptionLabel, description);
    _animationStartTime = App().GetClock().Time();
    // Offsets are applied before Animate, so the animation starts from the layout for the present
    // orientation.
    ApplyOffsets(_textOffsets->Value());
    ProjectContext::GetInstance<ui::WindowsManager>()->OrientationChanged.Add(
        this, &LevelStorytellingViewBase::OnOrientationChanged);
    Animate(*Sequence::Make()->SetLink(this)->OnComplete(this, &LevelStorytellingViewBase::ForceHide));
}

void LevelStorytellingViewBase::OnUpdate() {
    if (!App().GetInput().TapBegan()) return;
    // Listeners are told before the view is destroyed. The times are subtracted as doubles and
    // only the short difference becomes a float, which keeps its precision when the clock has run
    // for long.
    OnClosedByTap(static_cast<float>(App().GetClock().Time() - _animationStartTime));
    ForceHide();
}

// ---- Overlay ----

// Its parent is the small place for messages, which moves with the layout; the overlay covers the whole screen.
void LevelStorytellingOverlayView::OnLateUpdate() {
    auto* window = GetInParents<game::IGameWindowView>();
    if (!window) return;
    const Rectangle& screen = *window->WindowsRoot();
    const Vec2 middle = screen.WorldBounds().Center();
    // Size and position are set again in each late update, since the parent may have moved in
    // between.
    GetRectangle()->SetSize(screen.Size());
    GetNode()->SetWorldPosition({middle.x, middle.y, 0});
}

void LevelStorytellingOverlayView::ApplyOffsets(const TextOffsetValues& offsets) {
    // Only the horizontal offsets change. A side offset of 40 moves the left edge in by 40 and the
    // right edge by -40, so the texts get 80 narrower.
    _textsContainer->SetOffsetMin({offsets.SideOffset, _textsContainer->OffsetMin().y});
    _textsContainer->SetOffsetMax({-offsets.SideOffset, _textsContainer->OffsetMax().y});
}

void LevelStorytellingOverlayView::Animate(Sequence& sequence) {
    constexpr float TextDelay = 0.4f, TextSeconds = 1.5f;
    _backgroundCanvasGroup->SetAlpha(0);
    sequence.Append(Tween::FadeTo(_backgroundCanvasGroup, 1, 1.3f)->SetEase(Ease::Linear));
    // The title starts 5 units above its place and the description 5 below, and both arrive at 0.4
    // + 1.5 = 1.9 s, after the background is full at 1.3 s.
    for (const auto& [label, offset] : {std::pair{_titleLabel, 5.0f}, {_descriptionLabel, -5.0f}}) {
        Rectangle* rectangle = label->GetRectangle();
        // The present position is the target, so it must be read before the label is shifted.
        const Vec2 end = rectangle->AnchoredPosition();
        label->SetAlpha(0);
        rectangle->SetAnchoredPosition({end.x, end.y + offset});
        sequence.Insert(TextDelay, Tween::AnchoredTo(rectangle, end, TextSeconds)->SetEase(ui::Curves::Default()));
        sequence.Insert(TextDelay, Tween::FadeTo(label, 1, TextSeconds)->SetEase(Ease::Linear));
    }
    sequence.AppendInterval(4)->Append(Tween::FadeTo(_canvasGroup, 0, 0.25f)->SetEase(Ease::Linear));
}

// ---- Toast ----

void LevelStorytellingToastView::ApplyOffsets(const TextOffsetValues& offsets) {
    GetRectangle()->SetAnchoredPosition({0, -offsets.ToastTopOffset});
}

// The card is opaque at 0.75 s and at full size at 1.2 s. On leaving, it is transparent at 3.36 s,
// before it has shrunk to nothing at 3.53 s, when the last tween ends.
void LevelStorytellingToastView::Animate(Sequence& sequence) {
    constexpr float InitialDelay = 0.5f, LeavingTime = 3.2f;
    const Curve& soft = ui::Curves::Default();
    _canvasGroup->SetAlpha(0);
    GetNode()->SetScale(0.85f);
    sequence.Insert(InitialDelay, Tween::FadeTo(_canvasGroup, 1, 0.25f)->SetEase(soft));
    sequence.Insert(InitialDelay, Tween::ScaleTo(GetNode(), 1, 0.7f)->SetEase(ui::Curves::Overshoot()));
    sequence.Insert(LeavingTime, Tween::ScaleTo(GetNode(), 0, 0.33f)->SetEase(soft));
    sequence.Insert(LeavingTime, Tween::FadeTo(_canvasGroup, 0, 0.16f)->SetEase(soft));
}

}  // namespace vellicor::variants
