/*
 * Edits a text and draws it through a label. Typed text, keys and the clipboard end in Insert or
 * Delete, which both go through Replace, and that updates the label and raises Changed. The text
 * is kept as UTF-8 but places count decoded characters, so it is decoded before it is cut or
 * measured. _anchor and _caret bound the selection and are equal when there is none. The label's
 * layout turns places into areas and points into places. An edit runs from BeginEditing to
 * EndEditing, during which Input sends its text here and TextCaret paints the selection and the
 * caret.
 */
#include "engine/ui/TextInput.h"

#include <SDL_clipboard.h>
#include <SDL_keycode.h>

#include <algorithm>
#include <cmath>

#include "engine/Application.h"
#include "engine/Routine.h"
#include "engine/text/Utf8.h"

namespace vellicor::engine {

// ---- The text ----

int TextInput::Length() const {
    return static_cast<int>(DecodeUtf8(_text).size());
}

void TextInput::SetText(std::string text) {
    if (text == _text) return;
    SetTextQuietly(std::move(text));
    Changed(_text);
}

void TextInput::SetTextQuietly(std::string text) {
    // Windows line ends shrink to a single line feed, so a line break counts as one character.
    std::erase(text, '\r');
    _text = std::move(text);
    // Both places must stay within the text, since Show inserts at _caret and would throw beyond
    // the end. A caret at 5 moves to 3 when the new text has three characters.
    _caret = std::min(_caret, Length());
    _anchor = std::min(_anchor, Length());
    Show();
}

void TextInput::SetLabel(Text* label) {
    _label = label;
    Show();
}

void TextInput::SetCaretColor(const Color& color) {
    _caretColor = color;
    ShowCaret();
}

// What is being composed stands at the caret, but isn't part of the text yet.
void TextInput::Show() {
    if (_label) {
        std::u32string shown = DecodeUtf8(_text);
        shown.insert(static_cast<size_t>(_caret), DecodeUtf8(_composition));
        _label->SetRichText(false);
        _label->SetText(EncodeUtf8(shown));
    }
    if (_placeholder) _placeholder->GetNode()->SetActive(_text.empty() && _composition.empty());
    ShowCaret();
}

void TextInput::Replace(int from, int to, std::u32string_view with) {
    std::u32string characters = DecodeUtf8(_text);
    characters.replace(static_cast<size_t>(from), static_cast<size_t>(to - from), with);
    std::string text = EncodeUtf8(characters);
    // The caret lands behind the new characters: replacing 1 to 3 of "abcd" with "X" gives "aXd"
    // and caret 2. It is set before Show, which reads it.
    _caret = _anchor = from + static_cast<int>(with.size());
    if (text == _text) {
        // The same text raises no event, but the caret or the composition may have changed.
        Show();
        return;
    }
    _text = std::move(text);
    Show();
    Changed(_text);
}

void TextInput::Insert(std::u32string typed) {
    int from = SelectionStart(), to = SelectionEnd();
    // The selection is about to go, so its characters count as free: with a limit of 10, a length
    // of 9 and 3 selected, 4 fit.
    int room = _characterLimit > 0 ? _characterLimit - (Length() - (to - from)) : INT32_MAX;
    std::u32string before = DecodeUtf8(_text), accepted;
    std::u32string after = before.substr(static_cast<size_t>(to));
    before.resize(static_cast<size_t>(from));
    for (char32_t character : typed) {
        if (static_cast<int>(accepted.size()) >= room) break;
        bool isLineFeed = character == U'\n';
        // Control characters are dropped one by one, not the whole input. Pasting two lines into a
        // single-line field joins them.
        if (isLineFeed ? !_multiLine : character < U' ' || character == 0x7F) continue;
        if (_filter) {
            // The filter sees the text as it would stand so far, without the selection and with
            // the characters already accepted.
            character =
                _filter(EncodeUtf8(before + accepted + after), from + static_cast<int>(accepted.size()), character);
        }
        if (character) accepted += character;
    }
    // If nothing was accepted, the selected text stays.
    if (!accepted.empty()) Replace(from, to, accepted);
}

void TextInput::Delete(int direction) {
    int from = SelectionStart(), to = SelectionEnd();
    // Without a selection the range grows by one character in the given direction; with one, the
    // direction doesn't matter. Backspace at 0 gives -1, which is clamped back to an empty range
    // and changes nothing.
    if (from == to) (direction < 0 ? from : to) += direction;
    from = std::max(from, 0);
    to = std::min(to, Length());
    if (from < to) Replace(from, to, {});
}

// ---- The caret ----

void TextInput::SetSelection(int from, int to) {
    int length = Length();
    _anchor = std::clamp(from, 0, length);
    _caret = std::clamp(to, 0, length);
    ShowCaret();
}

std::string TextInput::SelectedText() const {
    size_t from = static_cast<size_t>(SelectionStart()), to = static_cast<size_t>(SelectionEnd());
    return EncodeUtf8(DecodeUtf8(_text).substr(from, to - from));
}

int TextInput::LineOf(int place) const {
    if (!_label) return 0;
    const auto& lines = _label->Layout().Lines;
    int line = 0;
    for (size_t i = 1; i < lines.size(); ++i) {
        if (lines[i].FirstCharacter <= place) line = static_cast<int>(i);
    }
    return line;
}

Area TextInput::AreaBefore(int place) const {
    if (!_label) return {};
    const TextLayout& layout = _label->Layout();
    if (layout.Lines.empty()) {  // as if a letter were there
        Area room = _label->GetRectangle()->Local();
        float height = _label->PreferredSizeOf("I").y;
        float x = _label->Alignment() == HorizontalAlignment::Center  ? room.Center().x
                  : _label->Alignment() == HorizontalAlignment::Right ? room.MaxX()
                                                                      : room.x;
        // Y grows upwards. Centred around 0 with a height of 20, the caret reaches from 10 down to
        // -10.
        float top = _label->AlignmentAcross() == VerticalAlignment::Top      ? room.MaxY()
                    : _label->AlignmentAcross() == VerticalAlignment::Bottom ? room.y + height
                                                                             : room.Center().y + height / 2;
        return {x, top - height, 0, height};
    }
    const TextLine& line = layout.Lines[static_cast<size_t>(LineOf(place))];
    Area area{0, line.Descender, 0, line.Ascender - line.Descender};
    int end = line.FirstCharacter + line.CharacterCount;
    if (place < end) {
        area.x = layout.Characters[static_cast<size_t>(place)].Bounds.x;
    } else if (line.CharacterCount > 0) {
        area.x = layout.Characters[static_cast<size_t>(end) - 1].Bounds.MaxX();
    } else {
        // An empty line has no character to measure from, so the alignment decides where the caret
        // stands.
        Area room = _label->GetRectangle()->Local();
        area.x = _label->Alignment() == HorizontalAlignment::Center  ? room.Center().x
                 : _label->Alignment() == HorizontalAlignment::Right ? room.MaxX()
                                                                     : room.x;
    }
    return area;
}

int TextInput::PlaceAt(Vec2 point) const {
    if (!_label || _label->Layout().Lines.empty()) return 0;
    const TextLayout& layout = _label->Layout();
    // Walks down while the point is below the line. A point above the text thus hits the first
    // line, and one below it the last.
    size_t number = 0;
    while (number + 1 < layout.Lines.size() && point.y < layout.Lines[number].Descender) ++number;
    const TextLine& line = layout.Lines[number];
    int end = line.FirstCharacter + line.CharacterCount;
    if (number + 1 < layout.Lines.size() && end > line.FirstCharacter) --end;  // behind it the next line begins
    int nearest = line.FirstCharacter;
    for (int place = nearest; place <= end; ++place) {
        auto distance = [&](int at) { return std::abs(AreaBefore(at).x - point.x); };
        if (distance(place) < distance(nearest)) nearest = place;
    }
    // The layout may include a composition that _text lacks, so a place taken from it can be too
    // large.
    return std::min(nearest, Length());
}

std::vector<Area> TextInput::SelectionAreas() const {
    std::vector<Area> areas;
    if (!_label || _anchor == _caret) return areas;
    const TextLayout& layout = _label->Layout();
    for (const TextLine& line : layout.Lines) {
        int from = std::max(SelectionStart(), line.FirstCharacter);
        int to = std::min(SelectionEnd(), line.FirstCharacter + line.CharacterCount);
        if (from >= to) continue;
        float low = layout.Characters[static_cast<size_t>(from)].Bounds.x, high = low;
        for (int i = from; i < to; ++i) {
            const Area& bounds = layout.Characters[static_cast<size_t>(i)].Bounds;
            low = std::min(low, bounds.x);
            high = std::max(high, bounds.MaxX());
        }
        areas.push_back({low, line.Descender, high - low, line.Ascender - line.Descender});
    }
    return areas;
}

void TextInput::MoveCaret(int place, bool selecting) {
    // Selecting keeps the anchor and moves only the caret. Callers may pass a place out of range,
    // such as -1, since SetSelection clamps it.
    SetSelection(selecting ? _anchor : place, place);
}

void TextInput::MoveByLine(int lines, bool selecting) {
    if (!_label) return;
    const auto& all = _label->Layout().Lines;
    int line = LineOf(_caret) + lines;
    if (line < 0) return MoveCaret(0, selecting);
    if (line >= static_cast<int>(all.size())) return MoveCaret(Length(), selecting);
    // The x comes from where the caret stands now, so passing through a short line loses the
    // former column.
    MoveCaret(PlaceAt({CaretArea().x, all[static_cast<size_t>(line)].Baseline}), selecting);
}

void TextInput::ShowCaret() {
    if (_caretGraphic) _caretGraphic->Show(this);
}

// ---- The edit ----

void TextInput::BeginEditing() {
    if (_isEditing || !IsActive() || !IsInteractable()) return;
    _isEditing = true;
    // The caret graphic is made once, at the first edit. It is stretched under the label so that
    // it can draw in the label's space, and it ignores raycasts so as not to catch touches over
    // the text.
    if (_label && !_caretGraphic) {
        Node* caret = _label->GetNode()->AddChild("Caret");
        caret->Add<Rectangle>()->Stretch();
        _caretGraphic = caret->Add<TextCaret>();
        _caretGraphic->SetRaycastTarget(false);
    }
    _anchor = _caret = Length();
    Input& input = App().GetInput();
    input.Select(GetNode());
    input.SetTextReceiver(this);
    ShowCaret();
}

void TextInput::EndEditing() {
    if (!_isEditing) return;
    // Cleared first, because the deselection below can come back here through OnDeselected, and
    // the second call must do nothing.
    _isEditing = false;
    if (!_composition.empty()) {
        _composition.clear();
        Show();
    }
    Input& input = App().GetInput();
    // Another receiver may have taken over already and must keep its place.
    if (input.TextReceiver() == this) input.SetTextReceiver(nullptr);
    if (input.Selected() == GetNode()) input.Select(nullptr);
    ShowCaret();
    // Raised last, so a handler finds the edit closed and may begin a new one.
    Ended(_text);
}

void TextInput::OnPointerClick(PointerEvent& event) {
    if (event.Button != PointerButton::Primary || !IsInteractable()) return;
    BeginEditing();
    // BeginEditing may have refused. If it opened the field, it put the caret at the end, and the
    // tap now moves it.
    if (_isEditing && _label) SetCaretPosition(PlaceAt(_label->GetNode()->ToLocal(event.World()).XY()));
}

void TextInput::OnDeselected() {
    Selectable::OnDeselected();
    EndEditing();
}

void TextInput::OnEnabled() {
    Selectable::OnEnabled();
    Show();
}

void TextInput::OnDisabled() {
    Selectable::OnDisabled();
    // A destroyed field raises no Ended. It resets the receiver only if Input has none, so a field
    // that took over keeps the keyboard.
    if (!IsDestroyed()) return EndEditing();
    Input& input = App().GetInput();
    if (_isEditing && !input.TextReceiver()) input.SetTextReceiver(nullptr);  // the keyboard closes
}

void TextInput::OnText(const std::string& text) {
    // The final text takes the place of the composition, which must be gone before Replace shows
    // the result, or both would appear.
    _composition.clear();
    Insert(DecodeUtf8(text));
}

void TextInput::OnComposition(const std::string& text) {
    _composition = text;
    Show();
}

void TextInput::OnKey(int key, int modifiers) {
    if (!_composition.empty()) return;  // the input method's own keys
    // KMOD_GUI is the Command key on a Mac, so shortcuts work with either key.
    bool shift = modifiers & KMOD_SHIFT, control = modifiers & (KMOD_CTRL | KMOD_GUI);
    bool hasSelection = _anchor != _caret;
    switch (key) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            return EndEditing();
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return _multiLine ? Insert(U"\n") : EndEditing();
        case SDLK_BACKSPACE:
            return Delete(-1);
        case SDLK_DELETE:
            return Delete(1);
        case SDLK_LEFT:
            // Without shift, an arrow closes a selection at its edge instead of moving on: from 2
            // to 5, left goes to 2 and right to 5.
            return MoveCaret(hasSelection && !shift ? SelectionStart() : _caret - 1, shift);
        case SDLK_RIGHT:
            return MoveCaret(hasSelection && !shift ? SelectionEnd() : _caret + 1, shift);
        case SDLK_UP:
            return MoveByLine(-1, shift);
        case SDLK_DOWN:
            return MoveByLine(1, shift);
        case SDLK_HOME:
            return MoveCaret(0, shift);
        case SDLK_END:
            return MoveCaret(Length(), shift);
        default:
            break;
    }
    if (!control) return;
    if (key == SDLK_a) SetSelection(0, Length());
    // Copying comes before the cut below, which clears the selection.
    if ((key == SDLK_c || key == SDLK_x) && hasSelection) SDL_SetClipboardText(SelectedText().c_str());
    if (key == SDLK_x && hasSelection) Delete(-1);
    if (key == SDLK_v) {
        char* pasted = SDL_GetClipboardText();
        std::u32string text = DecodeUtf8(pasted ? pasted : "");
        // SDL allocated the string, so SDL must free it, once it has been decoded. The paste then
        // obeys the same limit and filter as typing.
        SDL_free(pasted);
        Insert(text);
    }
}

// ---- Its looks ----

void TextCaret::Show(TextInput* field) {
    _field = field;
    _isLit = true;
    MarkGeometryDirty();
    // The old routine must stop first, or two would toggle the caret against each other. As each
    // caret change restarts the wait, the caret stays lit during typing.
    _blinking.Stop();
    if (field->IsEditing() && IsActive()) _blinking = StartRoutine(Blink(this));
}

Routine TextCaret::Blink(Ref<TextCaret> caret) {
    // The loop has no end of its own; Show stops it through _blinking, also when the edit ends.
    while (true) {
        co_await WaitReal(0.5);
        caret->_isLit = !caret->_isLit;
        caret->MarkGeometryDirty();
    }
}

void TextCaret::BuildGeometry(Mesh& mesh) {
    if (!_field || !_field->IsEditing()) return;
    // The selection is drawn before the check of _isLit, so it doesn't blink with the caret.
    for (const Area& area : _field->SelectionAreas()) mesh.AddQuad(area, {0, 0, 1, 1}, _field->_selectionColor);
    if (!_isLit) return;
    Area caret = _field->CaretArea();
    // Centres the caret between the characters: at x 10 with a width of 1.5 it covers 9.25 to
    // 10.75.
    caret.x -= _field->_caretWidth / 2;
    caret.width = _field->_caretWidth;
    mesh.AddQuad(AtLeastAPixel(caret), {0, 0, 1, 1}, _field->_caretColor);
}

}  // namespace vellicor::engine
