/*
 * Lays a red number over each level miniature it finds in the scenes. TurnOnLevelIds removes the
 * old labels, makes new ones, and schedules itself again one second later. Between two rounds, the
 * miniature's ItemDataWasSet event corrects the number. The pending call in _refresh is also the
 * sign that the labels are on.
 */
#include "devtools/cheats/DebugLevelIds.h"

#include <algorithm>

#include "devtools/menu/PirkFontController.h"
#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/text/Text.h"
#include "engine/tween/Tween.h"
#include "presentation/localization/ArabicFixers.h"
#include "screens/main/miniature/LevelMiniatureView.h"

namespace vellicor::devtools {

using screens::LevelMiniatureView;

void DebugLevelIds::TurnOnLevelIds() {
    TurnOffLevelIds();
    for (LevelMiniatureView* miniature : App().GetScenes().FindAll<LevelMiniatureView>()) AddLabel(*miniature);
    _refresh = Tween::Call(1, this, &DebugLevelIds::TurnOnLevelIds);
}

void DebugLevelIds::TurnOffLevelIds() {
    // The field is emptied before the kill, so the labels count as off until TurnOnLevelIds
    // schedules a new call.
    if (const auto refresh = std::exchange(_refresh, nullptr)) refresh->Kill();
    for (const Label& label : std::exchange(_labels, {})) {
        // Each reference is tested by itself, since a miniature or its text may be gone since the
        // last round.
        if (label.Miniature) label.Miniature->ItemDataWasSet.RemoveAll(this);
        if (label.Number) label.Number->GetNode()->DestroyNow();
    }
}

void DebugLevelIds::AddLabel(LevelMiniatureView& miniature) {
    Node* node = miniature.GetNode()->AddChild("LevelId");
    node->Add<Rectangle>()->Stretch();
    Text* number = node->Add<Text>();
    number->SetFont(PirkFontController::CurrentFont());
    number->SetFontSize(36);
    number->SetAlignment(HorizontalAlignment::Right);
    number->SetColor({1, 0, 0, 1});
    // The text stretches over the miniature, and would otherwise catch the touches meant for it.
    number->SetRaycastTarget(false);
    node->Add<presentation::TmpArabicFixer>();
    // The label must be in the list before ShowNumber runs, which looks it up there and uses the
    // result untested.
    _labels.push_back({&miniature, number});
    miniature.ItemDataWasSet.Add(this, &DebugLevelIds::ShowNumber);
    ShowNumber(&miniature);
}

void DebugLevelIds::ShowNumber(LevelMiniatureView* miniature) {
    const auto label = std::ranges::find_if(_labels, [&](const Label& each) { return each.Miniature == miniature; });
    const auto& data = miniature->GetLevelMiniatureData();
    label->Number->SetText(data ? std::to_string(data->IndexInScroll + 1) : "");
    label->Number->GetNode()->SetAsLastSibling();  // over the picture, which the miniature borrows for each level
}

}  // namespace vellicor::devtools
