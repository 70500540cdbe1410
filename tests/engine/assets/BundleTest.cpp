/*
 * Writes small bundles of XML assets with BundleWriter and reads them back through Assets and
 * Bundle, checking lookup by name and class, references between assets, release, unloading and the
 * refusal of bad content. The fixture saves one bundle to a temporary folder, starts a headless
 * Application on it and registers the test's asset classes. Tests that need another bundle open it
 * from bytes, beside the first. The last test needs no application and sends packed textures and
 * sprites through writing and reading.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <limits>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/assets/AssetLink.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/assets/LazyLoadReferenceWithType.h"
#include "engine/assets/Packed.h"
#include "engine/assets/Settings.h"
#include "engine/drawing/Sprite.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::engine {
namespace {

struct Fruit : Asset {
    int Seeds = 0;
    std::shared_ptr<Fruit> Neighbour;
    static void Describe(auto& fields) {
        fields.template Class<Fruit, Asset>();
        fields("seeds", &Fruit::Seeds);
        fields("neighbour", &Fruit::Neighbour);
    }
};
struct Apple : Fruit {
    // Naming Fruit as the base is what lets an Apple be found, and linked as a neighbour, where a
    // Fruit is asked for.
    static void Describe(auto& fields) { fields.template Class<Apple, Fruit>(); }
};
struct Stone : Asset {
    static void Describe(auto& fields) { fields.template Class<Stone, Asset>(); }
};

struct BundleTest : ::testing::Test {
    // Declared before app and so destroyed after it: the folder stays as long as the application
    // may read from it.
    const tests::TemporaryFolder folder;
    std::unique_ptr<Application> app;
    std::vector<std::string> logged;

    void SetUp() override {
        BundleWriter shipped;
        shipped.Add("Fruit", "pear", "fruits/pear.xml", "<Fruit seeds='7' neighbour='apple'/>");
        shipped.Add("Apple", "apple", "fruits/apple.xml", "<Apple seeds='5'/>");
        shipped.Add("Stone", "apple", "stones/apple.xml", "<Stone/>");
        shipped.Add("Fruit", "broken", "fruits/broken.xml", "<Fruit\n  seeds=>");
        shipped.Add("Fruit", "snake", "fruits/snake.xml", "<Fruit neighbour='snake'/>");
        shipped.Add("File", "content/list.json", "content/list.json", "[1, 2]");
        shipped.Save(folder / "main.bundle");
        ApplicationOptions options;
        options.Headless = true;
        options.AssetsFolder = folder.Path();
        app = std::make_unique<Application>(std::move(options));
        app->GetLog().SetQuiet(true);
        app->GetLog().Listen([this](const std::string& text, const std::string&, LogKind) { logged.push_back(text); });
        app->GetAssets().Registry().Add<Fruit, Apple, Stone>();
    }
};

TEST_F(BundleTest, GivesAssetsByNameAndClass) {
    Assets& assets = app->GetAssets();
    std::shared_ptr<Fruit> pear = assets.Get<Fruit>("pear");
    EXPECT_EQ(pear->Seeds, 7);
    EXPECT_EQ(pear->Name(), "pear");
    EXPECT_EQ(pear->Neighbour, assets.Get<Apple>("apple"));  // one shared object, also by its base class
    EXPECT_EQ(assets.Get<Stone>("apple")->Name(), "apple");
    // In the order they were added, with the Apple among the Fruits. Broken is listed too, and Has
    // finds it, since neither reads the content.
    EXPECT_EQ(assets.Names<Fruit>(), (std::vector<std::string>{"pear", "apple", "broken", "snake"}));
    EXPECT_EQ(assets.First<Stone>()->Name(), "apple");
    EXPECT_TRUE(assets.Has<Fruit>("broken"));
    EXPECT_FALSE(assets.Has<Stone>("pear"));
    EXPECT_EQ(assets.Find<Stone>("pear"), nullptr);
    EXPECT_THROW(assets.Get<Stone>("pear"), AssetError);
    EXPECT_EQ(assets.File("content/list.json"), "[1, 2]");
    EXPECT_EQ(assets.Files("content/").size(), 1u);
    EXPECT_THROW(assets.File("pear"), AssetError);
}

TEST_F(BundleTest, ReportsUnreadableAssetsAndGoesOn) {
    ExpectLogged("fruits/broken.xml:2");
    ExpectLogged("'snake' contains itself");
    EXPECT_EQ(app->GetAssets().Find<Fruit>("broken"), nullptr);
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_TRUE(logged[0].starts_with("fruits/broken.xml:2: ")) << logged[0];
    // The link that would close the circle is left null and the snake itself is still given out,
    // so All has three fruits and lacks only the broken one.
    EXPECT_EQ(app->GetAssets().Get<Fruit>("snake")->Neighbour, nullptr);
    EXPECT_NE(logged.back().find("contains itself"), std::string::npos) << logged.back();
    EXPECT_EQ(app->GetAssets().All<Fruit>().size(), 3u);
}

TEST_F(BundleTest, AReferenceChoosesTheAssetOfItsClass) {
    const LazyLoadReferenceWithType stone("Stone", "apple"), fruit("Fruit", "apple");
    EXPECT_EQ(stone.GetAsset<Stone>(), app->GetAssets().Get<Stone>("apple"));
    EXPECT_EQ(fruit.GetAsset<Apple>()->Seeds, 5);
    // The reference finds its asset, which is no Stone: the result is null, but the reference
    // isn't broken. Broken are a class that has no asset of the name, and an unknown class.
    EXPECT_EQ(fruit.GetAsset<Stone>(), nullptr);
    EXPECT_FALSE(fruit.IsBroken());
    for (const LazyLoadReferenceWithType& broken : {LazyLoadReferenceWithType{"Stone", "pear"}, {"Tree", "pear"}}) {
        EXPECT_TRUE(broken.IsBroken());
        EXPECT_EQ(broken.GetAsset(), nullptr);
    }
    EXPECT_FALSE(LazyLoadReferenceWithType().IsBroken());
    EXPECT_EQ(LazyLoadReferenceWithType("Sprite", "").GetObjectType(), &ClassOf<Sprite>());
}

TEST_F(BundleTest, ReleasesWhatNobodyUses) {
    Assets& assets = app->GetAssets();
    std::weak_ptr<Fruit> pear = assets.Get<Fruit>("pear"), apple = assets.Get<Fruit>("apple");
    AssetLink<Stone> link("apple");
    std::weak_ptr<Stone> stone = link.Get();
    // The pear still holds the apple when this starts, so a single look at each asset might not
    // free both.
    assets.ReleaseUnreferenced();
    EXPECT_TRUE(pear.expired());
    EXPECT_TRUE(apple.expired());  // only the pear knew it
    EXPECT_FALSE(stone.expired());
    // Giving up the link doesn't free the stone by itself; that happens in the frames in which the
    // next scene replaces this one.
    link.Release();
    EXPECT_FALSE(stone.expired());
    app->GetScenes().Load("Next");  // which leaves it behind
    app->Frame();
    app->Frame();
    EXPECT_TRUE(stone.expired());
    EXPECT_EQ(assets.Get<Fruit>("pear")->Neighbour->Seeds, 5);
}

TEST_F(BundleTest, UnloadsKeepingOrDestroyingWhatItGaveOut) {
    BundleWriter writer;
    writer.Add("Fruit", "plum", "plum.xml", "<Fruit seeds='1' neighbour='apple'/>");
    for (bool destroy : {false, true}) {
        std::shared_ptr<Bundle> bundle = app->GetAssets().OpenBytes(writer.Finish(), "plums");
        std::shared_ptr<Fruit> plum = bundle->First<Fruit>();
        EXPECT_EQ(plum->Neighbour, app->GetAssets().Get<Fruit>("apple"));
        EXPECT_FALSE(app->GetAssets().Has<Fruit>("plum"));
        // A Ref turns false when its object is destroyed, even though plum still keeps the memory
        // alive, so the fields can be read below.
        Ref<Fruit> reference = plum;
        bundle->Unload(destroy);
        EXPECT_EQ(bool(reference), !destroy);
        EXPECT_FALSE(bundle->Has<Fruit>("plum"));
        EXPECT_FALSE(plum->Neighbour->IsDestroyed());
    }
}

TEST_F(BundleTest, RefusesContentOfAnotherClass) {
    BundleWriter writer;
    writer.Add("Fruit", "stone", "stone.xml", "<Stone/>");
    // An Apple is a Fruit and may stand where a Fruit was announced; a Stone isn't one, and
    // neither is an Image.
    writer.Add("Fruit", "apple", "apple.xml", "<Apple/>");
    writer.Add("Fruit", "picture", "picture.xml", "<Image/>");
    std::shared_ptr<Bundle> bundle = app->GetAssets().OpenBytes(writer.Finish(), "mixed");
    EXPECT_THROW(bundle->Get<Fruit>("stone"), AssetError);
    EXPECT_THROW(bundle->Get<Fruit>("picture"), AssetError);
    EXPECT_EQ(bundle->Get<Fruit>("apple")->Name(), "apple");
}

TEST_F(BundleTest, SettingsCanBeCloned) {
    std::shared_ptr<Fruit> pear = app->GetAssets().Get<Fruit>("pear");
    // The copy has its own values but shares the neighbour, which isn't cloned.
    std::shared_ptr<Fruit> copy = CloneSettings(*pear);
    copy->Seeds = 1;
    EXPECT_EQ(pear->Seeds, 7);
    EXPECT_EQ(copy->Neighbour, pear->Neighbour);
}

// Whatever a download or a disk does to a bundle: an error, never a crash and never wrong contents.
TEST_F(BundleTest, RefusesDamagedBundles) {
    BundleWriter writer;
    writer.Add("Fruit", "plum", "plum.xml", "<Fruit seeds='1'/>" + std::string(300, ' '));
    writer.Add("File", "note", "note", "to be read");
    const std::string whole = writer.Finish();
    // Damage may show when the bundle is opened or only when an entry is read, so each try does
    // both and reads every entry.
    auto read = [&](std::string bytes) {
        std::shared_ptr<Bundle> bundle = app->GetAssets().OpenBytes(std::move(bytes), "damaged");
        EXPECT_EQ(bundle->Get<Fruit>("plum")->Seeds, 1);
        EXPECT_EQ(bundle->File("note"), "to be read");
    };
    read(whole);
    for (size_t i = 0; i < whole.size(); ++i) {
        std::string damaged = whole;
        // Flipping a bit always changes the byte, so each single byte, whatever it belongs to, has
        // to be covered by a check. The cuts begin with no bytes at all.
        damaged[i] = static_cast<char>(damaged[i] ^ 0x10);
        EXPECT_THROW(read(damaged), AssetError) << "byte " << i;
        EXPECT_THROW(read(whole.substr(0, i)), AssetError) << "cut at " << i;
    }
}

TEST(PackedTest, PicturesSurviveAndBrokenOnesAreRefused) {
    PackedTexture picture{5, 40};
    for (int i = 0; i < 5 * 40 * 4; ++i) picture.Pixels.push_back(static_cast<uint8_t>(i * i / 7 + i % 4 * 60));
    std::string bytes = picture.Write();
    EXPECT_EQ(PackedTexture::Read(bytes).Pixels, picture.Pixels);
    PackedSprite sprite{.Texture = "page", .Frame = {1, 2, 3, 4}, .Size = {9, 8}, .PixelsPerUnit = 3};
    EXPECT_EQ(PackedSprite::Read(sprite.Write()).Frame, sprite.Frame);
    for (size_t size : {size_t{0}, size_t{9}, bytes.size() - 1}) {
        EXPECT_THROW(PackedTexture::Read(bytes.substr(0, size)), AssetError);
    }
    EXPECT_THROW(PackedSprite::Read(sprite.Write().substr(1)), AssetError);

    constexpr float Endless = std::numeric_limits<float>::infinity(), None = std::numeric_limits<float>::quiet_NaN();
    // The plus turns each lambda into a plain function pointer, so that the list has one type.
    for (auto damage : {+[](PackedSprite& it) { it.Size.x = Endless; }, +[](PackedSprite& it) { it.Size.y = None; },
                        +[](PackedSprite& it) { it.PixelsPerUnit = 1e-30f; },
                        +[](PackedSprite& it) {
                            // Divided by each other the two negatives give a positive result, so a
                            // check of the quotient alone would let them pass.
                            it.Size = {-9, -8};
                            it.PixelsPerUnit = -1;
                        },
                        +[](PackedSprite& it) { it.Pivot.y = None; }}) {
        PackedSprite damaged = sprite;
        damage(damaged);
        EXPECT_THROW(PackedSprite::Read(damaged.Write()), AssetError);
    }
}

}  // namespace
}  // namespace vellicor::engine
