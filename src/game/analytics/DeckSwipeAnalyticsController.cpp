/*
 * Follows a drag of the scroll view from its first scroll event to its release and reports it if
 * the content has moved far enough. SwipeStarted begins the measurement, OnUpdate adds up the time
 * and notices the release, and TouchUp decides whether to send. Initialize must supply the level
 * before a swipe can be reported.
 */
#include "game/analytics/DeckSwipeAnalyticsController.h"

#include <utility>

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

void DeckSwipeAnalyticsController::Initialize(std::shared_ptr<levels::LevelModel> levelModel) {
    _levelModel = std::move(levelModel);
    _mainModel = ProjectContext::GetInstance<levels::MainModel>();
}

void DeckSwipeAnalyticsController::Subscribe() {
    _scrollRect->Scrolled.Add(this, &DeckSwipeAnalyticsController::SwipeStarted);
}

void DeckSwipeAnalyticsController::Unsubscribe() {
    TouchUp();
    _scrollRect->Scrolled.Remove(this, &DeckSwipeAnalyticsController::SwipeStarted);
}

void DeckSwipeAnalyticsController::OnUpdate() {
    if (!_isDragging) return;
    _swipeTime += App().GetClock().DeltaTime();
    if (!_scrollRect->IsDragging()) TouchUp();
}

void DeckSwipeAnalyticsController::SwipeStarted(Vec2) {
    if (_scrollRect->IsDragging()) TouchDown();
}

void DeckSwipeAnalyticsController::TouchDown() {
    // Scroll events repeat during a drag; only the first may set the start.
    if (std::exchange(_isDragging, true)) return;
    _swipeTime = 0;
    _swipeStartPosition = _scrollRect->Content()->AnchoredPosition();
}

void DeckSwipeAnalyticsController::TouchUp() {
    if (!std::exchange(_isDragging, false)) return;
    // The application may be closed in the middle of a swipe.
    if (!_mainModel || !_scrollRect || !_scrollRect->Content()) return;
    // Compares the end points, not the path: dragging 50 out and 40 back counts as 10 and is
    // dropped.
    if (Distance(_swipeStartPosition, _scrollRect->Content()->AnchoredPosition()) < ShortestSwipe) return;
    // Comes after the distance check, so that a short swipe doesn't use up the one report.
    if (std::exchange(_mainModel->IsDeckSwipeActionSent, true)) return;
    app::OptionalService<app::IScreenEventsSender>().SendDeckSwipe(*_levelModel, _swipeTime);
}

}  // namespace vellicor::game
