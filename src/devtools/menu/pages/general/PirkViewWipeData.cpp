#include "devtools/menu/pages/general/PirkViewWipeData.h"

#include <filesystem>

#include "core/di/ProjectContext.h"
#include "core/threading/BackgroundWork.h"
#include "core/utils/ApplicationUtils.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/PirkMonitors.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/views/PirkView.h"
#include "engine/AfterEnd.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "platform/transport/AndroidInvoker.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::devtools {

namespace {

// A link is deleted and never followed, even if the folder itself is one.
void WipeFolder(const std::string& folder) {
    std::error_code error;
    std::filesystem::remove_all(folder, error);
    if (error) LogWarning("The wipe has left files in " + folder + ": " + error.message());
}

}  // namespace

void PirkViewWipeData::OnInitialize() {
    PirkViewHeadered::OnInitialize();
    // This device has neither of the two.
    for (const char* title : {"Delete Attribution Data", "Delete Database"}) {
        PirkUiExtensions::ToPirkToggleSwitch(Menu()->CreateToggle(title, false))->SetInteractable(false);
    }
    _clearData = Menu()->CreateToggle("Clear Data", false);
    Menu()->CreateLabel("Clear Data deletes the progress, the settings and the downloads, and closes the game.");
}

void PirkViewWipeData::OnApply() {
    if (_clearData->IsOn()) WipeAndQuit();
    PirkViewHeadered::OnApply();
}

// The game saves once more while it ends, so the wipe is repeated after that. No failure keeps the game running.
void PirkViewWipeData::WipeAndQuit() {
    const std::string files = ApplicationUtils::PersistentDirectory();
    ApplicationUtils::Quit();
    CallAfterEnd([files, downloads = ApplicationUtils::AssetsDirectory(), dataFolder = App().Options().DataFolder] {
        WipeFolder(files);
        WipeFolder(downloads);
        Preferences preferences(dataFolder);
        preferences.DeleteAll();
        preferences.Save();
    });

    Contain([&] {
        const Ref<storage::LocalStorage> records = ProjectContext::GetInstance<storage::LocalStorage>();
        records->IO().Flush();
        BackgroundWork::WaitUntilIdle();
        WipeFolder(files);
        records->ForgetRecords();
        Host().ClearAllUserData();
        App().GetPreferences().Save();
    });
    Contain([] { platform::AndroidInvoker::FindClass(PirkNativeClasses::AppUtils)->CallStatic("ClearData", {}); });
}

}  // namespace vellicor::devtools
