#pragma once

#include <string>

namespace vellicor::engine {

// Call it before writing to a foreseeable path in place. Through a link, the write would change whatever file was chosen
// by those who made the folder.
void RemoveLink(const std::string& path);

}  // namespace vellicor::engine
