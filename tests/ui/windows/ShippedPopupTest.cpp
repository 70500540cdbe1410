#include <gtest/gtest.h>

#include "engine/Rectangle.h"
#include "engine/text/Text.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/popups/JexoPopupController.h"

namespace vellicor::ui {
namespace {

Area AreaOf(const tests::Player& player, const char* path) {
    return player.Find(path)->GetRectangle()->WorldBounds();
}

// Whatever is said, in whatever language: all of it is on the panel, one below the other, and the panel on the screen.
TEST(ShippedPopupTest, HoldsWhatItSays) {
    struct Case {
        const char *device, *language;
        bool hasText, hasSecondButton;
    };
    const Case cases[] = {
        {"phone", "en", true, true},      {"phone-16-9", "de", true, false},     {"phone", "ar", true, true},
        {"tablet", "ru", false, false}, {"tablet-landscape", "ar", true, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.device) + " " + c.language);
        tests::Player player({.Device = c.device, .Begin = [&] { tests::BeginPresentation(c.language); }});
        WindowsManager* manager = tests::AddWindows("ui/Popup");
        int pressed = 0;
        JexoPopupButtonData again{"completed_popup_restart", [&] { ++pressed; }};
        JexoPopupButtonData cancel{"completed_popup_cancel", [&] { manager->CloseTopmost(true); }};
        auto data = std::make_shared<JexoPopupData>(
            "um_sync_activated_title", c.hasText ? std::optional<std::string>("um_sync_activated_text") : std::nullopt,
            "sync", again, c.hasSecondButton ? std::optional(cancel) : std::nullopt);
        data->BackButtonClick = cancel.ButtonClick;
        manager->Open<JexoPopupController>(data, true);
        player.Seconds(1);

        if (const char* folder = std::getenv("SEE")) {
            player.Look().SavePng(std::string(folder) + "/popup-" + c.device + "-" + c.language + ".png");
        }
        std::vector<Area> parts = {AreaOf(player, "Panel/Title")};
        if (c.hasText) parts.push_back(AreaOf(player, "Panel/Text"));
        parts.push_back(AreaOf(player, "Panel/Button1"));
        if (c.hasSecondButton) parts.push_back(AreaOf(player, "Panel/Button2"));
        Area panel = AreaOf(player, "Popup/Panel"), screen = manager->GetRectangle()->WorldBounds();
        EXPECT_TRUE(screen.Contains(panel.Min()) && screen.Contains(panel.Max()));
        float above = panel.Max().y;
        for (const Area& part : parts) {
            EXPECT_TRUE(panel.Contains(part.Min()) && panel.Contains(part.Max()));
            EXPECT_LT(part.Max().y, above);
            above = part.Min().y;
        }

        player.Tap("Panel/Button1");
        EXPECT_EQ(pressed, 1);
        player.Back();
        player.Seconds(1);
        EXPECT_EQ(player.TryFind("Popup/Panel"), nullptr);
    }
}

}  // namespace
}  // namespace vellicor::ui
