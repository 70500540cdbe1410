#pragma once

#include "platform/ab/IJexoAbController.h"
#include "platform/transport/DataUpdater.h"

namespace vellicor::core {
class IJsonProvider;
}

namespace vellicor::platform {

// The A/B groups as the native module assigns them. A test that an assignment leaves out keeps its group.
class JexoAbController : public EInitializeBase, public IJexoAbController {
public:
    static constexpr const char* Tag = "[ab]";

    std::vector<std::string> ActualGroups() const override;
    const Groups& TestsAndGroups() const override { return _actualGroups; }
    using IJexoAbController::TryGetGroup;
    bool TryGetGroup(std::string_view testName, std::string& group) const override;
    // Nobody can wait any longer: as long as there is no assignment, the player is in no group.
    void GoOnWithout();

    // Reads the assignments; a LibraryJsonProvider unless another one is set.
    IJsonProvider& JsonProvider();
    void SetJsonProvider(std::shared_ptr<IJsonProvider> provider) { _jsonProvider = std::move(provider); }

protected:
    void OnInitialize() override;

private:
    void OnAbTestsUpdated(const std::string& json);
    bool Assign(const std::string& test, const std::string& group);

    Groups _actualGroups;
    std::shared_ptr<DataUpdater> _dataUpdater;
    std::shared_ptr<IJsonProvider> _jsonProvider;
};

}  // namespace vellicor::platform
