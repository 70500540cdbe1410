/*
 * Decodes the header on construction, then walks the two tables in small batches and extracts
 * single bodies, all from one stream. Offsets count from _start, the stream's position at
 * construction, so a package may begin in the middle of a stream. A table must pass its fit check
 * before it is walked, because the walk doesn't look at how much it read. The stream's position is
 * shared, so each batch and each body seeks first.
 */
#include "net/kiv/KivPackage.h"

#include <fmt/format.h>

#include <algorithm>

#include "net/kiv/KivExtractors.h"

namespace vellicor::net {

namespace {

uint16_t Uint16At(const uint8_t* bytes) {
    return static_cast<uint16_t>(bytes[0] | bytes[1] << 8);
}

// The low half comes first: E8 03 00 00 gives 0x03E8, which is 1000. The high half is widened
// before the shift to keep it out of signed int.
uint32_t Uint32At(const uint8_t* bytes) {
    return Uint16At(bytes) | uint32_t{Uint16At(bytes + 2)} << 16;
}

[[noreturn]] void TooSmallFor(const char* what) {
    throw KivFailure{KivFailMessage::Error(std::string("provided stream is too small to contain ") + what)};
}

[[noreturn]] void ReadTooLittle(const char* what, uint64_t read, uint64_t required) {
    throw KivFailure{KivFailMessage::Error(
        fmt::format("read bytes count not equals to required for {}. read: {}, req: {}", what, read, required))};
}

}  // namespace

KivPackage::KivPackage(std::shared_ptr<KivStream> stream, Versions versions)
    : _stream(std::move(stream)), _start(_stream->Position()) {
    if (_stream->Length() < KivFormat::HeaderSize) TooSmallFor("a valid header");
    uint8_t bytes[KivFormat::HeaderSize];
    if (size_t read = _stream->Read(bytes); read != sizeof bytes) ReadTooLittle("header", read, sizeof bytes);
    // Picked out by offset, 2 + 2 + 1 + 4 + 4 = 13 bytes, because the packed layout lacks the
    // padding that the struct may have.
    _header = {Uint16At(bytes), Uint16At(bytes + 2), bytes[4], Uint32At(bytes + 5), Uint32At(bytes + 9)};

    KivFailMessage failure;
    if (!(versions == Versions::All ? _header.IsValid(failure) : _header.IsValidV1_0(failure))) {
        throw KivFailure{failure};
    }
}

void KivPackage::CheckCategoriesFit() const {
    if (_header.ResourceTableStart() > Length()) TooSmallFor("declared categories count");
}

void KivPackage::CheckResourcesFit() const {
    if (_header.DataStart() > Length()) TooSmallFor("declared resources count");
}

// In format 1.0, one category and two resources put the bodies at 13 + 6 + 24 = 43, so offset 10
// needs a package of at least 54 bytes.
void KivPackage::CheckBodyStart(const KivResourceHeader& resource) const {
    if (_header.DataStart() + resource.Offset >= Length()) TooSmallFor("declared resource");
}

void KivPackage::ForEachEntry(uint64_t start, uint64_t size, uint32_t count,
                              const std::function<bool(const uint8_t*)>& visit) {
    uint8_t scratch[1024];
    for (uint64_t done = 0; done < count;) {
        // A batch holds whole entries only: 170 of 6 bytes, 85 of 12 or 64 of 16.
        uint64_t batch = std::min(count - done, sizeof scratch / size);
        _stream->Seek(_start + start + done * size);
        _stream->Read({scratch, batch * size});
        for (uint64_t i = 0; i < batch; ++i, ++done) {
            if (!visit(scratch + i * size)) return;
        }
    }
}

void KivPackage::ForEachCategory(const std::function<void(const KivCategoryHeader&)>& visit) {
    CheckCategoriesFit();
    ForEachEntry(KivFormat::HeaderSize, KivFormat::CategoryHeaderSize, _header.CategoriesCount, [&](const uint8_t* at) {
        visit({Uint32At(at), Uint16At(at + 4)});
        return true;
    });
}

void KivPackage::ForEachResource(const std::function<bool(const KivResourceHeader&)>& visit) {
    CheckResourcesFit();
    ForEachEntry(
        _header.ResourceTableStart(), _header.ResourceHeaderSize(), _header.ResourcesCount, [&](const uint8_t* at) {
            // An entry of format 1.0 ends after 12 bytes, so a fourth number would come from the
            // next entry.
            return visit({Uint32At(at), Uint32At(at + 4), Uint32At(at + 8), _header.IsV1_1() ? Uint32At(at + 12) : 0});
        });
}

std::optional<KivResourceHeader> KivPackage::FindFirst(uint32_t nameHash) {
    std::optional<KivResourceHeader> found;
    ForEachResource([&](const KivResourceHeader& resource) {
        if (resource.NameHash == nameHash) found = resource;
        // Ends the walk at the first match, so of several entries with the same hash the first one
        // counts.
        return !found;
    });
    return found;
}

Bytes KivPackage::Read(uint32_t nameHash) {
    // Without this, a categories count that is too large would be reported as one of resources.
    CheckCategoriesFit();
    std::optional<KivResourceHeader> resource = FindFirst(nameHash);
    if (!resource) throw KivFailure{{KivFailReason::ResourceNotFound}};
    CheckBodyStart(*resource);
    return Extract(*resource);
}

Bytes KivPackage::Extract(const KivResourceHeader& resource) {
    // Seek accepts the end itself and throws beyond it, so an offset that is too large also fails
    // for callers that don't use CheckBodyStart.
    _stream->Seek(_start + _header.DataStart() + resource.Offset);
    auto type = static_cast<KivDataType>(_header.DataType);
    Bytes body;
    if (type == KivDataType::Compressed) {
        body = KivExtractors::Gzip(*_stream, resource.Length);
    } else if (type == KivDataType::CompressedLz4 && _header.IsV1_1()) {
        body = KivExtractors::Lz4(*_stream, resource.Length, resource.LengthCompressed);
    } else {
        body = KivExtractors::Raw(*_stream, resource.Length);
    }
    if (body.size() != resource.Length) ReadTooLittle("resource", body.size(), resource.Length);
    return body;
}

}  // namespace vellicor::net
