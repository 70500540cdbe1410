/*
 * Runs the races of the postcard event. A posted result is matched to the calendar's event and the
 * stage's balance, then merged into the one database row of its installation, event and stage.
 * That row fills a StageRace, whose standings become the reply, together with a state token and,
 * before a medal, the time of the next poll. The rivals aren't stored but made up from a seed, so
 * the table holds just the player's score and times.
 */
#include "services/leaderboards/LeaderboardsService.h"

#include <fmt/format.h>

#include "core/data/CrcCalculator.h"
#include "core/extensions/ParseWhole.h"
#include "core/extensions/SplitText.h"
#include "liveops/events/core/Constants.h"
#include "liveops/events/kit/Income.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsBalance.h"
#include "net/kiv/KivProviders.h"
#include "services/ContentService.h"
#include "services/EventsCalendar.h"
#include "services/MadeUpPlayers.h"
#include "services/leaderboards/StageRace.h"
#include "services/server/Database.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

using RaceProtocol = postcardleaderboards::Protocol;
using postcardleaderboards::StageResult;

constexpr int64_t RacePollSeconds = 5 * 60;
// A game leaves its maintenance state only on a full reply, so a token must not stay good for long.
constexpr int64_t StateTokenSeconds = 60;
// A race's clock stops here, three days past the calendar's longest event.
constexpr int64_t LongestRaceSeconds = (EventsCalendar::LongestDays + 3) * 24 * 3600;

struct RaceAddress {
    std::string Player;  // the installation, since the progress stays on its device
    uint32_t EventId = 0, Stage = 0;

    static RaceAddress Of(const Request& request) {
        const std::vector<std::string> parts = SplitText(request.Rest, "/");
        RaceAddress address{parts.front()};
        // The second part, the user, must be there but isn't read: "a1/u9/7000/2" gives player a1,
        // event 7000 and stage 2.
        if (parts.size() != 4 || address.Player.empty() || !ParseWhole(parts[2], address.EventId) ||
            !ParseWhole(parts[3], address.Stage)) {
            throw BadRequest("expected installation/user/event/stage");
        }
        return address;
    }
};

// Like the game, it takes the default balance for a segment that has none.
events::StageBalance ServedBalanceOf(const events::MasterConfigEvent& event, int32_t segment) {
    using Record = postcardleaderboards::PostcardsLeaderboardsEventBalanceData;
    const auto levels = events::GetPackage(event.Packages, events::EventPackageType::Levels);
    const std::string file = ServedFolder() + "/" + levels.value().Url;
    const std::string fallback = Record::DefaultBalancePath;
    storage::Bytes bytes;
    net::KivFailMessage failure;
    // The segment's own balance is tried first, so segment 3 looks for the default path with "_3"
    // at its end. The first name that is found ends the loop.
    for (const std::string& name : {fmt::format("{}_{}", fallback, segment), fallback}) {
        if (net::KivSingleResourceProvider::TryGetBytes(file, name, bytes, failure)) break;
    }
    return storage::JexoSerializer::Deserialize<Record>(bytes)->ToBalance();
}

// A picture wins one level, except in the through-progress mode, where it earns keys and the
// levels cost them.
uint32_t PicturesToComplete(const events::StageBalance& balance, const events::StageBalanceStage& stage) {
    if (balance.Meta.LevelsMode != events::ThroughProgressMode) return static_cast<uint32_t>(stage.Levels.size());
    uint32_t keys = 0;
    // A level counts for at least one key, even where its Unlock is 0.
    for (const events::StageBalanceLevel& level : stage.Levels) keys += std::max(level.Unlock, 1u);
    const uint32_t keysOfPicture = events::FindDefaultPayment(balance.Payments)->Value;
    // Rounds up, since the last few keys still take a whole picture: 7 keys at 3 a picture are (7
    // + 3 - 1) / 3 = 3 pictures.
    return (keys + keysOfPicture - 1) / keysOfPicture;
}

class Races {
public:
    explicit Races(Database& database) : _database(database) {
        _database.Run(
            "CREATE TABLE IF NOT EXISTS stage_races (id INTEGER PRIMARY KEY, player TEXT, event INTEGER, "
            "stage INTEGER, score INTEGER DEFAULT 0, started_at INTEGER, scored_after INTEGER DEFAULT 0, "
            "UNIQUE (player, event, stage))");
    }

    Reply Answer(const Request& request, int64_t now) {
        const RaceAddress address = RaceAddress::Of(request);
        const auto result = request.Record<StageResult>();
        const std::optional<events::MasterConfigEvent> event = _calendar.EventOfId(address.EventId);
        // An event of another type gets the same answer as one that the calendar doesn't have.
        if (!event || event->Meta->EventType != events::EventTypeIds::PostcardLeaderboardsId) {
            return Reply::Error(RaceProtocol::Unpublished, "no such event is published");
        }
        const events::StageBalance balance = ServedBalanceOf(*event, result->Segment);
        if (address.Stage >= balance.Stages.size()) return Reply::NotFound();

        const events::StageBalanceStage& stage = balance.Stages[address.Stage];
        const uint64_t player = CrcCalculator::GetCrc(BytesOf(address.Player));
        // The same player, event and stage give the same seed in every request, so the rivals can
        // be made up anew each time. The player's checksum is shifted above the 32 bits of the
        // event.
        StageRace race{.Seed = (player << 32 | address.EventId) + address.Stage,
                       .PlayerName = PlayerNameOf(player),
                       .Goal = static_cast<uint32_t>(stage.Levels.size()),
                       .Pictures = PicturesToComplete(balance, stage)};
        uint32_t id = 0;
        // Reading the row and raising the score must be one step. Two results for one race could
        // otherwise both read the old score, and the lower one might be written last.
        _database.Transaction([&] { id = Enter(address, *result, now, race); });

        postcardleaderboards::StageResponse response = race.Standings();
        response.Leaderboard.Id = id;
        const auto award = std::ranges::find(event->Awards, address.Stage, &events::MasterConfigEventAward::Value);
        if (award != event->Awards.end()) response.AwardId = award->AwardId;
        return ReplyWithState(response, request, now);
    }

private:
    // Stores the result, fills in how the race stands, and returns its id.
    uint32_t Enter(const RaceAddress& address, const StageResult& result, int64_t now, StageRace& race) {
        const Database::Row key = {address.Player, address.EventId, address.Stage};
        // The first request makes the row and later inserts are ignored, so the query below has a
        // row to return. A new row has score 0 and no start.
        _database.Run("INSERT OR IGNORE INTO stage_races (player, event, stage) VALUES (?, ?, ?)", key);
        const Database::Row row = *_database.First(
            "SELECT id, score, started_at, scored_after FROM stage_races WHERE player = ? AND event = ? AND stage = ?",
            key);
        // Until a score is first stored there is no start, and the clock reads now - now = 0. The
        // first rise stores this moment as the start.
        const int64_t startedAt = row[2].IsNull() ? now : row[2].Integer();
        race.Score = static_cast<uint32_t>(std::min<int64_t>(row[1].Integer(), race.Goal));
        // This is the time of the last rise, even if that didn't reach the goal; the standings use
        // it just for a finished race.
        race.FinishedSeconds = row[3].Integer();
        // With the last rise at 600 seconds, a system clock that now gives 100 still reads 600.
        // The bounds stay in order because the stored times come out of this clamp.
        race.Seconds = std::clamp(now - startedAt, race.FinishedSeconds, LongestRaceSeconds);  // also if set back

        // Only a completed stage reaches the goal: with a goal of 10, a report of 10 levels
        // without completion counts as 9.
        const uint32_t reported = result.IsCompleted ? race.Goal : std::min(result.Levels, race.Goal - 1);
        if (reported > race.Score) {
            race.Score = reported;
            race.FinishedSeconds = race.Seconds;
            _database.Run("UPDATE stage_races SET score = ?, started_at = ?, scored_after = ? WHERE id = ?",
                          {race.Score, startedAt, race.Seconds, row[0]});
        }
        return static_cast<uint32_t>(row[0].Integer());
    }

    static Reply ReplyWithState(const postcardleaderboards::StageResponse& response, const Request& request,
                                int64_t now) {
        Reply reply = Reply::Record(response);
        // The token joins the body's checksum to the number of the current minute, so it changes
        // with the standings and also as a minute begins: 119 seconds give 1, and 120 give 2.
        const std::string token =
            fmt::format("{:x}-{:x}", CrcCalculator::GetCrc(BytesOf(reply.Body)), now / StateTokenSeconds);
        // This replaces the whole reply along with its headers, so the headers below must be set
        // after it.
        if (request.Headers.Get(RaceProtocol::StateHeader) == token) reply = {.Status = RaceProtocol::NotModified};
        reply.Headers.Set(RaceProtocol::StateHeader, token);
        if (!IsMedal(response.Leaderboard.Medal)) {
            reply.Headers.Set(RaceProtocol::NextRequestHeader, std::to_string(now + RacePollSeconds));
        }
        return reply;
    }

    Database& _database;
    const EventsCalendar _calendar = EventsCalendar::Shipped();
};

}  // namespace

void AddLeaderboardsService(Server& server) {
    // Copies of the handler must share one Races. It stays empty until the first result arrives,
    // so adding the service doesn't touch the database.
    const auto races = std::make_shared<std::optional<Races>>();
    server.Host("leaderboards")
        .Get("/timestamp", [](const Request&) { return Reply{}; })  // every reply carries the time
        .Post("/v1/*", [&server, races](const Request& request) {
            if (!*races) races->emplace(server.GetDatabase());
            return (*races)->Answer(request, DateTime::UtcNow().UnixSeconds());
        });
}

}  // namespace vellicor::services
