#pragma once

#include "core/di/EInitializeBase.h"
#include "platform/app/IJexoAppController.h"
#include "platform/transport/JexoDispatcher.h"
#include "platform/utils/JexoDeeplink.h"

namespace vellicor::platform {

class IJexoDeeplinkProvider {
public:
    virtual ~IJexoDeeplinkProvider() = default;
    virtual const std::string& GetDeeplinkString() const = 0;
    virtual std::shared_ptr<IJexoDeeplink> GetDeeplink() const = 0;  // none where the text is no link
    virtual void ClearDeeplink() = 0;                                // here only, not on the native side
};

// Keeps the link with which the application was opened or that arrived last, until the application goes to the
// background.
class JexoDeeplinkProvider : public EInitializeBase, public IJexoDeeplinkProvider, public IJexoMessageListener {
public:
    const std::string& GetDeeplinkString() const override { return _text; }
    std::shared_ptr<IJexoDeeplink> GetDeeplink() const override { return _deeplink; }
    void ClearDeeplink() override { Store({}); }
    void OnNativeMessage(const std::string& message, const std::string& data) override;

protected:
    void OnInitialize() override;

private:
    void Store(const std::string& text);
    void OnAppStateChanged(JexoAppState state);

    std::string _text;
    std::shared_ptr<IJexoDeeplink> _deeplink;
};

}  // namespace vellicor::platform
