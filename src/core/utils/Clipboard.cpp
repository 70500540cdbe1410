/*
 * Keeps text on SDL's clipboard or, when headless, in a shared string, so that Get returns what
 * Set stored without a display.
 */
#include "core/utils/Clipboard.h"

#include <SDL_clipboard.h>

#include "engine/Application.h"

namespace vellicor::core {

namespace {

struct HeadlessClipboard {
    std::string Text;
};

}  // namespace

void Clipboard::Set(const std::string& text) {
    if (App().Options().Headless) {
        App().Shared<HeadlessClipboard>().Text = text;
    } else {
        SDL_SetClipboardText(text.c_str());
    }
}

std::string Clipboard::Get() {
    if (App().Options().Headless) return App().Shared<HeadlessClipboard>().Text;
    // SDL hands over memory that the caller must release with SDL_free.
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
    return text ? text.get() : "";
}

}  // namespace vellicor::core
