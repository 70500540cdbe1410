#include "devtools/menu/pages/PirkAdjustId.h"

#include <utility>

#include "devtools/menu/PirkMonitors.h"
#include "engine/Application.h"
#include "engine/MainThread.h"
#include "platform/transport/AndroidInvoker.h"
#include "platform/transport/JexoDispatcher.h"

namespace vellicor::devtools {

namespace {

// Receives the native side's answer. A newer request replaces the one that waits.
class PirkAdjustIdReceiver : public Object, public platform::IJexoMessageListener {
public:
    using Callback = std::function<void(const std::string& id)>;

    static void Request(int64_t timeoutMs, Callback onResult) {
        auto& receiver = App().Shared<std::shared_ptr<PirkAdjustIdReceiver>>();
        if (!receiver) {
            receiver = std::make_shared<PirkAdjustIdReceiver>();
            platform::JexoDispatcher::RegisterListener(receiver.get());
        }
        receiver->_pending = std::move(onResult);
        platform::AndroidInvoker::FindClass(PirkNativeClasses::AppUtils)
            ->CallStatic("GetAdjustIdAsync", {std::string(Name), std::string(CallbackMethod), timeoutMs});
    }

    void OnNativeMessage(const std::string& message, const std::string& data) override {
        if (message != std::string(Name) + "." + CallbackMethod) return;
        App().GetMainThread().Post([self = Shared(this), data] { self->OnAdjustIdReceived(data); });
    }

private:
    static constexpr const char* Name = "PirkAdjustIdReceiver";
    static constexpr const char* CallbackMethod = "OnAdjustIdReceived";

    void OnAdjustIdReceived(const std::string& payload) {
        if (const Callback pending = std::exchange(_pending, {})) pending(payload);
    }

    Callback _pending;
};

}  // namespace

std::string PirkAdjustId::GetValue() {
    if (!std::exchange(_isRequested, true)) {
        PirkAdjustIdReceiver::Request(TimeoutMs, WhileAlive(this, &PirkAdjustId::OnAnswer));
    }
    return _id;
}

void PirkAdjustId::OnAnswer(const std::string& id) {
    _id = id;
    if (!_id.empty()) ForceValueChanged();
}

}  // namespace vellicor::devtools
