/*
 * Builds the packages page: loading begins when the view starts, and ShowLines then fills both the
 * text nodes and _text. The copy, save and share buttons use _text as it is at the click, so until
 * the load ends they handle an empty string.
 */
#include "devtools/menu/pages/packages/PirkPackagesView.h"

#include "core/utils/Clipboard.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/pages/packages/PackagesInfo.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace vellicor::devtools {

Node* PirkPackagesItem::CreateView(Node* parent) {
    return PirkUiTemplates::CreateItem<PirkPackagesView>(parent, "PirkPackagesView")->GetNode();
}

void PirkPackagesView::OnStarted() {
    // The load ends in a later frame, when the view may be gone.
    PackagesInfo::Load(WhileAlive(this, &PirkPackagesView::ShowLines));
    _copy->Clicked.AddCall(this, [this] { Clipboard::Set(_text); });
    _save->Clicked.Add(this, &PirkPackagesView::Save);
    _share->Clicked.AddCall(this, [this] { PirkController::ShareTo(_text); });
}

void PirkPackagesView::ShowLines(const std::string& text) {
    for (size_t start = 0; start < text.size();) {
        const size_t end = std::min(text.find_first_of("\r\n", start), text.size());
        const std::string line = text.substr(start, end - start);
        _text += line + "\n";
        PirkUiTemplates::CreateText(_content.Get(), line)->SetRichText(false);
        // Steps over the line break: in "a\r\nb" the first line ends at 1 and the next starts at
        // 3, while a lone "\r" or "\n" takes one step. A last line without a break moves start
        // past the size, which ends the loop.
        start = end + (text.compare(end, 2, "\r\n") == 0 ? 2 : 1);
    }
}

void PirkPackagesView::Save() {
    try {
        WriteWholeFile(PathResolver::GetPath(PackagesInfo::FileName, DownloadSource::LocalData), BytesOf(_text));
    } catch (const std::exception& error) {
        LogWarning(std::string("The list of packages was not saved: ") + error.what());
    }
}

}  // namespace vellicor::devtools
