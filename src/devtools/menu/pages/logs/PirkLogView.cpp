/*
 * Shows the log's messages in a list with filters, and the trace of the selected one in a panel.
 * ShowSelectedMessages rebuilds _shown from the log, and while the view is enabled the log's
 * events keep it up to date. These changes only mark the list as stale, and OnLateUpdate refreshes
 * it. Initialize must run before the view can show anything, since OnEnabled does nothing without
 * a log.
 */
#include "devtools/menu/pages/logs/PirkLogView.h"

#include <algorithm>
#include <bit>

#include "core/data/IDataProvider.h"
#include "core/utils/Clipboard.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/pages/logs/PirkLog.h"
#include "devtools/menu/pages/logs/PirkLogSettings.h"
#include "engine/Log.h"
#include "engine/text/Utf8.h"

namespace vellicor::devtools {

namespace {

// A row has room for less than this, and a message may be a whole document.
std::string_view StartOfMessage(std::string_view text) {
    std::string_view rest = text;
    // Goes by whole characters, so the cut never splits one. A shorter text leaves the rest empty
    // and is returned whole.
    for (int i = 0; i < 300 && !rest.empty(); ++i) TakeCharacter(rest);
    return text.substr(0, text.size() - rest.size());
}

}  // namespace

void PirkLogEntry::Show(LogMessagePtr message) {
    constexpr struct {
        const char* Text;
        float Lift;
    } Signs[] = {{"i", 0}, {"!", 0}, {"x", 1.4f}};

    // A message is const once it is shared, so the same pointer means that the row is already
    // right.
    if (message == _message) return;
    _message = std::move(message);
    // Turns the bit into an index: Info 1 gives 0, Warning 2 gives 1 and Error 4 gives 2.
    // _signColors must follow the same order.
    const int index = std::countr_zero(static_cast<unsigned>(_message->LogType));
    _sign->SetColor(_signColors.at(index));
    _signText->SetText(Signs[index].Text);
    _signText->GetRectangle()->SetAnchoredPosition({0, Signs[index].Lift});
    _text->SetText(_message->Time.Format("[HH:mm:ss] ").append(StartOfMessage(_message->Condition)));
}

void PirkLogView::Initialize(PirkLog* log) {
    _log = log;
    _trace.emplace(_traceText.Get());
    Contain([&] { _data = PirkController::DataProvider().GetValue(Data::Key, Data()); });
    ConnectFilters();
    ConnectActions();
    ConnectList();
    // If the view was enabled before it had a log, that call of OnEnabled returned early, so it is
    // made up for here.
    if (IsActive()) OnEnabled();
}

void PirkLogView::ConnectFilters() {
    for (const auto& [toggle, type] :
         {std::pair{_info, ELogType::Info}, {_warning, ELogType::Warning}, {_error, ELogType::Error}}) {
        const int bit = static_cast<int>(type);
        toggle->SetIsOn(_data.LogType & bit);
        toggle->IsOnChanged.AddCall(this, [this, bit](PirkToggle*, bool isOn) {
            // Turning Warning off in the set 7 leaves 5, and turning it on again gives 7.
            _data.LogType = isOn ? _data.LogType | bit : _data.LogType & ~bit;
            SaveData();
            ShowSelectedMessages();
        });
    }
    _order->SetIsOn(!_data.InverseLogs);
    _order->IsOnChanged.AddCall(this, [this](PirkToggle*, bool isOn) {
        _data.InverseLogs = !isOn;
        SaveData();
        _list->SetInverse(_data.InverseLogs);
    });
    _search->SetIsOn(_searchBar->ActiveSelf());
    _search->IsOnChanged.AddCall(this, [this](PirkToggle*, bool isOn) {
        // Emptied in both directions, so that a hidden search bar can't go on filtering the list.
        _searchField->SetText({});
        _searchBar->SetActive(isOn);
        if (isOn) _searchField->BeginEditing();
    });
    _clearSearch->Clicked.AddCall(this, [this] { _searchField->SetText({}); });
    _searchField->Changed.AddCall(this, [this](std::string) { ShowSelectedMessages(); });
}

void PirkLogView::ConnectActions() {
    _clear->Clicked.AddCall(this, [this] {
        _log->Clear();
        // Clear raises no event, so the view has to read the log again itself.
        ShowSelectedMessages();
    });
    _copy->Clicked.AddCall(this, [this] { Clipboard::Set(PageText()); });
    _save->Clicked.AddCall(this, [this] { _log->LogFileWriter.ManualSave(PageText()); });
    _share->Clicked.AddCall(this, [this] { PirkController::ShareTo(PageText()); });
    _settings->Clicked.AddCall(this, [] { PirkController::Open<PirkLogSettings>(); });
    _zoom->Clicked.AddCall(this, [this] { PirkController::ShowFullscreenLog(_trace->FullText()); });
}

void PirkLogView::ConnectList() {
    _list->SetInverse(_data.InverseLogs);
    _list->ItemCreated.AddCall(this, [this](Node* row) {
        PirkLogEntry* entry = row->Get<PirkLogEntry>();
        // The row may show another message later, so the call asks for its message at the time of
        // the change and doesn't capture one.
        entry->IsOnChanged.AddCall(
            this, [this, entry](PirkToggle*, bool isOn) { Select(isOn ? entry->Message() : nullptr); });
    });
    _list->IndexChanged.AddCall(this, [this](Node* row, int index) {
        PirkLogEntry* entry = row->Get<PirkLogEntry>();
        entry->Show(_shown.at(index));
        // A row that now shows another message must take over that message's state, or the
        // selection would seem to move with the row.
        entry->SetIsOn(entry->Message() == _selected);
    });
    // The Ref turns null when the view is gone, and the list then counts 0 items.
    _list->CollectionCount = [view = Ref(this)] { return view ? static_cast<int>(view->_shown.size()) : 0; };
}

void PirkLogView::OnEnabled() {
    if (!_log) return;
    // Trimming raises no events, so it must come before the list is read below.
    _log->TrimToCountLimit();
    _log->NewMessage.Add(this, &PirkLogView::OnNewMessage);
    _log->RemoveMessage.Add(this, &PirkLogView::OnRemoveMessage);
    // Messages that came or went while the view was disabled raised no calls here, so the list is
    // built from scratch.
    ShowSelectedMessages();
}

void PirkLogView::OnDisabled() {
    if (!_log) return;
    _log->NewMessage.RemoveAll(this);
    _log->RemoveMessage.RemoveAll(this);
    _shown.clear();  // a hidden view would keep alive what the log has dropped
}

void PirkLogView::OnLateUpdate() {
    // Fifty messages in one frame set the flag fifty times but refresh the list once.
    if (!std::exchange(_isListStale, false)) return;
    _list->AllCollectionChanged();
    for (const auto& button : {_clear, _copy, _save, _share}) button->SetInteractable(!_shown.empty());
}

void PirkLogView::SaveData() const {
    PirkController::DataProvider().SetValue(Data::Key, _data);
}

void PirkLogView::ShowSelectedMessages() {
    // The selected message may not pass the new filter, so the selection is dropped first.
    Select(nullptr);
    // Kept in a field because the two event handlers must judge later messages by the same filter
    // that built _shown.
    _filter = LogFilter(_data.LogType, _searchField->GetText());
    const std::vector<LogMessagePtr> messages = _log->GetMessages(_filter);
    _shown.assign(messages.begin(), messages.end());
    _isListStale = true;
}

void PirkLogView::OnNewMessage(const LogMessagePtr& message) {
    if (!_filter.Accepts(*message)) return;
    _shown.push_back(message);
    _isListStale = true;
}

// The log drops its oldest messages, so the search ends near the front.
void PirkLogView::OnRemoveMessage(const LogMessagePtr& message) {
    if (!_filter.Accepts(*message)) return;
    if (message == _selected) Select(nullptr);
    // Compares pointers, so two messages with equal text are not confused.
    if (const auto found = std::ranges::find(_shown, message); found != _shown.end()) _shown.erase(found);
    _isListStale = true;
}

void PirkLogView::Select(LogMessagePtr message) {
    _selected = std::move(message);
    for (Node* row : _list->GetItems()) {
        PirkLogEntry* entry = row->Get<PirkLogEntry>();
        // The first test matters for a row that has no message yet: its null would equal an empty
        // selection and switch the row on.
        entry->SetIsOn(_selected && entry->Message() == _selected);
    }
    _trace->SetText(_selected ? _selected->ToTrace() : "");
    // The text may have been moved while the previous trace was read, so each selection starts at
    // its origin.
    _traceText->GetRectangle()->SetAnchoredPosition({});
    _tracePanel->SetActive(_selected != nullptr);
}

std::string PirkLogView::PageText() const {
    // A selected message stands alone. Otherwise copy, save and share get all messages that pass
    // the filter, with a line break between them but none added at the end.
    if (_selected) return _selected->ToString();
    std::string text;
    for (const LogMessagePtr& message : _shown) text.append(text.empty() ? "" : "\n").append(message->ToString());
    return text;
}

}  // namespace vellicor::devtools
