/*
 * Declares the builder of leaderboard requests, which keeps no state of its own beyond a reference
 * to the controller's initialization data.
 */
#pragma once

#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsRecords.h"
#include "net/http/ENetworkRequestModel.h"

namespace vellicor::postcardleaderboards {

struct PostcardsLeaderboardsControllerInitializationData;

// Builds the two requests that the leaderboard server knows, all but their callbacks.
class PostcardsLeaderboardsBackendRequestHelper {
public:
    static constexpr float RequestTimeoutSeconds = 15;

    explicit PostcardsLeaderboardsBackendRequestHelper(const PostcardsLeaderboardsControllerInitializationData& data)
        : _data(data) {}

    net::ENetworkRequestModel ForStage(const StageRequest& request) const;
    net::ENetworkRequestModel ForTime() const;

private:
    HttpHeaders GetHeaders(const std::string& state) const;

    // Held by reference, so the data must outlive this helper. Addresses and ids are read from it
    // anew for each request.
    const PostcardsLeaderboardsControllerInitializationData& _data;
};

}  // namespace vellicor::postcardleaderboards
