#pragma once

#include <optional>
#include <vector>

#include "devtools/menu/PirkDispatcher.h"
#include "engine/Log.h"

// The values that pages show. A value calls its callback only when it differs from what it reported last.
namespace vellicor::devtools {

class IPirkValueUpdatable : public Object {
public:
    virtual void ForceValueChanged() = 0;  // reports the value even if it is unchanged
    virtual void RemoveCallback() = 0;
    virtual void Update() = 0;
};

using PirkValueList = std::vector<std::shared_ptr<IPirkValueUpdatable>>;

// Calls a method of each value. One that fails leaves the others shown and up to date.
inline void ForEachValue(const PirkValueList& values, void (IPirkValueUpdatable::*method)()) {
    for (const auto& value : PirkValueList(values)) Contain([&] { (value.get()->*method)(); });
}

template <class T>
class IPirkValue : public IPirkValueUpdatable {
public:
    using Callback = std::function<void(const T& value, bool original)>;

    virtual T GetValue() = 0;
    virtual bool IsOriginal() const = 0;
    virtual bool EqualsPrev(const T& value) const = 0;
    virtual IPirkValue* OnChangedCallback(Callback callback) = 0;
};

// A value that the menu measures itself. A derived class only needs GetValue.
template <class T>
class PirkValueBase : public IPirkValue<T> {
public:
    using typename IPirkValue<T>::Callback;

    bool IsOriginal() const override { return true; }
    bool EqualsPrev(const T& value) const override { return value == PrevValue; }
    virtual bool ResetGetterDataCache() { return true; }

    IPirkValue<T>* OnChangedCallback(Callback callback) override {
        _changed = std::move(callback);
        IsHasPrev = false;
        return this;
    }
    void RemoveCallback() override { _changed = nullptr; }
    void ForceValueChanged() override {
        IsHasPrev = false;
        Update();
    }
    void Update() override {
        const T value = this->GetValue();
        Report(value, IsOriginal());
    }

    // The list then shares the ownership of this value.
    PirkValueBase* Attach(PirkValueList& values) {
        values.push_back(Shared(this));
        return this;
    }

protected:
    void Report(const T& value, bool original) {
        if (IsHasPrev && EqualsPrev(value)) return;
        PrevValue = value;
        IsHasPrev = true;
        if (const Callback changed = _changed) changed(value, original);
    }

    bool IsHasPrev = false;
    T PrevValue{};

private:
    Callback _changed;
};

// Returns the T that the data holds, or nullopt. For an optional T, the data may also hold the bare value.
template <class T>
std::optional<T> Unboxed(const std::any& data) {
    if (const T* value = std::any_cast<T>(&data)) return std::optional<T>(std::in_place, *value);
    if constexpr (requires(T maybe) { maybe.has_value(); }) {
        using Bare = typename T::value_type;
        if (const Bare* value = std::any_cast<Bare>(&data)) return std::optional<T>(std::in_place, *value);
    }
    return std::nullopt;
}

// A value that is read from, and written to, a key of the dispatcher.
template <class T>
class PirkExternalValue : public PirkValueBase<T> {
public:
    using typename IPirkValue<T>::Callback;

    explicit PirkExternalValue(std::string key, T undefined = {})
        : _key(std::move(key)), _undefined(std::move(undefined)) {}

    const T& Undefined() const { return _undefined; }  // stands in while nobody offers a value
    T GetValue() override {
        std::any data;
        PirkDispatcher::GetData(_key, data, _original);
        const std::optional<T> value = Unboxed<T>(data);
        if (!value) _original = false;
        return value.value_or(_undefined);
    }
    void SetValue(const T& value) { PirkDispatcher::SetData(_key, value); }
    bool IsOriginal() const override { return _original; }  // as of the last GetValue

    IPirkValue<T>* OnChangedCallback(Callback callback) override {
        RemoveCallback();
        PirkDispatcher::AddListener(_key, this, [this](const std::any& data, bool original) {
            this->Report(Unboxed<T>(data).value_or(_undefined), original);
        });
        return PirkValueBase<T>::OnChangedCallback(std::move(callback));
    }
    void RemoveCallback() override { PirkDispatcher::RemoveListener(_key, this); }
    // While nobody offers a value, this reports nothing.
    void ForceValueChanged() override {
        this->IsHasPrev = false;
        PirkDispatcher::ForceDataChanged(_key);
    }
    void Update() override { PirkDispatcher::Update(_key); }
    bool ResetGetterDataCache() override { return PirkDispatcher::ResetGetterDataCache(_key); }

private:
    std::string _key;
    T _undefined;
    bool _original = false;
};

// Offers a value under a key of the dispatcher. Create it with make_shared, then call AttachToDispatcher.
template <class T>
class PirkExternalData : public Object, public virtual IPirkDataGetter, public IPirkDataSetter {
public:
    PirkExternalData(std::string key, std::function<T()> getValue, std::function<bool()> isOriginal = {},
                     std::function<bool(const T&)> setValue = {})
        : _key(std::move(key)),
          _getValue(std::move(getValue)),
          _isOriginal(std::move(isOriginal)),
          _setValue(std::move(setValue)) {}

    void AttachToDispatcher() {
        PirkDispatcher::AddGetter(_key, Shared(this));
        PirkDispatcher::AddSetter(_key, Shared(this));
    }
    void DetachFromDispatcher() {
        const auto heldDuringCall = Shared(this);
        PirkDispatcher::RemoveGetter(_key, *this);
        PirkDispatcher::RemoveSetter(_key);
    }

    // Tells the listeners the current value.
    void Emit() {
        std::any data;
        bool original = false;
        if (GetData(data, original) && _dataChanged) _dataChanged(_key, data, original);
    }

    bool GetData(std::any& data, bool& original) override {
        data = _getValue();
        original = !_isOriginal || _isOriginal();
        return true;
    }
    bool SetData(const std::any& data) override {
        const std::optional<T> value = Unboxed<T>(data);
        return _setValue && value && _setValue(*value);
    }
    bool ResetGetterDataCache() override { return true; }
    void SetCallback(Callback dataChanged) override { _dataChanged = std::move(dataChanged); }
    void RemoveCallback() override { _dataChanged = nullptr; }

private:
    std::string _key;
    std::function<T()> _getValue;
    std::function<bool()> _isOriginal;
    std::function<bool(const T&)> _setValue;
    Callback _dataChanged;
};

// Delivers its value again at every poll.
template <class T>
class PirkExternalDataUpdatable : public PirkExternalData<T>, public IPirkDataGetterUpdatable {
public:
    using PirkExternalData<T>::PirkExternalData;
    void UpdateData() override { this->Emit(); }
};

}  // namespace vellicor::devtools
