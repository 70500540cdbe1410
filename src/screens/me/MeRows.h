#pragma once

#include "ui/windows/templates/MeWindowControl.h"

namespace vellicor::platform {
class IJexoZendesk;
}  // namespace vellicor::platform

// The parts of the two rows that change by themselves.
namespace vellicor::screens {

// The row of the privacy preferences. Its title follows the law of the player's region, which may have changed when
// the game gets the focus back.
class PrivacyPreferencesMeWindowControlDefaultButton : public ui::MeWindowControlDefaultButton {
public:
    static void Describe(auto& fields) {
        fields.template Class<PrivacyPreferencesMeWindowControlDefaultButton, MeWindowControlDefaultButton>();
    }

protected:
    void OnInitialize() override;
    void ConfigureText() override;

private:
    void OnFocusChanged(bool hasFocus);
};

// A badge with the number of unread answers from the help desk.
class ZendeskLabelViewController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ZendeskLabelViewController, Component>();
        fields("labelRoot", &ZendeskLabelViewController::_labelRoot);
        fields("labelText", &ZendeskLabelViewController::_labelText);
    }

    void SetZendeskUnreadMessageCount(int count);  // from 100 on, the badge has no number

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<Node> _labelRoot;
    Ref<Text> _labelText;
    Ref<platform::IJexoZendesk> _helpDesk;
};

}  // namespace vellicor::screens
