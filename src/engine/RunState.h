#pragma once

#include <memory>
#include <mutex>
#include <typeindex>
#include <unordered_map>
#include <utility>
#include <vector>

namespace vellicor::engine {

// What would be static, were there only one run in a process: one object of a type, made at its first use. Objects end
// in reverse order of their making. From any thread.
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
        auto made = std::make_shared<T>();  // which may ask for others
        _objects.emplace(typeid(T), made.get());
        _order.emplace_back(typeid(T), made);
        return *made;
    }
    // An object that ends may still be asked for, and may ask for others.
    void Clear() {
        while (!_order.empty()) {
            auto [type, object] = std::move(_order.back());
            _order.pop_back();
            object.reset();
            _objects.erase(type);
        }
    }

private:
    std::recursive_mutex _mutex;
    std::unordered_map<std::type_index, void*> _objects;
    std::vector<std::pair<std::type_index, std::shared_ptr<void>>> _order;
};

}  // namespace vellicor::engine
