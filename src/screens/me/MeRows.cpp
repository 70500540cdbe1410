/*
 * Keeps a title and a badge up to date through events of the platform services. The title is
 * chosen again whenever the game regains focus, and the badge follows the help desk's count for as
 * long as its component is enabled.
 */
#include "screens/me/MeRows.h"

#include "core/di/ProjectContext.h"
#include "platform/app/IJexoAppController.h"
#include "platform/helpdesk/IJexoZendesk.h"

namespace vellicor::screens {

void PrivacyPreferencesMeWindowControlDefaultButton::OnInitialize() {
    ProjectContext::GetInstance<platform::IJexoAppController>()->EngineFocusChanged.Add(
        this, &PrivacyPreferencesMeWindowControlDefaultButton::OnFocusChanged);
    MeWindowControlDefaultButton::OnInitialize();
}

// Asks for the region at each call instead of storing it, so a later call can change the title.
void PrivacyPreferencesMeWindowControlDefaultButton::ConfigureText() {
    const platform::JexoRegion region = ProjectContext::GetInstance<platform::IJexoAppController>()->GetRegion();
    ShowKey(*_titleText, region == platform::JexoRegion::US_CA ? "common_do_not_sell" : "common_privacy_preferences");
}

void PrivacyPreferencesMeWindowControlDefaultButton::OnFocusChanged(bool hasFocus) {
    if (hasFocus) ConfigureText();
}

void ZendeskLabelViewController::OnEnabled() {
    _helpDesk = ProjectContext::GetInstance<platform::IJexoZendesk>();
    // The count known now is shown at once. The handler is added before the request goes out, so
    // an answer that comes back immediately still reaches the badge.
    SetZendeskUnreadMessageCount(_helpDesk->MessagesCount());
    _helpDesk->UpdateMessagesCount.Add(this, &ZendeskLabelViewController::SetZendeskUnreadMessageCount);
    _helpDesk->RequestUnreadMessagesCount();
}

void ZendeskLabelViewController::OnDisabled() {
    if (_helpDesk) _helpDesk->UpdateMessagesCount.RemoveAll(this);
}

// With 0 the badge is hidden, with 7 it shows "7", and with 100 the badge stays but its text node
// is switched off.
void ZendeskLabelViewController::SetZendeskUnreadMessageCount(int count) {
    _labelRoot->SetActive(count > 0);
    _labelText->SetText(count > 0 ? std::to_string(count) : "");
    _labelText->GetNode()->SetActive(count < 100);
}

}  // namespace vellicor::screens
