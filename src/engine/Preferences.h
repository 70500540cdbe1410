#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <variant>

namespace vellicor::engine {

// Small values kept between runs: texts and whole numbers by key. An absent key differs from an empty text. Changes
// reach the disk with Save, after a few seconds by themselves, and at the end of the application.
class Preferences {
public:
    explicit Preferences(const std::string& folder);

    bool Has(const std::string& key) const { return _values.contains(key); }
    std::optional<std::string> Text(const std::string& key) const;  // none for a number
    std::optional<int32_t> Number(const std::string& key) const;    // none for a text
    void Set(const std::string& key, std::string text);
    void Set(const std::string& key, int32_t number);
    void Delete(const std::string& key);
    void DeleteAll();
    void Save();
    void Run(double realTime);  // once a frame

private:
    std::string _path;  // empty: nothing is kept
    std::map<std::string, std::variant<std::string, int32_t>> _values;
    bool _changed = false;
    double _saveAt = 0;  // real time; 0: nothing waits
};

}  // namespace vellicor::engine
