/*
 * Fits the book, its buttons and the scenery between the timer and the bottom of the screen.
 * Configure, a resize and a newly applied safe area all lead to LayOut, which picks one of three
 * arrangements by device and shape. Each of them places the book and the main button. The page
 * buttons and the scenery come after that, because they are measured from where the pages have
 * ended up. Positions are worked out in this node's space and pass through world space when they
 * are set.
 */
#include "liveops/events/bookstory/screen/EventsBookStoryBookContentConfigurator.h"

#include "core/screen/ScreenUtils.h"
#include "engine/Node.h"

namespace vellicor::bookstory {

namespace {

// As a share of the book's width, this puts the pivot about three quarters across, so placing the
// book near x = 0 centres its right half.
constexpr float RightPagePivot = 0.749221f;
constexpr float BookGap = 10;  // the least room above and below the book

}  // namespace

void EventsBookStoryBookContentConfigurator::Configure() {
    // Set before the safe area is applied, because LayOut returns early without it, even when it
    // is called through Applied.
    _isConfigured = true;
    _safeAreaContent->Apply();
    LayOut();
}

void EventsBookStoryBookContentConfigurator::LayOut() {
    const Vec2 screen = GetRectangle()->Size();
    // Sizes of zero are turned away here, before anything is scaled by them. A later resize calls
    // again.
    if (!_isConfigured || screen.x <= 0 || screen.y <= 0) return;
    if (!ScreenUtils::IsTablet()) {
        LayOutPhone();
    } else if (screen.x > screen.y) {
        LayOutTabletLandscape();
    } else {
        LayOutTabletPortrait();
    }
    LayOutPageButtons();
    if (_scenery) LayOutScenery();
}

// ---- The book and the main button ----

void EventsBookStoryBookContentConfigurator::LayOutPhone() {
    constexpr float SideMargins = 48, LeastButtonY = 20, BookX = 4.03f;
    const Area safe = BoundsOf(*_safeAreaContent->GetRectangle());
    const float scale = std::min((safe.Size().x - SideMargins) / _rightPage->Size().x, 1.f);
    const float button = _mainButton->Size().y;
    // What is left of the height once the book and button are in. With 100 to spare, the button
    // stands 50 up and the book has 25 above and below. Under 40, the button stands 20 up and
    // CenterBookAbove shrinks the book if need be.
    const float spare = BoundsOf(*_timer).Min().y - safe.Min().y - _book->Size().y * scale - button;
    const float buttonBottom = safe.Min().y + (spare < 2 * BookGap + LeastButtonY ? LeastButtonY : spare / 2);

    Move(*_mainButton, {0, buttonBottom + button / 2});
    CenterBookAbove(buttonBottom + button, BookX, RightPagePivot, scale, 2 * BookGap);
}

void EventsBookStoryBookContentConfigurator::LayOutTabletLandscape() {
    constexpr float Scale = 1.085f;
    const float bottom = GetRectangle()->Local().Min().y, button = _mainButton->Size().y;
    const float spare = BoundsOf(*_timer).Min().y - bottom - _book->Size().y * Scale - button;
    // The spare height is split into three equal gaps: 90 gives 30 under the button, 30 under the
    // book and 30 above it.
    const float buttonBottom = bottom + (spare < 3 * BookGap ? BookGap : spare / 3);

    Move(*_mainButton, {0, buttonBottom + button / 2});
    CenterBookAbove(buttonBottom + button, 0, 0.5f, Scale, BookGap);
}

// The pages fill half the screen's height; the room above them isn't counted.
void EventsBookStoryBookContentConfigurator::LayOutTabletPortrait() {
    const Area screen = GetRectangle()->Local();
    PlaceBook(RightPagePivot, {5.74f, 30}, screen.Size().y / 2 / _rightPage->Size().y);
    // The book must be placed by now, since its new lower edge is read here.
    Move(*_mainButton, {0, (BoundsOf(*_book).Min().y + screen.Min().y) / 2});
}

// The book shrinks if it and the given room don't fit between the timer and the button.
void EventsBookStoryBookContentConfigurator::CenterBookAbove(float buttonTop, float x, float pivotX, float scale,
                                                             float room) {
    const float timerBottom = BoundsOf(*_timer).Min().y;
    // With the timer's edge at 500, the button's top at -300, a room of 20 and a book 1000 high,
    // this is 780 / 1000 = 0.78. The floor of 0.1 below keeps the scale positive when there is no
    // room at all.
    const float fitting = (timerBottom - buttonTop - room) / _book->Size().y;
    PlaceBook(pivotX, {x, (timerBottom + buttonTop) / 2}, std::max(std::min(scale, fitting), 0.1f));
}

void EventsBookStoryBookContentConfigurator::PlaceBook(float pivotX, Vec2 position, float scale) {
    // The pivot is set before the move, since Move puts the pivot at the given position.
    _book->SetPivot({pivotX, 0.5f});
    _book->GetNode()->SetScale({scale, scale, 1});
    Move(*_book, position);
}

// ---- Around them ----

void EventsBookStoryBookContentConfigurator::LayOutPageButtons() {
    constexpr float TabletSize = 50;
    const Area screen = GetRectangle()->Local(), left = BoundsOf(*_leftPage), right = BoundsOf(*_rightPage);
    float prevX = BoundsOf(*_prevButton).Center().x, nextX = BoundsOf(*_nextButton).Center().x;
    if (ScreenUtils::IsTablet()) {
        for (const Ref<Rectangle>& button : {_prevButton, _nextButton}) button->SetSize({TabletSize, TabletSize});
        const bool showsBothPages = screen.Size().x > screen.Size().y;
        // Halfway between the screen's edge and the page's: -600 and -400 give -500. When only the
        // right page is in view, the left page's inner edge is used instead. A phone keeps the x
        // it has.
        prevX = (screen.Min().x + (showsBothPages ? left.Min().x : left.Max().x)) / 2;
        nextX = (screen.Max().x + right.Max().x) / 2;
    }
    Move(*_prevButton, {prevX, left.Center().y});
    Move(*_nextButton, {nextX, left.Center().y});
}

void EventsBookStoryBookContentConfigurator::LayOutScenery() {
    const Area screen = GetRectangle()->Local(), art = _scenery->Local();
    const float y = BoundsOf(*_rightPage).Max().y;
    // The largest need wins. With the pages' top at 300, the screen's at 800 and art reaching 250
    // above its pivot, the scale is at least 2. Below the pivot both values are negative, so their
    // ratio is positive. The art must reach both above and below its pivot.
    const float scale = std::max(
        {1.f, screen.Size().x / art.Size().x, (screen.Max().y - y) / art.Max().y, (screen.Min().y - y) / art.Min().y});
    _scenery->GetNode()->SetScale({scale, scale, 1});
    Move(*_scenery, {0, y});
}

// ---- Measures ----

Area EventsBookStoryBookContentConfigurator::BoundsOf(const Rectangle& rectangle) const {
    // Corners 0 and 2 are opposite ones, taken as the lowest and the highest, which holds for
    // rectangles that aren't turned. Going through the world counts in the book's scale.
    const auto corners = rectangle.WorldCorners();
    const Vec3 low = GetNode()->ToLocal(corners[0]), high = GetNode()->ToLocal(corners[2]);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void EventsBookStoryBookContentConfigurator::Move(Rectangle& rectangle, Vec2 position) const {
    rectangle.GetNode()->SetWorldPosition(GetNode()->ToWorld(position));
}

}  // namespace vellicor::bookstory
