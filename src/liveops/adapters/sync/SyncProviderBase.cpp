/*
 * Runs each sync call as a chain of guarded steps on a model made for that call: collect then
 * serialize on the way out, deserialize then apply on the way in. A step that throws a standard
 * exception is reported under the data key and ends the chain.
 */
#include "liveops/adapters/sync/SyncProviderBase.h"

#include <fmt/format.h>

#include "app/common/EDebugUtils.h"
#include "engine/Log.h"

namespace vellicor::adapters {

storage::Bytes SyncProviderBase::GetData() {
    const std::unique_ptr<SyncModelBase> model = CreateModel();
    storage::Bytes bytes;
    // Serialize runs only after a successful Collect; a failure in either leaves the result empty.
    if (TryStep("Collect", [&] { model->Collect(); })) TryStep("Serialize", [&] { bytes = model->Serialize(); });
    return bytes;
}

void SyncProviderBase::SetData(storage::ByteView bytes, bool, int16_t version, std::string& mergeDataErrorMessage) {
    // With _version 1, a record of version 2 stops here, while 1 and 0 go on to TryDeserialize.
    if (version > _version) {
        mergeDataErrorMessage = fmt::format(
            "Attempt to sync modern version of data({0}) to old model({1}) is not valid", version, _version);
        return SendModernVersionAnalytics(mergeDataErrorMessage);
    }
    mergeDataErrorMessage.clear();
    std::unique_ptr<IAppliable> received;
    TryStep("Deserialize", [&] { received = TryDeserialize(bytes, version, mergeDataErrorMessage); });
    if (received) TryStep("Apply", [&] { received->Apply(); });
}

bool SyncProviderBase::TryStep(const char* step, const Action& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        Report(fmt::format("{} fail {} data: {}+{}", step, _dataKey, Demangled(typeid(error).name()), error.what()));
        return false;
    }
}

void SyncProviderBase::SendModernVersionAnalytics(const std::string& errorMessage) {
    // The flag is raised by the first refusal, so a provider reports a later version once in its
    // lifetime.
    if (!std::exchange(_isAnalyticsSent, true)) Report(errorMessage);
}

void SyncProviderBase::Report(const std::string& message) {
    app::EDebugUtils::LogToLocalAndAnalytics("sync", _dataKey, message, app::GameHandledReason::invalid_value);
}

}  // namespace vellicor::adapters
