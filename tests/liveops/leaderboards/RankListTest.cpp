/*
 * Tests the animated list of ranks with sample rows in a small viewport, frame by frame. Show
 * takes the number of rows and the player's old and new rank, and starts the move; the sample row
 * and list record what they are told, and the fixture reads it back from the slots. While the
 * player's row travels, a copy of it moves in the viewport and its own slot is hidden. When the
 * move ends or is interrupted, the copy goes and each row stands in its own slot.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "liveops/leaderboards/RankList.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::leaderboards {
namespace {

struct SampleRankRow : RankRow {
    static void Describe(auto& fields) { fields.template Class<SampleRankRow, RankRow>(); }
    void SetScore(int score, int) override { Score = score; }
    Tween::Pointer CreatePlaceChangeAnimation(const PlaceChange& change) override {
        // Only records the wish to fade. Without a tween, Place keeps the old number until the
        // list fills the row again, and so a test can tell the two moments apart.
        FadesTo = change.Place;
        return nullptr;
    }

    int Row = -1, Place = -1, Score = -1, FadesTo = -1;
    bool HasDivider = false;
};

template <class Cell>
std::shared_ptr<Template> CellOfHeight(float height) {
    const std::shared_ptr<Node> node = Node::Make("Cell");
    node->Add<Rectangle>()->SetSizeDelta({100, height});
    node->Add<Cell>();
    return std::make_shared<Template>(node);
}

// Rows of 50 points and, on request, a line of 20.
struct SampleRankList : RankList {
    static void Describe(auto& fields) { fields.template Class<SampleRankList, RankList>(); }
    SampleRankList() { _rowTemplate = CellOfHeight<SampleRankRow>(50); }
    void AddLine() { _finishLineTemplate = CellOfHeight<ListCell>(20); }

    void FillRow(RankRow& view, const Entry& entry) override {
        auto& row = static_cast<SampleRankRow&>(view);
        row.Row = entry.Row, row.Place = entry.Place, row.HasDivider = entry.HasDivider;
    }
    // The rows 0 to Finishers - 1 are above the line; with 0 or -1 nobody has finished.
    bool HasFinished(int row) const override { return row < Finishers; }
    bool IsWorthAnimating(const RankChange&) const override { return !IsTie; }

    int Finishers = 0;
    bool IsTie = false;
};

// A viewport of 400 points.
struct RankListTest : testing::Test {
    tests::Player player{{.Begin = [] { tests::BeginPresentation(); }}};
    SampleRankList* list = nullptr;
    int cheers = 0;

    RankListTest() {
        Node* screen = tests::AddWindows("ui/Popup")->GetNode();
        Node* node = App().GetAssets().Get<Template>("leaderboards/list")->Instantiate(screen);
        // Eight rows of 50 points fill this height exactly.
        node->GetRectangle()->SetSize({300, 400});
        list = node->Add<SampleRankList>();
        list->OnParticles.AddCall(list, [this](Node*) { ++cheers; });
    }
    float Position() const { return list->Get<RecyclingList>()->ScrollPosition(); }
    SampleRankRow& Row(int slot) const { return *Ref(static_cast<SampleRankRow*>(list->RowAt(slot))); }
    SampleRankRow* Copy() const {
        // The travelling copy is a direct child of the viewport, which tells it from the rows in
        // the slots. Null means that no move is under way.
        Node* copy = list->GetNode()->Find("Viewport/Cell");
        return copy ? copy->Get<SampleRankRow>() : nullptr;
    }
    // Each slot as the row's index and the place that it shows.
    std::string Slots(int first, int last) const {
        std::string slots;
        for (int slot = first; slot <= last; ++slot) {
            slots += Row(slot).GetNode()->Active() ? fmt::format("{}@{} ", Row(slot).Row, Row(slot).Place) : "- ";
        }
        return slots;
    }
    // Where the rows in sight stand, from the top; the copy counts as one of them.
    std::vector<std::pair<int, int>> Seen() const {
        std::vector<std::pair<int, int>> seen;
        for (const SampleRankRow* row : list->GetNode()->GetAllInChildren<SampleRankRow>()) {
            const Vec3 middle = row->GetNode()->ToWorld(row->GetRectangle()->Local().Center());
            const int y = static_cast<int>(std::lround(-list->GetNode()->ToLocal(middle).y));
            // The half height is 200; the 20 points more let a row count whose middle is just
            // beyond the edge.
            if (std::abs(y) < 220) seen.emplace_back(y, row->Row);
        }
        std::ranges::sort(seen);
        return seen;
    }
    double SecondsUntilStill() {
        int frames = 0;
        // The limit of ten seconds makes an animation that never ends fail a test instead of
        // hanging it.
        for (; list->Animating() && frames < 600; ++frames) player.Frame();
        return frames / 60.0;
    }
};

TEST_F(RankListTest, AFirstVisitScrollsToThePlayerAndKeepsOnlyTheRowsInSight) {
    list->Show(1000, {.NewRank = 20});
    // Eight rows fill the viewport, and a ninth is needed while two are cut off at its edges.
    EXPECT_EQ(list->Rows().size(), 9u);
    EXPECT_NEAR(SecondsUntilStill(), 1, 0.05);
    // The player's row stands below four others: (20 - 4) * 50 = 800.
    EXPECT_EQ(Position(), 16 * 50);
    EXPECT_LE(list->GetNode()->GetAllInChildren<SampleRankRow>(true).size(), 11u);
    // The dividers are missing at the player's row, 20, and at the one before it, 19, while the
    // rows around these keep theirs.
    EXPECT_TRUE(Row(18).HasDivider && Row(21).HasDivider);
    EXPECT_FALSE(Row(19).HasDivider || Row(20).HasDivider);

    list->ScrollToPlayer({.NewRank = 20}, true);
    EXPECT_FALSE(list->Animating()) << "it is there already";
    list->ScrollToPlayer({.NewRank = 40}, true);
    EXPECT_NEAR(SecondsUntilStill(), 2, 0.05);
}

TEST_F(RankListTest, ThePlayersRowTravelsAndLandsExactlyWhereTheListThenShowsIt) {
    struct Case {
        const char* why;
        int finishers, from, to;
        double seconds;
    };
    // The cases without a finish line, marked by -1, come first, since a line once added stays for
    // the cases after it.
    const Case cases[] = {
        {"one up", -1, 11, 10, 1.6},
        {"far up", -1, 28, 2, 2},
        {"down", -1, 10, 13, 2},
        {"to the very end", -1, 20, 29, 2},
        {"over the line", 9, 11, 7, 2},
        {"as the last finisher", 9, 10, 8, 2},
        {"pushed below the line", 9, 7, 10, 2},
        {"below the line", 3, 12, 11, 1.6},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.why);
        if (c.finishers >= 0) list->AddLine();
        list->Finishers = c.finishers;
        cheers = 0;
        list->Show(30, {c.from, c.to});
        EXPECT_EQ(Copy()->Row, c.to);
        EXPECT_EQ(list->PlayerPos(), c.from);
        std::vector<std::pair<int, int>> lastFrame;
        int frames = 0;
        // The rows are noted before each frame, so after the loop lastFrame holds the last picture
        // with the copy. Being equal to the picture after it means that nothing jumps when the
        // real row takes the copy's place.
        for (; list->Animating(); ++frames, player.Frame()) lastFrame = Seen();
        EXPECT_NEAR(frames / 60.0, c.seconds, 0.05);
        EXPECT_EQ(lastFrame, Seen());
        EXPECT_EQ(Slots(c.to, c.to), fmt::format("{0}@{0} ", c.to));
        EXPECT_EQ(Copy(), nullptr);
        // One call for a move up and none for a move down, as the comparison turns the condition
        // into 1 or 0.
        EXPECT_EQ(cheers, c.to < c.from);
    }
}

TEST_F(RankListTest, PassedRowsTakeTheirNewNumbersAtOnceButANeighbourFadesToIt) {
    list->Show(30, {13, 10});
    // The list still has the old order: the rows 11 to 13 stand one slot higher than they will, in
    // the slots 10 to 12, and slot 13, where the player was, is hidden. Their numbers are the new
    // ones already.
    EXPECT_EQ(Slots(9, 14), "9@9 11@11 12@12 13@13 - 14@14 ");
    EXPECT_EQ(Copy()->Place, 13);
    EXPECT_EQ(Copy()->FadesTo, 10);

    list->Show(30, {11, 10});
    // With a single row passed, that row still shows its old place 10 and is only told to fade to
    // 11.
    EXPECT_EQ(Slots(9, 12), "9@9 11@10 - 12@12 ");
    EXPECT_EQ(Row(10).FadesTo, 11);
    player.Seconds(1.2);
    EXPECT_EQ(Slots(9, 12), "9@9 11@11 - 12@12 ");
}

TEST_F(RankListTest, TheScoreCountsUpFirstForTwoSecondsAtMost) {
    list->AnimatesScore = true;
    for (auto [oldScore, newScore, seconds] : {std::tuple{120, 124, 1.0}, {120, 140, 2.0}, {-1, 140, 0.0}}) {
        list->Show(30, {11, 10, oldScore, newScore});
        EXPECT_EQ(Copy()->Score, oldScore);
        // A move by one place takes 1.6 seconds and begins after the counting, so 1.5 seconds into
        // it 0.1 is left. An old score of -1 means that there is nothing to count from.
        player.Seconds(seconds + 1.5);
        EXPECT_EQ(Copy()->Score, oldScore < 0 ? -1 : newScore);
        EXPECT_NEAR(SecondsUntilStill(), 0.1, 0.05);
    }
}

TEST_F(RankListTest, WhateverInterruptsTheMoveLeavesTodaysOrder) {
    list->Show(30, {13, 10});
    player.Seconds(1.2);
    list->Hide();
    EXPECT_FALSE(list->Animating());
    EXPECT_EQ(Slots(10, 13), "10@10 11@11 12@12 13@13 ");
    // The interrupted list stands where the finished move would have left it: (10 - 4) * 50 = 300.
    EXPECT_EQ(Position(), 6 * 50);

    list->Show(30, {28, 20});
    // The update arrives in the middle of a move and takes away the very rows between which the
    // copy travels.
    list->Update(3, {1, 1});
    EXPECT_EQ(Slots(0, 2), "0@0 1@1 2@2 ");
    EXPECT_EQ(Copy(), nullptr);

    list->IsTie = true;
    list->Show(30, {13, 10});
    EXPECT_FALSE(list->Animating());
    EXPECT_EQ(Slots(10, 11), "10@10 11@11 ");
}

TEST_F(RankListTest, PlacesThatTheBoardLacksAreHarmless) {
    // The ranks lie beyond the end, before the start or on an empty board. Whatever the list
    // animates then, it must end with each row in its own slot.
    for (auto [rows, from, to] : {std::tuple{5, 40, 2}, {5, 2, -1}, {5, 1, 9}, {0, 3, 0}, {1, 7, 0}}) {
        list->Show(rows, {from, to});
        SecondsUntilStill();
        ASSERT_EQ(std::ssize(list->Rows()), rows);
        for (int slot = 0; slot < rows; ++slot) EXPECT_EQ(Slots(slot, slot), fmt::format("{0}@{0} ", slot));
    }
}

TEST_F(RankListTest, ThePlayerScrollsOnlyAStillListAndAnUpdateKeepsThePosition) {
    const Vec2 middle = player.Place(list->GetNode());
    list->Show(100, {51, 50});
    // This drag comes during the animation and has no effect: the list still ends at (50 - 4) *
    // 50. The same drag on the still list below moves it by more than two rows.
    player.Drag(middle, middle + Vec2{0, 300});
    SecondsUntilStill();
    EXPECT_EQ(Position(), 46 * 50);

    player.Drag(middle, middle + Vec2{0, 300});
    player.Seconds(4);
    const float position = Position();
    EXPECT_GT(position, 48 * 50);
    list->Update(120, {50, 50});
    EXPECT_EQ(Position(), position);
    EXPECT_FALSE(list->Animating());
}

}  // namespace
}  // namespace vellicor::leaderboards
