#pragma once

#include "levels/catalogue/OrvilRecords.h"
#include "storage/Bytes.h"

namespace vellicor::levels {

// The name under which a live module's pack holds the catalogue of its levels.
inline constexpr const char* CatalogResourceName = "catalog";

// Decodes that resource. If it is missing or damaged, this reports it under the source and returns null.
std::shared_ptr<OrvilRegularCatalogServerData> ReadPackCatalog(storage::ByteView bytes, const char* source);

}  // namespace vellicor::levels
