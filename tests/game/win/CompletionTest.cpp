/*
 * Plays whole stages on a shipped board and checks what comes between the last piece of one stage
 * and the next stage or the reward: adverts, input locks and animations. The fixture puts its own
 * advert manager into the global context, opens a level and moves time on through the player. The
 * manager keeps the completion callbacks, so a test decides when an advert ends, or whether it
 * fails. Where adverts are wanted, ShowAds comes before Open. The resolver test at the end needs
 * no board and only asks which win handler is chosen.
 */
#include <gmock/gmock.h>

#include "app/ads/IAdsVellicorManager.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "engine/Log.h"
#include "engine/assets/Template.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckInputDisableReasons.h"
#include "game/effects/LevelAnimations.h"
#include "game/events/PieceEvents.h"
#include "game/hints/BoostersInput.h"
#include "game/pieces/DraggablePiece.h"
#include "game/win/BorderProviders.h"
#include "game/win/GroupWinCallbackResolver.h"
#include "game/win/LevelBorderBase.h"
#include "levels/model/MainModel.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

using tests::BoardScene;

// Interstitials that stay until the test closes them.
struct HeldAds : app::IAdsVellicorManager {
    // Holds one callback for each interstitial that was shown, in order, so its size is also the
    // number of adverts.
    std::vector<std::function<void()>> Closes;
    bool Fails = false;
    void ShowInterstitial(app::InterstitialKind, const std::string&, std::function<void()> onComplete) override {
        // The throw comes before the callback is stored, so a failing advert never reports its end
        // and the game has to go on from the exception alone.
        if (Fails) throw std::runtime_error("a broken advert");
        Closes.push_back(std::move(onComplete));
    }
};

// The player is the first member, so it is built before the adverts and the context and destroyed
// after them.
struct CompletionTest : ::testing::Test {
    tests::Player player;
    std::shared_ptr<HeldAds> ads = std::make_shared<HeldAds>();
    std::shared_ptr<ContextBase> services = std::make_shared<ContextBase>();

    // The tests keep ads as their handle to the bound object: one sets Fails after this call,
    // others count or call Closes.
    void ShowAds() {
        services->Bind<app::IAdsVellicorManager>(ads);
        ProjectContext::GetGlobalContext().RegisterContext(services);
    }
    BoardScene& Open(int level = 1, levels::LevelMode mode = levels::LevelMode::Game) {
        BoardScene& scene =
            BoardScene::ShowShipped(level, [mode](levels::LevelModel& level) { level.Data->Mode = mode; });
        // A level opened in Win mode is returned without this wait, and the test steps the frames
        // itself.
        if (mode == levels::LevelMode::Game) player.WaitUntil("the pieces are there", [&] { return scene.IsReady(); });
        return scene;
    }
    // A finished stage is taken out of the level's groups, so this falls by one when a change goes
    // through.
    static int StagesLeft() { return BoardScene::Current().GetLevel().GetLevelData()->Groups()->LevelGroupsCount(); }
    // Both locks must be off. A false answer doesn't tell which of them is on, or whether both
    // are.
    static bool IsInputFree() { return DeckInputDisableReasons::Get().IsEnabled() && BoostersInput::Enabled(); }
};

TEST_F(CompletionTest, AnInterstitialComesBetweenStages) {
    ShowAds();
    BoardScene& scene = Open();
    const int stages = StagesLeft();
    scene.PlaceStage();
    player.Seconds(1);
    ASSERT_EQ(ads->Closes.size(), 1u);
    // The advert is still open, so the finished stage must still be counted.
    EXPECT_EQ(StagesLeft(), stages);
    // Each lock is asked by itself, because IsInputFree would also be false with only one of them
    // on.
    EXPECT_FALSE(DeckInputDisableReasons::Get().IsEnabled());
    EXPECT_FALSE(BoostersInput::Enabled());
    EXPECT_TRUE(scene.Window.IsLocked);
    for (int i = 0; i < 2; ++i) ads->Closes[0]();  // as some adverts do
    player.Frames(2);
    // Only the first of the two calls may count; if both did, two stages would be gone.
    EXPECT_EQ(StagesLeft(), stages - 1);
    EXPECT_FALSE(scene.GetLevel().IsBusy());
    EXPECT_TRUE(IsInputFree());
    EXPECT_FALSE(scene.Window.IsLocked);
}

TEST_F(CompletionTest, TheNextStageOpensWhateverFailsBetween) {
    // These are the texts of the two exceptions that are thrown during the change below.
    for (const char* what : {"a broken advert", "broken lines"}) ExpectLogged(what);
    ShowAds();
    ads->Fails = true;
    BoardScene& scene = Open();
    ProjectContext::GetInstance<LineCompleteAnimationProvider>()->SetFactory(
        []() -> std::shared_ptr<ILineCompleteAnimation> { throw std::runtime_error("broken lines"); });
    const int stages = StagesLeft();
    scene.PlaceStage();
    // No callback comes from the advert and no animation from the factory, so the change has
    // nothing to wait for and two frames are enough.
    player.Frames(2);
    EXPECT_EQ(StagesLeft(), stages - 1);
    EXPECT_FALSE(scene.GetLevel().IsBusy());
    EXPECT_TRUE(IsInputFree());
    EXPECT_FALSE(scene.Window.IsLocked);
}

TEST_F(CompletionTest, TheTutorialIsNeverInterrupted) {
    ShowAds();
    BoardScene& scene = Open(0);
    const int stages = StagesLeft();
    scene.PlaceStage();
    // Without an advert the stage is removed before PlaceStage returns, with no frame in between,
    // while the input stays locked for the shine.
    EXPECT_EQ(StagesLeft(), stages - 1);
    EXPECT_FALSE(IsInputFree());
    // The two waits enclose the end of the shine: the level is busy at 1.4 seconds and free at
    // 1.6.
    player.Seconds(1.4);
    EXPECT_TRUE(scene.GetLevel().IsBusy());  // the last piece shines
    player.Seconds(0.2);
    EXPECT_FALSE(scene.GetLevel().IsBusy());
    EXPECT_TRUE(IsInputFree());
    EXPECT_TRUE(ads->Closes.empty());
}

TEST_F(CompletionTest, TheLastStageLeadsStraightToTheReward) {
    ShowAds();
    BoardScene& scene = Open();
    // The loop removes stages from the front until one is left, so a single PlaceStage finishes
    // the level.
    LevelPlay& play = scene.GetLevel();
    while (StagesLeft() > 1) play.GetLevelData()->Groups()->RemoveAt(0);
    play.GetLevelData()->LevelModel->Data->Mode = levels::LevelMode::Win;  // nothing is recorded
    scene.PlaceStage();
    player.Seconds(1.4);
    EXPECT_FALSE(play.IsPlayingFinalAnimation());
    player.Seconds(0.2);
    EXPECT_TRUE(play.IsPlayingFinalAnimation());
    // Unlike a change of stages, the final animation leaves the input free while it plays.
    EXPECT_TRUE(IsInputFree());
    EXPECT_TRUE(ads->Closes.empty());
}

TEST_F(CompletionTest, WithoutAdvertsTheNextStageOpensAtOnce) {
    BoardScene& scene = Open();
    const int stages = StagesLeft();
    // The loop stops before the last stage, which would end the level. With three stages, done is
    // 1 and 2, and 2 and then 1 stages are left.
    for (int done = 1; done < stages; ++done) {
        scene.PlaceStage();
        player.Frames(2);
        EXPECT_EQ(StagesLeft(), stages - done);
        EXPECT_TRUE(IsInputFree());
    }
}

TEST_F(CompletionTest, TheNextLevelIsFreeWhenOneIsLeftDuringAChange) {
    ShowAds();
    BoardScene& scene = Open();
    const int stages = StagesLeft();
    scene.PlaceStage();
    EXPECT_FALSE(IsInputFree());
    // Fetched before Dispose, so the count can be read later without going through the level that
    // was left.
    auto groups = scene.GetLevel().GetLevelData()->Groups();
    scene.GetLevel().Dispose();
    // Dispose has to give the input back by itself, since the advert that holds the change is
    // still open.
    EXPECT_TRUE(IsInputFree());
    // The advert closes after its level has gone. The late callback must neither remove a stage
    // nor lock the input again.
    ads->Closes.at(0)();
    player.Frames(2);
    EXPECT_EQ(groups->LevelGroupsCount(), stages);
    EXPECT_TRUE(IsInputFree());
}

TEST_F(CompletionTest, AFinishedPictureComesAlive) {
    ExpectLogged("a level's own mistake");
    ShowAds();
    App().GetLog().SetQuiet(true);
    BoardScene& scene = Open(1, levels::LevelMode::Win);
    int completed = 0, rewarded = 0;
    auto events = ProjectContext::GetInstance<PieceEvents>();
    events->CompleteEvent.AddCall(services.get(), [&] {
        // Counted before the throw, so the call is seen even though it fails. The reward below
        // must come in spite of the exception.
        ++completed;
        throw std::runtime_error("a level's own mistake");
    });
    events->RewardEvent.AddCall(services.get(), [&] { ++rewarded; });
    LevelPlay& play = scene.GetLevel();
    const std::vector<Ref<Node>>& decoration = play.GetLevelData()->AdditionalGroup();
    ASSERT_FALSE(decoration.empty());
    EXPECT_FALSE(decoration[0]->ActiveSelf());
    EXPECT_FALSE(play.WinBorder()->GetSpriteRenderer()->Enabled());
    // No final animation is running yet, so this must neither complete the level nor keep the fade
    // from doing so.
    play.SkipFinalAnimation();  // too early
    player.Frames(2);
    ASSERT_TRUE(scene.Window.FadeEnded);
    // The test ends the window's fade itself, and completion, reward and decoration all follow
    // within this call.
    scene.Window.FadeEnded();
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(rewarded, 1);
    EXPECT_TRUE(decoration[0]->ActiveSelf());
    player.Seconds(1);
    EXPECT_EQ(play.WinBorder()->GetSpriteRenderer()->Alpha(), 1);
    play.SkipFinalAnimation();
    player.Seconds(1);
    EXPECT_TRUE(ads->Closes.empty());  // it was only looked at
}

TEST_F(CompletionTest, TheLastPieceStaysInSight) {
    BoardScene& scene = Open();
    const Ref<DraggablePiece> piece = scene.Stage().DraggablePieces[0];
    const auto place = piece->OriginalPiece();
    scene.Place(*piece);
    player.Seconds(0.5);
    EXPECT_TRUE(piece->GetNode()->Active());
    // Until this event the dragged piece is the one in sight. Now the piece of the board takes
    // over at full alpha, so the picture has no gap at any moment.
    ProjectContext::GetInstance<PieceEvents>()->CompleteEvent();
    EXPECT_FALSE(piece->GetNode()->Active());
    EXPECT_TRUE(place->GetNode()->Active());
    EXPECT_EQ(place->GetSpriteRenderer()->Alpha(), 1);
}

TEST_F(CompletionTest, TheTutorialMayHaveAFrameOfItsOwn) {
    BoardScene::ShowShipped(0);
    auto level = [](levels::LevelType type, int index) {
        return levels::LevelModel(type, levels::LevelContentMeta(1), "1", false, index);
    };
    auto tutorial = std::make_shared<Template>(Node::Make()), other = std::make_shared<Template>(Node::Make());
    GameWindowBorderDifferentOnTutorContainer borders(tutorial, other);
    // Both levels have index 0, so the index alone doesn't make a tutorial; the type must be
    // Progression as well.
    levels::LevelModel first = level(levels::LevelType::Progression, 0), event = level(levels::LevelType::EventCore, 0);
    EXPECT_EQ(borders.GetBorder(first), tutorial);
    EXPECT_EQ(borders.GetBorder(event), other);
}

// Only Active matters here, because the resolver is asked for a handler and nothing is played.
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
    // With nothing added the standard handler is returned although it is inactive.
    EXPECT_EQ(resolver.GetWinHandler(), standard);
    resolver.AddWinHandler(1, one);
    resolver.AddWinHandler(3, three);
    EXPECT_EQ(resolver.GetWinHandler(), three);
    // An inactive handler keeps its priority but is passed over, so the choice falls from 3 to 1.
    three->Active = false;
    EXPECT_EQ(resolver.GetWinHandler(), one);
    // A second handler with the same priority replaces the first. After the removal below the old
    // one doesn't come back.
    resolver.AddWinHandler(1, other);
    EXPECT_EQ(resolver.GetWinHandler(), other);
    resolver.RemoveWinHandler(1);
    // Nothing was added under 7, and removing it must change nothing.
    resolver.RemoveWinHandler(7);
    // The handler under 3 is still there but inactive, so only the standard one remains.
    EXPECT_EQ(resolver.GetWinHandler(), standard);
}

}  // namespace
}  // namespace vellicor::game
