#pragma once

#include "devtools/menu/views/PirkViewHeadered.h"

namespace vellicor::devtools {

// The settings of the menu itself. Opacities, the banner gap and the list of pages take effect at once and are undone
// by Back; the rest waits for Apply.
class PirkViewOptions : public PirkViewHeadered {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkViewOptions, PirkViewHeadered>();
        fields("list", &PirkViewOptions::_listTemplate);
        fields("row", &PirkViewOptions::_rowTemplate);
        fields("dragClone", &PirkViewOptions::_dragCloneTemplate);
    }

    // Accepts words joined by single dots or hyphens on both sides of one "@", ending in a dot and 2 or 3 characters.
    static bool IsEmailAddress(std::string_view text);

protected:
    void OnInitialize() override;
    void OnApply() override;
    void OnBack() override;

private:
    void AddGeneralRows();
    void AddOpacityRows();
    void AddBannerRows();
    void AddPageList();
    void SetBannerHeight(const std::string& text);
    void BannerSettingsChanged();

    std::shared_ptr<Template> _listTemplate, _rowTemplate, _dragCloneTemplate;

    ViewData _before;
    Ref<Toggle> _leave, _tabStyle, _scrollBar, _preserveViews, _followsBanner, _alwaysAddsGap;
    Ref<PirkInputField> _email, _bannerHeight;
};

}  // namespace vellicor::devtools
