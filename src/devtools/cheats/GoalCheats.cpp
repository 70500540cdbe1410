/*
 * Builds the rows in which a tester edits the counts of today's goals. Each row starts with the
 * current count and passes its goal's id and the typed number to SetGoalCount. That function
 * raises a count by reporting an event, and otherwise writes the model itself.
 */
#include "devtools/cheats/GoalCheats.h"

#include "core/di/ProjectContext.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/widgets/PirkSplitable.h"
#include "engine/assets/Assets.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "liveops/goals/progress/TodaysGoalsEventHandler.h"
#include "liveops/goals/ui/TodaysGoalDebugInputField.h"

namespace vellicor::devtools {

namespace {

void SetGoalCount(const std::string& goalId, int count) {
    if (count < 0) return;
    const auto wrapper = ProjectContext::GetInstance<adapters::TodaysGoalsWrapper>();
    const goals::TodaysGoalsParts& parts = wrapper->Controller().Parts();
    // This is a reference into today's model, so the assignment below changes the model directly.
    int& counted = parts.DataController->TodaysModel().EventsData[goalId];
    // An event can add to a count, so it carries the difference: going from 3 to 10 reports 7. A
    // lower count, such as 10 to 3, is written instead, then saved and passed on by SyncData.
    if (count > counted) return wrapper->AppStateSender->OnEventHandled(goalId, count - counted);
    counted = count;
    parts.DataController->SaveData();
    parts.EventHandler->SyncData();
}

}  // namespace

void AddGoalRows(PirkFastMenu& menu) {
    const auto wrapper = ProjectContext::GetInstance<adapters::TodaysGoalsWrapper>();
    if (!wrapper->Controller().IsEnabled()) return;
    menu.CreateLabel("Counts of today's goals");
    const auto row = App().GetAssets().Get<Template>("devtools/parts/goal-row");
    const goals::TodaysGoalsModel& today = wrapper->Controller().Parts().DataController->TodaysModel();
    for (const std::string& id : wrapper->AppStateSender->GetClientGoalsForDebugMenu()) {
        Node* node = PirkSplitable::AppendRow(row->Prototype(), menu.Content());
        // The node bears the goal's id, which tells apart rows made from the same template.
        node->SetName(id);
        node->Get<goals::TodaysGoalDebugInputField>()->Initialize(id, SetGoalCount);
        node->GetInChildren<TextInput>()->SetText(std::to_string(today.CountOf(id)));
    }
}

}  // namespace vellicor::devtools
