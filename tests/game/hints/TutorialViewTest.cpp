/*
 * Checks when the tutorial hand appears, where it points and what sends it away. The view is put
 * on a real board, and the tests raise the piece and game events themselves while moving the clock
 * in small steps. A shown stage, a piece returned to the deck or a scrolled deck starts a wait;
 * when it has passed, the view announces the piece and soon after the hand plays. Begin has to be
 * called before anything that uses the tutorial or the hand.
 */
#include <gmock/gmock.h>

#include "core/di/ContextBase.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/StandardDeck.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/hints/TutorialView.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/MainModel.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"
#include "tests/support/Screen.h"

namespace vellicor::game {
namespace {

using tests::BoardScene;

struct TutorialViewTest : ::testing::Test {
    // Members are built in this order, so the board is begun before the events below are fetched
    // from the project context.
    tests::Player player{{.Begin = [] { BoardScene::ShowShipped(1); }}};
    std::shared_ptr<savedata::FakeConfig> config = std::make_shared<savedata::FakeConfig>();
    std::shared_ptr<ContextBase> services = std::make_shared<ContextBase>();
    Ref<PieceEvents> events = ProjectContext::GetInstance<PieceEvents>();
    Ref<VellicorGameEvents> gameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
    std::vector<DraggablePiece*> shownAt;
    HandAnimation* hand = nullptr;
    TutorialView* tutorial = nullptr;

    void Begin(int indexInScroll) {
        // The faked configuration is registered before the tutorial exists, so that the view can
        // find it when it starts.
        services->Bind<platform::IConfigController>(config);
        ProjectContext::GetGlobalContext().RegisterContext(services);
        BoardScene& scene = BoardScene::Current();
        player.WaitUntil("the pieces are there", [&] { return scene.IsReady(); });
        // The board stays the same in all tests; only the level's index in the scroll changes. It
        // has to be set before Initialize.
        ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel = std::make_shared<levels::LevelModel>(
            levels::LevelType::Progression, levels::LevelContentMeta(1), "1", false, indexInScroll);
        tutorial =
            tests::MakeNode("<Node><TutorialView hand='#Hand'/><Node name='Hand' template='game/hints/Hand'/></Node>",
                            scene.GetNode())
                ->Get<TutorialView>();
        tutorial->Initialize(scene.GetLevel());
        hand = tutorial->GetInChildren<HandAnimation>();
        // Records every announced piece, which tells the moment of the decision apart from the
        // later moment when the hand plays.
        gameEvents->TutorialHandShown.AddCall(tutorial, [this](DraggablePiece* piece) { shownAt.push_back(piece); });
        player.Frame();
    }
    static const std::shared_ptr<LevelData>& Level() { return BoardScene::Current().GetLevel().GetLevelData(); }
    DraggablePiece* Next() { return Level()->GetHintDraggablePiece(); }
    void Place(DraggablePiece& piece) {
        // No touch up is sent. The drag has to end by itself when the piece reaches its place, and
        // the loop gives up after 60 frames. The pointer is held lower by the offset, as a dragged
        // piece stands above it.
        piece.OnDragStarted(MaskInteraction::None);
        const Vec2 offset{0, 5 * piece.DragBaseMultiplier};
        for (int i = 0; i < 60 && piece.IsDragged(); ++i) {
            piece.OnDragMoved(piece.OriginalPiece()->Position().XY() - offset, true);
            player.Frame();
        }
    }
};

TEST_F(TutorialViewTest, PointsAtTheNextPieceWheneverThePlayerIsIdle) {
    Begin(0);
    player.Seconds(3);
    EXPECT_FALSE(hand->IsPlaying());  // no stage has been shown
    auto group = Level()->Groups()->CurrentLevelGroup();
    events->ShowGroupEvent(group.get(), {});
    // 1.9 and then 0.2 seconds close in on the default wait of 2 seconds from both sides.
    player.Seconds(1.9);
    EXPECT_TRUE(shownAt.empty());
    player.Seconds(0.2);
    EXPECT_EQ(shownAt, std::vector{Next()});  // the deck brings it into view meanwhile
    EXPECT_FALSE(hand->IsPlaying());
    player.Seconds(0.3);
    EXPECT_TRUE(hand->IsPlaying());
    for (int moment = 1; moment <= 8; ++moment) {
        player.Seconds(0.4);
        player.Keep("tutorial " + std::to_string(moment));
    }

    gameEvents->OnDeckScrolledByUser();
    EXPECT_FALSE(hand->IsPlaying());
    // The wait begins anew after the scroll: 2 seconds, and the same short time as above until the
    // hand plays.
    player.Seconds(2.4);
    EXPECT_TRUE(hand->IsPlaying());
    // Taking a piece stops the hand for as long as it is out; only its return starts the wait
    // again.
    events->GetPieceEvent(Next());
    player.Seconds(3);
    EXPECT_FALSE(hand->IsPlaying());
    events->PieceReturnToDeckEvent(Next());
    player.Seconds(2.4);
    EXPECT_TRUE(hand->IsPlaying());
    gameEvents->StartHintUse(Next());
    EXPECT_FALSE(hand->IsPlaying());

    DraggablePiece* first = Next();
    Place(*first);
    EXPECT_NE(Next(), first);
    // Emptied so that the comparison below also proves that the hand was announced just once after
    // the placement.
    shownAt.clear();
    player.Seconds(2.4);
    EXPECT_EQ(shownAt, std::vector{Next()});
    // With the group emptied there is no next piece, so neither the return nor the scroll may
    // bring the hand.
    group->DraggablePieces.clear();
    events->PieceReturnToDeckEvent(first);
    player.Seconds(3);
    EXPECT_FALSE(hand->IsPlaying());
    gameEvents->OnDeckScrolledByUser();  // and nothing to point at
    player.Seconds(3);
    EXPECT_FALSE(hand->IsPlaying());
}

// Who takes the next piece while the last one still flies back needs no hand.
TEST_F(TutorialViewTest, RestsWhileAnyPieceIsHeld) {
    Begin(0);
    // The return event below would start the wait, and 3 seconds are more than enough for it, so
    // only the held piece can keep the hand away.
    DraggablePiece& held = *BoardScene::Current().GetDeck().CurrentPieces()[1];
    held.OnDragStarted(MaskInteraction::None);
    events->PieceReturnToDeckEvent(Next());
    player.Seconds(3);
    EXPECT_FALSE(hand->IsPlaying());
    held.OnTouchUp();
    player.Seconds(3);
    EXPECT_TRUE(hand->IsPlaying());
}

TEST_F(TutorialViewTest, RestsInOtherLevels) {
    // The same stage event that brings the hand at index 0 does nothing at index 1.
    Begin(1);
    events->ShowGroupEvent(Level()->Groups()->CurrentLevelGroup().get(), {});
    player.Seconds(3);
    EXPECT_TRUE(shownAt.empty());
    EXPECT_FALSE(hand->IsPlaying());
}

TEST_F(TutorialViewTest, TheConfigurationSetsItsPatience) {
    // Pairs of the configured value and the seconds expected. Zero and negative values fall back
    // to 2.
    for (auto [configured, seconds] : {std::pair{5, 5}, {1, 1}, {0, 2}, {-4, 2}}) {
        config->Set("tutorial_hint_delay", configured);
        if (!tutorial) Begin(0);
        // Makes the view read the configuration again, since Begin runs only on the first pass.
        tutorial->OnStarted();
        shownAt.clear();
        events->PieceReturnToDeckEvent(Next());
        // For 5 this looks at 4.9 and then at 5.1 seconds, so the wait may be neither shorter nor
        // longer.
        player.Seconds(seconds - 0.1);
        EXPECT_TRUE(shownAt.empty()) << configured;
        player.Seconds(0.2);
        EXPECT_FALSE(shownAt.empty()) << configured;
    }
}

}  // namespace
}  // namespace vellicor::game
