#pragma once

namespace vellicor::tournaments {

// Why a request is sent. The server is told the member's name, except for `empty`, which is a timed repeat.
enum class RequestReason { empty, click, game, upgrade, relogin, session };

}  // namespace vellicor::tournaments
