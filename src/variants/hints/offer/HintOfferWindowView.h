#pragma once

#include <vector>

#include "net/http/InternetStateProvider.h"
#include "ui/controls/InAppOfferLoading.h"
#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/popups/JexoPopupAnimation.h"
#include "variants/hints/offer/AddHintsAnimation.h"
#include "variants/hints/offer/HintOffer.h"

namespace vellicor::variants {

// All but the store and the offers may be empty.
struct HintOfferWindowSettings {
    Ref<platform::JexoStoreProjectControllerBase> Store;
    std::vector<HintOfferData> HintOffers;
    Action UpdateHintView;
    Action OnCloseClick;
    // The new hints fly to these parts of the game screen.
    Ref<Rectangle> HintPositionCenter;
    Ref<game::HintView> HintView;
    Ref<Rectangle> HintButtonPosition;
    Action OnBeforeAnimation, OnAfterAnimation;
};

// Shows the offers as tiles and keeps their prices up to date. After a purchase, it closes by letting the new hints fly
// to the hint button.
class HintOfferWindowView : public ui::AbstractWindowView, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        fields.template Class<HintOfferWindowView, AbstractWindowView>();
        fields("closeButton", &HintOfferWindowView::_closeButton);
        fields("offers", &HintOfferWindowView::_tiles);
        fields("content", &HintOfferWindowView::_content);
        fields("popupAnimation", &HintOfferWindowView::_popupAnimation);
        fields("addHintsAnimation", &HintOfferWindowView::_addHintsAnimation);
        fields("loading", &HintOfferWindowView::_loading);
    }

    int PurchasedCount = 0;  // the hints that were bought or earned since it opened

    void Open(HintOfferWindowSettings settings);
    void OnSubscribe(const Action& back);
    void OnPurchaseStarted() { _loading->ShowLoading(); }
    void OnPurchaseFinished(Action onComplete) { _loading->HideLoading(std::move(onComplete)); }

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

protected:
    void OnUnsubscribe() override;
    void OnUnload() override;
    void HideLogic(Action onComplete) override;

private:
    void OnProductsLoaded();
    void PlayAddedHints(const Action& hideLogic, const Action& finish);
    void StopClosing();

    Ref<ui::JexoButton> _closeButton;
    std::vector<Ref<HintOffer>> _tiles;
    Ref<CanvasGroup> _content;
    Ref<ui::JexoPopupAnimation> _popupAnimation;
    Ref<AddHintsAnimation> _addHintsAnimation;
    Ref<ui::InAppOfferLoading> _loading;

    HintOfferWindowSettings _settings;
    std::vector<Ref<HintOffer>> _usedTiles;
    Ref<net::IInternetStateProvider> _internet;
    net::IInternetStateProvider::Ticket _internetRequest = 0;
    Tween::Pointer _closing;
};

}  // namespace vellicor::variants
