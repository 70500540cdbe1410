/*
 * Gives the save data tests a player whose records are files in the persistent directory, with
 * fakes for the catalogue, the help desk and the configuration. SetUp prepares the platform and
 * calls Restart, which builds storage, providers, player and service context in that order;
 * PutAway takes them down. The fakes outlive a Restart, so a test can change them and see what the
 * next player makes of it. Stored and IsStored look at the disk, and Reports at what the game
 * reported.
 */
#pragma once

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "core/di/ProjectContext.h"
#include "core/json/JsonValue.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/MainThread.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "platform/utils/JexoUtils.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/BoostersDataProvider.h"
#include "savedata/player/ClientAdditionalLevelsCatalogProvider.h"
#include "savedata/player/LevelsDataProvider.h"
#include "savedata/player/PlayerData.h"
#include "tests/platform/BridgeTest.h"
#include "tests/platform/FakeConfig.h"

namespace vellicor::savedata {

using Ids = std::vector<int>;

using platform::FakeConfig;

// Counts as initialized at once and ignores requests, so messages arrive just when a test calls
// UpdateMessagesCount.
struct FakeHelpDesk : EInitializeBase, platform::IJexoZendesk {
    int Unread = 0;
    int MessagesCount() const override { return Unread; }
    void ShowUserTickets(int) override {}
    void ShowHelpCenter(int) override {}
    void SetCustomParameter(const std::string&, const std::string&) override {}
    void RequestUnreadMessagesCount() override {}
    void StartNewRequest(int) override {}
    void StartNewRequestWithAdditionalKeys(int, const platform::TicketFields&) override {}
    void SendTicketWithoutUI(int, const std::string&, const platform::TicketFields&) override {}

protected:
    void OnInitialize() override { SetInitialized(); }
};

// A bonus catalogue that isn't shuffled.
struct FakeCatalog : IAdditionalLevelsAdapter {
    // Given out in exactly this order, so that tests can name the levels they expect. Generated
    // counts how often a catalogue was asked for.
    std::vector<ClientCatalogAdditionalLevel> Levels;
    int Generated = 0;
    std::vector<ClientCatalogAdditionalLevel> GenerateClientCatalogAndShuffle() override {
        ++Generated;
        return Levels;
    }
    bool IsBonusLevelIsDc(int) override { return false; }
};

// A player whose saves are real files. It can be put away and read anew.
struct SaveDataTest : platform::BridgeTest {
    std::shared_ptr<SaveDataStorage> Storage;
    std::shared_ptr<FakeCatalog> Catalog = std::make_shared<FakeCatalog>();
    std::shared_ptr<FakeConfig> Config = std::make_shared<FakeConfig>();
    std::shared_ptr<FakeHelpDesk> HelpDesk = std::make_shared<FakeHelpDesk>();
    std::shared_ptr<ContextBase> Services;
    std::shared_ptr<PlayerData> Player;

    void SetUp() override {
        // The base class comes first, since App and Native are used right after it.
        BridgeTest::SetUp();
        App->GetMainThread().Open();
        // The storage is given a gigabyte of free space, 1073741824 bytes. The answer has to be
        // there before Restart builds the storage.
        Native->Answers["GetAvailableDiskMemoryBytes"] = int64_t{1} << 30;
        Restart();
    }
    void TearDown() override {
        // The player and its storage go before the base class takes down what they run on.
        PutAway();
        BridgeTest::TearDown();
    }
    void PutAway() {
        // The context is unregistered while Services still holds it. On the first Restart there is
        // none yet, hence the check.
        if (Services) ProjectContext::GetGlobalContext().UnregisterContext(Services.get());
        Player = nullptr;
        Services = nullptr;
        Storage = nullptr;
    }
    // Nothing is saved here for the player being put away. What a test finds afterwards was
    // therefore written by the game itself at the time of the change.
    void Restart() {
        PutAway();
        auto local = std::make_shared<storage::LocalStorage>(storage::LocalStorageConfig(),
                                                             std::make_shared<platform::JexoUtils>());
        Storage = std::make_shared<SaveDataStorage>(local, Folder());
        auto catalog = std::make_shared<ClientAdditionalLevelsCatalogProvider>(Catalog, *Storage);
        auto additionalLevels = std::make_shared<AdditionalLevelsProvider>(catalog, *Storage);
        // Done before the player is built, which receives the provider ready for use.
        additionalLevels->Init();
        Player = std::make_shared<PlayerData>(additionalLevels, *Storage);
        Services = std::make_shared<ContextBase>();
        Services->Bind<PlayerData>(Player);
        Services->Bind<storage::LocalStorage>(local);
        ProjectContext::GetGlobalContext().RegisterContext(Services);
    }

    static std::string Folder() { return ApplicationUtils::PersistentDirectory() + "/save"; }
    // The file as it stands on the disk now, newest copy.
    template <class Wrapper>
    auto Stored() {
        // A new wrapper reads the file itself, so the result doesn't depend on what Player holds
        // in memory.
        return Wrapper::Create(*Storage)->Data();
    }
    template <class Wrapper>
    bool IsStored() {
        return Wrapper::Create(*Storage)->IsExistsOnDisk();
    }
    // The game's own reports since the last time, as "source/reason/object/message".
    std::vector<std::string> Reports() {
        std::vector<std::string> reports;
        for (const std::string& json : Native->TakeReports()) {
            JsonValue report = JsonValue::Parse(json);
            // Reports of other modules are left out, so tests can compare the whole list.
            if (report["module"].To<std::string>() != "game") continue;
            std::string text;
            for (const char* key : {"source", "reason", "object", "message"}) {
                text += (text.empty() ? "" : "/") + report[key].To<std::string>();
            }
            reports.push_back(text);
        }
        return reports;
    }
};

}  // namespace vellicor::savedata
