/*
 * Checks how the shop's bundle gets into the game and how the game gets on without it. The server
 * delivers the bundle, ResourcesProvider keeps a copy on disk, and IapEconomyResources reads and
 * validates it. Until that has succeeded, IsResourcesLoaded is false and the screens show no shop.
 * The tests break this path at different places: no network, a failing server, a damaged copy, and
 * bundles with incomplete contents. The last one puts a bundle of its own in place of the stored
 * copy to load another feature's asset through AbBundleLoader.
 */
#include <fstream>

#include "app/features/AbBundleLoader.h"
#include "app/features/FeatureWrapper.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/ComponentRegistry.h"
#include "net/brolt/ResourcesProvider.h"
#include "services/server/Server.h"
#include "tests/economy/EconomyGame.h"

namespace vellicor::economy {
namespace {

using tests::EconomyGame;

// Without a bundle a used-up hint offers a video instead of the shop. The game then goes online
// without a restart, so the running session itself has to fetch the bundle and show the shop,
// first in the gallery and then in the next level.
TEST(EconomyResourcesTest, OfflineAtFirstTheGamePlaysWithoutTheShopAndGainsItLater) {
    EconomyGame game("{}", R"({"Online": false})");
    game.Take({"screen=gallery_screen", "absent=StoreHeader", "absent=Shop", "tap=Play", "board", "absent=StoreHeader",
               "wait=1", "tap=NavBar/Hint", "hints=0", "pieces=1", "expect=NavBar/Hint/Video"});
    EXPECT_FALSE(game.Economy().IsFeatureEnabled());

    game.Take({R"(answers={"Online": true})"});
    game.AwaitShop();
    // The level that is running has no hint shop, so its button must not promise one.
    game.Take({"absent=NavBar/Hint/PlusIcon", "back", "screen=gallery_screen", "for=Counters/Coins", "for=Shop",
               "tap=Play", "board", "for=NavBar/Hint/PlusIcon"});

    // From now on the cached bundle serves.
    game.Take({R"(answers={"Online": false})", "server=*:down", "restart"});
    // This waits only for the economy and not for its bundle, so the stored copy has to be in use
    // within the first frames of the restart.
    game.AwaitEconomy();
    EXPECT_TRUE(game.Economy().IsFeatureEnabledAndHasStoreSections());
}

// The profile stays open while the bundle arrives, so the new tab must be added to a screen that
// is already built, and it has to work when tapped.
TEST(EconomyResourcesTest, AnOpenProfileGainsTheShopsTabWhenTheBundleArrives) {
    EconomyGame game("{}", R"({"Online": false})");
    game.Take({"screen=gallery_screen", "tap=Tabs/Me", "screen=me", "absent=Tabs/Shop", R"(answers={"Online": true})"});
    game.AwaitShop();
    game.Take({"screen=me", "for=Tabs/Shop", "tap=Tabs/Shop", "screen=inapp_store"});
}

// A run that meets a failure goes on without the shop, even if the cause has gone in the meantime.
// The next start fetches the bundle again.
TEST(EconomyResourcesTest, AFailedDownloadOrADamagedCopyCostsOneRun) {
    EconomyGame game;
    ExpectLogged("IapEconomy bundle download failed.");
    AllowLogged("Remote resources, download_error");
    // The constructor has started the game but has run no frame, so the fault is in place before
    // the download begins.
    services::Server::Current().Fail("content", services::Fault::Error);
    game.AwaitEconomy();
    game.WaitUntil(
        "the failure", [&] { return game.Mistakes.find("download failed") != std::string::npos; }, 3000);
    services::Server::Current().Fail("content", services::Fault::None);
    EXPECT_FALSE(game.Economy().IsResourcesLoaded());

    game.Restart();
    game.AwaitShop();
    const std::string copy = *game.Service<net::ResourcesProvider>().GetResourcePath("iap_economy");
    const auto bundle = BundleFile::Open(copy);
    // Named gives indices into Entries. The offset is read from the intact copy before the loop,
    // so the second pass relies on the bundle that was fetched again having the same layout.
    const auto graphics = static_cast<size_t>(bundle->Named("Graphics").at(0));
    const struct {
        uint64_t Place;
        // Damage at place 0 spoils the file's beginning, so the bundle can't be opened at all.
        // Damage at the offset of Graphics leaves a bundle that opens but has an unreadable entry.
        // Both must count as no resources.
        const char* Report;
    } damages[] = {{0, "Failed to load asset bundle from path"},
                   {bundle->Entries()[graphics].Offset, "'Graphics' is damaged"}};
    AllowLogged("Failed to load asset from bundle. Path: 'Graphics'");
    for (const auto& [place, report] : damages) {
        SCOPED_TRACE(report);
        // Opening for both reading and writing keeps the rest of the file. With out alone it would
        // be emptied, and the second case could no longer damage just one entry.
        std::fstream file(copy, std::ios::in | std::ios::out | std::ios::binary);
        file.seekp(static_cast<std::streamoff>(place)) << "damage";
        // Closing writes the bytes out before the restart reads the copy.
        file.close();
        ExpectLogged(report);
        game.Restart();
        game.Take({"screen=gallery_screen"});
        EXPECT_FALSE(game.Economy().IsResourcesLoaded());

        // The second restart must end with a loaded shop, which shows that the damaged copy was
        // not kept. It also provides an intact copy for the next damage.
        game.Restart();
        game.AwaitShop();
    }
}

// Each case gets one step further than the one before: no data asset, no scene path, no graphics
// path, a path to an asset that isn't in the bundle, and finally graphics without icons. The
// second case lacks both paths and must name the scene settings, which are checked first.
TEST(EconomyResourcesTest, AnIncompleteBundleIsRefusedWithItsFirstGap) {
    EconomyGame game;
    game.AwaitEconomy();
    const struct {
        const char *Data, *Report;
    } cases[] = {
        {nullptr, "Failed to load 'IapEconomyBundleData.asset' from bundle."},
        {"<IapEconomyBundleData/>", "Reason: UiSceneSettings path is null or empty."},
        {"<IapEconomyBundleData uiSceneSettings='W'/>", "Reason: GraphicProvider path is null or empty."},
        {"<IapEconomyBundleData uiSceneSettings='X' graphicProvider='G'/>", "from bundle. Path: 'X'"},
        {"<IapEconomyBundleData uiSceneSettings='W' graphicProvider='G'/>",
         "_bundleIconPrefabs: BundleIconPrefabs is null or empty."},
    };
    for (const auto& [data, report] : cases) {
        BundleWriter writer;
        // A null text leaves the data asset out of the bundle, whereas W and G are in it in all
        // cases.
        if (data) writer.Add("IapEconomyBundleData", IapEconomyBundleData::AssetName, "data.xml", data);
        writer.Add("UiSceneSettings", "W", "w.xml", "<UiSceneSettings/>");
        writer.Add("ShopBundleGraphicProvider", "G", "g.xml",
                   "<ShopBundleGraphicProvider><currencySprites><item/></currencySprites></ShopBundleGraphicProvider>");
        ExpectLogged(report);
        EXPECT_FALSE(IapEconomyResources::TryRead(*App().GetAssets().OpenBytes(writer.Finish(), "test"))) << report;
    }
}

// The empty name stands for the default icon and is not reported. An unknown name gives the same
// icon but leaves a report, and known names must differ from each other.
TEST(EconomyResourcesTest, AnUnknownIconFallsBackWithAReport) {
    EconomyGame game;
    game.AwaitShop();
    const auto graphics = game.Economy().GraphicProvider();
    ExpectLogged("Coin shop item: No main icon with name of_next_year");
    EXPECT_EQ(graphics->GetCoinsIconPrefab("of_next_year"), graphics->GetCoinsIconPrefab(""));
    EXPECT_NE(graphics->GetCoinsIconPrefab("gift"), graphics->GetCoinsIconPrefab("coins_5"));
    EXPECT_TRUE(graphics->GetBundleIconPrefab(""));
}

// A minimal resource type whose validity is set by an attribute in the bundle's XML. Without the
// attribute IsComplete stays false, so such an asset can be read but fails validation.
struct SampleBundleResources : app::AbBundleResources {
    static void Describe(auto& fields) {
        fields.template Class<SampleBundleResources, AbBundleResources>();
        fields("isComplete", &SampleBundleResources::IsComplete);
    }
    bool Validate() const override { return IsComplete; }
    bool IsComplete = false;
};

// The bundle is saved over the shop's stored copy, so the feature finds it under the resource id
// iap_economy. This happens after AwaitShop, when the path exists and the game has read its own
// contents.
TEST(EconomyResourcesTest, AFeaturesOwnBundleArrivesOnlyIfItIsValid) {
    EconomyGame game;
    game.AwaitShop();
    // The registry has to know the type by name before a bundle with such an asset is read.
    App().GetAssets().Registry().Add<SampleBundleResources>();
    auto& resources = game.Service<net::ResourcesProvider>();
    BundleWriter writer;
    writer.Add("SampleBundleResources", "Whole", "a.xml", "<SampleBundleResources isComplete='true'/>");
    writer.Add("SampleBundleResources", "Partial", "b.xml", "<SampleBundleResources/>");
    writer.Save(*resources.GetResourcePath("iap_economy"));

    ExpectLogged("SoftHint, Partial: Asset 'Partial' failed validation.");
    ExpectLogged("Asset 'Missing' not found in bundle.");
    for (const std::string asset : {"Whole", "Partial", "Missing"}) {
        const app::FeatureInfo feature{
            .Feature = app::Feature::SoftHint, .BroltResourceId = "iap_economy", .BundleDataAsset = asset};
        game.Service<app::FeatureWrapper>().Initialize(std::make_shared<app::FeatureConfig>(std::vector{feature}), {},
                                                       {});
        std::vector<bool> answers;
        const auto loader = std::make_shared<app::AbBundleLoader<SampleBundleResources>>(&resources, feature.Feature);
        loader->Load([&](const auto& loaded) { answers.push_back(loaded != nullptr); });
        // Exactly one answer is expected, also on failure, and it must have come before Load
        // returns, as no frame runs in between.
        EXPECT_THAT(answers, testing::ElementsAre(asset == "Whole"));
    }
}

}  // namespace
}  // namespace vellicor::economy
