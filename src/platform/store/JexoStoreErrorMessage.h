#pragma once

#include <string>

#include "engine/Describe.h"

namespace vellicor::platform {

// Why a load or a purchase failed: the store's own code and text, or one of these.
struct JexoStoreErrorMessage {
    static constexpr int CancelledByPlayerCode = 1;
    static constexpr int WrongPurchaseJsonCode = 15001;
    static constexpr int NotFoundIdCode = 15002;
    static constexpr int ParsingErrorCode = 15003;
    static constexpr int PendingPurchaseCode = 15004;
    static constexpr int UnknownPurchaseErrorCode = 15005;
    static constexpr int EmptyProductsResultErrorCode = 15006;

    int errorCode = 0;
    std::string errorDescription;

    static JexoStoreErrorMessage WrongPurchaseJson(const std::string& data) {
        return {WrongPurchaseJsonCode, "Null purchase from json. json: " + data};
    }
    static JexoStoreErrorMessage NotFoundId(const std::string& id) {
        return {NotFoundIdCode, "ProductInfo not found. id: " + id};
    }
    static JexoStoreErrorMessage ParsingError(const std::string& data) {
        return {ParsingErrorCode, "Can't parse module response. json: " + data};
    }
    static JexoStoreErrorMessage PendingPurchase(const std::string& data) {
        return {PendingPurchaseCode, "Pending Purchase: " + data};
    }
    static JexoStoreErrorMessage UnknownPurchaseError() {
        return {UnknownPurchaseErrorCode, "Unknown purchase error."};
    }
    static JexoStoreErrorMessage EmptyProductsResult() {
        return {EmptyProductsResultErrorCode, "Empty products result"};
    }

    static void Describe(auto& fields) {
        fields.template Class<JexoStoreErrorMessage>();
        fields("errorCode", &JexoStoreErrorMessage::errorCode, Public);
        fields("errorDescription", &JexoStoreErrorMessage::errorDescription, Public);
    }
};

}  // namespace vellicor::platform
