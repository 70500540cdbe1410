/*
 * Pins down the stored bytes of the records, the faults that their checks report and the tables
 * that Prepare derives from them. Most cases start from a sample segment built in LastingTest.cpp,
 * spoil or fill one thing and compare a short text, so a change to the samples shifts many
 * expected values here. Prepare has to run for a mode before progress, rewards or chapters are
 * read, and again after the segment or the mode changes.
 */
#include "liveops/events/bookstory/EventScreenHelper.h"
#include "tests/liveops/events/FaultsOf.h"
#include "tests/liveops/events/lasting/LastingTest.h"
#include "tests/support/StoredForm.h"

// The records and the assets of the book and of the preparation: their bytes, their checks and their tables.

namespace vellicor::events {
namespace {

using testing::ElementsAre;
using tests::HexOf;

// Files that players already have must stay readable, so a failure here means that the stored form
// has changed. Only the first record is compared whole; for the others a part of the bytes is
// enough.
TEST(LastingRecordsTest, TheFilesOfOtherVersionsHaveTheSameBytes) {
    using testing::HasSubstr;
    preparation::EventsPersistantData common;
    common.Version = "2.12.6";
    EXPECT_EQ(HexOf(common),
              "01020001001300000013002600000014000000020501c802d20403c804d005cf040201"
              "cd02c902000000000600322e31322e360000000000000000");
    EXPECT_THAT(HexOf(preparation::EventPersistantData{}),
                HasSubstr("031901c902cd03cd04c805d506d007d008cd09cd0ac80bc80ccc0dcc0ecf0fd2"
                          "cd10cd11cd12d3cd0513cc14c915c816d3cdcd17cd18cd19cd"
                          "050b01d003cc04cc05d506cc07c908c809cf0acd0bcd0ccd"));
    EXPECT_THAT(HexOf(preparation::EventPackagesPersistantData{}),
                HasSubstr("0504020a03d10404d20405cf0a0302c903c905c9"));
    EXPECT_THAT(HexOf(SampleFeastSegment()), HasSubstr("0b0501d1cd02d10c03d10d04d10e050f0c0501d0"));
    EXPECT_THAT(HexOf(bookstory::EventProgressModel{}),
                HasSubstr("031601c902cd03cd04d505d006cd07c908cc09cd0acd0bc80cc80dc80ec80fc8"
                          "10c811c812cf13cd14cd15d3cd0e16d3cdcd"
                          "0e0c01d502d003cd04c905cc06cf07cc08c909cc0ad50bd50ccd"));
    EXPECT_THAT(HexOf(SampleBookSegment()), HasSubstr("0b0601d10c02d10d03d10f04d11005d1120611"));
}

TEST(LastingRecordsTest, ABookNeedsWholeChaptersOfWhatItsModeCounts) {
    using enum LevelsMode;
    using Segment = bookstory::SegmentBalance;
    // A chapter of the sample has six levels and six steps. Number 1 in each chapter opens no
    // piece and number 5 ends the chapter, which leaves five pieces. Erasing number 7, the second
    // of chapter two, therefore costs a step but no piece, and only the mode that counts steps
    // objects.
    const std::tuple<LevelsMode, std::function<void(Segment&)>, const char*> cases[] = {
        {Currency, [](Segment&) {}, ""},
        {Currency, [](Segment& s) { s = {}; }, "pieces_null,payments_null,meta_null"},
        {Default, [](Segment& s) { s.Levels[1].LevelId = "501", s.Levels[2].LevelId = ""; },
         "levels_same_id_0_1,levels_2_level_id_null"},
        {AnyLevel, [](Segment& s) { s.Levels[1].LevelId = "501", s.Levels[2].LevelId = ""; }, ""},
        {Default, [](Segment& s) { s.Levels.erase(s.Levels.begin() + 7); }, ""},  // each of the five opens a piece
        {ScorePoints, [](Segment& s) { s.Steps.erase(s.Steps.begin() + 7); }, "wrong_steps_number_in_chapter_2"},
        {Default, [](Segment& s) { s.Levels[5].OpenPiece = false; },
         "level_5_open_piece_false,wrong_pieces_number_in_chapter_1"},
        {Default, [](Segment& s) { s.Steps.pop_back(), s.Steps[0].Points = 0; },
         "steps_0_step_points_zero,last_step_open_chapter_false"},
        {Currency, [](Segment& s) { s.Pieces.erase(s.Pieces.begin()); }, "wrong_pieces_number_in_chapter_1"},
        // In 32 bits these two would add up to nothing.
        {Currency, [](Segment& s) { s.Pieces[1].Currency = s.Pieces[2].Currency = 1u << 31; },
         "pieces_currency_sum_too_big,pieces_currency_sum_too_big"},
        {Default,
         [](Segment& s) {
             // Type 1 stands here twice, the first time with an amount of 0, so each of the two
             // rules reports once.
             s.Rewards = {{1, 0}, {1, 2}};
         },
         "reward_0_reward_amount_zero,rewards_have_duplicate_type"}};
    for (const auto& [mode, spoil, faults] : cases) {
        // Every case spoils a new sample, so no fault carries over to the next.
        Segment segment = SampleBookSegment();
        spoil(segment);
        EXPECT_EQ(FaultsOf(segment, std::vector{mode}), faults);
    }
    // The sample has two chapters, so it fits a book of two and fails for one of three.
    EXPECT_EQ(FaultsOf(SampleBookSegment(), size_t{2}), "");
    EXPECT_THAT(FaultsOf(SampleBookSegment(), size_t{3}), testing::StartsWith("wrong_chapters_number,"));
}

TEST(LastingRecordsTest, ABooksBarHasASectionForEachPiece) {
    using bookstory::EventScreenHelper;
    // Writes the progress and the target, then for each section its share of the bar and the value
    // at which it ends.
    const auto describe = [](const bookstory::EventsBookStoryProgressBarData& bar) {
        std::string text = fmt::format("{}/{}", bar.Progress, bar.Target);
        for (const auto& [percent, value] : bar.Percents) text += fmt::format(" {:.0f}%:{}", percent, value);
        return text;
    };
    bookstory::SegmentBalance segment = SampleBookSegment();
    segment.Prepare(LevelsMode::Default);
    // Level 6 is the first one of the second chapter, and both numbers count from 0. The chapter
    // table below counts from 1, so the same chapter is entry 2 there.
    EXPECT_EQ(segment.GetProgressInChapter(6), std::pair(1, 0));
    // The sample has levels 0 to 11, so 12 lies past the end and belongs to no chapter.
    EXPECT_EQ(segment.GetProgressInChapter(12), std::pair(-1, -1));
    // The second level of the chapter opens no piece, so the section of the next piece spans two
    // levels: 2 of 6 is 33%, the others 1 of 6 or 17%. Rounding makes the shares add up to 101.
    EXPECT_EQ(describe(EventScreenHelper::GetProgressBarPercents(segment.ChapterInfoDictionary[2].ProgressInfoList, 2,
                                                                 0, LevelsMode::Default, 0)),
              "2/6 17%:1 33%:3 17%:4 17%:5 17%:6");

    // The pieces of each chapter now cost 10, 20, 30, 40 and 50, together 150.
    for (uint32_t i = 0; i < 10; ++i) segment.Pieces[i].Currency = 10 * (i % 5 + 1);
    // The sums per chapter are made by Prepare, so it must run again after the prices change, and
    // the reference below is taken only afterwards.
    segment.Prepare(LevelsMode::Currency);
    const bookstory::ChapterInfo& second = segment.ChapterInfoDictionary[2];
    // One piece is paid and half of the next: 10 + 0.5 * 20 = 20 of 150. The sections end at the
    // running sums 10, 30, 60, 100 and 150.
    EXPECT_EQ(describe(EventScreenHelper::GetProgressBarPercents(second.ProgressInfoList, 1, 0.5f, LevelsMode::Currency,
                                                                 second.Currency)),
              "20/150 7%:10 13%:30 20%:60 27%:100 33%:150");
    // A quarter of the first piece is 2.5, and the fraction is dropped.
    EXPECT_EQ(EventScreenHelper::GetCurrency(second.ProgressInfoList, 0, 0.25f), 2u);
    // Seven whole pieces are the first chapter's 150 plus 10 and 20; half of the eighth adds 15,
    // which makes 45 in the second chapter.
    EXPECT_EQ(segment.GetSpentCurrency(7, 0.5f), 150u + 45);
}

TEST(LastingRecordsTest, APreparationNeedsAtLeastOneRewardInItsMode) {
    using enum LevelsMode;
    using Segment = preparation::SegmentBalance;
    // Equal level ids matter only in Default mode, where the event plays its own levels. An empty
    // segment gets a different list of faults from one that merely lacks steps.
    const std::tuple<LevelsMode, std::function<void(Segment&)>, const char*> cases[] = {
        {ScorePoints, [](Segment& s) { s = {}; }, "levels_and_steps_null,steps_null"},
        {Currency, [](Segment& s) { s.Steps.clear(); }, "steps_null"},
        {Default, [](Segment& s) { s.Levels[4].LevelId = "501"; }, "levels_same_id_0_4"},
        {AnyLevel, [](Segment& s) { s.Levels[4].LevelId = "501"; }, ""},
        {Default,
         [](Segment& s) {
             // The level has no id and fills only its third list of items. That list doesn't count
             // as a reward, so the last level is taken to have none.
             s.Levels[5] = {{{}, {}, {1}}};
         },
         "levels_5_level_id_null,last_level_no_items"},
        {ScorePoints, [](Segment& s) { s.Steps[1] = {}; }, "steps_1_step_no_items,step_points_zero"},
        {ScorePoints, [](Segment& s) { s.Steps[1].Points = INT32_MAX; }, "steps_points_sum_too_big"}};
    for (const auto& [mode, spoil, faults] : cases) {
        Segment segment = SampleFeastSegment();
        spoil(segment);
        EXPECT_EQ(FaultsOf(segment, std::vector{mode}), faults);
    }
    // Each of the three values lies outside its range, and all of them are reported at once.
    EXPECT_EQ(FaultsOf(preparation::EventBalance{LevelsMode{4}, preparation::FinishEventMode{2}, 2}),
              "wrong_levels_mode,wrong_finish_event_mode,wrong_parallelAnimations");
}

TEST(LastingRecordsTest, APreparationsRewardsCoverItsProgressWithoutOverflow) {
    preparation::SegmentBalance segment = SampleFeastSegment();
    // Prepares the segment for the mode and lists the progress that each reward covers, with both
    // ends included.
    const auto ranges = [&](LevelsMode mode) {
        segment.Prepare(mode);
        Words words;
        for (const auto& reward : segment.RewardsInfo) {
            words.push_back(fmt::format("{}-{}", reward.EventProgressFrom, reward.EventProgressTo));
        }
        return words;
    };
    segment.GivenStartItemIds = {9};
    segment.Levels[2].HideItemIds = {9, 8};
    segment.Levels[5].FinalHideItemIds = {1, 7};
    // Only levels 2 and 5 show items, so six levels make two rewards.
    EXPECT_THAT(ranges(LevelsMode::AnyLevel), ElementsAre("0-2", "3-5"));
    // Item 9 is given and also hidden later, yet is listed once. Items 8 and 7 are hidden without
    // being shown before, so they must stand from the start; item 1 is shown by level 2 and is
    // left out.
    EXPECT_THAT(segment.StartItemIds, ElementsAre(9, 8, 7));
    // The steps cost 10, 20 and 5, so their ranges end one short of the running sums 10, 30 and
    // 35.
    EXPECT_THAT(ranges(LevelsMode::Currency), ElementsAre("0-9", "10-29", "30-34"));
    EXPECT_EQ(segment.GetRewardsInfo(5, 31).size(), 2u);
    EXPECT_EQ(segment.GetRewardsInfo(30, 34).size(), 0u);
    // Added up in 32 bits these would wrap around; the last progress must stop at its limit
    // instead.
    segment.Steps[0].Points = segment.Steps[1].Points = UINT32_MAX;
    ranges(LevelsMode::Currency);
    EXPECT_EQ(segment.LastProgress(), INT32_MAX - 1);
}

TEST(LastingRecordsTest, ThePromoNeedsOnlyTheAssetsOfItsLook) {
    const auto promoFaults = [](LastingResourcesData&& data, PromoPopupType type) {
        data.PromoPopupType = type;
        data.PromoPopupWithGradientContentType = PromoPopupWithGradientContentType::Background;
        data.PromoWithGradientContentPath = data.PromoContentPath = "Content";
        // Both paths have the same name, so the count shows that the content is required once for
        // the default look and not at all for a gradient with a background.
        EXPECT_EQ(std::ranges::count(data.RequiredAssets(LevelsMode::Default), "Content"),
                  type == PromoPopupType::Default);
        const std::string faults = FaultsOf(data);
        // Takes the last fault of the list. Without a comma rfind gives npos, and adding 1 makes
        // that 0, so the whole text is kept.
        return faults.substr(faults.rfind(',') + 1);
    };
    const std::string background = "promo_with_gradient_background_path_null_or_empty";
    // The book asks for the background even with the default look, whereas the preparation asks
    // for it only with the gradient.
    EXPECT_EQ(promoFaults(bookstory::EventsBookStoryData(), PromoPopupType::Default), background);
    EXPECT_EQ(promoFaults(preparation::EventPreparationData(), PromoPopupType::WithGradient), background);
    EXPECT_EQ(promoFaults(preparation::EventPreparationData(), PromoPopupType::Default),
              "win_screen_promo_widget_scriptable_path_null_or_empty");
}

}  // namespace
}  // namespace vellicor::events
