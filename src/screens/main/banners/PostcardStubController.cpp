/*
 * Fills a sparse carousel with a placeholder banner and withdraws it once real banners suffice.
 * The controller offers the stub when asked for its visible banners and again when a real banner's
 * holder is destroyed; a show request from another provider makes it recheck and perhaps hide the
 * stub. The view sizes itself from the carousel's markup and follows its changes.
 */
#include "screens/main/banners/PostcardStubController.h"

namespace vellicor::screens {

void LiveOpsBannerStub::OnShow() {
    auto* carousel = GetInParents<ui::banners::ClientBannersController>();
    // Markup that is already set means that the view has subscribed, so a repeated show doesn't
    // add the handler again.
    if (!carousel || _markup) return;
    _markup = carousel->ScrollController->Markup();
    _markup->LayoutMarkupChanged.Add(this, &LiveOpsBannerStub::FitRow);
    Rt->SetSizeDelta({WidthBeyondSlot(), 0});
}

void LiveOpsBannerStub::FitRow() {
    SafeKill(_resizing);
    _resizing = Tween::SizeTo(Rt, {WidthBeyondSlot(), 0}, 0.25f)->SetLink(this);
}

float LiveOpsBannerStub::WidthBeyondSlot() const {
    if (GetInParents<ui::banners::ClientBannersController>()->ActiveBanners().size() > 1) return 0;
    // The slot covers one banner, so the others are added: with 300 wide banners, spacing 10 and
    // three on screen, 310 * 2 = 620.
    return (_markup->BannerSize().x + _markup->Spacing()) * static_cast<float>(_markup->MaxBannersOnScreen() - 1);
}

PostcardStubController::PostcardStubController(ClientBannersProviderAggregate& aggregate,
                                               std::shared_ptr<Template> stubTemplate,
                                               savedata::SaveDataStorage& storage)
    : _stubTemplate(std::move(stubTemplate)), _dataController(storage) {
    aggregate.OnAnyBannerShowRequest.Add(this, &PostcardStubController::OnAnyBannerShow);
}

void PostcardStubController::SetBannersController(ui::banners::ClientBannersController& bannersController) {
    // Detaches from the former carousel first, so that only the current one reports destroyed
    // holders.
    ClearBannersController();
    _bannersController = &bannersController;
    bannersController.BeforeHolderDestroy.Add(this, &PostcardStubController::OnBannerHolderDestroyed);
}

void PostcardStubController::ClearBannersController() {
    if (auto controller = std::exchange(_bannersController, nullptr)) controller->BeforeHolderDestroy.RemoveAll(this);
}

std::vector<ui::banners::BannerCreationData> PostcardStubController::GetVisibleBanners() {
    if (!IsStubNeedToShow()) return {};
    return {CreateStubBannerData()};
}

ui::banners::BannerCreationData PostcardStubController::CreateStubBannerData() {
    // The flag is read before it is set below, so the first stub carries false and later ones
    // true.
    auto data = std::make_shared<ui::banners::BannerData>(_dataController.WasShown(), core::JexoId(StubSystemId), 0);
    _dataController.SetShown(true);
    return {std::move(data), [view = _stubTemplate] { return view; }};
}

void PostcardStubController::OnAnyBannerShow() {
    if (IsStubNeedToShow()) return;
    // Clearing the flag makes the stub count as new when it next appears.
    _dataController.SetShown(false);
    RequestHide(core::JexoId(StubSystemId));
}

void PostcardStubController::OnBannerHolderDestroyed(ui::banners::IBannerHolder* holder) {
    if (!_bannersController || !_bannersController->IsScreenActive) return;
    // The stub's own removal is left out, or hiding it could bring it straight back.
    if (!IsStub(holder->CreationData.BannerData->JexoId) && IsStubNeedToShow()) {
        OnBannerShowRequest(CreateStubBannerData());
    }
}

}  // namespace vellicor::screens
