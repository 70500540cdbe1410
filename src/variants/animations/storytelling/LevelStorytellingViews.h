/*
 * Declares the views that tell a level's story, with a shared base and two subclasses for its
 * forms. The base owns the life of a view, from Play to its destruction, and leaves to the
 * subclasses how it moves and where its texts stand. Both forms read their distances from one set
 * of offsets, of which each uses its own part.
 */
#pragma once

#include <string>

#include "engine/Event.h"
#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "ui/controls/SerializedValue.h"
#include "ui/windows/core/JexoScreenOrientation.h"

namespace vellicor::variants {

struct TextOffsetValues {
    static void Describe(auto& fields) {
        fields.template Class<TextOffsetValues>();
        fields("side", &TextOffsetValues::SideOffset);
        fields("toastTop", &TextOffsetValues::ToastTopOffset);
    }

    // The overlay uses only the side offset and the toast only the top one, which it negates to
    // move down from its anchor.
    float SideOffset = 0, ToastTopOffset = 0;
};

class LevelStorytellingTextOffsets : public ui::SerializedValue<TextOffsetValues> {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelStorytellingTextOffsets, ui::SerializedValue<TextOffsetValues>>();
    }
};

// Tells a level's story, and destroys itself when it is told or when the player touches the screen.
class LevelStorytellingViewBase : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelStorytellingViewBase, Component>();
        fields("title", &LevelStorytellingViewBase::_titleLabel);
        fields("description", &LevelStorytellingViewBase::_descriptionLabel);
        fields("group", &LevelStorytellingViewBase::_canvasGroup);
        fields("offsets", &LevelStorytellingViewBase::_textOffsets);
    }

    // Raised only for a tap, just before the view is destroyed. A story that runs to its end, or a
    // direct ForceHide, doesn't raise it.
    Event<float> OnClosedByTap;  // with the seconds for which it has played

    void Play(const std::string& title, const std::string& description);
    void ForceHide() { GetNode()->Destroy(); }

    void OnUpdate() override;

protected:
    // Adds tweens to a sequence whose completion destroys the view, so its length decides how long
    // the story stays.
    virtual void Animate(Sequence& sequence) = 0;
    // Called once before Animate and again whenever the orientation changes, so an implementation
    // must set positions outright and not add to them.
    virtual void ApplyOffsets(const TextOffsetValues& offsets) = 0;

    Ref<Text> _titleLabel, _descriptionLabel;
    Ref<CanvasGroup> _canvasGroup;

private:
    // The new orientation itself isn't used, as the offsets are read afresh from the shared
    // object.
    void OnOrientationChanged(ui::JexoScreenOrientation) { ApplyOffsets(_textOffsets->Value()); }

    std::shared_ptr<LevelStorytellingTextOffsets> _textOffsets;
    double _animationStartTime = 0;
};

// The story stands in the middle of the darkened screen.
class LevelStorytellingOverlayView : public LevelStorytellingViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelStorytellingOverlayView, LevelStorytellingViewBase>();
        fields("background", &LevelStorytellingOverlayView::_backgroundCanvasGroup);
        fields("texts", &LevelStorytellingOverlayView::_textsContainer);
    }

    void OnLateUpdate() override;

protected:
    void Animate(Sequence& sequence) override;
    void ApplyOffsets(const TextOffsetValues& offsets) override;

private:
    // Fades in on its own, apart from the texts, while the inherited group serves for the fade at
    // the end.
    Ref<CanvasGroup> _backgroundCanvasGroup;
    Ref<Rectangle> _textsContainer;
};

// The story pops up on a card at the top of the board.
class LevelStorytellingToastView : public LevelStorytellingViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelStorytellingToastView, LevelStorytellingViewBase>();
    }

protected:
    void Animate(Sequence& sequence) override;
    void ApplyOffsets(const TextOffsetValues& offsets) override;
};

}  // namespace vellicor::variants
