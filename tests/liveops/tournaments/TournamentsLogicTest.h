#pragma once

#include <gmock/gmock.h>

#include <deque>

#include "core/data/IDataProvider.h"
#include "core/di/ProjectContext.h"
#include "desktop/Launch.h"
#include "engagement/gradual/IGradualController.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/server/TournamentsBackendController.h"
#include "net/brolt/ResourcesProvider.h"
#include "net/http/WebRequestProvider.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "tests/net/NetTest.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"

namespace vellicor::tournaments {

// A module of its own inside the whole game, with a host that shows nothing and a server that the test answers for.
class TournamentsLogicTest : public testing::Test {
protected:
    using Record = std::shared_ptr<TournamentsResponseTournamentData>;
    using Row = TournamentsResponseTournamentLeaderboardData;
    // All in seconds, so that they add up with the Unix times used here: a day is 86400.
    static constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
    static constexpr uint32_t GoldAward = 2000100;

    // Holds copies of what was sent, so a request can be examined or answered long after Send has
    // returned.
    struct OpenRequest {
        int64_t Id;
        std::string Url;
        net::WebRequestOptions Options;
        net::IWebRequestProvider::Callback Callback;

        // A missing header gives a readable text instead of an exception, so a test can compare
        // against it directly.
        std::string Header(std::string_view name) const { return Options.Headers.Find(name).value_or("(none)"); }
        // Needs a body that can be read as request data, because the result is dereferenced
        // unchecked.
        TournamentsRequestData Body() const {
            return *storage::JexoSerializer::Deserialize<TournamentsRequestData>(Options.Data);
        }
        std::vector<int> Scores() const {
            std::vector<int> scores;
            for (const auto& game : Body().Games) scores.push_back(game.Score);
            return scores;
        }
    };

    struct ScriptedServer : Object, net::IWebRequestProvider {
        // Normally queues the request and returns its id as the handle. Both switches make it
        // return no handle, and dropping wins if both are set.
        Handle Send(RequestType, const std::string& url, const net::WebRequestOptions& options,
                    Callback callback) override {
            if (IsDropping) return std::nullopt;
            if (!IsRefusing)
                return net::WebRequestHandle{Open.emplace_back(OpenRequest{++LastId, url, options, callback}).Id};
            // The callback runs before Send returns, so the module hears of the failure before it
            // knows that it got no handle.
            callback({.Error = "Incorrect Headers"});
            return std::nullopt;
        }
        // Removes the request without calling back; an id that is no longer open changes nothing.
        void Abort(int64_t id) override {
            std::erase_if(Open, [&](const OpenRequest& r) { return r.Id == id; });
        }
        void AbortAll() override { Open.clear(); }

        // Oldest first, which is the order in which Reply answers.
        std::deque<OpenRequest> Open;
        // The first request gets 1. Boot doesn't reset this, so an id from an earlier run can't
        // match a later request.
        int64_t LastId = 0;
        bool IsRefusing = false;  // it fails a request inside the call
        bool IsDropping = false;  // it neither sends a request nor calls back
    };

    struct Levels : ITournamentsAppStateSender {
        int ScoreGroup() override { return Group; }
        void PlayLevelRequested(Rectangle*) override {}
        int Group = -1;
    };
    // Keeps only the latest popup request, until it is cancelled or a new Boot clears it.
    struct NoScreens : ITournamentsUiAdapter {
        Ref<ui::IWindowsManager> GetWindowsManager() override { return nullptr; }
        void RequestShowPopUp(TournamentsRequestedPopupType type) override { Parked = type; }
        void CancelRequestShowPopup() override { Parked.reset(); }
        void OnLeaderboardsOpened() override {}
        void OnLeaderboardsClosed() override {}
        void OpenStartScreen() override {}
        void ReturnToWinScreen(std::shared_ptr<ui::IWindowTransition>) override {}
        std::optional<TournamentsRequestedPopupType> Parked;
    };
    struct NoSounds : ITournamentsSoundsAdapter {
        void SoundRequested(TournamnetsSoundPlacement) override {}
    };

    template <class T>
    static Ref<T> Service() {
        return ProjectContext::GetInstance<T>();
    }

    void SetUp() override {
        Player.WaitUntil("the services", desktop::HaveServicesStarted);
        // The tournaments began an hour ago and last a day, so 23 hours are left when a test
        // starts.
        Start = ServerNow() - Hour;
        // Filled once and used for each Boot, so modules started one after another share the same
        // storage and services.
        Host = {.AppStateSender = Game,
                .UiAdapter = Screens,
                .SoundsAdapter = _sounds,
                .DataProvider = Service<IDataProvider>(),
                .LocalStorage = Service<storage::LocalStorage>(),
                .RequestsProvider = Server,
                .AbController = Service<platform::IJexoAbController>(),
                .ResourcesProvider = Service<net::ResourcesProvider>(),
                .AwardsManager = Service<awards::AwardsManager>(),
                .AppController = Service<platform::IJexoAppController>(),
                .ConfigController = Config,
                .Zendesk = Service<platform::IJexoZendesk>()};
    }

    // Starts the module as a new run of the game does: with what it has stored, and nothing else.
    void Boot(const std::string& user = "ann") {
        // Lets go of the old module before the new one is made; a test that still holds a pointer
        // to it keeps it alive.
        Module = nullptr;
        // Requests of the previous run are forgotten, so no answer can reach a callback of the old
        // module.
        Server->Open.clear();
        Screens->Parked.reset();
        Host.AppController->SetZolm(user);
        Module = std::make_shared<TournamentsController>();
        Module->Initialize(Host, App().GetAssets().Get<TournamentsSettings>("tournaments/Settings"));
        Settle();
    }
    // Takes the first request after the start for an exchange. If a stored result makes the module
    // ask for the time first, a test has to call Boot, TellTime and Answer itself.
    void BootInto(const Record& tournament) {
        Boot();
        Answer(tournament);
    }
    void Settle() { Player.Frames(12); }  // the content arrives and opens
    // Skips the time in one step, then runs two frames in which the module can react to it.
    void Pass(int64_t seconds) {
        Player.Skip(static_cast<double>(seconds));
        Player.Frames(2);
    }
    void Win(int score) {
        // A second goes by first, so that no two wins happen at the same moment.
        Pass(1);
        Game->OnLevelCompleted(score);
    }

    // ---- The server ----

    int64_t ServerNow() const { return DateTime::UtcNow().UnixSeconds() - DeviceLead; }
    // Throws if no request is open, so a test that expects one fails here and not later.
    const OpenRequest& Asked() const { return Server->Open.at(0); }

    void Reply(net::WebRequestResponse response) {
        // Copied and taken off the queue before the callback, which may send the next request into
        // the same queue.
        const OpenRequest request = Asked();
        Server->Open.pop_front();
        // A response without a code stands for no answer at all and so brings no time: Fail(500)
        // tells it, Fail(0) doesn't.
        if (response.Code > 0) response.Headers.Set(Protocol::TimeHeader, std::to_string(ServerNow()));
        request.Callback(response);
        Settle();
    }
    // The answer to the question for the time, which comes before an exchange if a result waits for it.
    void TellTime() { Reply({.Success = true, .Code = 200}); }
    // The state header has to match the running tournament in the body, and is empty if there is
    // none.
    void Answer(const Record& running, const Record& result = nullptr) {
        TournamentsResponseData response;
        response.SetTournament(running);
        response.SetTournamentResult(result);
        Reply({.Success = true,
               .Headers = {{Protocol::StateHeader, running ? running->Uuid : ""}},
               .Bytes = storage::JexoSerializer::Serialize(response),
               .Code = 200});
    }
    void Fail(int code, std::string_view body = {}, HttpHeaders headers = {}) {
        Reply({.Headers = std::move(headers), .Bytes = {body.begin(), body.end()}, .Code = code});
    }

    // A tournament of one day, with rivals at 50, 30 and 10 points whose best games are 1, 9 and 5.
    Record Standings(int total, int best = 3, const std::string& id = "a") const {
        // Starts from a record with no calibration games left and adds the rows that such a record
        // still lacks.
        const auto record = Calibrating(0, id);
        std::vector<Row> rows = {{"x", false, 1, Start, 50, Start},
                                 {"y", false, 9, Start, 30, Start},
                                 {"z", false, 5, Start, 10, Start},
                                 {"me", true, best, Start, total, Start}};
        std::ranges::sort(rows, std::greater(), &Row::Ts);
        // Each row becomes an object of its own, so changing one record leaves the others alone.
        for (const Row& row : rows) record->Scores.push_back(std::make_shared<Row>(row));
        return record;
    }
    // Gives a record without any rows. The id also goes into the name, so that \"a\" becomes
    // \"cup-a\".
    Record Calibrating(int gamesLeft, const std::string& id = "a") const {
        const auto record = std::make_shared<TournamentsResponseTournamentData>();
        *record = {.Uuid = id, .GamesLeft = gamesLeft, .TimeZone = 5, .ScoreGroup = 2};
        record->SetInfo(std::make_shared<TournamentsResponseTournamentInfoData>());
        *record->Info() = {.Name = "cup-" + id,
                           .StartTime = Start,
                           .EndTime = Start + Day,
                           .HasMaxScore = true,
                           .Trophies = {{GoldAward, "total_score", "gold", 1}},
                           .HasTotalScore = true};
        return record;
    }
    Record Won() const {
        // With 99 points the player is ahead of the best rival's 50, which fits the gold award
        // added below.
        const auto result = Standings(99);
        result->Achievements = {{"a-gold", GoldAward, "total_score", "gold", false, Start + Day}};
        return result;
    }

    // ---- The module ----

    std::shared_ptr<TournamentEvent> Current() const { return Module->CurrentTournament(); }
    // Gives a text even without a tournament, so a test can check for none by comparing ids.
    std::string CurrentId() const { return Current() ? Current()->Id : "(none)"; }
    TournamentsBackendController& Backend() const { return *Module->BackendController; }
    void Refresh() { Backend().TrySendRequestToServer(RequestReason::click); }

    // Declared first, so the game exists before the members that need it and outlives the module.
    // The offset of 345 minutes is 5 hours 45, so local time and UTC differ.
    tests::GamePlayer Player{{.Scenario = "five-pictures", .Scale = 0.25f, .UtcOffset = TimeSpan::FromMinutes(345)}};
    tests::SentEvents Sent{Player};
    const std::shared_ptr<ScriptedServer> Server = std::make_shared<ScriptedServer>();
    const std::shared_ptr<Levels> Game = std::make_shared<Levels>();
    const std::shared_ptr<NoScreens> Screens = std::make_shared<NoScreens>();
    const std::shared_ptr<net::FakeConfig> Config = std::make_shared<net::FakeConfig>();
    TournamentsInitializationData Host;
    std::shared_ptr<TournamentsController> Module;
    int64_t Start = 0;       // of the tournaments
    int64_t DeviceLead = 0;  // how far the device's clock is ahead of the server's

private:
    const std::shared_ptr<NoSounds> _sounds = std::make_shared<NoSounds>();
};

}  // namespace vellicor::tournaments
