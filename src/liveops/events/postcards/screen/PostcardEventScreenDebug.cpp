/*
 * Builds a column of captioned buttons under a given root and keeps each button with its action.
 * Building connects nothing: the owner has to call Subscribe before the buttons work, and
 * Unsubscribe to silence them.
 */
#include "liveops/events/postcards/screen/PostcardEventScreenDebug.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"

namespace vellicor::postcards {

PostcardEventScreenDebug::PostcardEventScreenDebug(Rectangle* root, uint32_t eventId, Actions actions) {
    constexpr float Faint = 0.3f;
    if (!root) {
        // Without a root the list of buttons stays empty, so Subscribe and Unsubscribe do nothing.
        LogError("Postcard.ScreenDebug. root rt is null.");
        return;
    }
    // Loops over a copy of the list, since destroying a child may change the original.
    for (const std::shared_ptr<Node>& child : std::vector(root->GetNode()->Children())) child->Destroy();
    Node& column = *App().GetAssets().Get<Template>("postcards/debug-column")->Instantiate(root->GetNode());
    // Runs before the buttons add texts of their own, so the search finds the column's label.
    Ref(column.GetInChildren<Text>(true))->SetText(std::to_string(eventId));
    AddButton(column, "+1", std::move(actions.PlusOne));
    AddButton(column, "-1", std::move(actions.MinusOne));
    AddButton(column, "+all-1", std::move(actions.CompleteAllMinusOne));
    AddButton(column, "+10$", std::move(actions.AddCurrency));
    // Toggles the column between 1 and 0.3; any alpha other than 1 goes back to 1.
    AddButton(column, "X",
              [group = Ref(column.Get<CanvasGroup>())] { group->SetAlpha(group->Alpha() == 1 ? Faint : 1); });
}

void PostcardEventScreenDebug::AddButton(Node& column, const std::string& caption, Action action) {
    if (!action) return;
    auto* button = App().GetAssets().Get<Template>("postcards/debug-button")->Instantiate<Button>(&column);
    button->GetNode()->SetName(caption);
    Ref(button->GetInChildren<Text>(true))->SetText(caption);
    _buttons.emplace_back(button, std::move(action));
}

void PostcardEventScreenDebug::Subscribe() {
    // Keeps a repeated Subscribe from running an action twice per click.
    Unsubscribe();
    for (const auto& [button, action] : _buttons) {
        if (button) button->Clicked.AddCall(this, action);
    }
}

void PostcardEventScreenDebug::Unsubscribe() {
    for (const auto& [button, action] : _buttons) {
        if (button) button->Clicked.RemoveAll(this);
    }
}

}  // namespace vellicor::postcards
