#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "ui/controls/JexoButton.h"
#include "ui/controls/PageDots.h"
#include "ui/controls/Pager.h"
#include "ui/controls/ProgressRing.h"

namespace vellicor::retention {

struct SpecialLevelState {
    enum Kind { Locked, Unlocking, Unlocked, Completed };

    Kind Stage = Locked;
    int Pieces = 0, MaxPieces = 0;  // while it is being unlocked; the maximum is 0 until it is known
};

// One special level in the panel: its number or a check mark, and a ring while its pieces are collected.
class LevelViewItem : public Component {
public:
    struct Look {
        std::shared_ptr<Sprite> Background;
        std::string TextColor, RingBackColor, RingColor;  // keys of the theme

        static void Describe(auto& fields) {
            fields.template Class<Look>();
            fields("background", &Look::Background);
            fields("text", &Look::TextColor);
            fields("ringBack", &Look::RingBackColor);
            fields("ring", &Look::RingColor);
        }
    };

    static void Describe(auto& fields) {
        fields.template Class<LevelViewItem, Component>();
        fields("button", &LevelViewItem::Button);
        fields("background", &LevelViewItem::_background);
        fields("checkMark", &LevelViewItem::_checkMark);
        fields("number", &LevelViewItem::_number);
        fields("ring", &LevelViewItem::_ring);
        fields("selected", &LevelViewItem::_selectedLook);
        fields("completed", &LevelViewItem::_completedLook);
        fields("unlocked", &LevelViewItem::_unlockedLook);
        fields("locked", &LevelViewItem::_lockedLook);
    }

    Ref<ui::JexoButton> Button;

    void Initialize(int index, const SpecialLevelState& state);
    void SetSelected(bool isSelected);

private:
    Ref<Image> _background, _checkMark;
    Ref<Text> _number;
    Ref<ui::ProgressRing> _ring;
    Look _selectedLook, _completedLook, _unlockedLook, _lockedLook;
    SpecialLevelState::Kind _stage = SpecialLevelState::Locked;
};

// The event's special levels on pages of two lines.
class LevelsPanel : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelsPanel, Component>();
        fields("pager", &LevelsPanel::_pager);
        fields("dots", &LevelsPanel::_dots);
        fields("page", &LevelsPanel::_pageTemplate);
        fields("item", &LevelsPanel::_itemTemplate);
    }

    Event<int> ItemClicked;

    // Shows the page of the selected level. The number of levels stays that of the first call.
    void Init(const std::vector<SpecialLevelState>& levels, int selectedIndex);
    void Select(int index);

private:
    void Build(int count);

    Ref<ui::Pager> _pager;
    Ref<ui::PageDots> _dots;
    std::shared_ptr<Template> _pageTemplate;  // its children are the lines
    std::shared_ptr<Template> _itemTemplate;
    std::vector<Ref<LevelViewItem>> _items;
};

}  // namespace vellicor::retention
