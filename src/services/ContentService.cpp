#include "services/ContentService.h"

#include "engine/Application.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

Handler FilesOf(std::string folder) {
    return [folder](const Request& request) { return Reply::File(folder, request.Rest).Tagged(request); };
}

}  // namespace

std::string ServedFolder() {
    return App().Options().AssetsFolder + "/served";
}

void AddContentService(Server& server) {
    server.Host("content")
        .Get("/*", FilesOf(ServedFolder()))
        .Get("/levels/*", FilesOf(App().Options().AssetsFolder + "/levels"));
}

}  // namespace vellicor::services
