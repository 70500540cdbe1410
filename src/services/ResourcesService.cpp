/*
 * Tells a client which of its resources to download. The client sends ids with the tags of its
 * copies, and each is compared with the file in the served folder. The reply holds no contents,
 * only paths that continue the content server's address, which the other route gives out.
 */
#include "services/ResourcesService.h"

#include "core/data/CrcCalculator.h"
#include "core/web/WebRequest.h"
#include "net/brolt/BroltRecords.h"
#include "services/ContentService.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

constexpr int UnusedCopiesExpireAfter = 90 * 24 * 3600;  // seconds

Reply ListCdns(const Request&) {
    return Reply::Record(net::CoordResponseModelV2{.Success = true, .Content = {{ContentAddress}}});
}

// Leaves out what doesn't exist, and what the client has in its current version. A bundle's id may omit its ending.
Reply ListResourcesToDownload(const Request& request) {
    auto asked = request.Record<net::ResourcesRequest>();
    net::ResourcesResponseModelV2 reply;
    for (const auto& [id, clientsTag] : asked->Resources) {
        std::string name = id;
        Reply file = Reply::File(ServedFolder() + "/resources", name);
        // This changes the name itself, so the path below gets the ending, too, while the reply
        // keeps the id as the client wrote it: "a" can lead to "resources/a.bundle".
        if (file.Status == 404) file = Reply::File(ServedFolder() + "/resources", name += ".bundle");
        std::string tag = EntityTagOf(file.Body);
        // A file that was found neither way is left out without an error, so the other resources
        // are still answered.
        if (file.Status != 200 || tag == clientsTag) continue;
        reply.Value.push_back({.ResourceId = id,
                               .Etag = tag,
                               .Url = "resources/" + EscapeUrl(name),
                               .ExpirationTime = UnusedCopiesExpireAfter,
                               .Crc = CrcCalculator::GetCrc(BytesOf(file.Body))});
    }
    return Reply::Record(reply);
}

}  // namespace

void AddResourcesService(Server& server) {
    server.Host("resources").Get("/api/v2/coord", &ListCdns).Post("/api/v2/content", &ListResourcesToDownload);
}

}  // namespace vellicor::services
