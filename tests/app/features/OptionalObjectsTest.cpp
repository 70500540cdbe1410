#include <gtest/gtest.h>

#include "app/features/PresentButtonProviders.h"
#include "host/DesktopHost.h"
#include "start/StartOrder.h"
#include "tests/support/Player.h"

namespace vellicor::app {
namespace {

using enum OptionalObjectType;
using game::DeckType;

struct Button : IPresentButtonProvider {
    std::shared_ptr<Template> Own;
    explicit Button(std::shared_ptr<Template> own) : Own(std::move(own)) {}
    std::shared_ptr<Template> GetPresentButtonTemplate(DeckType) override { return Own; }
};

TEST(OptionalObjects, ThePresentButtonIsThatOfTheHighestPriorityThatHasOne) {
    tests::Player player;
    std::shared_ptr<host::DesktopHost> host = host::DesktopHost::Start();
    start::InstallClasses();
    auto link = [](const char* name) { return AssetLink<Template>(name); };
    auto objects = std::make_shared<OptionalObjectsProvider>(
        std::vector<OptionalObjectData>{{ExtraLevelPresent, link("ui/button")},
                                        {ExtraLevelPresent, link("ui/card")},
                                        {ExtraLevelPresentVertical3Line, link("ui/button-white")}});
    EXPECT_EQ(objects->GetOptionalObjectTemplate(StarTrail), nullptr);

    PresentButtonProviderAggregate buttons(objects);
    auto shown = [&](DeckType deck) { return buttons.GetPresentButtonTemplate(deck)->Name(); };
    EXPECT_EQ(shown(DeckType::Default), "ui/button");
    EXPECT_EQ(shown(DeckType::Vertical3Line), "ui/button-white");

    auto badge = App().GetAssets().Get<Template>("ui/badge"), sheet = App().GetAssets().Get<Template>("ui/sheet");
    using Priority = PresentButtonProviderAggregate::Priority;
    buttons.AddProvider(Priority::SoftHint, std::make_shared<Button>(badge));
    buttons.AddProvider(Priority::IapEconomy, std::make_shared<Button>(nullptr));
    buttons.AddProvider(Priority::IapEconomy, std::make_shared<Button>(sheet));  // the first stays
    EXPECT_EQ(shown(DeckType::Default), "ui/badge");
    buttons.RemoveProvider(Priority::IapEconomy);
    buttons.AddProvider(Priority::IapEconomy, std::make_shared<Button>(sheet));
    EXPECT_EQ(shown(DeckType::Default), "ui/sheet");
}

}  // namespace
}  // namespace vellicor::app
