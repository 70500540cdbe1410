#pragma once

#include <memory>
#include <mutex>
#include <typeindex>
#include <unordered_map>
#include <utility>
#include <vector>

namespace vellicor::engine {

// Holds what would be static variables if a process ran only one application: one object of each type, created on first
// use. The objects are destroyed in reverse order of creation. Any thread may call Get.
class RunState {
public:
    RunState() = default;
    ~RunState() { Clear(); }
    RunState(const RunState&) = delete;
    RunState& operator=(const RunState&) = delete;

    template <class T>
    T& Get() {
        std::lock_guard lock(_mutex);
        auto found = _objects.find(typeid(T));
        if (found != _objects.end()) return *static_cast<T*>(found->second);
        auto made = std::make_shared<T>();  // the constructor may ask for other objects
        _objects.emplace(typeid(T), made.get());
        _order.emplace_back(typeid(T), made);
        return *made;
    }
    // While an object is being destroyed, it can still be looked up, and its destructor may look up others.
    void Clear() {
        std::unique_lock lock(_mutex);
        while (!_order.empty()) {
            auto [type, object] = std::move(_order.back());
            _order.pop_back();
            lock.unlock();  // the destructor may wait for a thread that still asks for something
            object.reset();
            lock.lock();
            _objects.erase(type);
        }
    }

private:
    std::recursive_mutex _mutex;
    std::unordered_map<std::type_index, void*> _objects;
    std::vector<std::pair<std::type_index, std::shared_ptr<void>>> _order;
};

}  // namespace vellicor::engine
