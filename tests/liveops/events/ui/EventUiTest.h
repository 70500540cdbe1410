#pragma once

#include <gtest/gtest.h>

#include "tests/liveops/events/ui/EventUiSamples.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {

// The game in its gallery, with the framework running. No event runs unless the scenario asks for one.
struct EventUiTest : testing::Test {
    using Lines = std::vector<std::string>;

    GamePlayer Game;
    SentEvents Sent{Game};
    Lines Journal;

    explicit EventUiTest(const std::string& scenario = "five-pictures", Action begin = {})
        : Game({.Scenario = scenario, .Scale = 0.25f, .Begin = std::move(begin)}) {
        Game.WaitForScreen("gallery_screen");
        Game.Seconds(1);
        Sent.Take();
    }

    static ui::WindowsManager& Windows() { return dynamic_cast<ui::WindowsManager&>(*EventsUi().GetWindowsManager()); }
    static Node* Show(const std::string& name) { return ShippedAsset(name)->Instantiate(Windows().GetNode()); }
    static std::string ReadLabel(const Node* node) { return node->GetInChildren<Text>(true)->GetText(); }

    static std::string Top() { return Windows().GetTop()->ScreenId(); }

    // An empty text stands for the back key.
    void Press(const std::string& what) {
        what.empty() ? Game.Back() : Game.Tap(what);
        Game.Seconds(0.6);
    }

    Action Note(std::string what) {
        return [this, what = std::move(what)] { Journal.push_back(what); };
    }
    Lines TakeJournal() { return std::exchange(Journal, {}); }
    void TearDown() override { Game.Stop(); }  // a popup that is still open writes into the journal as it goes
};

}  // namespace vellicor::tests
