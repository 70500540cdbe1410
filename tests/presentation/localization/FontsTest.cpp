/*
 * Switches through three languages with two font entries and notes the current language at every
 * font update, which shows when a switch leaves the fonts alone.
 */
#include "presentation/localization/TmpFontsController.h"
#include "tests/presentation/localization/Languages.h"

namespace vellicor::presentation {
namespace {

TEST_F(LanguagesTest, FontsChangeOnlyWithTheirLanguages) {
    // Both files are empty, so they are told apart by whether fonts were updated.
    Files = {File({{"en"}}, {}, false, true), File({{"de"}}, {}), File({{"ru"}}, {})};
    Begin({{"en"}});
    auto settings = std::make_shared<TmpFontsControllerSettings>();
    settings->Fonts = {std::make_shared<TmpFontFileMeta>(), std::make_shared<TmpFontFileMeta>()};
    settings->Fonts[0]->Languages = {"en", "de"};
    settings->Fonts[1]->Languages = {"ru", "de"};
    auto fonts = std::make_shared<TmpFontsController>(Controller.get(), settings);
    std::string updates;
    fonts->FontsUpdated.AddCall(fonts.get(), [&] { updates += Controller->GetActual() + " "; });
    fonts->Initialize();
    for (const char* code : {"de", "en", "ru", "en"}) Controller->SetLanguage(code);
    // Initialize gives "en ". German and then English add nothing, since the first entry lists
    // both, although German is in the second as well. Russian needs the second entry and English
    // the first again, which adds "ru en ".
    EXPECT_EQ(updates, "en ru en ");
    EXPECT_EQ(TmpFontsControllerBase::Instance(), fonts.get());
    EXPECT_EQ(fonts->GetFont(ProjectFontStyle::BodyDefault), nullptr);
}

}  // namespace
}  // namespace vellicor::presentation
