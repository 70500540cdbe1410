/*
 * Builds a package in memory from named resources and categories. Add encodes each body at once
 * and appends it to one common buffer, noting its offset and lengths, while AddCategory only
 * records a hash and a count. Finish writes the header, the category table, the resource table and
 * the buffer, in that order. It changes nothing, so more can be added and Finish called again.
 */
#include "net/kiv/KivWriter.h"

#include <lz4.h>

#include <algorithm>
#include <stdexcept>

#include "core/data/GZipUtils.h"

namespace vellicor::net {

namespace {

// Writes each number with its lowest byte first, in as many bytes as its type has: a uint16_t of
// 0x0102 becomes 02 01. The argument types therefore fix the layout of the package.
template <class... Numbers>
void PutNumbers(Bytes& bytes, Numbers... numbers) {
    auto put = [&](auto number) {
        for (size_t i = 0; i < sizeof number; ++i) bytes.push_back(static_cast<uint8_t>(number >> i * 8));
    };
    (put(numbers), ...);
}

}  // namespace

KivWriter& KivWriter::Add(KivKey resource, ByteView bytes) {
    if (resource.IsEmptyName) throw std::invalid_argument("a resource needs a name");
    if (std::ranges::count(_resources, resource.Hash, &KivResourceHeader::NameHash)) {
        throw std::invalid_argument("another resource's name has the same hash");
    }
    if (_bodies.size() + bytes.size() > LZ4_MAX_INPUT_SIZE) throw std::invalid_argument("the package is too large");
    Bytes body = Encode(bytes);
    // Offsets count from the start of the bodies, not of the package: after a first body of 10
    // encoded bytes, the second starts at 10. Encoding comes first, so an exception from it leaves
    // the writer as it was.
    _resources.push_back({resource.Hash, static_cast<uint32_t>(_bodies.size()), static_cast<uint32_t>(bytes.size()),
                          static_cast<uint32_t>(body.size())});
    _bodies.insert(_bodies.end(), body.begin(), body.end());
    if (body.empty()) _bodies.push_back(0);  // even an empty body must start before the package's end
    return *this;
}

KivWriter& KivWriter::AddCategory(KivKey category, uint16_t count) {
    if (std::ranges::count(_categories, category.Hash, &KivCategoryHeader::CategoryHashName)) {
        throw std::invalid_argument("another category's name has the same hash");
    }
    _categories.push_back({category.Hash, count});
    return *this;
}

Bytes KivWriter::Encode(ByteView bytes) const {
    if (_dataType == KivDataType::Compressed) return core::GZipUtils::Compress(bytes).value();
    if (_dataType == KivDataType::Uncompressed) return {bytes.begin(), bytes.end()};
    int size = static_cast<int>(bytes.size());
    // LZ4_compressBound gives the worst case, so even data that doesn't shrink has room; the
    // resize below cuts the block to what was written.
    Bytes block(static_cast<size_t>(LZ4_compressBound(size)));
    int written = LZ4_compress_default(reinterpret_cast<const char*>(bytes.data()),
                                       reinterpret_cast<char*>(block.data()), size, static_cast<int>(block.size()));
    block.resize(static_cast<size_t>(written));
    return block;
}

Bytes KivWriter::Finish() const {
    bool isV1_1 = _dataType == KivDataType::CompressedLz4;
    Bytes package;
    PutNumbers(package, KivFormat::ResourceDefinition, isV1_1 ? KivFormat::VersionV1_1 : KivFormat::Version,
               static_cast<uint8_t>(_dataType), static_cast<uint32_t>(_categories.size()),
               static_cast<uint32_t>(_resources.size()));
    for (const KivCategoryHeader& category : _categories)
        PutNumbers(package, category.CategoryHashName, category.Count);
    for (const KivResourceHeader& resource : _resources) {
        PutNumbers(package, resource.NameHash, resource.Offset, resource.Length);
        if (isV1_1) PutNumbers(package, resource.LengthCompressed);
    }
    package.insert(package.end(), _bodies.begin(), _bodies.end());
    return package;
}

}  // namespace vellicor::net
