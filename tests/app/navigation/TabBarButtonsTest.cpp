/*
 * Checks which tab bar buttons an aggregator reports, who answers a click on one, and how buttons
 * map to gallery screens. Stub providers registered under a priority return a fixed list or none,
 * and the result is read again as providers come and go. The click test gives two handlers the
 * same button and records the screen id that reaches them.
 */
#include <gtest/gtest.h>

#include "app/navigation/TabBarButtonsAggregator.h"

namespace vellicor::app {
namespace {

using enum ui::TabBarButtonType;
using Buttons = std::vector<ui::TabBarButtonType>;

struct Provider : ITabBarButtonsProvider {
    std::optional<Buttons> Own;
    explicit Provider(std::optional<Buttons> own) : Own(std::move(own)) {}
    std::optional<Buttons> GetButtons() override { return Own; }
};

TEST(TabBarButtons, AreThoseOfTheHighestPriority) {
    const Buttons usual{Main, DailyChallenge, Me};
    TabBarButtonsAggregator buttons;
    // A priority below zero doesn't displace the usual three buttons, which no provider here
    // supplies.
    buttons.AddProvider(-1, std::make_shared<Provider>(Buttons{Meta}));
    EXPECT_EQ(buttons.GetButtons(), usual);
    buttons.AddProvider(5, std::make_shared<Provider>(Buttons{Main}));
    // Of two providers with priority 5 the one added first wins, so Main stays and Me is not
    // merged in.
    buttons.AddProvider(5, std::make_shared<Provider>(Buttons{Me}));
    EXPECT_EQ(buttons.GetButtons(), Buttons{Main});
    // An empty answer from the top provider brings back the usual set; the search doesn't go on to
    // priority 5.
    buttons.AddProvider(10, std::make_shared<Provider>(std::nullopt));
    EXPECT_EQ(buttons.GetButtons(), usual);
    EXPECT_TRUE(buttons.TryRemoveProvider(10));
    EXPECT_EQ(buttons.GetButtons(), Buttons{Main});
}

TEST(TabBarButtons, TheFirstHandlerOfAButtonAnswers) {
    struct Handler : ITabBarClickHandler {
        std::string From;
        ui::TabBarButtonType ButtonType() const override { return CustomButton1; }
        void Handle(const std::string& sourceScreenId) override { From = sourceScreenId; }
    };
    auto first = std::make_shared<Handler>(), second = std::make_shared<Handler>();
    TabBarButtonsAggregator buttons;
    buttons.AddClickHandler(first);
    buttons.AddClickHandler(second);
    EXPECT_TRUE(buttons.TryHandleClick(CustomButton1, "me"));
    EXPECT_FALSE(buttons.TryHandleClick(Main, "me"));
    // Two calls would give "meme", so this holds when exactly one of the handlers ran.
    EXPECT_EQ(first->From + second->From, "me");
}

TEST(TabBarButtons, LeadToTheGallerysScreens) {
    EXPECT_EQ(GalleryScreensMap::GetScreen(CustomButton3), GalleryScreenType::Collections);
    EXPECT_EQ(GalleryScreensMap::GetTabBarButtonType(GalleryScreenType::Store), CustomButton1);
    EXPECT_THROW(GalleryScreensMap::GetScreen(Meta), std::out_of_range);
    EXPECT_THROW(GalleryScreensMap::GetTabBarButtonType(GalleryScreenType::LastActive), std::out_of_range);
}

}  // namespace
}  // namespace vellicor::app
