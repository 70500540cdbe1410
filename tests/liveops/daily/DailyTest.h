#pragma once

#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "desktop/Launch.h"
#include "liveops/adapters/daily/DailyChallengeHelper.h"
#include "liveops/adapters/daily/DailyChallengeWrapper.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "services/server/Server.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"

namespace vellicor::daily {

inline DailyChallengeController& Daily() {
    return *ProjectContext::GetInstance<DailyChallengeController>();
}
inline DailyChallengeDataController& ProgressStore() {
    return Daily().DataController();
}
inline DailyChallengeCalendarDataController& CalendarData() {
    return Daily().CalendarDataController();
}
inline adapters::DailyChallengeAppStateSender& LevelSender() {
    return *ProjectContext::GetInstance<adapters::DailyChallengeWrapper>()->AppStateSender;
}

// Reports the days from `first` to the day `last` of its month as solved, as the game does after a level.
inline void SolveDays(const DateTime& first, int last) {
    for (int day = first.Day(); day <= last; ++day) {
        LevelSender().OnLevelCompleted(DateTime(first.Year(), first.Month(), day), 1);
    }
}

// "2026-02" for each page of the calendar.
inline std::vector<std::string> CalendarPages() {
    std::vector<std::string> pages;
    for (const auto& month : CalendarData().GetMonthsData()) pages.push_back(month->MonthDate.Format("yyyy-MM"));
    return pages;
}
inline std::string OpeningPage() {
    return CalendarPages().at(CalendarData().OpeningMonthIndex);
}

// "Locked 3/28" as the awards hold it.
inline std::string CupState(uint32_t awardId) {
    auto& claimed = ProjectContext::GetInstance<awards::AwardsManager>()->DataManager().Data().ChallengeModels;
    const auto cup = awards::FindAward(claimed, awardId);
    if (!cup) return "unclaimed";
    return EnumName(cup->State) + " " + std::to_string(cup->CurrentValue) + "/" + std::to_string(cup->RequiredValue);
}

// Returns 0 if the date has no level.
inline int LevelIdOn(const DateTime& date) {
    levels::LevelContentMeta level;
    return ProjectContext::GetInstance<levels::IDailyChallengeLevels>()->TryGetLevel(date, level) ? level.Id : 0;
}

// The whole game before the real services. A test begins it, on 14 March 2026 unless it names another date.
class DailyTest : public testing::Test {
protected:
    using Fault = services::Fault;
    using Texts = std::vector<std::string>;

    void Begin(const Action& prepare = {}) {
        Server().Watch([this](const services::Request& request) {
            if (request.Service == "daily") CatalogueRequests.push_back(request);
            if (request.Path.starts_with("/daily/packs/")) ++PackRequests;
        });
        Call(prepare);
        Player.WaitUntil("the services", desktop::HaveServicesStarted);
        Settle();
    }
    void BeginOn(const DateTime& date) {
        Player.SetDate(date);
        Begin();
    }
    void Restart(const Action& prepare = {}) {
        Player.Restart();
        CatalogueRequests.clear();
        PackRequests = 0;
        Begin(prepare);
    }
    void MoveClockTo(const DateTime& date) {
        Player.SetDate(date);
        Settle();
    }
    void Settle() { Player.Frames(20); }  // the built-in packs take a frame each
    static services::Server& Server() { return services::Server::Current(); }

    std::vector<services::Request> CatalogueRequests;
    int PackRequests = 0;
    tests::GamePlayer Player{{.Scale = 0.25f}};
    tests::SentEvents Sent{Player};
};

}  // namespace vellicor::daily
