#include "app/ads/IAdsVellicorManager.h"
#include "engine/Log.h"
#include "game/deck/DeckInputDisableReasons.h"
#include "game/hints/BoostersInput.h"
#include "game/win/BorderProviders.h"
#include "game/win/GroupWinCallbackResolver.h"
#include "game/win/LevelBorderBase.h"
#include "tests/game/pieces/LevelOnBoard.h"

namespace vellicor::game {
namespace {

// Interstitials that stay until the test closes them.
struct HeldAds : app::IAdsVellicorManager {
    std::vector<std::function<void()>> Closes;
    void ShowInterstitial(app::InterstitialKind, const std::string&, std::function<void()> onComplete) override {
        Closes.push_back(std::move(onComplete));
    }
};

struct ScreenController : IGameWindowController {
    bool IsLocked = false;
    std::function<void()> FadeEnded;
    bool IsLockBack() const override { return IsLocked; }
    void SetIsLockBack(bool isLocked) override { IsLocked = isLocked; }
    float GetUiFadeDuration() override { return 0.4f; }
    void PlayPreWinAnimation(bool, std::function<void()> onFadeComplete) override {
        FadeEnded = std::move(onFadeComplete);
    }
};

struct ControlledScreen : PlainGameScreen {
    ScreenController Control;
    IGameWindowController* Controller() override { return &Control; }
};

struct CompletionTest : LevelOnBoard {
    std::shared_ptr<HeldAds> ads = std::make_shared<HeldAds>();
    ScreenController* window = nullptr;

    void SetUp() override {
        LevelOnBoard::SetUp();
        services->Initialize();
        auto controlled = std::make_shared<ControlledScreen>();
        window = &controlled->Control;
        screen = controlled;
    }
    int StagesLeft() { return play->GetLevelData()->Groups()->LevelGroupsCount(); }
    void PlaceStage() {
        FillDeck(-1);
        auto pieces = play->GetLevelData()->Groups()->CurrentLevelGroup()->DraggablePieces;
        for (const Ref<DraggablePiece>& piece : pieces) {
            piece->OnDragStarted(MaskInteraction::None);
            piece->TryMatch(piece->OriginalPiece()->Position().XY());
            play->TryToCompleteGroup();
        }
    }
    static bool IsInputFree() { return DeckInputDisableReasons::Get().IsEnabled() && BoostersInput::Enabled(); }
};

TEST_F(CompletionTest, AnInterstitialComesBetweenStages) {
    services->Bind<app::IAdsVellicorManager>(ads);
    Open(1);
    const int stages = StagesLeft();
    PlaceStage();
    player.Seconds(1);
    ASSERT_EQ(ads->Closes.size(), 1u);
    EXPECT_EQ(StagesLeft(), stages);
    EXPECT_FALSE(DeckInputDisableReasons::Get().IsEnabled());
    EXPECT_FALSE(BoostersInput::Enabled());
    EXPECT_TRUE(window->IsLocked);
    for (int i = 0; i < 2; ++i) ads->Closes[0]();  // as some adverts do
    player.Frames(2);
    EXPECT_EQ(StagesLeft(), stages - 1);
    EXPECT_FALSE(play->IsBusy());
    EXPECT_TRUE(IsInputFree());
    EXPECT_FALSE(window->IsLocked);
}

TEST_F(CompletionTest, TheTutorialIsNeverInterrupted) {
    services->Bind<app::IAdsVellicorManager>(ads);
    IsTutorial = true;
    Open(0);
    const int stages = StagesLeft();
    PlaceStage();
    EXPECT_EQ(StagesLeft(), stages - 1);
    EXPECT_FALSE(IsInputFree());
    player.Seconds(1.4);
    EXPECT_TRUE(play->IsBusy());  // the last piece shines
    player.Seconds(0.2);
    EXPECT_FALSE(play->IsBusy());
    EXPECT_TRUE(IsInputFree());
    EXPECT_TRUE(ads->Closes.empty());
}

TEST_F(CompletionTest, TheLastStageLeadsStraightToTheReward) {
    services->Bind<app::IAdsVellicorManager>(ads);
    Open(1);
    while (StagesLeft() > 1) play->GetLevelData()->Groups()->RemoveAt(0);
    mainModel->CurrentLevelModel->Data->Mode = levels::LevelMode::Win;  // nothing is recorded
    PlaceStage();
    player.Seconds(1.4);
    EXPECT_FALSE(play->IsPlayingFinalAnimation());
    player.Seconds(0.2);
    EXPECT_TRUE(play->IsPlayingFinalAnimation());
    EXPECT_TRUE(IsInputFree());
    EXPECT_TRUE(ads->Closes.empty());
}

TEST_F(CompletionTest, WithoutAdvertsTheNextStageOpensAtOnce) {
    Open(1);
    const int stages = StagesLeft();
    for (int done = 1; done < stages; ++done) {
        PlaceStage();
        player.Frames(2);
        EXPECT_EQ(StagesLeft(), stages - done);
        EXPECT_TRUE(IsInputFree());
    }
}

TEST_F(CompletionTest, TheNextLevelIsFreeWhenOneIsLeftDuringAChange) {
    services->Bind<app::IAdsVellicorManager>(ads);
    Open(1);
    const int stages = StagesLeft();
    PlaceStage();
    EXPECT_FALSE(IsInputFree());
    auto groups = play->GetLevelData()->Groups();
    play->Dispose();
    EXPECT_TRUE(IsInputFree());
    ads->Closes.at(0)();
    player.Frames(2);
    EXPECT_EQ(groups->LevelGroupsCount(), stages);
    EXPECT_TRUE(IsInputFree());
}

TEST_F(CompletionTest, AFinishedPictureComesAlive) {
    int completed = 0, rewarded = 0;
    auto events = ProjectContext::GetInstance<PieceEvents>();
    events->CompleteEvent.AddCall(services.get(), [&] {
        ++completed;
        throw std::runtime_error("a level's own mistake");
    });
    events->RewardEvent.AddCall(services.get(), [&] { ++rewarded; });
    App().GetLog().SetQuiet(true);
    services->Bind<app::IAdsVellicorManager>(ads);
    OpenAs = levels::LevelMode::Win;
    Open(1);
    const std::vector<Ref<Node>>& decoration = play->GetLevelData()->AdditionalGroup();
    ASSERT_FALSE(decoration.empty());
    EXPECT_FALSE(decoration[0]->ActiveSelf());
    EXPECT_FALSE(play->WinBorder()->GetSpriteRenderer()->Enabled());
    play->SkipFinalAnimation();  // too early
    ASSERT_TRUE(window->FadeEnded);
    window->FadeEnded();
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(rewarded, 1);
    EXPECT_TRUE(decoration[0]->ActiveSelf());
    player.Seconds(1);
    EXPECT_EQ(play->WinBorder()->GetSpriteRenderer()->Alpha(), 1);
    play->SkipFinalAnimation();
    player.Seconds(1);
    EXPECT_TRUE(ads->Closes.empty());  // it was only looked at
}

TEST_F(CompletionTest, TheLastPieceStaysInSight) {
    Open(1);
    FillDeck(1);
    const Ref<DraggablePiece> piece = play->GetLevelData()->Groups()->CurrentLevelGroup()->DraggablePieces[0];
    const auto place = piece->OriginalPiece();
    piece->OnDragStarted(MaskInteraction::None);
    piece->TryMatch(place->Position().XY());
    player.Seconds(0.5);
    EXPECT_TRUE(piece->GetNode()->Active());
    ProjectContext::GetInstance<PieceEvents>()->CompleteEvent();
    EXPECT_FALSE(piece->GetNode()->Active());
    EXPECT_TRUE(place->GetNode()->Active());
    EXPECT_EQ(place->GetSpriteRenderer()->Alpha(), 1);
}

TEST_F(CompletionTest, TheTutorialMayHaveAFrameOfItsOwn) {
    auto level = [](levels::LevelType type, int index) {
        return levels::LevelModel(type, levels::LevelContentMeta(1), "1", false, index);
    };
    auto tutorial = std::make_shared<Template>(Node::Make()), other = std::make_shared<Template>(Node::Make());
    GameWindowBorderDifferentOnTutorContainer borders(tutorial, other);
    levels::LevelModel first = level(levels::LevelType::Progression, 0), event = level(levels::LevelType::EventCore, 0);
    EXPECT_EQ(borders.GetBorder(first), tutorial);
    EXPECT_EQ(borders.GetBorder(event), other);
}

struct TestWinHandler : IWinHandler {
    bool Active = true;
    void Init(const GameWinAnimationData&) override {}
    bool IsActive() override { return Active; }
    void PlayWinAnimation() override {}
    void SkipStep() override {}
    void SkipToEnd() override {}
    void Dispose() override {}
};

TEST(GroupWinCallbackResolverTest, TheHighestActiveHandlerWins) {
    auto standard = std::make_shared<TestWinHandler>(), one = std::make_shared<TestWinHandler>(),
         three = std::make_shared<TestWinHandler>(), other = std::make_shared<TestWinHandler>();
    standard->Active = false;  // it isn't asked
    GroupWinCallbackResolver resolver(standard, nullptr);
    EXPECT_EQ(resolver.GetWinHandler(), standard);
    resolver.AddWinHandler(1, one);
    resolver.AddWinHandler(3, three);
    EXPECT_EQ(resolver.GetWinHandler(), three);
    three->Active = false;
    EXPECT_EQ(resolver.GetWinHandler(), one);
    resolver.AddWinHandler(1, other);
    EXPECT_EQ(resolver.GetWinHandler(), other);
    resolver.RemoveWinHandler(1);
    resolver.RemoveWinHandler(7);
    EXPECT_EQ(resolver.GetWinHandler(), standard);
}

}  // namespace
}  // namespace vellicor::game
