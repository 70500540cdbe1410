/*
 * Decides whether the parts of a server reply are usable and hides how optional records are
 * stored. Validation runs from the outside in: a tournament checks its info and leaderboard rows,
 * and the info checks its trophies and avatars. The getters and setters turn arrays of at most one
 * entry into pointers that may be null, and the choice between running and ended tournament builds
 * on them.
 */
#include "liveops/tournaments/records/TournamentsMessages.h"

#include <algorithm>

namespace vellicor::tournaments {

namespace {

// The format has no optional records, so each is sent as an array of at most one.
template <class T>
std::shared_ptr<T> ValueOfOptionalField(const std::vector<std::shared_ptr<T>>& field) {
    // Entries after the first are ignored. The caller shares the stored record, so changes to it
    // show up there too.
    return field.empty() ? nullptr : field.front();
}

template <class T>
std::vector<std::shared_ptr<T>> OptionalFieldOf(std::shared_ptr<T> value) {
    // Null becomes an empty array rather than an array holding null, so setting null removes the
    // field.
    if (!value) return {};
    return {std::move(value)};
}

}  // namespace

bool TournamentsResponseTournamentTrophyData::IsValid() const {
    return MaxPlace > 0 && IsLeaderboardTypeValid(Type) && IsTrophyTypeValid(Medal) && AwardResourceId != 0;
}

bool TournamentsResponseAvatarData::IsValid() const {
    // Unlike for a trophy, a MaxPlace of 0 is accepted here.
    return Id != 0 && IsLeaderboardTypeValid(BoardType) && MaxPlace >= 0 && MinScore >= 0 &&
           IsAvatarGiveTypeValid(GiveType);
}

bool TournamentsResponseTournamentInfoData::IsValid() const {
    auto isValid = [](const auto& prize) { return prize.IsValid(); };
    // At least one trophy is required, but avatars may be absent, since all_of is true for an
    // empty list.
    return !Name.empty() && StartTime > 0 && StartTime < EndTime && !Trophies.empty() &&
           std::ranges::all_of(Trophies, isValid) && std::ranges::all_of(Avatars, isValid);
}

bool TournamentsResponseTournamentAchievementData::IsValid() const {
    return !Trophy.empty() && IsLeaderboardTypeValid(Type) && IsTrophyTypeValid(Medal) && ClaimedAt > 0;
}

bool TournamentsResponseAchievementAvatarData::IsValid() const {
    return Id != 0 && IsLeaderboardTypeValid(BoardType) && ClaimedAt > 0 && IsAvatarGiveTypeValid(GiveType);
}

std::shared_ptr<TournamentsResponseTournamentInfoData> TournamentsResponseTournamentData::Info() const {
    return ValueOfOptionalField(InfoOptionalField);
}

void TournamentsResponseTournamentData::SetInfo(std::shared_ptr<TournamentsResponseTournamentInfoData> info) {
    InfoOptionalField = OptionalFieldOf(std::move(info));
}

bool TournamentsResponseTournamentData::IsValid() const {
    // Missing info is accepted, invalid info is not. A time zone of -100,
    // Protocol::DefaultIntValue, fails because it lies outside -12 to 12.
    if (Uuid.empty() || !Protocol::IsTimeZone(TimeZone) || (Info() && !Info()->IsValid())) return false;
    if (!std::ranges::all_of(Scores, [](const auto& row) { return row && row->IsValid(); })) return false;
    // A leaderboard is either empty or contains the player's row. The check above has ruled out
    // null rows, so this one can dereference them.
    return Scores.empty() || std::ranges::any_of(Scores, [](const auto& row) { return row->P; });
}

std::shared_ptr<TournamentsResponseTournamentData> TournamentsResponseData::Tournament() const {
    return ValueOfOptionalField(TournamentOptionalField);
}

std::shared_ptr<TournamentsResponseTournamentData> TournamentsResponseData::TournamentResult() const {
    return ValueOfOptionalField(TournamentResultOptionalField);
}

void TournamentsResponseData::SetTournament(std::shared_ptr<TournamentsResponseTournamentData> tournament) {
    TournamentOptionalField = OptionalFieldOf(std::move(tournament));
}

void TournamentsResponseData::SetTournamentResult(std::shared_ptr<TournamentsResponseTournamentData> result) {
    TournamentResultOptionalField = OptionalFieldOf(std::move(result));
}

std::shared_ptr<TournamentsResponseTournamentData> TournamentsResponseData::GetActualTournamentResponse() const {
    // A stored result hides the running tournament until ClearFinish or
    // SetTournamentResult(nullptr) removes it.
    return IsFinished() ? TournamentResult() : Tournament();
}

std::string TournamentsResponseData::GetLastTournamentUuid() const {
    return Tournament() ? Tournament()->Uuid : "";
}

}  // namespace vellicor::tournaments
