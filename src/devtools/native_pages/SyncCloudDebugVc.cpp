/*
 * Opens and runs a window for trying the cloud sync step by step. PirkSyncItem offers the button,
 * which works only in the menu scene. Once shown, the window requests the list of saves; the
 * answer arrives in ShowSaves, which rebuilds the rows, while OnUpdate keeps the status text
 * current. Fetch, apply and sync are separate buttons, so fetched saves wait until the tester
 * reloads the menu scene.
 */
#include "devtools/native_pages/SyncCloudDebugVc.h"

#include <fmt/format.h>

#include "app/navigation/SceneHelper.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/widgets/PirkSplitable.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "platform/games/JexoGpgs.h"
#include "savedata/sync/SyncDataManager.h"
#include "savedata/sync/cloud/SyncDestinationManagerCloud.h"
#include "ui/windows/core/UiSceneSettings.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::devtools {

using platform::JexoGpgs;

namespace {

Ref<savedata::SyncDestinationManagerCloud> CloudDestination() {
    return ProjectContext::GetInstance<savedata::SyncDestinationManagerCloud>();
}

// The scenes don't list the window, so that a game without the debug menu never loads it.
void OpenSyncWindow() {
    // The settings have to be added before Open, because the scene's own list doesn't contain this
    // window.
    const Ref<ui::WindowsManager> windows = ProjectContext::GetInstance<ui::WindowsManager>();
    windows->AddUiSceneSettings(App().GetAssets().Get<ui::UiSceneSettings>("devtools/SyncWindow"));
    windows->Open<SyncCloudDebugVc>(false);
    PirkController::OpenMinimalView();
}

// Fetched saves are merged only while nothing shows the records, which is when the menu scene loads.
void ReloadMenuScene() {
    app::SceneHelper::LoadScene(app::ProjectScenes::Menu, [] {
        // The screen manager is looked up inside the callback, not before the load starts.
        ProjectContext::GetInstance<app::ScreenManager>()->LoadGalleryScreen({}, app::GalleryScreenType::Main,
                                                                             "sync_debug");
    });
}

}  // namespace

Node* PirkSyncItem::CreateView(Node* parent) {
    PirkFastMenu* menu = PirkUiTemplates::GetFastMenuInstance(parent, GetItemName());
    auto open = [menu] {
        if (app::SceneHelper::CurrentScene() != app::ProjectScenes::Menu)
            return menu->ShowHint("Go to the gallery first.");
        OpenSyncWindow();
    };
    menu->CreateButton("Cloud Saves", open)->SetImageArrowRight();
    return menu->GetNode();
}

void SyncDebugSaveItem::Setup(const platform::SavedGameMetadata& metadata) {
    // LastModified counts seconds since the Unix epoch; the row shows it in the device's local
    // time.
    Setup(metadata.Filename, DateTime::FromUnixSeconds(metadata.LastModified).ToLocalTime().ToText());
}

void SyncDebugSaveItem::Setup(std::string name, std::string date) {
    _name->SetText(std::move(name));
    _date->SetText(std::move(date));
}

void SyncCloudDebugVc::OnSubscribe() {
    // The escape handler is set, not added to a list, so OnUnsubscribe clears it with an empty
    // one.
    _manager->SetOnEscape(WhileAlive(this, &SyncCloudDebugVc::OnBack));
    _back->Clicked.Add(this, &SyncCloudDebugVc::OnBack);
    _refresh->Clicked.Add(this, &SyncCloudDebugVc::Refresh);
    _signIn->Clicked.AddCall(this, [this] { JexoGpgs::Instance().Authenticate(ScreenId(), true); });
    _requestFetch->Clicked.AddCall(this, [] { CloudDestination()->SyncFromRemote(); });
    _requestApply->Clicked.AddCall(this, &ReloadMenuScene);
    _requestSync->Clicked.AddCall(this,
                                  [] { ProjectContext::GetInstance<savedata::SyncDataManager>()->RequestSync(); });
}

void SyncCloudDebugVc::OnUnsubscribe() {
    if (_manager) _manager->SetOnEscape({});
    for (const Ref<Button>& button : {_back, _refresh, _signIn, _requestFetch, _requestApply, _requestSync}) {
        if (button) button->Clicked.RemoveAll(this);
    }
}

void SyncCloudDebugVc::OnUpdate() {
    std::string canUpload;
    // Only the text written to canUpload is used here; the return value is ignored.
    CloudDestination()->CanUploadBase(canUpload);
    _message->SetText(fmt::format("Signed in: {}\nCan upload: {}\n{}",
                                  JexoGpgs::Instance().IsAuthenticated() ? "Yes" : "No", canUpload, _listState));
}

void SyncCloudDebugVc::Refresh() {
    platform::IGamesClient* client = JexoGpgs::Instance().Platform();
    // Set before the request, so that a callback answering immediately isn't overwritten by
    // "Loading". Old rows stay until ShowSaves runs.
    _listState = client ? "Loading the saves..." : "This device has no games service";
    if (client) client->FetchAllSavedGames(WhileAlive(this, &SyncCloudDebugVc::ShowSaves));
}

void SyncCloudDebugVc::ShowSaves(platform::SavedGameRequestStatus status,
                                 std::vector<platform::SavedGameMetadata> saves) {
    const bool isListed = status == platform::SavedGameRequestStatus::Success;
    _listState = isListed ? fmt::format("Saves: {}", saves.size()) : "The cloud can't be reached";
    // Also runs after a failed request, so the rows of an earlier listing don't remain beside the
    // error text.
    DestroyRows(*_list);
    for (const platform::SavedGameMetadata& save : saves) {
        Node* row = PirkSplitable::AppendRow(*_row, _list.Get());
        // Activates the copy explicitly, so the pattern _row may itself be inactive.
        row->SetActive(true);
        row->Get<SyncDebugSaveItem>()->Setup(save);
    }
}

}  // namespace vellicor::devtools
