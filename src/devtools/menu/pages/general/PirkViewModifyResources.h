/*
 * Declares a page that walks folders through a ResourceBrowser and shows each folder or file as a
 * row built from a template. Selecting a file row keeps it in the page, and one shared method then
 * applies a break, fix or delete to that file.
 */
#pragma once

#include <optional>

#include "devtools/menu/pages/PirkActionButton.h"
#include "devtools/menu/pages/general/ResourceBrowser.h"
#include "devtools/menu/views/PirkViewHeadered.h"
#include "devtools/menu/widgets/PirkListRows.h"
#include "engine/assets/Template.h"

namespace vellicor::devtools {

// Lets the tester break, fix or delete the files that the live modules have downloaded.
class PirkViewModifyResources : public PirkViewHeadered {
public:
    // Ties each text key to the member that it fills.
    static void Describe(auto& fields) {
        using Self = PirkViewModifyResources;
        fields.template Class<Self, PirkViewHeadered>();
        fields("directoryRow", &Self::_directoryRow);
        fields("fileRow", &Self::_fileRow);
        fields("errorText", &Self::_errorText);
        fields("break", &Self::_break);
        fields("fix", &Self::_fix);
        fields("delete", &Self::_delete);
    }

protected:
    void OnInitialize() override;

private:
    void ListDirectory();
    void AddDirectoryRow(const std::string& name);
    void AddFileRow(const std::string& name);
    void Select(PirkFileItem* row);
    // Takes the browser's method as a pointer, so Break, Fix and Delete can share one path.
    void ChangeSelected(void (ResourceBrowser::*change)(const std::string&) const);

    std::shared_ptr<Template> _directoryRow, _fileRow;
    Ref<Node> _errorText;
    Ref<PirkActionButton> _break, _fix, _delete;
    // ResourceBrowser has no default constructor, so this stays empty until its paths are known.
    std::optional<ResourceBrowser> _browser;
    Ref<PirkFileItem> _selected;
};

}  // namespace vellicor::devtools
