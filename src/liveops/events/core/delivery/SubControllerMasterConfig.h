#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Event.h"
#include "liveops/events/core/records/MasterConfig.h"

namespace vellicor::net {
struct Revalidation;
}
namespace vellicor::platform {
enum class JexoSessionState : int32_t;
}

namespace vellicor::events {

class EventsCoreDataController;
class SubControllerNetwork;

// Holds the configuration that says which events exist. It asks for it anew with every session, and keeps the last good
// reply on the disk; a reply that is unusable changes nothing. The stored tag always belongs to the stored file.
class SubControllerMasterConfig : public Object {
public:
    static constexpr const char* FileName = "master_config";

    explicit SubControllerMasterConfig(Ref<SubControllerNetwork> network);
    void SetCoreData(std::shared_ptr<EventsCoreDataController> coreData) { _coreData = std::move(coreData); }

    // The flags say whether it comes from the cache, and whether it has changed.
    Event<const MasterConfig&, bool, bool> MasterConfigReceived;

    std::shared_ptr<const MasterConfig> CurrentMasterConfig() const { return _masterConfig; }  // may be null
    bool IsPruned(uint32_t eventTypeId) const;

    void RemoveCachedMasterConfig();
    void ReadCachedMasterConfig();
    void RequestCachedMasterConfig();  // hands the held configuration to the listeners
    void RequestMasterConfig();
    void OnSessionStateChanged(platform::JexoSessionState state);

private:
    void OnMasterConfigReceived(const net::Revalidation& reply);
    void OnMasterConfigNotModified();
    void Accept(std::shared_ptr<const MasterConfig> config, const net::Revalidation& reply);
    void Publish(bool isFromCache, bool isChanged) const;
    void DropCoreDataCacheState();

    Ref<SubControllerNetwork> _network;
    std::shared_ptr<EventsCoreDataController> _coreData;
    std::shared_ptr<const MasterConfig> _masterConfig;
    bool _hasAskedAgain = false;  // in this session, after a "not modified" that was of no use
};

}  // namespace vellicor::events
