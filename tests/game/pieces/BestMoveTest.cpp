#include "game/pieces/BestMoveAnimationView.h"
#include "game/pieces/BestMoveGameplayModifier.h"
#include "game/pieces/BestMoveWrapper.h"
#include "tests/game/pieces/LevelOnBoard.h"

namespace vellicor::game {
namespace {

struct BestMoveTest : LevelOnBoard {
    Ref<PieceEvents> Events() { return services->GetInstance<PieceEvents>(); }
    DraggablePieces Pieces() { return play->GetLevelData()->Groups()->CurrentLevelGroup()->DraggablePieces; }
    // A rule of its own for the level on the board.
    std::shared_ptr<BestMoveGameplayModifier> Begin(const BestMoveParams& params) {
        auto rule =
            std::make_shared<BestMoveGameplayModifier>(std::make_shared<BestMoveDataController>(*storage), params);
        rule->Initialize(*play->GetLevelData(), *screen);
        rule->Subscribe();
        return rule;
    }
};

TEST_F(BestMoveTest, NumbersOutOfRangeAreTheDefaults) {
    BestMoveParams params{2, -5, 101};
    params.Validate(BestMoveParams::Android());
    EXPECT_EQ(params.Enabled, 1);
    EXPECT_EQ(params.DelaySec, 90);
    EXPECT_EQ(params.BufferThreshold, 0);
}

TEST_F(BestMoveTest, PraisesNowAndThen) {
    Open(1);
    auto rule = Begin({1, 90, 2});
    DraggablePiece& piece = *Pieces()[0];
    EXPECT_FALSE(rule->IsBestMove(piece));
    Events()->PieceMatched(&piece);
    EXPECT_FALSE(rule->IsBestMove(piece));
    Events()->PieceMatched(&piece);
    EXPECT_TRUE(rule->IsBestMove(piece));  // the third
    rule->OnBestMoveShown();
    player.SetDate(DateTime::Now() + TimeSpan::FromSeconds(89));
    EXPECT_FALSE(rule->IsBestMove(piece));
    player.SetDate(DateTime::Now() + TimeSpan::FromSeconds(2));
    EXPECT_TRUE(rule->IsBestMove(piece));

    for (int away : {9, 11}) {  // from ten seconds on the player begins anew
        App().PauseChanged(true);
        player.SetDate(DateTime::Now() + TimeSpan::FromSeconds(away));
        App().PauseChanged(false);
        EXPECT_EQ(rule->IsBestMove(piece), away < 10);
    }
    EXPECT_FALSE(Begin({0, 0, 0})->IsBestMove(piece));
}

TEST_F(BestMoveTest, NotForWhatWentWrongBefore) {
    Open(1);
    auto rule = Begin({1, 0, 0});
    const DraggablePieces pieces = Pieces();
    Events()->PieceStartReturnToDeck({pieces[0], true});
    services->GetInstance<VellicorGameEvents>()->StartHintUse(pieces[1].Get());
    EXPECT_FALSE(rule->IsBestMove(*pieces[0]));
    EXPECT_FALSE(rule->IsBestMove(*pieces[1]));
    EXPECT_TRUE(rule->IsBestMove(*pieces[2]));

    mainModel->CurrentLevelModel->MatchPiece(pieces[2]->PieceId());  // some progress: what went wrong stays so
    EXPECT_FALSE(Begin({1, 0, 0})->IsBestMove(*pieces[0]));
    mainModel->CurrentLevelModel->Data->Clear();
    EXPECT_TRUE(Begin({1, 0, 0})->IsBestMove(*pieces[0]));

    // Nor for the last piece of a stage.
    auto& group = *play->GetLevelData()->Groups()->CurrentLevelGroup();
    group.DraggablePieces = {pieces[2]};
    EXPECT_FALSE(rule->IsBestMove(*pieces[2]));
}

TEST_F(BestMoveTest, TheFirstGoodPlacementShines) {
    Open(1);
    FillDeck(3);
    DraggablePiece& piece = *Pieces()[1];
    std::vector<std::string> done;
    Events()->MatchAnimationFinished.AddCall(storage.get(), [&](DraggablePiece* it) { done.push_back(it->PieceId()); });
    piece.OnDragStarted(MaskInteraction::None);
    piece.TryMatch(piece.OriginalPiece()->Position().XY());
    for (int step = 1; step <= 7; ++step) {
        player.Seconds(0.2);
        Show("praise " + std::to_string(step));
        if (step == 4) EXPECT_TRUE(screen->Messages->GetInChildren<BestMoveAnimationView>());
    }
    EXPECT_FALSE(piece.OriginalPiece()->GetNode()->Active());
    player.Seconds(1.2);
    Show("praise over");
    EXPECT_EQ(done.size(), 1u);
    EXPECT_TRUE(piece.OriginalPiece()->GetNode()->Active());
    EXPECT_FALSE(screen->Messages->GetInChildren<BestMoveAnimationView>());

    // The next one, right after it, gets its stars; a touch ends a praise.
    EXPECT_FALSE(services->GetInstance<BestMoveWrapper>()->IsBestMove(*Pieces()[0]));
    auto* praise = services->GetInstance<BestMoveWrapper>()->InstantiateView(screen->Messages);
    praise->Play("best_move_spot_on", {});
    const Ref<Node> shown = praise->GetNode();
    player.Seconds(0.3);
    player.Tap(Vec2{50, 50});
    EXPECT_FALSE(shown);
}

TEST_F(BestMoveTest, TextsComeInTurn) {
    ShuffledTextProvider texts;
    std::map<std::string, int> counts;
    for (int i = 0; i < 15; ++i) ++counts[texts.GetRandomKey()];
    EXPECT_EQ(counts.size(), 5u);
    for (const auto& [key, count] : counts) EXPECT_EQ(count, 3) << key;
}

}  // namespace
}  // namespace vellicor::game
