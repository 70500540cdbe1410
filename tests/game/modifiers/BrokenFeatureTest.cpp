/*
 * Checks that a player can still open, play and win a picture while code around the game throws.
 * The faked features, listeners and services fail with texts that begin with the same word, and
 * each test names the texts it expects in the log before it causes them. The fakes are put in once
 * the gallery is open, either added to the game's providers or in place of a bound service. A
 * simulated player then plays on, and the tests look for the usual result: the right screen, the
 * piece in the deck or one more completed level.
 */
#include <gmock/gmock.h>

#include "app/analytics/EventsSenders.h"
#include "app/analytics/ILoadLevelAnalytics.h"
#include "app/common/Constants.h"
#include "app/events/IAppStateSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/events/ITodaysGoalsWrapper.h"
#include "core/di/ProjectContext.h"
#include "game/effects/PreWinAnimations.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/modifiers/AnalyticsModifierCollection.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/modifiers/OpenGameModifiers.h"
#include "game/modifiers/SetupModifiers.h"
#include "game/pieces/DraggablePiece.h"
#include "game/win/WinHandlerDefault.h"
#include "game/window/IContinueButtonPlace.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/MainWindowServices.h"
#include "screens/main/widgets/MainScreenModifiers.h"
#include "tests/monkey/PatientPlayer.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"
#include "tests/support/ReplaceService.h"

namespace vellicor::game {
namespace {

struct BrokenMainScreenFeature : screens::IMainScreenModifier {
    void OnShow() override { throw std::runtime_error("broken in the gallery"); }
};

// Fails while the level is being set up. Its counterpart does nothing, so an error can only come
// from the start.
struct BrokenGameplayFeature : GameplayModifierBase {
    void OnInitialize() override { throw std::runtime_error("broken in the level"); }
    void OnUnInitialize() override {}
};

// Throws without calling the continuation, so the opening of the level has to go on without this
// modifier ever passing it along.
struct BrokenOpeningFeature : IOpenGameModifier {
    void Modify(levels::LevelModel&, const std::string&, Continuation) override {
        throw std::runtime_error("broken before the level");
    }
};

// Fails at the point where a feature may still change the groups and the field, before either has
// been touched by it.
struct BrokenSetupFeature : ISetupModifier {
    void Modify(levels::LevelModel&, LevelGroups&, GameField&, Rectangle*) override {
        throw std::runtime_error("broken in the pieces");
    }
};

// Plays both roles, for reports about levels and about pieces. Claiming every event makes sure
// that Modify is reached; the parameters decide which of the two overloads, and so which text, it
// is.
struct BrokenReport : ILevelAnalyticsModifier, IPieceAnalyticsModifier {
    bool IsModifierOfEvent(const std::string&, levels::LevelModel&) override { return true; }
    bool IsModifierOfEvent(const std::string&) override { return true; }
    void Modify(platform::TalvenorAnalytics&, levels::LevelModel&) override {
        throw std::runtime_error("broken in a report of the level");
    }
    void Modify(platform::TalvenorAnalytics&, const std::string&) override {
        throw std::runtime_error("broken in a report of a piece");
    }
};

// Provider and animation in one. As a provider it works and hands out a fresh copy of itself; only
// that copy's Play fails, and it never calls the action it was given. The win must not wait for
// that call.
struct BrokenPreWinFeature : IPreWinAnimation, IPreWinAnimationProvider {
    void Play(Action) override { throw std::runtime_error("broken before the win"); }
    Animations GetAnimations() override { return {{0, std::make_shared<BrokenPreWinFeature>()}}; }
};

// Keeps the default handling of a win except at two points: making the reward, and what follows
// the win animation. Failing at both shows that the picture is still counted when neither gets
// done.
struct BrokenWinFeature : WinHandlerDefault {
    BrokenWinFeature() : WinHandlerDefault(std::make_shared<DefaultGameWinAnimation>()) {}
    std::shared_ptr<game::GameRewardSequence> CreateGameRewardSequence() override {
        throw std::runtime_error("broken in the reward");
    }
    void OnWinAnimationComplete() override { throw std::runtime_error("broken after the reward"); }
};

// Puts a failing listener on each event from the start of a level to its reward, and breaks the
// animation before the win and the win handler as well. Two things must hold afterwards: the level
// is counted once, and each event did reach its listener.
TEST(BrokenFeatureTest, EveryPieceCountsAndThePictureIsWonWhoeverListens) {
    // The common beginning of all the texts thrown in this test.
    ExpectLogged("broken ");
    tests::GamePlayer player({.Scenario = "five-pictures"});
    player.WaitForScreen(app::Constants::Windows::GalleryScreen);
    const auto gameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
    const auto pieceEvents = ProjectContext::GetInstance<PieceEvents>();
    // Owns all the calls added below. It stands outside the lambda, so it lives until the picture
    // has been played.
    Object listener;
    std::set<std::string> unheard;
    const auto breakAt = [&](auto& event, const std::string& name) {
        unheard.insert(name);
        // The name is copied, because the parameter is gone when breakAt returns. The set is taken
        // by reference, as the test reads it at the end.
        event.AddCall(&listener, [&unheard, name](auto&&...) {
            // Struck off before the throw, or the event would look unheard although it came.
            unheard.erase(name);
            throw std::runtime_error("broken listener of " + name);
        });
    };
    // From the finger to the win, in this order.
    breakAt(gameEvents->OnLevelStartRequested, "OnLevelStartRequested");
    breakAt(gameEvents->OnLevelStarted, "OnLevelStarted");
    breakAt(pieceEvents->GetPieceEvent, "GetPieceEvent");
    breakAt(gameEvents->OnPreMatchPiece, "OnPreMatchPiece");
    breakAt(pieceEvents->PiecePreMatched, "PiecePreMatched");
    breakAt(gameEvents->OnMatchPiece, "OnMatchPiece");
    breakAt(pieceEvents->PieceMatched, "PieceMatched");
    breakAt(pieceEvents->PieceMatchedAnimationCompletedEvent, "PieceMatchedAnimationCompletedEvent");
    breakAt(pieceEvents->MatchAnimationFinished, "MatchAnimationFinished");
    breakAt(gameEvents->OnMatchPieceAnimationComplete, "OnMatchPieceAnimationComplete");
    breakAt(pieceEvents->HideGroupEvent, "HideGroupEvent");
    breakAt(gameEvents->GroupCompleted, "GroupCompleted");
    breakAt(pieceEvents->ShowGroupEvent, "ShowGroupEvent");
    breakAt(gameEvents->OnLevelComplete, "OnLevelComplete");
    breakAt(gameEvents->OnAfterLevelComplete, "OnAfterLevelComplete");
    breakAt(pieceEvents->CompleteEvent, "CompleteEvent");
    breakAt(pieceEvents->RewardEvent, "RewardEvent");
    ProjectContext::GetInstance<PreWinAnimationProviderAggregate>()->AddProvider(
        std::make_shared<BrokenPreWinFeature>());
    ProjectContext::GetInstance<GroupWinCallbackResolver>()->AddWinHandler(200, std::make_shared<BrokenWinFeature>());
    const auto playerData = ProjectContext::GetInstance<savedata::PlayerData>();
    // Read before playing, so the test does not depend on how many levels the scenario starts
    // with.
    const int completed = playerData->CompletedLevelsCount();
    EXPECT_NO_THROW(tests::PatientPlayer(player).PlayNextPicture());
    EXPECT_EQ(playerData->CompletedLevelsCount(), completed + 1);
    // A name left here means that its event never came, for instance because an earlier failure
    // cut the way to the win short. The matcher prints which names are left.
    EXPECT_THAT(unheard, testing::IsEmpty());
}

// A piece dropped in the wrong place goes through three events on its way back. All of them fail
// here, and still its state must end as InDeck; otherwise the piece would be stuck between the
// board and the deck.
TEST(BrokenFeatureTest, AMisplacedPieceIsBackInTheDeckWhoeverListens) {
    ExpectLogged("broken listener");
    tests::GamePlayer player({.Scenario = "five-pictures"});
    player.WaitForScreen(app::Constants::Windows::GalleryScreen);
    const auto events = ProjectContext::GetInstance<PieceEvents>();
    Object listener;
    // Takes any arguments, so one lambda serves events with different parameters.
    const auto fail = [](auto&&...) { throw std::runtime_error("broken listener"); };
    events->PieceStartReturnToDeck.AddCall(&listener, fail);
    events->PieceFinishedReturningToDeck.AddCall(&listener, fail);
    events->PieceOccupyInDeckEvent.AddCall(&listener, fail);
    player.TapOnceStill("Play");
    // Kept by reference, so the wait below sees the state of the piece change.
    const DraggablePiece& piece = tests::Puzzler(player).Misplace();
    player.WaitUntil("the piece is back", [&] { return piece.State == DraggablePieceState::InDeck; });
}

// Breaks one feature at every kind of place where features join in: the gallery, the opening, the
// pieces, the level, a condition and the reports. All are there at once, so a failure in one must
// not keep the player from getting past the next.
TEST(BrokenFeatureTest, GalleryAndLevelsStayOpenWithoutIt) {
    ExpectLogged("broken in the gallery");
    ExpectLogged("broken in a condition");
    // Together with the word in front these give the texts thrown by the fakes above, so both have
    // to be changed together.
    for (const char* place :
         {"before the level", "in the level", "in the pieces", "in a report of the level", "in a report of a piece"}) {
        ExpectLogged(std::string("broken ") + place);
    }
    tests::GamePlayer player({.Scenario = "five-pictures"});
    player.WaitForScreen(app::Constants::Windows::GalleryScreen);
    ProjectContext::GetInstance<screens::MainScreenModifierProvider>()->AddModifier(
        std::make_shared<BrokenMainScreenFeature>());
    // Holds for every level, so the broken features are sure to be used in the one played below.
    const auto always = std::make_shared<PredefinedCondition>(true);
    ProjectContext::GetInstance<OpenGameModifiersProvider>()->AddModifier(always,
                                                                          std::make_shared<BrokenOpeningFeature>(), 1);
    ProjectContext::GetInstance<SetupModifiersProvider>()->AddModifier(always, std::make_shared<BrokenSetupFeature>());
    ProjectContext::GetInstance<GameplayModifiersProvider>()->AddModifier(always,
                                                                          std::make_shared<BrokenGameplayFeature>());
    // Here it is the condition that fails, not the feature behind it. Asking whether a feature
    // applies is a step of its own that can throw.
    const auto broken = std::make_shared<PredicateCondition>(
        [](levels::LevelModel&) -> bool { throw std::runtime_error("broken in a condition"); });
    ProjectContext::GetInstance<GameplayModifiersProvider>()->AddModifier(broken,
                                                                          std::make_shared<BrokenGameplayFeature>());
    const auto reports = ProjectContext::GetInstance<AnalyticsModifierCollection>();
    // Two separate reports, one for each role, so both overloads of Modify come into play.
    reports->AddLevelAnalyticsModifier(std::make_shared<BrokenReport>());
    reports->AddPieceAnalyticsModifier(std::make_shared<BrokenReport>());
    EXPECT_NO_THROW(tests::PatientPlayer(player).PlayNextPicture());  // and back to the gallery
}

// A service that is there but fails at whatever it is asked. Even a plain yes or no question
// throws, so the caller has to find an answer by itself.
struct BrokenTournaments : app::ITournamentsWrapper {
    void ActivateTournamentsIfNeeded() override { throw std::runtime_error("broken tournaments"); }
    bool NeedOpenLeaderboardByBackFromGame() override { throw std::runtime_error("broken tournaments"); }
    bool IsEnable() override { throw std::runtime_error("broken tournaments"); }
    bool HasActiveAndVisibleTournamentForWinScreen() override { throw std::runtime_error("broken tournaments"); }
};

// Throwing is not the same as having no request: the caller gets no pointer at all, not a null
// one.
struct BrokenEvents : app::IEventsAdapterApi {
    const events::EventPlayRequest* CurrentRequest() override { throw std::runtime_error("broken events"); }
    void ResetCurrentEventPlayRequest() override { throw std::runtime_error("broken events"); }
    void AnyLevelStarted(const std::string&, int) override { throw std::runtime_error("broken events"); }
};

// Fails both when it is set up and when it is asked about a level.
struct BrokenGoals : app::ITodaysGoalsWrapper {
    void Init() override { throw std::runtime_error("broken goals"); }
    bool IsWidgetAvailableForGameType(levels::LevelModelData&) override { throw std::runtime_error("broken goals"); }
};

// Covers the beginning of loading and the sending of the report, so neither can hold up the level.
struct BrokenReports : app::ILoadLevelAnalytics {
    void StartLoadLevel(levels::LevelModel&) override { throw std::runtime_error("broken reports"); }
    void SendAnalytics(levels::LevelModel&) override { throw std::runtime_error("broken reports"); }
};

// Its text speaks of clicks, which keeps it apart in the log from the loading reports above.
struct BrokenScreenReports : app::IScreenEventsSender {
    void SendAction(const std::string&, const std::string&, int) override { throw std::runtime_error("broken clicks"); }
};

// Throws before it touches the rectangle, so the button stays where it was.
struct BrokenPlace : IContinueButtonPlace {
    void Apply(levels::LevelModelData&, Rectangle&) override { throw std::runtime_error("broken place"); }
};

// Gives no animator, not even an empty one, so the screen has to do without it.
struct BrokenBanners : screens::IBannerAnimationWrapper {
    std::shared_ptr<ui::banners::BannerAnimator> GetNewBannerAnimator() override {
        throw std::runtime_error("broken banners");
    }
};

// Goes into a level and back with seven services failing at the same time, then plays a whole
// picture. The first visit ends with Back and the second with a win, so both ways out of a level
// are covered.
TEST(BrokenFeatureTest, TheWayIntoALevelAndBackNeedsNoneOfItsNeighbours) {
    tests::GamePlayer player({.Scenario = "five-pictures"});
    player.WaitForScreen(app::Constants::Windows::GalleryScreen);
    // Each word completes the text of one fake above. A fake with a new text needs its word here
    // too.
    for (const char* neighbour : {"tournaments", "events", "goals", "reports", "clicks", "place", "banners"}) {
        ExpectLogged(std::string("broken ") + neighbour);
    }
    // Swapped only now, after the gallery has come up with the services it was started with.
    tests::ReplaceService<app::ITournamentsWrapper>(std::make_shared<BrokenTournaments>());
    tests::ReplaceService<app::IEventsAdapterApi>(std::make_shared<BrokenEvents>());
    tests::ReplaceService<app::ITodaysGoalsWrapper>(std::make_shared<BrokenGoals>());
    tests::ReplaceService<app::ILoadLevelAnalytics>(std::make_shared<BrokenReports>());
    tests::ReplaceService<app::IScreenEventsSender>(std::make_shared<BrokenScreenReports>());
    tests::ReplaceService<IContinueButtonPlace>(std::make_shared<BrokenPlace>());
    tests::ReplaceService<screens::IBannerAnimationWrapper>(std::make_shared<BrokenBanners>());
    player.Seconds(1);
    player.Tap("Play");
    player.WaitForScreen(app::Constants::Windows::GameScreen);
    player.Seconds(1);
    // Leaves the level unfinished, which is a different way back from the one after a win.
    player.Back();
    player.WaitForScreen(app::Constants::Windows::GalleryScreen);
    player.Seconds(1);
    // Shows that the first visit left nothing behind that would keep the next from being played to
    // its end.
    EXPECT_NO_THROW(tests::PatientPlayer(player).PlayNextPicture());
}

}  // namespace
}  // namespace vellicor::game
