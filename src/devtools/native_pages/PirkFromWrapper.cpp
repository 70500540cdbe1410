/*
 * Keeps a cached native value and passes it to the dispatcher's readers, refreshing it on
 * DataChanged and after an accepted write.
 */
#include "devtools/native_pages/PirkFromWrapper.h"

#include "engine/Log.h"

namespace vellicor::devtools {

PirkFromWrapper* PirkFromWrapper::SetGetter(std::function<std::any()> getter) {
    _getter = std::move(getter);
    // Fills the cache before the dispatcher gets the entry, so its first reader finds a value.
    ResetGetterDataCache();
    PirkDispatcher::AddGetter(_key, Shared(this));
    return this;
}

PirkFromWrapper* PirkFromWrapper::SetOriginal(std::function<bool()> isOriginal) {
    _isOriginal = std::move(isOriginal);
    _wasOriginal = IsOriginal();
    return this;
}

PirkFromWrapper* PirkFromWrapper::SetSetter(std::function<bool(const std::any&)> setter) {
    _setter = std::move(setter);
    PirkDispatcher::AddSetter(_key, Shared(this));
    return this;
}

void PirkFromWrapper::DataChanged() {
    if (ResetGetterDataCache() && _dataChanged) _dataChanged(_key, _value, _wasOriginal);
}

bool PirkFromWrapper::GetData(std::any& data, bool& original) {
    // Data may be empty although the result is true: that tells only that a getter exists.
    data = _value;
    original = _getter && _wasOriginal;
    return static_cast<bool>(_getter);
}

bool PirkFromWrapper::ResetGetterDataCache() {
    if (!_getter) return false;
    // Cleared first, so a getter that throws leaves no stale value behind.
    _value.reset();
    Contain([this] { _value = _getter(); });  // what the device can't tell is absent, and keeps no other value away
    _wasOriginal = IsOriginal();
    return true;
}

bool PirkFromWrapper::SetData(const std::any& data) {
    if (!_setter || !_setter(data)) return false;
    DataChanged();
    return true;
}

}  // namespace vellicor::devtools
