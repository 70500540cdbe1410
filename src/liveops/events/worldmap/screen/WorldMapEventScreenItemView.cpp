/*
 * Fills one row of the map from a point of the balance and its status. Initialize() comes first:
 * it stores the level id that taps pass on and the parity that ApplyLayout() reads, and creates
 * the words whose letters ApplyLayout() spaces. It adds words without removing earlier ones, so it
 * is meant to run once for a row. Later changes of status go through UpdateStatus(), which leaves
 * the name as it was spelt.
 */
#include "liveops/events/worldmap/screen/WorldMapEventScreenItemView.h"

#include <sstream>

namespace vellicor::worldmap {

void WorldMapEventScreenItemView::Initialize(size_t index, const WorldMapBalancePoint& point, const std::string& name,
                                             PointStatus status) {
    _levelId = point.LevelId;
    _isOdd = index % 2 == 1;
    ShowScenery(index, point.NameId);
    SetName(name, status == PointStatus::Locked);
    _cost->SetText(std::to_string(point.Cost));
    UpdateStatus(status);
}

void WorldMapEventScreenItemView::ShowScenery(size_t index, const std::string& nameId) {
    if (!_places.empty()) {
        const auto own = std::ranges::find(_places, nameId, &Place::NameId);
        // A picture made for this name id wins over the position. Otherwise the places repeat in
        // turn: with 3 of them, the row at index 4 takes number 4 % 3 = 1.
        _island->SetSprite(own != _places.end() ? own->Picture : _places[index % _places.size()].Picture);
    }
    if (!_ornaments.empty()) _ornament->SetSprite(_ornaments[index % _ornaments.size()]);
    // The first row has no row above it, so there is no route to draw.
    _route->SetActive(index > 0);
    // Scales multiply down the tree, so a part inside the mirrored body that is listed here as
    // well is flipped twice, -1 * -1 = 1, and reads the right way round.
    for (const Ref<Node>& part : _mirrored) part->SetScale({_isOdd ? -1.f : 1.f, 1, 1});
}

void WorldMapEventScreenItemView::SetName(const std::string& name, bool isLocked) {
    constexpr size_t MostLetters = 40;  // the name is downloaded, and each letter is a node
    std::istringstream words(name.substr(0, MostLetters));
    // Reading with >> skips any run of spaces, so no empty word is created.
    for (std::string word; words >> word;) {
        Ref(_wordPrefab.get())->Instantiate<WorldMapEventScreenWord>(_wordsContainer.Get())->Spell(word, isLocked);
    }
}

void WorldMapEventScreenItemView::UpdateStatus(PointStatus status) {
    using enum PointStatus;
    const auto& shown = status == Locked ? _lockedState : status == Unlocked ? _unlockedState : _finishedState;
    for (const auto* parts : {&_lockedState, &_unlockedState, &_finishedState}) {
        // A part is switched by whether it is in the shown list, not by the list being walked. A
        // part that belongs to two states thus gets the same answer both times, whatever the order
        // of the lists.
        for (const Ref<Node>& part : *parts) part->SetActive(std::ranges::count(shown, part) > 0);
    }
}

void WorldMapEventScreenItemView::ApplyLayout(const WorldMapEventScreenLayoutValues& values) {
    for (const auto& word : _wordsContainer->Children()) {
        if (auto* letters = word->Get<LineLayout>()) letters->SetSpacing(values.LettersSpacing);
        for (const auto& letter : word->Children()) values.LetterWidth.Apply(letter->Get<LayoutElement>());
    }
    _name->SetOffsetMin({values.NameLeft, _name->OffsetMin().y});
    SetPositionX(*_status, values.StatusPosX);
    _status->SetWidth(values.StatusWidth);
    _highlightBackground->SetActive(_isOdd && ui::CurrentFormFactor() == ui::FormFactor::TabletLandscape);
}

void WorldMapEventScreenItemView::Subscribe(const ClickHandler& onClicked) {
    for (const Ref<Button>& button : _buttons) {
        // The lambda copies the button's Ref, as the loop variable is gone by the time of a click.
        // The bounds are read at the click, so they match where the button is after scrolling.
        button->Clicked.AddCall(this, [=, this] { onClicked(_levelId, button->GetRectangle()->WorldBounds()); });
    }
}

void WorldMapEventScreenItemView::Unsubscribe() {
    for (const Ref<Button>& button : _buttons) button->Clicked.RemoveAll(this);
}

}  // namespace vellicor::worldmap
