/*
 * Shows pages over the game and closes them after a tap, a back key or a set time. The public
 * calls create a page through Open or Appear and hand it to the routine Run, which waits, lets the
 * page fade out and then calls back. Appear raises the shared count PagesOverGame and Run lowers
 * it, so every page must go through both.
 */
#include "host/Notice.h"

#include <SDL_keycode.h>

#include "engine/Application.h"
#include "engine/GameFocus.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/tween/Tween.h"
#include "presentation/localization/ShowText.h"

namespace vellicor::host {

namespace {
constexpr float FadeSeconds = 0.25f;
}

void Notice::Show(const std::string& title, const std::string& text) {
    App().GetRoutines().Start(Run(Open(title, text, true), 0, {}));
}

void Notice::ShowPage(const std::string& templateName) {
    App().GetRoutines().Start(Run(Appear(templateName), 0, {}));
}

void Notice::ShowFor(double seconds, const std::string& title, const std::string& text, Closed closed) {
    App().GetRoutines().Start(Run(Open(title, text, false), seconds, std::move(closed)));
}

// None where the application has no assets; then the page is over as soon as it can be.
Ref<Notice> Notice::Open(const std::string& title, const std::string& text, bool closesByTap) {
    LogInfo(title + ": " + text);
    Ref<Notice> notice = Appear("host/notice");
    if (!notice) return nullptr;
    presentation::ShowText(*notice->_title, title);
    presentation::ShowText(*notice->_text, text);
    notice->_hint->GetNode()->SetActive(closesByTap);
    return notice;
}

Ref<Notice> Notice::Appear(const std::string& templateName) {
    // Raised before the template is looked up, because Run lowers the count even when it gets no
    // page.
    ++App().Shared<GameFocus>().PagesOverGame;
    auto page = App().GetAssets().Find<Template>(templateName);
    if (!page) return nullptr;
    auto* notice = page->Instantiate<Notice>(App().GetScenes().PersistentRoot());
    notice->_page->SetAlpha(0);
    Tween::FadeTo(notice->_page, 1, FadeSeconds)->SetUnscaled()->SetLink(notice);
    return notice;
}

Routine Notice::Run(Ref<Notice> page, double seconds, Closed closed) {
    // A timed page does not look at _isDismissed, so a tap cannot shorten it.
    if (seconds > 0) {
        co_await WaitReal(seconds);
    } else {
        App().GetInput().SetTextReceiver(page.Get());  // so that the back key does not reach the game
        co_await Until([page] { return !page || page->_isDismissed; });
    }
    if (page) page->Leave();
    // The fade-out has only begun here, so the callback runs while the page is still visible.
    --App().Shared<GameFocus>().PagesOverGame;
    if (closed) closed();
}

void Notice::OnKey(int key, int) {
    if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) _isDismissed = true;
}

void Notice::Leave() {
    // Another page may have become the receiver since, and must keep the keys.
    if (App().GetInput().TextReceiver() == this) App().GetInput().SetTextReceiver(nullptr);
    _page->SetBlocksInput(false);
    // A page closed within the first 0.25 seconds is still fading in, and two tweens would fight
    // over its alpha.
    Tween::KillAll(_page.Get());
    Tween::FadeTo(_page, 0, FadeSeconds)->SetUnscaled()->SetLink(this)->OnComplete(this, [this] {
        GetNode()->Destroy();
    });
}

}  // namespace vellicor::host
