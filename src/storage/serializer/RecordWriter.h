#pragma once

#include "storage/serializer/RecordPlan.h"

namespace vellicor::storage {

// Writes the field values of a record. The record must not change between the two steps.
size_t SizeOfRecord(const RecordPlan& plan, const void* record);
void WriteRecord(const RecordPlan& plan, const void* record, std::span<uint8_t> place);

}  // namespace vellicor::storage
