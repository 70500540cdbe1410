#pragma once

#include "ui/cards/AnimationConstants.h"
#include "ui/cards/JexoPromoWidgetLockedStateContent.h"

namespace vellicor::ui::cards {

// How a content's unlock differs from the promo card's.
struct UnlockStyle {
    enum class Timeline {
        Appended,    // the face pops at 1.1 s, when the locked state has gone
        FixedTimes,  // the face pops at 1.05 s, and its background fades in from white
    };
    enum class HeightMove {
        AfterPop,  // at 1.61 s
        WithDip,   // at 0.85 s
        WithPop,
    };

    Timeline Times = Timeline::Appended;
    HeightMove Height = HeightMove::AfterPop;
    Easing Default = AnimationConstants::DefaultCurve;  // the module's default curve
    bool ShowsButton = true;
    bool MirrorsButton = false;  // for a card whose button is flipped as a whole in Arabic
};

// The base of contents whose event may still be locked. It lays the locked state over the content's own face, moves
// its slider, and plays the unlock: the locked state fades, the content dips and pops with its face and the card's
// button, and the height moves to the face's.
//
// A derived content calls CreateLockedContent in OnInit if its event is locked, then UpdateContentSize. If it has an
// animation of its own, it overrides LaunchAnimation and passes that on as LaunchUnlockAnimation's callback.
class UnlockableContent : public JexoAbstractWidgetContent {
public:
    static void Describe(auto& fields) {
        fields.template Class<UnlockableContent, JexoAbstractWidgetContent>();
        fields("contentRoot", &UnlockableContent::ContentRoot);
        fields("face", &UnlockableContent::Face);
        fields("faceBackground", &UnlockableContent::FaceBackground);
        fields("lockedParent", &UnlockableContent::LockedParent);
        fields("lockedStatePrefab", &UnlockableContent::LockedStatePrefab);
    }

    Ref<Rectangle> ContentRoot;  // dips and pops
    Ref<CanvasGroup> Face;       // what the locked state stands in for
    Ref<Image> FaceBackground;   // may be null; only the fixed timeline uses it
    Ref<Node> LockedParent;      // the content root by default
    std::shared_ptr<Template> LockedStatePrefab;

    Ref<JexoPromoWidgetLockedStateContent> LockedState;  // null unless the content began locked
    float CalculatedHeight = 0;

    // Whether the locked state is what the player sees. It turns false when the unlock starts.
    bool IsLocked() const { return LockedState && !_isUnlocked; }

    float GetContentHeight() const override { return CalculatedHeight; }
    void LaunchAnimation(Action onComplete) override { LaunchUnlockAnimation(std::move(onComplete)); }
    // Jumps to the end of a running animation, so that its caller is not left waiting.
    void HideLogic() override { SafeKill(_sequence, true); }

protected:
    enum class LockedLook {
        Overlay,        // the content's own background stays in sight
        OwnBackground,  // the locked state shows the background and the picture of the promo data
    };

    // Does nothing for the type DefaultPromo, without locked data or a template, and on a second call.
    void CreateLockedContent(const std::shared_ptr<JexoPromoWidgetContentData>& promo, LockedLook look);
    // Sets CalculatedHeight to that of the locked state or of the face, whichever is shown.
    void UpdateContentSize();
    // Moves the slider or plays the unlock, as the promo data's type says. Without a lock it completes at once.
    void LaunchUnlockAnimation(Action onComplete);
    // Shows the face at once, for a lock that was opened elsewhere. Without a lock it does nothing.
    void DropLock();

    // Lays the face out and returns its height.
    virtual float MeasureFace() = 0;
    virtual UnlockStyle GetUnlockStyle() const { return {}; }

private:
    void AnimateUnlock(Action onComplete);
    void AddFace(const UnlockStyle& style, float popAt);
    void AddButton(const UnlockStyle& style, float popAt);
    void AddHeight(const UnlockStyle& style, float popAt);

    JexoPromoWidgetType _type = JexoPromoWidgetType::DefaultPromo;
    bool _isUnlocked = false;
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::ui::cards
