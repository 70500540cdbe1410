/*
 * Shows and hides a toast and checks where it stands, when its callbacks run and how it grows with
 * its texts. PlacedToast makes it from its template and gives it a resting place at -60; OnInit
 * then supplies the texts before PlayShow and PlayHide move it. A callback goes with each
 * movement, and the second test is about movements that cut each other short.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "tests/support/Player.h"
#include "tests/support/Presentation.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/templates/ToastController.h"

namespace vellicor::ui {
namespace {

struct PlacedToast {
    tests::Player player;
    ToastController* toast;

    explicit PlacedToast(const char* device = "phone")
        : player({.Device = device, .Scale = 0.5f, .Begin = [] { tests::BeginPresentation(); }}) {
        Node* screen = tests::AddWindows("ui/Popup")->GetNode();
        player.Frames(2);
        toast = App().GetAssets().Get<Template>("ui/toast")->Instantiate<ToastController>(screen);
        toast->Rect()->SetAnchoredPosition({0, -60});
    }
    float Y() const { return toast->Rect()->AnchoredPosition().y; }
};

TEST(ToastTest, SlidesInAndAnswersItsCloseButtonOnceItStands) {
    PlacedToast t;
    // Hidden without animation first, so that the show below starts from the hidden state.
    t.toast->PlayHide({}, false);
    int closed = 0;
    t.toast->OnInit({"Offline", "Try again", [&] { ++closed; }, ToastColors::OfTheme()});
    t.toast->PlayShow(WhileAlive(t.toast, &ToastController::OnSubscribe), true);
    // The slide starts 142 above the resting place, at 82, as soon as it is asked for and before a
    // frame has run.
    EXPECT_EQ(t.Y(), -60 + 142);
    t.player.Seconds(0.4);
    EXPECT_EQ(t.Y(), -60);
    t.player.Tap("Toast/Close");
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(t.toast->GetNode()->Find("Close/Backing")->Get<Image>()->FadedColor().a, 0);

    // Adds 1 only if the toast is still active inside the callback, so a count of 2 proves that it
    // is switched off after the callback and not before.
    t.toast->PlayHide([&] { closed += t.toast->GetNode()->Active(); }, true);
    t.player.Seconds(0.4);
    EXPECT_EQ(closed, 2);
    EXPECT_FALSE(t.toast->GetNode()->Active());
}

TEST(ToastTest, AShowOutlivesTheHideBeforeIt) {
    PlacedToast t;
    t.toast->OnInit({"Offline", "Try again"});
    t.toast->PlayShow({}, false);
    // The show that follows after 0.1 seconds has to cancel this hide, callback included.
    t.toast->PlayHide([] { ADD_FAILURE() << "the hide was cancelled"; }, true);
    t.player.Seconds(0.1);
    t.toast->PlayShow({}, true);
    t.player.Seconds(0.5);
    EXPECT_TRUE(t.player.TryFind("Offline"));

    // Here the show is asked for from within the hide's own ending. The hide mustn't switch the
    // toast off afterwards.
    t.toast->PlayHide([&] { t.toast->PlayShow({}, true); }, true);
    t.player.Seconds(1);
    EXPECT_TRUE(t.player.TryFind("Offline"));
    EXPECT_EQ(t.Y(), -60);
}

TEST(ToastTest, GrowsWithItsTexts) {
    PlacedToast t("tablet");
    t.toast->OnInit({"Offline", "Try again"});
    t.toast->PlayShow({}, false);
    EXPECT_EQ(t.toast->Rect()->Size(), (Vec2{355, 90}));

    std::string longText = "The connection to the server was lost, and the picture could not be fetched. ";
    // Texts are replaced on a toast that is already shown, so it has to measure itself again.
    t.toast->OnLanguageChange(longText, longText + longText);
    Area title = t.player.Find("Toast/Title")->GetRectangle()->WorldBounds();
    Area description = t.player.Find("Toast/Description")->GetRectangle()->WorldBounds();
    EXPECT_GT(t.toast->Rect()->Size().y, 150);
    // Y grows upwards: the description's top lies below the title's bottom, and its own bottom
    // stays inside the toast.
    EXPECT_LT(description.MaxY(), title.y);
    EXPECT_GT(description.y, t.toast->Rect()->WorldBounds().y);
}

}  // namespace
}  // namespace vellicor::ui
