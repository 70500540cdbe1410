/*
 * Supplies the snapping distance and caches it until a level start is requested, so a provider
 * added or removed in between has no effect on a value already read.
 */
#include "game/pieces/MagnetizeWrapper.h"

#include "app/common/OptionalService.h"
#include "app/config/IConfigValueProvider.h"
#include "game/events/VellicorGameEvents.h"

namespace vellicor::game {

bool MagnetizeProviderDefault::TryGetMagnetizeDistance(float& magnetizeDistance) {
    auto& config = app::OptionalService<app::IConfigValueProvider>();
    magnetizeDistance = static_cast<float>(config.GetConfigValue<int>(app::ConfigValue::magnet_force));
    return true;
}

void MagnetizeWrapper::Init(VellicorGameEvents& gameEvents) {
    gameEvents.OnLevelStartRequested.Add(this, &MagnetizeWrapper::ClearCachedMagnetize);
}

float MagnetizeWrapper::GetMagnetizeDistance() {
    if (!_cachedMagnetizeDistance) {
        float thousandths = 0;
        auto provider = _magnetizeProviders.Highest();
        // When the highest provider declines, the default is asked, not the next in priority.
        if (!provider || !provider->TryGetMagnetizeDistance(thousandths)) {
            _defaultProvider->TryGetMagnetizeDistance(thousandths);
        }
        // A configured 50, for example, becomes 0.05.
        _cachedMagnetizeDistance = thousandths * 0.001f;
    }
    return *_cachedMagnetizeDistance;
}

}  // namespace vellicor::game
