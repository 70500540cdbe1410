#pragma once

#include <string>
#include <vector>

#include "engine/DateTime.h"

namespace vellicor::platform {

// Keeps small values of the bridge in files: a folder a key, with a few numbered slots that are written in turn. The
// newest readable slot counts. Failures are reported and never thrown.
class WrapperSaveHelper {
public:
    explicit WrapperSaveHelper(int backupCount) : _backupCount(backupCount) {}

    // Nothing to save deletes the key.
    void Save(const std::string& key, const std::vector<uint8_t>& bytes) const;
    bool Save(const std::string& key, const std::string& text) const;  // false if it could not be written
    void Save(const std::string& key, const DateTime& date) const;
    void Delete(const std::string& key) const;

    bool TryToRead(const std::string& key, std::vector<uint8_t>& bytes) const;
    bool TryToRead(const std::string& key, std::string& text) const;
    bool TryToRead(const std::string& key, DateTime& date) const;

private:
    int _backupCount;  // slots beyond the first
};

}  // namespace vellicor::platform
