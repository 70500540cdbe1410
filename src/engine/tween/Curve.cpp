/*
 * Evaluates curves given by keys, builds common easings and reads and writes curves as text.
 * Evaluate first brings the time into the range of the keys, then takes the two keys around it and
 * lets Between follow a cubic Bézier from one to the other. This relies on keys sorted by time,
 * which the constructor and AddKey see to. Slopes that weren't given come from SmoothTangents,
 * which looks at neighbouring keys and so runs when these are in place.
 */
#include "engine/tween/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine/Math.h"
#include "engine/TextForms.h"

namespace vellicor::engine {

namespace {

constexpr float Third = 1 / 3.0f;
// Keeps the handles of an easing off the ends, since its slopes are divided by x1 and by 1 - x2.
constexpr float MinX = 0.0001f, MaxX = 0.9999f;

struct Cubic {
    double a, b, c, d;  // control values
    double At(double u) const {
        double v = 1 - u;
        return v * v * v * a + 3 * v * v * u * b + 3 * v * u * u * c + u * u * u * d;
    }
    double Slope(double u) const {
        double v = 1 - u;
        return 3 * v * v * (b - a) + 6 * v * u * (c - b) + 3 * u * u * (d - c);
    }
};

// Where a curve that never turns back reaches a value: Newton's way, halving where it would leave the range.
double Solve(const Cubic& curve, double value) {
    double low = 0, high = 1, u = value;
    for (int i = 0; i < 40; ++i) {
        double miss = curve.At(u) - value;
        if (std::abs(miss) < 1e-9) break;
        (miss > 0 ? high : low) = u;
        double slope = curve.Slope(u);
        // On a nearly flat stretch the division would lead far away; -1 is outside the range and
        // so forces halving. The result lies between low and high, which close in with each step.
        double next = slope > 1e-9 ? u - miss / slope : -1;
        u = next > low && next < high ? next : (low + high) / 2;
    }
    return u;
}

float Between(const CurveKey& a, const CurveKey& b, float time) {
    // An infinite slope on either side makes a step: the former key's value holds until the next
    // key.
    if (std::isinf(a.OutTangent) || std::isinf(b.InTangent)) return a.Value;
    double span = b.Time - a.Time;
    double x = (time - a.Time) / span;
    double out = a.OutWeighted ? a.OutWeight : Third;
    double in = b.InWeighted ? b.InWeight : Third;
    // With a third on both sides, the times of the control points are 0, 1/3, 2/3 and 1. Time then
    // equals the curve's parameter, and nothing needs solving.
    double u = a.OutWeighted || b.InWeighted ? Solve({0, out, 1 - in, 1}, x) : x;
    // Slopes are value per time, so a handle rises by slope times its share of the span: a slope
    // of 2 over a span of 3, weighted a third, gives 2.
    Cubic values{a.Value, a.Value + out * span * a.OutTangent, b.Value - in * span * b.InTangent, b.Value};
    return static_cast<float>(values.At(u));
}

float Wrap(float time, float first, float last, CurveWrap wrap) {
    float span = last - first;
    if (wrap == CurveWrap::Clamp || span <= 0) return std::clamp(time, first, last);
    // Two spans cover a way there and back. For keys from 0 to 2, a time of 6.5 leaves 2.5, which
    // becomes 1.5 for PingPong and 0.5 when repeating. The early return for an empty span also
    // avoids dividing by 0 here.
    float passed = std::fmod(time - first, 2 * span);
    if (passed < 0) passed += 2 * span;
    if (passed > span) passed = wrap == CurveWrap::PingPong ? 2 * span - passed : passed - span;
    return first + passed;
}

}  // namespace

Curve::Curve(std::vector<CurveKey> keys, CurveWrap before, CurveWrap after)
    : Before(before), After(after), _keys(std::move(keys)) {
    std::ranges::sort(_keys, {}, &CurveKey::Time);
}

float Curve::Evaluate(float time) const {
    if (_keys.empty()) return 0;
    float first = _keys.front().Time, last = _keys.back().Time;
    if (time < first) time = Wrap(time, first, last, Before);
    if (time > last) time = Wrap(time, first, last, After);
    // Finds the first key later than the time, so the two keys given to Between never share a time
    // and the span isn't 0. At the last key there is none, and its value is returned as it is.
    auto next = std::ranges::upper_bound(_keys, time, {}, &CurveKey::Time);
    if (next == _keys.begin()) return _keys.front().Value;
    if (next == _keys.end()) return _keys.back().Value;
    return Between(*(next - 1), *next, time);
}

int Curve::AddKey(const CurveKey& key) {
    auto place = std::ranges::lower_bound(_keys, key.Time, {}, &CurveKey::Time);
    // A second key at the same time is refused with -1, as the slope between the two would be a
    // division by 0.
    if (place != _keys.end() && place->Time == key.Time) return -1;
    return static_cast<int>(_keys.insert(place, key) - _keys.begin());
}

int Curve::AddKey(float time, float value) {
    int index = AddKey({time, value});
    // The new key changes the slopes at its neighbours too. Nothing happens for a refused key, and
    // SmoothTangents ignores indices outside the keys.
    for (int i = index - 1; index >= 0 && i <= index + 1; ++i) SmoothTangents(i);
    return index;
}

// Takes the mean of the slopes to both neighbours: for keys (0, 0), (1, 2) and (2, 2) the middle
// one gets (2 + 0) / 2 = 1. The first and last key use their only side, and a lone key gets 0.
// Weights stay as they are.
void Curve::SmoothTangents(int index) {
    int count = static_cast<int>(_keys.size());
    if (index < 0 || index >= count) return;
    auto slope = [&](int i) { return (_keys[i + 1].Value - _keys[i].Value) / (_keys[i + 1].Time - _keys[i].Time); };
    bool hasLeft = index > 0, hasRight = index + 1 < count;
    float left = hasLeft ? slope(index - 1) : hasRight ? slope(index) : 0;
    float right = hasRight ? slope(index) : left;
    _keys[index].InTangent = _keys[index].OutTangent = (left + right) / 2;
}

// Makes an easing from (0, 0) to (1, 1) out of the two inner control points of a Bézier curve. A
// point lying on its end has no direction, so that key stays unweighted; if both do, the curve is
// a straight line.
Curve CreateCurve(float x1, float y1, float x2, float y2) {
    bool flatStart = x1 == 0 && y1 == 0, flatEnd = x2 == 1 && y2 == 1;
    if (flatStart && flatEnd) return LinearCurve(0, 0, 1, 1);
    CurveKey start{0, 0}, end{1, 1};
    if (!flatStart) {
        x1 = std::clamp(x1, MinX, MaxX);
        // Stores the control point as slope and weight, which Between multiplies again: 0.25 and
        // 0.1 give a slope of 0.4 and a weight of 0.25, and 0.25 * 0.4 is 0.1.
        start.OutTangent = y1 / x1;
        start.OutWeight = x1;
        start.OutWeighted = true;
    }
    if (!flatEnd) {
        x2 = std::clamp(x2, MinX, MaxX);
        end.InTangent = (1 - y2) / (1 - x2);
        end.InWeight = 1 - x2;
        end.InWeighted = true;
    }
    return Curve({start, end});
}

// Samples a damped spring going from 0 to 1, with times scaled to 0 to 1. Needs at least two keys,
// a positive tension and a friction below twice its root, or swing is no usable number. A tension
// of 100 and a friction of 10 give a damping of 0.5. The last value is only near 1 if the spring
// hasn't settled by maxTime.
Curve CreateSpringCurve(float tension, float friction, int keyCount, float maxTime) {
    float omega = std::sqrt(tension);
    float damping = friction / (2 * omega);
    float swing = std::sqrt(1 - damping * damping);
    float step = maxTime / static_cast<float>(keyCount - 1);
    std::vector<CurveKey> keys;
    for (int i = 0; i < keyCount; ++i) {
        float t = step * static_cast<float>(i);
        float rest = std::exp(-damping * omega * t) *
                     (std::cos(omega * swing * t) + damping / swing * std::sin(omega * swing * t));
        keys.push_back({t / maxTime, 1 - rest});
    }
    Curve curve(std::move(keys));
    for (int i = 0; i < keyCount; ++i) curve.SmoothTangents(i);
    return curve;
}

Curve LinearCurve(float fromTime, float fromValue, float toTime, float toValue) {
    // Two keys at one time get a level slope instead of a division by 0.
    float slope = toTime == fromTime ? 0 : (toValue - fromValue) / (toTime - fromTime);
    return Curve({{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}});
}

Curve EaseInOutCurve(float fromTime, float fromValue, float toTime, float toValue) {
    return Curve({{fromTime, fromValue}, {toTime, toValue}});
}

// ---- As text: an easing's four numbers, or keys with ";" between them. A key has a time and a value, then slopes in
// and out, then weights in and out (-1 is unweighted). Wrap modes may stand in front: "Repeat PingPong; 0 0; 1 1".

namespace {

// Takes the part before the separator off the text, and the separator with it. Without one, the
// rest is taken and the text is empty, which ends the loop in Parse.
std::string_view TakeUntil(std::string_view& text, char end) {
    size_t length = std::min(text.find(end), text.size());
    std::string_view part = text.substr(0, length);
    text.remove_prefix(std::min(length + 1, text.size()));
    while (part.starts_with(' ')) part.remove_prefix(1);
    while (part.ends_with(' ')) part.remove_suffix(1);
    return part;
}

bool ParseKey(std::string_view text, CurveKey& key, bool& smooth) {
    float n[6];
    // How many numbers there are decides the form: two leave the slopes to be smoothed later, four
    // give them, and six add the weights.
    smooth = ParseNumbers(text, n, 2);
    bool weighted = !smooth && ParseNumbers(text, n, 6);
    if (!smooth && !weighted && !ParseNumbers(text, n, 4)) return false;
    key = {n[0], n[1]};
    if (!smooth) key.InTangent = n[2], key.OutTangent = n[3];
    if (weighted) {
        key.InWeighted = n[4] >= 0, key.OutWeighted = n[5] >= 0;
        key.InWeight = std::max(n[4], 0.0f), key.OutWeight = std::max(n[5], 0.0f);
    }
    return true;
}

}  // namespace

bool TextForm<Curve>::Parse(std::string_view text, Curve& value) {
    float n[4];
    // Four numbers without a semicolon are an easing, not a key with slopes.
    if (text.find(';') == std::string_view::npos && ParseNumbers(text, n, 4)) {
        value = CreateCurve(n[0], n[1], n[2], n[3]);
        return true;
    }
    Curve read;
    std::vector<CurveKey> keys;
    std::vector<bool> smooth;
    while (!text.empty()) {
        std::string_view part = TakeUntil(text, ';');
        if (part.empty()) continue;
        if (std::isalpha(static_cast<unsigned char>(part[0])) && keys.empty()) {
            // The first name must be taken off before the second is read; the order of the
            // declarations ensures that.
            auto before = EnumValue<CurveWrap>(TakeUntil(part, ' ')), after = EnumValue<CurveWrap>(part);
            if (!before || !after) return false;
            read.Before = *before, read.After = *after;
            continue;
        }
        bool isSmooth = false;
        if (!ParseKey(part, keys.emplace_back(), isSmooth)) return false;
        // Times must rise strictly. Sorting then moves nothing, so the flags in smooth still match
        // the keys, and no slope is divided by 0.
        if (keys.size() > 1 && keys.back().Time <= keys[keys.size() - 2].Time) return false;
        smooth.push_back(isSmooth);
    }
    value = Curve(std::move(keys), read.Before, read.After);
    // Only now does each key have both its neighbours. The caller's curve is changed only once the
    // whole text has been read.
    for (size_t i = 0; i < smooth.size(); ++i) {
        if (smooth[i]) value.SmoothTangents(static_cast<int>(i));
    }
    return true;
}

std::string TextForm<Curve>::Print(const Curve& value) {
    std::string text;
    if (value.Before != CurveWrap::Clamp || value.After != CurveWrap::Clamp) {
        text = EnumName(value.Before) + " " + EnumName(value.After) + "; ";
    }
    for (const CurveKey& key : value.Keys()) {
        float n[6] = {key.Time,
                      key.Value,
                      key.InTangent,
                      key.OutTangent,
                      key.InWeighted ? key.InWeight : -1,
                      key.OutWeighted ? key.OutWeight : -1};
        // The semicolon follows even a single key, or its four numbers would be read back as an
        // easing. Smoothed keys are written with the slopes they got.
        text += PrintNumbers(n, key.InWeighted || key.OutWeighted ? 6 : 4) + ";";
        if (&key != &value.Keys().back()) text += " ";
    }
    return text;
}

}  // namespace vellicor::engine
