#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "net/kiv/KivFormat.h"
#include "net/kiv/KivStream.h"

namespace vellicor::net {

// What all readers share: the header, walks through the tables, and the bodies. It keeps no table in memory and trusts
// no size in the package. Failures throw; the readers differ in which checks they make and how they report them.
class KivPackage {
public:
    enum class Versions { V1_0Only, All };

    // Reads and validates the header, which starts at the stream's current position.
    KivPackage(std::shared_ptr<KivStream> stream, Versions versions);

    const KivFileHeader& Header() const { return _header; }
    uint64_t Length() const { return _stream->Length() - _start; }

    void CheckCategoriesFit() const;
    void CheckResourcesFit() const;
    // Even an empty body must start before the end.
    void CheckBodyStart(const KivResourceHeader& resource) const;

    // In the order of the table. The walk over the resources ends when the visitor returns false.
    void ForEachCategory(const std::function<void(const KivCategoryHeader&)>& visit);
    void ForEachResource(const std::function<bool(const KivResourceHeader&)>& visit);
    std::optional<KivResourceHeader> FindFirst(uint32_t nameHash);

    // Returns exactly the resource's length of decoded bytes.
    Bytes Extract(const KivResourceHeader& resource);
    // Finds and extracts a resource, with all of the checks above.
    Bytes Read(uint32_t nameHash);

private:
    void ForEachEntry(uint64_t start, uint64_t size, uint32_t count, const std::function<bool(const uint8_t*)>& visit);

    std::shared_ptr<KivStream> _stream;
    uint64_t _start;
    KivFileHeader _header;
};

}  // namespace vellicor::net
