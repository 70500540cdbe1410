/*
 * Builds the rows from the stored settings, lets the tester edit them, and writes them back in
 * OnApply. Until then edits live in the widgets and in _limit. The Logging switch drives the rest:
 * it sets all tag switches and shows or hides the other rows. The tag switches and the select
 * button follow each other through ShowSelectButton.
 */
#include "devtools/menu/pages/logs/PirkLogSettings.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "core/log/ELog.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/ViewData.h"
#include "devtools/menu/pages/logs/PirkLogFileWriter.h"
#include "engine/Log.h"

namespace vellicor::devtools {

void PirkLogSettings::OnInitialize() {
    PirkViewHeadered::OnInitialize();
    _logging = AddSwitch("Logging", Data().IsLogOn, WhileAlive(this, &PirkLogSettings::OnLoggingChanged));
    _limit = Data().LogsLimit;
    _limitField = Menu()->CreateInputField("Logs Limit", std::to_string(_limit), "messages",
                                           WhileAlive(this, &PirkLogSettings::OnLimitEdited), "Logs Limit");
    _applyLimitToError = AddSwitch("Apply Limit to Errors", Data().IsApplyLimitToError);
    AddFileRows();
    AddTagRows();
    // Must come last, because it touches the tag switches, the select button and all the rows. It
    // is skipped while logging is on, since it would then turn on tags that were stored as off.
    if (!Data().IsLogOn) OnLoggingChanged(false);
}

PirkToggleSwitch* PirkLogSettings::AddSwitch(const std::string& title, bool isOn, std::function<void(bool)> changed) {
    return PirkUiExtensions::ToPirkToggleSwitch(Menu()->CreateToggle(title, isOn, std::move(changed)));
}

void PirkLogSettings::AddFileRows() {
    Menu()->CreateSpace(16);
    _logToFile = AddSwitch("Log to File", PirkController::IsAutoLogToFile());
    PirkSlider* row =
        Menu()->CreateSlider("Log File Timeout", PirkLogConstants::LogToFileTimeoutMin,
                             PirkLogConstants::LogToFileTimeoutMax, PirkController::AutoLogToFileTimeout());
    auto showSeconds = [row](float seconds) {
        // The cast drops the fraction just as OnApply does, so the label shows the number that
        // will be stored: 12.9 reads as 12.
        row->Label()->SetText(fmt::format("Log File Timeout {} s", static_cast<int>(seconds)));
    };
    _timeout = row->GetSlider();
    _timeout->Changed.AddCall(row, showSeconds);
    // The call above only reacts to later changes, so the first text is set by hand.
    showSeconds(_timeout->Value());
}

void PirkLogSettings::AddTagRows() {
    Menu()->CreateLabel("TAGS");
    // With three of four tags on, a press turns on the fourth. With all on, it turns all off.
    _selectAll = Menu()->CreateButton("Select All", WhileAlive(this, [this] { SetAllTags(!AreAllTagsOn()); }));
    _selectAll->SetMainColor(PirkUiExtensions::BlueColor);
    std::vector<std::string> tags;
    ELog::UpdateLogTags(tags);
    for (const std::string& tag : tags) {
        const bool isOn = ELog::GetCurrent().IsLogEnabled(tag);
        _tags.emplace_back(AddSwitch(tag, isOn, WhileAlive(this, [this](bool) { ShowSelectButton(); })));
    }
    // The button was created before the tags were known, so its text is set again here.
    ShowSelectButton();
}

void PirkLogSettings::OnLimitEdited(const std::string& text) {
    LogInfo("Logs Limit = " + text);
    // "0" becomes 1. Text that is no whole number brings back the stored limit, not the one from
    // the last edit.
    _limit = ParseWhole(Trim(text), _limit) ? std::max(_limit, 1) : Data().LogsLimit;
    // Shows the number that was really taken. The quiet call is meant to keep the field from
    // reporting this text as a new edit.
    _limitField->SetTextQuietly(std::to_string(_limit));
}

// Every row below the first one depends on it.
void PirkLogSettings::OnLoggingChanged(bool isOn) {
    SetAllTags(isOn);
    for (const auto& row : Menu()->Content()->Children()) {
        // The Logging row itself stays visible, or logging could not be turned on again.
        if (row.get() != _logging->GetNode()) row->SetActive(isOn);
    }
    _logging->SetSingleOrTopUI(!isOn);
}

void PirkLogSettings::SetAllTags(bool isOn) {
    for (const auto& tag : _tags) tag->SetIsOn(isOn);
    ShowSelectButton();
}

void PirkLogSettings::ShowSelectButton() {
    _selectAll->SetMainText(AreAllTagsOn() ? "Deselect All" : "Select All");
}

bool PirkLogSettings::AreAllTagsOn() const {
    // True for an empty list, so without tags the button reads "Deselect All".
    return std::ranges::all_of(_tags, [](const auto& tag) { return tag->IsOn(); });
}

void PirkLogSettings::OnApply() {
    // Comes before _limit is read, because only OnLimitEdited moves typed text into _limit.
    _limitField->EndEditing();
    ViewData& data = Data();
    data.IsLogOn = _logging->IsOn();
    data.LogsLimit = _limit;
    data.IsApplyLimitToError = _applyLimitToError->IsOn();
    data.IsLogToFile = _logToFile->IsOn();
    data.LogToFileTimeout = static_cast<int>(_timeout->Value());
    data.IsChangedAutoLogFileDefaults = true;
    // The title of a switch serves as the tag's key, so it must stay equal to the tag.
    for (const auto& tag : _tags) ELog::SetLog(tag->Title(), tag->IsOn());
    ELog::Save();
    // A running thread keeps its interval. If the file is still wanted, the next line starts a new one.
    PirkController::ForceStopAutoLogToFileThread();
    PirkViewHeadered::OnApply();
}

}  // namespace vellicor::devtools
