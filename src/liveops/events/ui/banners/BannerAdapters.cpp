/*
 * Converts banners between the two kinds and supplies the adapters that make the result work. Each
 * adapter sits on the same node as the banner it wraps and passes calls on to it:
 * EventBannerAdapter from the carousel to an EventBannerBase, EventBannerUiAdapter from a holder
 * to the carousel's view. Both must be configured before they are shown, since that is when they
 * look up their neighbour.
 */
#include "liveops/events/ui/banners/BannerAdapters.h"

namespace vellicor::events {

std::optional<ui::banners::BannerCreationData> TryConvertBanner(const BannerRequestMeta& banner) {
    if (!banner.View) return std::nullopt;
    // The copy is made when the carousel calls the getter, not here; the captured pointer keeps
    // the template alive until then.
    const auto getView = [view = banner.View] {
        std::shared_ptr<Node> copy = view->InstantiateDetached();
        copy->Add<EventBannerAdapter>();
        return std::make_shared<Template>(std::move(copy));
    };
    const ui::banners::JexoBannerId id = CreateJexoBannerId(banner.EventType, banner.EventId);
    return {{std::make_shared<ui::banners::BannerData>(true, id, banner.StartDate), getView}};
}

std::optional<BannerRequestMeta> TryConvertBanner(const ui::banners::BannerCreationData& banner) {
    return TryConvertBanner(banner, [](Node& copy) { return copy.GetOrAdd<EventBannerUiAdapter>(); });
}

std::optional<BannerRequestMeta> TryConvertBanner(const ui::banners::BannerCreationData& banner,
                                                  EventBannerUiAdapter* (*addAdapter)(Node& banner)) {
    // Unlike the other direction, this calls the getter at once, so converting already costs the
    // template.
    const std::shared_ptr<Template> view = banner.IsComplete() ? banner.ViewPrefabGetter() : nullptr;
    if (!view) return std::nullopt;
    const JexoId& id = banner.BannerData->JexoId;
    std::shared_ptr<Node> copy = view->InstantiateDetached();
    // A holder passes only the event's id to Configure, so the type has to travel on the adapter;
    // CreateBannerData joins the two again. addAdapter must not return null.
    addAdapter(*copy)->SubSystemId = id.SubsystemId;
    return {{id.SubsystemId, id.ItemId, std::make_shared<Template>(std::move(copy)), banner.BannerData->StartDate}};
}

// ---- A holder's banner in the carousel ----

void EventBannerAdapter::Initialize(std::shared_ptr<ui::banners::BannerData> bannerData,
                                    ui::banners::BannerPressAnimation, ui::banners::BannerPressAnimation) {
    _bannerData = std::move(bannerData);
    _bannerView = Get<EventBannerBase>();
    _bannerView->Configure(*this, _bannerData->JexoId.ItemId);
}

void EventBannerAdapter::SetFocus(bool isFocus) {
    // The new value is stored before the event is raised, so a listener that asks IsFocus gets it.
    // Setting true twice raises the event once.
    if (std::exchange(_isFocus, isFocus) != isFocus) FocusChanged(isFocus);
}

// ---- A carousel's view in a holder ----

std::shared_ptr<ui::banners::BannerData> EventBannerUiAdapter::CreateBannerData(uint32_t eventId) const {
    return std::make_shared<ui::banners::BannerData>(true, CreateJexoBannerId(SubSystemId, eventId), 0);
}

void EventBannerUiAdapter::Configure(IBannerHolder& bannerHolder, uint32_t eventId) {
    _bannerView = Get<ui::banners::IBannerView>();
    // The view must be ready before the base's Configure, which reports the current focus at once
    // and so reaches the view through OnFocusChanged.
    _bannerView->Initialize(CreateBannerData(eventId), {}, {});
    EventBannerBase::Configure(bannerHolder, eventId);
}

void EventBannerUiAdapter::Show(Action onDone) {
    // A holder may call onDone immediately, as SimpleBannerHolder does for a repeated show, so
    // onDone can run before the view's own Show.
    Holder->DoAnimationShow(_bannerView->IsFirstShow(), std::move(onDone));
    _bannerView->Show();
}

void EventBannerUiAdapter::Hide(Action onDone) {
    // The view hears of it first, because onDone may destroy the holder.
    _bannerView->Hide();
    EventBannerBase::Hide(std::move(onDone));
}

// A holder also reports the loss of the focus while it is destroyed.
void EventBannerUiAdapter::OnFocusChanged(bool isFocus) {
    if (_bannerView) _bannerView->SetFocus(isFocus);
}

}  // namespace vellicor::events
