#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/Image.h"

// A point's name is spelt in pictures of letters, like the board of an airport.
namespace vellicor::worldmap {

class WorldMapEventScreenLetterSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<WorldMapEventScreenLetterSettings, Asset>();
        fields("letters", &WorldMapEventScreenLetterSettings::_letters);
    }

    // Takes both cases. Returns null for anything that has no picture.
    std::shared_ptr<Sprite> GetLetter(char letter) const;

private:
    std::vector<std::shared_ptr<Sprite>> _letters;  // from "a" on
};

class WorldMapEventScreenLetter : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WorldMapEventScreenLetter, Component>();
        fields("letterSprite", &WorldMapEventScreenLetter::_letterSprite);
        fields("settings", &WorldMapEventScreenLetter::_settings);
    }

    // A letter without a picture hides itself.
    void Show(char letter, Color color);

private:
    Ref<Image> _letterSprite;
    std::shared_ptr<WorldMapEventScreenLetterSettings> _settings;
};

// Its letters become its children.
class WorldMapEventScreenWord : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WorldMapEventScreenWord, Component>();
        fields("letter", &WorldMapEventScreenWord::_letterPrefab);
    }

    void Spell(std::string_view word, bool isLocked);

private:
    std::shared_ptr<Template> _letterPrefab;
};

}  // namespace vellicor::worldmap
