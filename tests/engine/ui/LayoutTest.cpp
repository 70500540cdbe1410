/*
 * Builds small trees of rectangles, lets a frame lay them out and compares the resulting places
 * and sizes with numbers worked out by hand. Places are read from world bounds, so pivots and
 * anchors don't enter into the expected values. Changes made between frames take effect with the
 * next one, or at once through RebuildNow. Helper components stand in for text, count resizes or
 * refuse to rest, to show how often the layout works and in what order.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Rectangle.h"
#include "engine/Routine.h"
#include "engine/Scenes.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LineLayout.h"
#include "tests/engine/AppTest.h"

namespace vellicor::engine {
namespace {

// As text does: the narrower it is, the taller.
struct Wrapping : Component, ILayoutElement {
    float Letters = 100;
    // Counts the measurements, so that a test can tell whether the layout has come to rest.
    int Measured = 0;
    static void Describe(auto& fields) { fields.template Class<Wrapping, Component>(); }
    void MeasureHeight() override { ++Measured; }
    // A -1 leaves a size open to others. The height is worked out from the present width, so it's
    // only right once the width has been set: 100 letters at width 40 take 2.5 lines, rounded up
    // to 3, which makes 30.
    LayoutSize GetLayoutSize(Axis axis) const override {
        if (axis == Axis::Horizontal) return {-1, Letters, -1};
        return {-1, std::ceil(Letters / GetRectangle()->Size().x) * 10, -1};
    }
};

// Counts how often it is told of a new size, whatever caused it.
struct Listener : Component {
    int Resized = 0;
    static void Describe(auto& fields) { fields.template Class<Listener, Component>(); }
    void OnResized() override { ++Resized; }
};

struct LayoutTest : AppTest {
    Node* root = Root();

    static Node* AddBox(Node* parent, Vec2 size = {10, 10}, std::string name = {}) {
        Node* node = parent->AddChild(std::move(name));
        node->Add<Rectangle>()->SetSizeDelta(size);
        return node;
    }
    template <class Group>
    Group* AddGroup(Vec2 size) {
        return AddBox(root, size)->Add<Group>();
    }
    // The box's own width of 10 doesn't matter to a group that controls widths; these three
    // numbers do. A flexible width of -1 means that none is set.
    static LayoutElement* AddElement(Node* parent, float min, float preferred, float flexible = -1) {
        auto* element = AddBox(parent)->Add<LayoutElement>();
        element->SetMinWidth(min);
        element->SetPreferredWidth(preferred);
        element->SetFlexibleWidth(flexible);
        return element;
    }
    // Left edge and width of each child that counts, from the group's left edge.
    static std::vector<Vec2> Columns(const Component* group) {
        std::vector<Vec2> columns;
        // World bounds include the scale of a child. Subtracting the group's own left edge makes
        // the numbers independent of where the group lies.
        float left = group->GetRectangle()->WorldBounds().x;
        for (const auto& child : group->GetNode()->Children()) {
            if (!Layout::Counts(child.get())) continue;
            Area place = child->GetRectangle()->WorldBounds();
            columns.push_back({place.x - left, place.width});
        }
        return columns;
    }
};

using Places = std::vector<Vec2>;

TEST_F(LayoutTest, SharesARowByMinimumPreferredAndFlexibleSizes) {
    struct Case {
        const char* What;
        float Width;
        Places Expected;
    };
    // Minimums 10 and 20, preferred 30 and 60, the second flexible; padding 5 and 5, spacing 10.
    const Case cases[] = {
        {"too narrow: nothing shrinks below its minimum", 30, {{5, 10}, {25, 20}}},
        {"halfway between minimum and preferred", 80, {{5, 20}, {35, 40}}},
        {"room left over", 150, {{5, 30}, {45, 100}}},
    };
    auto* row = AddGroup<HorizontalLayout>({30, 40});
    row->SetPadding({5, 5, 0, 0});
    row->SetSpacing(10);
    AddElement(row->GetNode(), 10, 30);
    AddElement(row->GetNode(), 20, 60, 2);
    for (const Case& c : cases) {
        row->GetRectangle()->SetWidth(c.Width);
        Frame();
        EXPECT_EQ(Columns(row), c.Expected) << c.What;
    }
}

TEST_F(LayoutTest, FollowsItsChildrenAsTheyComeGoAndChange) {
    auto* row = AddGroup<HorizontalLayout>({100, 10});
    row->SetControl(false, false);
    row->SetChildAlignment(Alignment::UpperRight);
    Node* first = AddBox(row->GetNode());
    Node* second = AddBox(row->GetNode(), {20, 10});
    Frame();
    EXPECT_EQ(Columns(row), (Places{{70, 10}, {80, 20}}));
    second->SetAsFirstSibling();
    Frame();
    EXPECT_EQ(Columns(row), (Places{{70, 20}, {90, 10}}));
    second->GetRectangle()->SetWidth(40);
    Frame();
    EXPECT_EQ(Columns(row), (Places{{50, 40}, {90, 10}}));
    second->SetActive(false);
    Frame();
    // The row is 100 wide and centred on 0, so its right edge is at 50 and the one remaining
    // child, 10 wide, starts at 40.
    EXPECT_EQ(first->GetRectangle()->WorldBounds().x, 40);
    second->SetActive(true);
    first->Destroy();
    Frame();
    EXPECT_EQ(Columns(row), (Places{{60, 40}}));
    // An ignored child is no longer placed by the row, so the position set by hand stays.
    second->GetOrAdd<LayoutElement>()->SetIgnore(true);
    second->SetPosition({7, 7, 0});
    Frame();
    EXPECT_EQ(second->Position(), Vec3(7, 7));
}

TEST_F(LayoutTest, CountsTheScaleOfChildrenWhenAsked) {
    auto* row = AddGroup<HorizontalLayout>({100, 10});
    row->SetControl(false, false);
    row->SetUseScale(true, true);
    // Twice as large, this child takes 20 of the row, and the next one starts there instead of at
    // 10.
    AddBox(row->GetNode())->SetScale(2);
    AddBox(row->GetNode());
    Frame();
    EXPECT_EQ(Columns(row), (Places{{0, 20}, {20, 10}}));
}

TEST_F(LayoutTest, WrapsTextToTheWidthThatItGetsWithinTheSameFrame) {
    auto* column = AddGroup<VerticalLayout>({50, 0});
    column->GetNode()->Add<ContentFitter>()->SetFit(Fit::Unconstrained, Fit::Preferred);
    Node* inner = AddBox(column->GetNode());
    inner->Add<HorizontalLayout>();
    auto* text = AddBox(inner)->Add<Wrapping>();
    AddElement(inner, 10, 10);
    // Reads the height at the end of the very frame that did the layout, to show that nothing is
    // left for a second frame.
    struct Waiter {
        static Routine Read(Rectangle* rectangle, float* height) {
            co_await EndOfFrame();
            *height = rectangle->Size().y;
        }
    };
    float height = 0;
    app->GetRoutines().Start(Waiter::Read(column->GetRectangle(), &height));
    Frame();
    // The neighbour needs its 10, which leaves the text 40 of the 50. At that width it takes three
    // lines, and the fitter gives the column the same height of 30.
    EXPECT_EQ(text->GetRectangle()->Size(), Vec2(40, 30));
    EXPECT_EQ(height, 30);

    text->Letters = 200;
    // Writing Letters tells nobody, so the change has to be marked. A mark alone doesn't lay
    // anything out: the height stays 30 until the rebuild makes it 200 / 40 = 5 lines.
    app->GetLayout().Mark(text->GetNode());
    EXPECT_EQ(column->GetRectangle()->Size().y, 30);
    app->GetLayout().RebuildNow(column->GetNode());
    EXPECT_EQ(column->GetRectangle()->Size().y, 50);
}

TEST_F(LayoutTest, FitsAgainWhatBecameNarrower) {
    Node* page = AddBox(root, {50, 50});
    Node* text = AddBox(page);
    text->Add<Wrapping>();
    text->GetRectangle()->Stretch();
    text->Add<ContentFitter>()->SetFit(Fit::Unconstrained, Fit::Preferred);
    Frame();
    EXPECT_EQ(text->GetRectangle()->Size(), Vec2(50, 20));
    // The text is stretched over the page and narrows with it. At 50 it had two lines, at 20 it
    // needs five, so the fitter must run again with the new width.
    page->GetRectangle()->SetWidth(20);
    Frame();
    EXPECT_EQ(text->GetRectangle()->Size(), Vec2(20, 50));
    // A group that sets the sizes of its children has the last word.
    page->Add<HorizontalLayout>()->SetExpand(true, true);
    Frame();
    EXPECT_EQ(text->GetRectangle()->Size(), Vec2(20, 50));
    // At a height of 50 the group and the fitter agree, so only this change shows who wins: the
    // fitter alone would keep the text at 50.
    page->GetRectangle()->SetHeight(80);
    Frame();
    EXPECT_EQ(text->GetRectangle()->Size(), Vec2(20, 80));
}

TEST_F(LayoutTest, TellsOfASizeThatChangedOutOfSight) {
    Node* window = AddBox(root, {100, 100});
    auto* listener = window->Add<Listener>();
    app->Frame();
    // The first frame may tell any number of times, so the test counts from here.
    int before = listener->Resized;
    window->SetActive(false);
    window->GetRectangle()->SetWidth(50);
    app->Frame();
    EXPECT_EQ(listener->Resized, before);
    window->SetActive(true);
    app->Frame();
    EXPECT_EQ(listener->Resized, before + 1);
    window->SetActive(false);
    // Hiding and showing again without a new size isn't worth a message; the size last told is
    // what counts.
    window->SetActive(true);
    app->Frame();
    EXPECT_EQ(listener->Resized, before + 1);
}

TEST_F(LayoutTest, RestsOnceEverythingIsInPlace) {
    auto* column = AddGroup<VerticalLayout>({50, 200});
    auto* text = AddBox(column->GetNode())->Add<Wrapping>();
    Node* inner = AddBox(column->GetNode());
    inner->Add<HorizontalLayout>();
    auto* listener = AddBox(inner)->Add<Listener>();
    listener->GetRectangle()->Stretch();
    Frame();
    int measured = text->Measured, resized = listener->Resized;
    EXPECT_LE(measured, 2);
    Frame();
    // Moving a child of a group calls for a new placement, but no size changes, so nothing may be
    // measured or told again.
    listener->GetNode()->SetPosition({1, 1, 0});
    Frame();
    EXPECT_EQ(text->Measured, measured);
    EXPECT_EQ(listener->Resized, resized);
}

TEST_F(LayoutTest, MeasuresWhatIsNotShownYet) {
    Node* hidden = AddBox(root, {80, 0});
    hidden->SetActive(false);
    hidden->Add<VerticalLayout>();
    hidden->Add<ContentFitter>()->SetFit(Fit::Unconstrained, Fit::Preferred);
    AddBox(hidden)->Add<Wrapping>();
    // An inactive branch isn't shown, but it can still be measured on request, without a frame. At
    // width 80 the 100 letters take two lines.
    app->GetLayout().RebuildNow(hidden);
    EXPECT_EQ(hidden->GetRectangle()->Size(), Vec2(80, 20));
}

TEST_F(LayoutTest, TakesEachSizeFromTheStrongestElementThatHasOne) {
    Node* node = AddBox(root, {50, 10});
    node->Add<Wrapping>();
    auto* byHand = node->Add<LayoutElement>();
    byHand->SetMinWidth(20);
    // The element set by hand has only a minimum so far, so the preferred width still comes from
    // the text.
    EXPECT_EQ(Layout::SizeOf(node, Axis::Horizontal).Preferred, 100);
    byHand->SetPreferredWidth(30);
    EXPECT_EQ(Layout::SizeOf(node, Axis::Horizontal).Preferred, 30);
    // Below the text's priority its 30 no longer counts, though it is still set.
    byHand->SetPriority(-1);
    EXPECT_EQ(Layout::SizeOf(node, Axis::Horizontal).Preferred, 100);
    byHand->SetMinWidth(300);
    // A preferred size is never less than the minimum, even when the two come from different
    // elements.
    EXPECT_EQ(Layout::SizeOf(node, Axis::Horizontal).Preferred, 300);
}

TEST_F(LayoutTest, FillsAGridFromItsCorner) {
    struct Case {
        GridCorner Corner;
        Axis Along;
        GridConstraint Constraint;
        int Count;
        Places Expected;  // upper left corners, from the grid's, y down
    };
    // Cells of 10 with gaps of 1 repeat every 11. A flexible grid of 35 fits (35 + 1) / 11 = 3
    // columns, whatever the count says. A count of 0 is taken as 1, so the last case is a single
    // column that runs out of the grid.
    const Case cases[] = {
        {GridCorner::UpperLeft, Axis::Horizontal, GridConstraint::Flexible, 1, {{0, 0}, {11, 0}, {22, 0}, {0, 11}}},
        {GridCorner::UpperRight,
         Axis::Horizontal,
         GridConstraint::FixedColumnCount,
         2,
         {{11, 0}, {0, 0}, {11, 11}, {0, 11}}},
        {GridCorner::LowerLeft, Axis::Vertical, GridConstraint::FixedRowCount, 3, {{0, 22}, {0, 11}, {0, 0}, {11, 22}}},
        {GridCorner::UpperLeft,
         Axis::Horizontal,
         GridConstraint::FixedColumnCount,
         0,
         {{0, 0}, {0, 11}, {0, 22}, {0, 33}}},
    };
    auto* grid = AddGroup<GridLayout>({35, 33});
    grid->SetCellSize({10, 10});
    grid->SetSpacing({1, 1});
    for (int i = 0; i < 4; ++i) AddBox(grid->GetNode());
    for (const Case& c : cases) {
        grid->SetStartCorner(c.Corner);
        grid->SetStartAxis(c.Along);
        grid->SetConstraint(c.Constraint);
        grid->SetConstraintCount(c.Count);
        Frame();
        Places places;
        Area outer = grid->GetRectangle()->WorldBounds();
        for (const auto& child : grid->GetNode()->Children()) {
            Area place = child->GetRectangle()->WorldBounds();
            // World y goes up while the expected places go down, so the upper edges are subtracted
            // the other way round.
            places.push_back({place.x - outer.x, outer.MaxY() - place.MaxY()});
        }
        EXPECT_EQ(places, c.Expected);
    }
}

TEST_F(LayoutTest, KeepsProportionsWithinAndAroundTheParent) {
    Node* parent = AddBox(root, {200, 100});
    auto* fitter = AddBox(parent)->Add<AspectFitter>();
    // A pivot in a corner shows that the result is centred in the parent regardless of the pivot.
    fitter->GetRectangle()->SetPivot({0, 1});
    fitter->SetRatio(1);
    fitter->SetMode(AspectMode::FitInParent);
    Frame();
    EXPECT_EQ(fitter->GetRectangle()->WorldBounds(), (Area{-50, -50, 100, 100}));
    parent->GetRectangle()->SetSize({60, 100});
    Frame();
    EXPECT_EQ(fitter->GetRectangle()->WorldBounds(), (Area{-30, -30, 60, 60}));
    // Around a parent of 60 x 100 the square has to match the longer side, where within it had to
    // match the shorter.
    fitter->SetMode(AspectMode::EnvelopeParent);
    Frame();
    EXPECT_EQ(fitter->GetRectangle()->WorldBounds(), (Area{-50, -50, 100, 100}));
}

// Answers each new size by asking for another, so a layout that waits for the sizes to settle
// would never end.
struct Restless : Component {
    static void Describe(auto& fields) { fields.template Class<Restless, Component>(); }
    void OnResized() override { GetRectangle()->SetWidth(GetRectangle()->Size().x + 1); }
};

TEST_F(LayoutTest, GivesUpOnRectanglesThatNeverRest) {
    ExpectLogged("rectangles keep resizing each other");
    app->GetLog().SetQuiet(true);
    int errors = 0;
    app->GetLog().Listen([&](const std::string&, const std::string&, LogKind) { ++errors; });
    auto* row = AddGroup<HorizontalLayout>({100, 10});
    row->SetControl(false, false);
    AddBox(row->GetNode())->Add<Restless>()->GetRectangle()->SetWidth(11);
    // The frame has to return in spite of this, having given up and logged an error.
    Frame();
    EXPECT_GT(errors, 0);
}

}  // namespace
}  // namespace vellicor::engine
