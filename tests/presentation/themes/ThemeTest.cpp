/*
 * Checks how a theme's colours, sprites and states are looked up, how the chosen theme is saved,
 * and how graphics follow it. The fixture builds a catalogue and a ThemeManager, but a test has to
 * call Init before lookups succeed, so it can change the catalogue or the save file first. Lookups
 * then go through the manager's static functions to the current theme, to the default theme for
 * missing keys, and to registered providers. Themed components repaint their targets when the
 * theme changes or when their node becomes active.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "core/data/PrefsDataProvider.h"
#include "core/json/LibraryJsonProvider.h"
#include "engine/Scenes.h"
#include "engine/drawing/Image.h"
#include "presentation/themes/ThemeKeys.h"
#include "presentation/themes/ThemeManager.h"
#include "presentation/themes/ThemeSettings.h"
#include "presentation/themes/ThemedColor.h"
#include "presentation/themes/ThemedLists.h"
#include "presentation/themes/ThemedVirtualComponents.h"
#include "presentation/themes/ThemesDataController.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::presentation {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Green is half transparent while the other two are opaque, so a result shows whether the theme's
// alpha or the graphic's own was used.
constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 0.5f}, Blue{0, 0, 1, 1};

// Stands for the settings of a module, whose keys are the enumerators of the common colours and
// sprites. Describe makes its fields known to reflection, through which a test fills them.
struct Keys : ThemeSettingBase<CommonThemeColor, CommonThemeSprite> {
    static void Describe(auto& fields) { fields.template Class<Keys, AbstractThemeSettingEnumBased>(); }
    std::string SettingName() const override { return "Keys"; }
};

// Two themes and an empty one. The first is the default: what the second lacks is found there.
struct Themes : platform::BridgeTest {
    std::shared_ptr<ThemesCatalog> Catalog = std::make_shared<ThemesCatalog>();
    std::shared_ptr<ThemeManager> Manager;
    std::shared_ptr<engine::Sprite> Picture;

    // The data holds the edge cases on purpose: a key that appears twice, a sprite entry without a
    // sprite, a pixels-per-unit value of 0 and a null theme at index 2. The manager is created but
    // not initialised.
    void SetUp() override {
        BridgeTest::SetUp();
        auto day = std::make_shared<ThemeSettings>(), night = std::make_shared<ThemeSettings>();
        Picture = engine::Sprite::Make(Texture::FromPixels(1, 1, std::vector<uint8_t>(4)));
        day->ThemeName = "day";
        day->CommonColors = {{"Label", Red}, {"CalloutText", Blue}, {"twice", Red}, {"twice", Blue}};
        day->CommonSprites = {{"card", Picture, 0}, {"empty", nullptr, 2}};
        night->ThemeName = "night";
        night->CommonColors = {{"Label", Green}};
        Catalog->Themes = {day, night, nullptr};
        Manager = std::make_shared<ThemeManager>();
    }
    // The null stands for the older preferences: with it there is nothing to migrate from.
    void Init() { Manager->Init(Catalog, nullptr); }
    std::string SaveFile() { return Manager->DataController().FileSavePath; }
    void Write(const std::vector<char>& bytes) {
        // An ofstream doesn't create folders, so the folder comes first. The stream is a temporary
        // and closes at the end of its statement, so the bytes are in the file before a manager
        // reads it.
        std::filesystem::create_directories(Manager->DataController().SaveDirectoryPath);
        std::ofstream(SaveFile(), std::ios::binary).write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    }
    static Color Found(const std::string& key) {
        Color color;
        // A red of -1 occurs in no theme here and marks a key that wasn't found. Missing below
        // must keep the same value.
        return ThemeManager::GetColorStatic(key, color) ? color : Color{-1, 0, 0, 0};
    }
};

constexpr Color Missing{-1, 0, 0, 0};

TEST_F(Themes, AThemeOverridesTheDefaultOneKeyByKey) {
    // Before Init there is no theme: the index is -1 and lookups fail without harm.
    EXPECT_EQ(ThemeManager::ThemeStatic(), -1);
    EXPECT_EQ(Found("Label"), Missing);
    Init();
    // Index 1 has its own Label but takes CalloutText from the default theme. The null theme at
    // index 2 has no name and takes both from there. Index 3 lies outside the catalogue and gets
    // nothing, not even the defaults.
    const struct {
        int Theme;
        std::string Name;
        Color Label, Callout;
    } cases[] = {{0, "day", Red, Blue}, {1, "night", Green, Blue}, {2, "", Red, Blue}, {3, "", Missing, Missing}};
    for (const auto& c : cases) {
        ThemeManager::SetThemeStatic(c.Theme);
        EXPECT_EQ(ThemeManager::ThemeName(), c.Name);
        EXPECT_EQ(Found("Label"), c.Label) << c.Theme;
        EXPECT_EQ(Found("CalloutText"), c.Callout) << c.Theme;
    }
    // The loop left the index at 3, where nothing is found. Keys are case-sensitive, and of two
    // equal keys the first entry counts.
    ThemeManager::SetThemeStatic(0);
    EXPECT_EQ(Found("label"), Missing);
    EXPECT_EQ(Found("twice"), Red);
    Color color;
    EXPECT_TRUE(ThemeManager::GetColorStatic(CommonThemeColor::CalloutText, color));
    EXPECT_EQ(color, Blue);

    std::shared_ptr<engine::Sprite> sprite;
    // Starts at 5 to show that a failed lookup overwrites it: the manager gives 1 for an unknown
    // key, while the catalogue gives 0 for a theme it doesn't have.
    float ppu = 5;
    EXPECT_FALSE(ThemeManager::GetSpriteExtendedStatic("nothing", sprite, ppu));
    EXPECT_EQ(ppu, 1);
    EXPECT_FALSE(Catalog->GetSpriteExtended(7, "card", sprite, ppu));
    EXPECT_EQ(ppu, 0);
    // An entry without a sprite still counts as found and brings its own value of 2.
    EXPECT_TRUE(ThemeManager::GetSpriteExtendedStatic("empty", sprite, ppu));
    EXPECT_EQ(ppu, 2);
}

TEST_F(Themes, ModulesSettingsAreAskedBeforeTheCommonValues) {
    auto keys = std::make_shared<Keys>();
    ClassOf<Keys>().Find("colors")->type();
    // The field is reached by its name through reflection. The cast has to match the real type of
    // the field, since In gives an untyped address.
    const Field& colors = *ClassOf<Keys>().Find("colors");
    *static_cast<std::vector<ThemeDataColor>*>(colors.In(keys.get())) = {{"Label", Blue}};
    // The null entry before the real settings has to be skipped.
    Catalog->Themes[0]->Settings = {nullptr, keys};
    Init();
    EXPECT_EQ(Found("Label"), Blue);
    // Starts as true, so the check shows that an unknown key resets it to false.
    bool state = true;
    EXPECT_FALSE(ThemeManager::GetStateStatic("Label", state));
    EXPECT_FALSE(state);
}

TEST_F(Themes, ProvidersAnswerWhatTheCatalogueLacksAndHearOfItsThemes) {
    struct Provider : IThemeProvider {
        std::vector<std::string> Told;
        bool GetColor(const std::string& key, Color& color) override {
            // Writes the colour even for keys it then refuses, so a caller has to go by the
            // result. It also accepts "Label", which the catalogue has: Red below shows that the
            // catalogue is asked first.
            color = Blue;
            return key == "own" || key == "Label";
        }
        bool GetSprite(const std::string&, std::shared_ptr<engine::Sprite>&) override { return false; }
        bool GetSpriteExtended(const std::string&, std::shared_ptr<engine::Sprite>&, float&) override { return false; }
        bool GetState(const std::string&, bool&) override { return false; }
        void ThemeChanged(const std::string& name) override { Told.push_back(name); }
    };
    auto provider = std::make_shared<Provider>();
    ThemeManager::RegisterThemeProvider(provider);
    // Registering the same provider again has no effect: it hears of each theme once, and one
    // removal is enough.
    ThemeManager::RegisterThemeProvider(provider);
    Init();
    EXPECT_EQ(Found("own"), Blue);
    EXPECT_EQ(Found("Label"), Red);
    int changes = 0;
    ThemeManager::OnThemeChanged().AddCall(Manager.get(), [&] { ++changes; });
    // Starting from theme 0, the first 0 and the second 1 change nothing, so 1, 9 and 0 make three
    // changes. Index 9 has no theme and no name, so the provider is told of "night" and "day"
    // alone.
    for (int theme : {0, 1, 1, 9, 0}) ThemeManager::SetThemeStatic(theme);
    EXPECT_THAT(provider->Told, ElementsAre("night", "day"));
    EXPECT_EQ(changes, 3);
    EXPECT_TRUE(ThemeManager::UnregisterThemeProvider(provider));
    EXPECT_FALSE(ThemeManager::UnregisterThemeProvider(provider));
    EXPECT_EQ(Found("own"), Missing);
}

TEST_F(Themes, TheChoiceIsStoredInFourBytes) {
    Init();
    // Theme 0 is already the current one, so nothing is written.
    ThemeManager::SetThemeStatic(0);
    EXPECT_FALSE(std::filesystem::exists(SaveFile()));
    // 258 is 1 * 256 + 2, so it doesn't fit in one byte; a shortened value would come back as 2.
    // An index without a theme is stored and restored like any other.
    ThemeManager::SetThemeStatic(258);
    EXPECT_EQ(std::filesystem::file_size(SaveFile()), 4u);
    Manager = std::make_shared<ThemeManager>();
    Init();
    EXPECT_EQ(ThemeManager::ThemeStatic(), 258);

    // The lowest byte comes first, so 1, 0, 0, 0 is theme 1, and further bytes are ignored. Too
    // few bytes or a negative number lead to theme 0 and one report.
    const struct {
        std::vector<char> Bytes;
        int Theme;
        std::string Problem;
    } cases[] = {
        {{1, 0, 0, 0, 7, 7, 7, 7}, 1, ""},
        {{1, 0, 0}, 0, "Load: parse from bytes error:bytes array is too small. len: 3"},
        {{-1, -1, -1, -1}, 0, "Load: parse from bytes error:from bytes have wrong value: -1"},
    };
    for (const auto& c : cases) {
        Write(c.Bytes);
        // Empties the record of native calls, so that what is taken after Init comes from this
        // load.
        Native->TakeCalls();
        Manager = std::make_shared<ThemeManager>();
        Init();
        EXPECT_EQ(Manager->Theme(), c.Theme);
        platform::Calls calls = Native->TakeCalls();
        if (c.Problem.empty()) {
            EXPECT_THAT(calls, IsEmpty());
        } else {
            ASSERT_EQ(calls.size(), 1u);
            EXPECT_THAT(calls[0], HasSubstr(c.Problem));
            EXPECT_THAT(calls[0], HasSubstr(R"({"module_ver":"1.3.1","module":"themes","version":"1.3.1")"));
        }
    }
}

TEST_F(Themes, AFolderThatCannotBeEnteredLeavesTheFirstTheme) {
    const std::filesystem::path folder = Manager->DataController().SaveDirectoryPath;
    std::filesystem::create_directories(folder.parent_path());
    // The target is the link's own name, looked up in its own folder, so opening it fails on each
    // try. The parent folder has to exist before the link can be made.
    std::filesystem::create_symlink(folder.filename(), folder);  // leads round and round
    PrefsDataProvider old(std::make_shared<LibraryJsonProvider>());
    Manager->Init(Catalog, &old);
    EXPECT_EQ(Manager->Theme(), 0);
    EXPECT_EQ(Found("Label"), Red);
}

TEST_F(Themes, AnOlderVersionsChoiceIsTakenOverOnce) {
    PrefsDataProvider old(std::make_shared<LibraryJsonProvider>());
    Manager->Init(Catalog, &old);
    EXPECT_EQ(Manager->Theme(), 0);
    // Falling back to theme 0 isn't a choice and leaves no file, so a later Init can still
    // migrate.
    EXPECT_FALSE(std::filesystem::exists(SaveFile()));
    old.SetValue("ThemeManager.Data", R"({"ThemeName":"night","CurrentTheme":1,"IsLocked":false})");
    Manager->Init(Catalog, &old);
    EXPECT_EQ(Manager->Theme(), 1);
    old.SetValue("ThemeManager.Data", R"({"CurrentTheme":0})");
    Manager->Init(Catalog, &old);
    EXPECT_EQ(Manager->Theme(), 1);  // the file counts now

    // Without the file the old value is read again. It is broken JSON now, which must end in a
    // single report and not in an exception.
    std::filesystem::remove(SaveFile());
    old.SetValue("ThemeManager.Data", "{broken");
    Native->TakeCalls();
    Manager->Init(Catalog, &old);
    platform::Calls calls = Native->TakeCalls();
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_THAT(calls[0],
                HasSubstr("\"converting_exception\",\"object\":\"ThemeManager.Data\",\"message\":\"Migrate:"));
}

TEST_F(Themes, GraphicsFollowTheThemeWhileTheyAreShown) {
    Node* node = App->GetScenes().Root()->AddChild();
    auto* image = node->AddChild()->Add<Image>();
    image->SetColor({1, 1, 1, 0.25f});
    // The component is added to an inactive node, so its key and alpha setting are in place before
    // it first applies a theme. It colours the image on the child node.
    node->SetActive(false);
    auto* colored = node->Add<ThemedColorCommon>();
    colored->SetKey("Label");
    colored->SetUseAlpha(false);
    node->SetActive(true);  // before there is a theme
    EXPECT_EQ(image->GetColor(), (Color{1, 1, 1, 0.25f}));
    Init();
    // Init alone isn't relied on to repaint: the node is switched off and on, and becoming active
    // applies the theme. The image keeps its own alpha of 0.25.
    node->SetActive(false);
    node->SetActive(true);
    EXPECT_EQ(image->GetColor(), Red.WithAlpha(0.25f));
    ThemeManager::SetThemeStatic(1);
    EXPECT_EQ(image->GetColor(), Green.WithAlpha(0.25f));

    // A hidden component doesn't follow changes. Going to 0 and back to 1 brings the theme it
    // applied last, so the White set by hand survives.
    node->SetActive(false);
    ThemeManager::SetThemeStatic(0);
    EXPECT_EQ(image->GetColor(), Green.WithAlpha(0.25f));
    ThemeManager::SetThemeStatic(1);
    image->SetColor(White);
    node->SetActive(true);  // the theme that was applied last: nothing to do
    EXPECT_EQ(image->GetColor(), White);
}

TEST_F(Themes, ListsThemeManyTargets) {
    auto flags = std::make_shared<ThemeStringKeysSetting>();
    const Field& states = *ClassOf<ThemeStringKeysSetting>().Find("states");
    *static_cast<std::vector<ThemeDataBool>*>(states.In(flags.get())) = {{"snow", false}};
    Catalog->Themes[0]->Settings = {flags};
    Init();
    Node* root = App->GetScenes().Root();
    auto* image = root->AddChild()->Add<Image>();
    Node* lists = root->AddChild();
    // On an active node, an entry takes effect as soon as it is added, without a change of theme.
    lists->Add<ThemedColorList>()->Add({image, true, "Label"});
    lists->Add<ThemedSpriteList>()->Add({image, false, true, "card"});
    EXPECT_EQ(image->GetColor(), Red);
    EXPECT_EQ(image->GetSprite(), Picture);
    EXPECT_EQ(image->PixelsPerUnitMultiplier(), 1);  // 0 stands for it
    // This list switches the Image component off, while the next one deactivates the whole node.
    lists->Add<ThemedComponentStateList>()->Add({image, "snow"});
    EXPECT_FALSE(image->Enabled());
    lists->Add<ThemedStateList>()->Add({image->GetNode(), "snow"});
    EXPECT_FALSE(image->GetNode()->ActiveSelf());
    // While the list's node is inactive, a new entry is stored but not applied.
    lists->SetActive(false);
    lists->Get<ThemedColorList>()->Add({image, true, "CalloutText"});
    EXPECT_EQ(image->GetColor(), Red);
    ThemeManager::SetThemeStatic(1);
    // Both entries aim at the same image: Label gives Green, then CalloutText gives the default
    // theme's Blue. The later entry stays.
    lists->SetActive(true);
    EXPECT_EQ(image->GetColor(), Blue);
}

TEST_F(Themes, CodeHandsOverGraphicsAtRunTime) {
    Init();
    Node* root = App->GetScenes().Root();
    auto *first = root->AddChild()->Add<Image>(), *second = root->AddChild()->Add<Image>();
    // This object hangs on no node, so its owner ends its work with Dispose.
    auto colors = std::make_shared<ThemedColorGraphicVirtualComponent>();
    colors->AddGraphic("Label", {first, second});
    // An unknown key leaves the graphic as it is: it stays Red from the line before.
    colors->AddGraphic({"unknown", second, true});
    EXPECT_EQ(second->GetColor(), Red);
    colors->RemoveGraphic(first);
    // The graphic is destroyed without being removed from the component. After the Frame, the next
    // theme change must pass over it.
    second->GetNode()->Destroy();
    Frame();
    auto* third = root->AddChild()->Add<Image>();
    colors->AddGraphic({"Label", third, false});
    ThemeManager::SetThemeStatic(1);
    EXPECT_EQ(first->GetColor(), Red);
    EXPECT_EQ(third->GetColor(), Green.WithAlpha(1));
    EXPECT_TRUE(colors->AddToPreCache("Label").IsValid);
    // After Dispose the graphics keep their last colours, theme changes no longer reach them, and
    // the cache takes no more keys.
    colors->Dispose();
    ThemeManager::SetThemeStatic(0);
    EXPECT_EQ(third->GetColor(), Green.WithAlpha(1));
    EXPECT_FALSE(colors->AddToPreCache("Label").IsValid);
}

}  // namespace
}  // namespace vellicor::presentation
