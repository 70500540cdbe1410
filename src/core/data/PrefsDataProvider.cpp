/*
 * Turns values into texts with SimpleText and keeps them in the application's shared preferences,
 * from which Read turns them back, so a key should be read with the type it was written with.
 */
#include "core/data/PrefsDataProvider.h"

#include <stdexcept>

#include "core/data/SimpleText.h"
#include "engine/Application.h"
#include "engine/Preferences.h"

namespace vellicor::core {

PrefsDataProvider::PrefsDataProvider(std::shared_ptr<IJsonProvider> jsonProvider)
    : _jsonProvider(std::move(jsonProvider)) {
    if (!_jsonProvider) throw std::invalid_argument("jsonProvider is null");
}

void PrefsDataProvider::Write(const std::string& key, const void* value, const ValueType& type) {
    App().GetPreferences().Set(key, SimpleText::WriteAny(*_jsonProvider, value, type));
}

bool PrefsDataProvider::Read(const std::string& key, void* value, const ValueType& type) {
    // An absent key and an empty text both return false and leave the value as it was; a simple
    // value whose text doesn't parse throws instead.
    std::string text = App().GetPreferences().Text(key).value_or("");
    if (text.empty()) return false;
    SimpleText::ReadAny(*_jsonProvider, text, value, type);
    return true;
}

void PrefsDataProvider::Delete(const std::string& key) {
    App().GetPreferences().Delete(key);
}
void PrefsDataProvider::DeleteAll() {
    App().GetPreferences().DeleteAll();
}
bool PrefsDataProvider::HasKey(const std::string& key) {
    return App().GetPreferences().Has(key);
}
void PrefsDataProvider::ForceSave() {
    App().GetPreferences().Save();
}

}  // namespace vellicor::core
