#pragma once

#include "devtools/menu/views/PirkViewMainBase.h"
#include "engine/ui/LineLayout.h"

namespace vellicor::devtools {

// The main view with a tab for each page that is not hidden, in a header that scrolls sideways.
class PirkViewMainTabStyle : public PirkViewMainBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkViewMainTabStyle, PirkViewMainBase>();
        fields("tab", &PirkViewMainTabStyle::_tabTemplate);
        fields("strip", &PirkViewMainTabStyle::_strip);
    }

protected:
    const char* MenuName() const override { return "DebugMenu"; }
    std::vector<Ref<PirkViewItem>> Tabs() const override { return _tabs; }
    void LayOutTabs() override;

private:
    void SyncTabs();
    void ChooseVisibleTab();
    void ScrollToCurrent();

    std::shared_ptr<Template> _tabTemplate;
    Ref<HorizontalLayout> _strip;  // its parent is the visible part of the header
    std::vector<Ref<PirkViewItem>> _tabs;
};

}  // namespace vellicor::devtools
