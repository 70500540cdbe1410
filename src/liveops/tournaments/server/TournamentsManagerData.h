#pragma once

#include "liveops/tournaments/records/TournamentsFiles.h"

namespace vellicor::tournaments {

// What the client keeps of its exchanges with the server: the user, what the server knows already, and one response
// into which all accepted answers are merged.
class TournamentsManagerData {
public:
    explicit TournamentsManagerData(storage::LocalStorage& storage);

    tournaments::LastRequestData& LastRequestData() const { return *_lastRequest->Data(); }
    TournamentsResponseData& SingleResponse() const { return *_response->Data(); }
    const std::string& UserToken() const { return _userToken->Data()->Value; }  // empty while nobody is logged in

    void SaveLastRequestData() { _lastRequest->Write(); }
    void SaveSingleResponseData() { _response->Write(); }
    void SaveUserToken(const std::string& token);
    void Clear();  // deletes all three files

    // Returns null for a body that is no response, is invalid, or doesn't follow from the stored one. A new tournament
    // is accepted only together with the result of the stored one.
    std::shared_ptr<TournamentsResponseData> BuildResponseData(storage::ByteView body) const;
    void ProceedSingleResponse(const TournamentsResponseData& answer);  // merges an accepted answer, and saves

private:
    bool IsValidResponse(const TournamentsResponseData& answer) const;

    std::shared_ptr<LastRequestDataWrapper> _lastRequest;
    std::shared_ptr<TournamentsResponseDataWrapper> _response;
    std::shared_ptr<UserTokenDataWrapper> _userToken;
};

}  // namespace vellicor::tournaments
