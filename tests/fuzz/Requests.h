#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Requests to the game's servers, for the fuzzer: method and path, the headers, an empty line and the body.
namespace vellicor::tests {

std::shared_ptr<void> RunServers();

std::vector<std::string> SampleRequests();
void AnswerRequest(std::string_view text);  // an "internal server error" is a std::logic_error

}  // namespace vellicor::tests
