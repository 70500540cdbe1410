#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/Object.h"
#include "liveops/events/core/EventTypeFeatures.h"
#include "liveops/events/core/EventTypeProviders.h"
#include "liveops/events/core/common/CommonEventBinaryFilesProvider.h"
#include "liveops/events/core/records/MasterConfig.h"

namespace vellicor::engagement {
class IGradualController;
class IModifierController;
}  // namespace vellicor::engagement
namespace vellicor::platform {
enum class JexoSessionState : int32_t;
}

namespace vellicor::events {

class IEventTypeProviderBanner;
class IEventTypeProviderUiBanner;
class IEventsAdapterRewards;
class SubControllerAwards;
class SubControllerClient;
class SubControllerLocalization;
class SubControllerPackages;
class SubControllerStartConditions;
class SubControllerThemes;
class SubControllerUi;

// What the framework offers to every event type. All of it lives as long as the framework.
struct EventInitializationData {
    Ref<SubControllerPackages> Packages;
    Ref<SubControllerUi> Ui;
    Ref<SubControllerLocalization> Localization;
    Ref<SubControllerThemes> Themes;
    Ref<SubControllerStartConditions> StartConditions;
    Ref<SubControllerAwards> Awards;
    Ref<IEventsAdapterRewards> Rewards;
    Ref<SubControllerClient> Client;
    Ref<engagement::IGradualController> GradualController;
    Ref<engagement::IModifierController> ModifierController;  // may be null
    bool IsSupportAvatars = false;
};

// One kind of live event, as the framework sees it. The game constructs it, the framework initialises it once, and it
// lives for the whole run. A type that is not enabled only hears about sessions.
class IEventTypeController : public Object {
public:
    virtual std::string EventTypeName() const = 0;  // for analytics and the service
    virtual uint32_t EventTypeId() const = 0;
    virtual std::string Version() const = 0;
    virtual bool IsEnabled() const = 0;

    // The providers must exist from construction on: the framework subscribes to them before it initialises the type.
    virtual IEventTypeProviderUi& ProviderUi() = 0;
    virtual IEventTypeProviderLevels& ProviderLevels() = 0;
    virtual IEventTypeProviderEventsStates& ProviderEventsStates() = 0;
    // A type offers banners for holders of the game's own, banners for the carousel, or both.
    virtual IEventTypeProviderBanner* ProviderBanner() { return nullptr; }
    virtual IEventTypeProviderUiBanner* UiBannerProvider() { return nullptr; }

    // Setting needClearConfig withholds the cached configuration from this type until a fresh one has arrived.
    virtual void Initialize(const EventInitializationData& initializationData, bool& needClearConfig) = 0;

    // Receives the type's events of every configuration, also of an unchanged one; the list may be empty.
    virtual void SetEvents(const std::vector<MasterConfigEvent>& events) = 0;
    // Returns the ids of the events that the type holds. The service keeps these in the configuration.
    virtual std::vector<uint32_t> GetCachedEvents() = 0;
    virtual void OnSessionStateChanged(platform::JexoSessionState state) {}

    // Returns null if the type has not registered the feature.
    template <class Feature>
    Feature* GetFeature() const {
        const auto found = _features.find(typeid(Feature));
        return found == _features.end() ? nullptr : static_cast<Feature*>(found->second.get());
    }

protected:
    // Name the interface at the call; an object with several of them is added once for each. It replaces an earlier one.
    template <class Feature>
    void AddFeature(std::type_identity_t<std::shared_ptr<Feature>> feature) {
        _features[typeid(Feature)] = std::move(feature);
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> _features;
};

// The usual base of an event type: it reads the type's switch once, and sets nothing up if that is off.
class EventTypeControllerBase : public IEventTypeController {
public:
    bool IsEnabled() const final { return _isEnabled; }
    virtual std::string ModuleDirectory() const = 0;  // such as "com.talvenor.events.postcard"

    void Initialize(const EventInitializationData& initializationData, bool& needClearConfig) final {
        _core = initializationData;
        needClearConfig = false;
        _isEnabled = CheckIsEnabled();
        if (!_isEnabled) return;
        _files->Initialize(ModuleDirectory());
        OnInitialize(needClearConfig);
    }

    const EventInitializationData& CoreInitializationData() const { return _core; }
    const std::shared_ptr<CommonEventBinaryFilesProvider>& BinaryFilesProvider() const { return _files; }

protected:
    virtual bool CheckIsEnabled() { return true; }
    virtual void OnInitialize(bool& needClearConfig) {}

private:
    EventInitializationData _core;
    std::shared_ptr<CommonEventBinaryFilesProvider> _files = std::make_shared<CommonEventBinaryFilesProvider>();
    bool _isEnabled = false;
};

}  // namespace vellicor::events
