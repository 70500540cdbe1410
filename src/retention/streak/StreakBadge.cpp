/*
 * Shows the streak badge on the main screen and keeps it up to date. The modifier listens to
 * StreakChanged between OnInitialize and OnUnInitialize, and a change while the screen is visible
 * simply runs OnShow again. OnShow decides whether the badge is needed, creates it on first use,
 * refreshes its text and restarts its animation.
 */
#include "retention/streak/StreakBadge.h"

#include "core/di/ProjectContext.h"
#include "retention/streak/DailyStreakController.h"

namespace vellicor::retention {

void StreakBadge::PlayAnimation() {
    // A restart first kills the old sequence, whose tweens would otherwise compete with the new
    // ones.
    KillAnimation();
    _text->SetAlpha(0);
    _image->SetAlpha(0);
    // The image grows to 1.1 in 0.23 seconds and settles at 1 in another 0.1, just as its 0.33
    // second fade ends.
    _image->GetNode()->SetScale(0);
    _appearing = Sequence::Make()
                     ->Insert(0, Tween::FadeTo(_text, 1, 0.5f))
                     ->Insert(0, Tween::FadeTo(_image, 1, 0.33f))
                     ->Insert(0, Tween::ScaleTo(_image, 1.1f, 0.23f)->SetEase(Ease::InOutSine))
                     ->Insert(0.23f, Tween::ScaleTo(_image, 1, 0.1f)->SetEase(Ease::InOutSine))
                     ->SetLink(this);
    _flame.StartSparks(*_appearing, 0);
    _flame.Light(*_appearing, 0);
}

void StreakBadge::KillAnimation() {
    SafeKill(std::exchange(_appearing, nullptr));
    _flame.StopSparks();
}

DailyStreakMainScreenModifier::DailyStreakMainScreenModifier(DailyStreakController& controller)
    : _controller(&controller) {}

void DailyStreakMainScreenModifier::OnInitialize(screens::MainWindowView&, screens::MainWindowAbObjects& abObjects) {
    _abObjects = &abObjects;
    _controller->StreakChanged.Add(this, &DailyStreakMainScreenModifier::OnStreakChanged);
}

void DailyStreakMainScreenModifier::OnUnInitialize() {
    // The controller may already be gone by now, so it is checked before the handler is removed.
    if (_controller) _controller->StreakChanged.Remove(this, &DailyStreakMainScreenModifier::OnStreakChanged);
    _abObjects = nullptr;
    _badge = nullptr;
    _isShown = false;
}

void DailyStreakMainScreenModifier::OnShow() {
    if (!_abObjects) return;
    // Set even when no badge is needed, so that a streak that begins while the screen is open
    // still makes it appear.
    _isShown = true;
    const bool isNeeded = _controller->NeedToShowStreakBadge();
    _abObjects->StreakPlace->GetNode()->SetActive(isNeeded);
    if (!isNeeded) {
        if (_badge) _badge->GetNode()->Destroy();
        return;
    }
    if (!_badge) _badge = CreateStreakBadge(*_abObjects->StreakPlace);
    if (!_badge) return;
    _badge->GetNode()->SetActive(true);
    _badge->UpdateStreakText();
    _badge->PlayAnimation();
}

void DailyStreakMainScreenModifier::OnHide() {
    _isShown = false;
    if (!_badge) return;
    _badge->KillAnimation();
    // The badge is only switched off, and the next OnShow uses it again.
    _badge->GetNode()->SetActive(false);
}

void DailyStreakMainScreenModifier::OnStreakChanged(int) {
    // A change behind a hidden screen needs no work, because OnShow reads the current text itself.
    // The number passed in is ignored for the same reason.
    if (_isShown) OnShow();
}

StreakBadge* DailyStreakMainScreenModifier::CreateStreakBadge(screens::SelectivePositionConstraint& place) const {
    place.IsConstraintActive = true;
    auto* badge = ProjectContext::GetInstance<app::OptionalObjectsProvider>()->Create<StreakBadge>(
        app::OptionalObjectType::DailyStreakBadge, place.GetNode());
    // The badge is optional. OnShow stops quietly when there is none and tries again the next
    // time.
    if (!badge) return nullptr;
    badge->Initialize([controller = _controller] { return controller->GetStreakText(); });
    badge->GetNode()->SetPosition({});
    return badge;
}

}  // namespace vellicor::retention
