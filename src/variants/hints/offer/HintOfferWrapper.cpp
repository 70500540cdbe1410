/*
 * Builds the pack controller in every case and, only when an offer type is configured, puts it in
 * place of the default controller and registers providers for boosters, hint views and the free
 * status. Until Initialize has run, and for good while the offer is off, Controller() answers with
 * the default one.
 */
#include "variants/hints/offer/HintOfferWrapper.h"

#include "app/ads/HintFreeStatusAggregator.h"
#include "app/config/IConfigValueProvider.h"
#include "app/features/FeatureExtensions.h"
#include "engine/tween/Tween.h"
#include "game/hints/DefaultHintView.h"
#include "game/window/HintView.h"
#include "presentation/sound/PlaybackController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::variants {

namespace {

// Hints are for sale with or without adverts, so the button always counts them, and shows a plus when they run out.
class HintOfferHintViewProvider : public game::IHintViewLogic {
public:
    bool CanShow(app::IAdsVellicorManager&, game::HintView&, int) override { return true; }
    void UpdateHintView(app::IAdsVellicorManager&, game::HintView& hintView, int availableHints) override {
        // With 3 hints left, the Amount sign is chosen and the plus is hidden; with 0, the Video
        // sign is chosen and the plus is shown.
        const bool hasHints = availableHints > 0;
        game::ShowHintSign(hintView, hasHints ? game::HintSign::Amount : game::HintSign::Video, availableHints);
        if (Node* ad = hintView.AdText()) ad->SetActive(false);
        if (Node* plus = hintView.PlusText()) plus->SetActive(!hasHints);
    }
};

class HintOfferHintFreeStatusProvider : public app::DefaultHintFreeStatusProvider {
public:
    // The requested status is ignored: the base class gets false whatever the caller passes.
    void SetFreeStatus(engagement::RewardedManager& rewardedManager, bool) override {
        DefaultHintFreeStatusProvider::SetFreeStatus(rewardedManager, false);
    }
};

}  // namespace

void HintOfferWrapper::Initialize(const Services& services) {
    std::optional<int> offerType;
    if (!app::FeatureExtensions::Disabled(app::Feature::HintOffer)) {
        offerType = services.AbController.GetConfigValue<int>(app::ConfigValue::offer_type);
    }
    // Kept in a member because the call in the next frame reads it from there. By then the
    // services struct may be gone, so that call holds its own Ref to the purchases.
    _packs = std::make_shared<HintOfferController>(offerType, &services.Store, &services.PlayerData, services.Storage);
    // Payments from earlier runs are delivered in the next frame, when the analytics of boosters are listening too.
    Tween::Call(0, this, [this, payments = Ref(&services.Purchases)] { payments->AddHandler(_packs); });
    // Without an offer type nothing below is registered, yet the packs still handle payments.
    if (!offerType) return;

    // The same object serves as controller and as booster provider, so both work on one state.
    _controller = _packs;
    services.Boosters.AddProvider(game::HintBoosterAggregator::Priority::HintOffer, _packs);
    services.HintViews.AddProvider(game::HintViewAggregator::Priority::HintOffer,
                                   std::make_shared<HintOfferHintViewProvider>());
    services.FreeStatus.AddProvider(app::HintFreeStatusAggregator::Priority::HintOffer,
                                    std::make_shared<HintOfferHintFreeStatusProvider>());
    presentation::PlaybackController::AddSettings(services.Sound);
}

}  // namespace vellicor::variants
