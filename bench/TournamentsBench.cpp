#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "services/server/Database.h"
#include "services/tournaments/Tournament.h"
#include "services/tournaments/TournamentsService.h"

namespace vellicor::bench {
namespace {

// Each exchange brings a new game of another player, near the end of a tournament with 10,000 players in a database on
// the disk. The time runs from the request's bytes to the reply's, without the socket.
void TournamentsExchange(benchmark::State& state) {
    constexpr int Players = 10'000;
    constexpr services::Tournament Running{7000};
    const auto folder = std::filesystem::temp_directory_path() / ("vellicor-tournaments-" + std::to_string(getpid()));
    {
        services::Database database(folder / "server.sqlite");
        services::CreateTournamentsTables(database);
        auto exchange = [&](int64_t player, size_t games, int64_t now) {
            tournaments::TournamentsRequestData sent{.TimeZone = tournaments::Protocol::DefaultIntValue};
            sent.Games.assign(games, {now, 3});
            const services::Request request{.Headers = {{tournaments::Protocol::ZolmHeader, std::to_string(player)}},
                                            .Body = services::Reply::Record(sent).Body};
            return services::AnswerTournamentsExchange(database, request, now).Body.size();
        };
        for (int player = 0; player < Players; ++player) exchange(player, 3, Running.Start() + player);
        int64_t count = 0;
        for (auto _ : state) {
            ++count;
            benchmark::DoNotOptimize(exchange(count * 7919 % Players, 1, Running.End() - count));
        }
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(TournamentsExchange)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(2000);

}  // namespace
}  // namespace vellicor::bench
