/*
 * Works out where each flask and shelf stands and hands the result to the flasks. Show stores the
 * level, and UpdateLayout makes new views if their number is wrong, measures a grid from the field
 * and the current settings, and places one or two rows. The style must be set by Initialize before
 * that, because new views take their prefab and sprites from it. UpdateFlasks is the lighter path:
 * it refreshes the flasks without measuring anything.
 */
#include "liveops/events/watersort/game/WaterSortFlasksLayoutBehaviour.h"

#include "core/screen/ScreenUtils.h"
#include "ui/controls/Curves.h"

namespace vellicor::watersort {

namespace {

constexpr float PhoneFieldMargin = 28;
constexpr Vec2 LargestPhoneField{374, 361};
constexpr float PhoneFieldAspect = 0.985f;
// Height divided by width: a flask 60 wide is 180 high.
constexpr float FlaskAspect = 3;
constexpr float RefreshDuration = 0.5f;  // each way
constexpr float RefreshSlide = 8;

}  // namespace

void WaterSortFlasksLayoutBehaviour::Show(std::shared_ptr<Level> level) {
    _data = std::move(level);
    UpdateLayout();
}

const WaterSortFlasksLayoutSettings& WaterSortFlasksLayoutBehaviour::GetLayoutSettings() const {
    // Asked afresh at each call, so a turned tablet gets its other settings at the next layout.
    if (!ScreenUtils::IsTablet()) return _phoneSettings;
    return ScreenUtils::IsLandscape() ? _tabletLandscapeSettings : _tabletPortraitSettings;
}

Vec2 WaterSortFlasksLayoutBehaviour::FieldSize() const {
    if (ScreenUtils::IsTablet()) return GetLayoutSettings().FieldSize;
    // A parent 360 wide leaves 360 - 56 = 304, so the field is 304 by about 299. From a parent
    // width of 430 on, the field stays at its largest size.
    const float width = _parentRect->Size().x - 2 * PhoneFieldMargin;
    return width >= LargestPhoneField.x ? LargestPhoneField : Vec2{width, width * PhoneFieldAspect};
}

auto WaterSortFlasksLayoutBehaviour::MeasureGrid() const -> Grid {
    const WaterSortFlasksLayoutSettings& settings = GetLayoutSettings();
    const Vec2 field = FieldSize();
    // A level with more flasks than the field was made for gets narrower ones.
    const auto slots = static_cast<float>(std::max({_maxFlasksPerRow, static_cast<int>(_flasks.size() + 1) / 2, 1}));
    // There are at least 1 slot and one gap fewer than slots, so 12 flasks make 6 slots with 5
    // gaps.
    auto widthWith = [&](float gap) { return (field.x - gap * (slots - 1)) / slots; };
    // In a field 374 wide with 5 slots, a gap of 20 gives flasks (374 - 80) / 5 = 58.8 wide. If
    // the minimum is 60, the gap of 16 is used and gives 62. The second width isn't held against
    // the minimum again.
    const float gap = widthWith(settings.HorizontalSpace) < settings.MinFlaskSize.x ? settings.HorizontalMinSpace
                                                                                    : settings.HorizontalSpace;
    const float width = widthWith(gap);
    return {field, {width, width * FlaskAspect}, width + gap};
}

void WaterSortFlasksLayoutBehaviour::UpdateLayout() {
    // This must come before MeasureGrid, which counts the views and not the records.
    if (_flasks.size() != _data->Flasks.size()) MakeViews();
    const Grid grid = MeasureGrid();
    _fieldRect->SetSize(grid.Field);
    // PlaceRow shows the shelves of the rows in use again, so going from two rows to one leaves no
    // empty shelf behind.
    for (const auto& shelf : _shelves) shelf->GetNode()->SetActive(false);

    const size_t count = _flasks.size();
    const float rowStep = grid.Flask.y + GetLayoutSettings().VerticalSpace;
    const float top = (grid.Field.y - rowStep - grid.Flask.y) / 2;  // negative if two rows reach beyond the field
    if (static_cast<int>(count) < _flasksForTwoRow)
        return PlaceRow(grid, 0, 0, count, top + (grid.Field.y - grid.Flask.y) / 2);
    // The upper row takes the odd flask: 7 flasks stand as 4 and 3.
    PlaceRow(grid, 0, 0, (count + 1) / 2, top);
    PlaceRow(grid, 1, (count + 1) / 2, count / 2, top + rowStep);
}

void WaterSortFlasksLayoutBehaviour::MakeViews() {
    // The list is emptied before the first node is destroyed, so _flasks holds no dying view
    // meanwhile.
    for (const auto& flask : std::exchange(_flasks, {})) flask->GetNode()->Destroy();
    while (_flasks.size() < _data->Flasks.size()) {
        auto* flask = _style->FlaskPrefab->Instantiate<WaterSortFlaskBehaviour>(_flaskParent.Get());
        _flasks.push_back(flask);
        flask->GetNode()->SetName("Flask" + std::to_string(_flasks.size()));
        _style->SetupSprites(*flask->GetNode());
        // Clicks are passed on through the layout's own event, so listeners needn't subscribe
        // again when the views are remade.
        flask->Clicked().AddCall(this, [this, flask] { FlaskClicked.Raise(flask); });
    }
}

void WaterSortFlasksLayoutBehaviour::PlaceRow(const Grid& grid, size_t row, size_t first, size_t count, float top) {
    // This is the middle of the first flask. With a field of 374 and a step of 78.8, five flasks
    // start at (374 - 315.2) / 2 = 29.4, and four at 68.8. The cast comes before the subtraction,
    // so a count of 0 can't wrap round.
    const float left = (grid.Field.x - grid.Step * (static_cast<float>(count) - 1)) / 2;
    for (size_t i = 0; i < count; ++i) {
        _flasks[first + i]->Initialize({.Level = _data,
                                        .Index = first + i,
                                        .Style = _style,
                                        .Settings = GetLayoutSettings(),
                                        .StreamParent = _streamParent,
                                        .Position = {left + grid.Step * static_cast<float>(i), -top},
                                        .Size = grid.Flask});
    }
    // A row without a shelf still gets its flasks.
    if (row >= _shelves.size()) return;
    _shelves[row]->GetNode()->SetActive(true);
    _shelves[row]->SetAnchoredPosition({0, -top - grid.Flask.y});
}

void WaterSortFlasksLayoutBehaviour::UpdateFlasks() {
    // Views and records pair up by index, so nothing is refreshed until UpdateLayout has made the
    // right number of views.
    if (_flasks.size() != _data->Flasks.size()) return;
    for (const auto& flask : _flasks) flask->UpdateFlask();
}

std::shared_ptr<Sequence> WaterSortFlasksLayoutBehaviour::UpdateFieldAnimated(Action onUpdateField) {
    // At 1 the content is opaque and in place, at 0 it is invisible and 8 units lower, and at 0.5
    // it is 4 units lower.
    auto show = [this](float shown) {
        _content->SetAlpha(shown);
        _content->GetRectangle()->SetAnchoredPosition({0, (shown - 1) * RefreshSlide});
    };
    // The change must also happen when the sequence is completed early, which skips plain callbacks.
    return Sequence::Make()
        ->Append(Tween::Value(1, 0, RefreshDuration, show)
                     ->SetEase(ui::Curves::Default())
                     ->OnComplete(std::move(onUpdateField)))
        ->Append(Tween::Value(0, 1, RefreshDuration, show)->SetEase(ui::Curves::Default()))
        ->SetLink(this);
}

int WaterSortFlasksLayoutBehaviour::GetDirectionForFlask(const WaterSortFlaskBehaviour& flask) const {
    // A flask exactly in the middle counts as right and gets -1.
    return flask.RestPosition().x < _fieldRect->Size().x / 2 ? 1 : -1;
}

}  // namespace vellicor::watersort
