#pragma once

#include <string>

#include "core/json/JsonValue.h"

namespace vellicor::host {

// What the player writes to the maker or the store stays on a desk: each message becomes a file in device/outbox of the
// data folder, such as "0001-ticket.json".
struct Outbox {
    static void Put(const std::string& kind, JsonValue message);  // adds the time to the message
};

}  // namespace vellicor::host
