/*
 * Gathers the banners that the event types offer and passes them on in both kinds. Initialize
 * subscribes to the providers of all registered types; each show request goes out in its own kind
 * first and then converted, if that succeeds. A screen that starts later asks for the visible
 * banners instead, which are collected afresh on each call. ClientEventsBannersProvider forwards
 * the carousel's half to the game.
 */
#include "liveops/events/ui/banners/SubControllerBannersAdapter.h"

#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/SubControllerEventsProcessor.h"
#include "liveops/events/ui/EventUiSettings.h"
#include "liveops/events/ui/banners/BannerAdapters.h"

namespace vellicor::events {

using ui::banners::BannerCreationData;

// Needs a live EventsController, whose settings supply the first part of the id. Show and hide
// must both build the id here, or the carousel could not match them.
ui::banners::JexoBannerId CreateJexoBannerId(uint32_t eventType, uint32_t eventId) {
    return {Ref(EventsController::Instance())->Settings().Ui->BannerSystemId, eventType, eventId};
}

void SubControllerBannersAdapter::Initialize() {
    // Hidden types are included, because they may become visible later; the show handlers check
    // that at each request.
    for (const auto& type : _controller->EventsProcessor().Subs()) {
        if (IEventTypeProviderBanner* provider = type->ProviderBanner()) {
            provider->BannerRequestShow.Add(this, &SubControllerBannersAdapter::OnShowRequest);
            // A hide request carries just type and id, so one event serves both kinds.
            provider->BannerRequestHide.Add(this, &SubControllerBannersAdapter::OnHideRequest);
        }
        if (IEventTypeProviderUiBanner* provider = type->UiBannerProvider()) {
            provider->NewBannerRequestShow.Add(this, &SubControllerBannersAdapter::OnNewShowRequest);
        }
    }
}

namespace {

// Returns the visible banners of all types in one kind. Those that can't be converted are left out.
template <class Banner>
std::vector<Banner> CollectVisibleBanners(const SubControllerEventsProcessor& types) {
    std::vector<Banner> all;
    const auto append = [&]<class Offered>(const std::vector<Offered>& offered) {
        for (const Offered& banner : offered) {
            // A banner of the wanted kind is copied unchecked, the other kind is converted. If a
            // type offers two holder banners and one has no View, the holder list gets two and the
            // carousel list one.
            if constexpr (std::is_same_v<Offered, Banner>) {
                all.push_back(banner);
            } else if (std::optional<Banner> converted = TryConvertBanner(banner)) {
                all.push_back(std::move(*converted));
            }
        }
    };
    for (const auto& type : types.VisibleSubs()) {
        if (auto* provider = type->ProviderBanner()) append(provider->GetVisibleBanners());
        if (auto* provider = type->UiBannerProvider()) append(provider->GetVisibleBannersNew());
    }
    return all;
}

}  // namespace

std::vector<BannerRequestMeta> SubControllerBannersAdapter::GetVisibleBanners() const {
    return CollectVisibleBanners<BannerRequestMeta>(_controller->EventsProcessor());
}

std::vector<BannerCreationData> SubControllerBannersAdapter::GetVisibleBannersNew() const {
    return CollectVisibleBanners<BannerCreationData>(_controller->EventsProcessor());
}

void SubControllerBannersAdapter::OnShowRequest(const BannerRequestMeta& banner) {
    if (_controller->EventsProcessor().IsTemporarilyDisabled(banner.EventType)) return;
    BannerRequestShow(banner);
    if (const auto converted = TryConvertBanner(banner)) NewBannerRequestShow(*converted);
}

void SubControllerBannersAdapter::OnNewShowRequest(const BannerCreationData& banner) {
    // The type is read from BannerData, so a banner without it can't be checked and is dropped.
    if (!banner.BannerData) return;
    if (_controller->EventsProcessor().IsTemporarilyDisabled(banner.BannerData->JexoId.SubsystemId)) return;
    NewBannerRequestShow(banner);
    if (BannerRequestShow.Empty()) return;  // converting it would load its template
    if (const auto converted = TryConvertBanner(banner)) BannerRequestShow(*converted);
}

ClientEventsBannersProvider::ClientEventsBannersProvider()
    : _adapter(&Ref(EventsController::Instance())->BannersAdapter()) {
    // Listening to one kind is enough, as holder banners arrive here already converted.
    _adapter->NewBannerRequestShow.Add(this, &ClientEventsBannersProvider::OnShowRequest);
    _adapter->BannerRequestHide.Add(this, &ClientEventsBannersProvider::OnHideRequest);
}

std::vector<BannerCreationData> ClientEventsBannersProvider::GetVisibleBanners() {
    return _adapter->GetVisibleBannersNew();
}

}  // namespace vellicor::events
