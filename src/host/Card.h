#pragma once

#include <string>

#include "engine/drawing/CanvasGroup.h"
#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace vellicor::host {

// Stands over the game where a phone would show an advert or its store. While it is open, the game has no focus
// and the back key dismisses the card.
class Card : public Component, public ITextReceiver {
public:
    enum class Choice { None, Accepted, Dismissed };

    static void Describe(auto& fields) {
        fields.template Class<Card, Component>();
        fields("page", &Card::_page);
        fields("accept", &Card::_accept);
        fields("dismiss", &Card::_dismiss);
        fields("progress", &Card::_progress);
        fields("name", &Card::_name);
        fields("price", &Card::_price);
    }

    // Open returns null where the application has no assets, and Close accepts that.
    static Ref<Card> Open(const std::string& templateName);
    static void Close(const Ref<Card>& card);

    Choice Chosen() const { return _choice; }
    void SetProgress(float fraction);
    void SetProduct(const std::string& name, const std::string& price);

    void OnText(const std::string&) override {}
    void OnKey(int key, int modifiers) override;

private:
    Ref<CanvasGroup> _page;
    Ref<Button> _accept, _dismiss;  // only the store's sheet can be accepted
    Ref<Rectangle> _progress;
    Ref<Text> _name, _price;
    Choice _choice = Choice::None;
};

// Stands for the banner. It takes no focus.
class BannerCard : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<BannerCard, Component>();
        fields("strip", &BannerCard::_strip);
    }

    // Both are pixels; the inset counts from the screen's lower or upper edge.
    void Place(bool isAtTop, int inset, int height);

    void OnResized() override;

private:
    Ref<Rectangle> _strip;
    bool _isAtTop = false;
    int _inset = 0, _height = 0;
};

}  // namespace vellicor::host
