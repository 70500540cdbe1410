#pragma once

#include <optional>

#include "engine/Application.h"

namespace vellicor::engine {

// What the game is started with. None after --help, which it prints; a wrong option throws.
//
//     --device NAME        phone, phone-16-9, tablet, tablet-landscape
//     --languages LIST     the user's languages, the favourite first: pt-BR,en
//     --data FOLDER        where everything is kept between runs
//     NAME VALUE …         anything else is for the game
std::optional<ApplicationOptions> ReadCommandLine(int count, char** words);

}  // namespace vellicor::engine
