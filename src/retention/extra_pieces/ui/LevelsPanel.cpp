/*
 * Lays levels out as buttons on pages and keeps the page dots in step. The first Init builds the
 * pages and items, and later calls refresh the same items, select one and move to its page. A
 * click on an item leaves the panel through ItemClicked. A click on the dots only asks the pager
 * to move, and the dots change when the pager reports the new page.
 */
#include "retention/extra_pieces/ui/LevelsPanel.h"

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "presentation/themes/ThemeManager.h"

namespace vellicor::retention {

namespace {

constexpr int ItemsInLine = 5, ItemsOnPage = 10;
constexpr float LevelsPageWidth = 327;

}  // namespace

// Must run before SetSelected, which chooses the look by the stage stored here.
void LevelViewItem::Initialize(int index, const SpecialLevelState& state) {
    _stage = state.Stage;
    const bool isCompleted = _stage == SpecialLevelState::Completed;
    _checkMark->GetNode()->SetActive(isCompleted);
    _number->GetNode()->SetActive(!isCompleted);
    _number->SetText(std::to_string(index + 1));
    // The maximum is 0 until it is known, so this check also keeps the division below from
    // dividing by zero. With 3 of 12 pieces the ring stands at 0.25.
    const bool hasRing = _stage == SpecialLevelState::Unlocking && state.MaxPieces > 0;
    _ring->GetNode()->SetActive(hasRing);
    if (hasRing) _ring->SetProgressValue(static_cast<float>(state.Pieces) / static_cast<float>(state.MaxPieces));
}

void LevelViewItem::SetSelected(bool isSelected) {
    // Selection wins over the stage. Unlocking and Unlocked share the last look and differ by the
    // ring.
    const Look& look = isSelected                               ? _selectedLook
                       : _stage == SpecialLevelState::Completed ? _completedLook
                       : _stage == SpecialLevelState::Locked    ? _lockedLook
                                                                : _unlockedLook;
    _background->SetSprite(look.Background);
    _number->SetColor(presentation::ThemeManager::ColorOf(look.TextColor));
    if (_stage != SpecialLevelState::Unlocking) return;
    _ring->SetColor(presentation::ThemeManager::ColorOf(look.RingBackColor), false);
    _ring->SetColor(presentation::ThemeManager::ColorOf(look.RingColor), true);
}

void LevelsPanel::Init(const std::vector<SpecialLevelState>& levels, int selectedIndex) {
    if (_items.empty()) Build(static_cast<int>(levels.size()));
    for (int index = 0; const Ref<LevelViewItem>& item : _items) {
        // A later call must bring at least as many levels as the first, or at() throws. Surplus
        // levels are ignored.
        item->Initialize(index, levels.at(index));
        ++index;
    }
    Select(selectedIndex);
    // Whole division finds the page: index 12 is on page 1, the second one.
    _pager->MoveContentToSlideIndex(selectedIndex / ItemsOnPage, false, true);
    _dots->Select(_pager->CurrentPageIndex());
}

void LevelsPanel::Build(int count) {
    // Rounds up, so 10 levels take one page and 11 take two.
    _pager->SetPages((count + ItemsOnPage - 1) / ItemsOnPage, LevelsPageWidth);
    _dots->Configure(_pager->Count());
    Node* page = nullptr;
    for (int index = 0; index < count; ++index) {
        if (index % ItemsOnPage == 0) {
            page = _pageTemplate->Instantiate(_pager->Strip()->GetNode());
            _pager->Place(*page->GetRectangle(), index / ItemsOnPage);
        }
        auto* item = _itemTemplate->Instantiate<LevelViewItem>(page->Child(index % ItemsOnPage / ItemsInLine));
        item->Button->Subscribe(WhileAlive(this, [this, index] { ItemClicked(index); }));
        _items.push_back(item);
    }
    _pager->PageChanged.AddCall(this, [this](int, int to) {
        app::OptionalService<app::ISoundManager>().PlayButtonClick();
        _dots->Select(to);
    });
    _dots->OnClick.AddCall(this,
                           [this](bool isNext) { isNext ? _pager->MoveToNextSlide() : _pager->MoveToPreviousSlide(); });
}

void LevelsPanel::Select(int index) {
    for (int i = 0; const Ref<LevelViewItem>& item : _items) item->SetSelected(i++ == index);
}

}  // namespace vellicor::retention
