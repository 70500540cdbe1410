/*
 * Serves translations read through the kiv data provider, holding one language file at a time.
 * ReadMeta loads the list of files; SetLanguageCode finds the file that supports a code, and
 * TrySelectLanguage reads it, with either hashed or plain string keys. TryGetValue then looks in
 * whichever file is loaded, and tries the default language when none is. Failed reads are
 * reported.
 */
#include "presentation/localization/marlo/AdditionalLocalizationProviderKivBinary.h"

#include <fmt/format.h>

#include <algorithm>

#include "net/kiv/HashValue.h"
#include "presentation/localization/LocalizationAnalytics.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::presentation {

using platform::HandledExceptionReason;

namespace {

template <class Map>
bool TryTranslate(const Map& translations, const typename Map::key_type& key, std::string& value) {
    auto found = translations.find(key);
    if (found != translations.end()) value = found->second;
    return found != translations.end();
}

}  // namespace

AdditionalLocalizationProviderKivBinary::AdditionalLocalizationProviderKivBinary(
    JexoId id, std::shared_ptr<IMarloKivDataProvider> dataProvider, std::string providerName, std::string internalName,
    const std::optional<std::string>& currentLanguage, int priority)
    : _id(id),
      _kivDataProvider(std::move(dataProvider)),
      _providerName(std::move(providerName)),
      _internalName(std::move(internalName)),
      _priority(priority) {
    // Comes first because choosing a language searches the files listed in _meta.
    ReadMeta();
    if (currentLanguage) SetLanguageCode(*currentLanguage);
}

void AdditionalLocalizationProviderKivBinary::ReadMeta() {
    const std::string name = MarloMainMetaModel::ResourceName;
    storage::Bytes bytes;
    std::string message;
    std::shared_ptr<MarloMainMetaModel> meta;
    if (!_kivDataProvider->TryGetKivData(net::HashValue::Hash(name), bytes, message)) {
        Report(HandledExceptionReason::no_data, name,
               "Can't read main meta bytes from kiv. message: '" + message + "'");
    } else if (bytes.empty()) {
        Report(HandledExceptionReason::no_data, name, "null/empty main meta bytes from kiv");
    } else if (!storage::JexoSerializer::TryDeserialize(bytes, meta, &message)) {
        Report(HandledExceptionReason::parse_error, name, message);
    } else if (meta->Files.empty()) {
        Report(HandledExceptionReason::invalid_value, name, "null/empty loc files array");
    } else {
        // Set only when every check has passed; otherwise _meta stays null and FileIndexOf finds
        // nothing.
        _meta = std::move(meta);
    }
}

int AdditionalLocalizationProviderKivBinary::FileIndexOf(const std::string& languageCode) const {
    for (size_t i = 0; _meta && i < _meta->Files.size(); ++i) {
        if (std::ranges::count(_meta->Files[i].SupportedLanguages, languageCode)) return static_cast<int>(i);
    }
    return -1;
}

void AdditionalLocalizationProviderKivBinary::SetLanguageCode(const std::string& languageCode) {
    if (!IsInitialized()) return;
    int index = FileIndexOf(languageCode);
    // Languages that share a file need no second read: if the current file supports the new code
    // too, the change ends here.
    if (index >= 0 && (index == _currentFileIndex || TrySelectLanguage(index))) return;
    Report(HandledExceptionReason::invalid_value, languageCode, "Can't find required language code to set");
    // A failure of file 0 isn't followed by the default. Once the flag is set, TryGetValue stops
    // trying the default, though a later SetLanguageCode can still select a file.
    if (index == 0 || !TrySelectLanguageDefault()) _isDefaultBroken = true;
}

bool AdditionalLocalizationProviderKivBinary::TrySelectLanguage(int index) {
    // Done before reading, so a failure leaves nothing loaded instead of the previous language's
    // texts.
    SetUnselected();
    uint32_t hash = _meta->Files[static_cast<size_t>(index)].HashToData;
    // Names the file in reports: index 2 with hash 77 gives "2:77", and a failed parse adds ":h"
    // or ":s".
    std::string object = fmt::format("{}:{}", index, hash), message;
    storage::Bytes bytes;
    if (!_kivDataProvider->TryGetKivData(hash, bytes, message)) {
        Report(HandledExceptionReason::no_data, object,
               "Can't read loc file bytes from kiv. message: '" + message + "'");
        return false;
    }
    // The mode decides which of the two files is filled; the other stays reset, and TryGetValue
    // relies on that to pick the kind of key.
    bool isHashed = _meta->KeyMode == MarloKeyMode::Hash;
    bool isRead = isHashed ? storage::JexoSerializer::TryDeserialize(bytes, _currentHashFile, &message)
                           : storage::JexoSerializer::TryDeserialize(bytes, _currentStringFile, &message);
    if (isRead) {
        _currentFileIndex = index;
    } else {
        Report(HandledExceptionReason::parse_error, object + (isHashed ? ":h" : ":s"), message);
    }
    return isRead;
}

void AdditionalLocalizationProviderKivBinary::SetUnselected() {
    _currentFileIndex = -1;
    _currentHashFile.reset();
    _currentStringFile.reset();
}

bool AdditionalLocalizationProviderKivBinary::TryGetValue(const std::string& key, std::string& value) {
    value.clear();
    // A failed attempt is remembered, so later lookups don't read and report it again.
    if (_currentFileIndex < 0 && !_isDefaultBroken) _isDefaultBroken = !TrySelectLanguageDefault();
    if (_currentHashFile) return TryTranslate(_currentHashFile->Translations, net::HashValue::Hash(key), value);
    return _currentStringFile && TryTranslate(_currentStringFile->Translations, key, value);
}

void AdditionalLocalizationProviderKivBinary::Report(HandledExceptionReason reason, const std::string& object,
                                                     const std::string& message) const {
    LocalizationAnalytics::Ghe(_id.ToStringDotted(), reason, object, message);
}

}  // namespace vellicor::presentation
