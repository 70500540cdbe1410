/*
 * Builds one postcard of a stage event, gives it a locked, playable or complete look, and runs the
 * animation of its win. Initialize has to come first, since it stores the context and stage that
 * the other methods read. It hands the stage's level progress to ShowLook, which makes the cells
 * of a playable card; grid size, picture holes and the choice of the next purchase all work on
 * these cells. When a cell uncovers, its event runs ShowHoles again. StartWinAnimation creates one
 * sequence, to which AddGlow and AddShine add their parts.
 */
#include "liveops/events/postcards/views/PostcardStageView.h"

#include <cmath>

#include "liveops/events/ui/BindToEvent.h"

namespace vellicor::postcards {

namespace {

constexpr float CardRiseDelay = 0.29f, CardRise = 1.3f, CardSettle = 0.3f;
constexpr float RisenCardScale = 1.05f;

uint32_t GetSolvedCount(const events::StageLevels& levels) {
    return static_cast<uint32_t>(std::ranges::count_if(levels, &events::StageLevelProgress::IsComplete));
}

Tween::Pointer WithCardEase(const Tween::Pointer& tween) {
    return tween->SetEase(ui::Curves::LateDefault());
}

}  // namespace

// ---- Looks ----

void PostcardStageView::Initialize(CardContext context, uint32_t stageNumber, bool alreadySelected) {
    _context = std::move(context);
    _stage = stageNumber;
    events::StageEvent& event = *_context.Ev;
    events::BindToEvent(*GetNode(), event.Info().Id, event.EventId());
    Counter->Initialize(event);
    if (_missClickButton) _missClickButton->Clicked.AddCall(this, [this] { Call(_context.OnMissClick); });
    _levelImage->SetSprite(event.GetCustomAward(_stage));
    if (_context.HostAnimation) _context.HostAnimation->Initialize();

    const events::StageLevels levels = event.Progress().GetStageLevelProgressDatas(_stage);
    const uint32_t current = event.Progress().CurrentStageIndex();
    // A stage before the current one is not open, so it shows as locked if one of its levels is
    // unfinished.
    const bool isOpen = _stage == current || (_stage > current && !alreadySelected);
    // Solved wins over open unless _currentStaysPlayable is set. A stage without levels counts as
    // solved, because 0 equals 0.
    const bool isSolved = GetSolvedCount(levels) == levels.size() && !(isOpen && _currentStaysPlayable);
    ShowLook(isSolved ? StageState::Complete : isOpen ? StageState::Playing : StageState::Locked, levels);
}

void PostcardStageView::ConfigureStagePlayable() {
    // ShowLook appends cells without removing old ones, so a second pass in the playing state
    // would double them.
    if (_state == StageState::Playing) return;
    ShowLook(StageState::Playing, _context.Ev->Progress().GetStageLevelProgressDatas(_stage));
}

void PostcardStageView::ShowLook(StageState state, const events::StageLevels& levels) {
    const bool isLocked = state == StageState::Locked, isThroughProgress = _context.Ev->IsThroughProgress();
    _state = state;
    _cardLocked->SetActive(isLocked);
    _cardUnlocked->SetActive(!isLocked);
    Counter->SetActiveState(!isLocked && (_countsInKeyMode || !isThroughProgress));
    Counter->SetupCountProgress(GetSolvedCount(levels), static_cast<uint32_t>(levels.size()));
    if (state != StageState::Playing) return;
    for (const events::StageLevel& level : levels) {
        auto* cell = Ref(_context.LevelView.get())->Instantiate<PostcardLevelView>(_gridLayout->GetNode());
        cell->Initialize(level, _context.OnLevelClick, isThroughProgress, _context.Animations);
        cell->Uncovered.Add(this, &PostcardStageView::ShowHoles);
        _levelViews.push_back(cell);
    }
    // Resize and ShowHoles take the column count from _levelViews, so they must follow the loop
    // that fills it.
    Resize();
    ShowHoles();
}

void PostcardStageView::ShowHoles() {
    const int columns = Columns(), count = static_cast<int>(_levelViews.size());
    // Places outside the grid count as covering, which also closes the sides facing the gaps of an
    // unfilled last row.
    const auto covers = [this, count](int i) { return i < 0 || i >= count || _levelViews[i]->CoversPicture(); };
    for (int i = 0; i < count; ++i) {
        const int column = i % columns;
        // Left and right need the column test, because neighbouring indices can lie in different
        // rows: with 3 columns, cell 3 starts the second row while cell 2 ends the first.
        _levelViews[i]->SetCoveredSides({.Left = column == 0 || covers(i - 1),
                                         .Right = column == columns - 1 || covers(i + 1),
                                         .Top = covers(i - columns),
                                         .Bottom = covers(i + columns)});
    }
}

int PostcardStageView::Columns() const {
    // Rounds the root up to get the smallest square that holds all cells: 9 levels give 3 columns,
    // 10 give 4. The minimum of 1 keeps Resize from dividing by zero when there are no cells.
    return std::max(static_cast<int>(std::ceil(std::sqrt(_levelViews.size()))), 1);
}

void PostcardStageView::Resize() {
    Counter->UpdatePaddings();
    const auto columns = static_cast<float>(Columns());
    const Padding& margins = _gridLayout->GetPadding();
    // Width alone sets both cell dimensions. With a width of 320, 3 columns, a spacing of 10 and
    // margins of 15, side is 300 and a cell measures 270 / 3 = 90 each way.
    const float side = _gridLayout->GetRectangle()->Size().x - (columns - 1) * _gridLayout->Spacing().x;
    const Vec2 cellSize{(side - margins.Left - margins.Right) / columns,
                        (side - margins.Top - margins.Bottom) / columns};
    _gridLayout->SetConstraintCount(Columns());
    _gridLayout->SetCellSize(cellSize);
    for (const Ref<PostcardLevelView>& cell : _levelViews) cell->Resize(cellSize);
}

void PostcardStageView::SetUpAlpha(bool isShow) {
    constexpr float Dimmed = 0.2f;
    _canvasGroup->SetBlocksInput(isShow);
    FadeWithPageTurn(_tween, *_canvasGroup, isShow ? 1 : Dimmed);
}

// ---- Choosing cells ----

PostcardLevelView* PostcardStageView::GetNextLevelView() const {
    // Cards that are locked or complete from the start have no cells, so they yield null here.
    const auto next = std::ranges::find_if(_levelViews, [](const auto& cell) { return !cell->Level()->IsComplete(); });
    return next == _levelViews.end() ? nullptr : next->Get();
}

PostcardStageView::Affordable PostcardStageView::GetLevelsToComplete(uint32_t keys) const {
    Affordable affordable;
    for (const Ref<PostcardLevelView>& cell : _levelViews) {
        if (cell->Level()->IsComplete()) continue;
        // Levels are taken strictly in order, and the first one that is too dear ends the search
        // even if a later one is cheaper. With 5 keys and prices 2, 2 and 3, two levels are taken
        // and CoversRest is false. The check also keeps the unsigned subtraction below from
        // wrapping.
        affordable.CoversRest = cell->Level()->Price() <= keys;
        if (!affordable.CoversRest) break;
        keys -= cell->Level()->Price();
        affordable.Levels.push_back(cell);
    }
    return affordable;
}

// ---- A finished postcard ----

void PostcardStageView::StartWinAnimation(Action onAnimationFinished) {
    constexpr float SpringDuration = 5.25f;
    const float start = std::max(_context.Ev->Settings().PostcardWinDelay, 0.f);
    // With a delay of 0 the card rises at 0.29 s and falls from 1.59 s, and the callback comes at
    // 1.6 s, long before the spring of 5.25 s has ended.
    const float rises = start + CardRiseDelay, falls = rises + CardRise;
    SafeKill(_winSequence, true);
    _winSequence =
        Sequence::Make()
            ->Insert(rises, WithCardEase(Tween::ScaleTo(_winAnimationRoot, RisenCardScale, CardRise)))
            ->Insert(falls, Tween::ScaleTo(_winAnimationRoot, 1, SpringDuration)->SetEase(ui::Curves::LooseSpring()))
            ->InsertCallback(start + CardRise + CardSettle, [done = std::move(onAnimationFinished)] { Call(done); })
            ->SetFixedSteps()
            ->SetUnscaled()
            ->SetLink(this);
    if (_shadowImage) {
        // The shadow's alpha is read while the sequence is being built, before the fade to 0 has
        // run, so the second fade brings back the value it had.
        _winSequence->Insert(rises, WithCardEase(Tween::FadeTo(_shadowImage, 0, CardRise)))
            ->Insert(falls, WithCardEase(Tween::FadeTo(_shadowImage, _shadowImage->Alpha(), CardSettle)));
    }
    if (_glowImage) AddGlow(start, falls);
    if (_context.Animations->BlickSprite) AddShine(rises, falls);
}

// The glow starts with the sequence's own start, 0.29 s ahead of the card, and shrinks again once
// the card falls. _winSequence must already exist.
void PostcardStageView::AddGlow(float start, float end) {
    constexpr float Small = 0.5f;
    _glowImage->GetNode()->SetActive(true);
    _glowImage->GetNode()->SetScale(Small);
    _glowImage->SetColor(White.WithAlpha(0));
    _winSequence->Insert(start, WithCardEase(Tween::ScaleTo(_glowImage, 1, CardRise)))
        ->Join(WithCardEase(Tween::FadeTo(_glowImage, 1, CardRise)))
        ->Insert(end, WithCardEase(Tween::ScaleTo(_glowImage, Small, CardSettle)))
        ->Join(WithCardEase(Tween::FadeTo(_glowImage, 0, CardSettle)))
        ->OnKill(_glowImage, [this] { _glowImage->GetNode()->SetActive(false); });
}

// Moves the band across the card while it rises, scaling it along with the card. The shine's
// window is removed when the sequence is killed, so it needs no other owner.
void PostcardStageView::AddShine(float start, float end) {
    constexpr float Fade = 0.1f;
    const Shine shine = Shine::Create(*_winAnimationRoot, *_background, _context.Animations->BlickSprite, _shine);
    _winSequence->Insert(start, WithCardEase(Tween::AnchoredTo(shine.Band, shine.End, CardRise)))
        ->Join(WithCardEase(Tween::ScaleTo(shine.Band, RisenCardScale, CardRise)))
        ->OnKill(shine.Remover());
    if (_shineFades) _winSequence->Insert(end, WithCardEase(Tween::FadeTo(shine.Band, 0, Fade)));
}

events::PostcardAnimationData PostcardStageView::AnimationData() const {
    return {_background, _levelImage, _context.Ev->Info().Id, _context.Ev->EventId(), _stage};
}

void PostcardStageView::SetupAnimation(bool isShow) {
    // Other looks ignore the call, which lets the viewer send it to every card at each turn.
    if (_state == StageState::Complete) isShow ? StartAnimation() : StopAnimation();
}

void PostcardStageView::StartAnimation() {
    if (_context.HostAnimation) _context.HostAnimation->StartAnimation(AnimationData());
}

void PostcardStageView::StopAnimation() {
    if (_context.HostAnimation) _context.HostAnimation->StopAnimation(AnimationData());
}

void PostcardStageView::OnDestroyed() {
    // The check comes before AnimationData, which dereferences the event and therefore needs a
    // card that has been initialized.
    if (_context.HostAnimation) _context.HostAnimation->FinalizeAnimation(AnimationData());
}

}  // namespace vellicor::postcards
