/*
 * Finds the edges in a drawing and draws them as lines at half its size. FindSlopes softens each
 * channel and keeps the steepest slope of every pixel with its direction. The constructor of
 * Crests thins these slopes to their ridges, and Follow joins the ridges into lines and drops
 * short ones. TraceContour then stamps a soft dot at each point; until there, everything is
 * measured in the drawing's pixels.
 */
#include "Contour.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace vellicor::tools {

namespace {

// A hard, straight, upright edge of h levels comes out of Soften and FindSlopes with a steepness
// of 0.64 * h. So it takes 54 levels to begin a line and 29 to continue one.
constexpr float Faint = 18, Clear = 34;  // steepness of a colour edge that continues a line, and that begins one
constexpr size_t ShortestLine = 26;      // pixels; less is a speck

class Field {
public:
    Field(int width, int height)
        : Width(width), Height(height), _values(static_cast<size_t>(width) * static_cast<size_t>(height)) {}
    float& At(int x, int y) {
        return _values[static_cast<size_t>(y) * static_cast<size_t>(Width) + static_cast<size_t>(x)];
    }
    // Outside the field all is 0, so callers may look past the border. At doesn't check and must
    // stay inside.
    float Get(int x, int y) const {
        return x < 0 || y < 0 || x >= Width || y >= Height ? 0 : const_cast<Field*>(this)->At(x, y);
    }

    int Width, Height;

private:
    std::vector<float> _values;
};

// Adds a weighted row to another. The loop has no branches, so that the compiler vectorises it.
void AddRow(float* to, const float* from, int count, float weight) {
    for (int x = 0; x < count; ++x) to[x] += weight * from[x];
}

// Blurs along the rows and then down, which takes 5 + 5 steps for a pixel instead of 25. The
// weights add up to 1, so flat colour keeps its value. The padding is 0, so colour that reaches
// the border counts as ending there.
Field Soften(const Picture& drawing, int channel) {
    static constexpr std::array<float, 5> weights{0.06f, 0.24f, 0.4f, 0.24f, 0.06f};
    Field soft(drawing.Width, drawing.Height), padded(drawing.Width + 4, 1);
    for (int y = 0; y < drawing.Height; ++y) {
        for (int x = 0; x < drawing.Width; ++x) padded.At(x + 2, 0) = drawing.At(x, y)[channel];
        Field row(drawing.Width, 1);
        for (int i = 0; i < 5; ++i) AddRow(&row.At(0, 0), &padded.At(i, 0), row.Width, weights[static_cast<size_t>(i)]);
        // Spreads the finished row over its neighbours instead of gathering them, so that no other
        // blurred rows need to be kept.
        for (int to = std::max(0, y - 2); to <= std::min(drawing.Height - 1, y + 2); ++to) {
            AddRow(&soft.At(0, to), &row.At(0, 0), row.Width, weights[static_cast<size_t>(to - y + 2)]);
        }
    }
    return soft;
}

struct Slopes {
    Field Steepness, Across, Down;  // and its direction
};

// At every pixel the slope of the channel that changes most.
Slopes FindSlopes(const Picture& drawing) {
    Slopes slopes{{drawing.Width, drawing.Height}, {drawing.Width, drawing.Height}, {drawing.Width, drawing.Height}};
    for (int channel = 0; channel < 4; ++channel) {
        Field soft = Soften(drawing, channel);
        for (int y = 0; y < drawing.Height; ++y) {
            for (int x = 0; x < drawing.Width; ++x) {
                float across = soft.Get(x + 1, y) - soft.Get(x - 1, y), down = soft.Get(x, y + 1) - soft.Get(x, y - 1);
                if (across * across + down * down < 1) continue;  // most of a drawing is flat
                float steepness = std::sqrt(across * across + down * down);
                if (steepness <= slopes.Steepness.At(x, y)) continue;
                slopes.Steepness.At(x, y) = steepness;
                slopes.Across.At(x, y) = across / steepness;
                slopes.Down.At(x, y) = down / steepness;
            }
        }
    }
    return slopes;
}

float Between(const Field& field, float x, float y) {
    // A plain cast would turn -0.5 into 0, but the pixel to the left of it is -1.
    int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
    float u = x - static_cast<float>(left), v = y - static_cast<float>(top);
    return (field.Get(left, top) * (1 - u) + field.Get(left + 1, top) * u) * (1 - v) +
           (field.Get(left, top + 1) * (1 - u) + field.Get(left + 1, top + 1) * u) * v;
}

struct Point {
    float X, Y;  // finer than pixels
};

// The places where the slopes are steepest, which lie on lines one pixel wide.
class Crests {
public:
    explicit Crests(const Slopes& slopes)
        : _steepness(slopes.Steepness),
          _states(_steepness.Width, _steepness.Height),
          _points(static_cast<size_t>(_steepness.Width) * static_cast<size_t>(_steepness.Height)) {
        for (int y = 0; y < _steepness.Height; ++y) {
            for (int x = 0; x < _steepness.Width; ++x) Examine(slopes, x, y);
        }
    }

    // Follows the lines from their clear places on along the faint ones.
    std::vector<Point> Follow() {
        std::vector<Point> points;
        for (int y = 0; y < _steepness.Height; ++y) {
            for (int x = 0; x < _steepness.Width; ++x) {
                if (_states.Get(x, y) != Free || _steepness.Get(x, y) < Clear) continue;
                std::vector<Point> line = TakeLine(x, y);
                // A line that is too short stays Taken, so the scan doesn't start it again at its
                // next pixel.
                if (line.size() >= ShortestLine) points.insert(points.end(), line.begin(), line.end());
            }
        }
        return points;
    }

private:
    static constexpr float Free = 1, Taken = 2;  // of a crest; 0 is none

    // Keeps a pixel if it is the steepest on a short walk across the edge, and places its point
    // between pixels, at the peak of the parabola through the three values.
    void Examine(const Slopes& slopes, int x, int y) {
        float here = _steepness.Get(x, y);
        if (here < Faint) return;
        float dx = slopes.Across.Get(x, y), dy = slopes.Down.Get(x, y);
        auto px = static_cast<float>(x), py = static_cast<float>(y);
        float before = Between(_steepness, px - dx, py - dy), after = Between(_steepness, px + dx, py + dy);
        // The two comparisons differ so that one of two equal neighbours stays. A hard edge gives
        // 0.30, 0.64, 0.64, 0.30 times its height: the first 0.64 goes, as the next is no lower,
        // and the second gets a shift of 0.34 / -0.68 = -0.5, right between both.
        if (here < before || here <= after) return;
        float bend = before - 2 * here + after;
        float shift = bend < 0 ? std::clamp((before - after) / (2 * bend), -0.5f, 0.5f) : 0;
        _states.At(x, y) = Free;
        PointAt(x, y) = {px + shift * dx, py + shift * dy};
    }

    // Collects all crests that touch, diagonals and branches included. places grows while it is
    // walked, so the loop goes by index and copies each pair, since a reference could be lost when
    // the vector moves. Marking on taking keeps a place from entering twice.
    std::vector<Point> TakeLine(int x, int y) {
        std::vector<std::pair<int, int>> places;
        std::vector<Point> line;
        auto take = [&](int atX, int atY) {
            _states.At(atX, atY) = Taken;
            places.emplace_back(atX, atY);
            line.push_back(PointAt(atX, atY));
        };
        take(x, y);
        for (size_t i = 0; i < places.size(); ++i) {
            auto [middleX, middleY] = places[i];
            for (int nextY = middleY - 1; nextY <= middleY + 1; ++nextY) {
                for (int nextX = middleX - 1; nextX <= middleX + 1; ++nextX) {
                    if (_states.Get(nextX, nextY) == Free) take(nextX, nextY);
                }
            }
        }
        return line;
    }

    Point& PointAt(int x, int y) {
        return _points[static_cast<size_t>(y) * static_cast<size_t>(_steepness.Width) + static_cast<size_t>(x)];
    }

    // Belongs to the Slopes, which must outlive the Crests. It stands first because the other two
    // are built from its size.
    const Field& _steepness;
    Field _states;
    std::vector<Point> _points;
};

}  // namespace

Picture TraceContour(const Picture& drawing, float width) {
    Picture lines(drawing.Width / 2, drawing.Height / 2);
    // Ink ends half a pixel beyond width / 2, and rounding the centre can add another half.
    int reach = static_cast<int>(std::ceil(width / 2 + 1));
    Slopes slopes = FindSlopes(drawing);
    for (Point point : Crests(slopes).Follow()) {
        // A pixel's middle in the drawing, in the result.
        float x = (point.X + 0.5f) / 2 - 0.5f, y = (point.Y + 0.5f) / 2 - 0.5f;
        int cx = static_cast<int>(std::lround(x)), cy = static_cast<int>(std::lround(y));
        for (int py = std::max(0, cy - reach); py <= std::min(lines.Height - 1, cy + reach); ++py) {
            for (int px = std::max(0, cx - reach); px <= std::min(lines.Width - 1, cx + reach); ++px) {
                float distance = std::hypot(static_cast<float>(px) - x, static_cast<float>(py) - y);
                // With a width of 3, distance 1 gives full ink and 1.75 gives 1.5 - 1.75 + 0.5 =
                // 0.25, stored as 63.
                float ink = std::clamp(width / 2 - distance + 0.5f, 0.0f, 1.0f);
                uint8_t* pixel = lines.At(px, py);
                auto value = static_cast<uint8_t>(ink * 255);
                // The strongest ink wins. If it added up, the close dots of a line would fill its
                // soft edges.
                if (value > pixel[3]) std::fill_n(pixel, 4, value);
            }
        }
    }
    return lines;
}

}  // namespace vellicor::tools
