#pragma once

#include <deque>
#include <vector>

#include "core/threading/PersistentHost.h"
#include "engine/Component.h"

namespace vellicor::core {

class IEUpdate {
public:
    virtual ~IEUpdate() = default;
    virtual void EUpdate() = 0;
};

class IELateUpdate {
public:
    virtual ~IELateUpdate() = default;
    virtual void ELateUpdate() = 0;
};

// Calls many plain objects once a frame, in the order of adding. One added meanwhile is called in the same frame;
// removing takes effect at the next. An object that ends leaves by itself.
class EUpdater : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<EUpdater, Component>(); }
    static EUpdater* Instance() { return PersistentHost<EUpdater>(); }  // null without an application

    void Add(IEUpdate* object) { _updates.emplace_back(object); }
    void Remove(IEUpdate* object) { _toRemove.emplace_back(object); }

    void OnUpdate() override;

private:
    std::vector<Ref<IEUpdate>> _updates;
    std::deque<Ref<IEUpdate>> _toRemove;
};

// The same after all updates and tweens of the frame. Removing takes effect at once; one added during the walk waits
// for the next frame.
class ELateUpdater : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<ELateUpdater, Component>(); }
    static ELateUpdater* Instance() { return PersistentHost<ELateUpdater>(); }  // null without an application

    void Add(IELateUpdate* object) { _lateUpdates.emplace_back(object); }
    void Remove(IELateUpdate* object);

    void OnLateUpdate() override;

private:
    std::vector<Ref<IELateUpdate>> _lateUpdates;
};

}  // namespace vellicor::core
