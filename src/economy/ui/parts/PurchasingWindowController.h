#pragma once

#include "economy/purchases/PurchaseTask.h"
#include "ui/windows/core/WaitingWindowController.h"

namespace vellicor::economy {

// A window that waits for the end of its purchase. A payment that arrives after the player has left it is delivered all the
// same.
template <class View>
class PurchasingWindowController : public ui::WaitingWindowController<View>, public IPurchaseAwaiter {
public:
    bool IsAwaiting() const override { return this->IsWaiting(); }
    void Await() override { this->BeginWaiting(); }
    void Release() override { this->EndWaiting(); }
};

}  // namespace vellicor::economy
