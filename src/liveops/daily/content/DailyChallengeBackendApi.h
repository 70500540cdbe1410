#pragma once

#include "core/time/FallbackData.h"
#include "engine/DateTime.h"
#include "liveops/daily/content/DailyChallengeMessages.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetworkRequestModel.h"

namespace vellicor::net {
class ENetwork;
struct Revalidation;
}  // namespace vellicor::net

namespace vellicor::daily {

class DailyChallengeSettings;

using Fallback = std::shared_ptr<IFallbackData>;

struct ContentAnswer {
    std::optional<DailyChallengeBackendResponseModel> Response;  // empty if the caller's copy is still current
    uint32_t ServerTime = 0;                                     // 0 if the reply has none
    std::string Hash;
};

// A request ends in OnComplete or in OnError. Every failed attempt calls OnErrorAttempt first, the last one too.
struct ContentRequest {
    std::string ConfigHash;  // the tag of the caller's copy, or empty
    DateTime From, To;       // any moments in the first and the last month
    std::function<void(const ContentAnswer&)> OnComplete;
    std::function<void(const Fallback&)> OnError, OnErrorAttempt;
};

// The same holds for a pack. Its bytes are not checked in any way.
struct ResourceRequest {
    std::string Url;
    std::function<void(storage::ByteView)> OnSuccess;
    std::function<void(const std::shared_ptr<ServerFallbackData>&, bool isAttempt)> OnFailed;
};

// Speaks to the content service and to the servers of the packs. A callback may run before its request returns.
class DailyChallengeBackendApi : public Object {
public:
    DailyChallengeBackendApi(std::shared_ptr<DailyChallengeSettings> settings,
                             Ref<platform::IJexoAppController> appController,
                             Ref<platform::IJexoAbController> abController, Ref<net::ENetwork> network);

    // These return the id of the request.
    uint64_t RequestContent(ContentRequest request);
    uint64_t RequestResource(ResourceRequest request);
    void Abort(uint64_t requestId);  // calls nothing back
    // Reads a pack that comes with the game. The callback runs in a later frame, with no bytes on failure.
    static void RequestLocalResource(std::string path, std::function<void(storage::Bytes)> onDone);

    static std::string JoinUrl(const std::string& base, const std::string& path);

private:
    HttpHeaders GetContentHeaders(const ContentRequest& request) const;
    net::ENetworkRequestModel ModelFor(std::string url, HttpHeaders headers) const;
    void OnContentReply(const ContentRequest& request, const net::Revalidation& reply) const;

    std::shared_ptr<DailyChallengeSettings> _settings;
    net::ClientHeaders _client;
    Ref<net::ENetwork> _network;
};

}  // namespace vellicor::daily
