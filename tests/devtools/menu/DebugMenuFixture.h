/*
 * Gives the tests a small menu page and a running player with the menu in it. A test adds pages,
 * switches the menu on, and then drives it by node names or screen places while it reads the
 * menu's data directly. The page records the menu's calls in public counters, so a test can
 * compare what the menu did with what it expected. Taps wait for half a second afterwards, because
 * a second tap too soon would make a double tap.
 */
#pragma once

#include <gtest/gtest.h>

#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/views/PirkView.h"
#include "start/StartOrder.h"
#include "tests/support/Player.h"

namespace vellicor::devtools {

// A page that counts what the menu does with it. Its view has one input field.
class CountingPage : public IPirkItem, public IPirkItemActivated, public IPirkBadgeProvider {
public:
    explicit CountingPage(std::string name) : _name(std::move(name)) {}

    int Activations = 0, Deactivations = 0, Views = 0, Unread = 0;
    DateTime AlertTime;

    // Adds to the unread count and stamps the time before it calls back, so a listener that asks
    // for the badges sees the new values. Without a callback only the fields change.
    void Alert(int count) {
        Unread += count;
        AlertTime = DateTime::Now();
        if (_changed) _changed(this);
    }

    std::string GetItemName() const override { return _name; }
    Node* CreateView(Node* parent) override {
        ++Views;
        PirkFastMenu* menu = PirkUiTemplates::GetFastMenuInstance(parent, _name + "Page");
        menu->CreateInputField("Note", "", "");
        return menu->GetNode();
    }
    void Activate() override { ++Activations; }
    void Deactivate() override { ++Deactivations; }
    int GetBadges() const override { return Unread; }
    DateTime GetLastAlertTime() const override { return AlertTime; }
    void MarkBadgesRead() override { Unread = 0; }
    void SetCallback(BadgesChanged changed) override { _changed = std::move(changed); }
    void RemoveCallback() override { _changed = nullptr; }

private:
    std::string _name;
    BadgesChanged _changed;
};

// The shipped menu over an empty screen.
struct DebugMenuFixture : testing::Test {
    tests::Player player{{.Scale = 0.4f, .Begin = start::InstallClasses}};

    static std::shared_ptr<CountingPage> AddPage(const std::string& name) {
        return PirkController::Add(std::make_shared<CountingPage>(name));
    }
    // Switches the menu on without its built-in pages.
    void SwitchOnBare() {
        PirkController::SetActive(true);
        // Walks through a copy, since Remove changes the controller's list on the way.
        for (const auto& page : PirkController::Items(PirkController::GetItems())) PirkController::Remove(page.get());
        // The order remembers removed pages, so it is cleared to let a test's own pages start it.
        Data().Order.clear();
        player.Frames(2);
    }
    static PirkView& Host() { return *Ref(PirkController::HostView()); }
    static ViewData& Data() { return Host().Data(); }
    static ViewData Stored() { return PirkController::DataProvider().GetValue(ViewData::Key, ViewData()); }
    static std::string CurrentView() { return Host().CurrentView()->GetNode()->Name(); }

    // Taps, and waits until no double tap can follow.
    void Tap(std::string_view what) {
        player.Frames(2);
        player.Tap(what);
        player.Seconds(0.5);
    }
    void DoubleTap(std::string_view what) {
        // The place is found once, because the first tap may already change what stands there.
        const Vec2 place = player.Place(player.Find(what));
        player.Tap(place);
        player.Tap(place);
        player.Seconds(0.5);
    }
    // Replaces the text of a field, and ends the edit.
    void Enter(std::string_view field, const std::string& text) {
        auto* input = player.Find(field)->Get<TextInput>();
        input->SetText("");
        input->BeginEditing();
        player.Type(text);
        player.Frames(2);
        input->EndEditing();
    }
    static float PixelsPerUnit() { return Host().GetNode()->WorldScale().y; }
};

}  // namespace vellicor::devtools
