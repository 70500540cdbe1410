#pragma once

#include <functional>

#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "engine/ui/Selectable.h"

namespace vellicor::engine {

class TextCaret;

// A field that text is typed into, on one line or several. A tap opens it; a tap elsewhere, the enter key of a single
// line or the back key ends the edit. Places in the text are counted in characters.
class TextInput : public Selectable, public IPointerClickHandler, public ITextReceiver {
public:
    // Returns the character to insert instead of a typed one, or 0 to refuse it.
    using Filter = std::function<char32_t(const std::string& text, int place, char32_t typed)>;

    static void Describe(auto& fields) {
        fields.template Class<TextInput, Selectable>();
        fields("label", &TextInput::_label);
        fields("placeholder", &TextInput::_placeholder);
        fields("text", &TextInput::_text);
        fields("multiLine", &TextInput::_multiLine);
        fields("characterLimit", &TextInput::_characterLimit);
        fields("caretColor", &TextInput::_caretColor);
        fields("caretWidth", &TextInput::_caretWidth);
        fields("selectionColor", &TextInput::_selectionColor);
    }

    const std::string& GetText() const { return _text; }
    void SetText(std::string text);
    void SetTextQuietly(std::string text);        // does not raise the event
    Text* Label() const { return _label.Get(); }  // shows the text, as it stands
    void SetLabel(Text* label);
    Graphic* Placeholder() const { return _placeholder.Get(); }  // seen while the field is empty
    void SetMultiLine(bool multiLine) { _multiLine = multiLine; }
    void SetCharacterLimit(int limit) { _characterLimit = limit; }  // 0 means no limit
    void SetFilter(Filter filter) { _filter = std::move(filter); }
    void SetCaretColor(const Color& color);

    bool IsEditing() const { return _isEditing; }
    void BeginEditing();
    void EndEditing();

    int CaretPosition() const { return _caret; }
    void SetCaretPosition(int place) { SetSelection(place, place); }
    // The caret is put at the second position.
    void SetSelection(int from, int to);
    int SelectionStart() const { return std::min(_anchor, _caret); }
    int SelectionEnd() const { return std::max(_anchor, _caret); }
    std::string SelectedText() const;
    // The result is in the label's space.
    Area CaretArea() const { return AreaBefore(_caret); }
    int PlaceAt(Vec2 labelPoint) const;  // the nearest between two characters
    int LineOf(int place) const;

    Event<std::string> Changed;
    Event<std::string> Ended;  // raised when the edit ends

    void OnPointerClick(PointerEvent& event) override;
    void OnDeselected() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnText(const std::string& text) override;
    void OnComposition(const std::string& text) override;
    void OnKey(int key, int modifiers) override;

private:
    friend class TextCaret;

    Area AreaBefore(int place) const;
    std::vector<Area> SelectionAreas() const;
    int Length() const;
    void Insert(std::u32string typed);
    void Replace(int from, int to, std::u32string_view with);
    void Delete(int direction);
    void MoveCaret(int place, bool selecting);
    void MoveByLine(int lines, bool selecting);
    void Show();
    void ShowCaret();

    Ref<Text> _label;
    Ref<Graphic> _placeholder;
    std::string _text;
    bool _multiLine = false;
    int _characterLimit = 0;
    Color _caretColor{0.2f, 0.2f, 0.2f, 1};
    float _caretWidth = 1.5f;
    Color _selectionColor{0.35f, 0.6f, 1, 0.35f};

    Filter _filter;
    std::string _composition;
    int _caret = 0, _anchor = 0;
    bool _isEditing = false;
    Ref<TextCaret> _caretGraphic;
};

// Draws the caret and the selection over a field's label.
class TextCaret : public Graphic {
public:
    static void Describe(auto& fields) {
        fields.template Class<TextCaret, Graphic>();
        fields("field", &TextCaret::_field);
    }

    void Show(TextInput* field);  // steady for a moment, then blinking

protected:
    void BuildGeometry(Mesh& mesh) override;

private:
    static Routine Blink(Ref<TextCaret> caret);

    Ref<TextInput> _field;
    bool _isLit = true;
    RoutineHandle _blinking;
};

}  // namespace vellicor::engine
