/*
 * Plays the server side for the resource provider and records what callers hear. A download runs
 * from /coord, which names the CDNs, over /content, which names the files to fetch, to a CDN,
 * which sends the text from Served. Begin has to follow SetUp and each Restart, since Disconnect
 * drops the provider. Ask only starts a request; the answers gather in heard until Heard has let
 * time pass and takes them.
 */
#pragma once

#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "core/utils/ApplicationUtils.h"
#include "net/brolt/ResourcesProvider.h"
#include "tests/net/NetTest.h"

namespace vellicor::net {

// A provider before a coordinator, a content endpoint ("api") and two CDNs that serve what a test puts into Served.
struct BroltTest : NetTest {
    std::map<std::string, std::string> Served = {{"a", "ay"}, {"b", "bee"}, {"pack/c", "sea"}};
    Texts Cdns = {"http://cdn1.localhost", "http://cdn2.localhost"};
    int Expiration = 0, QueueSize = 4;
    std::shared_ptr<ResourcesProvider> Resources;
    Texts Asked;  // "a=tag b=" of each content request
    Texts heard;

    void SetUp() override {
        AllowLogged("Remote resources, ");  // the tests look at the reports instead
        NetTest::SetUp();
    }
    void Connect() override {
        // Cdns is read at each request, so a test can change the list while the provider runs.
        Server().Host("api").Get(
            "/coord", [this](const Request&) { return Reply::Record(CoordResponseModelV2{.Content = {Cdns}}); });
        Server().Host("api").Post("/content", [this](const Request& request) { return List(request); });
        for (const char* cdn : {"cdn1", "cdn2"}) {
            Server().Host(cdn).Get("/*",
                                   [this](const Request& request) { return Reply{.Body = Served.at(request.Rest)}; });
        }
    }
    void Disconnect() override { Resources.reset(); }

    // Makes the provider and lets its first requests arrive.
    void Begin() {
        auto link = std::make_shared<BroltServerLink>();
        link->SetLink("http://api.localhost/");
        link->SetTimeout(2);
        Resources = std::make_shared<ResourcesProvider>(Config, link, Client, Network, QueueSize);
        Frames(2);
    }

    Reply List(const Request& request) {
        auto asked = request.Record<ResourcesRequest>();
        ResourcesResponseModelV2 reply;
        std::string line;
        for (const auto& [id, tag] : asked->Resources) {
            line += (line.empty() ? "" : " ") + id + "=" + tag;
            // The text itself is the tag: a copy of a with the tag ay gets no entry until Served
            // holds something else. Unknown ids are skipped first, because Served[id] would add
            // them.
            if (!Served.contains(id) || tag == Served[id]) continue;
            reply.Value.push_back({id, Served[id], id, Expiration, CrcCalculator::GetCrc(BytesOf(Served[id]))});
        }
        Asked.push_back(line);
        return Reply::Record(reply);
    }

    ResourcesProvider::Handle Ask(const std::string& id, int priority = 0, std::optional<int> timeout = {}) {
        auto note = [this](std::string what) {
            return [this, what](const Bytes& bytes) { heard.push_back(what + std::string(TextOf(bytes))); };
        };
        return Resources->GetResourceAsBytesArray(
            id, {note("got "), [this, id] { heard.push_back("failed " + id); }, note("late "), priority}, timeout);
    }
    // Time passes first, so answers to earlier calls that come in meanwhile are returned too.
    Texts Heard(double afterSeconds = 1) {
        Seconds(afterSeconds);
        return std::exchange(heard, {});
    }
    Texts Fetch(const std::string& id, double seconds = 1) {
        Ask(id);
        return Heard(seconds);
    }
    static std::string FileOf(const std::string& name) {
        return ApplicationUtils::PersistentDirectory() + "/brolt_cache/" + name;
    }
};

}  // namespace vellicor::net
