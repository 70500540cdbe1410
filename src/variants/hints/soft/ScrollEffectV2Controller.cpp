/*
 * Lays out a band of particle streaks for each deck row and plays or clears them together. Init
 * has to come before Play, as it builds and places the rows; it can be repeated for another deck,
 * since surplus rows are only switched off and kept.
 */
#include "variants/hints/soft/ScrollEffectV2Controller.h"

#include "engine/Node.h"
#include "engine/drawing/Particles.h"

namespace vellicor::variants {

void ScrollEffectV2Controller::Init(float deckHeight, int rowCount) {
    // Also keeps the division below from dividing by zero.
    rowCount = std::max(rowCount, 1);
    EnsureRows(rowCount);
    const float rowHeight = deckHeight / static_cast<float>(rowCount);
    for (int i = 0; i < std::ssize(_rows); ++i) {
        _rows[i]->SetActive(i < rowCount);
        Rectangle& row = *_rows[i]->GetRectangle();
        // Rows run from the top down: a height of 300 with 3 rows puts them at 100, 0 and -100.
        row.SetAnchoredPosition(
            {row.AnchoredPosition().x, deckHeight / 2 - rowHeight * (static_cast<float>(i) + 0.5f)});
    }
    for (Particles* streaks : GetNode()->GetAllInChildren<Particles>(true)) {
        Node& node = *streaks->GetNode();
        node.SetScale({node.Scale().x, _deckHeightScaleMultiplier * rowHeight, node.Scale().z});
    }
}

void ScrollEffectV2Controller::EnsureRows(int count) {
    if (_rows.empty()) {
        // Listed before the row is added, or the row would be among the children moved into it.
        const auto band = GetNode()->Children();
        Node* row = GetNode()->AddChild("Row");
        row->GetOrAdd<Rectangle>();
        for (const auto& child : band) child->SetParent(row, false);
        _rows.emplace_back(row);
    }
    while (std::ssize(_rows) < count) {
        Node* row = _rows.front()->Copy(GetNode());
        row->SetName("Row" + std::to_string(_rows.size()));
        _rows.emplace_back(row);
    }
}

void ScrollEffectV2Controller::Play() {
    Stop();
    for (Particles* streaks : GetNode()->GetAllInChildren<Particles>()) streaks->Play(false);
}

void ScrollEffectV2Controller::Stop() {
    for (Particles* streaks : GetNode()->GetAllInChildren<Particles>(true)) streaks->StopAndClear(false);
}

}  // namespace vellicor::variants
