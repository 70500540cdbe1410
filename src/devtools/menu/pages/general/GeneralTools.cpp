/*
 * Implements the tools that edit one published value each, and the one that provokes crash
 * reports. The editing tools follow one path: OnInitialize calls the base and fills a widget from
 * the external value, and OnApply writes the widget's content back before it calls the base. The
 * crash tool has no OnApply, because its buttons act on the click.
 */
#include "devtools/menu/pages/general/GeneralTools.h"

#include <algorithm>
#include <stdexcept>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "core/utils/ApplicationUtils.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/PirkMonitors.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "engine/Log.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::devtools {

void PirkViewAppVersion::OnInitialize() {
    PirkViewHeadered::OnInitialize();
    _field = Menu()->CreateInputField("Version", PirkUiExtensions::ToUI(_version.GetValue()), "1.0.0", {}, "Version");
}

void PirkViewAppVersion::OnApply() {
    _version.SetValue(_field->GetText());
    PirkViewHeadered::OnApply();
}

void PirkViewSessionCounter::OnInitialize() {
    PirkViewHeadered::OnInitialize();
    // The name is captured by copy, so the callback does not depend on the view. It only logs the
    // edits; the counter itself changes in OnApply.
    auto logEdit = [name = _name](std::string text) { LogInfo(name + " = " + text); };
    _field =
        Menu()->CreateInputField(_name, PirkUiExtensions::ToUI(_counter.GetValue(), true), "number", logEdit, _name);
}

void PirkViewSessionCounter::OnApply() {
    // The text is trimmed, parsed and then clamped: " 12 " gives 12, 0 gives 1 and 123456 gives
    // 99999. If parsing fails, SetValue is skipped but the base still applies.
    if (int number = 0; ParseWhole(Trim(_field->GetText()), number)) _counter.SetValue(std::clamp(number, 1, 99999));
    PirkViewHeadered::OnApply();
}

void PirkViewInstallDate::OnInitialize() {
    PirkViewHeadered::OnInitialize();
    _button = PirkUiTemplates::CreateItem<PirkButtonDate>(Menu()->Content(), "Install Date");
    _button->SetText("Install Date");
    // Without a stored date the button starts at today.
    _button->SetDate(_installDate.GetValue().value_or(DateTime::Today()));
    _button->AppliesOnClose = true;
}

void PirkViewInstallDate::OnApply() {
    // The chooser is hidden before the date is read below, and the cache is reset only after the
    // new date has been set; keep this order.
    _button->HideDateChooser(true);
    _installDate.SetValue(_button->Date());
    _installDate.ResetGetterDataCache();
    _installDate.ForceValueChanged();
    PirkViewHeadered::OnApply();
}

void PirkViewCrashlytics::OnInitialize() {
    PirkViewHeadered::OnInitialize();
    // The exception is meant to leave the click handler, so do not catch it here.
    AddTest("Non-fatal", [] { throw std::runtime_error("Test Nonfatal"); });
    AddTest("ANR",
            [] { platform::AndroidInvoker::FindClass(PirkNativeClasses::CrashlyticsUtils)->CallStatic("Anr", {25}); });
    AddTest("Crash", &ApplicationUtils::TestCrash);
}

void PirkViewCrashlytics::AddTest(const std::string& name, Action provoke) {
    PirkButton* button = Menu()->CreateButton(name)->SetImageArrowRight();
    button->Clicked.AddCall(button, [button, provoke = std::move(provoke)] {
        // Disabled first, because provoke may throw or not return, and a line after it might not
        // run.
        button->Disable();
        provoke();
    });
}

}  // namespace vellicor::devtools
