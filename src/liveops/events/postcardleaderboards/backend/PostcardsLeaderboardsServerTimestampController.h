#pragma once

#include "core/web/HttpHeaders.h"
#include "engine/DateTime.h"
#include "engine/Event.h"
#include "engine/Routine.h"

namespace vellicor::postcardleaderboards {

class PostcardsLeaderboardsController;

// Keeps the time of the server's last reply, and asks for a new one.
class PostcardsLeaderboardsServerTimestampController : public Object {
public:
    explicit PostcardsLeaderboardsServerTimestampController(PostcardsLeaderboardsController& controller)
        : _controller(controller) {}

    Event<> OnUpdateServerDateTime;

    // Returns nothing until a time has arrived in this run: one that was stored earlier may be days old.
    std::optional<DateTime> ServerTime() const;

    // These do nothing while a request is under way; the second also while another is scheduled.
    void DoTimeStampRequest();
    void DoTimeStampRequestIn(int64_t seconds);
    void RegisterServerTimestamp(const HttpHeaders& reply);

private:
    PostcardsLeaderboardsController& _controller;
    bool _serverTimeUpdated = false, _requestInProgress = false;
    RoutineHandle _scheduled;
};

}  // namespace vellicor::postcardleaderboards
