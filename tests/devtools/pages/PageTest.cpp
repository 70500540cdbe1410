/*
 * Drives the debug menu the way a player would: opens a page by its name, taps, types into fields
 * and reads back what the widgets show. A path or a text is looked up on screen, and Control
 * climbs from the node found to the wanted widget among its parents. Changes are followed by a
 * frame or two, so that the next lookup sees their result.
 */
#include "tests/devtools/pages/PageTest.h"

#include "devtools/menu/views/PirkView.h"
#include "devtools/menu/widgets/PirkButton.h"
#include "engine/Files.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"

namespace vellicor::devtools {

PageTest::PageTest() : GamePlayer({.Scenario = "debug-menu"}) {
    WaitForScreen("gallery_screen");
    Seconds(0.5);
}

void PageTest::OpenPage(const std::string& name) {
    PirkController::OpenMinimalView();
    for (const auto& page : PirkController::GetItems()) {
        // An unknown name is no error here: the current item just stays as it was. If several
        // pages share the name, the last one wins.
        if (page->GetItemName() != name) continue;
        PirkController::HostView()->Data().CurrentItemFullName = PirkItemExtensions::FullName(page.get());
    }
    PirkController::HostView()->Items().Invalidate();
    PirkController::OpenFullView();
    Frames(2);
}

void PageTest::Click(const std::string& pathOrText) {
    const Node* target = Find(pathOrText);
    if (auto* list = target->GetInParents<ScrollView>(); list && list->Vertical()) {
        // Moves the content by the distance from the target to the viewport's centre, both in the
        // viewport's own coordinates: with the centre at 0 and the target at -300, by +300.
        list->ShiftContent({0, list->Viewport()->Local().Center().y -
                                   list->Viewport()->GetNode()->ToLocal(target->WorldPosition()).y});
        // A target close to either end can't be centred, so the list is brought back into its
        // range.
        list->SetVerticalPosition(std::clamp(list->Position().y, 0.0f, 1.0f));
        Frame();
    }
    Tap(pathOrText);
    Frames(2);
}

void PageTest::Fill(const std::string& fieldName, const std::string& text) {
    auto* field = Control<TextInput>(fieldName);
    Click(fieldName);
    // A failed assertion leaves only Fill, and the calling test goes on.
    ASSERT_TRUE(field->IsEditing());
    field->SetText({});
    Type(text);
    Frame();
    field->EndEditing();
    Frame();
}

std::string PageTest::ValueOf(const std::string& button) {
    return Control<PirkButton>(button)->SubText();
}

bool PageTest::IsEnabled(const std::string& pathOrText) {
    return Control<Selectable>(pathOrText)->IsInteractable();
}

void PageTest::WriteFile(const std::filesystem::path& path, const std::string& content) {
    std::filesystem::create_directories(path.parent_path());
    WriteWholeFile(path, BytesOf(content));
}

}  // namespace vellicor::devtools
