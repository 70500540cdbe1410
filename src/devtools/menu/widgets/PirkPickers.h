#pragma once

#include "devtools/menu/widgets/PirkRoll.h"
#include "engine/DateTime.h"
#include "engine/assets/Template.h"
#include "engine/ui/Button.h"

// The rows that show a date or a time, and the pickers that they open.
namespace vellicor::devtools {

// Rolls with a Done button.
class PirkPicker : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkPicker, Component>();
        fields("done", &PirkPicker::_done);
    }

    void OnDone();  // reports the choice and destroys the picker
    void OnCreated() override { _done->Clicked.Add(this, &PirkPicker::OnDone); }

protected:
    virtual void Report() = 0;

private:
    Ref<Button> _done;
};

// It keeps the day within the chosen month.
class PirkPickerDate : public PirkPicker {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkPickerDate, PirkPicker>();
        fields("year", &PirkPickerDate::_year);
        fields("month", &PirkPickerDate::_month);
        fields("day", &PirkPickerDate::_day);
    }

    int Year() const { return _year->CurrentValue(); }
    int Month() const { return _month->CurrentValue(); }
    int Day() const { return _day->CurrentValue(); }
    void SetDate(int year, int month, int day);

    std::function<void(int year, int month, int day)> ChangeDateCallback;

    void OnCreated() override;

private:
    void Report() override;
    void LimitDays();

    Ref<PirkRoll> _year, _month, _day;
};

class PirkPickerTime : public PirkPicker {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkPickerTime, PirkPicker>();
        fields("hour", &PirkPickerTime::_hour);
        fields("minute", &PirkPickerTime::_minute);
    }

    int Hour() const { return _hour->CurrentValue(); }
    int Minute() const { return _minute->CurrentValue(); }
    void SetTime(int hour, int minute);

    std::function<void(int hour, int minute)> ChangeTimeCallback;

private:
    void Report() override;

    Ref<PirkRoll> _hour, _minute;
};

// A row whose click opens a picker below it. A second click closes the picker.
class PirkPickerButton : public Button {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkPickerButton, Button>();
        fields("caption", &PirkPickerButton::_caption);
        fields("valueLabel", &PirkPickerButton::_valueLabel);
        fields("picker", &PirkPickerButton::_pickerTemplate);
    }

    const std::string& GetText() const { return _caption->GetText(); }
    void SetText(std::string caption) { _caption->SetText(std::move(caption)); }
    bool IsChooserOpen() const { return static_cast<bool>(_picker); }

    bool AppliesOnClose = false;  // whether the second click takes the picker's choice or discards it

    void OnStarted() override { Clicked.Add(this, &PirkPickerButton::ToggleChooser); }

protected:
    virtual void Prepare(Node& picker) = 0;
    void HideChooser(bool isApply);

    Ref<Text> _valueLabel;

private:
    void ToggleChooser();

    Ref<Text> _caption;
    std::shared_ptr<Template> _pickerTemplate;
    Ref<PirkPicker> _picker;
};

class PirkButtonDate : public PirkPickerButton {
public:
    static void Describe(auto& fields) { fields.template Class<PirkButtonDate, PirkPickerButton>(); }

    DateTime Date() const { return _date; }
    void SetDate(const DateTime& date);
    void HideDateChooser(bool isApplyDate) { HideChooser(isApplyDate); }

private:
    void Prepare(Node& picker) override;

    DateTime _date;
};

// Its picker has no seconds, so the button keeps its own.
class PirkButtonTime : public PirkPickerButton {
public:
    static void Describe(auto& fields) { fields.template Class<PirkButtonTime, PirkPickerButton>(); }

    DateTime Time() const { return _time; }  // on the first day of the year 1
    void SetTime(const DateTime& time);
    void HideTimeChooser(bool isApplyTime) { HideChooser(isApplyTime); }

private:
    void Prepare(Node& picker) override;

    DateTime _time;
};

}  // namespace vellicor::devtools
