/*
 * Puts cards built from templates over the game and keeps the user's answer in them until their
 * owner reads it with Chosen. A click or the back key merely records a choice; the card stays up
 * until Close fades it out. Each Open needs one Close, even if it gave null, because both move the
 * shared count PagesOverGame.
 */
#include "host/Card.h"

#include <SDL_keycode.h>

#include "core/screen/DeviceScreen.h"
#include "engine/Application.h"
#include "engine/GameFocus.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/tween/Tween.h"
#include "presentation/localization/ShowText.h"

namespace vellicor::host {

namespace {
constexpr float CardFadeSeconds = 0.25f;
}

Ref<Card> Card::Open(const std::string& templateName) {
    // Counted before the template is looked up, so that the null return stays in balance with
    // Close, which counts down for null too.
    ++App().Shared<GameFocus>().PagesOverGame;
    auto source = App().GetAssets().Find<Template>(templateName);
    if (!source) return nullptr;
    Card* card = source->Instantiate<Card>(App().GetScenes().PersistentRoot());
    if (card->_accept) card->_accept->Clicked.AddCall(card, [card] { card->_choice = Choice::Accepted; });
    card->_dismiss->Clicked.AddCall(card, [card] { card->_choice = Choice::Dismissed; });
    Tween::FadeTo(card->_page, 1, CardFadeSeconds)->From(0.f)->SetUnscaled()->SetLink(card);
    App().GetInput().SetTextReceiver(card);
    return card;
}

void Card::Close(const Ref<Card>& card) {
    if (card) {
        // Another card may have taken the input since, and must keep it.
        if (App().GetInput().TextReceiver() == card.Get()) App().GetInput().SetTextReceiver(nullptr);
        card->_page->SetBlocksInput(false);
        // A fade-in that is still running would pull against the fade-out.
        Tween::KillAll(card->_page.Get());
        Tween::FadeTo(card->_page, 0, CardFadeSeconds)->SetUnscaled()->SetLink(card)->OnComplete([card] {
            card->GetNode()->Destroy();
        });
    }
    --App().Shared<GameFocus>().PagesOverGame;
}

void Card::OnKey(int key, int) {
    if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) _choice = Choice::Dismissed;
}

void Card::SetProgress(float fraction) {
    _progress->SetAnchorMax({std::min(fraction, 1.f), 1});
}

void Card::SetProduct(const std::string& name, const std::string& price) {
    presentation::ShowText(*_name, name);
    _price->SetText(price);
}

void BannerCard::Place(bool isAtTop, int inset, int height) {
    _isAtTop = isAtTop;
    _inset = inset;
    _height = height;
    OnResized();
}

void BannerCard::OnResized() {
    const auto screen = static_cast<float>(DeviceScreen::Height());
    const float inset = static_cast<float>(_inset) / screen, height = static_cast<float>(_height) / screen;
    // On a screen 1000 pixels high, inset 50 and height 100 give 0.85 to 0.95 at the top and 0.05
    // to 0.15 at the bottom.
    const float bottom = _isAtTop ? 1 - inset - height : inset;
    _strip->SetAnchors({0, bottom}, {1, bottom + height});
}

}  // namespace vellicor::host
