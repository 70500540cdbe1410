#pragma once

#include "services/server/Request.h"

namespace vellicor::services {

class Database;
class Server;

// http://tournaments.localhost/: "/2.0" takes a player's results and returns the standings; "/timestamp" is the clock.
//
// A player's first games in a tournament are the calibration. After them the player gets a seat in a league, with
// rivals and with other players of the same score group. Each reply names the running tournament in its state header.
// The client echoes that, so the server knows which result it still owes, even if a reply gets lost.
void AddTournamentsService(Server& server);

// The exchange itself, at a given time in Unix seconds. The tables must exist.
void CreateTournamentsTables(Database& database);
Reply AnswerTournamentsExchange(Database& database, const Request& request, int64_t now);

}  // namespace vellicor::services
