/*
 * Builds the record of a level's content and strips the folder of quality 0 from its addresses.
 * The list is shared, so one construction changes what all its other holders see.
 */
#include "levels/model/LevelContentMeta.h"

namespace vellicor::levels {

LevelContentMeta::LevelContentMeta(int id, uint32_t crc, uint32_t openedPreviewCrc, LevelSubtype subtype,
                                   levels::CdnCollection cdnCollection, uint8_t quality)
    : Id(id),
      Crc(crc),
      OpenedPreviewCrc(openedPreviewCrc),
      Subtype(subtype),
      CdnCollection(std::move(cdnCollection)),
      Quality(quality) {
    // Works on the member, as the parameter has been moved from by now.
    RemoveQualityFromCdnCollection(CdnCollection);
}

void LevelContentMeta::RemoveQualityFromCdnCollection(const levels::CdnCollection& addresses) {
    static const std::string folder = "/0/";
    if (!addresses) return;
    for (std::string& address : *addresses) {
        // An address that doesn't end with the folder stays whole, even with "/0/" in its middle.
        if (!address.ends_with(folder)) continue;
        for (size_t at = 0; (at = address.find(folder, at)) != std::string::npos; ++at) {
            address.replace(at, folder.size(), "/");
        }
    }
}

}  // namespace vellicor::levels
