#pragma once

#include <any>
#include <functional>
#include <string>

#include "devtools/menu/PirkDispatcher.h"

namespace vellicor::devtools {

// Offers a value of the native modules to the menu. Reading it is a native call, so the adapter answers from a cache
// until DataChanged. Create it with make_shared; SetGetter and SetSetter hand it to the dispatcher.
class PirkFromWrapper : public Object, public virtual IPirkDataGetter, public IPirkDataSetter {
public:
    explicit PirkFromWrapper(std::string key) : _key(std::move(key)) {}

    PirkFromWrapper* SetGetter(std::function<std::any()> getter);
    PirkFromWrapper* SetOriginal(std::function<bool()> isOriginal);
    PirkFromWrapper* SetSetter(std::function<bool(const std::any&)> setter);

    // Reads the value anew and tells the listeners, which drop it if it is unchanged.
    void DataChanged();

    bool GetData(std::any& data, bool& original) override;
    bool ResetGetterDataCache() override;
    void SetCallback(Callback dataChanged) override { _dataChanged = std::move(dataChanged); }
    void RemoveCallback() override { _dataChanged = nullptr; }
    bool SetData(const std::any& data) override;

private:
    bool IsOriginal() const { return !_isOriginal || _isOriginal(); }

    std::string _key;
    std::function<std::any()> _getter;
    std::function<bool()> _isOriginal;
    std::function<bool(const std::any&)> _setter;
    Callback _dataChanged;
    std::any _value;
    bool _wasOriginal = true;
};

// Reads its value anew whenever a page polls it.
class PirkFromWrapperUpdatable : public PirkFromWrapper, public IPirkDataGetterUpdatable {
public:
    using PirkFromWrapper::PirkFromWrapper;

    void UpdateData() override { DataChanged(); }
};

}  // namespace vellicor::devtools
