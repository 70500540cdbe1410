#pragma once

#include <string>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::app {

// One unit of a consumable product that the player has paid for.
struct PaidPurchase {
    std::string ProductId;  // the game's own id
    std::string OrderId;    // unique for each payment; empty if the store has named none
    bool operator==(const PaidPurchase&) const = default;

    static void Describe(auto& fields) {
        fields.template Class<PaidPurchase>(ClassId(2));
        fields("ProductId", &PaidPurchase::ProductId, At(0));
        fields("OrderId", &PaidPurchase::OrderId, At(1));
    }
};

// A feature that sells consumables.
class IInAppRestoreHandler {
public:
    virtual ~IInAppRestoreHandler() = default;
    // Returns true once the goods are saved, and false for a product that it can't deliver now. What it saves counts as
    // one save with the purchase's end. A full disk may break that, and then the purchase is offered again; so save its
    // order id with the goods, and accept a known id without crediting.
    virtual bool TryRestore(const PaidPurchase& purchase) = 0;
};

// Keeps each paid consumable on the disk until a feature has delivered it. It is the only way by which consumables reach
// the player, whether a screen is waiting for the purchase or the payment arrives days later.
class InAppRestoreController : public Object {
public:
    explicit InAppRestoreController(storage::LocalStorage& storage);

    // Offers the kept purchases to the handler at once, and later ones as they come.
    void AddHandler(const Ref<IInAppRestoreHandler>& handler);
    // Saves the purchase and offers it to the handlers. An order that was kept before is ignored.
    void KeepUnfinished(const PaidPurchase& purchase);
    // Offers the kept purchases to this handler again, newest first.
    void RetryCached(IInAppRestoreHandler& handler);

    const std::vector<PaidPurchase>& Unfinished() const;

private:
    class DataWrapper;

    Ref<storage::LocalStorage> _storage;
    std::shared_ptr<DataWrapper> _wrapper;
    std::vector<Ref<IInAppRestoreHandler>> _handlers;
    std::vector<PaidPurchase> _beingOffered;  // a handler may call back into this class
};

}  // namespace vellicor::app
