#pragma once

#include <string>

#include "engine/Event.h"
#include "levels/model/LevelTypes.h"

namespace vellicor::levels {

// What the catalogue calls a level's subtype.
struct LevelSubtypesMap {
    static LevelSubtype GetLevelSubtype(uint8_t subtypeId) {
        return subtypeId == 2 ? LevelSubtype::Mystery : LevelSubtype::Normal;
    }
};

// A category's name, which follows the language.
class CategoryLocalization : public Object {
public:
    const std::string& Current() const { return _current; }
    void Update(std::string text) {
        _current = std::move(text);
        OnUpdated(_current);
    }
    Event<const std::string&> OnUpdated;

private:
    std::string _current;
};

struct CategoryData {
    int Id = 0;
    std::shared_ptr<CategoryLocalization> Localization;
};

}  // namespace vellicor::levels
