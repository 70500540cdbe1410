#pragma once

#include "core/di/GlobalContext.h"
#include "core/di/MonoContextBase.h"

namespace vellicor::core {

// The application's composition root, and the way to every service. Its subclass binds the services that live for the
// whole run. It is initialised with its node or at the first look-up, whichever comes first, and survives every change
// of scene. If no scene contains one, the first look-up creates it from the template "ProjectContext".
//
//     Ref<IAdsManager> ads = ProjectContext::GetInstance<IAdsManager>();
class ProjectContext : public MonoContextBase {
public:
    static constexpr const char* Tag = "[context]";

    static void Describe(auto& fields) { fields.template Class<ProjectContext, MonoContextBase>(); }

    // Returns null if no container has the service.
    template <class T>
    static Ref<T> GetInstance() {
        InitializeStatic();
        return GetGlobalContext().GetInstance<T>();
    }
    // Does the same, but never creates or initialises the project context.
    template <class T>
    static Ref<T> TryGetInstance() {
        return GetGlobalContext().GetInstance<T>();
    }
    template <class... T>
    static std::shared_ptr<IStoppable> AddCallback(std::type_identity_t<std::function<void(Ref<T>...)>> callback,
                                                   bool onlyBind = false) {
        // Whoever waits for several services doesn't bring up the project context.
        if constexpr (sizeof...(T) == 1) InitializeStatic();
        return GetGlobalContext().AddCallback<T...>(std::move(callback), onlyBind);
    }

    static GlobalContext& GetGlobalContext() { return App().Shared<GlobalContext>(); }
    static bool IsContextRegistered(const IContext* context) { return GetGlobalContext().IsContextRegistered(context); }
    static void RegisterContext(const std::shared_ptr<IContext>& context);
    static bool UnregisterContext(const IContext* context) { return GetGlobalContext().UnregisterContext(context); }
    static bool IsProjectContext();

    void OnCreated() override { InitializeProject(); }

private:
    static void InitializeStatic();
    void InitializeProject();
};

}  // namespace vellicor::core
