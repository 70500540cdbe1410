#pragma once

#include "platform/store/StoreMessages.h"
#include "platform/transport/WrapperSaveHelper.h"

namespace vellicor::platform {

// The purchases of consumables that were delivered, so that none is delivered twice. Kept between runs; it only grows.
class ConsumedProducts {
public:
    explicit ConsumedProducts(std::shared_ptr<const ProductsHandler> products);

    // Returns false if the disk didn't take it; calling this again then tries once more.
    bool SaveConsumedProduct(const std::shared_ptr<IapResultItemAndroid>& purchase);
    // The purchases that were not delivered yet.
    IapResultList GetProducts(const TransactionResultAndroid& result) const;

private:
    bool Holds(const IapResultItemAndroid& purchase) const;
    void Save();

    WrapperSaveHelper _saveHelper{0};
    std::shared_ptr<const ProductsHandler> _products;
    TransactionResultAndroid _consumed;
    bool _isSaved = true;
};

}  // namespace vellicor::platform
