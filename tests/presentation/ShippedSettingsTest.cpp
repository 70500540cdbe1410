/*
 * Loads the real assets of the game and checks that they are complete: texts and fonts for each
 * language, colours of the first theme, sound clips, and the report on a wrong text key. The
 * fixture starts a player with the presentation and UI classes installed, then builds the
 * localization services on a detector that names one language. Switching the language through
 * Texts changes what the provider and the fonts give, so the tests fetch texts and fonts again
 * after each switch. The last test lays the texts out on a screen and measures them.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/text/Text.h"
#include "engine/text/Utf8.h"
#include "presentation/InstallPresentation.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LanguageDetector.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizationTextFileProvider.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "presentation/localization/TmpFontsController.h"
#include "presentation/sound/SoundModels.h"
#include "presentation/themes/ThemeKeys.h"
#include "presentation/themes/ThemeSettings.h"
#include "tests/support/Player.h"
#include "tests/support/Screen.h"
#include "ui/InstallUi.h"
#include "ui/controls/UiElementsTheme.h"

namespace vellicor::presentation {
namespace {

// What the game ships with, put together as the game does it.
struct Shipped : testing::Test {
    // Names English whatever the machine is set to, so the tests start from the same language
    // everywhere.
    struct DeviceLanguages : ILanguageDetector {
        std::vector<std::string> GetLocalizationCodes() override { return {}; }
        std::vector<LocalizationLanguage> GetLanguages() override { return {{"en", "us"}}; }
    };
    // Members are built in the order they are declared and destroyed in reverse, so the player has
    // to stay above the services that work inside it.
    tests::Player Player{{.Begin = [] {
        InstallPresentationClasses();
        ui::InstallUiClasses();
    }}};
    LocalizationServices Services = LocalizationServices::Make(std::make_shared<DeviceLanguages>());
    // Borrowed from Services, which must be declared before it and outlive it.
    LocalizationController* Texts = Services.Controller.get();

    void SetUp() override { Services.Initialize(); }
    static bool CanShow(const Font& font, char32_t code) {
        // Looks in the font and in its direct fallbacks, but not in the fallbacks of those.
        return font.HasCharacter(code) ||
               std::ranges::any_of(font.Fallbacks(), [&](const auto& next) { return next->HasCharacter(code); });
    }
};

TEST_F(Shipped, EveryLanguageHasItsTextsAndLettersForThem) {
    ASSERT_EQ(Texts->GetActual(), "en");
    // The keys of English are the measure: a language with more or fewer texts fails the count
    // below.
    std::set<std::string> keys;
    for (const auto& [key, text] : Services.Provider->GetActualLocalization()) keys.insert(key);
    for (const std::string& code : Texts->GetLanguagesListUnique()) {
        Texts->SetLanguage(code);
        ASSERT_EQ(Texts->GetActual(), code);
        EXPECT_EQ(Texts->IsArabic(), code == "ar");
        EXPECT_EQ(Services.Provider->GetActualLocalization().size(), keys.size());
        for (ProjectFontStyle style : EnumValues<ProjectFontStyle>()) {
            std::shared_ptr<ITmpFont> font = Services.Fonts->GetFont(style);
            ASSERT_TRUE(font && font->Asset() && font->FontSize() >= 10) << code << " " << EnumName(style);
        }
        // Fetched after the switch, as the font for a style may differ between languages. The
        // letters are checked against the body style alone.
        std::shared_ptr<Font> font = Services.Fonts->GetFont(ProjectFontStyle::BodyDefault)->Asset();
        std::set<char32_t> missing;
        for (const auto& [key, text] : Services.Provider->GetActualLocalization()) {
            EXPECT_FALSE(text.empty()) << code << " " << key;
            // Arabic is checked after fixing, because the joined letter forms it is drawn with
            // have codes of their own, different from those in the text.
            for (char32_t letter : DecodeUtf8(code == "ar" ? ArabicFixer::Fix(text) : text)) {
                // A line break is never drawn, so no font needs it. The set names each missing
                // letter once for a language, however often it occurs.
                if (letter != U'\n' && !CanShow(*font, letter)) missing.insert(letter);
            }
        }
        EXPECT_THAT(missing, testing::IsEmpty()) << code;
    }
}

TEST_F(Shipped, TheFirstThemeColoursEverything) {
    auto catalog = App().GetAssets().Get<ThemesCatalog>(ShippedSettings::Themes);
    for (CommonThemeColor key : EnumValues<CommonThemeColor>()) {
        Color color;
        // None is the one key that must have no colour, so the lookup is compared with the key and
        // not just expected to succeed.
        EXPECT_EQ(catalog->GetColor(0, EnumName(key), color), key != CommonThemeColor::None) << EnumName(key);
    }
    for (ui::UiElementsThemeColorKey key : EnumValues<ui::UiElementsThemeColorKey>()) {
        Color color;
        EXPECT_TRUE(catalog->GetColor(0, EnumName(key), color)) << EnumName(key);
    }
}

TEST_F(Shipped, EverySoundHasItsClips) {
    auto settings = App().GetAssets().Get<SoundEngineSettingsScriptable>(ShippedSettings::Sounds);
    EXPECT_EQ(settings->Priority(), 127);
    std::set<std::string> ids;
    for (const auto& [id, maxCount, clips] : settings->SoundsModels()) {
        // The second part of the result is false when the id was there already, which catches a
        // sound listed twice.
        EXPECT_TRUE(ids.insert(id).second) << id;
        EXPECT_FALSE(clips.empty()) << id;
        for (const AudioClipModel& clip : clips) EXPECT_GT(clip.AudioClip.Get()->Length(), 0) << id;
    }
    // Names sounds that must exist, since the loop above would also pass over a list from which
    // one has gone.
    for (const char* id : {"ButtonClick", "PutPiece", "Win", "ExtraPieceFly", "ExtraPieceCollect"}) {
        EXPECT_TRUE(ids.contains(id)) << id;
    }
}

TEST_F(Shipped, ATemplateWithAnUnknownKeyIsReported) {
    ExpectLogged("wni_screen_next");
    std::vector<std::string> errors;
    App().GetLog().Listen([&](const std::string& text, const std::string&, LogKind) { errors.push_back(text); });
    BundleWriter writer;
    // The wrong key stands on the fourth line, counting <Node> as the first. The right key on line
    // two and the field without a key on line three must not be reported, so exactly one error is
    // expected.
    writer.Add("Template", "labels", "labels.xml",
               "<Node>\n<LocalizedTmpTextField key='win_screen_next'/>\n<LocalizedTmpTextFieldV2/>\n"
               "<LocalizedTextField key='wni_screen_next'/>\n</Node>");
    App().GetAssets().OpenBytes(writer.Finish(), "test")->Get<Template>("labels");
    EXPECT_THAT(errors, testing::ElementsAre("labels.xml:4: assets/texts has no text 'wni_screen_next'"));
}

// A page of texts in a language; kept as a picture where VELLICOR_PICTURES names a folder.
TEST_F(Shipped, TextsStandInTheirColumnInEveryLanguage) {
    Node* canvas = tests::AddScreen();
    Camera::Main()->SetBackground({0.984f, 0.961f, 0.918f, 1});
    const struct {
        const char* Key;
        ProjectFontStyle Style;
        // The room a text gets: its preferred height in a column 320 wide must not exceed this in
        // any language.
        float Height;
    } rows[] = {
        {"um_no_internet_popup_title", ProjectFontStyle::Title1Bold, 60},
        {"um_sync_ios_unauth_text", ProjectFontStyle::BodyDefault, 150},
        {"gamescreen_congratulation1", ProjectFontStyle::LargeTitleBold, 80},
        {"session_repeat_notification_3_description", ProjectFontStyle::CalloutDefault, 90},
        {"last_notification_description", ProjectFontStyle::FootnoteBold, 60},
    };
    std::vector<Text*> labels;
    // Each row lowers this by its own height before it is placed, so the rows stand at 240, 90,
    // 10, -80 and -140 and don't overlap.
    float top = 300;
    for (const auto& row : rows) {
        Node* node = canvas->AddChild(row.Key);
        auto* label = node->Add<Text>();
        label->SetColor({0.365f, 0.251f, 0.141f, 1});
        auto* field = node->Add<LocalizedTmpTextFieldV2>();
        field->NeedScaleInverse = false;
        field->SetProjectFontStyle(row.Style);
        Rectangle* place = node->GetOrAdd<Rectangle>();
        place->SetSize({320, row.Height});
        place->SetAnchoredPosition({0, top -= row.Height});
        field->SetKey(row.Key);
        labels.push_back(label);
    }
    for (const std::string& code : Texts->GetLanguagesListUnique()) {
        Texts->SetLanguage(code);
        // Lets the new texts and fonts reach the labels before they are measured.
        Player.Frames(2);
        for (const Text* label : labels) {
            EXPECT_LE(label->PreferredHeight(), label->GetRectangle()->Size().y) << code << ": " << label->GetText();
        }
        Player.Keep("texts-" + code);
    }
}

}  // namespace
}  // namespace vellicor::presentation
