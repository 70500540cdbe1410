/*
 * Keeps the rows of each group in stacking order and works out from it where a row stands in its
 * card and which lines are needed. Visibility isn't stored: each query reads it afresh from the
 * controls, so a grouped row needs its SpawnedControl before its group is asked about.
 */
#include "ui/windows/templates/MeWindowGroupsController.h"

#include <algorithm>

#include "ui/windows/templates/MeWindowControl.h"

namespace vellicor::ui {

// The window stacks a new row below the others, so it is the last of its group too, whatever its GroupOrder says.
void MeWindowGroupsController::Add(MeWindowElementModel& model) {
    // A GroupId below 1 is left out, so RowsOfGroup finds nothing for it unless the id changes.
    if (model.Settings->GroupId >= 1) _groups[model.Settings->GroupId].push_back(&model);
}

void MeWindowGroupsController::Remove(MeWindowElementModel& model) {
    // Searches every group, so the row goes even if its GroupId has changed since it was added.
    for (auto& [id, group] : _groups) std::erase(group, &model);
}

std::vector<MeWindowControl*> MeWindowGroupsController::RowsOfGroup(const MeWindowElementModel& model,
                                                                    bool shownOnly) const {
    std::vector<MeWindowControl*> rows;
    auto group = _groups.find(model.Settings->GroupId);
    if (group == _groups.end()) return rows;
    for (const Ref<MeWindowElementModel>& member : group->second) {
        if (!shownOnly || member->SpawnedControl->IsShown()) rows.push_back(member->SpawnedControl.Get());
    }
    return rows;
}

bool MeWindowGroupsController::IsOneVisibleElementInGroup(const MeWindowElementModel& model) const {
    return RowsOfGroup(model, true).size() <= 1;
}

bool MeWindowGroupsController::IsFirstVisibleElement(const MeWindowElementModel& model) const {
    std::vector<MeWindowControl*> shown = RowsOfGroup(model, true);
    return !shown.empty() && model.SpawnedControl == shown.front();
}

bool MeWindowGroupsController::IsLastVisibleElement(const MeWindowElementModel& model) const {
    std::vector<MeWindowControl*> shown = RowsOfGroup(model, true);
    return !shown.empty() && model.SpawnedControl == shown.back();
}

void MeWindowGroupsController::UpdateGroupLineVisibility(const MeWindowElementModel& model) {
    auto isButton = [](MeWindowControl* row) { return dynamic_cast<MeWindowControlButton*>(row) != nullptr; };
    auto isShownButton = [&](MeWindowControl* row) { return row->IsShown() && isButton(row); };
    std::vector<MeWindowControl*> rows = RowsOfGroup(model, false);
    bool isAfterButton = false;
    // Take button, line, hidden button, line, button: the first line shows, the hidden button
    // leaves isAfterButton false, and so the second line hides.
    for (auto row = rows.begin(); row != rows.end(); ++row) {
        if (!isButton(*row)) {
            bool separates = isAfterButton && std::any_of(row + 1, rows.end(), isShownButton);
            separates ? (*row)->ShowLogic() : (*row)->HideLogic();
        }
        if ((*row)->IsShown()) isAfterButton = isButton(*row);
    }
}

}  // namespace vellicor::ui
