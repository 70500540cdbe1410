#pragma once

#include "ui/cards/JexoBaseWidgetController.h"
#include "ui/cards/JexoPromoWidgetContentData.h"
#include "ui/cards/wallets/JexoWalletsWidgetController.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::tests {

// A screen that hosts cards in a column and drives them as the win screen does. Tests and tours put samples on it.
class CardsWindow : public ui::AbstractWindowViewController {
public:
    static void Describe(auto& fields) { fields.template Class<CardsWindow, ui::AbstractWindowViewController>(); }

    // Opens an empty one, or empties the one that is open.
    static CardsWindow& OpenIn(ui::IWindowsManager& manager);
    std::string ScreenId() const override { return "cards"; }

    // Creates, initialises, subscribes and shows a card.
    template <class Card>
    Card& Add(const char* prefab, std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> data) {
        return dynamic_cast<Card&>(AddCard(prefab, std::move(data)));
    }
    ui::cards::JexoBaseWidgetController& AddStandard(std::shared_ptr<ui::cards::JexoBaseWidgetData> data) {
        return Add<ui::cards::JexoBaseWidgetController>("cards/Card", std::move(data));
    }
    ui::cards::JexoWalletsWidgetController& AddWallets(std::shared_ptr<ui::cards::JexoWalletsWidgetData> data);
    void LaunchAll();

private:
    ui::cards::AbstractWidgetController& AddCard(const char* prefab,
                                                 std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> data);
    Node* Column() const { return GetNode()->Find("Content/Column"); }
};

// Returns a shipped text as a module hands it to a card: in display order.
std::string CardText(const char* key);
// The locked state's slider goes from 0.25 to 0.5.
std::shared_ptr<ui::cards::JexoPromoWidgetContentData> SamplePromo(ui::cards::JexoPromoWidgetType type);
// With a countdown of two days, a button and a badge.
std::shared_ptr<ui::cards::JexoBaseWidgetData> SampleCard(
    std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> content, const char* prefab = "cards/PromoContent");
// Wallet i has the id (9, i + 1), starts at 95 and can be boosted.
std::shared_ptr<ui::cards::JexoWalletsWidgetData> SampleWallets(const std::vector<int>& amounts);

// Keeps the request, so that the caller decides how and when the ad ends.
struct HeldAds : Object, ui::cards::IRewardedManager {
    int Requests = 0;
    int SortingOrder = 0;
    ui::cards::RewardCallback Callback;

    void GetReward(const std::string&, ui::cards::RewardCallback callback, bool, int sortingOrder,
                   std::shared_ptr<engagement::RewardedDynamicContentData>) override;
    void Send(std::initializer_list<ui::cards::RewardedState> states) const;
    void Grant() const;
};

}  // namespace vellicor::tests
