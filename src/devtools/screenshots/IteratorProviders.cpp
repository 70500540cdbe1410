/*
 * Writes the pictures of a run into one folder named after its start time and archives that folder
 * at the end. PrepareFullScreenSet must come first, since it names the folder and resets the
 * counts that span the run. OnStartLocale then sets the language for the pictures that follow, and
 * Mode decides their paths.
 */
#include "devtools/screenshots/IteratorProviders.h"

#include <fmt/format.h>

#include "core/utils/ApplicationUtils.h"
#include "devtools/screenshots/ScreenshotFiles.h"
#include "engine/DateTime.h"
#include "engine/Log.h"

namespace vellicor::devtools {

void IteratorMock::PrepareFullScreenSet() {
    _noneGroupIndex = 0;
    _screenNamesWithIndexes.clear();
    _screencastName = "Screencast_" + DateTime::Now().Format("dd-MM-yyyy-HH-mm");
    std::filesystem::create_directories(PathToSave() / _screencastName);
}

void IteratorMock::OnStartLocale(const std::string& locale) {
    _overallScreensNumberLocale = 0;
    _currLocale = EscapePathCharacters(locale);  // it may come from the launch parameters
    if (Mode == ScreenCasterGroupByMode::LocaleGroupBy) {
        std::filesystem::create_directories(PathToSave() / _screencastName / _currLocale);
    }
    LogInfo("Path: \n'" + _screencastName + "'");
}

void IteratorMock::OnScreenChanged(const std::string& screenName) {
    ++_overallScreensNumberLocale;
    // Joined as text: with an empty language or name, the picture's path begins with a slash.
    CaptureScreenshot(PathToSave() / (_screencastName + "/" + NextPicturePath(EscapePathCharacters(screenName))));
}

std::string IteratorMock::NextPicturePath(const std::string& name) {
    if (Mode == ScreenCasterGroupByMode::NoneGroupBy) {
        // This number is reset only for a new run, so it goes on across languages: after
        // 1.a_en.jpg and 2.b_en.jpg comes 3.a_fr.jpg.
        return fmt::format("{}.{}_{}.jpg", ++_noneGroupIndex, name, _currLocale);
    }
    if (Mode == ScreenCasterGroupByMode::LocaleGroupBy) {
        return fmt::format("{}/{}.{}.jpg", _currLocale, _overallScreensNumberLocale, name);
    }
    // A new key starts at 0, so the first "a" in "en" goes to a/en.jpg and the second to 1.
    // a/en.jpg instead of overwriting it. The key holds the language, so each language counts its
    // own repeats.
    const int earlier = _screenNamesWithIndexes[name + "_" + _currLocale]++;
    return fmt::format("{}/{}.jpg", earlier == 0 ? name : fmt::format("{}. {}", earlier, name), _currLocale);
}

void IteratorMock::ArchiveScreencasterResult() const {
    LogInfo(fmt::format("All screens was captured: {} ({})", _screencastName, _overallScreensNumberLocale));
    ArchiveFolder(PathToSave() / _screencastName);
}

std::filesystem::path IteratorAndroid::PathToSave() const {
    return core::ApplicationUtils::PersistentDirectory();
}

}  // namespace vellicor::devtools
