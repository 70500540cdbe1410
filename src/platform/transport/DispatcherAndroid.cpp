/*
 * Passes the caller's delegate to the native side inside a NativeMessageHandler, so that a native
 * call of OnMessage becomes a call of that delegate.
 */
#include "platform/transport/DispatcherAndroid.h"

#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

namespace {

constexpr const char* DispatcherTag = "[qapp]";

class NativeMessageHandler : public INativeMessageHandler {
public:
    explicit NativeMessageHandler(JexoNativeMessageDelegate callback) : _callback(std::move(callback)) {}
    void OnMessage(const std::string& message, const std::string& data) override { _callback(message, data); }

private:
    JexoNativeMessageDelegate _callback;
};

}  // namespace

std::string DispatcherAndroid::GetModuleVersion() {
    return AndroidInvoker::GetModuleVersion(AndroidModule::EnginePlugin);
}

void DispatcherAndroid::Initialize(JexoNativeMessageDelegate callback) {
    // Only the first call registers; a later one returns here and its callback is dropped.
    if (_registered) return;
    _registered = true;
    std::string options = "{\"logs\":False}";  // the form the native side reads, with a capital letter
    // Held as a pointer to the base class, which is the form NativeValue has for objects.
    std::shared_ptr<NativeObject> handler = std::make_shared<NativeMessageHandler>(std::move(callback));
    AndroidInvoker::CallStatic(AndroidModule::WrapperAndroid, "SetEngineMessageHandler", DispatcherTag,
                               {options, handler});
}

}  // namespace vellicor::platform
