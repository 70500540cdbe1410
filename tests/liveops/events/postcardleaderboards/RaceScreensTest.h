#pragma once

#include "liveops/events/postcardleaderboards/board/PostcardsLeaderboardsScreenController.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsEventScreenVc.h"
#include "tests/liveops/events/postcardleaderboards/LeaderboardsTest.h"
#include "tests/support/PostcardsOnScreen.h"

namespace vellicor::postcardleaderboards {

// The screens of a shipped race, before a server that answers with the boards of the test.
class RaceScreensTest : public LeaderboardsTest {
protected:
    explicit RaceScreensTest(const char* scenario = "postcard-leaderboards") : LeaderboardsTest(scenario) {
        Type().SetCommonFlag(PostcardsLeaderboardsCommonFlags::TutorialShown);
        Launched()->Wallet().Set(0);
        Game.Take({"screen=gallery_screen"});
    }

    // The rivals are called A, B, C and so on from the top, and `place` counts from 1.
    static StageResponse BoardOf(const std::vector<uint32_t>& scores, uint32_t place) {
        using enum MedalSubType;
        StageResponse board{.AwardId = Launched()->Awards().Id(0),
                            .Medals = {{Gold, 1}, {Silver, 2}, {Bronze, 3}, {White, 4}},
                            .Leaderboard = {.Id = 1, .Place = place}};
        for (char name = 'A'; uint32_t score : scores) {
            const bool isPlayer = board.Leaderboard.Scores.size() + 1 == place;
            board.Leaderboard.Scores.push_back({isPlayer ? "Me" : std::string(1, name++), score});
        }
        return board;
    }
    static void Serve(const StageResponse& board) { AnswerWith(services::Reply::Record(board)); }
    void Deliver(const StageResponse& board) {
        Serve(board);
        Boards().RequestTournamentInfo(0, RequestReason::update_result);
        Settle();
    }

    static PostcardsLeaderboardsUi& Ui() { return PostcardsLeaderboardsUi::Of(*Launched()); }
    void OpenEventScreen() {
        ASSERT_TRUE(Ui().TryOpenEventScreen(*Launched(), "test"));
        Game.WaitFor("PostcardScreen");
        Settle();
    }

    // Returns the texts that can be read below a node, with spaces between.
    static std::string TextsOf(const Node& root) {
        std::string texts;
        for (const Text* label : root.GetAllInChildren<Text>(false)) {
            texts += (texts.empty() ? "" : " ") + label->GetText();
        }
        return texts;
    }
};

}  // namespace vellicor::postcardleaderboards
