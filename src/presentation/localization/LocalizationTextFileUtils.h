#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "presentation/localization/LocalizationData.h"
#include "storage/serializer/SerializationFacade.h"

namespace vellicor::presentation {

// The module's records.
const storage::SerializationFacade& LocalizationDataSerializer();

struct LocalizationDataSerializerFacade {
    static bool TryDeserialize(storage::ByteView bytes, std::shared_ptr<LocalizationData>& data);
};

// Texts from the content of a language file: none, and why, when anything in it is wrong.
struct LocalizationTextFileUtils {
    static std::shared_ptr<LocalizationData> TryParse(std::string_view text, bool isArabic, bool isDefault,
                                                      std::string& error);
    static std::shared_ptr<LocalizationData> TryParse(storage::ByteView bytes, bool isArabic, bool isDefault,
                                                      std::string& error);
};

}  // namespace vellicor::presentation
