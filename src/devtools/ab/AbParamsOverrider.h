#pragma once

#include "devtools/ab/OverriddenAbParams.h"

namespace vellicor::devtools {

// Where the tunable values come from. The numbers are stored, and the names are the tabs' labels.
enum class SelectedAbParams {
    Default = 0,  // the remote configuration
    Groups = 1,   // the chosen group of each debug test
    Params = 2,   // values that were edited one by one
};

// Keeps the tester's overrides in the preferences, and makes them the source of the game's tunable values. What is
// stored has no effect in a run without the debug menu.
class AbParamsOverrider : public app::IAbParamsOverrider {
public:
    using Record = std::shared_ptr<OverriddenAbParams>;

    static constexpr const char* SelectedKey = "selected_ab_params";
    static constexpr const char* RecordKey = "overridden_ab_params";

    explicit AbParamsOverrider(Ref<app::VellicorAbController> controller) : _controller(controller) {}

    SelectedAbParams Selected() const { return _selected; }

    bool TryRestorePreviousState(const std::shared_ptr<app::IAbParams>& defaultAbParams,
                                 std::shared_ptr<app::IAbParams>& restored) override;
    // Returns the record that is in force, else the stored one, else a new one.
    Record LoadOrCreate();
    void OverrideAbParams(SelectedAbParams mode, const Record& record);
    void Store(const OverriddenAbParams& record);
    void Save(OverriddenAbParams& record);  // and tells the game to read its values again
    void ResetAbParams();                   // goes back to the remote configuration, and keeps the stored record
    void ResetStoredParams();               // also forgets the record

    // Leaves the keys that are in use, and gives those that are missing their default text.
    static void FilterValues(app::ConfigTexts& texts);

private:
    Record InForce() const;
    Record Load(const std::shared_ptr<app::IAbParams>& defaultAbParams);

    Ref<app::VellicorAbController> _controller;
    SelectedAbParams _selected = SelectedAbParams::Default;
};

}  // namespace vellicor::devtools
