#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "devtools/menu/pages/PirkActionButton.h"
#include "devtools/menu/pages/logs/PirkLogMessage.h"
#include "devtools/menu/widgets/PirkLongText.h"
#include "devtools/menu/widgets/PirkScrollView.h"
#include "devtools/menu/widgets/PirkToggle.h"
#include "engine/text/Text.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"

namespace vellicor::devtools {

class PirkLog;

// A row of the log's list. It is on while its message is selected.
class PirkLogEntry : public PirkToggleColor {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkLogEntry, PirkToggleColor>();
        fields("sign", &PirkLogEntry::_sign);
        fields("signText", &PirkLogEntry::_signText);
        fields("signColors", &PirkLogEntry::_signColors);
        fields("text", &PirkLogEntry::_text);
    }

    const LogMessagePtr& Message() const { return _message; }
    void Show(LogMessagePtr message);

private:
    Ref<Graphic> _sign;
    Ref<Text> _signText, _text;
    std::vector<Color> _signColors;  // of an info, a warning and an error
    LogMessagePtr _message;
};

// Lists the captured messages that pass the tester's filter, and shows the trace of the selected one. It follows the
// log only while it is visible.
class PirkLogView : public Component {
public:
    struct Data {
        static constexpr const char* Key = "LogsDebugMenuView.LogTypes";

        int LogType = AllLogTypes;
        bool InverseLogs = true;  // the newest message is at the top

        static void Describe(auto& fields) {
            fields.template Class<Data>();
            fields("LogType", &Data::LogType, Public);
            fields("InverseLogs", &Data::InverseLogs, Public);
        }
    };

    static void Describe(auto& fields) {
        using Self = PirkLogView;
        fields.template Class<Self, Component>();
        fields("info", &Self::_info);
        fields("warning", &Self::_warning);
        fields("error", &Self::_error);
        fields("order", &Self::_order);
        fields("search", &Self::_search);
        fields("searchBar", &Self::_searchBar);
        fields("searchField", &Self::_searchField);
        fields("clearSearch", &Self::_clearSearch);
        fields("clear", &Self::_clear);
        fields("copy", &Self::_copy);
        fields("save", &Self::_save);
        fields("share", &Self::_share);
        fields("settings", &Self::_settings);
        fields("zoom", &Self::_zoom);
        fields("list", &Self::_list);
        fields("tracePanel", &Self::_tracePanel);
        fields("traceText", &Self::_traceText);
    }

    void Initialize(PirkLog* log);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;

private:
    void ConnectFilters();
    void ConnectActions();
    void ConnectList();
    void SaveData() const;
    void ShowSelectedMessages();
    void OnNewMessage(const LogMessagePtr& message);
    void OnRemoveMessage(const LogMessagePtr& message);
    void Select(LogMessagePtr message);
    std::string PageText() const;

    Ref<PirkToggle> _info, _warning, _error, _order, _search;
    Ref<Node> _searchBar, _tracePanel;
    Ref<TextInput> _searchField;
    Ref<Button> _clearSearch, _settings, _zoom;
    Ref<PirkActionButton> _clear, _copy, _save, _share;
    Ref<PirkScrollView> _list;
    Ref<Text> _traceText;

    Ref<PirkLog> _log;
    Data _data;
    LogFilter _filter;
    std::deque<LogMessagePtr> _shown;
    bool _isListStale = false;  // many messages may come in one frame, and the rows are filled once
    LogMessagePtr _selected;
    std::optional<PirkLongText> _trace;
};

}  // namespace vellicor::devtools
