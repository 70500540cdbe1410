#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Describe.h"

// Binary records for the fuzzer. The first byte says which of them is meant, since one reader serves them all.
namespace vellicor::tests {

const std::vector<const engine::ClassInfo*>& MessageTypes();
std::vector<std::string> SampleMessages();
void ReadMessage(std::string_view bytes);

std::vector<std::string> SampleSaves();
void ReadSave(std::string_view bytes);

}  // namespace vellicor::tests
