/*
 * Drives the standard card by passing the host's calls on to its content, badge, button and
 * countdown. Initialize fills the header and creates the content, and Show and Hide then switch
 * the node and raise the events for the host. A content can ask to be hidden at any point after it
 * has accepted its data, and that request ends in the same Hide. Height flows the other way, from
 * the content through ContentHeightUpdate to the layout element and the host.
 */
#include "ui/cards/JexoBaseWidgetController.h"

#include "engine/assets/Template.h"

namespace vellicor::ui::cards {

void JexoBaseWidgetController::Initialize(std::shared_ptr<JexoAbstractWidgetControllerData> data) {
    // Data of another type becomes null here. The card then stays without content, and
    // GetWidgetStateOnShow returns false.
    Data = std::dynamic_pointer_cast<JexoBaseWidgetData>(data);
    UpdateBadgeContent = false;
    if (!Data) return;
    InitializeHeader();
    const auto& [prefab, contentData] = Data->ContentData;
    // A repeated Initialize refreshes the header but keeps the content that already exists.
    if (!Content && prefab && contentData) {
        // Set before the content is created, so that a height change reported from within OnInit
        // already has a receiver.
        contentData->ContentHeightUpdate = WhileAlive(this, &JexoBaseWidgetController::ContentHeightUpdate);
        Content = CreateContent(*prefab, contentData);
        if (Content) _contentToUnload = Shared(Content.Get());
    }
    if (!GetWidgetStateOnShow()) Hide();
}

void JexoBaseWidgetController::InitializeHeader() {
    if (Timer && Data->TimerData) Timer->Initialize(Data->TimerData->TimerFormatter);
    if (Timer && !Data->TimerData) Timer->GetNode()->SetActive(false);
    if (Data->ButtonData) {
        Data->ButtonData->JexoId = Data->JexoId;
        Button->Initialize(Data->ButtonData, Data);
    } else {
        Button->GetNode()->SetActive(false);
    }
    // The badge sits on the button, so it goes with it.
    if (Badge) Badge->Initialize(Data->ButtonData ? Data->BadgeData : nullptr);
}

JexoAbstractWidgetContent* JexoBaseWidgetController::CreateContent(
    const Template& prefab, std::shared_ptr<JexoAbstractWidgetContentData> data) {
    auto* content = prefab.Instantiate<JexoAbstractWidgetContent>(InternalContentParentRect->GetNode());
    content->WidgetController = this;
    // A content that refuses its data is still kept, but its hide requests are not heard.
    if (content->OnInit(std::move(data))) content->Hide.Add(this, &JexoBaseWidgetController::OnContentHideRequest);
    return content;
}

void JexoBaseWidgetController::Subscribe() {
    if (Content) Content->OnSubscribe();
    if (Badge) Badge->Subscribe();
    Button->Subscribe();
}

void JexoBaseWidgetController::Unsubscribe() {
    if (Content) Content->OnUnsubscribe();
    if (Badge) Badge->Unsubscribe();
    Button->Unsubscribe();
}

void JexoBaseWidgetController::Show() {
    // Activated before ShowLogic, because the check below recognises a hide request by the node
    // being inactive again.
    GetNode()->SetActive(true);
    if (Content) Content->ShowLogic();
    if (!GetNode()->ActiveSelf()) return;  // the content has found its event over and asked to be hidden
    if (Badge) Badge->Show(UpdateBadgeContent);
    UpdateLayout();
    if (Timer && Data && Data->TimerData) Timer->StartTimer(Data->TimerData->EndDate);
    Button->UpdateText();
    OnShow();
    if (Data) Data->ReportShown();
}

void JexoBaseWidgetController::Hide() {
    GetNode()->SetActive(false);
    // This may run inside the content's own hide request, so a HideLogic that raises Hide would
    // come straight back here.
    if (Content) Content->HideLogic();
    if (Badge) Badge->Hide();
    if (Timer) Timer->StopTimer(false);
    OnHide();
}

void JexoBaseWidgetController::LaunchAnimation(Action onComplete) {
    Content ? Content->LaunchAnimation(std::move(onComplete)) : Call(onComplete);
}

void JexoBaseWidgetController::OnScreenShow() {
    InternalSubscribe();
    if (Content) Content->OnScreenShow();
    if (Badge) Badge->Show(UpdateBadgeContent);
}

void JexoBaseWidgetController::OnScreenHide() {
    // Stays set until the next Initialize, so later calls of both Show and OnScreenShow ask the
    // badge to update.
    UpdateBadgeContent = true;
    InternalUnsubscribe();
    if (Content) Content->OnScreenHide();
    if (Badge) Badge->Hide();
}

void JexoBaseWidgetController::OnOrientationChanged() {
    if (Content) Content->OnOrientationChanged();
}

void JexoBaseWidgetController::OnWidgetTerminationRequest(const JexoId& id) {
    if (Content && Data && Data->JexoId == id) OnContentHideRequest();
}

void JexoBaseWidgetController::OnDestroyed() {
    // The exchange empties the member first, so a second call can't unload the content twice. The
    // local pointer keeps the content alive during OnUnload.
    if (auto content = std::exchange(_contentToUnload, nullptr)) content->OnUnload();
    InternalUnsubscribe();
}

float JexoBaseWidgetController::GetHeight() const {
    // With the default header of 36 and a content of 120, the card is 156 high; without content,
    // only the header counts.
    return HeaderHeight + (Content ? Content->GetContentHeight() : 0);
}

void JexoBaseWidgetController::UpdateLayout() {
    float height = GetHeight();
    _layoutElement->SetPreferredHeight(height);
    _layoutElement->SetMinHeight(height);
    if (UpdateRectHeight) RootRect->SetHeight(height);
}

void JexoBaseWidgetController::ContentHeightUpdate() {
    // The layout comes first, so that a host reacting to HeightChanged finds the new height in
    // place.
    UpdateLayout();
    HeightChanged();
}

}  // namespace vellicor::ui::cards
