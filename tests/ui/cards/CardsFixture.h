/*
 * Gives the card tests a simulated player with the presentation begun and an open window that
 * takes cards.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "tests/ui/cards/CardsWindow.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::ui::cards {

// The shipped templates on a host screen, without the game.
struct CardsStage : tests::Player {
    explicit CardsStage(const char* language = "en", const char* device = "phone")
        : Player({.Device = device, .Scale = 0.25f, .Begin = [language] { tests::BeginPresentation(language); }}) {
        Frame();
    }

    // The Player base starts the presentation before these members are made, and Host opens inside
    // Windows, so their order matters.
    WindowsManager* Windows = tests::AddWindows("cards/SharedWindows");
    tests::CardsWindow& Host = tests::CardsWindow::OpenIn(*Windows);
};

}  // namespace vellicor::ui::cards
