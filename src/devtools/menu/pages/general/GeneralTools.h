/*
 * Declares tools that share the headered view's OnInitialize and OnApply hooks. An editing tool
 * holds an external value, bound to a message key, and a reference to the widget that OnInitialize
 * creates and OnApply reads, so OnApply must not run first. The two session tools differ only in
 * the key and the name that they pass to their common base.
 */
#pragma once

#include "devtools/menu/PirkValues.h"
#include "devtools/menu/views/PirkViewHeadered.h"
#include "devtools/menu/widgets/PirkInputField.h"
#include "devtools/menu/widgets/PirkPickers.h"

// The small tools of the General page.
namespace vellicor::devtools {

// Edits the application's version as free text: OnApply stores what the field holds, without
// checking its format.
class PirkViewAppVersion : public PirkViewHeadered {
public:
    static void Describe(auto& fields) { fields.template Class<PirkViewAppVersion, PirkViewHeadered>(); }

protected:
    void OnInitialize() override;
    void OnApply() override;

private:
    PirkExternalValue<std::string> _version{PirkMessages::AppVersion};
    Ref<PirkInputField> _field;
};

// Edits a counter of sessions, which it keeps within 1..99999. A text that is no number changes nothing.
class PirkViewSessionCounter : public PirkViewHeadered {
public:
    static void Describe(auto& fields) { fields.template Class<PirkViewSessionCounter, PirkViewHeadered>(); }

protected:
    // Protected, so that a counter is made only through a subclass that supplies its key and name.
    // The default of -1 lies outside the range that OnApply can write, so it cannot be mistaken
    // for a number entered here.
    PirkViewSessionCounter(const char* key, const char* name) : _counter(key, -1), _name(name) {}

    void OnInitialize() override;
    void OnApply() override;

private:
    PirkExternalValue<int> _counter;
    std::string _name;
    Ref<PirkInputField> _field;
};

// The constructor takes no arguments because the menu opens a tool by its type alone; the key and
// the name are therefore fixed here.
class PirkViewSession : public PirkViewSessionCounter {
public:
    static void Describe(auto& fields) { fields.template Class<PirkViewSession, PirkViewSessionCounter>(); }

    PirkViewSession() : PirkViewSessionCounter(PirkMessages::SessionNumber, "Session") {}
};

class PirkViewSessionNs : public PirkViewSessionCounter {
public:
    static void Describe(auto& fields) { fields.template Class<PirkViewSessionNs, PirkViewSessionCounter>(); }

    PirkViewSessionNs() : PirkViewSessionCounter(PirkMessages::SessionNs, "SessionNs") {}
};

// Edits the install date, which is picked with a date button instead of being typed.
class PirkViewInstallDate : public PirkViewHeadered {
public:
    static void Describe(auto& fields) { fields.template Class<PirkViewInstallDate, PirkViewHeadered>(); }

protected:
    void OnInitialize() override;
    void OnApply() override;

private:
    // Optional, because there may be no install date; OnInitialize then shows today instead.
    PirkExternalValue<std::optional<DateTime>> _installDate{PirkMessages::InstallDate};
    Ref<PirkButtonDate> _button;
};

// Provokes each kind of event that the crash reporter records.
class PirkViewCrashlytics : public PirkViewHeadered {
public:
    static void Describe(auto& fields) { fields.template Class<PirkViewCrashlytics, PirkViewHeadered>(); }

protected:
    void OnInitialize() override;

private:
    // Adds a button that runs provoke when clicked and is disabled by that click.
    void AddTest(const std::string& name, Action provoke);
};

}  // namespace vellicor::devtools
