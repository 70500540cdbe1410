#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Everything that reads bytes from outside: files, packages, answers of servers, links. `tools/fuzz` feeds each reader
// with damaged ones for as long as it is told, and ReadersTest for a moment.
namespace vellicor::tests {

struct Reader {
    const char* Name;
    const char* Reads;                    // for tools/fuzz --help
    std::vector<std::string> (*Seeds)();  // whole and sound
    // Refuses by a std::runtime_error or silently; whatever else it throws is a find.
    void (*Read)(std::string_view bytes);
    // Makes what must be there for the seeds and the reading, such as a running application. Null if it needs nothing.
    std::shared_ptr<void> (*Surroundings)() = nullptr;
    size_t Most = 16 << 20;  // the bytes that it may ask for at once, even for an empty input
};

std::span<const Reader> Readers();
const Reader* FindReader(std::string_view name);

// Lets a reader have some bytes. Throws for what it must never do; returns whether it took them.
bool TryRead(const Reader& reader, std::string_view bytes);

}  // namespace vellicor::tests
