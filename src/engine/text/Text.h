#pragma once

#include "engine/Event.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Font.h"
#include "engine/text/InlineSprites.h"
#include "engine/text/TextStyle.h"
#include "engine/ui/LayoutElement.h"

namespace vellicor::engine {

class TextComposer;

// A text in the interface. Tags that it knows: <b>, <i>, <s>, <u>, <color=#RRGGBB>, <alpha=#AA>, <size=20>,
// <line-height=11>, <sprite name="coin">, <br>, <noparse>. It measures itself at any time, also while inactive.
class Text : public Graphic, public ILayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<Text, Graphic>();
        fields("text", &Text::_text);
        fields("font", &Text::_font);
        fields("sprites", &Text::_sprites);
        fields("size", &Text::_size);
        fields("bold", &Text::_bold);
        fields("italic", &Text::_italic);
        fields("autoSize", &Text::_autoSize);
        fields("minSize", &Text::_minSize);
        fields("maxSize", &Text::_maxSize);
        fields("align", &Text::_horizontal);
        fields("verticalAlign", &Text::_vertical);
        fields("overflow", &Text::_overflow);
        fields("wraps", &Text::_wraps);
        fields("richText", &Text::_richText);
        fields("rightToLeft", &Text::_rightToLeft);
        fields("characterSpacing", &Text::_characterSpacing);
        fields("wordSpacing", &Text::_wordSpacing);
        fields("lineSpacing", &Text::_lineSpacing);
        fields("paragraphSpacing", &Text::_paragraphSpacing);
        fields("margins", &Text::_margins);
        fields("maxVisibleLines", &Text::_maxVisibleLines);
        fields("maxVisibleCharacters", &Text::_maxVisibleCharacters);
    }

    const std::string& GetText() const { return _text; }
    void SetText(std::string text);
    const std::shared_ptr<Font>& GetFont() const { return _font; }
    void SetFont(std::shared_ptr<Font> font);  // while the font is null, nothing is shown
    const std::shared_ptr<InlineSprites>& Sprites() const { return _sprites; }
    void SetSprites(std::shared_ptr<InlineSprites> sprites);
    float FontSize() const;  // the fitted one with auto-size
    void SetFontSize(float size);
    void SetBold(bool bold) { Change(_bold, bold); }
    bool IsBold() const { return _bold; }

    bool AutoSize() const { return _autoSize; }
    void SetAutoSize(bool autoSize);  // switched off, the fitted size stays
    float MinSize() const { return _minSize; }
    void SetMinSize(float size) { Change(_minSize, size); }
    float MaxSize() const { return _maxSize; }
    void SetMaxSize(float size) { Change(_maxSize, size); }

    HorizontalAlignment Alignment() const { return _horizontal; }
    void SetAlignment(HorizontalAlignment alignment) { Change(_horizontal, alignment); }
    VerticalAlignment AlignmentAcross() const { return _vertical; }
    void SetAlignmentAcross(VerticalAlignment alignment) { Change(_vertical, alignment); }
    TextOverflow Overflow() const { return _overflow; }
    void SetOverflow(TextOverflow overflow) { Change(_overflow, overflow); }
    bool Wraps() const { return _wraps; }
    void SetWraps(bool wraps) { Change(_wraps, wraps); }
    bool IsRichText() const { return _richText; }
    void SetRichText(bool rich) { Change(_richText, rich); }
    // On: the text is in logical order and is laid out from the right. Off: it is drawn in the order that it has.
    bool IsRightToLeft() const { return _rightToLeft; }
    void SetRightToLeft(bool rightToLeft) { Change(_rightToLeft, rightToLeft); }
    float CharacterSpacing() const { return _characterSpacing; }
    void SetCharacterSpacing(float spacing) { Change(_characterSpacing, spacing); }
    float WordSpacing() const { return _wordSpacing; }
    float LineSpacing() const { return _lineSpacing; }
    void SetLineSpacing(float spacing) { Change(_lineSpacing, spacing); }
    Vec4 Margins() const { return _margins; }  // left, bottom, right, top
    void SetMargins(Vec4 margins) { Change(_margins, margins); }

    // These return the size that the text needs, margins included: either unwrapped or wrapped to a width.
    float PreferredWidth() const override;
    float PreferredHeight() const override;  // within the rectangle's width
    Vec2 PreferredSizeWithin(float width, float height = 0) const;
    // Does the same for another string in this text's style.
    Vec2 PreferredSizeOf(std::string_view text, float width = 0) const;

    // Returns the current layout, and computes it first if necessary.
    const TextLayout& Layout() const;
    int LineCount() const { return static_cast<int>(Layout().Lines.size()); }

    // This is raised after the mesh was rebuilt. A handler may change the mesh.
    Event<Text*> TextChanged;

    const std::shared_ptr<Material>& MaterialInUse() const override;

    void MeasureWidth() override {}
    void MeasureHeight() override {}
    LayoutSize GetLayoutSize(Axis axis) const override;

    Text();
    ~Text() override;
    void OnEnabled() override;

protected:
    void BuildGeometry(Mesh& mesh) override;

private:
    template <class T>
    void Change(T& field, const T& value) {
        if (field == value) return;
        field = value;
        TextHasChanged();
    }
    void TextHasChanged();
    TextComposer& Composer() const;
    TextStyle Style() const;

    std::string _text;
    std::shared_ptr<Font> _font;
    std::shared_ptr<InlineSprites> _sprites;
    float _size = 36;
    bool _bold = false, _italic = false;
    bool _autoSize = false;
    float _minSize = 10, _maxSize = 72;
    HorizontalAlignment _horizontal = HorizontalAlignment::Left;
    VerticalAlignment _vertical = VerticalAlignment::Top;
    TextOverflow _overflow = TextOverflow::Overflow;
    bool _wraps = true;
    bool _richText = true;
    bool _rightToLeft = false;
    float _characterSpacing = 0, _wordSpacing = 0, _lineSpacing = 0, _paragraphSpacing = 0;
    Vec4 _margins;
    int _maxVisibleLines = 0, _maxVisibleCharacters = -1;

    mutable std::unique_ptr<TextComposer> _composer;
    mutable TextLayout _layout;
    mutable Area _laidOutArea;
    mutable bool _shaped = false, _laidOut = false;
};

}  // namespace vellicor::engine
