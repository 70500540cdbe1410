/*
 * Runs a whole game and gives tests its catalogue client, its cache folder and control of the
 * network. Requests are recorded by a watcher on the server until a test takes them, and answers
 * that come by callback are turned into plain results by running frames. A test should restart
 * through this fixture and not through the player, because only then is the watcher set again and
 * the record emptied.
 */
#pragma once

#include <gmock/gmock.h>

#include <filesystem>

#include "core/di/ProjectContext.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Node.h"
#include "levels/catalogue/LevelPreview.h"
#include "levels/catalogue/Orvil.h"
#include "services/server/Server.h"
#include "tests/support/Game.h"
#include "tests/support/Settle.h"

namespace vellicor::levels {

// The catalogue's client of the whole game, before the shipped services.
struct OrvilTest : testing::Test {
    using Fault = services::Fault;
    using Reason = app::DownloadErrorReason;
    using Texts = std::vector<std::string>;

    std::vector<services::Request> Requests;  // those that have reached a server since the last start
    tests::GamePlayer Player;

    void SetUp() override { Watch(); }
    void TearDown() override { Player.Stop(); }
    void Watch() {
        Requests.clear();
        Server().Watch([this](const services::Request& request) { Requests.push_back(request); });
    }
    void Restart() {
        Player.Restart();
        Watch();
    }
    void AwaitGame() { Player.WaitForScreen("game_screen"); }
    void AwaitCatalogueRequests() {
        Player.WaitUntil("the catalogue's client", [] {
            // The client is looked up anew on each try, as it may not exist yet, and it counts
            // only once its groups provider is there.
            auto client = ProjectContext::TryGetInstance<Orvil>();
            return client && client->RegularCatalog().ActualGroupsProvider;
        });
    }

    // The pictures with these numbers, as they were built.
    static std::vector<int> Pictures(int from, int to) {
        const auto built = tests::Player::BuiltAssets() / "levels" / "0";
        std::vector<int> found;
        // Both ends belong to the range and gaps are left out: if 3 was not built, 2 to 4 gives 2
        // and 4.
        for (int id = from; id <= to; ++id) {
            if (std::filesystem::exists(built / std::to_string(id))) found.push_back(id);
        }
        return found;
    }
    static std::vector<int> GalleryPictures() { return Pictures(0, 99); }

    static Orvil& Client() { return *ProjectContext::GetInstance<Orvil>(); }
    static services::Server& Server() { return services::Server::Current(); }
    static std::filesystem::path Cache() { return ApplicationUtils::GameResources() + "/vunt_cache"; }
    void SetOnline(bool isOnline) {
        ApplicationUtils::SetInternetReachability(isOnline ? NetworkReachability::ViaLocalNetwork
                                                           : NetworkReachability::NotReachable);
        // One frame lets the game notice the change before the test goes on.
        Player.Frame();
    }
    // The requests since the last call whose path begins so.
    std::vector<services::Request> Take(const std::string& start) {
        Player.Frames(3);
        tests::Settle();
        // Requests under way have had time to arrive. The whole record is emptied, so those with
        // another start are lost to later calls.
        auto taken = std::exchange(Requests, {});
        std::erase_if(taken, [&](const services::Request& request) { return !request.Path.starts_with(start); });
        return taken;
    }
    Texts TakePaths(const std::string& start) {
        Texts paths;
        // With the start "/levels/", the path "/levels/0/13/level.bundle" becomes
        // "0/13/level.bundle".
        for (const services::Request& request : Take(start)) paths.push_back(request.Path.substr(start.size()));
        return paths;
    }

    struct Loaded {
        std::shared_ptr<Node> Level;
        Reason Failure = Reason::None;
    };
    Loaded Load(const LevelContentMeta& meta, int frames = 60) {
        // Shared with the callback, which may still come after the wait has given up and this
        // function has ended.
        auto loaded = std::make_shared<std::optional<Loaded>>();
        Client().GetLevel(meta, [loaded](std::shared_ptr<Node> level, Reason reason) { *loaded = {level, reason}; });
        Player.WaitUntil(
            "the level", [&] { return loaded->has_value(); }, frames);
        return **loaded;
    }
    static LevelContentRequestData PreviewOf(const LevelContentMeta& meta) {
        return {meta.Id, meta.OpenedPreviewCrc, meta.Quality};
    }
};

}  // namespace vellicor::levels
