/*
 * Builds the General page as one menu of rows. Rows that open a tool name its type at compile
 * time, while the storage switch changes its value directly through the dispatcher. Values that
 * can change are registered in the menu's value list with callbacks that update their rows, and
 * the two clocks are redrawn by the menu's refresh. The callbacks hold plain pointers to rows, so
 * they rely on the rows staying in place as long as the menu calls them.
 */
#include "devtools/menu/pages/general/PirkGeneralItem.h"

#include "devtools/menu/PirkController.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/pages/general/GeneralTools.h"
#include "devtools/menu/pages/general/PirkViewModifyResources.h"
#include "devtools/menu/pages/general/PirkViewWipeData.h"

namespace vellicor::devtools {

namespace {

// Tool is part of the lambda's type, so nothing is captured and the view is opened only on a
// click. The button is returned so that the caller can add a sub-text or bind a value to it.
template <class Tool>
PirkButton* AddToolButton(PirkFastMenu* menu, const std::string& text) {
    return menu->CreateButton(text, [] { PirkController::Open<Tool>(); })->SetImageArrowRight();
}

// The switch springs back if the application refuses the change.
void AddStorageSwitch(PirkFastMenu* menu) {
    Toggle* toggle = menu->CreateToggle("Storage is Full", false);
    PirkToggleSwitch* row = PirkUiExtensions::ToPirkToggleSwitch(toggle);
    toggle->Changed.AddCall(row, [row](bool isFull) {
        // SetData returns false when the change is refused. If the tester turns the switch on,
        // isFull is true, and a refusal sets the row back to false.
        if (!PirkDispatcher::SetData(PirkMessages::IsStorageFull, isFull)) row->SetIsOn(!isFull);
    });
    // Covers the other direction: the row follows the published value, with false as the default,
    // so it also shows changes made elsewhere.
    PirkUiExtensions::AddValue<bool>(menu->Values(), PirkMessages::IsStorageFull, false,
                                     [row](bool isFull, bool) { row->SetIsOn(isFull); });
}

void AddInstallDateButton(PirkFastMenu* menu) {
    using Date = std::optional<DateTime>;
    // The sub-text starts as a placeholder, and the callback below writes the date into the same
    // label.
    PirkButton* row =
        AddToolButton<PirkViewInstallDate>(menu, "Change Install Date")->SetSubText(PirkUiExtensions::Empty);
    PirkUiExtensions::AddValue<Date>(
        menu->Values(), PirkMessages::InstallDate, {}, [row](const Date& date, bool original) {
            PirkUiExtensions::RefreshValue(row->SubLabel(), PirkUiExtensions::ToUI(date), original);
        });
}

}  // namespace

Node* PirkGeneralItem::CreateView(Node* parent) {
    PirkFastMenu* menu = PirkUiTemplates::GetFastMenuInstance(parent, GetItemName());
    PirkValueList& values = menu->Values();
    AddToolButton<PirkViewWipeData>(menu, "Wipe Data")->SetSubText("Select");
    AddToolButton<PirkViewModifyResources>(menu, "Modify Downloaded Resources");

    menu->CreateSpace(16);
    AddStorageSwitch(menu);

    menu->CreateSpace(16);
    // Both clock buttons share this callback. They show the times but only explain how to change
    // them.
    auto explain = [menu] { menu->ShowHint("To play at another time, start the game with --date."); };
    PirkButton* time = menu->CreateButton("Change Time", explain)->SetImageArrowRight();
    PirkButton* serverTime = menu->CreateButton("Change Server Time", explain)->SetImageArrowRight();
    // The button is created as an argument of the call, so the row and its binding to the
    // published value are made together.
    PirkUiExtensions::AddStringValue(values, PirkMessages::AppVersion,
                                     AddToolButton<PirkViewAppVersion>(menu, "Change App Version"));

    menu->CreateSpace(16);
    AddToolButton<PirkViewCrashlytics>(menu, "Test Crashlytics");
    PirkUiExtensions::AddIntValue(values, PirkMessages::SessionNumber,
                                  AddToolButton<PirkViewSession>(menu, "Change Session"));
    PirkUiExtensions::AddIntValue(values, PirkMessages::SessionNs,
                                  AddToolButton<PirkViewSessionNs>(menu, "Change Session Ns"));
    AddInstallDateButton(menu);

    // The clocks move on without any value being set, so they are redrawn by the refresh and not
    // through the value list.
    menu->StartRefresh([time, serverTime] {
        PirkUiExtensions::RefreshCurrentTimeValue(time->SubLabel());
        PirkUiExtensions::RefreshCurrentServerTimeValue(serverTime->SubLabel());
    });
    return menu->GetNode();
}

}  // namespace vellicor::devtools
