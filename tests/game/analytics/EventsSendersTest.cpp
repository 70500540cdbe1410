/*
 * Checks the analytics events of the game's senders as text: their names, their parameters and the
 * order of both. The fixture brings a whole game to the gallery, makes up a level and empties the
 * list of sent events. The tests then call the services directly and compare what SentEvents took
 * since the last look. Much of the state lives in the saved player data, such as display numbers,
 * completed games and used boosters, so the order of calls within a test matters.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/analytics/AdsEventsSender.h"
#include "app/analytics/EventsSenders.h"
#include "app/analytics/IGameEventsSender.h"
#include "app/analytics/ILoadLevelAnalytics.h"
#include "app/analytics/IThumbnailEventsSender.h"
#include "app/analytics/InAppAnalytics.h"
#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "core/di/ContextBase.h"
#include "game/analytics/ICurrencyEvents.h"
#include "game/modifiers/AnalyticsModifierCollection.h"
#include "levels/model/MainModel.h"
#include "savedata/player/AnalyticParamsController.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/Game.h"
#include "tests/support/ReplaceService.h"
#include "tests/support/SentEvents.h"

namespace vellicor::game {
namespace {

using app::OptionalService;
using savedata::BoosterType;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;

// Sent is built from Player and therefore has to be declared after it.
struct EventsSendersTest : testing::Test {
    tests::GamePlayer Player{{.Scenario = "five-pictures", .Scale = 0.25f}};
    tests::SentEvents Sent{Player};
    std::shared_ptr<levels::LevelModel> Level;  // a mystery bonus level with a negative id

    void SetUp() override {
        Player.WaitForScreen("gallery_screen");
        // The sign of the id matters: level_id is reported as 42, while the id of the download
        // events and the booster counters keep -42.
        levels::LevelContentMeta meta(-42);
        meta.Subtype = levels::LevelSubtype::Mystery;
        Level = std::make_shared<levels::LevelModel>(levels::LevelType::Extra, meta, "b3", false, 8,
                                                     savedata::AdditionalLevelData{8, 7});
        Level->UpdateContentId("cid");
        // Placement and mode get values of their own here, so that the events show whether they
        // were read from the level's data.
        Level->Data->Placement = "popup";
        Level->Data->ModeForAnalytics = "own";
        // Drops what the start and the gallery have sent, so that a test's first Take holds only
        // its own events.
        Sent.Take();
    }
    template <class T>
    static T& Service() {
        // Asks for the instance on every call, which is why the services can be used again after a
        // restart.
        return *ProjectContext::GetInstance<T>();
    }
    // The same finish for every test: 12 pieces and 2 failed matches, so differences between
    // events come from the saved state and the level.
    void Finish() { Service<app::IGameEventsSender>().SendGameFinish(*Level, 30, 12, true, 2); }

    // One step and the single event it may cause.
    struct Case {
        Action Do;
        std::string Event;  // empty if nothing is sent
    };
    // Compares the whole list after each step, so a surplus event fails just as a missing one
    // does. The steps share the state of the game and run in the order given.
    void Check(const std::vector<Case>& cases) {
        for (const Case& one : cases) {
            one.Do();
            EXPECT_EQ(Sent.Take(), one.Event.empty() ? std::vector<std::string>() : std::vector{one.Event});
        }
    }
};

TEST_F(EventsSendersTest, EventsHaveTheNamesAndParametersThatTheReceiverKnows) {
    auto& screen = Service<app::IScreenEventsSender>();
    auto& download = Service<app::IDownloadEventsSender>();
    auto& content = Service<app::IContentEventsSender>();
    auto& game = Service<app::IGameEventsSender>();
    // The number for "shop" runs through the first steps: an action before any display reports 0,
    // the display makes it 1, IncreaseDisplayNumber makes it 2 without an event, and the settings
    // events then report 2 without raising it.
    Check({
        {[&] { screen.SendAction("shop", "buy"); }, R"(g_screen_action {"screen":"shop","action":"buy","number":0})"},
        {[&] { screen.SendDisplay("shop", "me"); },
         R"(g_screen_display {"screen":"shop","placement":"me","number":1})"},
        {[&] { EXPECT_EQ(screen.IncreaseDisplayNumber("shop"), 2); }, ""},
        {[&] { screen.SendAction("shop", "buy", 0); },
         R"(g_screen_action {"screen":"shop","action":"buy","number":2,"level_completed":0})"},
        {[&] { screen.SendSettingsDisplayFromMe("shop"); }, R"(g_settings_display {"placement":"me","number":2})"},
        {[&] { screen.SendSettingsActionFromMe("shop", "sound"); },
         R"(g_settings_action {"placement":"me","action":"sound","number":2})"},
        {[&] { download.SendDownloadSuccess(*Level, 0); }, R"(g_download_success {"id":-42,"mode":"own"})"},
        {[&] { download.SendDownloadSuccess(*Level, 3); }, R"(g_download_success {"id":-42,"mode":"own","time_1s":3})"},
        {[&] { download.SendDownloadError(*Level, app::DownloadErrorReason::Server); },
         R"(g_download_error {"id":-42,"mode":"own","reason":"Server"})"},
        {[&] { content.SendDeadEnd(*Level); },
         R"(g_deadend {"level_id":42,"level_num":"b3","game_number_complete":0,"finished_cnt":0})"},
        {[&] { content.SendContentFinish(); },
         R"(g_content_finish {"game_number_open":0,"game_number_complete":0,"mode":"bonus_dc"})"},
        {[&] { content.SendCatalogChanged(1, 2); }, R"(g_catalog_changed {"old_value":1,"new_value":2})"},
        {[&] { game.SendGamePreInter("cid", true); }, R"(g_game_message {"content_id":"cid","type":"ads_emotion"})"},
        {[&] { game.SendGamePreview(*Level); },
         R"(g_game_preview {"placement":"popup","mode":"own","mode_id":5,"level_type":"undefined","level_id":42,)"
         R"("level_num":"b3","content_id":"cid","bonus_level_id":"7","finished_cnt":0,"unfinished_levels":0})"},
        {[&] { Service<app::IBoosterEventsSender>().SendBoosterWatchAd(*Level, BoosterType::Hint); },
         R"(g_hint_watch_ad {"level_id":42,"type":"Hint"})"},
        {[&] {
             // The values in braces supply the parameters from volume to level_num. The level's id
             // and content id are added from the level data.
             Service<app::IBoosterEventsSender>().SendBoosterUse(Level->Data.get(),
                                                                 {1, 0, "hint", "hint", "p", 2, "b3"});
         },
         R"(g_hint_use {"volume":1,"current_volume":0,"currency_name":"hint","type":"hint","piece_id":"p","stage":2,)"
         R"("level_num":"b3","level_id":42,"content_id":"cid"})"},
        {[&] { Service<app::IThumbnailEventsSender>().SendActionList("replay"); },
         R"(tubnail_actionlist {"action":"replay"})"},
        {[] { app::AdsEventsSender::SendAdsStatus(true, app::AdsSetPlacement::store); },
         R"(g_ad_status {"hasAds":1,"placement":"store"})"},
        {[] { app::InAppAnalytics::SendInAppScreenResult(false, false, ""); },
         R"(inapp_screen_result {"response":"failed","restore":0,"type":"none"})"},
    });

    // The level is let go before the game is killed. The two openings of "shop" counted above must
    // then be found again in the saved data, so the controller is fetched anew from the restarted
    // game.
    Level = nullptr;
    Player.KillAndRestart();
    Player.WaitForScreen("gallery_screen");
    EXPECT_EQ(Service<savedata::AnalyticParamsController>().GetWindowOpenings("shop"), 2);
}

TEST_F(EventsSendersTest, ModifiersAddTheirParametersLastToTheTenEvents) {
    // Accepts every event and remembers its name, which Modify then writes into the event. This
    // works because each event is asked about just before it is modified. For pieces the parameter
    // is named after the piece id, so the calls below pass "of" as the id to get the same
    // parameter from both kinds of modifier.
    struct Marks : ILevelAnalyticsModifier, IPieceAnalyticsModifier {
        std::string Asked;
        bool IsModifierOfEvent(const std::string& name, levels::LevelModel&) override {
            return IsModifierOfEvent(name);
        }
        // Stores the name and answers true for any name that is not empty.
        bool IsModifierOfEvent(const std::string& name) override { return !(Asked = name).empty(); }
        void Modify(platform::TalvenorAnalytics& event, levels::LevelModel&) override { event.AddParam("of", Asked); }
        void Modify(platform::TalvenorAnalytics& event, const std::string& id) override { event.AddParam(id, Asked); }
    };
    auto marks = std::make_shared<Marks>();
    Service<AnalyticsModifierCollection>().AddLevelAnalyticsModifier(marks);
    Service<AnalyticsModifierCollection>().AddPieceAnalyticsModifier(marks);

    auto& game = Service<app::IGameEventsSender>();
    auto& pieces = Service<app::IPieceEventsSender>();
    game.SendGameStart(*Level);
    game.SendGamePreview(*Level);
    game.SendGameContinue(*Level);
    game.SendGameWin(*Level, 1, "win_screen");
    game.SendGameQuit({.LevelModel = Level});
    Finish();
    pieces.SendGroupFinished(*Level, 1, 1, 1);
    pieces.SendPiecePulled(*Level, "of");
    pieces.SendMatchFailed(*Level, "of", 1);
    pieces.SendMatchSuccess(*Level, "of", 1, {});
    const auto events = Sent.Take("g_");
    EXPECT_EQ(events.size(), 10u);
    for (const std::string& event : events) {
        // The expected ending is built from the event's own name: g_game_start has to end with
        // "of":"g_game_start"}. A parameter added after the modifiers had run would break this.
        EXPECT_THAT(event, EndsWith(R"("of":")" + event.substr(0, event.find(' ')) + "\"}"));
    }
}

// An everyN event goes out when the count is divisible by N, and a solvedN event only at certain
// exact counts. 75 is divisible by 5 and 75 but not by 10, 30 or 50; 1050 is divisible by all but
// 100 and has no solved event.
TEST_F(EventsSendersTest, MilestonesFollowTheCountOfCompletedGames) {
    const std::pair<int, const char*> cases[] = {
        {1, "every1game solved1"},
        {4, "every1game"},
        {75, "every1game every5game every75game solved75"},
        {100, "every1game every5game every10game every50game every100game solved100"},
        {150, "every1game every5game every10game every30game every50game every75game solved150"},
        {1050, "every1game every5game every10game every30game every50game every75game"},
    };
    for (auto [completed, milestones] : cases) {
        // One less than wanted, because the finish itself adds a game before the milestones are
        // worked out.
        Service<savedata::AnalyticParamsController>().SetGameNumberComplete(completed - 1);
        Finish();
        std::string names;
        // Keeps the name together with the space after it, hence the closing space in the expected
        // text.
        for (const std::string& event : Sent.Take()) names += event.substr(0, event.find(' ') + 1);
        EXPECT_EQ(names, std::string("g_game_finish ") + milestones + ' ');
    }
}

TEST_F(EventsSendersTest, BoostersAreCountedAfreshAfterAFinish) {
    // The counter belongs to the level's id, so -42 has to be the id that the fixture gave the
    // level.
    for (int i = 0; i < 2; ++i) Service<savedata::PlayerData>().IncreaseBoosterUsageCounter(-42, BoosterType::Hint);
    Service<app::IGameEventsSender>().SendGameQuit({.LevelModel = Level});
    Finish();
    Finish();
    // Quitting reports the two hints and keeps them, the first finish reports them and clears the
    // counter, and the second finish finds none. The quit event also lists boosters before
    // hint_usage, the finish event after it.
    EXPECT_THAT(Sent.Take("g_game_"), ElementsAre(HasSubstr(R"("boosters":"{Hint:2}","hint_usage":2,)"),
                                                  HasSubstr(R"("hint_usage":2,"boosters":"{Hint:2}",)"),
                                                  HasSubstr(R"("hint_usage":0,"boosters":"{}",)")));
}

TEST_F(EventsSendersTest, ALevelThatWasNotOnTheDeviceReportsItsLoadingTime) {
    auto& loading = Service<app::ILoadLevelAnalytics>();
    // This level's loading is never started here, so its SendAnalytics must stay silent. It is
    // asked first to show that it does not use up the start noted for the other level.
    auto builtIn = Service<levels::MainModel>().GetLevels().TryGetLevelModelByGeneralIndex(5);
    loading.StartLoadLevel(*Level);
    // 2.7 seconds are reported as 2: the time is cut to whole seconds, not rounded.
    Player.Seconds(2.7);
    Sent.Take();
    loading.SendAnalytics(*builtIn);
    loading.SendAnalytics(*Level);
    EXPECT_THAT(Sent.Take("g_level_loaded"),
                ElementsAre(R"(g_level_loaded {"level_id":42,"time_1s":2,"type":"current"})"));
}

TEST_F(EventsSendersTest, GainedAndSpentBoostersAreReportedOnce) {
    using enum app::PurchaseItemCurrencyId;
    using app::PurchasePlacement;
    using app::PurchaseSource;
    auto& playerData = Service<savedata::PlayerData>();
    auto& wallet = OptionalService<ICurrencyEvents>();
    // Starts from no hints, so that the volumes below can be foretold: adding 2 gives 2, adding 1
    // more gives 3.
    playerData.SetBoosterValue(BoosterType::Hint, 0);
    // The level named in the events is the current one of the main model, as none is passed to
    // these calls.
    Service<levels::MainModel>().CurrentLevelModel = Level;
    // The two possible endings. Whether the level is named depends on the reason or source of the
    // change: "no_fill" names it, "gift" leaves both values empty although a level is current.
    const std::string inLevel = R"("level_id":42,"content_id":"cid"})", outside = R"("level_id":"","content_id":""})";
    // Hints bought for coins show how double reports are avoided: AddBooster stays silent for
    // "for_coins", and the wallet's CurrencyAdded with the source ForCoins sends the event. Coins
    // themselves, an empty reason and the focus booster given through AddBooster send nothing.
    Check({
        {[&] { playerData.AddBooster(BoosterType::Hint, 2, "no_fill"); },
         R"(g_hint_add {"type":"rewarded","reason":"no_fill","volume":2,"current_volume":2,"currency_name":"hint",)" +
             inLevel},
        {[&] { playerData.AddBooster(BoosterType::Hint, 1, "gift"); },
         R"(g_hint_add {"type":"","reason":"gift","volume":1,"current_volume":3,"currency_name":"hint",)" + outside},
        {[&] { playerData.AddBooster(BoosterType::Hint, 1, ""); }, ""},
        {[&] { playerData.AddBooster(BoosterType::Hint, 1, "for_coins"); }, ""},
        {[&] { playerData.AddBooster(BoosterType::Focus, 1, "ad"); }, ""},
        {[&] { wallet.CurrencyAdded(Coin, 5, 5, PurchaseSource::InApp, PurchasePlacement::HintStore, "", "r"); }, ""},
        {[&] { wallet.CurrencyAdded(Hint, 3, 8, PurchaseSource::ForCoins, PurchasePlacement::HintStore, "", "r"); },
         R"(g_hint_add {"type":"for_coins","reason":"r","volume":3,"current_volume":8,"currency_name":"hint",)" +
             inLevel},
        {[&] {
             // The bundle parameter appears only here, where a bundle is named; the other reported
             // addition to the wallet passes an empty one and has no such parameter.
             wallet.CurrencyAdded(FocusPass, 1, 1, PurchaseSource::Other, PurchasePlacement::MainStore, "big", "r");
         },
         R"(g_hint_add {"type":"","reason":"r","volume":1,"current_volume":1,"currency_name":"focus_pass",)"
         R"("bundle":"big",)" +
             outside},
        {[&] { wallet.CurrencyRemoved(Hint, 1, 0, "hint"); }, ""},
        {[&] { wallet.CurrencyRemoved(Skipit, 1, 4, "double_reward_on_win"); },
         R"(g_hint_use {"volume":1,"current_volume":4,"currency_name":"skipit","type":"double_reward_on_win",)" +
             inLevel},
        {[&] { wallet.CurrencyRemoved(FocusPass, 1, 0, "hint"); },
         R"(g_hint_use {"volume":1,"current_volume":0,"currency_name":"focus_pass","type":"hint",)" + outside},
    });
}

TEST_F(EventsSendersTest, TournamentsAddStarsAndTheEconomyReportsHintsItself) {
    struct Tournament : app::ITournamentsWrapper {
        bool HasTournament() override { return true; }
        int GetStarsCount(levels::LevelModel&) override { return 3; }
    };
    // Overrides nothing but IsEnabled, so what the economy would report itself does not show up
    // among the sent events.
    struct Economy : ICurrencyEvents {
        bool IsEnabled() override { return true; }
    };
    tests::ReplaceService<app::ITournamentsWrapper>(std::make_shared<Tournament>());
    // Bound before the booster is added, because an enabled economy is what makes AddBooster leave
    // the report to it.
    tests::ReplaceService<ICurrencyEvents>(std::make_shared<Economy>());

    Service<savedata::PlayerData>().AddBooster(BoosterType::Hint, 1, "ad");
    EXPECT_THAT(Sent.Take(), IsEmpty());
    Finish();
    // The 3 comes from GetStarsCount and is the last parameter of the finish event.
    EXPECT_THAT(Sent.Take("g_game_finish"), ElementsAre(EndsWith(R"("stars":3})")));
}

}  // namespace
}  // namespace vellicor::game
