#pragma once

#include "engine/Component.h"

namespace vellicor::game {

// Who made a level's picture, and when: on the root of every level object.
class LevelInfo : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelInfo, Component>();
        fields("number", &LevelInfo::_number);
        fields("date", &LevelInfo::_date);
        fields("artist", &LevelInfo::_artist);
        fields("name", &LevelInfo::_name);
    }

    int Number() const { return _number; }
    void SetNumber(int number) { _number = number; }
    int Date() const { return _date; }
    void SetDate(int date) { _date = date; }
    const std::string& Artist() const { return _artist; }
    void SetArtist(std::string artist) { _artist = std::move(artist); }
    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }

    std::string NumberString() const;  // at least five digits: "00042"
    std::string Cid() const;           // the content's id: "000427Ann"

private:
    int _number = 0;
    int _date = 0;
    std::string _artist, _name;
};

}  // namespace vellicor::game
