/*
 * Names, saves and archives the pictures of a menu run. PrepareFullScreenSet fixes the run's
 * folder name, OnStartLocale sets the language and restarts the count, and OnScreenChanged builds
 * each path from these. With saving off, screens are still counted and the summary is logged, but
 * no picture is written.
 */
#include "devtools/screenshots/MenuIteratorProviders.h"

#include <fmt/format.h>

#include "core/utils/ApplicationUtils.h"
#include "devtools/screenshots/ScreenshotFiles.h"
#include "engine/DateTime.h"
#include "engine/Log.h"

namespace vellicor::devtools {

void MenuIteratorMock::PrepareFullScreenSet() {
    // The slash makes this two nested folders, with the time inside the day.
    _screencastName = "Screen Cast " + DateTime::Now().Format("yyyy-MM-dd/hh:mm:ss");
}

void MenuIteratorMock::OnStartLocale(const std::string& locale) {
    _overallScreens = 0;
    _currLocale = EscapePathCharacters(locale);
    if (_saveScreens) std::filesystem::create_directories(PathToSave() / _screencastName);
    LogInfo("Path: \n'" + _screencastName + "'");
}

void MenuIteratorMock::OnScreenChanged(const std::string& screenName) {
    ++_overallScreens;
    if (!_saveScreens) return;
    const std::string name = EscapePathCharacters(screenName);
    // The third screen "a" in "en" goes to en/3. a.jpg when grouped by language, else to 3. a/en -
    // a.jpg. The count restarts with each language, so the same order of screens leads to the same
    // folders.
    const std::string path =
        _groupByLocale
            ? fmt::format("{}/{}/{}. {}.jpg", _screencastName, _currLocale, _overallScreens, name)
            : fmt::format("{}/{}. {}/{} - {}.jpg", _screencastName, _overallScreens, name, _currLocale, name);
    CaptureScreenshot(PathToSave() / path);
}

void MenuIteratorMock::OnFinished() {
    if (_saveScreens) ArchiveScreencasterResult();
    LogInfo(Summary() + " " + (_saveScreens ? "" : " (But not saved)"));
}

std::string MenuIteratorMock::Summary() const {
    return fmt::format("All screens was captured: {} ({})", _screencastName, _overallScreens);
}

void MenuIteratorMock::ArchiveScreencasterResult() const {
    LogInfo(Summary());
    ArchiveFolder(PathToSave() / _screencastName);
}

std::filesystem::path MenuIteratorAndroid::PathToSave() const {
    return core::ApplicationUtils::PersistentDirectory();
}

}  // namespace vellicor::devtools
