/*
 * Defines two steps for the debug menu and for text fields, both built mostly from other steps run
 * through Take.
 */
#include "engine/ui/TextInput.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void OpenDebugPage(Tour& tour, StepValue name) {
    // The small view is tapped only if the main one is not there yet, so the step works from
    // either state.
    if (!tour.TryFind("PirkViewMain")) tour.Take({"tap=PirkViewTiny", "for=PirkViewMain"});
    // A page with a tab of its own is one tap away; the others are picked from the list behind
    // Select.
    if (tour.TryFind("Tabs/" + name + "Tab")) return tour.Take({"tap=Tabs/" + name + "Tab"});
    tour.Take({"tap=Tabs/Select", "tap=Choices/Viewport/Rows/" + name, "gone=PageList"});
}

void FillField(Tour& tour, StepValue value) {
    const auto [what, text] = SplitValue(value);
    const Ref field = tour.Await(what)->GetInParents<TextInput>();
    tour.Take({"tap=" + what});
    // Selects the whole old text, so that the typing replaces it.
    field->SetSelection(0, static_cast<int>(field->GetText().size()));
    tour.Type(text);
    tour.Key('\r');
    tour.Frames(2);
}

const Steps CheatSteps("The tester's tools",
                       {
                           {"debug-page=NAME", "opens the debug menu, and this page of it", OpenDebugPage},
                           {"fill=WHAT:TEXT", "types over the text of a field, and ends with the enter key", FillField},
                       });

}  // namespace
}  // namespace vellicor::tests
