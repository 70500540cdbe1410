/*
 * Checks how modifiers are chosen and applied: gameplay modifiers by a condition on the level,
 * opening modifiers as a chain ordered by priority, and analytics modifiers by the name of an
 * event, for some also by its level. The tests register small hand-written modifiers in a provider
 * or collection, run it against one Debug level, and look at what was recorded or sent. Both the
 * recorders and the opening callback write to the fixture's Said, so a test empties it between two
 * phases where the second must be judged alone.
 */
#include <gmock/gmock.h>

#include "game/modifiers/AnalyticsModifierCollection.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/modifiers/OpenGameModifiers.h"
#include "game/modifiers/SetupModifiers.h"
#include "levels/model/LevelModel.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::game {
namespace {

using levels::LevelModel;
using testing::ElementsAre;

struct ModifiersTest : savedata::SaveDataTest {
    std::shared_ptr<LevelModel> Level;
    // Kept as one shared object because registrations are removed by the identity of their
    // condition: an equal condition made anew does not match.
    std::shared_ptr<ILevelCondition> Always = std::make_shared<PredefinedCondition>(true);
    std::vector<std::string> Said;

    void SetUp() override {
        SaveDataTest::SetUp();
        Level = std::make_shared<LevelModel>(levels::LevelType::Debug, levels::LevelContentMeta(5), "5", false, -1);
    }
};

// Writes its name down on Subscribe, so the order of names shows which modifiers were chosen and
// in what order. It holds the list by reference, so the list must outlive it.
struct Recorder : IGameplayModifier {
    Recorder(std::string name, std::vector<std::string>& said) : Name(std::move(name)), Said(said) {}
    void Initialize(LevelData&, IGameWindowView&) override {}
    void UnInitialize() override {}
    void Subscribe() override { Said.push_back(Name); }
    void UnSubscribe() override {}
    void OnStartGroupChange() override {}
    void OnFinishGroupChange() override {}
    std::string Name;
    std::vector<std::string>& Said;
};

TEST_F(ModifiersTest, ALevelTakesThoseWhoseConditionItMeets) {
    GameplayModifiersProvider provider;
    auto a = std::make_shared<Recorder>("a", Said), b = std::make_shared<Recorder>("b", Said);
    auto isDebug = std::make_shared<PredicateCondition>(
        [](LevelModel& level) { return level.Data->Type == levels::LevelType::Debug; });
    provider.AddModifier(isDebug, a);
    // The level isn't a Mystery one, so this registration adds nothing. The other three are met in
    // the order a, b, a, and the same modifier may therefore be chosen twice.
    provider.AddModifier(std::make_shared<MatchLevelSubtypeCondition>(levels::LevelSubtype::Mystery), a);
    provider.AddModifier(Always, b);
    provider.AddModifier(Always, a);
    // Chosen before the removals and subscribed after them: a set once handed out keeps its
    // modifiers.
    auto chosen = provider.GetModifiersForLevel(*Level);
    provider.RemoveModifier(std::make_shared<PredefinedCondition>(true), b);  // not the very same condition
    // Takes away just the pair of this condition and a. The pair with isDebug stays, so the second
    // choice is a, b.
    provider.RemoveModifier(Always, a);
    chosen->Subscribe();
    EXPECT_THAT(std::exchange(Said, {}), ElementsAre("a", "b", "a"));
    provider.GetModifiersForLevel(*Level)->Subscribe();
    EXPECT_THAT(Said, ElementsAre("a", "b"));
}

// Adds its sign to the placement and passes it on, either at once or, with Waits, when the test
// calls Continue. The final text thus spells out the order of the chain.
struct Opener : IOpenGameModifier {
    explicit Opener(std::string sign) : Sign(std::move(sign)) {}
    void Modify(LevelModel&, const std::string& placement, Continuation onComplete) override {
        if (Waits) {
            // The placement comes by reference and may be gone when Continue runs, so the lambda
            // keeps copies of it, of the callback and of the sign.
            Continue = [=, sign = Sign] { onComplete(placement + sign); };
        } else {
            onComplete(placement + Sign);
        }
    }
    std::string Sign;
    bool Waits = false;
    std::function<void()> Continue;
};

TEST_F(ModifiersTest, OpeningPassesFromTheHighestPriorityDown) {
    OpenGameModifiersProvider provider;
    // Said is replaced, not added to, so it shows the last opening that got through to the end. It
    // stays untouched while a chain is held up.
    auto open = [&] { provider.Modify(Level, "gallery", [&](const std::string& placement) { Said = {placement}; }); };
    // With no modifiers the callback is still called, at once and with the placement unchanged.
    open();
    EXPECT_THAT(Said, ElementsAre("gallery"));

    auto low = std::make_shared<Opener>("1"), high = std::make_shared<Opener>("5"),
         same = std::make_shared<Opener>("+");
    provider.AddModifier(Always, low, 1);
    provider.AddModifier(Always, high, 5);
    // Equal priorities keep the order in which they were added: 5 first, then +, and the one with
    // priority 1 last, which gives gallery5+1.
    provider.AddModifier(Always, same, 5);
    open();
    EXPECT_THAT(Said, ElementsAre("gallery5+1"));

    same->Waits = true;  // for a window to be closed, say
    Said.clear();
    // Stops halfway: "5" has been added, "+" is holding the continuation, and the final callback
    // hasn't been reached.
    open();
    EXPECT_TRUE(Said.empty());
    provider.RemoveModifier(Always, low);  // too late for the level that is being opened
    // Continue is emptied before the call and the function runs from a temporary. The removed
    // modifier still adds its 1, as this chain was settled when the opening began.
    std::exchange(same->Continue, {})();
    EXPECT_THAT(Said, ElementsAre("gallery5+1"));
}

TEST_F(ModifiersTest, AnalyticsEventsGetParametersByName) {
    struct Success : IPieceAnalyticsModifier {
        bool IsModifierOfEvent(const std::string& name) override { return name == "g_match_success"; }
        void Modify(platform::TalvenorAnalytics& event, const std::string& pieceId) override {
            event.AddParam("piece", pieceId);
        }
    };
    AnalyticsModifierCollection modifiers;
    auto success = std::make_shared<Success>();
    modifiers.AddPieceAnalyticsModifier(success);
    auto send = [&](const char* name) {
        auto& event = platform::TalvenorAnalytics::Create(name);
        modifiers.ModifyPieceEvent(event, name, "7a");
        event.Send();
        // Taken after each Send, so that the next check sees just its own event.
        return Native->TakeCalls();
    };
    EXPECT_THAT(send("g_match_success"), ElementsAre(testing::HasSubstr(R"("piece":"7a")")));
    // ElementsAre still asks for one call: an event that no modifier cares for is sent all the
    // same, only without the parameter.
    EXPECT_THAT(send("g_match_failed"), ElementsAre(testing::Not(testing::HasSubstr("piece\""))));
    modifiers.RemovePieceAnalyticsModifier(success);
    EXPECT_THAT(send("g_match_success"), ElementsAre(testing::Not(testing::HasSubstr("piece\""))));
}

TEST_F(ModifiersTest, LevelEventsGetParametersByNameAndLevel) {
    struct DebugMark : ILevelAnalyticsModifier {
        bool IsModifierOfEvent(const std::string& name, LevelModel& level) override {
            // Both the name and the level have to fit. The test varies the name alone, since its
            // level is a Debug one throughout.
            return name == "g_game_win" && level.Data->Type == levels::LevelType::Debug;
        }
        void Modify(platform::TalvenorAnalytics& event, LevelModel&) override { event.AddParam("marked", 1); }
    };
    AnalyticsModifierCollection modifiers;
    auto mark = std::make_shared<DebugMark>();
    modifiers.AddLevelAnalyticsModifier(mark);
    auto isMarked = [&](const char* name) {
        auto& event = platform::TalvenorAnalytics::Create(name);
        modifiers.ModifyLevelEvent(event, name, *Level);
        event.Send();
        // at(0) throws when nothing was sent, so a lost event fails the test and doesn't pass for
        // an unmarked one.
        return Native->TakeCalls().at(0).find("marked") != std::string::npos;
    };
    EXPECT_TRUE(isMarked("g_game_win"));
    EXPECT_FALSE(isMarked("g_game_quit"));
    modifiers.RemoveLevelAnalyticsModifier(mark);
    EXPECT_FALSE(isMarked("g_game_win"));
}

}  // namespace
}  // namespace vellicor::game
