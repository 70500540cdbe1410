/*
 * Joins several containers into one. Registering a container lists it and passes its two events on
 * through this object's own, so whoever subscribes here hears of services from each registered
 * container. Look-ups ask the containers in the order of registration. Unregistering undoes both
 * the listing and the subscriptions.
 */
#include "core/di/GlobalContext.h"

#include <algorithm>

#include "core/di/Exceptions.h"

namespace vellicor::core {

namespace {

const IContext* NotNone(const IContext* context) {
    if (!context) throw std::invalid_argument("context is null");
    return context;
}

}  // namespace

void GlobalContext::RegisterContext(const std::shared_ptr<IContext>& context) {
    // A container registered twice would be listed twice and have its events passed on twice.
    if (IsContextRegistered(NotNone(context.get()))) {
        throw EMultipleContextException(ServiceType::OfObject(*ObjectOf(context.get())));
    }
    _contexts.push_back(context);
    context->TypeBound.Add(this, &GlobalContext::OnTypeBound);
    context->ObjectInitialized.Add(this, &GlobalContext::OnObjectInitialized);
    // Nobody here heard of the types bound before the registration, so they are announced now. The
    // container is already listed, so a subscriber can look the service up at once.
    for (const ServiceType& type : context->GetBoundTypes()) TypeBound(type);
}

bool GlobalContext::UnregisterContext(const IContext* context) {
    NotNone(context);
    auto found = std::ranges::find(_contexts, context, [](const auto& held) { return held.get(); });
    if (found == _contexts.end()) return false;
    // The list may hold the last reference, and the events are still needed after the erase.
    std::shared_ptr<IContext> removed = *found;
    _contexts.erase(found);
    removed->TypeBound.Remove(this, &GlobalContext::OnTypeBound);
    removed->ObjectInitialized.Remove(this, &GlobalContext::OnObjectInitialized);
    return true;
}

bool GlobalContext::IsContextRegistered(const IContext* context) const {
    return std::ranges::any_of(_contexts, [&](const auto& held) { return held.get() == context; });
}

ServiceTypes GlobalContext::GetBoundTypes() const {
    // A type bound in two containers appears twice.
    ServiceTypes types;
    for (const auto& context : _contexts) {
        for (const ServiceType& type : context->GetBoundTypes()) types.push_back(type);
    }
    return types;
}

std::shared_ptr<Object> GlobalContext::GetInstanceOfType(const ServiceType& type) {
    // A lazy service that is made by this may register further containers.
    for (size_t i = 0; i < _contexts.size(); ++i) {
        // The index and this copy stay valid if the vector grows during the call.
        std::shared_ptr<IContext> context = _contexts[i];
        if (std::shared_ptr<Object> object = context->GetInstanceOfType(type)) return object;
    }
    return nullptr;
}

}  // namespace vellicor::core
