/*
 * Browses the data folder and breaks, fixes or deletes the selected file. ListDirectory rebuilds
 * the menu from the browser's current folder; a click on a directory enters it and lists again,
 * and a click on a file selects it. The three buttons act on _selected and are enabled only while
 * it is set, which is what lets ChangeSelected use it unchecked.
 */
#include "devtools/menu/pages/general/PirkViewModifyResources.h"

#include "core/utils/ApplicationUtils.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/widgets/PirkSplitable.h"

namespace vellicor::devtools {

void PirkViewModifyResources::OnInitialize() {
    PirkViewHeadered::OnInitialize();
    // The root is the parent of the assets directory: "a/data/assets" gives "a/data". With a slash
    // at the end, parent_path would only drop the slash and give "a/data/assets".
    const std::filesystem::path dataFolder = std::filesystem::path(ApplicationUtils::AssetsDirectory()).parent_path();
    _browser.emplace(dataFolder, ApplicationUtils::OpsResources());
    _break->Clicked.AddCall(this, [this] { ChangeSelected(&ResourceBrowser::Break); });
    _fix->Clicked.AddCall(this, [this] { ChangeSelected(&ResourceBrowser::Fix); });
    _delete->Clicked.AddCall(this, [this] {
        // ChangeSelected still updates the row of the deleted file, so the list, which drops that
        // row, must be rebuilt after it.
        ChangeSelected(&ResourceBrowser::Delete);
        ListDirectory();
    });
    ListDirectory();
}

void PirkViewModifyResources::ListDirectory() {
    // Drops the selection before the rows are cleared, so _selected cannot point to a row that is
    // gone.
    Select(nullptr);
    Menu()->Clear();
    const std::optional<ResourceBrowser::Listing> listing = _browser->List();
    // Only a missing listing shows the error. An empty folder gives a listing without names, and
    // so just an empty menu.
    _errorText->SetActive(!listing);
    if (!listing) return;
    for (const std::string& name : listing->Directories) AddDirectoryRow(name);
    for (const std::string& name : listing->Files) AddFileRow(name);
}

void PirkViewModifyResources::AddDirectoryRow(const std::string& name) {
    auto* row = PirkSplitable::AppendRow(_directoryRow->Prototype(), Menu()->Content())->Get<PirkDirItem>();
    row->SetDirName(name);
    row->Clicked.AddCall(this, [this, name] {
        _browser->Enter(name);
        ListDirectory();
    });
}

void PirkViewModifyResources::AddFileRow(const std::string& name) {
    auto* row = PirkSplitable::AppendRow(_fileRow->Prototype(), Menu()->Content())->Get<PirkFileItem>();
    row->SetFileName(name);
    row->SetBroken(_browser->IsBroken(name));
    // The row keeps the same callback that its click is given, so both ways of selecting lead to
    // Select.
    row->SelectListener = WhileAlive(this, [this, row] { Select(row); });
    row->Clicked.AddCall(this, row->SelectListener);
}

void PirkViewModifyResources::Select(PirkFileItem* row) {
    _selected = row;
    for (const auto& button : {_break, _fix, _delete}) button->SetInteractable(row != nullptr);
}

// Runs one of the browser's file operations on the selected row. The broken mark is then read back
// from the browser, not assumed from the operation, and the selection is dropped, so each change
// needs a new click on a file.
void PirkViewModifyResources::ChangeSelected(void (ResourceBrowser::*change)(const std::string&) const) {
    (*_browser.*change)(_selected->FileName());
    _selected->SetBroken(_browser->IsBroken(_selected->FileName()));
    Select(nullptr);
}

}  // namespace vellicor::devtools
