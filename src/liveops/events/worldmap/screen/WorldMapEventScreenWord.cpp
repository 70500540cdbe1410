/*
 * Spells a word in pictures: Spell makes a child for each character, and the child looks up its
 * sprite in the settings asset.
 */
#include "liveops/events/worldmap/screen/WorldMapEventScreenWord.h"

namespace vellicor::worldmap {

std::shared_ptr<Sprite> WorldMapEventScreenLetterSettings::GetLetter(char letter) const {
    const bool isCapital = letter >= 'A' && letter <= 'Z';
    // Both cases share one index, so 'C' and 'c' give 2. A space gives a negative index and
    // therefore null.
    const int index = letter - (isCapital ? 'A' : 'a');
    return index >= 0 && index < std::ssize(_letters) ? _letters[index] : nullptr;
}

void WorldMapEventScreenLetter::Show(char letter, Color color) {
    const std::shared_ptr<Sprite> picture = Ref(_settings.get())->GetLetter(letter);
    GetNode()->SetActive(picture != nullptr);
    if (!picture) return;
    _letterSprite->SetSprite(picture);
    // Follows SetSprite, because the size is taken from the new picture.
    _letterSprite->SetNativeSize();
    _letterSprite->SetColor(color);
}

void WorldMapEventScreenWord::Spell(std::string_view word, bool isLocked) {
    constexpr Color Yellow{1, 204 / 255.f, 0, 1}, Green{54 / 255.f, 201 / 255.f, 0, 1};
    for (const char letter : word) {
        Ref(_letterPrefab.get())
            ->Instantiate<WorldMapEventScreenLetter>(GetNode())
            ->Show(letter, isLocked ? Yellow : Green);
    }
}

}  // namespace vellicor::worldmap
