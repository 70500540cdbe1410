#pragma once

#include <fmt/format.h>

#include "liveops/events/kit/TimedController.h"
#include "net/kiv/KivWriter.h"
#include "services/server/Server.h"
#include "tests/liveops/events/ReportValues.h"
#include "tests/touring/Tour.h"

namespace vellicor::events {

using PackageFiles = std::map<std::string, storage::Bytes>;

inline storage::Bytes KivOf(const PackageFiles& files) {
    net::KivWriter package;
    for (const auto& [name, bytes] : files) package.Add(name, bytes);
    return package.Finish();
}

// Returns a shipped event under a new id, with one package of another content, which is served from now on.
inline MasterConfigEvent ServeChanged(const MasterConfigEvent& shipped, uint32_t id, EventPackageType package,
                                      const storage::Bytes& content) {
    MasterConfigEvent config = shipped;
    config.Meta->EventId = id;
    const std::string url = fmt::format("/changed/{}", id);
    *std::ranges::find(config.Packages, package, &MasterConfigEventPackage::PackageType) = {
        package, id, 1, static_cast<uint32_t>(content.size()), url};
    services::Server::Current().Host("content").Get(url, [content](auto&) { return services::Reply::Of(content); });
    return config;
}

// Configures such an event beside the shipped one, and awaits the download.
inline void ConfigureChanged(tests::Tour& game, TimedController& type, const MasterConfigEvent& shipped, uint32_t id,
                             EventPackageType package, const storage::Bytes& content) {
    type.SetEvents({shipped, ServeChanged(shipped, id, package, content)});
    const auto event = type.Processor().GetEvent(id);
    game.Expect("the download", [&] { return event->Packages().IsAllDownloadRequestFinished(); });
}

// Takes a type's reports of broken rules and handled failures, each as its name and its message.
inline Words TakeComplaints(tests::SentEvents& sent, const std::string& typeName) {
    Words complaints = TakeReportValues(sent, typeName, "", {"name", "message"});
    std::erase_if(complaints,
                  [](const auto& line) { return !line.starts_with("lo_valid") && !line.starts_with("game_"); });
    return complaints;
}

}  // namespace vellicor::events
