#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/common/DeeplinkStorage.h"
#include "app/navigation/IDeeplinkController.h"

namespace vellicor::adapters {

// Takes the link by which the game was opened, and offers it to the modules in turn. A link gets one chance: if it comes
// while the player is busy, it is dropped.
class DeeplinkController : public app::IDeeplinkController {
public:
    using Adapter = std::function<bool(const std::string& deeplink)>;  // returns true if the link was its own

    explicit DeeplinkController(std::vector<Adapter> adapters);

    // Without `force`, the gallery must be on top.
    bool TryOpenScreenFromNativeDeeplink(bool force) override;

private:
    std::vector<Adapter> _deeplinkAdapters;
    std::shared_ptr<app::IDeeplinkStorage> _storage = std::make_shared<app::DeeplinkStorageAndroid>();
};

}  // namespace vellicor::adapters
