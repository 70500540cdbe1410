#include "game/hints/InstallHints.h"
#include "game/hints/TutorialView.h"
#include "tests/game/pieces/LevelOnBoard.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::game {
namespace {

struct TutorialViewTest : LevelOnBoard {
    std::shared_ptr<savedata::FakeConfig> config = std::make_shared<savedata::FakeConfig>();
    Ref<PieceEvents> events;
    Ref<VellicorGameEvents> gameEvents;
    std::vector<DraggablePiece*> shownAt;
    HandAnimation* hand = nullptr;
    TutorialView* tutorial = nullptr;

    void SetUp() override {
        LevelOnBoard::SetUp();
        InstallHintClasses();
        services->Bind<platform::IConfigController>(config);
        events = services->GetInstance<PieceEvents>();
        gameEvents = services->GetInstance<VellicorGameEvents>();
    }
    void Begin(int indexInScroll) {
        Open(1);
        FillDeck(3);
        mainModel->CurrentLevelModel = std::make_shared<levels::LevelModel>(
            levels::LevelType::Progression, levels::LevelContentMeta(1), "1", false, indexInScroll);
        BundleWriter writer;
        writer.Add("Template", "it", "it.xml",
                   "<Node><TutorialView hand='#Hand'/><Node name='Hand' template='game/hints/Hand'/></Node>");
        tutorial = App()
                       .GetAssets()
                       .OpenBytes(writer.Finish(), "test")
                       ->Get<Template>("it")
                       ->Instantiate<TutorialView>(screen->Root->GetNode());
        tutorial->Initialize(*play);
        hand = tutorial->GetInChildren<HandAnimation>();
        gameEvents->TutorialHandShown.AddCall(tutorial, [this](DraggablePiece* piece) { shownAt.push_back(piece); });
        player.Frame();
    }
    DraggablePiece* Next() { return play->GetLevelData()->GetHintDraggablePiece(); }
    void Place(DraggablePiece& piece) {
        piece.OnDragStarted(MaskInteraction::None);
        const Vec2 offset{0, 5 * piece.DragBaseMultiplier};
        for (int i = 0; i < 60 && piece.IsDragged(); ++i) {
            piece.OnDragMoved(piece.OriginalPiece()->Position().XY() - offset, true);
            player.Frame();
        }
    }
    void Show(const char* name) {
        if (const char* folder = std::getenv("VELLICOR_PICTURES")) {
            player.Look().SavePng(std::string(folder) + "/" + name + ".png");
        }
    }
};

TEST_F(TutorialViewTest, PointsAtTheNextPieceWheneverThePlayerIsIdle) {
    Begin(0);
    player.Seconds(3);
    EXPECT_FALSE(hand->IsPlaying());  // no stage has been shown
    auto group = play->GetLevelData()->Groups()->CurrentLevelGroup();
    events->ShowGroupEvent(group.get(), {});
    player.Seconds(1.9);
    EXPECT_TRUE(shownAt.empty());
    player.Seconds(0.2);
    EXPECT_EQ(shownAt, std::vector{Next()});  // the deck brings it into view meanwhile
    EXPECT_FALSE(hand->IsPlaying());
    player.Seconds(0.3);
    EXPECT_TRUE(hand->IsPlaying());
    for (int moment = 1; moment <= 8; ++moment) {
        player.Seconds(0.4);
        Show(("tutorial " + std::to_string(moment)).c_str());
    }

    gameEvents->OnDeckScrolledByUser();
    EXPECT_FALSE(hand->IsPlaying());
    player.Seconds(2.4);
    EXPECT_TRUE(hand->IsPlaying());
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
    shownAt.clear();
    player.Seconds(2.4);
    EXPECT_EQ(shownAt, std::vector{Next()});
    group->DraggablePieces.clear();
    events->PieceReturnToDeckEvent(first);
    player.Seconds(3);
    EXPECT_FALSE(hand->IsPlaying());
    gameEvents->OnDeckScrolledByUser();  // and nothing to point at
    player.Seconds(3);
    EXPECT_FALSE(hand->IsPlaying());
}

TEST_F(TutorialViewTest, RestsInOtherLevels) {
    Begin(1);
    events->ShowGroupEvent(play->GetLevelData()->Groups()->CurrentLevelGroup().get(), {});
    player.Seconds(3);
    EXPECT_TRUE(shownAt.empty());
    EXPECT_FALSE(hand->IsPlaying());
}

TEST_F(TutorialViewTest, TheConfigurationSetsItsPatience) {
    for (auto [configured, seconds] : {std::pair{5, 5}, {1, 1}, {0, 2}, {-4, 2}}) {
        config->Numbers["tutorial_hint_delay"] = configured;
        if (!play) Begin(0);
        tutorial->OnStarted();
        shownAt.clear();
        events->PieceReturnToDeckEvent(Next());
        player.Seconds(seconds - 0.1);
        EXPECT_TRUE(shownAt.empty()) << configured;
        player.Seconds(0.2);
        EXPECT_FALSE(shownAt.empty()) << configured;
    }
}

}  // namespace
}  // namespace vellicor::game
