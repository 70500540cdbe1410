#pragma once

#include "economy/ui/EconomyWindows.h"
#include "economy/ui/header/StoreCurrencyHeader.h"
#include "tests/economy/EconomyGame.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {

// The game on its gallery, with the economy's bundle loaded.
struct ShopGame : EconomyGame {
    explicit ShopGame(const char* params = "{}", const char* answers = "{}") : EconomyGame(params, answers) {
        AwaitGallery();
    }

    static ui::WindowsManager& Windows() { return *Economy().WindowsManager(); }
    static std::string TopScreen() { return Economy().TopScreenId(&Windows()); }
    static economy::StoreCurrencyHeader& Header() { return *Economy().GetOrCreateStoreHeader(); }
    static int OrderOf(const Node* node) { return node->GetInParents<Canvas>()->SortingOrder(); }
    // Returns the sorting order of a counter, or -1 if it is hidden.
    static int OrderOf(const economy::StoreCurrencyItem& counter) {
        return counter.GetNode()->Active() ? OrderOf(counter.GetNode()) : -1;
    }

    // Waits until the screen takes input.
    void AwaitScreen(const std::string& id) {
        Expect(id, [&] { return TopScreen() == id && Windows().GetTop()->IsSubscribed(); });
    }
    void OpenShop() {
        economy::OpenStoreWindow(economy::ShopScrollTarget::None);
        AwaitScreen("inapp_store");
    }
    // Opens a level and asks for a hint without having one.
    void OpenHintShop() {
        Economy().RemoveCurrency(app::PurchaseItemCurrencyId::Hint, Wallet().Hints, "");
        if (TopScreen() != "game_screen") Take({"open=5", "board", "wait=1.5"});
        Take({"tap=NavBar/Hint"});
        AwaitScreen("hints_shop_popup");
    }

    // Returns the texts that can be read inside a node, joined by "|".
    std::string TextsIn(const Node* parent) const {
        std::string texts;
        for (const Node* node : Shown()) {
            const std::string text = node->IsInside(parent) ? ReadableText(*node) : "";
            if (!text.empty()) texts += (texts.empty() ? "" : "|") + text;
        }
        return texts;
    }
    std::string TextsIn(const std::string& what) { return TextsIn(Await(what)); }
};

}  // namespace vellicor::tests
