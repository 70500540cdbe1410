/*
 * Runs the whole game for tests of its debug menu. The constructor waits for the gallery, so a
 * test starts on that screen. Actions go to the game as text commands through Take, while the
 * static helpers read its services, level and menu view straight from the running process.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "devtools/cheats/LevelInPlay.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/views/PirkView.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/SentEvents.h"
#include "tests/touring/Tour.h"

namespace vellicor::devtools {

// The whole game with its debug menu, in the gallery.
struct TesterGame : tests::Tour {
    explicit TesterGame(const std::string& scenario = "debug-menu") : Tour(Setup{.Scenario = scenario}) {
        AwaitGallery();
    }

    template <class T>
    static T& Service() {
        return *ProjectContext::GetInstance<T>();
    }
    static savedata::PlayerData& Saves() { return Service<savedata::PlayerData>(); }
    static LevelInPlay Level() { return LevelInPlay::Find().value(); }
    static bool IsMenuCollapsed() {
        return PirkController::HostView()->CurrentView()->GetNode()->Name() == "PirkViewTiny";
    }

    void AwaitGallery() { WaitForScreen("gallery_screen"); }
    void OpenLevel() {
        Take({"tap=Play", "board"});
        AwaitPlayable();
    }
    void AwaitPlayable() {
        WaitUntil("a playable level", [] { return Level().IsPlayable(); });
        Seconds(1);
    }
    void OpenPage(const std::string& name) { Take({"debug-page=" + name}); }
    void Push(const std::string& button) { Take({"tap=" + button}); }
    // Replaces the text of a field, and ends the edit.
    void Fill(const std::string& field, const std::string& text) { Take({"fill=" + field + ":" + text}); }

    // Built after the Tour base and before the constructor's body, so it already exists while the
    // gallery is awaited.
    tests::SentEvents Sent{*this};
};

}  // namespace vellicor::devtools
