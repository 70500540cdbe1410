/*
 * Walks two lists of references once a frame, dropping ended objects first and containing each
 * call so that one failure does not stop the rest. Both walks go by index, because a called object
 * may add others and make the vector reallocate.
 */
#include "core/threading/EUpdater.h"

#include <algorithm>

#include "core/extensions/CollectionExtensions.h"
#include "engine/Log.h"

namespace vellicor::core {

namespace {

template <class T>
void DropEnded(std::vector<Ref<T>>& list) {
    std::erase_if(list, [](const Ref<T>& item) { return !item; });
}

}  // namespace

void EUpdater::OnUpdate() {
    DropEnded(_updates);
    for (; !_toRemove.empty(); _toRemove.pop_front()) {
        // An object added twice loses one entry per Remove.
        if (const IEUpdate* object = _toRemove.front().Get()) RemoveFirst(_updates, object);
    }
    for (size_t i = 0; i < _updates.size(); ++i) {
        Ref<IEUpdate> object = _updates[i];
        if (object) Contain([&] { object->EUpdate(); });
    }
}

// A place in the walk that is emptied meanwhile is skipped.
void ELateUpdater::Remove(IELateUpdate* object) {
    auto found = std::ranges::find_if(_lateUpdates, [&](const auto& item) { return item == object; });
    // Emptied rather than erased, which keeps the places and the count of a running walk valid.
    if (found != _lateUpdates.end()) *found = nullptr;
}

void ELateUpdater::OnLateUpdate() {
    DropEnded(_lateUpdates);
    for (size_t i = 0, count = _lateUpdates.size(); i < count; ++i) {
        Ref<IELateUpdate> object = _lateUpdates[i];
        if (object) Contain([&] { object->ELateUpdate(); });
    }
}

}  // namespace vellicor::core
