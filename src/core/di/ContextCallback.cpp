/*
 * Waits for services that may not exist yet. A single wait looks its type up and, if nothing is
 * bound, listens to the context's TypeBound; the object then goes through Take, which may listen
 * for Initialized as well, and ends in Finish, which hands it over. The group wait starts one
 * single wait per type and calls its target when none is missing. Callbacks may run before
 * StartResolving returns.
 */
#include "core/di/ContextCallback.h"

namespace vellicor::core {

void ContextCallback::StartResolving() {
    if (std::shared_ptr<Object> object = _context->GetInstanceOfType(_type)) return Take(object);
    _waitsForContext = true;
    // The captured self keeps this object alive for as long as the subscription exists.
    _context->TypeBound.AddCall(this,
                                [this, self = shared_from_this()](const ServiceType& type) { OnTypeBound(type); });
}

void ContextCallback::OnTypeBound(const ServiceType& type) {
    if (!_waitsForContext || !(type == _type)) return;
    _waitsForContext = false;
    _context->TypeBound.RemoveAll(this);
    Take(_context->GetInstanceOfType(_type));
}

void ContextCallback::Take(const std::shared_ptr<Object>& object) {
    auto* service = dynamic_cast<IEInitialize*>(object.get());
    // An object that doesn't implement IEInitialize has nothing to wait for and counts as ready.
    if (_onlyBind || !service || service->IsInitialized()) return Finish(object);
    _object = service;
    service->Initialized.AddCall(this, [this, self = shared_from_this()](IEInitialize&) { OnObjectInitialized(); });
}

void ContextCallback::OnObjectInitialized() {
    if (!_object) return;
    _object->Initialized.RemoveAll(this);
    auto* object = const_cast<Object*>(ObjectOf(_object.Get()));
    _object = nullptr;
    Finish(object->shared_from_this());
}

void ContextCallback::Finish(const std::shared_ptr<Object>& object) {
    // The callback is emptied before it runs, so a repeated arrival finds nothing to call.
    if (Ready ready = std::exchange(_ready, nullptr)) ready(object);
}

void ContextCallback::Stop() {
    // Removing a subscription may release the last reference to this object, which the captured
    // self holds.
    std::shared_ptr<Object> keep = shared_from_this();
    _ready = nullptr;
    if (std::exchange(_waitsForContext, false) && _context) _context->TypeBound.RemoveAll(this);
    if (_object) _object->Initialized.RemoveAll(this);
    _object = nullptr;
}

void DelegateContextCallback::StartResolving() {
    // The full count is set before any wait starts. Counting up in the loop would reach zero after
    // the first service that is found at once.
    _missing = _types.size();
    _arguments.resize(_missing);
    auto self = Shared(this);
    for (size_t i = 0; i < _types.size() && _target; ++i) {
        auto ready = [self, i](const std::shared_ptr<Object>& object) { self->Take(i, object); };
        auto wait = std::make_shared<ContextCallback>(*_context, _types[i], ready, _onlyBind);
        _waits.push_back(wait);
        wait->StartResolving();
    }
    // Without types no wait would ever call Take.
    if (_types.empty()) TryInvoke();
}

void DelegateContextCallback::Take(size_t index, const std::shared_ptr<Object>& object) {
    // The index keeps the order of the request. If the second of two services arrives first, it
    // fills slot 1 and _missing drops to 1; the first then fills slot 0 and the target is called.
    _arguments[index] = object;
    --_missing;
    TryInvoke();
}

void DelegateContextCallback::TryInvoke() {
    if (_missing > 0 || !_target) return;
    Target target = std::exchange(_target, nullptr);
    target(std::exchange(_arguments, {}));
}

void DelegateContextCallback::Stop() {
    _target = nullptr;
    for (const auto& weak : std::exchange(_waits, {})) {
        if (auto wait = weak.lock()) wait->Stop();
    }
}

}  // namespace vellicor::core
