#pragma once

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "game/board/LevelSizing.h"

namespace vellicor::game {

// Measures the room between the finished picture and the continue button, where an overlay can be shown. All distances
// are in the units of the safe area.
class AffirmationHeight : public Component {
public:
    static constexpr float ScreenMinOffset = 25;  // the picture stays this far below the top of the safe area

    static void Describe(auto& fields) {
        fields.template Class<AffirmationHeight, Component>();
        fields("root", &AffirmationHeight::_affirmationRoot);
        fields("container", &AffirmationHeight::_container);
        fields("board", &AffirmationHeight::_boardElement);
        fields("boardPlace", &AffirmationHeight::_boardPlace);
        fields("continueButton", &AffirmationHeight::_continueButtonElement);
        fields("safeArea", &AffirmationHeight::SafeArea);
    }

    Ref<Rectangle> SafeArea;

    float GetHeight() const;
    // Returns how the picture must move up, and shrink if that isn't enough, to leave `space` below it.
    BoardMoveInstruction GetBoardInstructions(float space) const;
    void SetSize(float size) { _affirmationRoot->SetHeight(size); }
    Node* Container() const { return _container.Get(); }
    Node* BoardPlace() const { return _boardPlace.Get(); }  // null if the finished picture stays on the board

private:
    float BottomOf(const Rectangle& element) const;
    float TopOf(const Rectangle& element) const;

    Ref<Rectangle> _affirmationRoot, _boardElement, _continueButtonElement;
    Ref<Node> _container, _boardPlace;
};

// Darkens the game screen behind an overlay. Once it is bound, it moves and scales with the picture.
class GameScreenShadow : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameScreenShadow, Component>();
        fields("group", &GameScreenShadow::Group);
    }

    Ref<CanvasGroup> Group;

    void SetActive(bool active) { GetNode()->SetActive(active); }
    void BindToObjectWorldSpace(Node* target);

    void OnLateUpdate() override;

private:
    Ref<Node> _target;
    Vec3 _offset, _startScale;
};

}  // namespace vellicor::game
