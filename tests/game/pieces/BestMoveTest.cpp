/*
 * Checks when a placement earns a praise, what the praise looks like on the board and what
 * analytics says about it. Tests of the rule build their own with chosen numbers and feed it piece
 * events by hand, while the others place pieces on a shipped level and let the game's own services
 * react. Time matters throughout: waits between praises and absences are played by moving the
 * date, animations by running the player for some seconds.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "engine/Files.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/StandardDeck.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/modifiers/AnalyticsModifierCollection.h"
#include "game/pieces/BestMoveAnimationView.h"
#include "game/pieces/BestMoveGameplayModifier.h"
#include "game/pieces/BestMoveWrapper.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/MainModel.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "savedata/player/SaveDataStorage.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

using tests::BoardScene;

struct BestMoveTest : ::testing::Test {
    // Declared before scene because members are initialised in this order, and the board has to be
    // shown before Current() is asked for it.
    tests::Player player{{.Begin = [] { BoardScene::ShowShipped(1); }}};
    BoardScene& scene = BoardScene::Current();

    PieceGroup& Stage() { return *scene.GetLevel().GetLevelData()->Groups()->CurrentLevelGroup(); }
    levels::LevelModel& Level() { return *BoardScene::Service<levels::MainModel>().CurrentLevelModel; }
    // A rule of its own for the level on the board.
    std::shared_ptr<BestMoveGameplayModifier> Begin(const app::BestMoveParams& params) {
        // A new controller each time, but over the shared storage, so a second rule knows what an
        // earlier one has saved.
        auto data = std::make_shared<BestMoveDataController>(BoardScene::Service<savedata::SaveDataStorage>());
        auto rule = std::make_shared<BestMoveGameplayModifier>(data, params);
        rule->Initialize(*scene.GetLevel().GetLevelData(), scene);
        rule->Subscribe();
        return rule;
    }
};

TEST_F(BestMoveTest, NumbersOutOfRangeAreTheDefaults) {
    // Each of the three numbers is out of its range, so each gives way to the default: 2 to 1, -5
    // to 90 and 101 to 0.
    app::BestMoveParams params{2, -5, 101};
    params.Validate(app::BestMoveParams::Android());
    EXPECT_EQ(params.Enabled, 1);
    EXPECT_EQ(params.DelaySec, 90);
    EXPECT_EQ(params.BufferThreshold, 0);
}

TEST_F(BestMoveTest, PraisesNowAndThen) {
    // Enabled, 90 seconds between praises and a threshold of 2: two matches have to come first,
    // and the third may be praised.
    auto rule = Begin({1, 90, 2});
    DraggablePiece& piece = *Stage().DraggablePieces[0];
    EXPECT_FALSE(rule->IsBestMove(piece));
    BoardScene::Service<PieceEvents>().PieceMatched(&piece);
    EXPECT_FALSE(rule->IsBestMove(piece));
    BoardScene::Service<PieceEvents>().PieceMatched(&piece);
    EXPECT_TRUE(rule->IsBestMove(piece));  // the third
    // The wait counts from here, not from the question. 89 seconds later is too early, and 2 more
    // make 91, which is past the 90.
    rule->OnBestMoveShown();
    player.SetDate(DateTime::Now() + TimeSpan::FromSeconds(89));
    EXPECT_FALSE(rule->IsBestMove(piece));
    player.SetDate(DateTime::Now() + TimeSpan::FromSeconds(2));
    EXPECT_TRUE(rule->IsBestMove(piece));

    // An absence of 9 seconds leaves the praise due, one of 11 takes it away.
    for (int away : {9, 11}) {  // from ten seconds on the player begins anew
        App().PauseChanged(true);
        player.SetDate(DateTime::Now() + TimeSpan::FromSeconds(away));
        App().PauseChanged(false);
        EXPECT_EQ(rule->IsBestMove(piece), away < 10);
    }
    // Switched off, the rule praises nothing, even with no wait and no threshold to hold it back.
    EXPECT_FALSE(Begin({0, 0, 0})->IsBestMove(piece));
}

TEST_F(BestMoveTest, NotForWhatWentWrongBefore) {
    // No wait and no threshold, so only the history of each piece decides.
    auto rule = Begin({1, 0, 0});
    // A copy, since the stage's own list is replaced further down.
    const DraggablePieces pieces = Stage().DraggablePieces;
    // Piece 0 was let go over the board without matching, and piece 1 got a hint. Either one rules
    // out a praise for that piece, while piece 2 stays eligible.
    BoardScene::Service<PieceEvents>().PieceStartReturnToDeck({pieces[0], true});
    BoardScene::Service<VellicorGameEvents>().StartHintUse(pieces[1].Get());
    EXPECT_FALSE(rule->IsBestMove(*pieces[0]));
    EXPECT_FALSE(rule->IsBestMove(*pieces[1]));
    EXPECT_TRUE(rule->IsBestMove(*pieces[2]));

    Level().MatchPiece(pieces[2]->PieceId());  // some progress: what went wrong stays so
    EXPECT_FALSE(Begin({1, 0, 0})->IsBestMove(*pieces[0]));
    // With the progress gone, a newly begun rule forgets the old failures, so piece 0 may be
    // praised again.
    Level().Data->Clear();
    EXPECT_TRUE(Begin({1, 0, 0})->IsBestMove(*pieces[0]));

    // Nor for the last piece of a stage.
    Stage().DraggablePieces = {pieces[2]};
    // The same piece was good enough above. What has changed is that no other is left in the
    // stage.
    EXPECT_FALSE(rule->IsBestMove(*pieces[2]));
}

TEST_F(BestMoveTest, TheFirstGoodPlacementShines) {
    player.WaitUntil("the pieces are there", [&] { return scene.IsReady(); });
    Rectangle& messages = *scene.InfoMessageContainer();
    DraggablePiece& piece = *Stage().DraggablePieces[1];
    std::vector<std::string> done;
    BoardScene::Service<PieceEvents>().MatchAnimationFinished.AddCall(
        &scene, [&](DraggablePiece* shown) { done.push_back(shown->PieceId()); });
    piece.OnDragStarted(MaskInteraction::None);
    // Exactly on its place, so the match is certain and what follows depends on the praise alone.
    piece.TryMatch(piece.OriginalPiece()->Position().XY());
    player.Seconds(0.8);
    // At 0.8 seconds the praise is still playing and the place stays hidden. By 2.6 seconds the
    // praise is gone, the place is shown, and the end has been announced once.
    EXPECT_TRUE(messages.GetInChildren<BestMoveAnimationView>());
    EXPECT_FALSE(piece.OriginalPiece()->GetNode()->Active());
    player.Seconds(1.8);
    EXPECT_EQ(done.size(), 1u);
    EXPECT_TRUE(piece.OriginalPiece()->GetNode()->Active());
    EXPECT_FALSE(messages.GetInChildren<BestMoveAnimationView>());

    // The next one, right after it, gets its stars; a touch ends a praise.
    auto& praises = BoardScene::Service<BestMoveWrapper>();
    EXPECT_FALSE(praises.IsBestMove(*Stage().DraggablePieces[0]));
    auto* praise = praises.InstantiateView(&messages);
    praise->Play("best_move_spot_on", {});
    // Kept to see the view go: the reference turns false once the node is destroyed, whereas the
    // plain pointer could no longer be used.
    const Ref<Node> shown = praise->GetNode();
    player.Seconds(0.3);
    player.Tap(Vec2{50, 50});
    player.Seconds(0.2);
    EXPECT_FALSE(shown);
}

TEST_F(BestMoveTest, TheMatchEventSaysWhetherThePlacementWasPraised) {
    player.WaitUntil("the pieces are there", [&] { return scene.IsReady(); });
    // As the sender of piece events does.
    BoardScene::Service<VellicorGameEvents>().OnMatchPiece.AddCall(&scene, [](DraggablePiece* piece) {
        auto& event = platform::TalvenorAnalytics::Create("g_match_success");
        BoardScene::Service<AnalyticsModifierCollection>().ModifyPieceEvent(event, "g_match_success", piece->PieceId());
        event.Send();
    });
    // Two placements a second apart: the first is praised, and the second comes too soon after it.
    for (int i = 0; i < 2; ++i) {
        DraggablePiece& piece = *Stage().DraggablePieces[0];
        piece.OnDragStarted(MaskInteraction::None);
        piece.TryMatch(piece.OriginalPiece()->Position().XY());
        player.Seconds(1);
    }
    const std::vector<uint8_t> sent = ReadWholeFile(player.DataFolder() / "device/analytics.log");
    // The pattern also fixes the order: the praised placement must be logged before the plain one.
    EXPECT_THAT(std::string(TextOf(sent)), testing::ContainsRegex(R"("success":1.*"success":0)"));
}

TEST_F(BestMoveTest, TextsComeInTurn) {
    ShuffledTextProvider texts;
    std::map<std::string, int> counts;
    // Fifteen draws are three rounds of five texts, so each key must come up exactly three times.
    // Independent random draws would hardly ever be that even.
    for (int i = 0; i < 15; ++i) ++counts[texts.GetRandomKey()];
    EXPECT_EQ(counts.size(), 5u);
    for (const auto& [key, count] : counts) EXPECT_EQ(count, 3) << key;
}

}  // namespace
}  // namespace vellicor::game
