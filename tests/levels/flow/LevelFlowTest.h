/*
 * Sets up the level strategies with fakes in place of the services that hear of levels, so that a
 * test can compare one list of texts with the calls it expects. Each telling fake holds a
 * reference to that list, which is why the order between different services can be checked as
 * well. A test makes a level current with Play, lets the flow run and takes the list. Dates,
 * catalogue and daily challenges have fixed answers.
 */
#pragma once

#include <gmock/gmock.h>

#include "app/achievements/IAchievementsWrapper.h"
#include "app/analytics/EventsSenders.h"
#include "app/events/IAppStateSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "game/events/VellicorGameEvents.h"
#include "levels/catalogue/IContentPacks.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "levels/flow/LevelStrategies.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/MainModel.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::levels {

using Texts = std::vector<std::string>;

// Everybody who hears of levels notes what they are told in one list.
struct LevelFlowTest : savedata::SaveDataTest {
    struct FakeEvents : app::IEventsAdapterApi {
        Texts& Told;
        // Stays empty unless a test sets it. CurrentRequest points into it, so that pointer ends
        // with the reset.
        std::optional<events::EventPlayRequest> Request;
        explicit FakeEvents(Texts& told) : Told(told) {}

        const events::EventPlayRequest* CurrentRequest() override { return Request ? &*Request : nullptr; }
        void ResetCurrentEventPlayRequest() override { Request.reset(); }
        void AnyLevelStarted(const std::string& id, int type) override {
            Told.push_back("started " + id + " of type " + std::to_string(type));
        }
        void AnyLevelCompleted(const std::string& id, int type, const events::AnyLevelResult& result) override {
            Told.push_back("events: " + id + " of type " + std::to_string(type) +
                           WithBoosters(result.TimeSec, result.Boosters));
        }
        void OnTotalCompletedLevelsCountChanged() override { Told.push_back("events: count"); }
        void ClientTutorialCompleted() override { Told.push_back("events: tutorial"); }
        void EventLevelProgressChanged(float progress) override {
            Told.push_back("events: " + std::to_string(progress));
        }
        void EventLevelCompleted(int seconds, const Boosters& boosters) override {
            Told.push_back("event level" + WithBoosters(seconds, boosters));
        }
        // For 7 seconds and two hints this gives " after 7 Hint=2"; without boosters the text ends
        // after the seconds.
        static std::string WithBoosters(int seconds, const Boosters& boosters) {
            std::string text = " after " + std::to_string(seconds);
            for (const auto& [name, count] : boosters) text += " " + name + "=" + count;
            return text;
        }
    };
    struct FakeGoals : app::ITodaysGoalsAppStateSender {
        Texts& Told;
        explicit FakeGoals(Texts& told) : Told(told) {}
        void OnAnyLevelCompleted() override { Told.push_back("goals: any"); }
        void OnLevelCompleted(int seconds) override { Told.push_back("goals: own after " + std::to_string(seconds)); }
    };
    struct FakeChallengeSender : app::IDailyChallengeAppStateSender {
        Texts& Told;
        explicit FakeChallengeSender(Texts& told) : Told(told) {}
        // A fixed day keeps the expected texts independent of the real date and of the time a test
        // sets.
        DateTime CurrentDate() override { return {2026, 3, 4}; }
        void OnLevelCompleted(DateTime date, float) override { Told.push_back("challenge of " + date.Format("dd.MM")); }
    };
    // The challenge of every day is the level 500 and so many days.
    struct FakeChallengeLevels : IDailyChallengeLevels {
        bool TryGetLevel(DateTime date, LevelContentMeta& level) override {
            // Just the day of the month counts, so 7 March and 7 April share level 507.
            level = LevelContentMeta(500 + date.Day());
            return true;
        }
    };
    struct FakeTournaments : app::ITournamentsWrapper {
        Texts& Told;
        explicit FakeTournaments(Texts& told) : Told(told) {}
        void LevelCompleted(LevelModel&) override { Told.push_back("tournaments"); }
    };
    struct FakeAchievements : app::IAchievementsWrapper {
        Texts& Told;
        explicit FakeAchievements(Texts& told) : Told(told) {}
        void IncrementCompletedLevels(int) override { Told.push_back("achievement"); }
    };
    struct FakeContent : app::IContentEventsSender {
        Texts& Told;
        explicit FakeContent(Texts& told) : Told(told) {}
        void SendDeadEnd(LevelModel&) override { Told.push_back("dead end"); }
    };
    // Three levels; the bonus catalogue's are available from the day of their number.
    struct FakeCatalogue : ILevelCatalog {
        int BuiltInLevelsCount() override { return 3; }
        bool TryGetBuiltInLevelId(int index, int& id) override {
            // Ids are one higher than places, and each index is accepted, even one beyond the
            // count of 3.
            id = index + 1;
            return true;
        }
        bool SearchBonusByOrvilId(int id, LevelContentMeta& level, uint32_t& availableDate) override {
            level = LevelContentMeta(id);
            // The last two digits are the day: 507 is available from 7 March 2026. Both results
            // are filled in even when the answer is false, as for ids up to 500.
            availableDate = static_cast<uint32_t>(DateTime(2026, 3, id % 100).UnixSeconds());
            return id > 500;
        }
    };

    // Has to be declared before LiveEvents, whose initializer takes a reference to it. The other
    // fakes refer to the same object, so it may be emptied but has to stay in place.
    Texts Told;
    std::shared_ptr<MainModel> Main = std::make_shared<MainModel>();
    std::shared_ptr<game::VellicorGameEvents> Events = std::make_shared<game::VellicorGameEvents>();
    std::shared_ptr<FakeEvents> LiveEvents = std::make_shared<FakeEvents>(Told);
    std::shared_ptr<LevelStrategyRegistry> Strategies;

    void SetUp() override {
        SaveDataTest::SetUp();
        Services->Bind<MainModel>(Main);
        // The same number of levels as the fake catalogue reports; change both together.
        Services->Bind<RegularLevelsData>(std::make_shared<RegularLevelsData>(3));
        Services->Bind<ILevelCatalog>(std::make_shared<FakeCatalogue>());
        Services->BindWithImplementation<LevelEvents>(Events);
        Services->Bind<app::IEventsAdapterApi>(LiveEvents);
        Services->Bind<app::ITodaysGoalsAppStateSender>(std::make_shared<FakeGoals>(Told));
        Services->Bind<app::IDailyChallengeAppStateSender>(std::make_shared<FakeChallengeSender>(Told));
        Services->Bind<IDailyChallengeLevels>(std::make_shared<FakeChallengeLevels>());
        Services->Bind<app::ITournamentsWrapper>(std::make_shared<FakeTournaments>(Told));
        Services->Bind<app::IAchievementsWrapper>(std::make_shared<FakeAchievements>(Told));
        Services->Bind<app::IContentEventsSender>(std::make_shared<FakeContent>(Told));
        // Made after the services above are bound, and the two Init calls come last, so whatever
        // is looked up by then is found.
        Strategies = MakeStrategies();
        Services->Bind<LevelStrategyRegistry>(Strategies);
        Main->Init();
        Strategies->Init();
    }
    // The default place of -1 is for levels outside the regular order. The model belongs to Main,
    // so the returned reference holds only until the next Play clears it.
    LevelModel& Play(int id, LevelType type, int place = -1) {
        Main->Clear();
        Main->CurrentLevelModel = LevelModel::CreateForSomeLevel(id, 0, type, "", nullptr, false, place);
        return *Main->CurrentLevelModel;
    }
    // Moves the texts out and leaves the list itself empty for the fakes to go on writing, so each
    // call returns only what is new.
    Texts TakeTold() { return std::exchange(Told, {}); }
};

}  // namespace vellicor::levels
