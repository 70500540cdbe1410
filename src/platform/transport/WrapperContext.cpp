/*
 * Sends the static calls of WrapperContext to one container and one data provider, which live
 * together in a struct shared through App().
 */
#include "platform/transport/WrapperContext.h"

#include "core/data/PrefsDataProvider.h"
#include "core/di/ContextBase.h"
#include "core/di/ContextCallback.h"
#include "core/json/EngineJsonProvider.h"
#include "engine/Application.h"

namespace vellicor::platform {

namespace {

struct WrapperContextOfRun {
    std::shared_ptr<ContextBase> context = std::make_shared<ContextBase>();
    PrefsDataProvider dataProvider{std::make_shared<EngineJsonProvider>()};
};

WrapperContextOfRun& OfRun() {
    return App().Shared<WrapperContextOfRun>();
}

}  // namespace

IContext& WrapperContext::Context() {
    return *OfRun().context;
}

void WrapperContext::Bind(const ServiceType& type, const std::shared_ptr<Object>& object) {
    // Uses the ContextBase member directly, as Context() exposes it only as IContext.
    OfRun().context->Bind(type, object);
}

std::shared_ptr<IStoppable> WrapperContext::Await(const ServiceType& type,
                                                  std::function<void(const std::shared_ptr<Object>&)> callback) {
    // The wait is built first and started afterwards; the same object goes back to the caller as
    // the handle that can stop it.
    auto wait = std::make_shared<ContextCallback>(Context(), type, std::move(callback), false);
    wait->StartResolving();
    return wait;
}

IDataProvider& WrapperContext::GetDataProvider() {
    return OfRun().dataProvider;
}

}  // namespace vellicor::platform
