#pragma once

#include <map>
#include <string_view>

#include "savedata/migration/MigrationStep.h"

namespace vellicor::savedata {

// Copies what older versions kept in the preferences into the records that own it now. The preferences stay.
bool MigratePreferences(MigrationRun& run);

// Reads the table that older versions kept in one preference: "key : value : type ; key : value : type". A malformed
// entry is skipped, and the value of an unknown type is empty.
std::map<std::string, std::string> ParseLegacyTable(std::string_view text);

}  // namespace vellicor::savedata
