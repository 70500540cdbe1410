#pragma once

#include "economy/purchases/PurchaseItem.h"
#include "engine/Object.h"

namespace vellicor::economy {

struct IapEconomyPurchaseErrorMessage {
    std::string Message;
    std::optional<int> StoreErrorCode;  // set if the device's store has reported the failure

    std::string ToString() const {
        return StoreErrorCode ? "StoreErrorCode " + std::to_string(*StoreErrorCode) + ": " + Message : Message;
    }
};

struct IapEconomyPurchaseResult {
    PurchaseItem::Pointer Item;
    std::optional<IapEconomyPurchaseErrorMessage> ErrorMessage;

    bool IsSuccess() const { return !ErrorMessage; }
};

// A window that takes no input while a purchase that it started is running.
class IPurchaseAwaiter {
public:
    virtual ~IPurchaseAwaiter() = default;
    virtual bool IsAwaiting() const = 0;
    virtual void Await() = 0;
    virtual void Release() = 0;
};

// The end of a purchase, which may have come already. It has one listener.
class PurchaseTask {
public:
    using Pointer = std::shared_ptr<PurchaseTask>;
    using Listener = std::function<void(const IapEconomyPurchaseResult&)>;

    const std::optional<IapEconomyPurchaseResult>& Result() const { return _result; }

    void SetAwaiter(Ref<IPurchaseAwaiter> awaiter) { _awaiter = std::move(awaiter); }
    // Returns true if a window has waited for the end and was closed meanwhile.
    bool WasLeft() const { return _awaiter && !(*_awaiter && (*_awaiter)->IsAwaiting()); }

    // Lets the window take input again, though the end may still come.
    void ReleaseAwaiter() const {
        if (_awaiter && *_awaiter) (*_awaiter)->Release();
    }

    // Calls the listener once: now if the purchase has ended, and otherwise when it does.
    void Then(Listener listener) {
        if (_result) return listener(*_result);
        _listener = std::move(listener);
    }
    // Only the first result counts.
    void Complete(IapEconomyPurchaseResult result) {
        if (_result) return;
        _result = std::move(result);
        if (const Listener listener = std::exchange(_listener, {})) listener(*_result);
    }

private:
    std::optional<IapEconomyPurchaseResult> _result;
    std::optional<Ref<IPurchaseAwaiter>> _awaiter;
    Listener _listener;
};

}  // namespace vellicor::economy
