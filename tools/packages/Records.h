#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "storage/Bytes.h"
#include "tools/assets/Document.h"

namespace vellicor::tools {

// A class of binary records that recipes may name.
struct RecordKind {
    const ClassInfo* Class;
    std::function<std::string(const void* record)> Check;  // returns why the game would refuse the record, or nothing
    // A designer's form has this instead. It returns the record that the form stands for, or throws what is wrong.
    std::function<storage::Bytes(const void* form, const std::string& place)> Convert;
};
const std::vector<RecordKind>& RecordKinds();

// Fills a record from a JSON object whose keys are the names of its fields. Enumerations go by name, and the keys of
// maps may be numbers. Throws Mistake for an unknown field and for a value that doesn't fit.
void ReadFields(const Json& fields, const std::string& place, const ClassInfo& type, void* record);
void ReadField(const std::string& name, const Json& value, const std::string& place, const ClassInfo& type,
               void* record);

}  // namespace vellicor::tools
