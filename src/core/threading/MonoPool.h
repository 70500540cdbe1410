#pragma once

#include <algorithm>
#include <concepts>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/Node.h"

namespace vellicor::core {

namespace detail {

// Those below a node, inactive ones too.
template <class T>
std::vector<T*> PoolItemsBelow(Node* parent) {
    std::vector<T*> items = parent->GetAllInChildren<T>(true);
    std::erase_if(items, [&](T* item) { return item->GetNode() == parent; });
    return items;
}

template <class T>
T* CopyPoolItem(const Ref<T>& objectTemplate, Node* parent) {
    return objectTemplate->GetNode()->Copy(parent)->template Get<T>();
}

template <class T>
bool Holds(const std::vector<Ref<T>>& list, const T* item) {
    return std::ranges::any_of(list, [&](const Ref<T>& held) { return held == item; });
}

}  // namespace detail

// Components for reuse, each with its whole node: copies of a template, switched off while they wait. A node that is
// switched off ends its routines. Items that were destroyed meanwhile are passed over.
template <class T>
class MonoPool {
public:
    // With `cacheInChildren`, what hangs below the parent already goes into the pool, the first one on top.
    MonoPool(T* objectTemplate, Node* parent, bool cacheInChildren = false)
        : _objectTemplate(objectTemplate), _parent(parent) {
        if (!objectTemplate) throw std::invalid_argument("objectTemplate is null");
        if (!parent || !cacheInChildren) return;
        std::vector<T*> items = detail::PoolItemsBelow<T>(parent);
        for (auto item = items.rbegin(); item != items.rend(); ++item) {
            _pool.emplace_back(*item);
            (*item)->GetNode()->SetActive(false);
        }
    }

    T* GetObject(Node* parent, const std::string& name, bool isActivateGO) {
        T* item = nullptr;
        while (!item && !_pool.empty()) {
            item = _pool.back().Get();
            _pool.pop_back();
        }
        if (item) {
            item->GetNode()->SetParent(parent, false);
        } else {
            item = detail::CopyPoolItem(_objectTemplate, parent);
        }
        if (!name.empty()) item->GetNode()->SetName(name);
        if (isActivateGO) item->GetNode()->SetActive(true);
        return item;
    }
    T* GetObject(const std::string& name, bool isActivateGO) { return GetObject(_parent.Get(), name, isActivateGO); }
    T* GetObject(bool isActivate) { return GetObject(_parent.Get(), {}, isActivate); }

    void ReturnToPool(T* item) {
        if (!item || detail::Holds(_pool, item)) return;
        _pool.emplace_back(item);
        item->GetNode()->SetActive(false);
    }
    void ReturnToPool(const std::vector<T*>& items) {
        for (T* item : items) ReturnToPool(item);
    }

private:
    std::vector<Ref<T>> _pool;
    Ref<T> _objectTemplate;
    Ref<Node> _parent;
};

// The same, knowing also the items that are in use, in the order in which they were handed out.
template <class T>
class MonoPoolExtended {
public:
    // With `dontDisable`, what hangs below the parent and is active counts as in use.
    MonoPoolExtended(T* objectTemplate, Node* parent, bool cacheInChildren = false, bool dontDisable = false)
        : _objectTemplate(objectTemplate), _parent(parent) {
        if (!objectTemplate) throw std::invalid_argument("objectTemplate is null");
        if (!parent || !cacheInChildren) return;
        for (T* item : detail::PoolItemsBelow<T>(parent)) {
            bool inUse = dontDisable && item->GetNode()->ActiveSelf();
            (inUse ? _active : _pool).emplace_back(item);
            if (!inUse) item->GetNode()->SetActive(false);
        }
    }

    const std::vector<Ref<T>>& Active() const { return _active; }
    T* ObjectTemplate() const { return _objectTemplate.Get(); }

    // A new item gets the name; one that waited keeps its own.
    T* GetObject(const std::string& name, bool isActivate) {
        T* item = nullptr;
        while (!item && !_pool.empty()) {
            item = _pool.back().Get();
            _pool.pop_back();
        }
        if (!item) {
            item = detail::CopyPoolItem(_objectTemplate, _parent.Get());
            if (!name.empty()) item->GetNode()->SetName(name);
        }
        if (isActivate) item->GetNode()->SetActive(true);
        _active.emplace_back(item);
        return item;
    }
    T* GetObject(bool isActivate) { return GetObject(std::string(), isActivate); }
    // The item in use at a place, or another one when there are fewer.
    T* GetObject(std::same_as<bool> auto isActive, int index) {
        DropDestroyed();
        return index >= 0 && index < static_cast<int>(_active.size()) ? _active[static_cast<size_t>(index)].Get()
                                                                      : GetObject(isActive);
    }

    void ReturnToPool(T* item) {
        if (!item || detail::Holds(_pool, item)) return;
        _pool.emplace_back(item);
        item->GetNode()->SetActive(false);
        std::erase_if(_active, [&](const Ref<T>& held) { return held == item; });
    }
    // All but the first ones, from the last back.
    void ReturnToPool(int restCount) {
        DropDestroyed();
        auto rest = static_cast<size_t>(std::max(restCount, 0));
        for (size_t count = _active.size(); count > rest; count = std::min(count - 1, _active.size())) {
            ReturnToPool(_active[count - 1].Get());
        }
    }
    void ReturnToPool(const std::vector<T*>& items) {
        for (T* item : items) ReturnToPool(item);
    }

private:
    void DropDestroyed() {
        std::erase_if(_active, [](const Ref<T>& item) { return !item; });
    }

    std::vector<Ref<T>> _pool, _active;
    Ref<T> _objectTemplate;
    Ref<Node> _parent;
};

}  // namespace vellicor::core
