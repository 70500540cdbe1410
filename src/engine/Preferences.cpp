/*
 * Holds the values in a map in memory and mirrors it to one JSON file. The constructor loads the
 * file once; after that, reads and changes touch only the map, and changes set _changed. Run,
 * called each frame, turns that flag into a delayed Save, which writes the whole map again and
 * clears the flag.
 */
#include "engine/Preferences.h"

#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/Files.h"
#include "engine/Log.h"

namespace vellicor::engine {

using Json = nlohmann::json;

namespace {

// Returns no object for whatever can't be read, be it a folder of that name.
Json ReadPreferences(const std::string& path) {
    try {
        // With exceptions off, malformed text gives a discarded value, which is not an object
        // either, so the caller needs one test for both failures.
        return Json::parse(ReadWholeFile(path), nullptr, false);
    } catch (const std::exception&) {
        return {};
    }
}

}  // namespace

Preferences::Preferences(const std::string& folder) {
    if (folder.empty()) return;
    _path = folder + "/preferences.json";
    std::error_code ignored;
    if (!std::filesystem::exists(_path, ignored)) return;
    const Json stored = ReadPreferences(_path);
    // The bad file is moved away before any Save can write to its path, and the map starts out
    // empty.
    if (!stored.is_object()) {
        LogError(_path + " is damaged; it is kept as preferences.damaged.json");
        const std::string aside = folder + "/preferences.damaged.json";
        std::filesystem::remove_all(aside, ignored);  // no folder takes another one's place
        std::filesystem::rename(_path, aside, ignored);
        return;
    }
    for (const auto& [key, value] : stored.items()) {
        if (value.is_string()) _values[key] = value.get<std::string>();
        if (value.is_number_integer()) _values[key] = value.get<int32_t>();
    }
}

std::optional<std::string> Preferences::Text(const std::string& key) const {
    auto found = _values.find(key);
    const auto* text = found == _values.end() ? nullptr : std::get_if<std::string>(&found->second);
    return text ? std::optional(*text) : std::nullopt;
}

std::optional<int32_t> Preferences::Number(const std::string& key) const {
    auto found = _values.find(key);
    const auto* number = found == _values.end() ? nullptr : std::get_if<int32_t>(&found->second);
    return number ? std::optional(*number) : std::nullopt;
}

void Preferences::Set(const std::string& key, std::string text) {
    _values[key] = std::move(text);
    _changed = true;
}

void Preferences::Set(const std::string& key, int32_t number) {
    _values[key] = number;
    _changed = true;
}

void Preferences::Delete(const std::string& key) {
    // Deleting an absent key erases nothing and so causes no write.
    _changed |= _values.erase(key) > 0;
}

void Preferences::DeleteAll() {
    _values.clear();
    _changed = true;
}

// A game that crashes, or is killed, loses only the last moments.
void Preferences::Run(double realTime) {
    constexpr double Delay = 5;
    if (!_changed) return;
    // The first change fixes the deadline and later ones don't postpone it: a change seen at 100
    // is saved at 105, even if more follow at 104.
    if (_saveAt == 0) _saveAt = realTime + Delay;
    if (realTime >= _saveAt) Contain([&] { Save(); });
}

void Preferences::Save() {
    // Reset before the write, so if that throws, _changed is still true and a later Run starts a
    // new delay.
    _saveAt = 0;
    if (!_changed || _path.empty()) return;
    Json stored = Json::object();
    for (const auto& [key, value] : _values) std::visit([&](const auto& held) { stored[key] = held; }, value);
    std::filesystem::create_directories(std::filesystem::path(_path).parent_path());
    // Invalid UTF-8 in a string is written as replacement characters, where the default handler
    // would throw.
    WriteWholeFile(_path, BytesOf(stored.dump(1, ' ', false, Json::error_handler_t::replace)));
    _changed = false;
}

}  // namespace vellicor::engine
