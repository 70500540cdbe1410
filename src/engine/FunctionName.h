#pragma once

#include <string>

namespace vellicor::engine {

// Returns the name by which stack traces call the function that this code belongs to: "engine::Log.Write". It is empty
// for what only its own source file knows.
std::string FunctionNameAt(const void* code);

}  // namespace vellicor::engine
