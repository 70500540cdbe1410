/*
 * Decodes a catalogue with the data facade and turns both empty bytes and a refused decoding into
 * one report and a null result.
 */
#include "levels/catalogue/PackCatalog.h"

#include "app/common/EDebugUtils.h"

namespace vellicor::levels {

std::shared_ptr<OrvilRegularCatalogServerData> ReadPackCatalog(storage::ByteView bytes, const char* source) {
    std::shared_ptr<OrvilRegularCatalogServerData> catalog;
    // Empty bytes don't reach the decoder, so their report keeps this text.
    std::string error = "unknown error";
    if (!bytes.empty() && OrvilDataFacade().TryDeserialize(bytes, catalog, &error)) return catalog;
    app::EDebugUtils::LogToLocalAndAnalytics(source, nullptr, error, app::GameHandledReason::invalid_value);
    return nullptr;
}

}  // namespace vellicor::levels
