/*
 * Builds the square of cells and the jewels under it from a level, and animates both. A level
 * appears at once through UpdateLevel, or falls in through UpdateLevelAnimated. Either way the
 * cells come first, because UpdateCells sets the cell size that also places the jewels. The ready
 * flag rises once the jewels are built, and drops when the cells are cleared away. Moves look up
 * single cells and jewels in the two lists, while the host supplies the sounds and hears about
 * clicks and flights.
 */
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenFieldBehaviour.h"

#include <fmt/format.h>

#include "engine/Application.h"
#include "engine/Random.h"
#include "liveops/events/kit/ui/EventUiAssets.h"

namespace vellicor::teamgoal {

namespace {

// The pattern looks random, and is the same whenever the field is shown.
size_t FaceIndexOf(uint32_t levelId, Cell cell, size_t faces) {
    // 17 a row and 289 (17 * 17) a level keep the keys apart for fields of up to 17 by 17: level 1
    // with cell (2, 3) gives 289 + 53 = 342. The unsigned product may wrap, which does no harm to
    // a hash.
    const uint32_t mixed = (levelId * 289 + static_cast<uint32_t>(cell.y * 17 + cell.x)) * 2654435761u;
    // The shift binds tighter than the xor, and the upper half of the product picks the face. The
    // number of faces must not be 0, which UpdateCells checks before it calls.
    return ((mixed ^ mixed >> 15) * 2654435761u >> 16) % faces;
}

}  // namespace

// ---- Laying out ----

void TeamGoalEventScreenFieldBehaviour::UpdateLevel(const Level& level) {
    // A fall that is cut short does not reach the callback that builds its jewels and disables the
    // clip, so both are done here.
    SafeKill(_updateFieldSequence);
    _clip->SetEnabled(false);
    UpdateCells(level);
    UpdateJewels(level);
}

void TeamGoalEventScreenFieldBehaviour::UpdateLevelAnimated(std::shared_ptr<const Level> level) {
    constexpr float SettlingSeconds = 0.1f;
    UpdateCells(*level);
    _clip->SetEnabled(true);
    // The callback holds the level by value, which keeps it alive until the cells have landed.
    // Until then the jewels of the previous level stay in place.
    const auto hideJewelsUnderCells = [this, level] {
        UpdateJewels(*level);
        _clip->SetEnabled(false);
    };
    // The short interval after the callback keeps IsFieldUpdateSequenceActive true a little longer
    // than the fall itself.
    _updateFieldSequence = PlayFieldChangeAnimation(static_cast<int>(level->FieldSize))
                               ->AppendCallback(this, hideJewelsUnderCells)
                               ->AppendInterval(SettlingSeconds);
}

void TeamGoalEventScreenFieldBehaviour::UpdateCells(const Level& level) {
    for (const auto& cell : std::exchange(_cells, {})) cell->GetNode()->Destroy();
    const auto& faces = _host.Skin->CellFaces;
    const int size = static_cast<int>(level.FieldSize);
    // A field of size 0 gets no cells, but must not divide by zero here.
    _cellSize = GetRectangle()->Size() / static_cast<float>(std::max(size, 1));
    for (int index = 0; index < size * size; ++index) {
        // Row by row from the top: with size 5, index 7 is column 2 of row 1.
        const Cell coords{index % size, index / size};
        auto* cell = _host.Skin->Create<TeamGoalEventScreenCell>(_host.Skin->CellPrefab, _rootCells.Get());
        cell->GetNode()->SetName(fmt::format("Cell{}-{}", coords.x, coords.y));
        SetupCellPosition(*cell->GetRectangle(), coords, {1, 1});
        cell->Initialize(coords, _host.OnCellClick);
        if (!faces.empty()) cell->Face->SetSprite(faces[FaceIndexOf(level.Id, coords, faces.size())]);
        // An open cell is disabled but still listed, so the list holds size * size cells after a
        // build.
        if (!level.IsClosed(coords)) cell->DisableCell();
        _cells.push_back(cell);
    }
}

void TeamGoalEventScreenFieldBehaviour::UpdateJewels(const Level& level) {
    // A jewel in flight has another parent but is still in this list, so a rebuild destroys it as
    // well. IsAnyJewelAnimationPlayed tells whether one is on its way.
    for (const auto& jewel : std::exchange(_jewels, {})) jewel->GetNode()->Destroy();
    for (const TeamGoalJewelDataModel& record : level.Jewels) {
        auto* jewel = _host.Skin->Create<TeamGoalEventScreenJewel>(_host.Skin->JewelPrefab, _rootJewels.Get());
        SetupCellPosition(*jewel->GetRectangle(), record.Min(), record.Size());
        if (const auto* item = _host.Skin->GetItemById(record.Id)) events::ShowArt(jewel->Picture, item->Picture);
        jewel->Data = record;
        _jewels.push_back(jewel);
    }
    _isLevelReady = true;
}

void TeamGoalEventScreenFieldBehaviour::SetupCellPosition(Rectangle& rect, Cell coords, Cell size) const {
    const auto inPoints = [&](Cell cells) {
        return Vec2(_cellSize.x * static_cast<float>(cells.x), _cellSize.y * static_cast<float>(cells.y));
    };
    // Rows count downwards from the top left corner while y points up, hence the minus below. With
    // cells of 100 points, a jewel of 2 by 1 at (2, 1) has its middle at (300, 150), and is placed
    // at (300, -150).
    const Vec2 middle = inPoints(coords) + inPoints(size) / 2;
    rect.SetAnchors({0, 1}, {0, 1});
    rect.SetPivot({0.5f, 0.5f});
    rect.SetSizeDelta(inPoints(size));
    rect.SetAnchoredPosition({middle.x, -middle.y});
}

// ---- Falling in ----

std::vector<float> TeamGoalEventScreenFieldAnimationData::PickColumnDelays(size_t columns) const {
    std::vector<float> picked;
    while (picked.size() < columns) {
        // The first column has no neighbour, and -1 stands for that. After 0.1, the delays {0,
        // 0.1, 0.2} leave 0 and 0.2 to choose from. If nothing is left, the previous delay
        // repeats, or 0 is taken when there are no delays at all.
        const float previous = picked.empty() ? -1 : picked.back();
        std::vector<float> others = Delays;
        std::erase_if(others, [&](float delay) { return Approximately(delay, previous); });
        if (others.empty()) others = {std::max(previous, 0.f)};
        picked.push_back(others[static_cast<size_t>(App().GetRandom().Range(0, static_cast<int>(others.size())))]);
    }
    return picked;
}

Sequence::Pointer TeamGoalEventScreenFieldBehaviour::PlayFieldChangeAnimation(int size) {
    const std::vector<float> delays = _fall.PickColumnDelays(static_cast<size_t>(size));
    const Sequence::Pointer sequence = Sequence::Make()->SetLink(this);
    for (const auto& cell : _cells) {
        const auto [x, y] = cell->Coords();
        const Vec2 place = cell->GetRectangle()->AnchoredPosition();
        // The cell starts one field height above its place, which therefore has to be read before
        // the shift.
        cell->GetRectangle()->SetAnchoredPosition({place.x, place.y + GetRectangle()->Size().y});
        // With the default times and size 5, the bottom row (y = 4) starts at 0.6 and the top row
        // at 1.0, plus the delay of the column.
        const float rowStart = _fall.StartDelay + _fall.RowDelay * static_cast<float>(size - y);
        sequence->Insert(rowStart + delays[static_cast<size_t>(x)],
                         Tween::AnchoredYTo(cell, place.y, _fall.Duration)->SetEase(_fall.FallEase));
    }
    return sequence;
}

// ---- Moves ----

void TeamGoalEventScreenFieldBehaviour::RemoveCell(Cell coords) {
    const auto cell = std::ranges::find(_cells, coords, [](const auto& each) { return each->Coords(); });
    // Unknown coordinates and cells that are already open are passed over, without a sound.
    if (cell == _cells.end() || !(*cell)->IsClosed()) return;
    _host.PlaySound(Sounds::TeamGoalBlockDestruction);
    (*cell)->DisableCellWithAnimation();
}

void TeamGoalEventScreenFieldBehaviour::JewelFound(const TeamGoalJewelDataModel& jewel, bool stageCompleted) {
    // A jewel that is flying or has flown does not match, so a repeated report does not restart
    // its flight. Without a match, the host's flight callbacks are not called.
    const auto view = std::ranges::find_if(_jewels, [&](const auto& each) {
        return each->Data == jewel && each->IsActive() && !each->IsSequenceActive();
    });
    if (view == _jewels.end()) return;
    (*view)->PlayJewelFlyAnimation(
        {.Parent = _rootAnimation,
         .Target = _animationTarget,
         .PlaySound = _host.PlaySound,
         .OnFadeStarts = _host.OnJewelFadeStarts,
         .OnFinished = [land = _host.OnJewelFlyFinished, stageCompleted] { land(stageCompleted); }});
}

void TeamGoalEventScreenFieldBehaviour::DestroyAllVisibleCellsWithAnimation() {
    SafeKill(_updateFieldSequence);
    // It stays false until UpdateJewels has built the next level. The list of cells is emptied at
    // once, so RemoveCell no longer finds those that are still vanishing.
    _isLevelReady = false;
    for (const auto& cell : std::exchange(_cells, {})) cell->DestroyCellWithAnimation();
}

bool TeamGoalEventScreenFieldBehaviour::IsAnyJewelAnimationPlayed() const {
    return std::ranges::any_of(_jewels, [](const auto& jewel) { return jewel->IsSequenceActive(); });
}

}  // namespace vellicor::teamgoal
