#pragma once

#include "engine/text/Text.h"

namespace vellicor::tournaments {

class TournamentsController;

// Gives the labels of a leaderboard's rows their fonts, in the current language.
class PlayerEntryFontsProvider : public Object {
public:
    explicit PlayerEntryFontsProvider(TournamentsController& controller) : _controller(controller) {}

    static void ApplyTmpFont(Text& label, bool isBold);
    // Names are in any script whatever the language, so the host may have a font of its own for them.
    void ApplyNameFont(Text& label, bool isBold) const;

private:
    TournamentsController& _controller;
};

}  // namespace vellicor::tournaments
