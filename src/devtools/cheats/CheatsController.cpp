/*
 * Puts together the cheats page and looks after what it leaves running. Activate registers the
 * deck test, which the groups page of the override window then lists, and Deactivate withdraws it
 * and switches off the level numbers and the postcard buttons. CreateView fills one menu from top
 * to bottom, section by section. The level numbers, the postcard buttons and the analyzer are
 * members that the rows act on, so their state doesn't hang on the rows.
 */
#include "devtools/cheats/CheatsController.h"

#include <algorithm>

#include "app/ads/interstitials/AdsLogs.h"
#include "app/config/VellicorAbController.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/ParseWhole.h"
#include "devtools/ab/DeckParamsAbTest.h"
#include "devtools/ab/OverrideAbParamsWindow.h"
#include "devtools/cheats/CheatPanels.h"
#include "devtools/cheats/GameCheats.h"
#include "devtools/cheats/GoalCheats.h"
#include "devtools/cheats/LevelsLockerCheat.h"
#include "devtools/cheats/ScreenCasterCheats.h"
#include "devtools/cheats/VellicorDbgPirkItem.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/PirkUiExtensions.h"

namespace vellicor::devtools {

namespace {

constexpr float GapBetweenPanels = 8;

template <class Panel>
Panel* AddCheatPanel(PirkFastMenu& menu) {
    // Each panel gets a column of its own, named after its class. Its rows stay together there,
    // and a subview can be hidden as one.
    return CreateColumn(menu.Content(), ClassOf<Panel>().name)->template Add<Panel>();
}

// The subview takes the place of its button while it is open.
template <class Subview>
void AddCheatSubview(PirkFastMenu& menu, const std::string& title) {
    // The button is made first so that it stands ahead of its panel. Its action is empty here,
    // because the subview that it opens doesn't exist yet.
    const Ref button = PirkUiExtensions::SetBlueArrowStyle(menu.CreateButton(title, {}, false));
    const Ref<CheatSubview> subview = AddCheatPanel<Subview>(menu);
    subview->GetNode()->SetActive(false);
    button->Clicked.AddCall(subview.Get(), [button, subview] {
        button->GetNode()->SetActive(false);
        // CheatSubview::Close runs this callback, which is what brings the button back.
        subview->Open([button] { button->GetNode()->SetActive(true); });
    });
    menu.CreateSpace(GapBetweenPanels);
}

void AddLockerButton(PirkFastMenu& menu, const std::string& title, void (LevelsLockerCheat::*cheat)() const) {
    // A new cheat is made at each tap and is given ClosePirk, so it can close the menu itself.
    menu.CreateButton(title, [cheat] { (LevelsLockerCheat(ClosePirk).*cheat)(); });
}

void OpenOverrides() {
    ClosePirk();
    OverrideAbParamsWindow::Open();
}

void AddScreenCasterRows(PirkFastMenu& menu) {
    // The label appears only if at least one name has a run, or it would head an empty section.
    if (std::ranges::any_of(ScreenCasterCheats::Names, ScreenCasterCheats::HasRun)) menu.CreateLabel("Screenshot runs");
    for (const char* name : ScreenCasterCheats::Names) {
        if (!ScreenCasterCheats::HasRun(name)) continue;
        menu.CreateButton(name, [name] { ScreenCasterCheats(ClosePirk).Start(name); });
    }
}

}  // namespace

void CheatsController::Activate() {
    const auto controller = ProjectContext::GetInstance<app::VellicorAbController>();
    // The pointer is kept because Deactivate has to name the same test to have it removed.
    _deckTest = std::make_shared<DeckParamsAbTest>(controller->AbParams()->Defaults());
    DebugAbTests::AddDebugTest(_deckTest);
}

void CheatsController::Deactivate() {
    DebugAbTests::RemoveDebugTest(_deckTest);
    // Both can be switched on from the page, so they are switched off along with it.
    _levelIds->TurnOffLevelIds();
    _postcardButtons->SetOn(false);
}

Node* CheatsController::CreateView(Node* parent) {
    PirkFastMenu& menu = *PirkUiTemplates::GetFastMenuInstance(parent, GetItemName());
    menu.CreateLabel("Play");
    AddCheatPanel<MiniCheats>(menu);

    menu.CreateLabel("Tools");
    PirkUiExtensions::SetBlueArrowStyle(menu.CreateButton("Override A/B params", OpenOverrides));
    menu.CreateSpace(GapBetweenPanels);
    AddCheatSubview<StartLevelCheats>(menu, "Start a level");
    AddCheatSubview<BoostersCheat>(menu, "Boosters");
    AddCheatSubview<TransparentLinesCheatsSubview>(menu, "Transparency of lines");
    AddCheatPanel<ForceLowQualityCheat>(menu);
    // This toggle, like those for level numbers and postcard buttons, starts from state kept
    // outside the page, so a page that is built anew shows what is in force.
    menu.CreateToggle("Show which interstitials are ready", app::AdsLogs::IsVisible(), app::AdsLogs::Show);

    menu.CreateLabel("Gallery");
    AddGalleryRows(menu);

    menu.CreateLabel("Daily challenge");
    AddLockerButton(menu, "Complete the shown month", &LevelsLockerCheat::CompleteDcMonth);
    AddLockerButton(menu, "Complete all months", &LevelsLockerCheat::CompleteAllDc);

    AddGoalRows(menu);

    menu.CreateLabel("Postcard events");
    menu.CreateToggle("Buttons on their screens", _postcardButtons->IsOn(),
                      WhileAlive(_postcardButtons, &PostcardScreenButtons::SetOn));

    menu.CreateLabel("Analytics");
    AddCheatPanel<AnalyticsCheats>(menu);

    menu.CreateLabel("Pieces analyzer (catalogue indices, from 0)");
    AddAnalyzerRows(menu);
    AddScreenCasterRows(menu);
    return menu.GetNode();
}

void CheatsController::AddGalleryRows(PirkFastMenu& menu) {
    AddLockerButton(menu, "Unlock all levels", &LevelsLockerCheat::UnlockAllLevels);
    AddLockerButton(menu, "Lock all levels", &LevelsLockerCheat::LockAllLevels);
    // The callback captures the member's handle and not the controller.
    menu.CreateToggle("Show level numbers", _levelIds->IsLevelIdShown(),
                      [ids = _levelIds](bool isOn) { isOn ? ids->TurnOnLevelIds() : ids->TurnOffLevelIds(); });
    const auto limit = [](std::string text) {
        // An empty field passes on -1, the case that the field's hint calls "all". An entry of 12
        // passes on 12, and text that ParseWhole turns down changes nothing.
        int count = -1;
        if (text.empty() || ParseWhole(text, count)) RemoteLevelsCountChangerCheat::UpdateRemoteLevelsCount(count);
    };
    menu.CreateInputField("Remote levels", "", "all", limit, "Remote levels");
}

void CheatsController::AddAnalyzerRows(PirkFastMenu& menu) {
    const Ref firstField = menu.CreateInputField("First index", "0", "", {}, "First index");
    const Ref lastField = menu.CreateInputField("Last index", "99", "", {}, "Last index");
    // The fields are read at the tap, so the indices are those that stand there then, and "0" and
    // "99" apply if nothing was typed.
    menu.CreateButton("Analyze", [=, analyzer = _analyzer] {
        int first = 0, last = 0;
        if (!TryParseCount(firstField->GetText(), first) || !TryParseCount(lastField->GetText(), last)) return;
        // The menu closes only after both numbers have been read. A mistyped index therefore
        // leaves the page open, with the entries still in place.
        ClosePirk();
        analyzer->Analyze(first, last);
    });
}

}  // namespace vellicor::devtools
