/*
 * Checks the book's arithmetic without starting the game. The first test computes which gains the
 * screen still has to play, from the progress last seen and the current one, and then marks them
 * as seen. The second bends a page to many positions and checks the geometry that real paper would
 * keep.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "liveops/events/bookstory/page/BookPages.h"
#include "liveops/events/bookstory/screen/PageCurl.h"
#include "tests/liveops/events/lasting/LastingTest.h"

namespace vellicor::bookstory {
namespace {

// Returns each page's gain as "page:from-to".
std::string UnseenOf(const EventProgressVariantModel& progress, bool isCompleted) {
    SegmentBalance balance = events::SampleBookSegment(3);
    // The balance is prepared for the same mode that the progress has, before pages are made from
    // it.
    balance.Prepare(progress.LevelsMode);
    const auto book = EventsBookStoryPagesData::Of(balance, progress, isCompleted, {nullptr, nullptr, nullptr});
    const std::optional<UnseenProgress> unseen = UnseenProgress::Of(book, balance, progress);
    if (!unseen) return "nothing";
    std::string text;
    // The start is printed as steps plus the part of the next one. At the end an item of 1 or more
    // is left out: 6 steps with an item of 1 print as 6, not 7.
    for (const auto& [page, from, to] : unseen->Gains) {
        text +=
            fmt::format("{}:{}-{} ", page, float(from.Steps) + from.Item, to.Item < 1 ? to.Steps + to.Item : to.Steps);
    }
    return text + (unseen->IsFast ? "fast" : "slow");
}

// Seen is an index from zero and Current a count, so -1 means that nothing was seen, and 4 that
// five steps were. Going from 4 to 13 thus runs from 5 to 13 finished steps: with six to a page,
// that is the last step of page 0, the six of page 1 and the first of page 2. A part of a step is
// a gain only for Currency, where a seen 3 with 0.5 starts at 4.5.
TEST(BookPagesTest, TheScreenPlaysWhatWasGainedSinceItWasLastSeen) {
    using enum LevelsMode;
    const struct {
        LevelsMode Mode;
        int Seen;  // the last finished step
        float SeenItem;
        int Current;
        float Item;
        bool IsCompleted;
        const char* Expected;
    } cases[] = {
        {Default, -1, 0, 0, 0.5f, false, "nothing"},
        {Default, 2, 0, 3, 0.5f, false, "nothing"},   // a level that was only begun
        {Default, -1, 0, 2, 0, false, "0:0-2 slow"},  // the second step opens no piece
        {Default, -1, 0, 3, 0, false, "0:0-3 fast"},
        {Default, 4, 0, 6, 0, false, "0:5-6 slow"},  // it doesn't turn to a chapter without a step
        {Default, 4, 0, 13, 0, false, "0:5-6 1:0-6 2:0-1 fast"},
        {Default, 16, 0, 17, 1, true, "2:5-6 slow"},
        {Default, 17, 1, 17, 1, true, "nothing"},
        {Default, 9, 0, 3, 0, false, "nothing"},  // it has seen more than there is
        {Default, 40, 0, 3, 0, false, "nothing"},
        {Currency, -1, 0, 0, 0.25f, false, "0:0-0.25 slow"},
        {Currency, 0, 0.25f, 1, 0.25f, false, "nothing"},
        {Currency, 3, 0.5f, 5, 0.5f, false, "0:4.5-5 slow"},
    };
    for (const auto& each : cases) {
        EventProgressVariantModel progress{.EventProgress = each.Current,
                                           .ItemProgress = each.Item,
                                           .LastAwardedEventProgress = each.Seen,
                                           .LastAwardedItemProgress = each.SeenItem,
                                           .LevelsMode = each.Mode};
        EXPECT_EQ(UnseenOf(progress, each.IsCompleted), each.Expected) << each.Seen << " to " << each.Current;
        // Marking has to settle each case, including those where more was seen than there is, or
        // the screen would play the same gain again when next opened.
        UnseenProgress::MarkSeen(progress, each.IsCompleted);
        EXPECT_EQ(UnseenOf(progress, each.IsCompleted), "nothing") << each.Seen << " to " << each.Current;
    }
}

TEST(PageCurlTest, ThePaperNeitherStretchesNorTearsWhereverItIsPulled) {
    // The size is that of the open book, so each page is 300 wide and 400 high, with the spine at
    // x = 0 and the origin in the middle.
    const Vec2 size(600, 400), spineBottom(0, -200), spineTop(0, 200);
    for (const FlipMode mode : {FlipMode::RightToLeft, FlipMode::LeftToRight}) {
        const Vec2 rest(PageCurl::RestingX(size, mode), -200);
        // The pulls lie within reach, far outside the book, on the opposite page's corner and at
        // the corner's own resting place.
        for (const Vec2 pull :
             {Vec2(100, -150), Vec2(-250, -120), Vec2(-900, 500), Vec2(0, -700), Vec2(-rest.x, rest.y), rest}) {
            const PageCurl curl = PageCurl::Of(size, mode, pull);
            SCOPED_TRACE(fmt::format("{} {}", pull.x, pull.y));
            // The corner stays tied to both ends of the spine: 300 is the page's width, and 500
            // its diagonal, from sides of 300 and 400. The hundredth allows for rounding.
            EXPECT_LE(Distance(curl.Corner, spineBottom), 300.01f);
            EXPECT_LE(Distance(curl.Corner, spineTop), 500.01f);
            // The product is negative only if the two lie on different sides of the spine, so this
            // works for both directions of turning.
            EXPECT_GE(curl.Foot.x * rest.x, 0) << "the fold crosses the spine";
            // Folding keeps lengths, so the foot is as far from the lifted corner as from the
            // place where the corner lay.
            EXPECT_NEAR(Distance(curl.Foot, curl.Corner), Distance(curl.Foot, rest), 0.05f);
            EXPECT_LT(curl.Inwards.x * rest.x, 0);
        }
    }
    // The arc meets the page's bottom corner at its outer end and rises to 100 above the bottom
    // edge at the spine.
    EXPECT_EQ(PageCurl::PointOnArc(size, 300), Vec2(300, -200));
    EXPECT_EQ(PageCurl::PointOnArc(size, 0), Vec2(0, -100));
}

}  // namespace
}  // namespace vellicor::bookstory
