/*
 * Turns texts by language into the records of a Marlo package: one content record for each
 * language, then the meta record that lists their hashes and codes. The meta record grows while
 * the contents are added, so the place of a language in the input is also its file index.
 */
#include "presentation/localization/marlo/MarloWriter.h"

#include <stdexcept>

#include "storage/serializer/JexoSerializer.h"

namespace vellicor::presentation {

namespace {

storage::Bytes ContentOf(const MarloLanguage& language, MarloKeyMode keyMode) {
    using storage::JexoSerializer;
    if (keyMode == MarloKeyMode::String) return JexoSerializer::Serialize(MarloFileContentModelString{language.Texts});
    MarloFileContentModelHash content;
    for (const auto& [key, text] : language.Texts) {
        // Hashed content doesn't keep the keys, so a second key with the same hash could not be
        // told from the first.
        if (!content.Translations.emplace(net::HashValue::Hash(key), text).second) {
            throw std::invalid_argument("another key has the same hash as '" + key + "'");
        }
    }
    return JexoSerializer::Serialize(content);
}

}  // namespace

void AddMarloTexts(net::KivWriter& package, const std::vector<MarloLanguage>& languages, MarloKeyMode keyMode) {
    if (languages.empty()) throw std::invalid_argument("there are no texts");
    MarloMainMetaModel meta{.KeyMode = keyMode};
    for (const MarloLanguage& language : languages) {
        // The name is taken before the push below: the first language gets MarloFile0, the second
        // MarloFile1.
        uint32_t hash = net::HashValue::Hash("MarloFile" + std::to_string(meta.Files.size()));
        package.Add(hash, ContentOf(language, keyMode));
        meta.Files.push_back({hash, language.Codes});
    }
    package.Add(MarloMainMetaModel::ResourceName, storage::JexoSerializer::Serialize(meta));
}

}  // namespace vellicor::presentation
