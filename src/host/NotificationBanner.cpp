/*
 * Slides a notification card in at the top and takes it away after a tap or six seconds of reading
 * time. Show replaces the banner remembered in ShownBanner, fills the new one and starts its
 * entrance; OnUpdate then counts the time until Leave slides the card back and destroys its node.
 * Enter has to run before Leave, since it records the position that Leave returns to.
 */
#include "host/NotificationBanner.h"

#include <SDL_video.h>

#include <algorithm>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/GameFocus.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/platform/Window.h"
#include "engine/text/Utf8.h"
#include "engine/tween/Tween.h"
#include "engine/ui/CanvasScaler.h"
#include "presentation/localization/ArabicFixer.h"

namespace vellicor::host {

namespace {

constexpr float SlideSeconds = 0.35f, ReadingSeconds = 6;
constexpr float GapBelowStatusBar = 6;

// Shared through the application, so that the static Show can find the banner before it.
struct ShownBanner {
    Ref<Node> Root;
};

// One letter of the basic Arabic block is enough. Presentation forms such as U+FE8D lie outside
// the range and do not count.
bool HasArabicLetters(const std::string& text) {
    return std::ranges::any_of(DecodeUtf8(text), [](char32_t code) { return code >= 0x0600 && code <= 0x06FF; });
}

// Reshapes the text that the label already holds, so Fill has to set the text first.
void ShowArabic(Text& label) {
    label.SetText(presentation::ArabicFixer::Fix(label.GetText(), false, false, false));
    label.SetRightToLeft(true);
    label.SetAlignment(HorizontalAlignment::Right);
    label.GetNode()->SetScale({-1, 1, 1});  // undoes the mirroring of the card
}

// The banner cannot be seen in a window that is minimised or covered, so the desktop's task bar points to it.
void AskForAttention() {
    if (App().Shared<GameFocus>().IsWindowInFront || App().Options().Headless) return;
    if (SDL_Window* window = SDL_GL_GetCurrentWindow()) SDL_FlashWindow(window, SDL_FLASH_UNTIL_FOCUSED);
}

}  // namespace

void NotificationBanner::Show(const std::string& title, const std::string& text) {
    LogInfo("Notification: " + title + ": " + text);
    auto source = App().GetAssets().Find<Template>("host/notification");
    if (!source) return;
    Ref<Node>& shown = App().Shared<ShownBanner>().Root;
    if (shown) shown->Destroy();
    auto* banner = source->Instantiate<NotificationBanner>(App().GetScenes().PersistentRoot());
    shown = banner->GetNode();
    banner->Fill(title, text);
    banner->Enter();
    AskForAttention();
}

void NotificationBanner::Fill(const std::string& title, const std::string& text) {
    _title->SetText(title);
    _text->SetText(text);
    // Title and text are tested together: Arabic in either of them mirrors the card and turns both
    // labels.
    if (!HasArabicLetters(title + text)) return;
    _card->GetNode()->SetScale({-1, 1, 1});
    // The second flip cancels the card's, -1 times -1, so the icon changes sides but keeps its
    // look.
    _card->GetNode()->Find("Icon")->SetScale({-1, 1, 1});
    ShowArabic(*_title);
    ShowArabic(*_text);
}

void NotificationBanner::Enter() {
    // Has to be read before the tween moves the card away from the template's position.
    _hiddenY = _card->AnchoredPosition().y;
    // Converts the status bar to canvas units. A bar of 60 at a scale factor of 2 takes 30, so the
    // card stops at -36.
    const float statusBar = App().Device().StatusBar / Get<CanvasScaler>()->ScaleFactor();
    Tween::AnchoredYTo(_card, -statusBar - GapBelowStatusBar, SlideSeconds)
        ->SetEase(Ease::OutCubic)
        ->SetUnscaled()
        ->SetLink(this);
}

void NotificationBanner::OnUpdate() {
    if (!App().Shared<GameFocus>().IsWindowInFront || App().GetWindow().IsMinimised()) return;
    // The first frame after a long absence is long, but the player has not been reading meanwhile.
    _secondsSeen += std::min(App().GetClock().UnscaledDeltaTime(), 0.1f);
    if (_secondsSeen >= ReadingSeconds) Leave();
}

void NotificationBanner::Leave() {
    // OnUpdate calls this again in each frame after the time is up. Without the guard every call
    // would kill the slide and start it afresh.
    if (std::exchange(_isLeaving, true)) return;
    Tween::KillAll(_card.Get());
    Tween::AnchoredYTo(_card, _hiddenY, SlideSeconds)
        ->SetEase(Ease::InCubic)
        ->SetUnscaled()
        ->SetLink(this)
        ->OnComplete(this, [this] { GetNode()->Destroy(); });
}

}  // namespace vellicor::host
