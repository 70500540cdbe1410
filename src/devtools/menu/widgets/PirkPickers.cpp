/*
 * Opens a picker below a button's row and writes the choice back to the button. Prepare loads the
 * rolls from the button's value and sets the callback, which runs only from Report, so turning the
 * rolls changes nothing on the button until the choice is applied. Done and HideChooser(true)
 * apply it, while HideChooser(false) destroys the picker without a report.
 */
#include "devtools/menu/widgets/PirkPickers.h"

namespace vellicor::devtools {

void PirkPicker::OnDone() {
    Report();
    GetNode()->Destroy();
}

void PirkPickerDate::SetDate(int year, int month, int day) {
    _year->SetCurrentValue(year);
    _month->SetCurrentValue(month);
    // The day roll clamps to its maximum, so that must fit the month first: with 28 still set from
    // February, 31 would become 28.
    LimitDays();
    _day->SetCurrentValue(day);
}

void PirkPickerDate::OnCreated() {
    PirkPicker::OnCreated();
    _year->ChangeValueCallback = _month->ChangeValueCallback = WhileAlive(this, [this](int) { LimitDays(); });
}

void PirkPickerDate::Report() {
    LimitDays();  // a roll may still be gliding
    if (ChangeDateCallback) ChangeDateCallback(Year(), Month(), Day());
}

void PirkPickerDate::LimitDays() {
    // SetMaxValue also clamps the day: 31 becomes 30 in April, and stays 30 back in March.
    _day->SetMaxValue(DateTime::DaysInMonth(Year(), Month()));
}

void PirkPickerTime::SetTime(int hour, int minute) {
    _hour->SetCurrentValue(hour);
    _minute->SetCurrentValue(minute);
}

void PirkPickerTime::Report() {
    if (ChangeTimeCallback) ChangeTimeCallback(Hour(), Minute());
}

void PirkPickerButton::HideChooser(bool isApply) {
    // _picker is cleared first, so IsChooserOpen is already false when the callback runs.
    const Ref<PirkPicker> picker = std::exchange(_picker, nullptr);
    if (picker) isApply ? picker->OnDone() : picker->GetNode()->Destroy();
}

void PirkPickerButton::ToggleChooser() {
    if (_picker) return HideChooser(AppliesOnClose);
    _picker = _pickerTemplate->Instantiate<PirkPicker>(GetNode()->Parent());
    _picker->GetNode()->SetSiblingIndex(GetNode()->SiblingIndex() + 1);
    Prepare(*_picker->GetNode());
}

void PirkButtonDate::SetDate(const DateTime& date) {
    _date = DateTime(date.Year(), date.Month(), date.Day());
    _valueLabel->SetText(_date.Format("yyyy-MM-dd"));
}

void PirkButtonDate::Prepare(Node& picker) {
    auto* rolls = picker.Get<PirkPickerDate>();
    rolls->SetDate(_date.Year(), _date.Month(), _date.Day());
    rolls->ChangeDateCallback =
        WhileAlive(this, [this](int year, int month, int day) { SetDate(DateTime(year, month, day)); });
}

void PirkButtonTime::SetTime(const DateTime& time) {
    _time = DateTime(1, 1, 1, time.Hour(), time.Minute(), time.Second());
    _valueLabel->SetText(_time.Format("HH:mm:ss"));
}

void PirkButtonTime::Prepare(Node& picker) {
    auto* rolls = picker.Get<PirkPickerTime>();
    rolls->SetTime(_time.Hour(), _time.Minute());
    // The seconds carry over: 14:05:37 with 15:10 chosen becomes 15:10:37.
    rolls->ChangeTimeCallback =
        WhileAlive(this, [this](int hour, int minute) { SetTime(DateTime(1, 1, 1, hour, minute, _time.Second())); });
}

}  // namespace vellicor::devtools
