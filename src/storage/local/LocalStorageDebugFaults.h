#pragma once

namespace vellicor::storage {

// Faults that developers order through the debug operations of IO. Whoever brings one about consumes its trigger; in
// this build nobody does. One trigger outlives the run. Main thread.
class LocalStorageDebugFaults {
public:
    static LocalStorageDebugFaults& Current();  // of this run

    bool ForceCreateDirectoryFailure = false;
    bool ForceDiskSpaceCheckFailure = false;
    bool ForceListBackupsFailure() const { return _forceListBackupsFailure; }
    void SetForceListBackupsFailure(bool isForced);
    void LoadForceListBackupsFailureFromPrefs();

    bool ConsumeCreateDirectoryFailureTrigger() { return Consume(ForceCreateDirectoryFailure); }
    bool ConsumeDiskSpaceCheckFailureTrigger() { return Consume(ForceDiskSpaceCheckFailure); }
    bool ConsumeListBackupsFailureTrigger();

private:
    static bool Consume(bool& flag);

    bool _forceListBackupsFailure = false;
};

}  // namespace vellicor::storage
