/*
 * Gives the player a tournament that is already under way. The games of the scenario go as a
 * request to the server's own exchange code, which records them in its database and answers. That
 * answer is then fed to the client's stored data, so both sides hold the same games. The last
 * steps mark the screens as seen and the records as current.
 */
#include "core/di/ProjectContext.h"
#include "desktop/Progress.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/server/TournamentsManagerData.h"
#include "platform/app/IJexoAppController.h"
#include "services/server/Server.h"
#include "services/tournaments/TournamentsService.h"

namespace vellicor::desktop {
namespace {

services::Reply PlayedTournamentGames(const JsonValue& progress, const std::string& user) {
    // HoursAgo 2 gives a time 7200 seconds back. The games, the boost and the exchange itself all
    // share it.
    const int64_t then = DateTime::UtcNow().UnixSeconds() - progress["HoursAgo"].To<int64_t>() * 60 * 60;
    tournaments::TournamentsRequestData played;
    for (const JsonValue& stars : progress["Games"].Items()) played.Games.push_back({then, stars.To<int32_t>()});
    if (const JsonValue* boost = progress.Find("Boost")) played.ExtraScores.push_back({then, boost->To<int32_t>()});

    services::Reply reply;
    // The callback fills the local reply, which is returned right below, so UseDatabase has to run
    // it before returning. The tables are created before the exchange uses them.
    services::Server::Current().UseDatabase([&](services::Database& database) {
        services::CreateTournamentsTables(database);
        reply = services::AnswerTournamentsExchange(
            database, {.Headers = {{tournaments::Protocol::ZolmHeader, user}}, .Body = services::Reply::Record(played).Body},
            then);
    });
    return reply;
}

void MarkTournamentAsKnown(const std::string& id, storage::LocalStorage& storage) {
    // The whole record is replaced, here and for the progress below, so fields that are not named
    // fall back to their defaults.
    const auto ui = tournaments::TournamentsUiDataWrapper::Create(storage);
    *ui->Data() = {.IsBannerShown = true, .IsTutorialShown = true};
    ui->Write();
    const auto progress = tournaments::TournamentsEventProgressDataWrapper::Create(storage);
    *progress->Data() = {.VisitedTournamentScreen = true, .TournamentId = id};
    progress->Write();
}

// {"Games": [3, 2, 3], "Boost": 6, "HoursAgo": 2}: the stars of the games, and optional extra points, in the tournament
// that was running then. That was the last time that the player was online. The player knows the rules.
const Progress TournamentGames("Tournament", [](const JsonValue& progress) {
    storage::LocalStorage& storage = *ProjectContext::GetInstance<storage::LocalStorage>();
    const std::string user = ProjectContext::GetInstance<platform::IJexoAppController>()->Zolm();
    const services::Reply reply = PlayedTournamentGames(progress, user);

    tournaments::TournamentsManagerData client(storage);
    client.SaveUserToken(user);
    client.LastRequestData().ServerState = reply.Headers.Get(tournaments::Protocol::StateHeader);
    client.SaveLastRequestData();
    client.ProceedSingleResponse(*client.BuildResponseData(BytesOf(reply.Body)));
    // The tournament's id comes out of the response that was just processed, so this can't move
    // above ProceedSingleResponse.
    MarkTournamentAsKnown(client.SingleResponse().GetLastTournamentUuid(), storage);

    const auto common = tournaments::CommonPersistentDataWrapper::Create(storage);
    common->Data()->ModuleVersion = tournaments::Constants::Version;  // these records need no migration
    common->Write();
});

}  // namespace
}  // namespace vellicor::desktop
