#pragma once

#include <memory>
#include <optional>

#include "app/common/PriorityRegistry.h"
#include "engine/Object.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

class VellicorGameEvents;

class IMagnetizeProvider {
public:
    virtual ~IMagnetizeProvider() = default;
    // In thousandths; false when it has nothing to say.
    virtual bool TryGetMagnetizeDistance(float& magnetizeDistance) = 0;
};

// The distance of the configuration.
class MagnetizeProviderDefault : public IMagnetizeProvider {
public:
    bool TryGetMagnetizeDistance(float& magnetizeDistance) override;
};

// How close a piece must come to its place to snap in, as a fraction of the camera's size. It is read once a level.
class MagnetizeWrapper : public Object {
public:
    explicit MagnetizeWrapper(
        std::shared_ptr<IMagnetizeProvider> defaultProvider = std::make_shared<MagnetizeProviderDefault>())
        : _defaultProvider(std::move(defaultProvider)) {}

    void Init(VellicorGameEvents& gameEvents);
    // Throws when the priority is taken.
    void AddMagnetizeProvider(uint8_t priority, std::shared_ptr<IMagnetizeProvider> provider) {
        _magnetizeProviders.Add(priority, std::move(provider));
    }
    void RemoveMagnetizeProvider(uint8_t priority) { _magnetizeProviders.Remove(priority); }
    void ClearCachedMagnetize(levels::LevelModel*) { _cachedMagnetizeDistance.reset(); }
    float GetMagnetizeDistance();

private:
    std::shared_ptr<IMagnetizeProvider> _defaultProvider;
    app::PriorityRegistry<IMagnetizeProvider, app::TakenPriority::Error> _magnetizeProviders;
    std::optional<float> _cachedMagnetizeDistance;
};

}  // namespace vellicor::game
