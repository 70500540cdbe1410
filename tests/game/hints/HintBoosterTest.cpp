/*
 * Plays hints on a made-up level with its board on screen, while adverts, reports, sounds and
 * configuration are fakes bound in a context. Taps go through GameBoosters: with hints in stock
 * one is spent and the hand shows the way; with none a rewarded advert is requested, and the tests
 * feed its states to the stored callback by hand. Player data and events come from the project
 * context, so tests and boosters see the same ones. The last part checks how providers build the
 * chain around the hint.
 */
#include <gmock/gmock.h>

#include "app/analytics/EventsSenders.h"
#include "app/navigation/ScreenManager.h"
#include "app/sound/ISoundManager.h"
#include "engine/drawing/Camera.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckInputDisableReasons.h"
#include "game/deck/StandardDeck.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/hints/BoostersInput.h"
#include "game/hints/GameBoosters.h"
#include "game/hints/HandAnimation.h"
#include "game/hints/HintBooster.h"
#include "game/hints/HintBoosterAggregator.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/MainModel.h"
#include "platform/utils/JexoUtils.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

using app::RewardedState;
using savedata::BoosterType;
using testing::ElementsAre;
using tests::BoardScene;

struct FakeAds : app::IAdsVellicorManager {
    bool AreOn = true;
    std::string Placement;
    app::RewardCallback Callback;
    int Banners = 0;
    bool IsAdsEnabled() override { return AreOn; }
    void ShowBannerGameScreen(platform::JexoBannerPosition, const std::string&) override { ++Banners; }
    // Stores the callback without calling it, so the test decides which states arrive and when. It
    // stays empty as long as no advert was requested, which one test relies on.
    void ShowRewarded(const std::string& placement, app::RewardCallback callback) override {
        Placement = placement;
        Callback = std::move(callback);
    }
};

struct FakeReports : app::IBoosterEventsSender {
    std::vector<std::string> Said;
    void SendBoosterUse(const levels::LevelModelData*, const app::BoosterUseParams& use) override {
        // A stage of -1 in the text stands for a use reported without one.
        Said.push_back("use " + use.Type + ", " + std::to_string(use.CurrentVolume) + " left, piece " + use.PieceId +
                       ", stage " + std::to_string(use.Stage.value_or(-1)));
    }
    void SendBoosterNotAvailable(levels::LevelModel&, BoosterType) override { Said.push_back("not available"); }
    void SendBoosterWatchAd(levels::LevelModel&, BoosterType) override { Said.push_back("advert"); }
};

struct FakeSounds : app::ISoundManager {
    // A flag and not a count: one removal ends the silence, however many reasons were added.
    bool IsMuted = false;
    void AddSoundMuteReason(app::MuteReasonType) override { IsMuted = true; }
    void RemoveSoundMuteReason(app::MuteReasonType) override { IsMuted = false; }
};

// A level of 12 pieces, of which the deck shows three, and a player with some hints.
struct HintBoosterTest : ::testing::Test {
    // Must stay the first member: its Begin shows the board, which the references below take hold
    // of while the fixture is being constructed.
    tests::Player Finger{{.Begin = [] { BoardScene::ShowMadeUp(12, 200); }}};
    BoardScene& Scene = BoardScene::Current();
    LevelPlay& Level = Scene.GetLevel();
    std::shared_ptr<ContextBase> Services = std::make_shared<ContextBase>();
    std::shared_ptr<FakeAds> Ads = std::make_shared<FakeAds>();
    std::shared_ptr<FakeReports> Reports = std::make_shared<FakeReports>();
    std::shared_ptr<FakeSounds> Sounds = std::make_shared<FakeSounds>();
    std::shared_ptr<savedata::FakeConfig> Config = std::make_shared<savedata::FakeConfig>();
    std::shared_ptr<HintBoosterAggregator> Registry = std::make_shared<HintBoosterAggregator>();
    Ref<savedata::PlayerData> PlayerData = ProjectContext::GetInstance<savedata::PlayerData>();
    Ref<VellicorGameEvents> Events = ProjectContext::GetInstance<VellicorGameEvents>();
    // Filled only in SetUp, once the services are registered and the board is ready.
    std::shared_ptr<GameBoosters> Boosters;

    void SetUp() override {
        Services->Bind<app::IAdsVellicorManager>(Ads);
        Services->Bind<app::IBoosterEventsSender>(Reports);
        Services->Bind<app::ISoundManager>(Sounds);
        Services->Bind<platform::IConfigController>(Config);
        Services->Bind<platform::IJexoUtils>(std::make_shared<platform::JexoUtils>());
        Services->Bind<HintBoosterAggregator>(Registry);
        ProjectContext::GetGlobalContext().RegisterContext(Services);
        Finger.WaitUntil("the pieces are there", [this] { return Scene.IsReady(); });
        // The taps in the tests work only because input is switched on again after this, while the
        // boosters are set up.
        BoostersInput::Enabled() = false;  // left over from the last screen
        Boosters = std::make_shared<GameBoosters>(Level, Scene);
        SetHints(3);
    }
    void TearDown() override {
        // Disposed while the services are still registered. A test that replaces Boosters must
        // leave a live one here.
        Boosters->Dispose();
        ProjectContext::GetGlobalContext().UnregisterContext(Services.get());
    }

    void SetHints(int count) { PlayerData->SetBoosterValue(BoosterType::Hint, count); }
    int Hints() { return PlayerData->GetBoosterCount(BoosterType::Hint); }
    void Tap() { Boosters->UseHint(HintButtonPlacement::Primary); }
    DraggablePiece& Piece(int index) { return *Scene.GetDeck().CurrentPieces().at(index); }
    Vec2 At(DraggablePiece& piece) { return Camera::Main()->WorldToScreen(piece.GetNode()->WorldPosition()); }
    HandAnimation& Hand() { return *Scene.Hand(); }
};

TEST_F(HintBoosterTest, SpendsAHintAndShowsWhereThePieceGoes) {
    DraggablePiece* hinted = Level.GetLevelData()->GetHintDraggablePiece();
    // With the hinted piece out of view, the hint has to scroll the deck first; that it is visible
    // later proves that it did.
    Scene.GetDeck().Warp(hinted == &Piece(0) ? Piece(11) : Piece(0));  // the other end of the deck is in view
    int ended = 0;
    Events->OnHintUseEnded.AddCall(&Scene, [&] { ++ended; });
    Tap();
    // The hint is paid for at the tap, not when the show ends. The report comes after the payment,
    // so it names 3 - 1 = 2 left.
    EXPECT_EQ(Hints(), 2);
    EXPECT_THAT(Reports->Said, ElementsAre("use hint, 2 left, piece 1, stage 1"));
    EXPECT_GT(Scene.HintButtonUpdates, 0);
    EXPECT_EQ(Level.HintedPiece(), hinted);
    levels::LevelModelData& level = *Level.GetLevelData()->LevelModel->Data;
    EXPECT_TRUE(level.WasUsedHint());
    EXPECT_EQ(PlayerData->GetBoostersUsage(level.OrvilId).at(BoosterType::Hint), 1);
    // The hand waits while the deck scrolls and sets in within the next 0.35 s.
    EXPECT_FALSE(Hand().IsPlaying());
    Finger.Seconds(0.35);
    EXPECT_TRUE(Hand().IsPlaying());
    EXPECT_THAT(Scene.GetDeck().GetVisiblePieces(), testing::Contains(Ref(hinted)));
    for (int moment = 1; moment <= 4; ++moment) {
        Finger.Seconds(0.6);
        Finger.Keep("hint " + std::to_string(moment));
    }

    // The next tap ends it, and so does a piece in the hand; neither costs anything.
    Tap();
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(Hand().IsPlaying());
    EXPECT_FALSE(Level.IsHintInUse());
    // A new use, which takes the stock from 2 to 1; the tap that ended the previous one was free.
    Tap();
    Finger.Seconds(0.5);
    EXPECT_EQ(Hints(), 1);
    Finger.Press(At(*hinted));
    // Lifts the piece out of the deck, which ends the hint and leaves the stock at 1.
    Finger.MoveTo(At(*hinted) + Vec2{0, 400});
    EXPECT_EQ(ended, 2);
    Finger.Seconds(1);
    EXPECT_FALSE(Hand().IsPlaying());
    EXPECT_EQ(Hints(), 1);
}

TEST_F(HintBoosterTest, WaitsForTheDecksPreparation) {
    // Holds back the completion callbacks, so the test can decide when the deck is ready.
    struct Preparation : IBoosterPreparationStep {
        std::vector<Action> Done;
        BoosterType BoosterToApply() const override { return BoosterType::Hint; }
        void DoBeforeBoosterUse(Action onComplete) override { Done.push_back(std::move(onComplete)); }
    };
    auto preparation = std::make_shared<Preparation>();
    Scene.GetDeck().BoosterPreparationStep = preparation;
    for (int impatience = 0; impatience < 3; ++impatience) Tap();
    EXPECT_EQ(Hints(), 3);
    // Walks through a copy, in case a callback adds to the list. However many callbacks the three
    // taps have left, running them all spends one hint only.
    for (const Action& done : std::vector(preparation->Done)) done();
    EXPECT_EQ(Hints(), 2);
    EXPECT_TRUE(Level.IsHintInUse());
}

TEST_F(HintBoosterTest, EndsWithAMatchAndWhenForced) {
    int stopped = 0;
    // Taken straight from the registry and not through GameBoosters, because the test needs the
    // booster itself to listen to Stopped.
    auto hint = Registry->GetRootBooster(
        {&Level, nullptr, Events, &Scene, ProjectContext::GetInstance<PieceEvents>(), nullptr, PlayerData});
    hint->Stopped.AddCall(&Scene, [&] { ++stopped; });
    // Two ways for a use to end from outside, and both are announced through Stopped. The piece is
    // looked up when the function runs, not when the list is made.
    for (const auto& ends : std::vector<std::function<void()>>{[&] { Events->ForceStopHint(); },
                                                               [&] { Events->OnMatchPiece(&Piece(2)); }}) {
        hint->HandleTap(HintButtonPlacement::Primary);
        ASSERT_TRUE(hint->IsActive());
        ends();
        EXPECT_FALSE(hint->IsActive());
        EXPECT_FALSE(Level.IsHintInUse());
    }
    EXPECT_EQ(stopped, 2);
    // The first tap begins a use and the second ends it, yet the count stays at 2.
    hint->HandleTap(HintButtonPlacement::Primary);
    hint->HandleTap(HintButtonPlacement::Primary);  // the player's own wish needs no telling
    EXPECT_EQ(stopped, 2);
    hint->Dispose();
}

TEST_F(HintBoosterTest, WaitsWhileAnythingMoves) {
    // Pairs that enter and leave a state in which a tap must do nothing.
    struct {
        const char* What;
        std::function<void()> Begins, Ends;
    } cases[] = {
        {"between two stages", [] { BoostersInput::Enabled() = false; }, [] { BoostersInput::Enabled() = true; }},
        {"a piece in the hand",
         [&] {
             Finger.Press(At(Piece(0)));
             Finger.MoveTo(At(Piece(0)) + Vec2{0, 400});
         },
         [&] {
             Finger.Release();
             // Gives the released piece time to come to rest before the next tap.
             Finger.Seconds(1);
         }},
    };
    for (const auto& moment : cases) {
        moment.Begins();
        Tap();
        // An unspent stock shows that the tap was ignored. The tap after the loop then proves that
        // neither state leaves a block behind.
        EXPECT_EQ(Hints(), 3) << moment.What;
        moment.Ends();
    }
    Tap();
    EXPECT_EQ(Hints(), 2);
}

TEST_F(HintBoosterTest, AnAdvertRefillsTheStock) {
    using enum RewardedState;
    struct {
        const char* What;
        std::vector<RewardedState> States;
        // Configured is the number of hints an advert should give, Hints the stock expected
        // afterwards. A value of -5 still pays one, so a watched advert is never worth nothing.
        int Configured, Hints;
        std::vector<std::string> Said;
    } cases[] = {
        {"watched", {PopupShown, ShownAd, CompletedAd, ClosedAd, ClosedPopup, FinallyDone}, 2, 2, {"advert"}},
        {"worth nothing", {ShownAd, CompletedAd, ClosedAd, FinallyDone}, -5, 1, {"advert"}},
        {"left early", {PopupShown, ShownAd, ClosedAd, ClosedPopup, FinallyDone}, 2, 0, {"advert", "not available"}},
        {"failed", {PopupShown, ShownAd, Error}, 2, 0, {"advert", "not available"}},
    };
    for (const auto& advert : cases) {
        SCOPED_TRACE(advert.What);
        SetHints(0);
        Config->Set("rewarded_hints", advert.Configured);
        Reports->Said.clear();
        Ads->Banners = 0;
        Tap();
        // The request follows a moment after the tap, not within it.
        Finger.Seconds(0.2);
        EXPECT_EQ(Ads->Placement, "game_hint");
        // Cleared so that the check after the loop can show that the extra taps requested no
        // second advert.
        Ads->Placement = {};
        auto callback = std::exchange(Ads->Callback, {});
        ASSERT_TRUE(callback);
        for (RewardedState state : advert.States) {
            // These taps must not spend what was just won either: the watched case ends with the
            // full 2.
            Tap();  // in vain, as long as it goes on
            callback(state, 1, {});
            // The deck is locked while the advert is up and the sound is off while it plays; both
            // must be undone in the end, also after an error.
            if (state == PopupShown) EXPECT_FALSE(DeckInputDisableReasons::Get().IsEnabled());
            if (state == ShownAd) EXPECT_TRUE(Sounds->IsMuted);
        }
        Finger.Seconds(0.2);
        EXPECT_EQ(Ads->Placement, "");
        EXPECT_EQ(Hints(), advert.Hints);
        EXPECT_EQ(Reports->Said, advert.Said);
        EXPECT_TRUE(DeckInputDisableReasons::Get().IsEnabled());
        EXPECT_FALSE(Sounds->IsMuted);
        // The banner comes back once, whichever way the advert ended.
        EXPECT_EQ(Ads->Banners, 1);
        EXPECT_FALSE(Level.IsHintInUse());
    }
    // The last case left the stock at 0, so the hint that starts below cannot have been paid from
    // it.
    Ads->AreOn = false;  // then hints are free
    Tap();
    EXPECT_TRUE(Level.IsHintInUse());
}

// The player may leave the screen while the advert plays; it still pays.
TEST_F(HintBoosterTest, AnAdvertPaysAlsoWhenTheScreenIsGone) {
    SetHints(0);
    Tap();
    Finger.Seconds(0.2);
    Boosters->Dispose();
    // The fixture gets a new object for TearDown, and the old one is let go on the next line,
    // before its callback is called.
    auto boosters = std::exchange(Boosters, std::make_shared<GameBoosters>(Level, Scene));
    boosters = nullptr;
    // Another screen is now current; the callback must neither change that nor show the game's
    // banner on it.
    app::ScreenManager::SetActualScreenId("gallery_screen");
    for (auto state : {RewardedState::ShownAd, RewardedState::CompletedAd, RewardedState::FinallyDone}) {
        Ads->Callback(state, 1, {});
    }
    // No amount is configured in this test, and one hint is paid.
    EXPECT_EQ(Hints(), 1);
    EXPECT_FALSE(Sounds->IsMuted);
    EXPECT_EQ(app::ScreenManager::ActualScreenId(), "gallery_screen");
    EXPECT_EQ(Ads->Banners, 0);
}

TEST_F(HintBoosterTest, NothingBeginsOnceThePlayerIsOnTheWayOut) {
    SetHints(0);
    Tap();
    // Quitting falls between the tap and the delayed request, which must then be dropped.
    Events->LevelQuit(ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel.get());
    Finger.Seconds(0.3);
    EXPECT_FALSE(Ads->Callback);
}

// A named link for reading the chain's shape. It is never started here, so it has no visual data
// to give.
struct Wrapping : Booster {
    Wrapping(std::string name, std::shared_ptr<Booster> next) : Name(std::move(name)), Inner(std::move(next)) {}
    BoosterType Type() const override { return BoosterType::Hint; }
    bool CanBeUsed() override { return true; }
    Booster* Next() const override { return Inner.get(); }
    std::shared_ptr<VisualUseData> GetVisualUseData(Action) override { return nullptr; }
    std::string Name;
    std::shared_ptr<Booster> Inner;
};

// Adds a named link around what it is given. A final provider is the innermost one used; one that
// cannot provide is passed over.
struct Provider : IHintBoosterProvider {
    Provider(std::string name, bool isFinal, bool canProvide = true)
        : Name(std::move(name)), Final(isFinal), Can(canProvide) {}
    bool CanProvide(const HintBoosterData&) override { return Can; }
    bool IsFinal() const override { return Final; }
    std::shared_ptr<Booster> Chain(std::shared_ptr<Booster> current, const HintBoosterData&) override {
        // Below a final provider nothing is built, so the inner booster is null there and the walk
        // along the chain ends.
        return std::make_shared<Wrapping>(Name, std::move(current));
    }
    std::string Name;
    bool Final, Can;
};

TEST_F(HintBoosterTest, FeaturesWrapOrReplaceTheHint) {
    auto chain = [&] {
        HintBoosterData data{&Level,  nullptr,   Events, &Scene, ProjectContext::GetInstance<PieceEvents>(),
                             nullptr, PlayerData};
        std::string names;
        auto root = Registry->GetRootBooster(data);
        // Goes from the outside in; root keeps the whole chain alive while plain pointers walk
        // along it.
        for (Booster* booster = root.get(); booster; booster = booster->Next()) {
            auto* wrapping = dynamic_cast<Wrapping*>(booster);
            names += (wrapping ? wrapping->Name : dynamic_cast<HintBooster*>(booster) ? "hint" : "?") + " ";
        }
        return names;
    };
    EXPECT_EQ(chain(), "hint ");
    Registry->AddProvider(2, std::make_shared<Provider>("offer", false));
    Registry->AddProvider(2, std::make_shared<Provider>("late", false));
    Registry->AddProvider(5, std::make_shared<Provider>("store", false));
    Registry->AddProvider(4, std::make_shared<Provider>("off", true, false));
    // Higher numbers lie further out, so 5 wraps 2. The second provider for 2 is missing because
    // the first keeps its place. The one at 4 is final but cannot provide, so it does not cut off
    // those below.
    EXPECT_EQ(chain(), "store offer hint ");
    Registry->AddProvider(3, std::make_shared<Provider>("soft", true));
    // The final provider at 3 replaces both the offer at 2 and the hint itself, while 5 still
    // wraps it.
    EXPECT_EQ(chain(), "store soft ");  // what lies below isn't asked
    Registry->RemoveProvider(5);
    EXPECT_EQ(chain(), "soft ");
}

}  // namespace
}  // namespace vellicor::game
