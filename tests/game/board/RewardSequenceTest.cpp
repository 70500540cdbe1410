/*
 * Plays what follows a finished picture and checks the order in which things happen. Doubles for
 * the shows and the adverts write into the shared list `said`, as do the three callbacks that Play
 * hands over, so that a test can compare the whole course with one list. GameRewardSequence first
 * runs the animations of the registered providers, then moves the board if it is told to, lets the
 * window fade and zooms the picture. LevelInterstitials is tested apart from it, with the same
 * services.
 */
#include <gmock/gmock.h>

#include "app/ads/IAdsVellicorManager.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "game/board/GameField.h"
#include "game/board/GameRewardSequence.h"
#include "game/board/LevelInterstitials.h"
#include "game/effects/PreWinAnimations.h"
#include "levels/model/MainModel.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using tests::BoardScene;

// Goes on when the test says so.
struct Show : IPreWinAnimation, ISkippable {
    Show(std::string name, std::vector<std::string>& said) : Name(std::move(name)), Said(said) {}
    void Play(std::function<void()> onComplete) override {
        Said.push_back(Name);
        End = std::move(onComplete);
    }
    bool TrySkip() override {
        // End is emptied before it is called, because the call may go on to the next show. It must
        // hold a callback: calling an empty std::function throws.
        std::exchange(End, {})();
        return true;
    }
    std::string Name;
    std::vector<std::string>& Said;
    std::function<void()> End;
};

struct Shows : IPreWinAnimationProvider {
    explicit Shows(Animations animations) : List(std::move(animations)) {}
    Animations GetAnimations() override { return List; }
    Animations List;
};

struct Ads : app::IAdsVellicorManager {
    explicit Ads(std::vector<std::string>& said) : Said(said) {}
    void HideBanner() override { Said.push_back("no banner"); }
    void ShowInterstitial(app::InterstitialKind, const std::string& screen, std::function<void()> onComplete) override {
        Said.push_back("interstitial on " + screen);
        // The advert is over at once, so a test needn't run time on to see what follows it.
        onComplete();
    }
    std::vector<std::string>& Said;
};

struct RateUs : app::IRateUsWrapper {
    int Successes = 0;
    void RegisterSuccessEvent() override { ++Successes; }
    // Asks at exactly the second success, not before and not afterwards.
    bool NeedShowRateUs() override { return Successes == 2; }
};

struct RewardSequenceTest : ::testing::Test {
    tests::Player player{{.Begin = [] { BoardScene::ShowMadeUp(1, 200); }}};
    BoardScene& scene = BoardScene::Current();
    std::shared_ptr<ContextBase> services = std::make_shared<ContextBase>();
    std::vector<std::string> said;

    void SetUp() override {
        services->Bind<app::IAdsVellicorManager>(std::make_shared<Ads>(said));
        services->Bind<app::IRateUsWrapper>(std::make_shared<RateUs>());
        ProjectContext::GetGlobalContext().RegisterContext(services);
    }
    std::shared_ptr<GameRewardSequence> Play(std::optional<BoardMoveInstruction> move = {}) {
        auto sequence = std::make_shared<GameRewardSequence>(GameRewardData{true, scene.GetGameField(), &scene}, move);
        // The first callback comes later than the second: it waits until the window reports the
        // end of the fade, while "fading" is said before that.
        sequence->Play([this] { said.push_back("faded"); }, [this] { said.push_back("fading"); },
                       [this] { said.push_back("done"); });
        return sequence;
    }
};

TEST_F(RewardSequenceTest, FeaturesShowTheirsFirst) {
    auto show = [this](const char* name) { return std::make_shared<Show>(name, said); };
    auto a = show("a"), b = show("b"), c = show("c");
    auto provider = ProjectContext::GetInstance<PreWinAnimationProviderAggregate>();
    // A lower number plays earlier, and equal numbers keep the order of their providers, which
    // gives b, c, a. If the second registration of `first` counted, b and a would come twice.
    auto first = std::make_shared<Shows>(IPreWinAnimationProvider::Animations{{2, a}, {1, b}});
    provider->AddProvider(first);
    provider->AddProvider(std::make_shared<Shows>(IPreWinAnimationProvider::Animations{}));
    provider->AddProvider(std::make_shared<Shows>(IPreWinAnimationProvider::Animations{{1, c}}));
    provider->AddProvider(first);  // known already

    auto sequence = Play();
    player.Seconds(1);
    EXPECT_THAT(std::exchange(said, {}), ElementsAre("no banner", "b"));
    b->End();
    sequence->SkipCurrentAnimation();
    EXPECT_THAT(std::exchange(said, {}), ElementsAre("c", "a"));
    a->End();
    player.Frames(2);
    EXPECT_THAT(said, ElementsAre("fading"));
    sequence->SkipCurrentAnimation();  // there is none any more
}

TEST_F(RewardSequenceTest, ThePictureComesCloserForTwelveSeconds) {
    auto sequence = Play(BoardMoveInstruction{.MoveDistance = 1, .Scale = 0.5f});
    player.Seconds(0.3);
    EXPECT_THAT(std::exchange(said, {}), ElementsAre("no banner"));
    player.Seconds(0.2);
    Node* board = scene.GetGameField()->Root();
    EXPECT_EQ(board->Position().y, 1);
    EXPECT_EQ(board->Scale().x, 0.5f);
    // Skipping is possible from the end of the fade until the sequence is done, and not outside of
    // that.
    EXPECT_FALSE(sequence->CanSkipFinalAnimation());
    scene.Window.FadeEnded();
    EXPECT_TRUE(sequence->CanSkipFinalAnimation());
    EXPECT_THAT(std::exchange(said, {}), ElementsAre("fading", "faded"));
    // The time doesn't run from Play: 12.3 seconds after it nothing more has been said, and at
    // 12.5 the sequence is done.
    player.Seconds(11.8);
    EXPECT_FLOAT_EQ(scene.GetGameField()->LevelTransform()->Scale().x, 1.05f);
    EXPECT_THAT(said, IsEmpty());
    player.Seconds(0.2);
    EXPECT_THAT(said, ElementsAre("done"));
    EXPECT_FALSE(sequence->CanSkipFinalAnimation());
}

TEST_F(RewardSequenceTest, AnAdvertFollowsUnlessThePlayerIsAskedForARating) {
    auto model = ProjectContext::GetInstance<levels::MainModel>();
    levels::LevelModelData& level = *model->CurrentLevelModel->Data;
    LevelInterstitials interstitials(model);
    auto finish = [&] {
        said.clear();
        interstitials.TryToShowGameFinishInter([this] { said.push_back("on"); });
        return said;
    };
    // This call counts no success, as the level isn't marked as a first completion yet. The next
    // three count 1, 2 and 3, and at 2 the rating takes the place of the advert.
    EXPECT_THAT(finish(), ElementsAre("no banner", "interstitial on win_screen", "on"));
    level.IsFirstComplete = true;
    EXPECT_THAT(finish(), ElementsAre("no banner", "interstitial on win_screen", "on"));
    EXPECT_THAT(finish(), ElementsAre("no banner", "on"));  // the second success
    EXPECT_THAT(finish(), ElementsAre("no banner", "interstitial on win_screen", "on"));
    // In this mode the advert is left out, but the callback still has to come, since the game goes
    // on from there.
    level.Mode = levels::LevelMode::Win;
    EXPECT_THAT(finish(), ElementsAre("no banner", "on"));
}

}  // namespace
}  // namespace vellicor::game
