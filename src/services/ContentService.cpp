#include "services/ContentService.h"

#include <fmt/format.h>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/SplitText.h"
#include "engine/Application.h"
#include "services/LevelSeries.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

Handler FilesOf(std::string folder) {
    return [folder](const Request& request) { return Reply::File(folder, request.Rest).Tagged(request); };
}

}  // namespace

Reply LevelFile(const Request& request) {
    const std::vector<std::string> path = SplitText(request.Rest, "/");
    int levelId = 0;
    if (path.size() != 3 || !ParseWhole(path[1], levelId)) return Reply::NotFound();
    const std::string file = fmt::format("{}/{}/{}", path[0], PictureOfLevel(levelId), path[2]);
    return Reply::File(App().Options().AssetsFolder + "/levels", file).Tagged(request);
}

std::string ServedFolder() {
    return App().Options().AssetsFolder + "/served";
}

void AddContentService(Server& server) {
    server.Host("content").Get("/*", FilesOf(ServedFolder())).Get("/levels/*", &LevelFile);
}

}  // namespace vellicor::services
