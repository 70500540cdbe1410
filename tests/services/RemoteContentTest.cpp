/*
 * Runs the game together with its own servers and follows downloaded content to where it is used:
 * fonts, translations, level bundles and the list of resources. The tests steer what the servers
 * answer through faults or replaced routes, let game time pass, and then look at the objects bound
 * in the project context. Fonts get the most attention, because they are downloaded, cached on
 * disk, reloaded on a language change and replaced by shipped ones when they fail.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "engine/Files.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/text/Text.h"
#include "net/brolt/ResourcesProvider.h"
#include "net/vunt/VuntContentProvider.h"
#include "presentation/InstallPresentation.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TmpFontBoldStyle.h"
#include "presentation/localization/TmpFontsController.h"
#include "presentation/localization/marlo/AdditionalLocalizationProviderKivBinary.h"
#include "services/ContentService.h"
#include "services/server/Server.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Files.h"
#include "tests/support/Game.h"
#include "tools/packages/Recipe.h"

// The whole game before its shipped servers.
namespace vellicor::services {
namespace {

using namespace presentation;

constexpr const char* FontId = "fonts/cyrillic.bundle";

// Looks the instance up on each call, so after a restart it gives the one bound then. It
// dereferences without a check, so the game must have bound T already.
template <class T>
T& Bound() {
    return *ProjectContext::GetInstance<T>();
}

// The fonts controller appears only some time after the start, and BodyFont needs it.
void AwaitTexts(tests::GamePlayer& player) {
    player.WaitUntil("the fonts", [] { return TmpFontsControllerBase::Instance() != nullptr; });
}

std::string BodyFont() {
    return Bound<TmpFontsController>().GetFont(ProjectFontStyle::BodyDefault)->Asset()->Name();
}

TEST(RemoteContentTest, RussianGetsItsDownloadedFontsAndKeepsThemOffline) {
    tests::GamePlayer player({.Languages = {"ru"}});
    // Only the content server is slowed down, so the 4 seconds end before the font arrives and the
    // 3 that follow end after it. The shipped font has to fill the gap.
    Server::Current().Fail("content", Fault::Slow);
    player.Seconds(4);
    EXPECT_EQ(BodyFont(), "NotoSans-Regular");
    // The text is fetched before the swap, so the later check proves that this same object got the
    // new font.
    Text* shown = player.Find(player.Texts().at(0))->Get<Text>();
    player.Seconds(3);
    EXPECT_EQ(BodyFont(), "NotoSansDisplay-Regular-SDF");
    EXPECT_THAT(shown->GetFont()->Name(), testing::StartsWith("NotoSansDisplay")) << "it is swapped in place";

    player.Restart();
    // With each service down, the font can come only from what the first run left on disk.
    Server::Current().Fail(Server::AllServices, Fault::Down);
    AwaitTexts(player);
    EXPECT_EQ(BodyFont(), "NotoSansDisplay-Regular-SDF");
    std::shared_ptr<Font> font = Bound<TmpFontsController>().GetFont(ProjectFontStyle::BodyDefault)->Asset();
    EXPECT_EQ(font->GetMaterial()->Name(), "fonts/materials/NotoSansDisplay-Regular-SDF");
    Bound<LocalizationController>().SetLanguage("en");
    // The shared pointer keeps the object alive, so it can still be asked whether the language
    // change destroyed it. Going back to Russian then has to load the font from disk a second
    // time.
    EXPECT_TRUE(font->IsDestroyed());
    Bound<LocalizationController>().SetLanguage("ru");
    EXPECT_EQ(BodyFont(), "NotoSansDisplay-Regular-SDF");
    EXPECT_EQ(player.Mistakes, "");
}

TEST(RemoteContentTest, FontsThatComeLateOrBrokenLeaveTheShippedOnesInUse) {
    tests::GamePlayer player({.Languages = {"ru"}});
    AwaitTexts(player);
    // The language changes while the Russian fonts may still be on their way. Their arrival must
    // not replace the font of the language now in use.
    Bound<LocalizationController>().SetLanguage("en");
    std::string english = BodyFont();
    player.Seconds(0.5);
    EXPECT_EQ(BodyFont(), english);

    auto& resources = Bound<net::ResourcesProvider>();
    std::string path = resources.GetResourcePath(FontId).value();
    auto meta = std::make_shared<TmpFontFileMeta>(TmpFontFileMeta{.BroltLink = FontId});
    auto load = [&](std::shared_ptr<DynamicMaterials> materials) {
        return TmpFontsProviderExternal({&resources, std::move(materials)}).LoadFont(meta, path);
    };
    // A material of the right kind but from outside the shipped set is as useless to the font as
    // no materials, so both loads return null. Neither may cost the cached bundle, which would
    // then have to be downloaded again.
    auto foreign = std::make_shared<DynamicMaterials>();
    foreign->Materials = {Material::Make("Text/DistanceField")};
    EXPECT_EQ(load(nullptr), nullptr);
    EXPECT_EQ(load(foreign), nullptr);
    EXPECT_TRUE(resources.IsResourceCached(FontId)) << "the bundle is not to blame";
    // The name is written with spaces and in small letters, yet must match
    // NotoSansDisplay-Regular.
    meta->BoldWeights = {{"noto sans display regular", 0.01f}};
    auto font = load(App().GetAssets().Get<DynamicMaterials>(ShippedSettings::FontMaterials))->Fonts.at(0)->Asset();
    EXPECT_EQ(font->GetMaterial()->GetFloat("_BoldWeight"),
              TmpFontBoldStyle::Compute(font->AtlasPadding(), font->PointSize(), 0.01f));

    storage::Bytes bytes = ReadWholeFile(path);
    // One flipped bit leaves the file's size as it was, so the damage shows only when the content
    // is examined. The shipped font then takes over and the bundle leaves the cache.
    bytes[bytes.size() / 2] ^= 1;
    WriteWholeFile(path, bytes);
    Bound<LocalizationController>().SetLanguage("ru");
    EXPECT_EQ(BodyFont(), "NotoSans-Regular");
    EXPECT_FALSE(resources.IsResourceCached(FontId));
    EXPECT_THAT(tests::ReadText(player.DataFolder() / "device/game.log"),
                testing::HasSubstr("Can't parse font bundle"));
}

TEST(RemoteContentTest, BoldWeightsBecomeTheDistanceFieldsUnit) {
    // The results fit 4 * weight * point size / padding, rounded to four places and capped at 3.
    // So 4 * 0.05 * 90 / 9 is 2, a weight of 0.5 would give 20 and becomes 3, and 4 * 0.01 * 90 /
    // 7 gives 0.5143. A padding of 0 gives 0 instead of a division by zero.
    EXPECT_EQ(TmpFontBoldStyle::Compute(9, 90, 0.05f), 2);
    EXPECT_EQ(TmpFontBoldStyle::Compute(9, 90, 0.5f), 3);
    EXPECT_EQ(TmpFontBoldStyle::Compute(7, 90, 0.01f), 0.5143f);
    EXPECT_EQ(TmpFontBoldStyle::Compute(0, 90, 0.05f), 0);
    // Case, hyphens and the ending after the family name do not count when a weight is looked up.
    EXPECT_EQ(TmpFontBoldStyle::WeightEm({{"other", 1}, {"noto-sans", 2}}, "Noto Sans SDF (Dynamic)"), 2);
}

TEST(RemoteContentTest, AMarloPackageArrivesAsAResourceAndFollowsTheLanguage) {
    tests::GamePlayer player({.Languages = {"de"}});
    player.WaitForScreen("game_screen");
    player.Seconds(1);  // the game has its own resources before their service is replaced
    const char* recipe = R"({"kiv": {}, "keys": "hash", "texts": {"fair_title": {"en": "Fair", "de": "Jahrmarkt"}}})";
    storage::Bytes package = tools::PackRecipe(tools::Json::Parse(recipe, "fair"), {.Languages = {"en", "de"}});
    // The handler refers to the local package, which must therefore outlive the download. The
    // resources service below names "fair" as its address, and that leads to this route.
    Server::Current().Host("content").Get("/fair", [&](const Request&) { return Reply::Of(package); });
    Server::Current().Host("resources").Post("/api/v2/content", [](const Request&) {
        return Reply::Record(net::ResourcesResponseModelV2{{{.ResourceId = "fair_texts", .Url = "fair"}}});
    });

    auto& texts = Bound<LocalizationController>();
    // Runs once the package is on disk. The provider is added with the language of that moment,
    // German, and has to follow when SetLanguage changes it.
    auto use = [&](const std::string& path) {
        texts.TryAddAdditionalProvider(std::make_shared<AdditionalLocalizationProviderKivBinary>(
            JexoId(1), std::make_shared<MarloKivPackage>(path), "fair", "main", texts.GetActual(), 0));
    };
    Bound<net::ResourcesProvider>().GetResourcePathAsync("fair_texts", {.OnSuccess = use});
    player.Seconds(0.5);
    EXPECT_EQ(texts.GetValueByKey("fair_title", true), "Jahrmarkt");
    texts.SetLanguage("en");
    EXPECT_EQ(texts.GetValueByKey("fair_title", true), "Fair");
}

TEST(RemoteContentTest, ALevelComesFromTheContentServer) {
    tests::GamePlayer player;
    AwaitTexts(player);
    auto cache =
        std::make_shared<net::VuntContentProvider>(&Bound<net::ENetwork>(), FileDataType::GameContent, "levels");
    std::shared_ptr<Bundle> level;
    // The provider appends the relative path to the server's address, and the bundle arrives in a
    // later frame, hence the wait.
    cache->RequestContent({.ContentRelativePath = "0/1/level.bundle",
                           .CdnCollection = {std::string(ContentAddress) + "/levels/"},
                           .OnSuccess = [&](const std::shared_ptr<Bundle>& bundle) { level = bundle; }});
    player.WaitUntil("the level", [&] { return level != nullptr; });
    EXPECT_FALSE(level->Names<Template>().empty());
}

TEST(RemoteContentTest, TheResourcesServiceListsOnlyWhatIsNewAndItsOwn) {
    tests::GamePlayer player;
    auto ask = [&](std::string body) {
        auto request = std::make_shared<WebRequest>("POST", "http://resources.localhost/api/v2/content");
        request->SetBody(std::move(body), "application/octet-stream");
        request->Send();
        player.WaitUntil("the answer", [&] { return request->IsDone(); });
        return request;
    };
    auto listed = [&](net::ResourcesRequest request) {
        std::string reply = ask(Reply::Record(request).Body)->Body();
        return storage::JexoSerializer::Deserialize<net::ResourcesResponseModelV2>(BytesOf(reply))->Value;
    };
    // Each pair is an id and the tag of the copy the client holds. The unknown id and the path out
    // of the folder are left out without an error, and the font is listed because its tag is
    // outdated. Sent back with the current tag, it is left out too.
    auto entries = listed({{{"none", ""}, {"../../data.bundle", ""}, {FontId, "old"}}});
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_THAT(listed({{{FontId, entries[0].Etag}}}), testing::IsEmpty());
    EXPECT_EQ(ask("rubbish")->Status(), 400);
}

}  // namespace
}  // namespace vellicor::services
