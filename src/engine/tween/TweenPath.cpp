/*
 * Turns points into cubic Bézier segments and finds the place at a given fraction of the travelled
 * length. Start must run before At or End, since it builds the segments and the table of summed
 * lengths that At searches. Both derive the steps per segment from the same Resolution, so a table
 * index leads back to its segment.
 */
#include "engine/tween/TweenPath.h"

#include <algorithm>

namespace vellicor::engine {

Vec3 TweenPath::Segment::At(float t) const {
    float s = 1 - t;
    return From * (s * s * s) + Out * (3 * s * s * t) + In * (3 * s * t * t) + To * (t * t * t);
}

void TweenPath::Start(Vec3 from, bool relative) {
    _segments.clear();
    Vec3 offset = relative ? from : Vec3();
    if (_options.Kind == Tween::PathKind::Cubic) {
        Vec3 at = from;
        // Points come in threes: the end of the arc, then its outgoing and incoming control
        // points. Incomplete triples are ignored, so seven points make two arcs.
        for (size_t i = 0; i + 2 < _points.size(); i += 3) {
            Vec3 to = _points[i] + offset;
            _segments.push_back({at, _points[i + 1] + offset, _points[i + 2] + offset, to});
            at = to;
        }
    } else {
        std::vector<Vec3> stops{from};
        for (Vec3 point : _points) stops.push_back(point + offset);
        if (_options.Closed) stops.push_back(from);
        if (_options.Kind == Tween::PathKind::CatmullRom) {
            AddCatmullRom(stops);
        } else {
            for (size_t i = 0; i + 1 < stops.size(); ++i) {
                Vec3 a = stops[i], b = stops[i + 1];
                // Controls at the thirds make the cubic a straight line of even speed.
                _segments.push_back({a, Lerp(a, b, 1 / 3.0f), Lerp(a, b, 2 / 3.0f), b});
            }
        }
    }
    // At relies on there being at least one segment.
    if (_segments.empty()) _segments.push_back({from, from, from, from});

    int steps = std::max(_options.Resolution, 1);
    _lengths.assign(1, 0);
    Vec3 last = from;
    for (const Segment& segment : _segments) {
        for (int i = 1; i <= steps; ++i) {
            Vec3 next = segment.At(static_cast<float>(i) / static_cast<float>(steps));
            _lengths.push_back(_lengths.back() + Distance(last, next));
            last = next;
        }
    }
}

void TweenPath::AddCatmullRom(const std::vector<Vec3>& stops) {
    int count = static_cast<int>(stops.size());
    auto stop = [&](int i) {
        if (_options.Closed) return stops[(i + count - 1) % (count - 1)];  // the last one is the first
        // An open path has no neighbour beyond its ends, so one is mirrored: stops at 0 and 2 give
        // -2.
        if (i < 0) return stops[0] * 2 - stops[1];
        return i < count ? stops[i] : stops[count - 1] * 2 - stops[count - 2];
    };
    for (int i = 0; i + 1 < count; ++i) {
        Vec3 from = stops[i], to = stops[i + 1];
        // The tangent is half the distance between the neighbours and a Bézier control lies a
        // third along it, hence the sixth.
        _segments.push_back({from, from + (to - stop(i - 1)) / 6, to - (stop(i + 2) - from) / 6, to});
    }
}

Vec3 TweenPath::At(double progress) const {
    int steps = std::max(_options.Resolution, 1);
    float length = _lengths.back();
    float way = static_cast<float>(progress) * length;
    if (progress < 0 || progress > 1) {
        const Segment& end = progress < 0 ? _segments.front() : _segments.back();
        Vec3 edge = progress < 0 ? end.From : end.To;
        Vec3 inside = end.At(progress < 0 ? 0.01f : 0.99f);
        float distance = Distance(edge, inside);
        if (distance == 0) return edge;
        // Beyond an end, the way left over follows the direction of the outermost hundredth of the
        // segment.
        return edge + (edge - inside) * ((progress < 0 ? -way : way - length) / distance);
    }
    if (progress == 1 || length == 0) return _segments.back().To;
    // With lengths 0, 2 and 6 and two steps, a way of 3 finds index 2 and part 0.25, so the
    // segment is read at 1.25 / 2 = 0.625. The clamp catches a way rounded up to the full length.
    size_t next = std::ranges::upper_bound(_lengths, way) - _lengths.begin();
    next = std::clamp<size_t>(next, 1, _lengths.size() - 1);
    float span = _lengths[next] - _lengths[next - 1];
    float part = span > 0 ? (way - _lengths[next - 1]) / span : 0;
    size_t segment = (next - 1) / steps;
    float within = static_cast<float>((next - 1) % steps) + part;
    return _segments[segment].At(within / static_cast<float>(steps));
}

}  // namespace vellicor::engine
