/*
 * Shows a stretch of a chapter's levels in a fixed row of elements and hides the row when the
 * chapter ends. SetProgress picks the stretch and gives each element one of three looks, all of
 * which pass through ShowOnly. That also restores the scale and alpha that CreateHideAnimation
 * takes to 0.
 */
#include "liveops/events/bookstory/page/EventsBookStoryLevelsChain.h"

namespace vellicor::bookstory {

// ---- A level ----

void EventsBookStoryLevelElement::ShowOnly(const Ref<Node>& look) {
    GetNode()->SetScale(1);
    Ref(Get<CanvasGroup>())->SetAlpha(1);
    for (const Ref<Node>& other : {_locked, _finished, _inProgress}) other->SetActive(other == look);
}

void EventsBookStoryLevelElement::SetLockedState(int level) {
    ShowOnly(_locked);
    _lockedText->SetText(std::to_string(level));
}

void EventsBookStoryLevelElement::SetInProgressState(float progress, int level) {
    constexpr float LeastShown = 0.1f;
    ShowOnly(_inProgress);
    _inProgressText->SetText(std::to_string(level));
    // Below a tenth the bar is hidden, though it still gets its value.
    _progressBar->GetNode()->SetActive(progress >= LeastShown);
    _progressBar->SetProgressValue(progress);
}

// ---- The chain ----

void EventsBookStoryLevelsChain::SetProgress(int currentLevel, float currentProgress, int levelsCount) {
    const int window = static_cast<int>(_levelElements.size());
    if (window == 0) return;
    // Whole rows, but the last one is pulled back to stay full. With 5 elements and 12 levels,
    // level 7 starts the row at 5 and level 11 at 7. With 3 levels it starts at 0 and two elements
    // are hidden. The window is signed, so the difference may go below 0.
    const int first = std::max(std::min(currentLevel / window * window, levelsCount - window), 0);
    for (int level = first; const Ref<EventsBookStoryLevelElement>& element : _levelElements) {
        element->GetNode()->SetActive(level < levelsCount);
        if (level < currentLevel) element->SetFinishedState();
        if (level == currentLevel) element->SetInProgressState(currentProgress, level + 1);
        if (level > currentLevel) element->SetLockedState(level + 1);
        ++level;
    }

    if (_segments.empty()) return;
    for (const Ref<CanvasGroup>& segment : _segments) segment->SetAlpha(1);
    _segments.front()->GetNode()->SetActive(first > 0);
    _segments.back()->GetNode()->SetActive(first + window < levelsCount);
}

Sequence::Pointer EventsBookStoryLevelsChain::CreateHideAnimation(float elementsDuration, float segmentsDuration) {
    const Sequence::Pointer hiding = Sequence::Make();
    for (const Ref<EventsBookStoryLevelElement>& element : _levelElements) {
        // Everything is joined, so the elements and segments start together and the longer
        // duration decides the length.
        hiding->Join(Tween::ScaleTo(element, 0, elementsDuration))
            ->Join(Tween::FadeTo(Ref(element->Get<CanvasGroup>()), 0, elementsDuration));
    }
    for (const Ref<CanvasGroup>& segment : _segments) hiding->Join(Tween::FadeTo(segment, 0, segmentsDuration));
    return hiding;
}

}  // namespace vellicor::bookstory
