#pragma once

#include "devtools/menu/views/PirkViewItem.h"
#include "devtools/menu/widgets/PirkLongText.h"

namespace vellicor::devtools {

// A view that can lay a log message over all of itself.
class PirkViewFullScreenLog : public PirkViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkViewFullScreenLog, PirkViewBase>();
        fields("zoomPanel", &PirkViewFullScreenLog::_zoomPanel);
        fields("zoomOut", &PirkViewFullScreenLog::_zoomOut);
        fields("zoomText", &PirkViewFullScreenLog::_zoomText);
    }

    void ShowZoomedLog(const std::string& message);
    void OnBackKey() override;

protected:
    void OnInitialize() override;

private:
    Ref<Node> _zoomPanel;
    Ref<Button> _zoomOut;
    Ref<Text> _zoomText;
    std::optional<PirkLongText> _longText;
};

// What the two styles of the main view share: the header, the current tab, and the badges of the tabs. A double tap on
// the current tab moves its page into the floating window.
class PirkViewMainBase : public PirkViewFullScreenLog {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkViewMainBase, PirkViewFullScreenLog>();
        fields("title", &PirkViewMainBase::_title);
        fields("dateTime", &PirkViewMainBase::_dateTime);
        fields("close", &PirkViewMainBase::_close);
        fields("settings", &PirkViewMainBase::_settings);
        fields("content", &PirkViewMainBase::_content);
    }

    PirkViewItem* Current() const { return _current.Get(); }
    void SetCurrent(PirkViewItem* tab);

protected:
    virtual const char* MenuName() const = 0;
    virtual std::vector<Ref<PirkViewItem>> Tabs() const = 0;
    virtual void LayOutTabs() = 0;  // called when the pages have changed

    void OnInitialize() override;
    void OnUnload() override;
    void OnShow() override;
    void OnHide() override;
    void OnRefresh() override;

    void InitializeTab(PirkViewItem& tab, const std::shared_ptr<IPirkItem>& page);
    void ForgetCurrent();  // unlike SetCurrent(nullptr), this keeps the stored name

private:
    void OnItemsChanged();
    void OnItemCountChanged(IPirkBadgeProvider* provider, int count);
    void PopOut(PirkViewItem* tab);

    Ref<Text> _title, _dateTime;
    Ref<Button> _close, _settings;
    Ref<Node> _content;
    Ref<PirkViewItem> _current;
};

}  // namespace vellicor::devtools
