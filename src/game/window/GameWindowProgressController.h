#pragma once

#include "engine/text/Text.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

class GameWindowNavBarsController;
class PieceEvents;

// One of the places where the number of pieces can stand.
class GameWindowProgressText : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameWindowProgressText, Component>();
        fields("text", &GameWindowProgressText::_text);
    }
    void SetText(std::string text) { _text->SetText(std::move(text)); }

private:
    Ref<Text> _text;
};

// Shows how far the player is: the stage in the bar, the whole level in numbers.
class GameWindowProgressController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameWindowProgressController, Component>();
        fields("texts", &GameWindowProgressController::_progressTexts);
        fields("scrollBackground", &GameWindowProgressController::_scrollBackground);
        fields("navBars", &GameWindowProgressController::_navBars);
    }

    void Initialize(std::shared_ptr<levels::LevelModel> level, int progressTextIndex, int totalPiecesCount);
    void UnInitialize();
    void Subscribe();
    void Unsubscribe();
    void SelectProgressText(int index);  // reports an index without a text, and selects the first
    void UpdatePiecesCount();
    void Show();
    void Hide();

private:
    void OnGroupProgressChanged(float progress);

    std::vector<Ref<GameWindowProgressText>> _progressTexts;
    Ref<Node> _scrollBackground;
    Ref<GameWindowNavBarsController> _navBars;
    Ref<PieceEvents> _pieceEvents;
    std::shared_ptr<levels::LevelModel> _level;
    Ref<GameWindowProgressText> _selectedText;
    int _totalPiecesCount = 0;
};

}  // namespace vellicor::game
