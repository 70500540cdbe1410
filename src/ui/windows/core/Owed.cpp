/*
 * Puts the action in a shared debt: calling the callback settles it, and otherwise the destructor
 * posts it to the main thread once the last copy of the callback is dropped.
 */
#include "ui/windows/core/Owed.h"

#include "engine/Application.h"
#include "engine/MainThread.h"

namespace vellicor::ui {

namespace {

struct Debt {
    Ref<const Object> Owner;
    Action Pending;

    void Settle() {
        // Emptied before the call, so neither a second call nor the destructor can run it again.
        Action action = std::exchange(Pending, {});
        if (!Owner || !action) return;
        const auto heldDuringCall = Owner->weak_from_this().lock();
        action();
    }
    ~Debt() {
        if (!Owner || !Pending) return;
        App().GetMainThread().Post(WhileAlive(Owner, std::move(Pending)));
    }
};

}  // namespace

Action Owed(const Object* owner, Action action) {
    return [debt = std::make_shared<Debt>(owner, std::move(action))] { debt->Settle(); };
}

}  // namespace vellicor::ui
