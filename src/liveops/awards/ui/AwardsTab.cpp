/*
 * Builds the scrolling pages of cups and medals. SetupScroller asks the concrete tab for its
 * content and then either shows a status row or lets the tab fill _items through AddSection. Each
 * item is a space, a title or a shelf, and the list asks for its size and view by index.
 * _builtSize and _rowLayout hold the measurements of the current build, so they have to be
 * refreshed before items are added. UpdateScroll comes last, since it sums the finished items.
 */
#include "liveops/awards/ui/AwardsTab.h"

#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "liveops/awards/AwardTexts.h"
#include "liveops/awards/AwardsManager.h"

namespace vellicor::awards {

namespace {

constexpr int BeforeFirstSection = 16, AfterHeader = 16;
constexpr int AfterLastSection = 24, AfterLastCupsInner = 8;

template <class Row>
Row* TakeRow(RecyclingList& list, const Template& source) {
    return static_cast<Row*>(list.TakeCell(source.Prototype().Get<Row>()));
}

}  // namespace

// ---- Life ----

void AwardsTabAbstract::Init() {
    // OnShow calls this each time, so the manager doubles as the mark that the handlers are
    // already attached.
    if (_manager) return;
    _manager = ProjectContext::GetInstance<AwardsManager>();
    _scroller->SetSource(this);
    _scroller->WillRecycle.Add(this, &AwardsTabAbstract::OnRowReleased);
    _scroller->Scrolled.AddCall(this, [this] { ScrollUpdated(); });
    // A hidden header that serves only to measure titles, before any visible row exists for them.
    _headerRuler = _headerRow->Instantiate<AwardsTabHeaderRow>(GetNode());
    _headerRuler->GetNode()->SetActive(false);
}

void AwardsTabAbstract::SetInnerMode(float bottomOffset) {
    _innerBottomOffset = bottomOffset;
    // The viewport reaches this far below its usual edge; FurnishWall adds the same amount to the
    // bottom padding, so the last row can still be scrolled clear of it.
    _scroller->GetScrollView()->Viewport()->SetOffsetMin({0, -bottomOffset});
    _floor->GetNode()->SetActive(false);
}

void AwardsTabAbstract::OnShow() {
    Init();
    if (!std::exchange(_isShowed, true)) SetupScroller();
}

void AwardsTabAbstract::OnHide() {
    _isShowed = false;
    _retryRow->Hide();
    _items.clear();
    _scroller->ReleaseCells();
}

void AwardsTabAbstract::OnResized() {
    // Compared with the size of the last build, so a layout pass that changes nothing does not
    // rebuild the list.
    if (_isShowed && GetRectangle()->Size() != _builtSize) SetupScroller();
}

// ---- Content ----

void AwardsTabAbstract::SetupScroller() {
    const Content content = ChooseContent();
    _items.clear();
    // Both branches below depend on this: sections are cut by the row count, and a status row
    // takes the page height.
    ApplyDeviceValues();
    // FurnishWall reads this flag too, and so shows the nook only beside awards.
    _scroller->GetScrollView()->SetEnabled(content == Content::Awards);
    if (content != Content::Empty) _emptyRow->Hide();
    if (content != Content::Retry) _retryRow->Hide();
    if (content != Content::Awards) return ShowStatus(content);
    SetupScrollerContent();
    if (_safeArea) AddSpace(static_cast<int>(_safeArea->BottomSafeAreaSize()));
    UpdateScroll();
}

void AwardsTabAbstract::ApplyDeviceValues() {
    const bool isTablet = ScreenUtils::IsTablet(), isWide = isTablet && ScreenUtils::IsLandscape();
    const int count = IsInnerMode() ? (isWide ? _countInRowInnerLandscape : _countInRowInnerPortrait)
                                    : (isWide ? _countInRowLandscape : _countInRowPortrait);
    const Padding& offsets = isTablet ? _offsetsTablet : _offsets;
    _builtSize = GetRectangle()->Size();
    // At least one place per row is required, because GetItemWidth divides by the count and
    // AddSection advances by it.
    _rowLayout = {_builtSize.x, offsets.Left, offsets.Right, _space, std::max(count, 1)};
    _headerOffsets = _headerLeftRightSize;
    if (isTablet) _headerOffsets = IsInnerMode() ? _headerLeftRightSizeTabletInner : _headerLeftRightSizeTablet;
}

// Setting the retry row up can bring the catalogue at once, and the awards with it.
void AwardsTabAbstract::ShowStatus(Content content) {
    const std::optional<float> height = IsInnerMode() ? std::nullopt : std::optional(_builtSize.y);
    if (content == Content::Retry) {
        _retryRow->SetupView(height, WhileAlive(this, &AwardsTabAbstract::SetupScroller));
    } else {
        _emptyRow->SetupView(height);
    }
    // Items here mean that the retry callback has already rebuilt the page from within SetupView,
    // so adding the status space would spoil that list.
    if (!_items.empty()) return;
    const EmptyRowView& row = content == Content::Retry ? *_retryRow : *_emptyRow;
    // Inside a panel the row has its own height, which must count towards the length of the list.
    if (IsInnerMode()) AddSpace(static_cast<int>(row.GetRectangle()->Size().y));
    UpdateScroll();
}

void AwardsTabAbstract::AddSection(const std::string& title, const Shelf& awards, Spaces spaces) {
    if (awards.empty()) return;
    // An empty list marks the first section, so titles and shelves must not be added before this.
    AddSpace(_items.empty() ? BeforeFirstSection : spaces.BetweenSections);
    if (!title.empty()) {
        _items.emplace_back(title);
        AddSpace(AfterHeader);
    }
    for (auto first = awards.begin(); first != awards.end();) {
        if (first != awards.begin()) AddSpace(spaces.BetweenRows);
        // Stops at the end, so seven awards in rows of three become shelves of 3, 3 and 1, with a
        // space between neighbours. The exchange below hands over the old start and moves on to
        // the next.
        const auto last = std::ranges::next(first, _rowLayout.CountInRow, awards.end());
        _items.emplace_back(Shelf(std::exchange(first, last), last));
    }
}

// ---- The list ----

void AwardsTabAbstract::UpdateScroll() {
    float length = 0;
    for (int i = 0; i < std::ssize(_items); ++i) length += GetCellViewSize(*_scroller, i);
    // Read before the reload, so a rebuild can return to the same distance from the top.
    const float position = _scroller->ScrollPosition();
    const float bottom = FurnishWall(length);
    const float range = length + bottom - _scroller->GetScrollView()->Viewport()->Size().y;
    _scroller->SetPadding({.Bottom = bottom});
    // Reload takes a fraction. With a length of 1000, a bottom of 100 and a viewport of 600, the
    // range is 500, and position 250 becomes 0.5. A list that fits has no positive range and
    // starts at 0, which also avoids dividing by zero.
    _scroller->Reload(range > 0 ? Clamp01(position / range) : 0);
    ScrollUpdated();
}

// A short list leaves room for the nook, and is padded so that the floor stands at the foot of the page. Returns the
// height of all that follows the list.
float AwardsTabAbstract::FurnishWall(float length) {
    constexpr float HostSceneryHeight = 220;  // it stays in sight below the panel of a tablet
    constexpr float SmallestScale = 0.75f;
    const float rest = _builtSize.y - length;
    const float room = rest - (IsInnerMode() ? HostSceneryHeight : _floor->Size().y);
    // The nook shrinks to fit but never grows. On a page of 800 with a list of 500 and a floor of
    // 100, the room is 200: a nook of 250 gets scale 0.8 and is shown, while one of 300 would need
    // 0.67 and is hidden. A list longer than the page makes the scale negative, which hides it
    // too.
    const float scale = std::min(room / _nook->Size().y, 1.f), height = _nook->Size().y * scale;
    const bool hasNook = scale >= SmallestScale && _scroller->GetScrollView()->Enabled();
    _nook->GetNode()->SetActive(hasNook);
    _nook->GetNode()->SetScale(scale);
    // Outside a panel the nook is centred in the room; inside one it follows the list directly.
    _nook->SetAnchoredPosition({0, -length - (IsInnerMode() ? 0 : (room - height) / 2)});
    if (IsInnerMode()) return *_innerBottomOffset + (hasNook ? height : 0);
    // With a list of 500 on a page of 800 this gives 300, which fills the page exactly; a long
    // list still gets the floor's height.
    return std::max(_floor->Size().y, rest);
}

float AwardsTabAbstract::GetCellViewSize(RecyclingList&, int index) {
    if (const int* space = std::get_if<int>(&_items[index])) return static_cast<float>(*space);
    const auto* title = std::get_if<std::string>(&_items[index]);
    if (!title) return _awardsRow->Prototype().GetRectangle()->SizeDelta().y;
    // The ruler needs the same margins as the visible row, because they decide where the title
    // wraps and thus its height.
    _headerRuler->SetText(*title, _headerOffsets);
    return _headerRuler->HeightWithin(_builtSize.x);
}

ListCell* AwardsTabAbstract::GetCellView(RecyclingList& list, int index) {
    if (const auto* title = std::get_if<std::string>(&_items[index])) {
        auto* row = TakeRow<AwardsTabHeaderRow>(list, *_headerRow);
        row->SetText(*title, _headerOffsets);
        return row;
    }
    const Shelf* awards = std::get_if<Shelf>(&_items[index]);
    if (!awards) return nullptr;  // a space needs no view
    auto* row = TakeRow<AwardsRow>(list, *_awardsRow);
    row->SetData(*awards, _rowLayout);
    return row;
}

void AwardsTabAbstract::OnRowReleased(ListCell* row) {
    // Header rows hold no pictures, so they pass through untouched.
    if (auto* shelf = dynamic_cast<AwardsRow*>(row)) shelf->OnRelease();
}

// ---- Cups ----

// The daily challenge always offers a cup, so a tab without any is one that has failed to load.
AwardsTabAbstract::Content AwardsTabChallenges::ChooseContent() const {
    const bool hasCups = _manager->IsCatalogWasLoaded() && _manager->Tabs().HasCollectedDailyChallengesAwards();
    return hasCups ? Content::Awards : Content::Retry;
}

// Groups the cups by year and month, both newest first because of std::greater, and gives each
// year one section.
void AwardsTabChallenges::SetupScrollerContent() {
    using Months = std::map<int, std::shared_ptr<AwardChallengeModel>, std::greater<>>;
    std::map<int, Months, std::greater<>> years;
    const AwardTabs& tabs = _manager->Tabs();
    for (const auto& cup : tabs.GetChallengesAwards()) {
        const int year = tabs.GetYearParam(cup->AwardId), month = tabs.GetMonthParam(cup->AwardId);
        // A cup with a negative year or month cannot be placed, so it is left out.
        if (year < 0 || month < 0) continue;
        auto& shown = years[year][month];
        // Cups of the same month share one place. Among cups not yet accepted the highest
        // CurrentValue stays, and a tie keeps the earlier one: 5, 8, 8 leaves the first 8.
        if (!shown || cup->IsAccepted() || shown->CurrentValue < cup->CurrentValue) shown = cup;
    }
    for (const auto& [year, months] : years) {
        Shelf cups;
        for (const auto& [month, cup] : months) cups.push_back(cup);
        AddSection(_manager->Texts().GetYearLocalized(std::to_string(year)), cups,
                   {.BetweenRows = 30, .BetweenSections = 16});
    }
    AddSpace(IsInnerMode() ? AfterLastCupsInner : AfterLastSection);
}

// ---- Medals ----

// A player who has nothing to ask for never gets a catalogue, and that is no failure.
AwardsTabAbstract::Content AwardsTabEvents::ChooseContent() const {
    if (!_manager->IsCatalogWasLoaded())
        return _manager->Catalog().HasAwardsToAskFor() ? Content::Retry : Content::Empty;
    return _manager->Tabs().HasCollectedAwards(TabType) ? Content::Awards : Content::Empty;
}

// Keeps the order of the groups as they come; AddSection drops a group without awards, title
// included.
void AwardsTabEvents::SetupScrollerContent() {
    for (const AwardsGroup& group : _manager->Tabs().GetTabAwardsGroups(TabType))
        AddSection(group.Title, {group.Awards.begin(), group.Awards.end()}, {.BetweenRows = 24, .BetweenSections = 24});
    AddSpace(AfterLastSection);
}

}  // namespace vellicor::awards
