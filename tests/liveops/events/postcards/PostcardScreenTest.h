/*
 * Gives the screen tests a game resting in the gallery, with shortcuts to open the event's screen
 * and read the card it shows.
 */
#pragma once

#include "liveops/events/postcards/screen/StageUi.h"
#include "tests/liveops/events/postcard/PostcardTest.h"
#include "tests/support/PostcardsOnScreen.h"

namespace vellicor::postcard {

// The screen of a shipped event, mostly with a balance of the test's own. The tutorial has been seen.
class PostcardScreenTest : public PostcardTest {
protected:
    explicit PostcardScreenTest(const char* scenario = "postcard-keys", Action begin = {})
        : PostcardTest(scenario, std::move(begin)) {
        Type().SetCommonFlag(PostcardCommonFlags::TutorialShown);
        Game.Take({"screen=gallery_screen"});
    }

    static postcards::StageUi& Ui() { return postcards::StageUi::Of(*Launched()); }
    static void Complete(int cells) { tests::PostcardsOnScreen::Complete(*Launched(), cells); }
    postcards::PostcardScreen& Screen() const { return *Ref(tests::PostcardsOnScreen::Screen(Game)); }
    // This is the card in view, which can differ from the stage being played once the player has
    // leafed through the cards.
    int ShownCard() const { return Screen().Parts().Viewer->SelectedSlideIndex(); }

    // Sets the wallet rather than adding to it, so Open() without a number leaves no keys to
    // spend. This has to precede the opening, which may buy cells at once.
    void Open(uint32_t keys = 0) {
        Launched()->Wallet().Set(keys);
        ASSERT_TRUE(Ui().TryOpenEventScreen(*Launched(), "test"));
        Game.WaitFor("PostcardScreen");
    }
    Words Actions() { return Reports("lo_screen_action", {"type", "action"}); }
};

}  // namespace vellicor::postcard
