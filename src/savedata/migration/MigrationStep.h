#pragma once

#include <span>
#include <string>

#include "savedata/migration/MigrationFlagsWrapper.h"

namespace vellicor::core {
class IDataProvider;
}
namespace vellicor::net {
class ResourcesProvider;
}

namespace vellicor::savedata {

class AnalyticParamsController;

// What the steps work on.
struct MigrationServices {
    MigrationFlagsWrapper& Flags;
    SaveDataStorage& Storage;
    // For the early steps.
    IDataProvider* Preferences = nullptr;
    Ref<AnalyticParamsController> AnalyticParams = nullptr;
    bool IsIos = false;
    // For the late steps.
    Ref<net::ResourcesProvider> Resources = nullptr;
    std::function<void(int levelId)> RemoveCachedLevel = nullptr;
};

// One run of a step.
struct MigrationRun : MigrationServices {
    const char* StepName;
    std::string FailureText = "' failed. ";  // stands between the step's name and the message of what it throws

    void Report(const std::string& failure) const;  // the text continues "Migration step 'Name"

    // Changes a record and saves it, and throws if it was not saved. The wrapper does not outlive the call, because the
    // record's owner opens its own later.
    template <class Wrapper>
    void Change(const auto& change) {
        const auto wrapper = Wrapper::Create(Storage);
        change(*wrapper->Data());
        ThrowUnlessSaved(wrapper->Write(), Wrapper::FileName);
    }
    template <class Wrapper>
    bool IsStored() {
        return Wrapper::Create(Storage)->IsExistsOnDisk();
    }
    static void ThrowUnlessSaved(const storage::WriteResult& result, const std::string& fileName);
};

// Moves one kind of old data, once. Its flag is set when it has succeeded; until then it runs at every start, so it must
// be able to go on from wherever a failure or a kill has left it. A missing source is no failure.
struct MigrationStep {
    const char* Name;
    MigrationFlag Flag;
    bool (*Migrate)(MigrationRun& run);  // on failure it throws, or reports and returns false
};

// Runs those that are not done yet, also after one has failed. Returns true if all are done.
bool RunMigrationSteps(std::span<const MigrationStep> steps, const MigrationServices& services);

void LogMigrationError(const std::string& message);

}  // namespace vellicor::savedata
