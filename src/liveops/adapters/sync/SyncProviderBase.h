#pragma once

#include "liveops/adapters/sync/SyncModels.h"
#include "savedata/sync/ISyncDataProvider.h"

namespace vellicor::adapters {

// A provider that works through a new model in every call. It refuses records of a later data version, and reports what
// a model throws instead of passing it on. A provider with older formats overrides TryDeserialize to tell them apart.
class SyncProviderBase : public savedata::ISyncDataProvider {
public:
    SyncProviderBase(std::string dataKey, int16_t dataVersion) : _dataKey(std::move(dataKey)), _version(dataVersion) {}

    std::string DataKey() const final { return _dataKey; }
    int16_t DataVersion() const final { return _version; }
    storage::Bytes GetData() final;
    void SetData(storage::ByteView bytes, bool isNewest, int16_t version, std::string& mergeDataErrorMessage) final;

protected:
    virtual std::unique_ptr<SyncModelBase> CreateModel() = 0;
    // To refuse the record, it sets the message and returns null.
    virtual std::unique_ptr<IAppliable> TryDeserialize(storage::ByteView bytes, int16_t version,
                                                       std::string& deserializeMessageError) = 0;

private:
    bool TryStep(const char* step, const Action& work);
    void SendModernVersionAnalytics(const std::string& errorMessage);
    void Report(const std::string& message);

    std::string _dataKey;
    int16_t _version;
    bool _isAnalyticsSent = false;
};

// The provider of a SyncModelBinaryBase whose constructor takes the services that it works on.
template <class Model, class InitData>
class SyncProviderBinaryBaseGeneric : public SyncProviderBase {
public:
    SyncProviderBinaryBaseGeneric(std::string dataKey, int16_t dataVersion, InitData initData)
        : SyncProviderBase(std::move(dataKey), dataVersion), _modelInitData(std::move(initData)) {}

protected:
    std::unique_ptr<SyncModelBase> CreateModel() override { return std::make_unique<Model>(_modelInitData); }
    std::unique_ptr<IAppliable> TryDeserialize(storage::ByteView bytes, int16_t, std::string&) override {
        auto model = std::make_unique<Model>(_modelInitData);
        model->Data.assign(bytes.begin(), bytes.end());
        return model;
    }

private:
    InitData _modelInitData;
};

}  // namespace vellicor::adapters
