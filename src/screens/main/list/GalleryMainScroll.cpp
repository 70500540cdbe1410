#include "screens/main/list/GalleryMainScroll.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::screens {

float GalleryMainScroll::OuterRange() const {
    return std::max(_outerContent->Size().y - GetRectangle()->Size().y, 0.0f);
}

float GalleryMainScroll::MoveOuter(float distance) {
    // A list that is pulled beyond one of its ends comes back first.
    constexpr float Slack = 0.01f;
    const float list = Content()->AnchoredPosition().y;
    const float listRange = std::max(Content()->Size().y - Viewport()->Size().y, 0.0f);
    if ((distance > 0 && list < -Slack) || (distance < 0 && list > listRange + Slack)) return 0;

    const Vec2 before = _outerContent->AnchoredPosition();
    const float after = std::clamp(before.y + distance, 0.0f, OuterRange());
    if (after == before.y) return 0;
    _outerContent->SetAnchoredPosition({before.x, after});
    OuterMoved();
    return after - before.y;
}

void GalleryMainScroll::OnBeginDrag(PointerEvent& event) {
    const bool wasDragging = IsDragging();
    ScrollView::OnBeginDrag(event);
    if (wasDragging || !IsDragging()) return;
    _finger = event.Finger;
    _fingerY = GetNode()->ToLocal(event.World()).y;
}

// The base class measures the finger within the viewport, which moves with the outer content, so it sees only the rest.
void GalleryMainScroll::OnDrag(PointerEvent& event) {
    if (IsDragging() && event.Finger == _finger) {
        const float y = GetNode()->ToLocal(event.World()).y;
        _outerDragged += MoveOuter(y - std::exchange(_fingerY, y));
    }
    ScrollView::OnDrag(event);
}

void GalleryMainScroll::OnWheel(PointerEvent& event) {
    event.Turn.y += MoveOuter(-event.Turn.y);
    ScrollView::OnWheel(event);
}

void GalleryMainScroll::SetContentPosition(Vec2 anchoredPosition) {
    if (!IsDragging()) anchoredPosition.y -= MoveOuter(anchoredPosition.y - Content()->AnchoredPosition().y);
    ScrollView::SetContentPosition(anchoredPosition);
}

void GalleryMainScroll::OnLateUpdate() {
    constexpr float SpeedMemory = 10;  // as for the list, the last tenth of a second counts
    const float seconds = App().GetClock().UnscaledDeltaTime(), dragged = std::exchange(_outerDragged, 0);
    if (!IsDragging()) {
        SetVelocity(Velocity() + Vec2{0, std::exchange(_outerSpeed, 0)});
    } else if (seconds > 0) {
        _outerSpeed = Lerp(_outerSpeed, dragged / seconds, Clamp01(seconds * SpeedMemory));
    }
    ScrollView::OnLateUpdate();
}

}  // namespace vellicor::screens
