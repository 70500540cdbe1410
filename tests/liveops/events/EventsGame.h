/*
 * Runs the game inside a test, with sample event types and a live-operations service whose answers
 * are fields of the fixture. A test fills the upper fields and calls Start, which hands Begin to
 * the player; Begin launches the scenario, adds the routes and swaps the table of event types.
 * From then on the game calls back into the fixture: the routes read the answers anew for each
 * request, and the types write to Journal. The Take methods return what was recorded and empty it.
 * A second Start restarts the same player with cleared records.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/data/CrcCalculator.h"
#include "core/di/ProjectContext.h"
#include "desktop/Launch.h"
#include "engine/Files.h"
#include "liveops/adapters/events/EventTypes.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/PublicApi.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "platform/app/IJexoAppController.h"
#include "services/server/Server.h"
#include "tests/liveops/events/SampleEventType.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"

namespace vellicor::tests {

// The whole game with sample event types in place of its own, before a live-operations service that the test controls.
// Its two content servers are http://first.localhost/ and http://second.localhost/.
class EventsGame : public testing::Test {
protected:
    using Package = events::MasterConfigEventPackage;
    using Lines = std::vector<std::string>;

    // ---- What holds from the next start ----
    std::vector<SampleEventType::Traits> Types = {{111}};
    desktop::Scenario Situation = desktop::Scenario::Undisturbed();
    Player::Setup Setup{.Scale = 0.25f};

    // ---- What the service answers ----
    events::MasterConfig Config{.Success = true};
    // One address ends with a slash and the other doesn't, while the paths from Serve begin with
    // one, so both ways of joining them occur.
    events::CdnResponse Cdn{true, events::CdnContent{{"http://first.localhost/", "http://second.localhost"}}};
    std::optional<services::Reply> ConfigReply;  // replaces the configuration
    std::map<std::string, std::string> Files;    // by path

    // ---- What has happened ----
    Lines Journal;  // what the types were told
    std::vector<services::Request> Requests;
    std::unique_ptr<GamePlayer> Game;
    std::optional<SentEvents> Sent;

    // Starts the game, or starts it again, and returns once the service's answers have arrived.
    void Start() {
        // Cleared before the start and not after it, so that the records keep what the start
        // itself brings about.
        Journal.clear();
        Requests.clear();
        // Has to be set before GamePlayer is built from Setup. Begin reads Types and Situation
        // when it runs, which is why a change to them waits for the next start.
        Setup.Begin = [this] { Begin(); };
        if (Game) {
            Game->Restart();
        } else {
            Game = std::make_unique<GamePlayer>(Setup);
            Sent.emplace(*Game);
        }
        Game->WaitUntil("the services to start", desktop::HaveServicesStarted, 1200);
        Settle();
    }
    void StartInGallery() {
        // The inner assignment also leaves the name in Setup, so the player and the launched
        // scenario agree on it.
        Situation = desktop::Scenario::Load(Player::BuiltAssets(), Setup.Scenario = "five-pictures");
        Start();
        Game->WaitForScreen("gallery_screen");
        Game->Seconds(1);
    }
    void Settle() { Game->Frames(5); }
    void BeginSession() {
        ProjectContext::GetInstance<platform::IJexoAppController>()->SessionStateChanged(
            platform::JexoSessionState::started);
        Settle();
    }

    static events::EventsController& Framework() { return *events::EventsController::Instance(); }
    static events::SubControllerPublicApi& Api() { return Framework().PublicApi(); }
    static events::SubControllerPackages& Packages() { return Framework().Packages(); }
    // Throws for an id whose type was never created. After a restart it gives the new instance
    // once the game has created that type again, so don't keep the reference across Start.
    SampleEventType& Type(uint32_t id) { return *_created.at(id); }

    static events::MasterConfigEvent EventOf(uint32_t type, uint32_t id) { return {.Meta = {{type, id}}}; }
    // Puts the content where the content servers find it and returns the package that describes
    // it. Id 7 in version 2 is stored as "p7v2" and announced as "/p7v2". Size and checksum are
    // taken from the content now: changing Files afterwards makes them disagree with what is
    // served.
    Package Serve(uint32_t id, uint32_t version, const std::string& content,
                  events::EventPackageType type = events::EventPackageType::Levels) {
        const std::string path = fmt::format("p{}v{}", id, version);
        Files[path] = content;
        return {type,       id,
                version,    static_cast<uint32_t>(content.size()),
                "/" + path, CrcCalculator::GetCrc(BytesOf(content))};
    }

    Lines TakeJournal() { return std::exchange(Journal, {}); }
    // Returns the service and the path of each request since the last call, if they begin so.
    Lines TakeRequests(const std::string& prefix = {}) {
        Lines lines;
        // The exchange empties the whole list before the filter, so requests without the prefix
        // are dropped as well and a later call won't return them.
        for (const services::Request& request : std::exchange(Requests, {})) {
            if ((request.Service + request.Path).starts_with(prefix)) lines.push_back(request.Service + request.Path);
        }
        return lines;
    }

    // The routes and the types refer to this fixture's fields, so the game has to go while these,
    // and those of a derived fixture, still exist.
    void TearDown() override { Game = nullptr; }

private:
    void Begin() {
        desktop::Launch(Situation);
        AddRoutes(services::Server::Current());
        ProjectContext::AddCallback<adapters::EventTypes>([this](Ref<adapters::EventTypes> types) {
            std::vector<adapters::HostedEventType> rows;
            for (const SampleEventType::Traits& traits : Types) {
                rows.push_back(types->Of(traits.Id));
                rows.back().Id = traits.Id;
                // Takes the traits by value because the loop variable is gone when the game calls
                // this.
                rows.back().Create = [this, traits](IContext&) {
                    const auto type = std::make_shared<SampleEventType>(traits, Journal);
                    // Shares the ownership with the game, so that Type can reach the instance.
                    _created[traits.Id] = type;
                    return type;
                };
            }
            // Replaced in one go after the loop: the calls of Of above still see the table as it
            // was.
            types->Rows = rows;
        });
    }

    void AddRoutes(services::Server& server) {
        using services::Reply, services::Request;
        server.Host("liveops")
            .Get("/api/v2/coord", [this](const Request&) { return Reply::Record(Cdn); })
            .Get("/api/v2/event_core", [this](const Request& request) {
                return ConfigReply.value_or(Reply::Record(Config).Tagged(request));
            });
        for (const char* host : {"first", "second"}) {
            server.Host(host).Get("/*", [this](const Request& request) {
                // Asks first whether the file exists, since the index operator alone would add an
                // empty file for an unknown path and serve it.
                return Files.contains(request.Rest) ? Reply{.Body = Files[request.Rest]} : Reply::NotFound();
            });
        }
        server.Watch([this](const Request& request) {
            const std::string& service = request.Service;
            if (service == "liveops" || service == "first" || service == "second") Requests.push_back(request);
        });
    }

    std::map<uint32_t, Ref<SampleEventType>> _created;
};

}  // namespace vellicor::tests
