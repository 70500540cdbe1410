/*
 * Gathers the banner providers in one list and merges their show and hide requests into two
 * events. Adding a provider also subscribes to it, and removing it undoes both. Requests are
 * filtered by banner id on the way through, so listeners hear about real banners only.
 */
#include "screens/main/banners/ClientBannersProviderAggregate.h"

#include <algorithm>

#include "screens/main/banners/PostcardStubController.h"

namespace vellicor::screens {

void ClientBannersProviderAggregate::AddProvider(const Provider& provider) {
    _providers.push_back(provider);
    provider->OnBannerShowRequest.Add(this, &ClientBannersProviderAggregate::OnShowRequest);
    provider->OnBannerHideByIdRequest.Add(this, &ClientBannersProviderAggregate::OnHideRequest);
}

void ClientBannersProviderAggregate::RemoveProvider(const Provider& provider) {
    std::erase(_providers, provider);
    provider->OnBannerShowRequest.RemoveAll(this);
    provider->OnBannerHideByIdRequest.RemoveAll(this);
}

std::vector<ClientBannersProviderAggregate::Provider> ClientBannersProviderAggregate::GetProviders() const {
    std::vector<Provider> providers = _providers;
    auto isStub = [](const Provider& provider) { return dynamic_cast<PostcardStubController*>(provider.Get()); };
    auto stub = std::ranges::find_if(providers, isStub);
    // Moves the stub to the end and keeps the order of the rest: A, stub, B becomes A, B, stub.
    // The rotation works on a copy, so the stored order is untouched.
    if (stub != providers.end()) std::rotate(stub, stub + 1, providers.end());
    return providers;
}

void ClientBannersProviderAggregate::OnShowRequest(const ui::banners::BannerCreationData& request) {
    // The stub's controller listens to this event itself, so forwarding its own request would call
    // it back. A request without data is dropped.
    if (request.BannerData && !PostcardStubController::IsStub(request.BannerData->JexoId)) OnAnyBannerShowRequest();
}

void ClientBannersProviderAggregate::OnHideRequest(const core::JexoId& id) {
    if (!PostcardStubController::IsStub(id)) OnAnyBannerHideRequest();
}

}  // namespace vellicor::screens
