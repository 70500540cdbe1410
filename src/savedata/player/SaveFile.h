#pragma once

#include "savedata/player/BinaryDataFacadeDecorator.h"
#include "savedata/player/SaveDataStorage.h"

namespace vellicor::savedata {

// One save file: its record, read when it is first asked for and written whole by Write.
template <class TContainer>
class SaveDataWrapper : public storage::LazyDataWrapper<TContainer> {
public:
    // As the cloud keeps the record; empty when it can't be written.
    storage::Bytes GetBytes() { return Serialize(this->Data()); }

protected:
    bool TryDeserialize(storage::ByteView bytes, std::shared_ptr<TContainer>& data) override {
        return BinaryDataFacadeDecorator::TryDeserialize(bytes, data);
    }
    storage::Bytes Serialize(const std::shared_ptr<TContainer>& data) override {
        return BinaryDataFacadeDecorator::Serialize(data);
    }
};

// What a save file's own wrapper derives from. It says the file's name, and what a new record holds beyond the values
// that its constructor gives:
//
//     class TooltipDataWrapper final : public SaveFile<TooltipDataWrapper, TooltipDataContainer> {
//     public:
//         static constexpr const char* FileName = "tooltip_data";
//
//     protected:
//         void FillNewData(TooltipDataContainer& data) override { data.NextTooltipShowAt = 2; }
//     };
//     std::shared_ptr<TooltipDataWrapper> tooltip = TooltipDataWrapper::Create(storage);
template <class TWrapper, class TContainer>
class SaveFile : public SaveDataWrapper<TContainer> {
public:
    static std::shared_ptr<TWrapper> Create(SaveDataStorage& storage) {
        return storage.CreateWrapper<TWrapper>(TWrapper::FileName);
    }

protected:
    virtual void FillNewData(TContainer& data) {}
    std::shared_ptr<TContainer> Create() final {
        auto data = std::make_shared<TContainer>();
        FillNewData(*data);
        return data;
    }
};

// Base of what keeps one save file for a feature: it changes Data and saves.
template <class TContainer, class TWrapper>
class StoredDataController : public Object {
protected:
    explicit StoredDataController(std::shared_ptr<TWrapper> wrapper) : _wrapper(std::move(wrapper)) {}
    explicit StoredDataController(SaveDataStorage& storage) : StoredDataController(TWrapper::Create(storage)) {}

    TContainer& Data() { return *_wrapper->Data(); }
    void Save() { _wrapper->Write(); }
    void Delete() { _wrapper->Delete(); }

    std::shared_ptr<TWrapper> _wrapper;
};

}  // namespace vellicor::savedata
