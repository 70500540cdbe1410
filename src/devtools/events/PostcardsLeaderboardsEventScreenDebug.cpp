/*
 * Builds a small column of an event label and square buttons under a given root, and links the
 * buttons to the actions passed in. The constructor creates all nodes and stores each button with
 * its action, but the clicks have no effect until Subscribe connects them. Unsubscribe cuts the
 * link again without removing the nodes.
 */
#include "devtools/events/PostcardsLeaderboardsEventScreenDebug.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/LineLayout.h"
#include "presentation/localization/ArabicFixers.h"
#include "presentation/localization/LocalizedTmpFont.h"

namespace vellicor::devtools {

namespace {

Node* AddSizedChild(Node& parent, const std::string& name, Vec2 size) {
    Node* child = parent.AddChild(name);
    child->Add<Rectangle>()->SetSizeDelta(size);
    return child;
}

void AddFittedText(Node& node, const std::string& words, float minSize, Color color, HorizontalAlignment alignment) {
    Text* text = node.Add<Text>();
    auto* font = node.Add<presentation::LocalizedTmpFont>();
    font->SetProjectFontStyle(presentation::ProjectFontStyle::HeadlineBold);
    font->NeedUpdateFontStyleSettings = false;
    text->SetText(words);
    text->SetAutoSize(true);
    text->SetMinSize(minSize);
    text->SetMaxSize(17);
    text->SetWraps(false);
    text->SetColor(color);
    text->SetAlignment(alignment);
    text->SetAlignmentAcross(VerticalAlignment::Middle);
    text->SetRaycastTarget(false);
}

}  // namespace

PostcardsLeaderboardsEventScreenDebug::PostcardsLeaderboardsEventScreenDebug(Rectangle* root, uint32_t evId,
                                                                             Action completeOne,
                                                                             Action completeAllMinusOne,
                                                                             Action addCurrency) {
    if (!root) {
        LogError("Postcard.ScreenDebug. root rt is null.");
        // Without a root no buttons are stored, so Subscribe and Unsubscribe later find nothing to
        // do.
        return;
    }
    _root = root->GetNode();
    // This empties the root, so it has to run before the label and the buttons are added.
    PrepareRoot();
    CreateLabel(evId);
    CreateButton("+1", std::move(completeOne));
    CreateButton("+all-1", std::move(completeAllMinusOne));
    // An empty action means that the event has no currency to add, and the button is left out
    // rather than shown without effect.
    if (addCurrency) CreateButton("+10$", std::move(addCurrency));
    CreateButton("X", [this] { ToggleAlpha(); });
}

// Clears what an earlier column left under the root by destroying the first child until none
// remains, which relies on Destroy detaching the child at once. The components are fetched or
// added, so preparing the same root again does not stack a second set.
void PostcardsLeaderboardsEventScreenDebug::PrepareRoot() {
    while (_root->ChildCount() > 0) _root->Child(0)->Destroy();
    _root->GetOrAdd<presentation::TransformArabicFixer>();
    _cg = _root->GetOrAdd<CanvasGroup>();
    auto* layout = _root->GetOrAdd<VerticalLayout>();
    layout->SetChildAlignment(Alignment::UpperCenter);
    layout->SetSpacing(8);
    layout->SetControl(false, false);
}

void PostcardsLeaderboardsEventScreenDebug::CreateLabel(uint32_t evId) {
    Node* label = AddSizedChild(*_root, "eventID", {60, 25});
    AddFittedText(*label, std::to_string(evId), 10, {0, 0, 0, 1}, HorizontalAlignment::Right);
}

void PostcardsLeaderboardsEventScreenDebug::CreateButton(const std::string& caption, Action action) {
    Node* node = AddSizedChild(*_root, caption, {36, 36});
    node->Add<Image>()->SetColor({0.345f, 0.337f, 0.839f, 1});
    Button* button = node->Add<Button>();
    button->SetColors({.Pressed = {1, 1, 1, 0.8f}, .Disabled = {0.51f, 0.51f, 0.51f, 0.9f}});
    Node* label = AddSizedChild(*node, "Label", {});
    // The label was made with no size of its own and takes its area from the button, with an inset
    // of 3.
    label->GetRectangle()->Stretch(3);
    AddFittedText(*label, caption, 9, {1, 1, 1, 1}, HorizontalAlignment::Center);
    // The button and its action are only paired here; Subscribe makes the connection.
    _buttons.emplace_back(button, std::move(action));
}

void PostcardsLeaderboardsEventScreenDebug::Subscribe() {
    // Dropping the old calls first means that a repeated Subscribe does not run an action twice
    // per click.
    Unsubscribe();
    for (const auto& [button, action] : _buttons) {
        // The button may have been destroyed with the screen since, and an empty action is not
        // connected.
        if (button && action) button->Clicked.AddCall(this, action);
    }
}

void PostcardsLeaderboardsEventScreenDebug::Unsubscribe() {
    for (const auto& [button, action] : _buttons) {
        // Only the calls registered for this object are removed, so other listeners of the button
        // keep theirs.
        if (button) button->Clicked.RemoveAll(this);
    }
}

}  // namespace vellicor::devtools
