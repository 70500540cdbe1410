/*
 * Fills the header and shelf rows of the awards list. A shelf creates cells only when it has too
 * few and deactivates the surplus, so a recycled row keeps its cells for the next data.
 */
#include "liveops/awards/ui/AwardRows.h"

#include "ui/controls/TextPill.h"

namespace vellicor::awards {

namespace {

void PlaceOnShelf(Rectangle& cell, int index, const AwardsRowLayout& layout) {
    cell.SetAnchors({0, 0}, {0, 1});
    cell.SetPivot({0, 0.5f});
    // For a width of 318, paddings of 16, a space of 8 and three places, an item is 90 wide and
    // they start at 16, 114 and 212.
    cell.SetAnchoredPosition({layout.StartOf(index), 0});
    cell.SetSizeDelta({layout.GetItemWidth(), 0});
}

}  // namespace

void AwardsTabHeaderRow::SetText(const std::string& text, float leftRight) {
    ui::PrepareFont(*_title);
    _title->SetText(text);
    _title->SetMargins({leftRight, 0, leftRight, 0});
}

void AwardsRow::SetData(const AwardList<AbstractAwardModel>& awards, const AwardsRowLayout& layout) {
    const int count = static_cast<int>(awards.size());
    while (std::ssize(_cells) < count)
        _cells.push_back(_cellTemplate->Instantiate<AwardsCellAbstract>(_contentParent.Get()));
    for (int i = 0; i < std::ssize(_cells); ++i) {
        PlaceOnShelf(*_cells[i]->GetRectangle(), i, layout);
        i < count ? _cells[i]->SetData(awards[i]) : _cells[i]->Deactivate();
    }
    // The ornaments fill the row from its end.
    int place = layout.CountInRow;
    // With four places and two awards, the first ornament takes place 3, the second place 2, and a
    // third would be hidden at place 1.
    for (const Ref<Rectangle>& ornament : _ornaments) {
        ornament->GetNode()->SetActive(--place >= count);
        PlaceOnShelf(*ornament, place, layout);
    }
}

void AwardsRow::OnRelease() {
    for (const Ref<AwardsCellAbstract>& cell : _cells) cell->Deactivate();
}

}  // namespace vellicor::awards
