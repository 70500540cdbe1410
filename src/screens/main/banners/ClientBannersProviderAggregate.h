#pragma once

#include <vector>

#include "ui/banners/IBannersProvider.h"

namespace vellicor::screens {

// Everybody who has banners for the gallery's carousel. A feature adds its provider when it starts, and keeps it alive.
class ClientBannersProviderAggregate : public Object {
public:
    using Provider = Ref<ui::banners::IBannersProvider>;

    // The requests of the stub banner don't count.
    Event<> OnAnyBannerShowRequest, OnAnyBannerHideRequest;

    void AddProvider(const Provider& provider);
    void RemoveProvider(const Provider& provider);
    // In the order in which they were added, except that the stub comes last: it must see how many others there are.
    std::vector<Provider> GetProviders() const;

private:
    void OnShowRequest(const ui::banners::BannerCreationData& request);
    void OnHideRequest(const core::JexoId& id);

    std::vector<Provider> _providers;
};

}  // namespace vellicor::screens
