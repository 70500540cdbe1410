#pragma once

#include "storage/serializer/StoredDescription.h"

namespace vellicor::storage {

// Reads records by the description they were stored with. Fields are matched by index: those that the class doesn't
// know are passed over, those that the data lacks keep the values of a new record. Damaged or hostile data ends in a
// RecordError, after no more work and memory than its length justifies.
class RecordReader {
public:
    explicit RecordReader(ByteView container);

    uint8_t ReadMarker() { return _data.Read<uint8_t>(); }
    // False for a lenient record that the container doesn't describe.
    bool ReadRecord(const RecordPlan& plan, void* record);

private:
    class Nesting;

    void ReadValue(const ValuePlan& plan, void* value);
    std::string_view TakeText();
    void ReadTexts(std::vector<std::string>& texts, size_t count);
    void ReadList(const ValuePlan& plan, void* value);
    void ReadMap(const ValuePlan& plan, void* value);
    void ReadPointer(const ValuePlan& plan, void* value);
    void SkipValue(const StoredDescription::Type& type, uint32_t position);
    void SkipItems(const StoredDescription::Type& type, uint32_t position);
    void SkipRecord(uint8_t classId);
    void Charge(size_t work);

    ByteReader _data;
    size_t _work;  // steps left
    int _depth = 0;
    StoredDescription _description;
};

}  // namespace vellicor::storage
