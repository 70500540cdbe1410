#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <variant>

namespace vellicor::engine {

// Keeps small values between runs: strings and integers, by key. An absent key differs from an empty string. Changes are
// written to disk by Save, automatically after a few seconds, and when the application ends.
class Preferences {
public:
    explicit Preferences(const std::string& folder);

    bool Has(const std::string& key) const { return _values.contains(key); }
    std::optional<std::string> Text(const std::string& key) const;  // returns nullopt if the value is a number
    std::optional<int32_t> Number(const std::string& key) const;    // returns nullopt if the value is a string
    void Set(const std::string& key, std::string text);
    void Set(const std::string& key, int32_t number);
    void Delete(const std::string& key);
    void DeleteAll();
    void Save();
    void Run(double realTime);  // called once a frame

private:
    std::string _path;  // if it is empty, nothing is written
    std::map<std::string, std::variant<std::string, int32_t>> _values;
    bool _changed = false;
    double _saveAt = 0;  // in real time; 0 means that no save is pending
};

}  // namespace vellicor::engine
