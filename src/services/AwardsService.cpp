#include "services/AwardsService.h"

#include <charconv>
#include <set>

#include "engine/DateTime.h"
#include "liveops/awards/Constants.h"
#include "services/server/Database.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

using AwardsConstants = awards::Constants;
using awards::UserClaimedAwardsModel;

constexpr const char* AwardPicturesAddress = "http://awards.localhost/pictures/";

Reply DescribeAwards(AwardsCatalogue& catalogue, const Request& request) {
    const auto asked = request.Record<awards::AwardsCatalogRequestModel>();
    const std::string language = request.Headers.Get(AwardsConstants::LanguageHeader);
    awards::AwardsCatalogResponseModel reply{.Cdn = {AwardPicturesAddress}};
    for (uint32_t id : std::set(asked->Content.begin(), asked->Content.end())) {
        if (auto entry = catalogue.EntryOf(id, language)) reply.Content.push_back(std::move(*entry));
    }
    return Reply::Record(reply).Tagged(request);
}

Reply TranslateLegacyAwards(AwardsCatalogue& catalogue, const Request& request) {
    const auto asked = request.Record<awards::AwardsMigrationRequestModel>();
    awards::AwardsMigrationResponseModel reply;
    for (const std::string& legacyId : asked->LegacyAwardIds) {
        if (const uint32_t id = catalogue.IdOfLegacyAward(legacyId)) reply.Awards.push_back({id, legacyId});
    }
    return Reply::Record(reply);
}

// The claimed awards of the player who sends a request. Each change gets a mark that is higher than all before it.
class PlayerAwards {
public:
    PlayerAwards(Database& database, const Request& request)
        : _database(database), _player(request.Headers.Get(AwardsConstants::ZolmHeader)) {
        if (_player.empty()) throw BadRequest("the request names no player");
        _database.Run(
            "CREATE TABLE IF NOT EXISTS awards (player TEXT, id INTEGER, mark INTEGER, claim BLOB, "
            "PRIMARY KEY (player, id))");
    }

    int64_t LastMark() {
        return _database.First("SELECT MAX(mark) FROM awards WHERE player = ?", {_player})->at(0).Integer();
    }

    std::vector<awards::UserClaimedAwardModel> Since(int64_t mark) {
        std::vector<awards::UserClaimedAwardModel> claims;
        for (const auto& row :
             _database.Run("SELECT claim FROM awards WHERE player = ? AND mark > ? ORDER BY mark", {_player, mark}))
            claims.push_back(ClaimOf(row));
        return claims;
    }

    // A repeated claim keeps the first time, and changes the award only if it brings more parameters.
    void Add(awards::UserClaimedAwardModel claim) {
        if (auto row = _database.First("SELECT claim FROM awards WHERE player = ? AND id = ?", {_player, claim.Id})) {
            const awards::UserClaimedAwardModel held = ClaimOf(*row);
            if (held.AdditionalParams.size() >= claim.AdditionalParams.size()) return;
            claim.ObtainedAt = held.ObtainedAt;
        }
        const int64_t mark = std::max(LastMark() + 1, DateTime::UtcNow().UnixSeconds() * 1000);
        _database.Run("REPLACE INTO awards VALUES (?, ?, ?, ?)",
                      {_player, claim.Id, mark, storage::JexoSerializer::Serialize(UserClaimedAwardsModel{{claim}})});
    }

private:
    static awards::UserClaimedAwardModel ClaimOf(const Database::Row& row) {
        return storage::JexoSerializer::Deserialize<UserClaimedAwardsModel>(row[0].Blob())->Awards.at(0);
    }

    Database& _database;
    std::string _player;
};

// An award that doesn't exist is not confirmed, so its client keeps offering it.
Reply StoreClaims(AwardsCatalogue& catalogue, Database& database, const Request& request) {
    const auto claims = request.Record<UserClaimedAwardsModel>();
    std::erase_if(claims->Awards, [&](const auto& claim) { return !catalogue.Find(claim.Id); });
    PlayerAwards player(database, request);
    database.Transaction([&] {
        for (const auto& claim : claims->Awards) player.Add(claim);
    });
    return Reply::Record(*claims);
}

// A client whose mark is newer than any that this service gave gets the whole list.
Reply ListClaims(AwardsCatalogue& catalogue, Database& database, const Request& request) {
    PlayerAwards player(database, request);
    const std::string header = request.Headers.Get(AwardsConstants::FromHeader);
    int64_t from = 0;
    std::from_chars(header.data(), header.data() + header.size(), from);
    awards::UserAwardsResponseModel reply{.Timestamp = player.LastMark()};
    if (from > 0 && from == reply.Timestamp) return {.Status = AwardsConstants::NotModified};
    for (const auto& claim : player.Since(from > reply.Timestamp ? 0 : from)) {
        if (const AuthoredAward* award = catalogue.Find(claim.Id))
            reply.Awards.push_back({claim.Id, award->Type, claim.ObtainedAt, claim.AdditionalParams});
    }
    return Reply::Record(reply);
}

}  // namespace

void AddAwardsService(Server& server, std::function<AwardsCatalogue()> readCatalogue) {
    auto catalogue = [readCatalogue, read = std::make_shared<std::optional<AwardsCatalogue>>()]() -> AwardsCatalogue& {
        return *read ? **read : read->emplace(readCatalogue());
    };
    server.Host("awards")
        .Post("/api/v1/awards", [=](const Request& request) { return DescribeAwards(catalogue(), request); })
        .Post("/api/v1/migrate", [=](const Request& request) { return TranslateLegacyAwards(catalogue(), request); })
        .Get("/pictures/*", [](const Request& request) {
            return Reply::File(AwardsCatalogue::PicturesFolder(), request.Rest + ".bundle").Tagged(request);
        });
    auto withDatabase = [&](auto* answer) -> Handler {
        return [=, &server](const Request& request) { return answer(catalogue(), server.GetDatabase(), request); };
    };
    server.Host("profile")
        .Get(AwardsConstants::UserProfilePath, withDatabase(&ListClaims))
        .Post(AwardsConstants::UserProfilePath, withDatabase(&StoreClaims));
}

}  // namespace vellicor::services
