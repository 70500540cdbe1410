/*
 * Keeps one loaded record of display flags for the application and offers a switch for each.
 * GetSettings and Set reach the same shared record, so the next reader sees a change at once, and
 * Set also writes the record to the data provider.
 */
#include "devtools/native_pages/WrapperSmallViewSettings.h"

#include "core/data/IDataProvider.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/PirkFastMenu.h"
#include "engine/Application.h"

namespace vellicor::devtools {

namespace {

struct LoadedSmallViewSettings {
    WrapperSmallViewSettings Settings =
        PirkController::DataProvider().GetValue(WrapperSmallViewSettings::Key, WrapperSmallViewSettings());
};

}  // namespace

const WrapperSmallViewSettings& WrapperSmallViewSettings::GetSettings() {
    return App().Shared<LoadedSmallViewSettings>().Settings;
}

void WrapperSmallViewSettings::Set(bool WrapperSmallViewSettings::*flag, bool isOn) {
    WrapperSmallViewSettings& settings = App().Shared<LoadedSmallViewSettings>().Settings;
    // exchange stores the new value and returns the old one, so setting a flag to the value it
    // already has, such as false to false, saves nothing.
    if (std::exchange(settings.*flag, isOn) != isOn) PirkController::DataProvider().SetValue(Key, settings);
}

void WrapperUiSettingsView::OnStarted() {
    using Settings = WrapperSmallViewSettings;
    PirkFastMenu* menu = Get<PirkFastMenu>();
    auto addSwitch = [menu](const char* name, bool Settings::*flag) {
        menu->CreateToggle(name, Settings::GetSettings().*flag, [flag](bool isOn) { Settings::Set(flag, isOn); });
    };
    menu->CreateText("Small View Info");
    addSwitch("Interstitial", &Settings::Interstitial);
    addSwitch("Rewarded", &Settings::Rewarded);
    addSwitch("Session", &Settings::Session);
    addSwitch("InstallDate", &Settings::InstallDate);
    addSwitch("DaysAfterInstall", &Settings::DaysAfterInstall);
}

}  // namespace vellicor::devtools
