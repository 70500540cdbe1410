/*
 * Declares a settings page whose widgets hold the edited values until OnApply stores them.
 * OnInitialize creates the rows in order, and the other private methods keep the widgets in step
 * with each other.
 */
#pragma once

#include <vector>

#include "devtools/menu/views/PirkViewHeadered.h"
#include "devtools/menu/widgets/PirkButton.h"
#include "devtools/menu/widgets/PirkInputField.h"
#include "devtools/menu/widgets/PirkSlider.h"
#include "devtools/menu/widgets/PirkToggle.h"

namespace vellicor::devtools {

// The limit of the log's list, its file, and the switches of the tags. Nothing changes before Apply.
class PirkLogSettings : public PirkViewHeadered {
public:
    static void Describe(auto& fields) { fields.template Class<PirkLogSettings, PirkViewHeadered>(); }

protected:
    void OnInitialize() override;
    void OnApply() override;

private:
    PirkToggleSwitch* AddSwitch(const std::string& title, bool isOn, std::function<void(bool)> changed = {});
    void AddFileRows();
    void AddTagRows();
    void OnLimitEdited(const std::string& text);
    // Sets all tag switches as well as the visibility of the rows.
    void OnLoggingChanged(bool isOn);
    void SetAllTags(bool isOn);
    void ShowSelectButton();
    bool AreAllTagsOn() const;

    Ref<PirkToggleSwitch> _logging, _applyLimitToError, _logToFile;
    Ref<PirkInputField> _limitField;
    Ref<Slider> _timeout;
    Ref<PirkButton> _selectAll;
    // One switch for each tag, in the order of the rows.
    std::vector<Ref<PirkToggleSwitch>> _tags;
    // The limit after the checks in OnLimitEdited. OnApply stores this and not the field's text.
    int _limit = 0;
};

}  // namespace vellicor::devtools
