#pragma once

#include <vector>

#include "net/kiv/KivFormat.h"
#include "net/kiv/KivStream.h"

namespace vellicor::net {

// Makes a package, for the build and for the servers. Raw and gzip bodies give format 1.0, which every reader takes;
// LZ4 gives format 1.1. What a reader could not find again throws std::invalid_argument.
class KivWriter {
public:
    explicit KivWriter(KivDataType dataType = KivDataType::Compressed) : _dataType(dataType) {}

    KivWriter& Add(KivKey resource, ByteView bytes);
    KivWriter& AddCategory(KivKey category, uint16_t count);
    Bytes Finish() const;

private:
    Bytes Encode(ByteView bytes) const;

    KivDataType _dataType;
    std::vector<KivCategoryHeader> _categories;
    std::vector<KivResourceHeader> _resources;
    Bytes _bodies;
};

}  // namespace vellicor::net
