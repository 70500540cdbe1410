/*
 * Keeps three stored records and guards how the response changes. A body passes through
 * BuildResponseData, which checks it against the stored response without changing that, and
 * ProceedSingleResponse then merges the accepted answer. The check must come first, because the
 * merge does not compare tournaments itself.
 */
#include "liveops/tournaments/server/TournamentsManagerData.h"

namespace vellicor::tournaments {

TournamentsManagerData::TournamentsManagerData(storage::LocalStorage& storage)
    : _lastRequest(LastRequestDataWrapper::Create(storage)),
      _response(TournamentsResponseDataWrapper::Create(storage)),
      _userToken(UserTokenDataWrapper::Create(storage)) {}

void TournamentsManagerData::SaveUserToken(const std::string& token) {
    // The exchange stores the new token and yields the old one, so the file is written only when
    // the token changes.
    if (std::exchange(_userToken->Data()->Value, token) != token) _userToken->Write();
}

// The token goes last. If the game is killed before that, the next start finds the old user and logs out again.
void TournamentsManagerData::Clear() {
    _response->Delete();
    _lastRequest->Delete();
    _userToken->Delete();
}

std::shared_ptr<TournamentsResponseData> TournamentsManagerData::BuildResponseData(storage::ByteView body) const {
    std::shared_ptr<TournamentsResponseData> answer;
    const bool isRead = !body.empty() && storage::JexoSerializer::TryDeserialize(body, answer) && answer;
    return isRead && IsValidResponse(*answer) ? answer : nullptr;
}

// With A held, an answer running A passes, one running B alone fails, and one with the result of A
// passes even if it runs B. A force kill skips the comparison with the held tournament.
bool TournamentsManagerData::IsValidResponse(const TournamentsResponseData& answer) const {
    const auto held = SingleResponse().Tournament(), running = answer.Tournament(), result = answer.TournamentResult();
    if (running && !running->IsValid()) return false;
    if (answer.IsForceKill()) return true;
    if (result) return result->IsValid() && (!held || held->Uuid == result->Uuid);
    return !running || !held || held->Uuid == running->Uuid;
}

void TournamentsManagerData::ProceedSingleResponse(const TournamentsResponseData& answer) {
    TournamentsResponseData& stored = SingleResponse();
    // The result of a tournament that this device never held can't be shown, and is ignored.
    const auto held = stored.Tournament();
    if (const auto result = answer.TournamentResult(); result && (held || answer.IsForceKill())) {
        // The result takes these values from the held tournament, so they are copied before that
        // is dropped below. A force kill may come with nothing held, and copies nothing.
        if (!answer.IsForceKill()) {
            result->SetInfo(held->Info());
            result->GamesLeft = held->GamesLeft;
        }
        stored.SetTournamentResult(result);
        stored.SetTournament(nullptr);
    }
    if (const auto running = answer.Tournament()) {
        // An update without info keeps the info already stored. After a result the slot is empty,
        // so a new tournament can't inherit the old one's info.
        if (!running->Info() && stored.Tournament()) running->SetInfo(stored.Tournament()->Info());
        stored.SetTournament(running);
    }
    stored.IsUpdatedFromServer = true;
    SaveSingleResponseData();
}

}  // namespace vellicor::tournaments
