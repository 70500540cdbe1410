#pragma once

#include <cstdint>

#include "engine/Event.h"

namespace vellicor::liveops {

// Knows whether a leaderboard server is under maintenance, and whether the player was told. Both flags lie in a record
// of the module, so they survive a restart:
//
//     MaintenanceState state(file);   // any record file whose record has IsOnMaintenance and WasMaintenancePopupShown
class MaintenanceState : public Object {
public:
    struct Flags {
        bool& IsOnMaintenance;
        bool& WasMaintenancePopupShown;
    };

    MaintenanceState(std::function<Flags()> flags, Action save) : _flags(std::move(flags)), _save(std::move(save)) {}
    template <class File>
    explicit MaintenanceState(const std::shared_ptr<File>& file)
        : MaintenanceState(
              [file] {
                  return Flags{file->Data()->IsOnMaintenance, file->Data()->WasMaintenancePopupShown};
              },
              [file] { file->Write(); }) {}

    Event<> MaintenanceStateChanged;

    bool IsOnMaintenance() const { return _flags().IsOnMaintenance; }
    void SetMaintenanceState(bool state);
    // A server error begins the maintenance and any other status ends it. A failure without a status changes nothing.
    void OnRequestFailed(int64_t statusCode);

    // The popup is shown once in each maintenance.
    bool ShouldShowPopupFromEventScreen() const { return IsOnMaintenance() && !_flags().WasMaintenancePopupShown; }
    void SetPopupShown();

private:
    std::function<Flags()> _flags;
    Action _save;
};

}  // namespace vellicor::liveops
