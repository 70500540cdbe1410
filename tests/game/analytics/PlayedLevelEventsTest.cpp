/*
 * Plays shipped levels with a scripted finger and checks the events that real play leaves behind,
 * from start and matches to quitting, continuing and finishing. Unlike calls to single senders,
 * this covers the order of events and the numbers that add up over a level. Values that depend on
 * the finger's way or on time are blanked or matched loosely; the rest is compared exactly.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <regex>

#include "tests/game/window/ShippedScreenTest.h"
#include "tests/support/Puzzler.h"
#include "tests/support/SentEvents.h"

namespace vellicor::game {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

struct PlayedLevelEventsTest : ShippedScreenTest {
    // Keeps the events about play, and blanks what depends on the scripted finger's way.
    static std::vector<std::string> OfPlay(const std::vector<std::string>& events) {
        // regex_match has to cover the whole event, hence the closing ".*". The last two prefixes
        // let the milestone events through.
        const std::regex isOfPlay("^(g_game_|g_piece_|g_match_|g_group_|every|solved).*");
        // Replacing a match with its first group leaves the bare name: "time_1s":12 becomes
        // time_1s. A value ends at the next comma or brace, which is why the expected texts have
        // names without quotes.
        const std::regex varies(R"re("(time_1s|screen_width|screen_height|piece_id|swipe_deck)":[^,}]*)re");
        std::vector<std::string> kept;
        for (const std::string& event : events) {
            if (std::regex_match(event, isOfPlay)) kept.push_back(std::regex_replace(event, varies, "$1"));
        }
        return kept;
    }
    void GoBack() {
        Player->Back();
        Player->WaitForScreen("gallery_screen");
    }
    void StartInTheGallery() {
        // Replaces the fixture's player by one that begins with the scenario's saved progress.
        Player = std::make_unique<tests::GamePlayer>(tests::Player::Setup{.Scenario = "five-pictures"});
        Player->WaitForScreen("gallery_screen");
    }
};

TEST_F(PlayedLevelEventsTest, TheFirstLevelFromStartToFinish) {
    Start();
    tests::Puzzler(*Player).PlayLevel();
    // The finish is reported by the time this button is there, so the events are complete when
    // they are read.
    Player->WaitFor("Continue");

    const std::string level = R"("placement":"gallery_screen","mode":"progression","mode_id":0,"level_type":"free",)"
                              R"("level_id":1000,"level_num":"1","content_id":"000000","bonus_level_id":"",)";
    std::vector<std::string> expected = {"g_game_start {" + level +
                                         R"("finished_cnt":0,"unfinished_levels":0,"game_number_open":1,)" +
                                         R"("game_number_complete":0,"system_sound":"on","magnet_force":0.07})"};
    // The level has two stages with 4 and 5 pieces. Each piece is pulled and then matched, and a
    // stage closes with one group event, so the finish reports 9 pieces and 2 groups.
    for (auto [stage, pieces] : {std::pair{1, 4}, {2, 5}}) {
        for (int piece = 0; piece < pieces; ++piece) {
            expected.push_back(R"(g_piece_pulled {"level_id":1000,piece_id})");
            expected.push_back(R"(g_match_success {"level_id":1000,piece_id,time_1s,"level_num":"1",)"
                               R"("content_id":"000000",screen_width,screen_height,"success":0})");
        }
        // The doubled braces are fmt's way of writing literal ones. In this event level_num is a
        // number, in the others a text.
        expected.push_back(fmt::format(R"(g_group_finished {{"level_id":1000,time_1s,"level_num":1,"stage":{},)"
                                       R"("magnet_force":0.07,"hint_usage":0,"piece_amount":{}}})",
                                       stage, pieces));
    }
    expected.push_back("g_game_finish {" + level +
                       R"("finished_cnt":1,"unfinished_levels":0,time_1s,"game_number_open":1,)"
                       R"("game_number_complete":1,"hint_usage":0,"boosters":"{}","piece_amount":9,swipe_deck,)"
                       R"("match_failed":0,"group_finished":2,"magnet_force":0.07})");
    // This is the first completed game, so both the milestone for every game and the one for
    // exactly one game follow the finish.
    expected.push_back(R"(every1game {"level_complete":1})");
    expected.push_back("solved1 {}");
    EXPECT_THAT(OfPlay(tests::SentEvents(*Player).Take()), testing::ElementsAreArray(expected));
}

TEST_F(PlayedLevelEventsTest, APraisedPieceThenLeavingAndComingBack) {
    StartInTheGallery();
    tests::SentEvents sent(*Player);
    Open(5);
    Player->Seconds(3);
    // With true as the second argument, Take adds this second block to the events. It holds the
    // content id of the level being played.
    const std::string gameId = fmt::format(R"( {{"game_id":"{}"}})", Level->Data->ContentId());
    tests::Puzzler(*Player).PlacePiece();
    Player->Seconds(3);
    EXPECT_THAT(sent.Take("g_match_success", true), ElementsAre(EndsWith(R"("success":1})" + gameId)));

    GoBack();
    auto events = sent.Take("g_", true);
    EXPECT_THAT(events,
                Contains(AllOf(StartsWith("g_game_quit"), HasSubstr(R"("match_success":1,)"), EndsWith(gameId))));
    // The gallery's own display comes after the level is left, so it must no longer carry the
    // game's id.
    EXPECT_THAT(events, Contains(AllOf(StartsWith(R"(g_screen_display {"screen":"gallery_screen")"),
                                       Not(HasSubstr("game_id")))));

    // The time away counts as the level's unfinished time: 100 skipped seconds must be reported as
    // 100 to 104, which leaves room for the way back into the level.
    Player->Skip(100);
    Open(5);
    EXPECT_THAT(sent.Take("g_game_"),
                ElementsAre(testing::ContainsRegex(
                    R"(^g_game_continue .*"unfinished_levels":1,"time_1s":10[0-4],"game_number_open":1,)")));
}

TEST_F(PlayedLevelEventsTest, AFinishedPictureIsOnlyPreviewed) {
    StartInTheGallery();
    tests::SentEvents sent(*Player);
    auto model = ProjectContext::GetInstance<levels::MainModel>();
    model->CurrentLevelModel = model->GetLevels().TryGetLevelModelByGeneralIndex(1);
    // Opens the finished picture directly. ElementsAre with a single matcher also rules out a
    // start, continue or finish event.
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenWin(model->CurrentLevelModel, "gallery_screen");
    Player->Seconds(3);
    EXPECT_THAT(sent.Take("g_game_"),
                ElementsAre(AllOf(StartsWith("g_game_preview "), EndsWith(R"("unfinished_levels":0})"))));
}

TEST_F(PlayedLevelEventsTest, OnlyTheFirstLongSwipeOfTheDeckIsReported) {
    StartInTheGallery();
    Open(5);
    Player->Seconds(3);
    tests::SentEvents sent(*Player);
    // Drags sideways from the middle of the deck, to the left for a positive distance, and returns
    // only the swipe events that this caused.
    const auto swipe = [&](float pixels) {
        const Area deck = PixelsOf("Column/Deck");
        const Vec2 from{deck.x + deck.width / 2, deck.MaxY() - 10};
        Player->Drag(from, from - Vec2{pixels, 0}, 30);
        Player->Seconds(1);
        return sent.Take(R"(g_screen_action {"action":"swipe_deck")");
    };
    // A swipe of 60 pixels is too short to report, and it does not use up the one report: the 400
    // pixels after it are still reported. The swipe back is as long but comes second. The level
    // opened with index 5 has the number "6", as the index starts at 0.
    EXPECT_THAT(swipe(60), IsEmpty());
    EXPECT_THAT(swipe(400), ElementsAre(testing::ContainsRegex(R"("level_num":"6",.*"time_1s":0\.[3-5])")));
    EXPECT_THAT(swipe(-400), IsEmpty());
}

}  // namespace
}  // namespace vellicor::game
