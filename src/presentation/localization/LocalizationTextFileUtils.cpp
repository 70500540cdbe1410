/*
 * Turns the content of a language file, as JSON text or as a binary record, into texts that can be
 * found by key. Both ways fill the list of items first and then index it with BuildDictionary, so
 * they refuse the same lists. A refused list ends as null plus a message in the error parameter,
 * which is left untouched on success.
 */
#include "presentation/localization/LocalizationTextFileUtils.h"

#include "core/json/JsonValue.h"

namespace vellicor::presentation {

namespace {

void BuildDictionary(LocalizationData& data, bool isArabic, bool isDefault) {
    data.IsArabic = isArabic;
    data.IsDefault = isDefault;
    data.LocalizationDictionary.reserve(data.LocalizationList.size());
    for (const LocalizationItem& item : data.LocalizationList) {
        // Tests that a key is present, not that it has characters, since the next step
        // dereferences it.
        if (!item.Key) throw std::runtime_error("a text has no key");
        // An existing entry isn't overwritten; emplace returns false for it instead. With the keys
        // ok, menu, ok the third item throws, and TryParse drops the half-built data.
        if (!data.LocalizationDictionary.emplace(*item.Key, item.Value).second) {
            throw std::runtime_error("the key '" + *item.Key + "' occurs twice");
        }
    }
}

}  // namespace

const storage::SerializationFacade& LocalizationDataSerializer() {
    static const auto facade = storage::SerializationFacade::Of<LocalizationData>("LocalizationDataSerializer");
    return facade;
}

bool LocalizationDataSerializerFacade::TryDeserialize(storage::ByteView bytes,
                                                      std::shared_ptr<LocalizationData>& data) {
    return LocalizationDataSerializer().TryDeserialize(bytes, data);
}

std::shared_ptr<LocalizationData> LocalizationTextFileUtils::TryParse(std::string_view text, bool isArabic,
                                                                      bool isDefault, std::string& error) {
    try {
        auto data = std::make_shared<LocalizationData>();
        JsonValue document = JsonValue::Parse(text);
        document.Read(data.get(), TypeOf<LocalizationData>(), JsonNames::Exact);
        BuildDictionary(*data, isArabic, isDefault);
        return data;
    } catch (const std::exception& failure) {
        error = failure.what();
        return nullptr;
    }
}

std::shared_ptr<LocalizationData> LocalizationTextFileUtils::TryParse(storage::ByteView bytes, bool isArabic,
                                                                      bool isDefault, std::string& error) {
    std::shared_ptr<LocalizationData> data;
    // A success that yields no object counts as a failure too, because BuildDictionary
    // dereferences it.
    if (!LocalizationDataSerializerFacade::TryDeserialize(bytes, data) || !data) {
        error = "Can't deserialize bytes with jexo serializer";
        return nullptr;
    }
    try {
        BuildDictionary(*data, isArabic, isDefault);
        return data;
    } catch (const std::exception& failure) {
        error = failure.what();
        return nullptr;
    }
}

}  // namespace vellicor::presentation
