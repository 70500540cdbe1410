/*
 * Starts the desktop host with the files that ship with the game and checks that a shop and a
 * configuration load from them, with a known price and without a warning or error.
 */
#include <gtest/gtest.h>

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "host/DesktopHost.h"
#include "platform/config/JexoConfig.h"
#include "platform/store/JexoStoreProjectController.h"
#include "tests/support/Player.h"

namespace vellicor::host {
namespace {

struct Shop : platform::JexoStoreProjectController {
    void OnPurchaseComplete(const std::shared_ptr<platform::ProductInfo>&, int) override {}
    void OnPurchaseUpdated(const platform::IIapResultItem&) override {}
};

TEST(ShippedFiles, GiveTheGameItsCatalogueAndConfiguration) {
    // Declared before the player, so it outlives the game whose log writes into it.
    std::vector<std::string> errors;
    tests::Player player({.Begin = [&] {
        // Listens before the host starts; otherwise complaints from the start itself would be
        // missed.
        App().GetLog().Listen([&](const std::string& text, const std::string&, LogKind kind) {
            if (kind != LogKind::Info) errors.push_back(text);
        });
        DesktopHost::Start();
        App().GetScenes().Load("first");
    }});
    auto shop = std::make_shared<Shop>();
    shop->Initialize();
    auto config = std::make_shared<platform::JexoConfig>(false);
    config->Initialize();
    player.Frames(2);
    EXPECT_TRUE(config->IsConfigLoaded());
    EXPECT_TRUE(shop->IsProductsLoaded());
    EXPECT_EQ(shop->GetPrice("vellicor_hints_pack1", false), "$1.99");
    // Comparing the texts rather than a count makes a failure print what was logged.
    EXPECT_EQ(errors, std::vector<std::string>{});
}

}  // namespace
}  // namespace vellicor::host
