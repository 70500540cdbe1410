/*
 * Answers a player's exchange of results and standings, and registers it with the Server.
 * AnswerTournamentsExchange lets a TournamentPlayer do all its work inside one database
 * transaction and copies what it returns into the response. The time passed in decides the running
 * tournament, the clock header and the next update, so the reply speaks of a single moment.
 */
#include "services/tournaments/TournamentsService.h"

#include <algorithm>

#include "engine/DateTime.h"
#include "services/server/Database.h"
#include "services/server/Server.h"
#include "services/tournaments/TournamentPlayer.h"

namespace vellicor::services {

namespace {

using tournaments::Protocol;

constexpr int64_t StandingsRefreshSeconds = 15 * 60;

// Returns the id of the tournament that the client holds, or an empty text.
std::string HeldTournamentOf(const Request& request) {
    // The tournament header wins; the state header, the echo of an earlier reply, serves only when
    // that is empty.
    const std::string named = request.Headers.Get(Protocol::TournamentHeader);
    return named.empty() ? request.Headers.Get(Protocol::StateHeader) : named;
}

}  // namespace

void CreateTournamentsTables(Database& database) {
    database.Transaction([&] { TournamentPlayer::CreateTables(database); });
}

Reply AnswerTournamentsExchange(Database& database, const Request& request, int64_t now) {
    const std::string token = request.Headers.Get(Protocol::ZolmHeader);
    if (token.empty()) throw BadRequest("the request names no player");
    const auto sent = request.Record<tournaments::TournamentsRequestData>();
    const Tournament running = Tournament::At(now);
    const std::string held = HeldTournamentOf(request);

    tournaments::TournamentsResponseData response;
    database.Transaction([&] {
        TournamentPlayer player(database, token, now);
        // Comes before ResultOf, whose first call settles a result for good, and before Standings,
        // so that both can reckon with the games just sent.
        player.Take(*sent);
        // A client accepts a new tournament only together with the result of the one that it holds.
        if (!held.empty() && held != running.Uuid()) response.SetTournamentResult(player.ResultOf(held));
        response.SetTournament(player.Standings());
    });

    Reply reply = Reply::Record(response);
    reply.Headers.Set(Protocol::StateHeader, running.Uuid());
    reply.Headers.Set(Protocol::TimeHeader, std::to_string(now));
    // The next update is due in 900 seconds, or at the tournament's end if that is sooner: with
    // 600 seconds left, the header says now + 600.
    reply.Headers.Set(Protocol::NextUpdateTimeHeader,
                      std::to_string(std::min(now + StandingsRefreshSeconds, running.End())));
    return reply;
}

void AddTournamentsService(Server& server) {
    server.Host("tournaments")
        .Get(Protocol::EndPointTimeStamp, [](const Request&) { return Reply{}; })  // every reply carries the time
        .Post(Protocol::BackendEndpoint, [&server, hasTables = false](const Request& request) mutable {
            // The flag is set only after this call returns, so a failure here is tried again at
            // the next request.
            if (!hasTables) CreateTournamentsTables(server.GetDatabase());
            hasTables = true;
            return AnswerTournamentsExchange(server.GetDatabase(), request, DateTime::UtcNow().UnixSeconds());
        });
}

}  // namespace vellicor::services
