#pragma once

#include <map>
#include <vector>

#include "ui/windows/templates/MeWindowElementModel.h"

namespace vellicor::ui {

// Knows which rows of the "me" window belong together, in the order in which they stand on screen.
class MeWindowGroupsController {
public:
    void Add(MeWindowElementModel& model);
    void Remove(MeWindowElementModel& model);

    bool IsOneVisibleElementInGroup(const MeWindowElementModel& model) const;  // true without a group
    bool IsFirstVisibleElement(const MeWindowElementModel& model) const;
    bool IsLastVisibleElement(const MeWindowElementModel& model) const;
    // Shows a group's lines only where they stand between two shown buttons.
    void UpdateGroupLineVisibility(const MeWindowElementModel& model);

private:
    std::vector<MeWindowControl*> RowsOfGroup(const MeWindowElementModel& model, bool shownOnly) const;

    std::map<int, std::vector<Ref<MeWindowElementModel>>> _groups;
};

}  // namespace vellicor::ui
