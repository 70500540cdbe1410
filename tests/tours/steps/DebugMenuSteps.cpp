/*
 * Defines steps for the debug menu, among them one that registers a page of sample controls. The
 * page is handed to the controller as an item, which supplies its name and builds its view through
 * CreateView. The other steps tap a place twice and show a long message over the menu.
 */
#include "devtools/menu/PirkController.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/widgets/PirkPickers.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

class SampleControlsPage : public devtools::IPirkItem {
public:
    std::string GetItemName() const override { return "Samples"; }

    // Builds the whole page below the given parent and returns the menu's node as its view. The
    // rows are made one after another, so their order in the code is the order of creation.
    Node* CreateView(Node* parent) override {
        using Templates = devtools::PirkUiTemplates;
        devtools::PirkFastMenu* menu = Templates::GetFastMenuInstance(parent, GetItemName());
        menu->CreateLabel("ROWS");
        // The callback keeps a plain pointer to the menu, so the button must not be used after the
        // menu is gone.
        menu->CreateButton("Show a Hint", [menu] { menu->ShowHint("A hint fades by itself."); })->SetImageArrowRight();
        menu->CreateButton("An Id")->SetSubText("3f2504e0-4f89-41d3-9a0c-0305e82c3301-3f2504e0");
        menu->CreateButton("Finished")->Disable();
        menu->CreateToggle("A Switch", true);
        menu->CreateDropdown("Group", {"Control", "Deck in two rows", "Endless deck"}, 0);
        menu->CreateInputField("Count", "", "Enter count...");
        menu->CreateSlider("Volume", 0, 10, 4);
        // The stepper, like the date below, is created from the templates and not by a method of
        // the menu, so it has to be given the menu's content as its parent.
        Templates::CreateItem<devtools::PirkInputFieldWithButtons>(menu->Content(), "Stepper", true)->Initialize(7, {});
        menu->CreateSpace(16);
        auto* date = Templates::CreateItem<devtools::PirkButtonDate>(menu->Content(), "Date");
        date->SetText("A Date");
        date->SetDate({2026, 3, 31});
        menu->CreateSpace(16);
        menu->CreateColorPicker("A Colour", {0.18f, 0.53f, 0.93f, 0.8f}, {});
        return menu->GetNode();
    }
};

void DoubleTapStep(Tour& tour, StepValue place) {
    // The place is looked up once, so the second tap lands on the same point even if the first one
    // moves or hides what was there.
    const Vec2 where = tour.AwaitPlace(place, &Tour::AwaitTouchable);
    tour.Tap(where);
    tour.Tap(where);
}

const Steps DebugMenuSteps("The debug menu",
                           {
                               {"double-tap=PLACE", "taps it twice in quick succession", DoubleTapStep},
                               {"debug-samples", "adds the page Samples, with one control of each kind",
                                [](Tour&, StepValue) {
                                    devtools::PirkController::Add(std::make_shared<SampleControlsPage>());
                                }},
                               {"debug-zoom=TEXT", "shows a log message over the open menu",
                                [](Tour&, StepValue text) { devtools::PirkController::ShowFullscreenLog(text); }},
                           });

}  // namespace
}  // namespace vellicor::tests
