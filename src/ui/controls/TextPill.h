#pragma once

#include "engine/text/Text.h"

namespace vellicor::ui {

// Keeps a rectangle as wide as its text plus margins: counters, prices, timers. It fits itself again when the language
// changes the text or its font.
class TextPill : public Component {
public:
    // Something beside the text, such as an icon, which takes room while it is shown.
    struct Companion {
        static void Describe(auto& fields) {
            fields.template Class<Companion>();
            fields("rect", &Companion::Rect);
            fields("gap", &Companion::Gap);
        }
        Ref<Rectangle> Rect;
        float Gap = 0;
    };

    static void Describe(auto& fields) {
        fields.template Class<TextPill, Component>();
        fields("root", &TextPill::_root);
        fields("text", &TextPill::Label);
        fields("updateSize", &TextPill::UpdatesSize);
        fields("additionalWidth", &TextPill::AdditionalWidth);
        fields("minWidth", &TextPill::MinWidth);
        fields("maxWidth", &TextPill::MaxWidth);
        fields("companions", &TextPill::Companions);
    }

    Ref<Text> Label;
    bool UpdatesSize = true;
    float AdditionalWidth = 24;  // both margins together
    float MinWidth = 0;
    float MaxWidth = 0;  // 0: no limit; beyond it the text's box is narrowed
    std::vector<Companion> Companions;

    Event<> Resized;

    Rectangle* Rect() const { return _root ? _root.Get() : GetRectangle(); }
    float Width() const { return Rect()->Size().x; }
    // The width that the pill would have with another text, for animating towards it.
    float WidthFor(std::string_view text) const;

    void SetText(std::string text);
    virtual void UpdateSize();

    void OnCreated() override;

private:
    float WidthAroundText() const;

    Ref<Rectangle> _root;  // the node's own by default
};

// Puts the language's font in place, so that the text can be measured before it has ever been active.
void PrepareFont(const Text& text);

}  // namespace vellicor::ui
