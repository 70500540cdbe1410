/*
 * Builds a window whose content is a centred column for cards, and makes sample data to put in it.
 * OpenIn registers the window's template when needed and hands back an empty window. The Add
 * functions then create a card under the column, bind it to its data and subscribe it, and
 * LaunchAll starts the animations. The samples take sprites, prefabs and texts from the running
 * application, so it has to be up first. HeldAds keeps the callback of an ad request until Send
 * replays states into it.
 */
#include "tests/ui/cards/CardsWindow.h"

#include "core/time/ETime.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/ui/LineLayout.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/support/Fields.h"
#include "ui/cards/CardTools.h"
#include "ui/cards/Constants.h"
#include "ui/windows/core/UiSceneSettings.h"

namespace vellicor::tests {

using namespace ui::cards;

namespace {

// Extends an instance of the general window prefab in memory and wraps it as a template. SetField
// finds fields by name, so these strings must keep matching the names in the window and layout
// classes.
std::shared_ptr<Template> MakeCardsWindowTemplate() {
    std::shared_ptr<Node> root = App().GetAssets().Get<Template>("ui/window")->InstantiateDetached();
    Node* content = root->Find("Content");
    SetField(root->Add<CardsWindow>(), "safeArea", content->Get<ui::SafeAreaBase>());
    Node* column = content->AddChild("Column");
    column->Add<Rectangle>()->Stretch(16);
    auto* layout = column->Add<VerticalLayout>();
    SetField(layout, "spacing", Constants::Layout::SpaceBetweenWidgets);
    SetField(layout, "alignment", Alignment::MiddleCenter);
    return std::make_shared<Template>(root);
}

}  // namespace

CardsWindow& CardsWindow::OpenIn(ui::IWindowsManager& manager) {
    if (!manager.IsOpened<CardsWindow>()) {
        manager.AddUiSceneSettings(
            std::make_shared<ui::UiSceneSettings>(ui::DeviceTemplates{.ViewControllers = {MakeCardsWindowTemplate()}}));
        manager.Open<CardsWindow>(true);
    }
    // The cast to a reference throws std::bad_cast if another window lies on top, for example a
    // popup over an open CardsWindow.
    auto& window = dynamic_cast<CardsWindow&>(*manager.GetTop());
    // Walks a copy of the child list, because destroying a card may change the original during the
    // loop.
    for (const auto& card : std::vector(window.Column()->Children())) card->DestroyNow();
    return window;
}

// The order matters to callers: data first, then the subscription, then the card's own decision
// whether it shows. A card that declines is still returned, created and subscribed.
AbstractWidgetController& CardsWindow::AddCard(const char* prefab,
                                               std::shared_ptr<JexoAbstractWidgetControllerData> data) {
    auto* card = App().GetAssets().Get<Template>(prefab)->Instantiate<AbstractWidgetController>(Column());
    card->Initialize(std::move(data));
    card->Subscribe();
    if (card->GetWidgetStateOnShow()) card->Show();
    return *card;
}

JexoWalletsWidgetController& CardsWindow::AddWallets(std::shared_ptr<JexoWalletsWidgetData> data) {
    // Captures a copy of the manager handle instead of this, so the callback doesn't depend on the
    // window's address.
    data->GetWindowsManager = [manager = _manager] { return manager.Get(); };
    // The width is read once, here; a later change of the window's size doesn't reach this field.
    data->FullScreenWidth = GetRectangle()->Size().x;
    return Add<JexoWalletsWidgetController>("cards/WalletsCard", std::move(data));
}

void CardsWindow::LaunchAll() {
    for (auto* card : Column()->GetAllInChildren<AbstractWidgetController>()) {
        // The empty callback means that nobody is told when an animation ends.
        if (card->HasAnimation()) card->LaunchAnimation({});
    }
}

std::string CardText(const char* key) {
    std::string text = presentation::LocalizationControllerBase::Instance()->GetValueByKey(key);
    return IsArabicLanguage() ? presentation::ArabicFixer::Fix(text) : text;
}

std::shared_ptr<JexoPromoWidgetContentData> SamplePromo(JexoPromoWidgetType type) {
    auto promo = std::make_shared<JexoPromoWidgetContentData>(JexoId(7, 1), 0, false);
    promo->Type = type;
    promo->Sprite = App().GetAssets().Get<Sprite>("star");
    promo->OverrideSpriteSize = true;
    promo->CustomSpriteSize = {48, 48};
    promo->Title = CardText("um_sync_activated_ok");
    promo->Text = CardText("um_sync_activated_text");
    promo->LockedStateData = std::make_shared<JexoPromoWidgetLockedStateContentData>();
    promo->LockedStateData->LockedTitle = CardText("um_sync_ios_unauth_title");
    // Shows the slider value as twentieths, rounded to the nearest: 0.25 gives "5/20" and 0.5
    // gives "10/20".
    promo->LockedStateData->GetLockedText = [](float value) { return std::to_string(std::lround(value * 20)) + "/20"; };
    promo->LockedStateData->StartSliderValue = 0.25f;
    promo->LockedStateData->FinalSliderValue = 0.5f;
    return promo;
}

std::shared_ptr<JexoBaseWidgetData> SampleCard(std::shared_ptr<JexoAbstractWidgetContentData> content,
                                               const char* prefab) {
    auto card = std::make_shared<JexoBaseWidgetData>(
        JexoId(7, 1), JexoWidgetContentDataPair{App().GetAssets().Get<Template>(prefab), std::move(content)});
    card->TimerData = std::make_shared<JexoWidgetTimerData>(ETime::Now() + TimeSpan(2, 5, 30, 0));
    card->ButtonData = std::make_shared<JexoWidgetButtonData>();
    // The text is looked up on each call, so it follows the language of that moment.
    card->ButtonData->GetText = [] { return CardText("wallets_collect"); };
    card->BadgeData = std::make_shared<ui::JexoBadgeData>(ui::JexoBadgeContentData::OfCount(true, 2));
    return card;
}

std::shared_ptr<JexoWalletsWidgetData> SampleWallets(const std::vector<int>& amounts) {
    const char* icons[] = {"coin", "star", "bulb", "heart"};
    std::vector<JexoWalletDataPair> wallets;
    for (uint32_t i = 0; i < amounts.size(); ++i) {
        // Icons repeat after four wallets: the fifth, i = 4, gets the coin again and the id (9,
        // 5).
        wallets.push_back(JexoWalletDataPair::Standard({.JexoId = JexoId(9, i + 1),
                                                        .Icon = App().GetAssets().Get<Sprite>(icons[i % 4]),
                                                        .StartAmount = 95,
                                                        .Amount = amounts[i],
                                                        .RewardedEnable = true}));
    }
    auto data = std::make_shared<JexoWalletsWidgetData>(JexoId(9), 375, std::move(wallets));
    data->RewardedData.MultipliersSettings =
        App().GetAssets().Get<JexoWidgetsRewardedMultipliersSettings>("cards/Multipliers");
    return data;
}

void HeldAds::GetReward(const std::string&, RewardCallback callback, bool, int sortingOrder,
                        std::shared_ptr<engagement::RewardedDynamicContentData>) {
    ++Requests;
    SortingOrder = sortingOrder;
    Callback = std::move(callback);
}

// Needs an earlier request. The callback is kept afterwards, so a test can send further states for
// the same ad.
void HeldAds::Send(std::initializer_list<RewardedState> states) const {
    RewardCallback callback = Callback;  // the receiver may ask for the next ad
    for (RewardedState state : states) callback(state, 0, nullptr, nullptr);
}

// The full course of a watched ad. Without CompletedAd in it, the tests expect no reward.
void HeldAds::Grant() const {
    using enum RewardedState;
    Send({ShownAd, CompletedAd, ClosedAd, FinallyDone});
}

}  // namespace vellicor::tests
