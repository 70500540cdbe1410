/*
 * Swaps the views that share one page node and one menu. Show adds a view, gives it a top panel if
 * it has a parent and lets it fill the menu; SwitchTo clears all that and shows the next.
 */
#include "devtools/native_pages/PirkWrapperView.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"

namespace vellicor::devtools {

namespace {
constexpr float TopPanelHeight = 44;
}

void PirkWrapperView::Show(Node* page, const ComponentType& view, const ComponentType* parent) {
    auto* shown = static_cast<PirkWrapperView*>(page->Add(view));
    // Comes before CreateView, so the panel is there for anything that calls SetMessage.
    if (parent) shown->AddCustomTopPanel(*parent);
    shown->CreateView();
}

PirkInputField* PirkWrapperView::CreateInputFieldWithTitle(const std::string& title, const std::string& startValue,
                                                           const std::string& placeholder,
                                                           std::function<void(std::string)> ended) {
    return Menu()->CreateInputField(title, startValue, placeholder, std::move(ended), title);
}

void PirkWrapperView::AddCustomTopPanel(const ComponentType& parent) {
    const auto panel = App().GetAssets().Get<Template>(PirkWrapperTopPanel::TemplateName);
    _topPanel = panel->Instantiate<PirkWrapperTopPanel>(GetNode());
    _topPanel->Close->Clicked.AddCall(this, [this, parent = &parent] { SwitchTo(*parent, nullptr); });
    MakeRoomAtTop(TopPanelHeight);
}

// Moves only the top edge: 44 lowers it by 44, and -44 puts it back.
void PirkWrapperView::MakeRoomAtTop(float height) {
    Rectangle* area = Menu()->ScrollArea();
    area->SetOffsetMax(area->OffsetMax() - Vec2{0, height});
}

void PirkWrapperView::SwitchTo(const ComponentType& view, const ComponentType* parent) {
    DestroyView();
    Show(GetNode(), view, parent);
}

// Subscriptions end with the component.
void PirkWrapperView::DestroyView() {
    Menu()->Clear();
    if (_topPanel) {
        _topPanel->GetNode()->Destroy();
        // The menu outlives the view. Without this, two visits to sub views would leave its area
        // 88 too short.
        MakeRoomAtTop(-TopPanelHeight);
    }
    Destroy();
}

}  // namespace vellicor::devtools
