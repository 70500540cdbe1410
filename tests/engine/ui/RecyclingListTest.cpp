/*
 * Checks a list that keeps views only for the rows in sight, within a view 200 by 200. Rows gives
 * the list its count, sizes and filled views, and each Row remembers the index it was last filled
 * with. Seen compares that index with the list's own, so reading the visible rows also proves they
 * were filled again after reuse. SetUp only hands over the source, so a test sets its options and
 * then calls Reload. Ten rows take 100 + 9 * 50 = 550, hence 1000 rows take 55000.
 */
#include "engine/ui/RecyclingList.h"
#include "tests/engine/ui/InterfaceFixture.h"

namespace vellicor::engine {
namespace {

struct Row : ListCell {
    int Shown = -1;
    static void Describe(auto& fields) { fields.template Class<Row, ListCell>(); }
};

// Rows 50 high; every tenth one is 100 high and made from another template.
struct Rows : Object, IListSource {
    int Count = 1000;
    int ShrinksTo = -1;  // when a cell is filled next
    Ref<ListCell> Small, Large;
    int GetNumberOfCells(RecyclingList&) override { return Count; }
    // Row 0 is a high one too, since 0 % 10 is 0.
    float GetCellViewSize(RecyclingList&, int index) override { return index % 10 ? 50 : 100; }
    ListCell* GetCellView(RecyclingList& list, int index) override {
        // Reset before Reload, which asks for cells again and would otherwise come back here
        // without end. The outer call then still returns a view for its old index, which may lie
        // beyond the new count.
        if (int shrunk = std::exchange(ShrinksTo, -1); shrunk >= 0) {
            Count = shrunk;
            list.Reload();
        }
        auto* row = static_cast<Row*>(list.TakeCell((index % 10 ? Small : Large).Get()));
        row->Shown = index;
        return row;
    }
};

struct RecyclingListTest : InterfaceTest {
    std::shared_ptr<Rows> rows = std::make_shared<Rows>();
    RecyclingList* list = nullptr;
    ScrollView* view = nullptr;

    void SetUp() override {
        InterfaceTest::SetUp();
        Node* node = AddTarget(Screen(), {}, {200, 200});
        view = node->Add<ScrollView>();
        view->SetContent(AddBox(node, {}, {}, "content")->GetRectangle());
        view->SetDirections(false, true);
        list = node->Add<RecyclingList>();
        for (Ref<ListCell>* cell : {&rows->Small, &rows->Large}) {
            // Templates hang beside the content, not in it, so they do not count among its
            // children.
            Node* made = AddTarget(node, {}, {10, 10});
            made->SetActive(false);
            *cell = made->Add<Row>();
        }
        list->SetSource(rows.get());
    }
    std::vector<int> Seen() const {
        std::vector<int> seen;
        for (const Ref<ListCell>& cell : list->Cells()) {
            EXPECT_EQ(static_cast<Row*>(cell.Get())->Shown, cell->DataIndex());
            EXPECT_TRUE(cell->GetNode()->Active());
            seen.push_back(cell->DataIndex());
        }
        return seen;
    }
};

using Indices = std::vector<int>;

TEST_F(RecyclingListTest, BindsTheCellsInSightWithinReloadAndJump) {
    list->Reload();
    // Rows 0 to 2 fill 100 + 50 + 50 exactly. Row 3 begins on the edge at 200 and is not in sight.
    EXPECT_EQ(Seen(), (Indices{0, 1, 2}));
    EXPECT_EQ(list->CellAt(0)->GetRectangle()->Size(), Vec2(200, 100));
    EXPECT_EQ(list->CellAt(1)->GetRectangle()->WorldBounds().MaxY(), list->CellAt(0)->GetRectangle()->WorldBounds().y);
    list->JumpTo(499);
    EXPECT_EQ(Seen(), (Indices{499, 500, 501}));
    EXPECT_EQ(list->CellAt(0), nullptr);
    // 499 rows come before, and 50 of them, 0 to 490, are 50 higher than the rest.
    EXPECT_EQ(list->ScrollPosition(), 499 * 50 + 50 * 50);
    list->Reload(1);
    EXPECT_EQ(Seen(), (Indices{996, 997, 998, 999}));
    EXPECT_EQ(list->NormalizedPosition(), 1);
    rows->Count = 0;
    list->Reload(1);
    EXPECT_EQ(Seen(), Indices{});
    EXPECT_EQ(list->ScrollPosition(), 0);
}

TEST_F(RecyclingListTest, IsReloadedByACellThatIsBeingFilled) {
    list->Reload(1);
    rows->ShrinksTo = 2;
    list->JumpTo(500);
    EXPECT_EQ(Seen(), (Indices{0, 1}));
    EXPECT_EQ(list->CellCount(), 2);
}

TEST_F(RecyclingListTest, ReusesViewsWhileItScrolls) {
    int recycled = 0;
    // The index must still be set when the call comes, or nothing is counted.
    list->WillRecycle.AddCall(list, [&](ListCell* cell) { recycled += cell->DataIndex() >= 0; });
    list->Reload();
    Frame();
    // At a rate of 1 the list does not slow down, so it covers 40 in each frame of 0.02. The
    // tolerance of 50 below is little more than one frame.
    view->SetDecelerationRate(1);
    list->SetVelocity(2000);
    for (int i = 0; i < 300; ++i) {
        Frame();
        Indices seen = Seen();
        EXPECT_GE(seen.size(), 3u);
        EXPECT_EQ(seen.back() - seen.front() + 1, static_cast<int>(seen.size()));
    }
    EXPECT_NEAR(list->ScrollPosition(), 300 * 0.02 * 2000, 50);
    EXPECT_GT(recycled, 200);
    EXPECT_LT(view->Content()->GetNode()->ChildCount(), 12);
}

TEST_F(RecyclingListTest, KeepsCellsWithinItsMarginAndWhereTheyAreShiftedTo) {
    list->SetMargin(5);
    list->Reload();
    list->SetScrollPosition(152);
    // The margin widens the sight to 147 to 357. Row 1 ends at 150 and is kept only for that
    // reason.
    EXPECT_EQ(Seen(), (Indices{1, 2, 3, 4, 5, 6}));

    list->ShiftCells(0, 4, 50);
    EXPECT_EQ(Seen(), (Indices{0, 1, 2, 3, 4, 5, 6}));
    EXPECT_EQ(list->CellAt(2)->GetRectangle()->AnchoredPosition().y, -200);
    EXPECT_EQ(list->CellAt(5)->GetRectangle()->AnchoredPosition().y, -300);
    list->ShiftCells(6, 9, -100);
    // A new shift replaces the old one, so row 2 is back at 150. Row 8 moves from 450 to 350 and
    // comes into sight, while row 9 stops at 400.
    EXPECT_EQ(Seen(), (Indices{1, 2, 3, 4, 5, 6, 7, 8}));
    EXPECT_EQ(list->CellAt(2)->GetRectangle()->AnchoredPosition().y, -150);
    list->Reload();
    EXPECT_EQ(Seen(), (Indices{0, 1, 2, 3}));
}

TEST_F(RecyclingListTest, SpacesAndPadsItsCells) {
    list->SetSpacing(10);
    list->SetPadding({20, 30, 5, 15});
    rows->Count = 5;
    list->Reload();
    EXPECT_EQ(view->Content()->Size().y, 5 + 100 + 4 * 60 + 15);
    // Counts the spacing but not the upper padding of 5, which the anchored place below includes.
    // The sideways -5 is half of 20 - 30.
    EXPECT_EQ(list->PositionOf(1), 110);
    const Rectangle* cell = list->CellAt(1)->GetRectangle();
    EXPECT_EQ(cell->Size(), Vec2(150, 50));
    EXPECT_EQ(cell->AnchoredPosition(), Vec2(-5, -115));
}

TEST_F(RecyclingListTest, MovesToACellInTheGivenTimeWhateverTheFingerDoes) {
    list->Reload();
    int completed = 0;
    list->JumpTo(100, 0.2f, [&] { ++completed; });
    Press(PixelOf(list->GetNode()));
    Move(PixelOf(list->GetNode(), {0, 50}));
    for (int i = 0; i < 4; ++i) Frame();
    EXPECT_NEAR(list->ScrollPosition(), 5500 / 2, 300);
    EXPECT_EQ(completed, 0);
    Frames(6);
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(list->IsJumping());
    EXPECT_EQ(list->ScrollPosition(), 5500);
    Release(PixelOf(list->GetNode()));

    // Nobody waits for a list that has gone from sight.
    list->JumpTo(0, 10, [&] { ++completed; });
    Frame();
    // No Frame follows, so the jump must finish and tell its caller within this call.
    list->GetNode()->SetActive(false);
    EXPECT_EQ(completed, 2);
    EXPECT_EQ(list->ScrollPosition(), 0);
}

TEST_F(RecyclingListTest, AJumpThatIsCutShortMayBeginAnotherWithoutASecondOneRunningBeside) {
    list->Reload();
    bool isBackAgain = false;
    list->JumpTo(100, 10, [&] { list->JumpTo(0, 10, [&] { isBackAgain = true; }); });
    // Cuts the first jump short, whose call begins a jump to 0; that one must be cut as well,
    // before any frame runs.
    list->JumpTo(50, 0.1f);
    EXPECT_TRUE(isBackAgain);
    Frames(20);
    EXPECT_EQ(list->ScrollPosition(), list->PositionOf(50));
}

TEST_F(RecyclingListTest, ScrollsSideways) {
    view->SetDirections(true, false);
    list->Reload(0.5f);
    // Half of what can be scrolled is 27400, exactly where row 498 begins.
    EXPECT_EQ(list->ScrollPosition(), (55000 - 200) / 2);
    EXPECT_EQ(Seen(), (Indices{498, 499, 500}));
    list->SetVelocity(100);
    float before = list->ScrollPosition();
    Frames(2);
    EXPECT_GT(list->ScrollPosition(), before);
}

}  // namespace
}  // namespace vellicor::engine
