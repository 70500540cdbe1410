#pragma once

#include <gtest/gtest.h>

#include "tests/liveops/events/ui/EventUiSamples.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {

// The game in its gallery, with the framework running. The week's event is still locked, so it opens nothing by itself.
struct EventUiTest : testing::Test {
    using Lines = std::vector<std::string>;

    GamePlayer Game{{.Scenario = "five-pictures", .Scale = 0.25f}};
    SentEvents Sent{Game};
    Lines Journal;

    EventUiTest() {
        Game.WaitForScreen("gallery_screen");
        Game.Seconds(1);
        Sent.Take();
    }

    static ui::WindowsManager& Windows() { return dynamic_cast<ui::WindowsManager&>(*EventsUi().GetWindowsManager()); }
    static Node* Show(const std::string& name) { return ShippedAsset(name)->Instantiate(Windows().GetNode()); }
    static std::string ReadLabel(const Node* node) { return node->GetInChildren<Text>(true)->GetText(); }

    Action Note(std::string what) {
        return [this, what = std::move(what)] { Journal.push_back(what); };
    }
    Lines TakeJournal() { return std::exchange(Journal, {}); }
    void TearDown() override { Game.Stop(); }  // a popup that is still open writes into the journal as it goes
};

}  // namespace vellicor::tests
