/*
 * Checks where the present button's template comes from: the OptionalObjectsProvider list, the
 * aggregate that asks added providers by priority and falls back to that list, and the provider
 * for the economy's look. Templates are loaded through App(), so each test first starts a player
 * and a host and installs the classes.
 */
#include <gtest/gtest.h>

#include "economy/IapEconomyPresentButtonProvider.h"
#include "game/window/PresentButtonProviders.h"
#include "host/DesktopHost.h"
#include "start/StartOrder.h"
#include "tests/support/Player.h"

namespace vellicor::app {
namespace {

using enum OptionalObjectType;
using game::DeckType;

// Plays a feature with a button of its own; a null Own means that it has none to offer.
struct SampleButton : game::IPresentButtonProvider {
    std::shared_ptr<Template> Own;
    explicit SampleButton(std::shared_ptr<Template> own) : Own(std::move(own)) {}
    std::shared_ptr<Template> GetPresentButtonTemplate(DeckType) override { return Own; }
};

TEST(OptionalObjects, ThePresentButtonIsThatOfTheHighestPriorityThatHasOne) {
    tests::Player player;
    std::shared_ptr<host::DesktopHost> host = host::DesktopHost::Start();
    start::InstallClasses();
    auto link = [](const char* name) { return AssetLink<Template>(name); };
    // ExtraLevelPresent is listed twice, and the first entry, ui/button, is the one that counts.
    auto objects = std::make_shared<OptionalObjectsProvider>(
        std::vector<OptionalObjectData>{{ExtraLevelPresent, link("ui/button")},
                                        {ExtraLevelPresent, link("ui/card")},
                                        {ExtraLevelPresentVertical3Line, link("ui/button-white")}});
    EXPECT_EQ(objects->GetOptionalObjectTemplate(StarTrail), nullptr);
    ExpectLogged("has no template for StarTrail");

    game::PresentButtonProviderAggregate buttons(objects);
    auto shown = [&](DeckType deck) { return buttons.GetPresentButtonTemplate(deck)->Name(); };
    EXPECT_EQ(shown(DeckType::Default), "ui/button");
    EXPECT_EQ(shown(DeckType::Vertical3Line), "ui/button-white");

    auto badge = App().GetAssets().Get<Template>("ui/badge"), sheet = App().GetAssets().Get<Template>("ui/sheet");
    using Priority = game::PresentButtonProviderAggregate::Priority;
    buttons.AddProvider(Priority::SoftHint, std::make_shared<SampleButton>(badge));
    // This provider outranks SoftHint but has no template, so the aggregate goes on to the next
    // one and shows ui/badge. It still occupies its priority, which is why ui/sheet shows up only
    // after RemoveProvider has cleared the place.
    buttons.AddProvider(Priority::IapEconomy, std::make_shared<SampleButton>(nullptr));
    buttons.AddProvider(Priority::IapEconomy, std::make_shared<SampleButton>(sheet));  // the first stays
    EXPECT_EQ(shown(DeckType::Default), "ui/badge");
    buttons.RemoveProvider(Priority::IapEconomy);
    buttons.AddProvider(Priority::IapEconomy, std::make_shared<SampleButton>(sheet));
    EXPECT_EQ(shown(DeckType::Default), "ui/sheet");
}

TEST(OptionalObjects, AreValidWithATemplateAndAKnownType) {
    tests::Player player;
    std::shared_ptr<host::DesktopHost> host = host::DesktopHost::Start();
    start::InstallClasses();
    EXPECT_TRUE(App().GetAssets().Get<OptionalObjectsProvider>(OptionalObjectsProvider::Shipped)->IsValid());
    const AssetLink<Template> button("ui/button");
    // One entry without a template, here PresentRound, makes the whole list invalid, though
    // StarTrail has its own.
    EXPECT_FALSE(OptionalObjectsProvider({{StarTrail, button}, {PresentRound, {}}}).IsValid());
    EXPECT_FALSE((OptionalObjectData{OptionalObjectType{2}, button}.IsValid()));
}

TEST(OptionalObjects, TheEconomyHasAPresentButtonOnlyWhileItsLookIsLoadedAndInUse) {
    struct Economy : Object, economy::IPresentButtonEconomy {
        bool IsLoaded = false, HasStore = false, HasNewHintsShop = false;
        bool IsResourcesLoaded() const override { return IsLoaded; }
        bool IsFeatureEnabledAndHasStoreSections() const override { return HasStore; }
        bool HintsShopNewDesign() const override { return HasNewHintsShop; }
        std::shared_ptr<Template> ExtraLevelPresentIapEconomy() const override {
            return App().GetAssets().Get<Template>("ui/button");
        }
        std::shared_ptr<Template> ExtraLevelPresentVertical3LineIapEconomy() const override {
            return App().GetAssets().Get<Template>("ui/card");
        }
    };
    tests::Player player;
    std::shared_ptr<host::DesktopHost> host = host::DesktopHost::Start();
    start::InstallClasses();
    auto shop = std::make_shared<Economy>();
    // The provider gets a plain pointer, so shop has to outlive it. The cases change the flags of
    // this same shop, which works because the provider asks it at each call.
    economy::IapEconomyPresentButtonProvider provider(shop.get());
    // Without loaded resources there's no button, even with both other flags set. Once they are
    // loaded, either a store or the new hints shop is enough, and the deck picks between the two
    // templates. An empty name stands for no button.
    const struct {
        bool IsLoaded, HasStore, HasNewHintsShop;
        DeckType Deck;
        std::string Expected;
    } cases[] = {{false, true, true, DeckType::Default, ""},
                 {true, false, false, DeckType::Default, ""},
                 {true, true, false, DeckType::Default, "ui/button"},
                 {true, false, true, DeckType::Vertical3Line, "ui/card"}};
    for (const auto& c : cases) {
        shop->IsLoaded = c.IsLoaded, shop->HasStore = c.HasStore, shop->HasNewHintsShop = c.HasNewHintsShop;
        auto button = provider.GetPresentButtonTemplate(c.Deck);
        EXPECT_EQ(button ? button->Name() : "", c.Expected);
    }
}

}  // namespace
}  // namespace vellicor::app
