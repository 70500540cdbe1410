#include "liveops/events/bookstory/screen/EventsBookStoryBookFlip.h"

#include <numbers>

namespace vellicor::bookstory {

namespace {

// A place and a turn in the plane.
struct LeafPose {
    Vec2 Position;
    Vec2 Right = {1, 0};  // where the x axis points; of length 1

    // Returns another pose of the same space, as it is seen from this one.
    LeafPose Local(const LeafPose& other) const { return {Unturn(other.Position - Position), Unturn(other.Right)}; }
    Vec2 Unturn(Vec2 v) const { return {v.x * Right.x + v.y * Right.y, v.y * Right.x - v.x * Right.y}; }

    void Apply(Node& node) const {
        node.SetPosition(Position);
        node.SetEuler({0, 0, std::atan2(Right.y, Right.x) * 180 / std::numbers::pi_v<float>});
    }
};

}  // namespace

// ---- Turns ----

Sequence::Pointer EventsBookStoryBookFlip::CreateFlip(FlipMode mode) {
    const float whole = BookSize().x, from = _mode == mode ? _distance : 0;
    return CreateMove(mode, from, whole, Duration * (1 - from / whole));
}

Sequence::Pointer EventsBookStoryBookFlip::CreateFallBack() {
    return _mode ? CreateMove(*_mode, _distance, 0, ReleasePageDuration) : Sequence::Make();
}

Sequence::Pointer EventsBookStoryBookFlip::CreateMove(FlipMode mode, float from, float to, float seconds) {
    const auto drag = WhileAlive(this, [this, mode](float distance) { DragPage(mode, distance); });
    return Sequence::Make()
        ->Append(Tween::Value(from, to, seconds, drag)->SetEase(Ease::Linear))
        ->AppendCallback(this, &EventsBookStoryBookFlip::ReleasePage);
}

// ---- The leaf ----

void EventsBookStoryBookFlip::DragPage(FlipMode mode, float distance) {
    constexpr float ShadowsFadeWithin = 90;  // of either end, where the leaf lies flat
    if (_mode != mode) Lift(mode);
    const Vec2 size = BookSize();
    _distance = std::clamp(distance, 0.f, size.x);
    const float x = PageCurl::RestingX(size, mode) * (1 - 2 * _distance / size.x);
    ShowCurl(PageCurl::Of(size, mode, PageCurl::PointOnArc(size, x)),
             std::min(std::min(_distance, size.x - _distance) / ShadowsFadeWithin, 1.f));
}

// Each side has its pivot at its outer bottom corner, which is the one that is carried.
void EventsBookStoryBookFlip::Lift(FlipMode mode) {
    _mode = mode;
    const bool isForward = mode == FlipMode::RightToLeft;
    Rectangle &flat = isForward ? *_front : *_back, &folded = isForward ? *_back : *_front;
    LeafPose{{PageCurl::RestingX(BookSize(), mode), -BookSize().y / 2}}.Apply(*flat.GetNode());
    flat.GetNode()->SetAsFirstSibling();
    _shade->SetPivot(folded.Pivot());
    _turning->SetActive(true);
}

void EventsBookStoryBookFlip::ShowCurl(const PageCurl& curl, float shadow) {
    const bool isForward = _mode == FlipMode::RightToLeft;
    const LeafPose fold{curl.Foot, curl.Inwards};
    fold.Apply(*_clip);
    fold.Local({}).Apply(*_leaf);

    // The folded side's bottom edge runs from the corner to the foot.
    const Vec2 edge = isForward ? curl.Foot - curl.Corner : curl.Corner - curl.Foot;
    const LeafPose folded{curl.Corner, edge.Length() > 0 ? edge / edge.Length() : Vec2(1, 0)};
    folded.Apply(*(isForward ? _back : _front)->GetNode());
    folded.Apply(*_shade->GetNode());
    folded.Local(fold).Apply(*_shadeStrip);

    LeafPose{curl.Foot, curl.Inwards * -1}.Apply(*_castShadow);
    for (const Ref<CanvasGroup>& group : _shadows) group->SetAlpha(shadow);
}

void EventsBookStoryBookFlip::ReleasePage() {
    _mode.reset();
    _turning->SetActive(false);
}

}  // namespace vellicor::bookstory
