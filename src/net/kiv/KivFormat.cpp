/*
 * Checks a package header field by field and describes the first one that is refused. The check
 * for both formats runs the 1.0 check on a copy of the header and then adds the range of the data
 * type.
 */
#include "net/kiv/KivFormat.h"

#include <fmt/format.h>

namespace vellicor::net {

namespace {

// Returns false, so that a check can end with "condition || RefuseField(...)".
bool RefuseField(KivFailMessage& failMessage, const char* field, int has, const std::string& valid) {
    failMessage = KivFailMessage::Error(
        fmt::format("provided stream is not a valid KIV file. header.{}. has: {}, valid: {}", field, has, valid));
    return false;
}

}  // namespace

bool KivFileHeader::IsValidV1_0(KivFailMessage& failMessage) const {
    failMessage = {};
    if (ResourceDefinition != KivFormat::ResourceDefinition) {
        return RefuseField(failMessage, "resource_definition", ResourceDefinition,
                           std::to_string(KivFormat::ResourceDefinition));
    }
    return FormatVersion == KivFormat::Version ||
           RefuseField(failMessage, "format_version", FormatVersion, std::to_string(KivFormat::Version));
}

bool KivFileHeader::IsValid(KivFailMessage& failMessage) const {
    KivFileHeader asV1_0 = *this;
    // Only the copy passes for 1000. The range below still follows the real version: data type 3
    // is accepted with 1100, but with 1000 it is refused as outside "1 - 2".
    if (IsV1_1()) asV1_0.FormatVersion = KivFormat::Version;
    if (!asV1_0.IsValidV1_0(failMessage)) return false;
    int lowest = static_cast<int>(KivDataType::Uncompressed);
    int highest = static_cast<int>(IsV1_1() ? KivDataType::CompressedLz4 : KivDataType::Compressed);
    return (DataType >= lowest && DataType <= highest) ||
           RefuseField(failMessage, "data_type", DataType, fmt::format("{} - {}", lowest, highest));
}

}  // namespace vellicor::net
