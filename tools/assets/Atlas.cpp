/*
 * Packs sprites onto shared texture pages and writes both to a bundle. Add and AddFrame queue cut
 * pictures in _items; Write then has Arrange choose a page and a spot for each, copies the pixels
 * there and completes the sprite records. Nothing is placed earlier, because the size of the pages
 * depends on all items. In here y runs down from the top, while written frames, offsets and pixel
 * rows count from the bottom.
 */
#include "Atlas.h"

#include <algorithm>
#include <numeric>

#include "Document.h"
#include "engine/assets/BundleFile.h"

namespace vellicor::tools {

namespace {

// How far a sprite's edge is repeated on each side. In the smallest copy that a screen shows, this is one pixel.
constexpr int Margin = 8;

// A page that is filled from the top. It keeps the lower outline of what is taken so far, from left to right.
class Outline {
public:
    explicit Outline(int side) : _side(side), _steps{{0, 0, side}} {}

    // Takes the highest place that has room for the box. Returns false if there is none.
    bool Place(int width, int height, int& x, int& y) {
        int best = _side + 1;
        // Only the left ends of steps are tried, and the place whose lower edge is highest wins,
        // the leftmost if equal. On a side of 64 with a 24 by 20 box in its corner, a 30 by 10 box
        // would end at 30 when put at x 0, but at 10 when put at x 24, so it goes to (24, 0).
        for (size_t i = 0; i < _steps.size(); ++i) {
            if (_steps[i].X + width > _side) break;
            int top = 0;
            for (size_t k = i; k < _steps.size() && _steps[k].X < _steps[i].X + width; ++k)
                top = std::max(top, _steps[k].Top);
            if (top + height <= _side && top + height < best) best = top + height, x = _steps[i].X, y = top;
        }
        if (best > _side) return false;
        Cover(x, width, best);
        return true;
    }

private:
    struct Step {
        int X, Top, Width;
    };
    // Lays one step over the box's width and keeps what sticks out of the old ones, so that the
    // steps still span the page without gaps. A hollow above the box is given up. On a side of 64,
    // a first box of 24 by 20 turns {0, 0, 64} into {0, 20, 24} and {24, 0, 40}.
    void Cover(int x, int width, int top) {
        std::vector<Step> steps;
        for (const Step& step : _steps) {
            int end = step.X + step.Width;
            if (step.X < x) steps.push_back({step.X, step.Top, std::min(end, x) - step.X});
            if (step.X <= x && x < end) steps.push_back({x, top, width});
            if (end > x + width) {
                int from = std::max(step.X, x + width);
                steps.push_back({from, step.Top, end - from});
            }
        }
        _steps = std::move(steps);
    }

    int _side;
    std::vector<Step> _steps;
};

// left and top are where the frame itself goes, so the page needs Margin more pixels all around.
// Clamping turns a place outside the frame into the nearest one on its edge.
void DrawWithMargin(const Picture& frame, Picture& page, int left, int top) {
    for (int y = -Margin; y < frame.Height + Margin; ++y) {
        for (int x = -Margin; x < frame.Width + Margin; ++x) {
            const uint8_t* from = frame.At(std::clamp(x, 0, frame.Width - 1), std::clamp(y, 0, frame.Height - 1));
            std::copy_n(from, 4, page.At(left + x, top + y));
        }
    }
}

}  // namespace

void Atlas::Add(std::string name, std::string place, const Picture& whole, const Showing& showing) {
    Box all{0, 0, whole.Width, whole.Height};
    Box visible = whole.Visible();
    if (visible.IsEmpty()) throw Mistake(place, 0, "nothing of '" + name + "' is to be seen");
    // A sliced picture keeps its sides. Any other gets a clear pixel around it, which gives it soft edges when turned.
    bool sliced = !(showing.Border == engine::Vec4{});
    Box frame = sliced ? all : visible.Grown(1).Within(all);
    AddFrame(std::move(name), std::move(place), whole.Cut(frame), showing);
    // AddFrame took the cut frame for the whole, so the size is set again here. Offset is the
    // frame's lower left corner in the whole: if that is 100 high, a frame 30 high from row 10 on
    // gets 100 - 10 - 30 = 60.
    engine::PackedSprite& sprite = _items.back().Sprite;
    sprite.Offset = {static_cast<float>(frame.X), static_cast<float>(whole.Height - frame.Y - frame.Height)};
    sprite.Size = {static_cast<float>(whole.Width), static_cast<float>(whole.Height)};
}

void Atlas::AddFrame(std::string name, std::string place, Picture frame, const Showing& showing) {
    if (std::max(frame.Width, frame.Height) + 2 * Margin > _largestSide) {
        throw Mistake(place, 0, "'" + name + "' is larger than a texture");
    }
    engine::PackedSprite sprite;
    sprite.Size = {static_cast<float>(frame.Width), static_cast<float>(frame.Height)};
    sprite.Pivot = showing.Pivot;
    sprite.Border = showing.Border;
    sprite.PixelsPerUnit = showing.PixelsPerUnit;
    _items.push_back({std::move(name), std::move(place), std::move(frame), sprite});
}

std::vector<Atlas::Spot> Atlas::Arrange(std::vector<Box>& pages) const {
    std::vector<size_t> order(_items.size());
    std::iota(order.begin(), order.end(), size_t{0});
    // Tallest first, which leaves fewer hollows. The index settles ties, so that the same items
    // get the same places every time.
    std::sort(order.begin(), order.end(), [&](size_t a, size_t b) {
        return std::pair(-_items[a].Frame.Height, a) < std::pair(-_items[b].Frame.Height, b);
    });
    // Pages are as small as the total area allows, and what doesn't fit opens another one.
    int64_t area = 0;
    for (const Item& item : _items) {
        area += static_cast<int64_t>(item.Frame.Width + 2 * Margin) * (item.Frame.Height + 2 * Margin);
    }
    // A tenth is added for gaps. A single frame of 102 by 102 takes 118 * 118 = 13924 with its
    // margins and 15316 with the tenth, so side becomes 128.
    int side = 64;
    while (side < _largestSide && static_cast<int64_t>(side) * side < area * 11 / 10) side += 64;

    std::vector<Spot> spots(_items.size());
    std::vector<Outline> outlines;
    for (size_t index : order) {
        int width = _items[index].Frame.Width + 2 * Margin, height = _items[index].Frame.Height + 2 * Margin;
        Spot& spot = spots[index];
        // Pages are tried from the first on, so small items fill what taller ones left. A new page
        // is at least as large as the item, which ends the loop.
        while (true) {
            if (spot.Page == static_cast<int>(outlines.size())) {
                outlines.emplace_back(std::max({side, (width + 3) / 4 * 4, (height + 3) / 4 * 4}));
                pages.emplace_back();
            }
            if (outlines[static_cast<size_t>(spot.Page)].Place(width, height, spot.X, spot.Y)) break;
            ++spot.Page;
        }
        Box& page = pages[static_cast<size_t>(spot.Page)];
        // A page only gets the size in use, rounded up to a multiple of 4: 118 gives 120.
        page.Width = std::max(page.Width, (spot.X + width + 3) / 4 * 4);
        page.Height = std::max(page.Height, (spot.Y + height + 3) / 4 * 4);
        spot.X += Margin, spot.Y += Margin;
    }
    return spots;
}

void Atlas::Write(engine::BundleWriter& bundle, bool smallerCopies) const {
    std::vector<Box> boxes;
    std::vector<Spot> spots = Arrange(boxes);
    std::vector<Picture> pages;
    for (const Box& box : boxes) pages.emplace_back(box.Width, box.Height);
    // Sprites refer to their texture by this name, so both loops below must build it alike.
    auto pageName = [&](int page) { return _name + "/" + std::to_string(page + 1); };
    for (size_t i = 0; i < _items.size(); ++i) {
        const Item& item = _items[i];
        Picture& page = pages[static_cast<size_t>(spots[i].Page)];
        DrawWithMargin(item.Frame, page, spots[i].X, spots[i].Y);
        engine::PackedSprite sprite = item.Sprite;
        sprite.Texture = pageName(spots[i].Page);
        sprite.Frame = {static_cast<float>(spots[i].X),
                        static_cast<float>(page.Height - spots[i].Y - item.Frame.Height),
                        static_cast<float>(item.Frame.Width), static_cast<float>(item.Frame.Height)};
        bundle.Add("Sprite", item.Name, item.Place, sprite.Write());
    }
    for (size_t i = 0; i < pages.size(); ++i) {
        engine::PackedTexture texture{pages[i].Width, pages[i].Height, smallerCopies};
        texture.Pixels.reserve(pages[i].Pixels.size());
        for (int y = pages[i].Height; y-- > 0;) {
            const uint8_t* row = pages[i].At(0, y);
            texture.Pixels.insert(texture.Pixels.end(), row, row + pages[i].Width * 4);
        }
        std::string name = pageName(static_cast<int>(i));
        bundle.Add("Texture", name, name, texture.Write());
    }
}

}  // namespace vellicor::tools
